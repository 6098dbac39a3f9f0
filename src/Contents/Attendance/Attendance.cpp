#include "Attendance/Attendance.h"

#include "Attendance/cAttendance_UI.h"

Attendance::Attendance(const GameTools& game)
    : m_net{game.net}, m_ui{game.ui}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {250, 2, &Attendance::RecvAddedDaysAck},
        {250, 7, &Attendance::RecvGetDateAck},
    });
    m_places.Attach({
        {EnterPlace::AttendanceBook, &Attendance::Ask},
        {ResetPlace::Challenges, &Attendance::Clear},
        {EscapePlace::AttendanceBook, &Attendance::CloseBook},
    });
    m_window = m_ui.windows.Provide(cAttendance_UI::Id,
                                    [this] { return std::make_shared<cAttendance_UI>(m_ui, *this); });
}

bool Attendance::CloseBook() { return m_ui.windows.ShowWindow(0, cAttendance_UI::Id); }

void Attendance::Ask() {
    for (int question : {1, 6}) m_net.current().Send(PacketWriter{250, question});
}

void Attendance::AskForReward() { m_net.current().Send(PacketWriter{250, 4}); }

// More days than a row has change nothing.
void Attendance::RecvAddedDaysAck(PacketReader in) {
    for (int& row : m_days)
        if (const int count = in.u8(); count <= MostDays) row = count;
}

void Attendance::RecvGetDateAck(PacketReader in) {
    const auto today = in.u32(), first = in.u32(), last = in.u32();
    m_running = first <= today && today <= last;
}
