/*
 * Sorts mouse events by the state of the game and passes them to the registered places in a fixed
 * order; some only hear of an event, others can take it. MouseProc is the entry: it turns moves,
 * wheel turns and buttons into a MouseInput and picks the branch for the front screens or for the
 * game. A press that no place takes goes to the world and is kept in m_input, as world_click and
 * world_target for the left button and as rhold for the right one. The order of the calls decides
 * who gets a click.
 */
#include "Play/Input/InputRouter.h"

#include "Interface/Presses.h"

#include <utility>

// When UnionHouseAuction takes the offer, steps are held back for a second: with now at 5000,
// no_step_before becomes 6000. The notice is run either way.
void CloseUnionHouse(TransientPlaces& places, InputState& input, Milliseconds now) {
    constexpr Milliseconds pause = 1000;
    if (places.Offer(TransientPlace::UnionHouseAuction)) input.no_step_before = now + pause;
    places.Run(TransientPlace::UnionHouseNotice);
}

void InputRouter::MouseProc(const InputEvent& event) {
    using Kind = MouseInput::Kind;
    if (const auto* move = std::get_if<MouseMoveEvent>(&event)) {
        // exchange stores the new position and returns the old one, so a repeated move to the same
        // point ends here.
        if (std::exchange(m_input.mouse, move->at) == move->at) return;
        const MouseInput mouse{Kind::Move, move->at};
        return m_state.inGame() ? GameMove(mouse) : FrontMouseProc(mouse);
    }
    if (const auto* wheel = std::get_if<MouseWheelEvent>(&event)) {
        const MouseInput mouse{Kind::Wheel, wheel->at, false, wheel->steps};
        return m_state.inGame() ? GameWheel(mouse) : FrontMouseProc(mouse);
    }
    // std::get throws for any other event, so a new kind of InputEvent needs its own branch before
    // it gets here.
    const auto& button = std::get<MouseButtonEvent>(event);
    const MouseInput mouse{button.pressed ? Kind::Press : Kind::Release, button.at, button.doubleClick};
    const bool beyondCorner = button.at.x > 800 && button.at.y >= 600; // of the screen
    switch (button.button) {
    case MouseButton::Left:
        // Only the press is dropped: a release out there must still clear lbutton_held, or a
        // button pressed inside would seem held.
        if (button.pressed && beyondCorner) return;
        m_input.lbutton_held = button.pressed;
        return m_state.inGame() ? GameMouseProc(mouse) : FrontMouseProc(mouse);
    case MouseButton::Middle:
        return ButtonKeys(ButtonKey::MiddleButton, button.pressed);
    case MouseButton::Right:
        if (!m_state.inGame() || m_around.hero().locked) return;
        return button.pressed ? GameRButtonDown(mouse) : GameRButtonUp(mouse);
    }
}

void InputRouter::FrontMouseProc(const MouseInput& mouse) {
    if (m_state.app != AppState::FrontEnd && m_state.exitMenu == 0) return;
    auto& front = m_places.frontMouse;
    if (front.Offer(FrontMousePlace::SceneEditor, mouse)) return;
    // While the exit menu is open the scene isn't asked, so taken stays false and Buttons get the
    // press.
    const bool taken = m_state.exitMenu == 0 && front.Offer(FrontMousePlace::Scene, mouse);
    switch (mouse.kind) {
    case MouseInput::Kind::Move:
        front.Run(FrontMouseStretch::Interface, mouse);
        break;
    case MouseInput::Kind::Press:
        if (!taken) front.Run(FrontMousePlace::Buttons, mouse);
        break;
    case MouseInput::Kind::Release:
        if (!taken && !front.Offer(FrontMousePlace::Buttons, mouse)) m_input.world_click.reset();
        break;
    case MouseInput::Kind::Wheel:
        break;
    }
}

void InputRouter::GameMove(const MouseInput& mouse) {
    auto& hover = m_places.hover;
    if (m_state.exitMenu == 0) hover.Run(HoverPlace::SecondButtons, mouse);
    hover.Offer(HoverStretch::Reacting, mouse);
}

void InputRouter::GameWheel(const MouseInput& mouse) {
    if (m_state.ScreenState > Screen::None) return;
    m_places.wheel.Run(All<WheelPlace>, mouse);
    m_input.step_dir = mouse.steps > 0 ? -1 : 1;
}

