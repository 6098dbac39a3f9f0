/*
 * Reads the drawn reward from its packet and passes it to the reward window, which does the rest.
 * The reset place for mini games closes that window.
 */
#include "ServerReward/ServerReward.h"

#include "ServerReward/CServerRewardWindow.h"

ServerReward::ServerReward(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{226, 8, &ServerReward::RecvRewardPopup}});
    m_places.Attach({{ResetPlace::MiniGames, &ServerReward::Close}});
    m_hooks = {game.ui.windows.Provide<CServerRewardWindow>(game.world)};
}

void ServerReward::RecvRewardPopup(PacketReader in) {
    constexpr int players = 2;
    CServerRewardWindow::Draw draw;
    draw.symbols[0] = in.i16();
    draw.symbols[1] = in.u16();
    draw.symbols[2] = in.u16();
    // Both times come in whole seconds.
    draw.turns = Milliseconds{in.u8()} * 1000;
    draw.stays = Milliseconds{in.u8()} * 1000;
    draw.announced = in.u32() != 0;
    const bool mine = in.u8() == players;
    const auto window = m_game.ui.windows.Find<CServerRewardWindow>(CServerRewardWindow::Id);
    if (!window) return;
    // Open goes first: on a closed window it resets the draw, which would wipe out what Turn has
    // set.
    window->Open(mine ? CServerRewardWindow::For::Player : CServerRewardWindow::For::Server);
    window->Turn(draw);
}

void ServerReward::Close() { m_game.ui.windows.ShowWindow(0, CServerRewardWindow::Id); }
