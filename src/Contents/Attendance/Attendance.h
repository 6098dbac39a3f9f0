#pragma once
// The attendance book: who plays on many days of an event gets rewards. The server counts the days; the book
// shows them in its window.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class Attendance {
public:
    static constexpr int MostDays = 30;

    explicit Attendance(const GameTools& game);

    // How many days are marked in each of the book's three rows.
    const std::array<int, 3>& days() const { return m_days; }
    bool running() const { return m_running; } // the event, today
    void AskForReward();

private:
    void Ask(); // the player has entered the world
    void RecvAddedDaysAck(PacketReader in);
    void RecvGetDateAck(PacketReader in);
    void Clear() { m_days = {}; }
    bool CloseBook();

    CFenNetMngr& m_net;
    Ui& m_ui;
    std::array<int, 3> m_days{};
    bool m_running = false;

    CRecvRegistHandler<Attendance> m_packets;
    Hook m_window;
    PlaceHooks<Attendance> m_places; // last: the first to go
};
