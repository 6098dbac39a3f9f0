/*
 * Keeps the state of the attendance book and exchanges the packets of group 250 with the server.
 * Entering the world runs Ask, which reads the prizes from a table and sends two questions. The
 * packets that come back set the marked days, the earned prizes and whether marking or taking is
 * open. Mark and Take both go through Send, which applies the same CanSend that the window uses to
 * enable its buttons.
 */
#include "Attendance/Attendance.h"

#include "Attendance/cAttendance_UI.h"
#include "Data/Tables/ReadTable.h"

namespace {

constexpr TextId RewardIsYours{562, 9};

} // namespace

Attendance::Attendance(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {250, 2, &Attendance::RecvAddedDaysAck},
        {250, 3, &Attendance::RecvRewardActiveInfo},
        {250, 5, &Attendance::RecvRewardInfo},
        {250, 7, &Attendance::RecvGetDateAck},
    });
    m_places.Attach({
        {EnterPlace::AttendanceBook, &Attendance::Ask},
        {ResetPlace::Challenges, &Attendance::Clear},
        {EscapePlace::AttendanceBook, &Attendance::CloseBook},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<cAttendance_UI>(game.world, *this), game.world.OnDeath.Add([this] { CloseBook(); }),
        windows.AddRows(WindowId::WellPaper, "Attendance", [this](Controls& bar) { AddToMainBar(bar); })};
}

void Attendance::AddToMainBar(Controls& bar) {
    bar.onEdge = true;
    // The button appears only while an event is running, and it can't be pressed during a contest.
    bar.Buttons({{BarButtonId::Attendance,
                  {482, 4},
                  BarButton(3),
                  [this] { m_game.ui.windows.Toggle(cAttendance_UI::Id); },
                  {.when = [this] { return m_running; },
                   .enabled = [this] { return m_game.world.ask.contest() == Contest::None; }}}});
}

bool Attendance::CloseBook() { return m_game.ui.windows.ShowWindow(0, cAttendance_UI::Id); }

void Attendance::LoadPrizes() {
    ReadTable(m_game.world.files.folder, "attendance_book",
              [this](int row, int number, std::uint32_t item, int amount) {
                  // The table counts rows and prizes from 1, the array from 0: row 2, prize 3
                  // lands at (2 - 1) * 3 + 3 - 1 = 5. Lines outside the three rows of three are
                  // dropped before At sees them.
                  if (row < 1 || row > Rows || number < 1 || number > RowPrizes) return;
                  Prize& prize = At(m_prizes, (row - 1) * RowPrizes + number - 1);
                  prize.item = item;
                  prize.amount = amount;
              });
}

void Attendance::Ask() {
    // Clear empties the prizes as well, so they are read again on each entry.
    LoadPrizes();
    for (int question : {1, 6}) m_game.net.game().Send(PacketWriter{250, question});
}

bool Attendance::CanSend(const Request& request) const {
    return m_running && request.open && !request.answer.IsOnItsWay(m_game.world.now());
}

void Attendance::Send(Request& request) {
    // Checked here too, so that a call that doesn't come from an enabled button sends nothing
    // either.
    if (!CanSend(request)) return;
    request.answer.Ask(m_game.world.now());
    m_game.net.game().Send(PacketWriter{250, request.sub});
}

// Ignores more days than a row has.
void Attendance::RecvAddedDaysAck(PacketReader in) {
    // The byte is read even if its count is refused, so the fields behind it stay in step. A row
    // that is sent 31 keeps its old count.
    for (int& row : m_days)
        if (const int count = in.u8(); count <= MostDays) row = count;
    m_mark.open = in.u8() == 1;
    m_mark.answer.Forget();
    m_running = in.u8() == 1;
}

void Attendance::RecvRewardActiveInfo(PacketReader in) {
    // One flag for each prize in the order of the array, row by row; the flag for taking follows
    // them.
    for (Prize& prize : m_prizes) prize.earned = in.u8() == 1;
    m_take.open = in.u8() == 1;
    m_take.answer.Forget();
}

void Attendance::RecvRewardInfo() { m_told = m_game.world.texts.GetGameText(RewardIsYours); }

void Attendance::RecvGetDateAck(PacketReader in) {
    const auto today = in.u32(), first = in.u32(), last = in.u32();
    // The first and the last day both belong to the event. RecvAddedDaysAck sets m_running too, so
    // the packet that comes last decides.
    m_running = first <= today && today <= last;
}

void Attendance::Clear() {
    m_days = {};
    m_prizes = {};
    m_told.clear();
    m_running = m_mark.open = m_take.open = false;
}
