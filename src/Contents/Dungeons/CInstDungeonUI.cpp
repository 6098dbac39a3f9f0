/*
 * Shows the rooms page by page and, below them, the leaders' messages in a scrolling list, both
 * read from Dungeons while drawing. All parts of a room's line go through the same lookup by page
 * and line, so a line past the end of the list disappears as a whole. Page and scroll position
 * belong to this window; joining, refreshing and the change to another window are left to
 * Dungeons.
 */
#include "Dungeons/CInstDungeonUI.h"

#include "Dungeons/CInstDungeonUIAuto.h"
#include "Dungeons/DungeonLook.h"
#include "Support/At.h"

namespace {

constexpr TextId Title{522, 1}, DungeonHeading{522, 2}, DifficultyHeading{522, 3}, MessageHeading{522, 4},
    LeaderHeading{522, 5}, CrewHeading{522, 6}, CreateRoom{522, 8}, FindRoom{522, 9}, RefreshText{522, 35},
    JoinRoom{522, 7};

} // namespace

using DungeonLook::Faces, DungeonLook::Picture, DungeonLook::WideButton;

CInstDungeonUI::CInstDungeonUI(Ui& ui, Dungeons& dungeons)
    : window{ui, DungeonLook::Window(Id, 0)}, m_dungeons{dungeons} {
    Buttons({
        {"close1", TopRight(0, 0), CloseButton, [this] { m_dungeons.CloseList(); }, {.key = Key::Escape}},
        {"prev", {238, 211}, LeftButton, [this] { Turn(-1); }},
        {"next", {289, 211}, RightButton, [this] { Turn(1); }},
        {"create", {395, 231}, WideButton, [this] { m_dungeons.Choose(CInstDungeonUIAuto::Create); }},
        {"AutoEnter", {395, 276}, WideButton, [this] { m_dungeons.Choose(CInstDungeonUIAuto::Match); }},
        {"reflash", {23, 15}, Faces(11, 13, 12), [this] { m_dungeons.list.Refresh(); }},
    });
    Texts({
        {Title, {231, 19}},
        {DungeonHeading, {58, 53}},
        {DifficultyHeading, {97, 53}},
        {MessageHeading, {219, 53}},
        {LeaderHeading, {344, 53}},
        {CrewHeading, {424, 53}},
        {CreateRoom, {428, 242}},
        {FindRoom, {428, 287}},
        {RefreshText, {51, 19}},
        {[this] { return Sprintf("%d/%d", m_page + 1, lastPage() + 1); }, {262, 211}},
    });
    AddRooms();
    AddCalls();
}

void CInstDungeonUI::AddRooms() {
    const RowOptions rows{
        .count = Rows, .step = {0, 26}, .when = [this](int row) { return RoomAt(row) != nullptr; }};
    // Turns a function of a room into a function of a line. The room is looked up anew at each
    // call, and a line without one gives an empty text, so `part` never has to deal with null.
    const auto of = [this](auto part) {
        return [this, part](int row) {
            const DungeonRoom* room = RoomAt(row);
            return room ? part(*room) : std::string{};
        };
    };
    // Copies the common options and adds a width, so that a long text stays out of the next
    // column. The dungeon's name starts at 57 and may take 42, which ends it at 99, just before
    // the difficulty at 101.
    const auto upTo = [rows](int width) {
        auto narrow = rows;
        narrow.width = width;
        return narrow;
    };
    const auto& texts = m_ui.texts;
    Pictures({{[this](int row) { return Picture(RoomAt(row) && RoomAt(row)->secret ? 21 : 18); },
               {285, 72},
               rows}});
    Buttons({{"RoomBtn%d",
              {458, 72},
              Faces(14, 16, 15),
              [this](int row) {
                  // The list may have changed since the line was drawn, so the click looks its
                  // room up again.
                  if (const DungeonRoom* room = RoomAt(row)) m_dungeons.Join(*room);
              },
              rows}});
    Texts({
        {of([](auto& room) { return std::to_string(room.number); }), {34, 79}, Align::Centre, "", rows},
        {of([&texts](auto& room) { return ShortDungeonName(texts, room.dungeon); }),
         {57, 79},
         Align::Left,
         "",
         upTo(42)},
        {of([&texts](auto& room) { return DifficultyName(texts, room.difficulty); }),
         {101, 79},
         Align::Left,
         "",
         upTo(44)},
        {of([](auto& room) { return room.message; }), {147, 78}, Align::Left, "", upTo(136)},
        {of([](auto& room) { return room.leader; }), {315, 79}, Align::Left, "", upTo(106)},
        {of([this](auto& room) {
             // A dungeon that isn't in the table shows 0 as its greatest number of players.
             const Dungeon* dungeon = m_dungeons.table.Find(room.dungeon);
             return Sprintf("%d/%d", room.members, dungeon ? dungeon->most : 0);
         }),
         {424, 78},
         Align::Left,
         "",
         rows},
        {[this] { return Text(JoinRoom); }, {472, 79}, Align::Left, "", rows},
    });
}

void CInstDungeonUI::AddCalls() {
    Scroll(m_calls, {{"up", "down", "bar"}, {477, 306}, {477, 376}});
    List({.scroll = m_calls,
          .at = {36, 234},
          .step = 20,
          .columns = {{[this](int call) { return At(m_dungeons.list.calls(), call); },
                       {0, 0},
                       Align::Left,
                       "",
                       {.width = 350}}}}); // the buttons stand beside it
}

void CInstDungeonUI::OnOpen(int) {
    m_page = 0;
    // The hold lasts as long as m_held keeps it, and OnClose gives it up. Opening the window in a
    // way that skips OnClose later would leave these buttons inert.
    m_held = ui().held.Buttons({BarButtonId::Inventory, BarButtonId::CashShop, BarButtonId::Cards,
                                BarButtonId::MiniGames, BarButtonId::Attendance, "WellPaper::CharmOpen"},
                               ButtonLock::Inert);
}

void CInstDungeonUI::DrawContent(const Canvas&) {
    // Turning by 0 pages just clamps the page. It is done on each draw because the list can shrink
    // without any click here.
    Turn(0); // the list may have fewer pages now
    m_calls.SetCount(static_cast<int>(m_dungeons.list.calls().size()));
    if (std::exchange(m_heard, m_dungeons.list.heard()) != m_heard) m_calls.MoveTo(m_calls.last());
}

const DungeonRoom* CInstDungeonUI::RoomAt(int row) const {
    const auto place = static_cast<std::size_t>(m_page * Rows + row);
    return place < m_dungeons.list.rooms().size() ? &m_dungeons.list.rooms()[place] : nullptr;
}

int CInstDungeonUI::lastPage() const {
    // Counted from 0: five rooms give 0 and six give 1. An empty list also gives 0, so the text
    // reads 1/1. The size becomes an int before 1 is taken off, as an unsigned 0 would wrap.
    return std::max(0, static_cast<int>(m_dungeons.list.rooms().size()) - 1) / Rows;
}
