/*
 * Takes each key event through KeyProc, which records the modifier keys and serves the few keys
 * with a fixed meaning, then passes the event on to the front end or the game. In the game
 * GameKeyProc offers it to the places in a fixed order, in which holders of the keyboard and a
 * locked hero can stop it early. ActionModes turns the modifier keys into modes. It looks at the
 * held keys in the shared InputState, so KeyProc has to update those first.
 */
#include "Play/Input/InputRouter.h"

#include "World/SpecialZones.h"

#include <algorithm>
#include <utility>

namespace {

bool IsBusy(int action) {
    return action == Action::Walking || action == Action::Dying || action == Action::Running ||
           action == Action::Rushing || action == Action::Dashing;
}

} // namespace

HeroView LookAtHero(const World& world) {
    const char_type& hero = world.characters.hero();
    const auto& animation = hero.animation;
    return {.locked = hero.effects.Has(State::Petrified),
            .action = animation.action,
            .phase = animation.phase,
            .zone = world.zones.number(),
            .pointsAtSomebody = world.view.pointed != nullptr};
}

// The hook captures this, so the router has to stay at its address while the hook is in place.
InputRouter::InputRouter(Places& places, ClientState& state, InputState& input, Surroundings surroundings)
    : m_places{places}, m_state{state}, m_input{input}, m_around{std::move(surroundings)},
      m_modes{places.keys.Add(KeyPlace::Modes, [this](const KeyEvent& key) { return ActionModes(key); })} {}

void InputRouter::ResetKeyState() {
    // If the release of Enter was missed, a later one must not run the old action.
    m_input.enter_action = nullptr;
    m_input.key_ctrl = m_input.key_shift = m_input.key_alt = false;
    m_input.lbutton_held = false;
    m_input.world_click.reset();
    m_input.ctrl_alt_mode = m_input.ctrl_shift_mode = m_input.alt_mode = m_input.shift_mode = false;
}

void InputRouter::KeyProc(const KeyEvent& key) {
    switch (key.key) {
    case Key::Shift:
        m_input.key_shift = key.pressed;
        break;
    case Key::Control:
        m_input.key_ctrl = key.pressed;
        break;
    case Key::Alt:
        m_input.key_alt = key.pressed;
        break;
    case Key::Enter:
        OnEnter(key.pressed);
        break;
    case Key::Escape:
        // While the exit menu is open, the button keys get the press of Escape but not its
        // release.
        if (key.pressed || m_state.exitMenu == 0) ButtonKeys(ButtonKey::Escape, key.pressed);
        break;
    case Key::F4:
        // Returning here keeps this press from the places that receive keys.
        if (key.pressed && m_input.key_alt) return OnAltF4();
        break;
    case Key::Home: // switches translucent areas off, for slow machines
        if (!key.pressed && m_input.key_alt) m_input.quads = !m_input.quads;
        break;
    case Key::PrintScreen:
        if (!key.pressed && m_state.inGame()) m_input.screenshot_requested = true;
        break;
    default:
        break;
    }
    if (m_state.app == AppState::FrontEnd) FrontKeyProc(key);
    if (m_state.inGame()) GameKeyProc(key);
}

void InputRouter::ButtonKeys(ButtonKey key, bool pressed) {
    const bool before = m_state.ScreenState > Screen::None;
    m_places.buttonKeys.Run(before ? ButtonKeyStretch::FrontEnd : ButtonKeyStretch::Game, {key, pressed});
}

void InputRouter::OnEnter(bool pressed) {
    // The action is taken out before it is called, so it runs once and can set another one for the
    // next Enter.
    if (!pressed)
        if (auto action = std::exchange(m_input.enter_action, nullptr)) return action();
    ButtonKeys(ButtonKey::Enter, pressed);
}

void InputRouter::OnAltF4() {
    if (!m_state.inGame()) return m_around.close();
    constexpr int endTheGame = 1;
    auto& menu = m_places.exitMenu;
    // Nothing happens when the menu is already open or a feature refuses. Otherwise the features
    // make room for it.
    if (m_state.exitMenu != 0 || menu.Offer(ExitMenuStretch::Refusing, endTheGame)) return;
    menu.Run(ExitMenuStretch::MakingRoom, endTheGame);
}

