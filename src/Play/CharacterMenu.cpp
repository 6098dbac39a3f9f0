/*
 * Shows a column of buttons beside the player who was clicked and runs the action of the chosen
 * one. Features lend their actions through Add, and the menu only holds weak references to them,
 * so an entry is offered just as long as its Hook lives. Open measures and places the offered
 * buttons and remembers the player's id; Choose looks both up again, as either can be gone by
 * then.
 */
#include "Play/CharacterMenu.h"

#include "Interface/Canvas.h"
#include "Interface/Tables/GameButtons.h"
#include "World/SpecialZones.h"

CharacterMenu::CharacterMenu(Places& places, Ui& ui, CFontMng& fonts, World& world)
    : m_ui{ui}, m_fonts{fonts}, m_world{world}, m_places{places, *this} {
    m_places.Attach({
        {RightPressPlace::CharacterMenu, &CharacterMenu::Open},
        {TransientPlace::CharacterMenu, &CharacterMenu::Close},
        {ResetPlace::Characters, &CharacterMenu::Close},
        {HoverPlace::SecondButtons, &CharacterMenu::OnMove},
        {LeftPressPlace::SecondButtons, &CharacterMenu::OnPress},
        {LeftReleasePlace::SecondButtons, &CharacterMenu::OnRelease},
        {DrawPlace::ButtonSets, &CharacterMenu::Draw},
    });
}

Hook CharacterMenu::Add(Entry entry, Action does) {
    auto action = std::make_shared<const Action>(std::move(does));
    // Replaces an earlier action for the same entry. The returned Hook is the owner: if the caller
    // drops it, the entry disappears.
    m_actions.at(entry) = action;
    return action;
}

void CharacterMenu::Open() {
    constexpr Point beside{26, -64};
    // Comes before the tests, so a right click that opens nothing still closes the former menu.
    Close();
    const char_type* who = m_world.view.pointed;
    const bool fights =
        m_world.ask.contest() == Contest::BattleOfTheWarrior && m_world.zones.number() == BattleZone;
    if (!who || !IsPlayer(who->id()) || fights) return;
    if (!m_buttons) {
        m_buttons = CreateCharMenuButtons(m_ui);
        for (int entry = 0; entry < Entries; ++entry)
            (*m_buttons)[entry].onClick = [this, entry] { Choose(entry); };
    }

    // The size must be known before the menu can be placed: the widest button gives the width, and
    // the heights add up. Three buttons of 20 make 60.
    Size size{};
    for (int entry = 0; entry < Entries; ++entry) {
        const button_type& button = (*m_buttons)[entry];
        if (At(m_actions, entry).expired()) continue;
        size = {std::max(size.width, button.size.width), size.height + button.size.height};
    }
    // Nobody offers an entry, so no empty menu is opened.
    if (size.height == 0) return;
    Point at = who->screen() + beside;
    // Keeps the whole menu in view: one that is 60 high starts at least 60 above the bottom edge.
    at = {std::clamp(at.x, GameView.left, GameView.right - size.width),
          std::clamp(at.y, GameView.top, GameView.bottom - size.height)};
    m_who = who->id();
    m_buttons->active = true;
    for (int entry = 0; entry < Entries; ++entry) {
        const bool offered = !At(m_actions, entry).expired();
        button_type& button = (*m_buttons)[entry];
        button.at = at;
        m_buttons->show_button(entry, offered);
        // Only offered buttons move the place down, so hidden ones leave no gap.
        if (offered) at.y += button.size.height;
    }
}

void CharacterMenu::Choose(int entry) {
    const char_type* who = m_world.characters.find_char_index(m_who); // the player may have left
    // The lock keeps the action alive while it runs, even if it drops its own Hook. The menu is
    // closed first, so the action finds it gone.
    const auto action = At(m_actions, entry).lock();
    Close();
    if (who && action) (*action)(*who);
}

bool CharacterMenu::Close() {
    // Also covers the time before the buttons exist, when m_buttons is null.
    if (!shown()) return false;
    m_buttons->cancel_press();
    m_buttons->active = false;
    m_ui.presses.Changed();
    return true;
}

bool CharacterMenu::OnMove(const MouseInput& mouse) { return shown() && m_buttons->mouse_move(mouse.at); }
bool CharacterMenu::OnPress(const MouseInput& mouse) { return shown() && m_buttons->mouse_down(mouse.at); }
bool CharacterMenu::OnRelease(const MouseInput& mouse) { return shown() && m_buttons->mouse_up(mouse.at); }

void CharacterMenu::Draw(const RenderTarget& screen) const {
    if (shown()) m_buttons->draw(Canvas{screen, m_fonts});
}
