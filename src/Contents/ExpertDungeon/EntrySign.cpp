/*
 * Draws one of two buttons at the same place, or none, by what the m_shows callback returns at
 * each drawing. Draw builds the button set when it is first needed and then updates which button
 * is visible. The mouse handlers only pass events on to that set, so they work with the state of
 * the last drawing.
 */
#include "ExpertDungeon/EntrySign.h"

#include "ExpertDungeon/DungeonLook.h"
#include "Interface/Canvas.h"

EntrySign::EntrySign(const GameTools& game, std::function<Shows()> shows, std::function<void()> enter)
    : m_game{game}, m_shows{std::move(shows)}, m_enter{std::move(enter)}, m_places{game.places, *this} {
    // Wraps a ButtonSet method as a handler. Without a built and active set it returns false
    // before calling the method.
    const auto told = [](auto does) {
        return [does](EntrySign& sign, const MouseInput& mouse) {
            return sign.m_buttons && sign.m_buttons->active && ((*sign.m_buttons).*does)(mouse.at);
        };
    };
    m_places.Attach({
        {HoverPlace::SecondButtons, told(&ButtonSet::mouse_move)},
        {LeftPressPlace::SecondButtons, told(&ButtonSet::mouse_down)},
        {LeftReleasePlace::SecondButtons, told(&ButtonSet::mouse_up)},
        {DrawPlace::ButtonSets, &EntrySign::Draw},
    });
}

void EntrySign::Draw(const RenderTarget& screen) {
    enum Button { Waits, Enters, Count };
    constexpr Point at{764, 165};
    const Shows shows = m_shows();
    if (!m_buttons) {
        if (shows == Shows::Nothing) return;
        m_buttons.emplace(Count, m_game.ui.pointer, m_game.ui.playSound);
        m_buttons->set_button(Waits, {.at = at, .images = m_game.ui.Pictures(DungeonLook::Waits)});
        m_buttons->set_button(
            Enters, {.at = at, .images = m_game.ui.Pictures(DungeonLook::Enters), .onClick = m_enter});
    }
    // Set even when nothing will be drawn, because the mouse handlers read it: a hidden sign must
    // not take clicks.
    m_buttons->active = shows != Shows::Nothing;
    m_buttons->show_button(Waits, shows == Shows::Waiting);
    m_buttons->show_button(Enters, shows == Shows::Entry);
    if (m_buttons->active) m_buttons->draw(Canvas{screen, m_game.fonts});
}