void InputRouter::FrontKeyProc(const KeyEvent& key) {
    if (key.key == Key::F1 && m_around.inHouse) m_input.help_overlay = key.pressed;
    m_places.frontKeys.Run(All<FrontKeyPlace>, key);
}

void InputRouter::GameKeyProc(const KeyEvent& key) {
    // A key lets its button go whatever has happened since the press: until then the mouse can press no other one.
    if (!key.pressed) m_places.keys.Run(KeyPlace::Buttons, key);
    if (m_places.keys.Offer(KeyStretch::Holders, key)) return;
    if (m_around.hero().locked) {
        if (!key.pressed)
            ActionModes(key); // otherwise released keys would still count as held
        else if (key.key == Key::Up || key.key == Key::Down)
            m_places.keys.Run(KeyPlace::Chat, key);
        return;
    }
    if (key.pressed && key.key == Key::Left) m_input.step_dir = -1;
    if (key.pressed && key.key == Key::Right) m_input.step_dir = 1;
    // Escape takes its own way: its release goes to GameEscapeUp, and its press matters only while
    // the exit menu is open.
    if (key.key != Key::Escape) return m_places.keys.Run(KeyStretch::Game, key);
    if (!key.pressed)
        GameEscapeUp();
    else if (m_state.exitMenu != 0)
        m_places.keys.Run(KeyStretch::MenuEscape, key);
}

void InputRouter::GameEscapeUp() {
    auto& escape = m_places.escape;
    // The menu is checked once for both stages, so the second still runs if the first has opened
    // the menu.
    if (m_state.exitMenu == 0) {
        escape.Offer(EscapeStretch::FirstOne);
        escape.Run(EscapeStretch::WithoutMenu);
    }
    escape.Run(EscapeStretch::Always);
}

bool InputRouter::ActionModes(const KeyEvent& key) {
    auto& in = m_input;
    const auto hero = m_around.hero();
    const auto forceAttack = [&] {
        if (!ForbidsForcedAttacks(hero.zone)) in.ctrl_alt_mode = true;
    };
    switch (key.key) {
    case Key::Control:
        if (!key.pressed) {
            // Releasing Control ends one mode: ctrl_alt_mode if it was on, otherwise
            // ctrl_shift_mode.
            if (!std::exchange(in.ctrl_alt_mode, false)) in.ctrl_shift_mode = false;
        } else if (in.key_alt) {
            forceAttack();
            // If Alt was pressed first, alt_mode may be on and gives way to the forced attack,
            // even in a zone that forbids it. Releasing Control then doesn't bring alt_mode back,
            // though Alt is still held.
            in.alt_mode = false;
        } else if (in.key_shift) {
            in.ctrl_shift_mode = true;
        }
        return true;
    case Key::Alt:
        if (!key.pressed)
            in.ctrl_alt_mode = in.alt_mode = false;
        else if (in.key_ctrl)
            forceAttack();
        else if (!IsBusy(hero.action))
            in.alt_mode = true;
        return true;
    case Key::Shift:
        // What the hero does matters only for starting shift_mode. Once on, it isn't ended here by
        // a change in the hero, but by releasing Shift.
        if (!key.pressed)
            in.ctrl_shift_mode = in.shift_mode = false;
        else if (in.key_ctrl)
            in.ctrl_shift_mode = true;
        else if (hero.action == Action::Standing && !hero.pointsAtSomebody && hero.phase != Phase::Fighting &&
                 hero.phase != Phase::AfterBlow)
            in.shift_mode = true;
        return true;
    default:
        return false;
    }
}

void InputRouter::UpdateAttackPermission() {
    // Control turns the question round: with it an attack is allowed unless a rule forbids it,
    // without it only in the zone FreeFights or where the Arena rule agrees.
    auto& rules = m_places.attackRules;
    m_input.attack_allowed = m_input.key_ctrl
                                 ? !rules.Offer(AttackRulePlace::Forbidden)
                                 : m_around.hero().zone == FreeFights || rules.Offer(AttackRulePlace::Arena);
}
