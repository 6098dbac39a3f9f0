#include "WindowOrders/WindowOrders.h"

WindowOrders::WindowOrders(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{175, 2, &WindowOrders::RecvUiOpen}});
    m_hooks = {game.world.OnArrived.Add([this] { OnArrived(); }),
               game.places.exitMenu.Add(ExitMenuPlace::Shop, [this](int) { return MakeRoom(); })};
}

void WindowOrders::RecvUiOpen(PacketReader in) {
    const int id = in.u16(), mode = in.u16();
    m_game.ui.windows.ShowWindow(mode, id);
}

// Whoever is thrown about in a fight keeps his windows.
void WindowOrders::OnArrived() {
    const int action = m_game.world.hero().animation.action;
    if (action != Action::Attacking && action != Action::Flinching && action != Action::Dying)
        m_game.ui.windows.close_all_windows();
}

// Nothing is left half bought or half sold.
bool WindowOrders::MakeRoom() {
    using namespace WindowId;
    for (const int id :
         {Shop, ShopFrontWin, CStorageUI, Fabrication, Bag1, Bag2, Bag3, AccessoryRing, CashShop})
        m_game.ui.windows.ShowWindow(0, id);
    return false;
}
