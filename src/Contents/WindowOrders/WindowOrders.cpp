/*
 * Carries out the server's window orders from packet 175/2 and clears the screen of windows after
 * an arrival or a choice of Shop in the exit menu. The hooks and the handler use the GameTools by
 * reference, so it must outlive this object.
 */
#include "WindowOrders/WindowOrders.h"

WindowOrders::WindowOrders(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{175, 2, &WindowOrders::RecvUiOpen}});
    m_hooks = {game.world.OnArrived.Add([this] { OnArrived(); }),
               game.places.exitMenu.Add(ExitMenuPlace::Shop, [&game](int) {
                   game.ui.windows.Close(ClosedByExitMenu);
                   return false;
               })};
}

void WindowOrders::RecvUiOpen(PacketReader in) {
    const int id = in.u16(), mode = in.u16();
    // Mode 0 skips the question to choice; an order with another mode is dropped when Arrives() is
    // false.
    if (mode != 0 && !m_game.world.choice.Arrives()) return;
    m_game.ui.windows.ShowWindow(mode, id);
}

// In a fight the hero can be thrown to another place. That is no journey, and windows stay open.
void WindowOrders::OnArrived() {
    const int action = m_game.world.hero().animation.action;
    if (action == Action::Attacking || action == Action::Flinching || action == Action::Dying) return;
    m_game.world.BeginJourney();
    m_game.ui.windows.close_all_windows();
    m_game.places.transients.Run(TransientPlace::CharacterMenu);
}
