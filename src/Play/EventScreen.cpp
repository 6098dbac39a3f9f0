/*
 * Lets a full-screen game take over the interface and give it back. Opening closes the other
 * windows and stores a hold on the HUD in m_held; closing resets that hold. Meanwhile the
 * constructor's hooks darken the world, report the window's id as the game on screen, and close
 * the game on arrival in a zone or at the PetWar reset.
 */
#include "Play/EventScreen.h"

#include "Graphic/Quads.h"
#include "Places/Places.h"
#include "Play/NpcServices.h"

EventScreen::EventScreen(const GameTools& game, const WindowData& data)
    : window{game.ui, data}, m_game{game} {
    const auto close = [this] {
        if (IsOpen()) Show(0);
    };
    const auto darkenWorld = [this](const RenderTarget& screen) {
        constexpr int light = 160; // that stays, of 255
        if (IsOpen()) draw_screen_fade(screen, light, Blend::Glow);
    };
    m_hooks = {game.places.draw.Add(DrawPlace::ClassicHud, darkenWorld),
               game.ui.ask.gameOnScreen.Add([this] { return IsOpen() ? id() : 0; }),
               game.world.OnArrived.Add(close), game.places.reset.Add(ResetPlace::PetWar, close)};
}

void EventScreen::OnOpen(int) {
    if (m_held) return; // only the game's state has changed
    m_game.services.OnLeave();
    m_ui.windows.close_all_windows();
    m_ui.windows.close_window_kind(Panel::Any);
    m_held = m_ui.held.Hud({.windows = {id()}, .edits = {EditControlTable::Chat}});
}

// The reset also makes the next OnOpen count as a fresh opening. An override that doesn't call
// this would keep the hold.
void EventScreen::OnClose() { m_held.reset(); }

void EventScreen::AddRules(const Rules& rules) {
    constexpr int titles = 2;
    // Everything added below carries this one mode, so the board goes away when the game moves on
    // to another.
    const std::vector<int> modes{rules.mode};
    Pictures({{rules.board, {275, 45}, {.modes = modes}}});
    Buttons({{"Decline", {500, 53}, rules.cross, [this] { Leave(); }, {.modes = modes, .key = Key::Escape}}});
    const auto write = [&](int first, int count, Point at, Align align = Align::Left) {
        Texts({{TextId{rules.texts, first},
                at,
                align,
                "",
                {.count = count, .step = {0, LineStep}, .modes = modes}}});
    };
    // The group's first two texts are the titles, at heights 75 and 90.
    write(0, titles, {353, 75});
    write(rules.heading, 1, {296, 117});
    for (const auto& [first, count, top] : rules.paragraphs) write(first, count, {400, top}, Align::Centre);
}
