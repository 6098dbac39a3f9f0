#pragma once
// The server can open each of the game's windows.

#include "Play/GameTools.h"

class WindowOrders {
public:
    explicit WindowOrders(const GameTools& game) : m_ui{game.ui}, m_packets{game.net.game(), *this} {
        m_packets.Attach({{175, 2, &WindowOrders::RecvUiOpen}});
    }

private:
    void RecvUiOpen(PacketReader in) {
        const int id = in.u16(), mode = in.u16();
        m_ui.windows.ShowWindow(mode, id);
    }

    Ui& m_ui;
    CRecvRegistHandler<WindowOrders> m_packets;
};
