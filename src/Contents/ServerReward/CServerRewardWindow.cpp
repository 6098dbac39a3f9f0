/*
 * Shows a draw from the first spin to the notice at its end. Open resets the window and Turn hands
 * the symbols to m_reels; from then on Update, called through Every, moves the reels and notes in
 * m_stopped when they last turned. Once the result has stood long enough, Update announces the
 * reward if the draw wants it, and hides the window. Before the first turn m_stopped is empty,
 * which keeps the window open.
 */
#include "ServerReward/CServerRewardWindow.h"

namespace {

constexpr std::string_view Sheet = "ServerRewardInterface";
constexpr int Words = 425;
constexpr TextId PlayersTitle{Words, 0}, ServersTitle{Words, 1}, Announcement{Words, 8};
constexpr int PlayersLabels = 2, ServersLabels = 5,
              Names = 8; // the text of a name is Names plus the number of its symbol
constexpr Milliseconds Usual = 3000;
constexpr int LastSymbol = 9;

} // namespace

CServerRewardWindow::CServerRewardWindow(Ui& ui, World& world)
    : window{ui,
             {.id = Id,
              .name = "CServerRewardWindow",
              .images = {{std::string{Sheet}, "data\\inter\\ServerRewardInterface.dat",
                          ImageFile::Interface}},
              .background = {Sheet},
              .titleBar = {.height = 20}}},
      m_world{world}, m_reels{ui.clock, world.random} {
    Texts({{[this] { return Text(m_whom == For::Player ? PlayersTitle : ServersTitle); },
            {236, 30},
            Align::Centre}});
    // The columns take texts 2 to 4 for the player and 5 to 7 for everybody.
    for (int reel = 0; const int x : {90, 236, 380}) {
        Texts({{[this, reel] {
                    return Text(Words, (m_whom == For::Player ? PlayersLabels : ServersLabels) + reel);
                },
                {x, 66},
                Align::Centre}});
        ++reel;
    }
    Every(1, [this] { Update(); });
}

void CServerRewardWindow::Open(For whom) {
    constexpr Point middle{400, 240};
    m_whom = whom;
    // A window that is already open only changes its title and labels; its draw goes on until Turn
    // replaces it.
    if (IsOpen()) return;
    m_stopped.reset();
    m_draw = {.turns = Usual, .stays = Usual};
    SetPos(middle - Point{area().width() / 2, area().height() / 2});
    m_ui.windows.ShowWindow(1, Id);
}

// The last reel has symbols of its own, which follow those of the others.
void CServerRewardWindow::Turn(const Draw& draw) {
    m_draw = draw;
    for (int reel = 0; int& symbol : m_draw.symbols) {
        if (symbol < 1 || symbol > LastSymbol) symbol = 1;
        // Symbol 3 is picture 2 on the first two reels and picture 11 on the last. m_draw keeps
        // the corrected symbols, so Announce uses them too.
        TurnTo(reel, symbol - 1 + (reel == PrizeReels::Count - 1 ? LastSymbol : 0));
        ++reel;
    }
}

void CServerRewardWindow::TurnTo(int reel, int picture) {
    m_reels.Turn(reel, picture, m_draw.turns);
    m_stopped = m_ui.clock.GetElapsedMs();
}

void CServerRewardWindow::Update() {
    const Milliseconds now = m_ui.clock.GetElapsedMs();
    // Read before m_reels.Update, so the frame in which the last reel stops still counts as
    // turning and the pause starts there.
    const bool turned = m_reels.IsTurning();
    m_reels.Update();
    if (turned) m_stopped = now;
    if (!m_stopped || m_reels.IsTurning() || now < *m_stopped + m_draw.stays) return;
    if (m_draw.announced) Announce();
    Hide();
}

void CServerRewardWindow::Announce() const {
    constexpr std::size_t longest = 510;
    // The third symbol picks the name: 1 gives text 9, and 9 gives text 17.
    const auto& [left, middle, right] = m_draw.symbols;
    const std::string text = "$6" + Text(Announcement, middle, Text(Words, Names + right), left);
    m_world.notices.add_notice_line(CutText(text, longest), NoticeColour::Blue);
}

void CServerRewardWindow::DrawContent(const Canvas& canvas) {
    constexpr Point first{28, 94};
    constexpr int step = 145;
    for (int reel = 0; reel < PrizeReels::Count; ++reel)
        canvas.Picture(first + Point{step * reel, 0}, m_ui.Picture({Sheet, 1, m_reels.picture(reel)}));
}