void InputRouter::GameMouseProc(const MouseInput& mouse) {
    if (mouse.kind == MouseInput::Kind::Release) {
        // Comes before the test for a locked hero, because GameLButtonUp has its own rule for
        // that. Only world_click is cleared here; world_target stays.
        if (!GameLButtonUp(mouse)) m_input.world_click.reset();
        return;
    }
    if (m_around.hero().locked)
        LockedPress(mouse);
    else
        GameLButtonDown(mouse);
}

void InputRouter::LockedPress(const MouseInput& press) {
    if (press.doubleClick || m_places.lockedPress.Offer(All<LockedPressPlace>, press)) return;
    m_input.world_click = m_input.world_target = press.at;
}

void InputRouter::GameLButtonDown(const MouseInput& press) {
    // The short circuit matters: IgnoreMiss remembers its spot only from presses that no place
    // took.
    if (OfferPress(press) || IgnoreMiss(press)) return;
    m_input.world_click = m_input.world_target = press.at;
    CloseTransientWindows();
    UpdateAttackPermission();
}

// The view moves with the hero, so the second half of a double click on somebody may meet the ground beside him.
// Such a click is ignored.
bool InputRouter::IgnoreMiss(const MouseInput& press) {
    const bool hits = m_around.hero().pointsAtSomebody;
    if (press.doubleClick && m_somebodyAt && IsSameSpot(*m_somebodyAt, press.at) && !hits) return true;
    // A hit stores its spot and a miss clears it, but the ignored miss above leaves it as it was.
    m_somebodyAt = hits ? std::optional{press.at} : std::nullopt;
    return false;
}

bool InputRouter::OfferPress(const MouseInput& press) {
    using enum LeftPressPlace;
    auto& places = m_places.leftPress;
    const auto closesQuestFrame = [this](bool taken) {
        if (taken) m_places.transients.Run(TransientPlace::QuestFrame);
        return taken;
    };

    places.Run(TrainingDialogue, press);
    if (m_state.exitMenu == 0 && closesQuestFrame(places.Offer(LeftPressStretch::Panels, press).has_value()))
        return true;
    // RivalTarget ends the press without closing the quest frame, unlike the other places that
    // take it.
    if (places.Offer(RivalTarget, press)) return true;
    if (closesQuestFrame(places.Offer(Windows, press))) return true;
    places.Run(ContextMenus, press);
    return closesQuestFrame(places.Offer(Buttons, press) || places.Any(Listeners, press) ||
                            places.Offer(LeftPressStretch::World, press).has_value());
}

bool InputRouter::GameLButtonUp(const MouseInput& release) {
    using enum LeftReleasePlace;
    auto& places = m_places.leftRelease;
    if (m_around.hero().locked) return places.Offer(Buttons, release) || places.Offer(WindowRects, release);
    if (m_state.exitMenu == 0 && places.Offer(SecondButtons, release)) return true;
    if (places.Offer(Buttons, release)) {
        places.Run(ContextMenus, release);
        return true;
    }
    if (places.Any(Listeners, release)) return true;
    // The result is false even over a window, so that GameMouseProc still ends world_click; only
    // the menus are left alone there.
    if (!places.Offer(WindowRects, release)) places.Run(ContextMenus, release);
    return false;
}

void InputRouter::GameRButtonDown(const MouseInput& press) {
    using enum RightPressPlace;
    auto& places = m_places.rightPress;
    if (places.Offer(TreasureChest, press)) return;
    places.Run(RightPressStretch::Told, press);
    if (!m_around.overWindow(press.at)) CloseTransientWindows();
    if (places.Offer(RightPressStretch::Interface, press)) return;

    if (!m_input.alt_mode) m_input.rhold = press.at;
    places.Run(CharacterMenu, press);
    UpdateAttackPermission();
    // rhold was set above and is taken back here, so a press used on a target in reach doesn't
    // count as a held button.
    if (places.Offer(TargetInReach, press)) m_input.rhold.reset();
}

void InputRouter::GameRButtonUp(const MouseInput& release) {
    m_places.rightRelease.Run(All<RightReleasePlace>, release);
}

void InputRouter::CloseTransientWindows() {
    m_places.transients.Run(TransientStretch::OfPlayer);
    CloseUnionHouse(m_places.transients, m_input, m_around.clock.GetElapsedMs());
}
