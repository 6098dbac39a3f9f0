/*
 * Keeps the state of the season's board, which its two windows read, and changes it as packets
 * come in. RecvGrades() must announce a group before RecvGrade() can fill it, and RecvPage() adds
 * up these grades for the gauge and opens the board. Choosing a prize asks for its name and text,
 * which RecvPrize() stores. Late answers don't reopen a list that the player has closed.
 */
#include "PointReward/PointReward.h"

#include "Play/Items/ItemMoves.h"
#include "PointReward/CTotalPointReward_UIList.h"
#include "PointReward/CTotalPointReward_UIView.h"

namespace {

constexpr int Main = 178;
using Error = KtMsgDispatch::E_Error;

// Refuses a packet with a value that the game doesn't have.
int Checked(int value, int most) {
    if (value > most) throw Error::BadField;
    return value;
}

} // namespace

PointReward::PointReward(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    constexpr auto main = "P_EVENT_2014_11";
    m_packets.Attach({
        {Main, 1, main, "P_EVENT_BASE_COUNT_ACK", 1, &PointReward::RecvGrades},
        {Main, 2, main, "P_EVENT_BASE_INFO_ACK", 1, &PointReward::RecvGrade},
        {Main, 4, main, "P_EVENT_INFO_ACK", 1, &PointReward::RecvPage},
        {Main, 6, main, "P_EVENT_REWARD_ITEM_INFO_ACK", 1, &PointReward::RecvPrize},
        {Main, 9, main, "P_EVENT_REWARD_CHAR_INFO_ACK", 1, &PointReward::RecvWinner},
        {Main, 11, main, "P_EVENT_REWARD_HISTORY_COUNT_ACK", 1, &PointReward::RecvHistoryCount},
        {Main, 12, main, "P_EVENT_REWARD_HISTORY_INFO_ACK", 1, &PointReward::RecvHistory},
        {Main, 13, main, "P_EVENT_SERVER_REWARD_INFO_ACK", 1, &PointReward::RecvClaimable},
        {Main, 14, main, "P_EVENT_SERVER_REWARD_SWITCH_ACK", 1, &PointReward::RecvNews},
        {183, 1, "P_BUTTON", "P_SR_SYSTEM_BUTTON", 1, &PointReward::RecvButton},
    });
    m_places.Attach({{ResetPlace::Challenges, &PointReward::Reset}});
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<CTotalPointReward_UIView>(game.world, *this),
        windows.Provide<CTotalPointReward_UIList>(*this),
        windows.AddRows(WindowId::WellPaper, "PointReward", [this](Controls& bar) { AddToMainBar(bar); }),
        game.moves.refuseHaste.Add([this](std::uint32_t item) { return RefuseHaste(item); })};
}

void PointReward::AddToMainBar(Controls& bar) {
    constexpr std::string_view sheet = "1111_Open";
    constexpr Milliseconds blink = 750;
    m_game.ui.images.Load(sheet, ImageFile::Grouped, "data\\inter\\Day1111_Open.dat");
    bar.onEdge = true;
    bar.Buttons({{"Open",
                  {250, -8},
                  {sheet, 0, {0, 1, 2, 0}},
                  [this] { PressMainBar(); },
                  {.when = [this] { return m_onBar; },
                   .checked = [this] { return m_game.ui.windows.IsShown(CTotalPointReward_UIView::Id); },
                   .lit = [this] { return m_news && m_game.world.now() / blink % 2 == 0; }}}});
}

void PointReward::PressMainBar() {
    if (m_game.ui.windows.IsShown(CTotalPointReward_UIView::Id))
        m_game.ui.windows.ShowWindow(0, CTotalPointReward_UIView::Id);
    else if (!m_page.WillOpen(m_game.world.now()))
        AskForPage(Total);
}

// The grades stay, as the server may send them before the hero enters the world.
void PointReward::Reset() {
    m_game.ui.windows.ShowWindow(0, CTotalPointReward_UIList::Id);
    m_game.ui.windows.ShowWindow(0, CTotalPointReward_UIView::Id);
    m_page.Forget();
    // Closing the list above records it in m_closed through CloseList(), so this has to come after
    // it.
    m_closed = List::None;
    m_coming = m_late = 0;
}

bool PointReward::RefuseHaste(std::uint32_t item) {
    const auto found = m_items.find(item);
    if (found == m_items.end()) return false;
    const Milliseconds now = m_game.world.now();
    if (!found->second.IsOver(now)) return true;
    // An allowed use starts the pause, and refused ones don't lengthen it. With a pause of 3000, a
    // use at 10000 blocks the item until 13000.
    found->second = {now + m_pause};
    return false;
}

PointReward::Prizes PointReward::prizes() const {
    const auto group = static_cast<std::size_t>(m_group), grade = static_cast<std::size_t>(m_grade);
    // Before RecvGrades() has come, or when it has shortened the group, the chosen grade may lie
    // outside the table. It then has no prizes, which is three zeros.
    return group < m_groups.size() && grade < m_groups[group].size() ? m_groups[group][grade].prizes
                                                                     : Prizes{};
}

void PointReward::AskForPage(int group) {
    m_page.Ask(m_game.world.now());
    m_game.net.game().Send(PacketWriter{Main, 3}.u8(group));
}

void PointReward::ClosePage() {
    m_page.GiveUp(m_game.world.now());
    m_game.ui.windows.ShowWindow(0, CTotalPointReward_UIList::Id);
}

void PointReward::ChooseGrade(int grade) {
    m_grade = grade;
    ChoosePrize(0);
}

void PointReward::ChoosePrize(int number) {
    // prizes() depends on m_grade, which is why ChooseGrade() sets that first. Name and text are
    // emptied so that those of the last prize aren't shown until the answer comes.
    m_prize = At(prizes(), number);
    m_prizeName.clear();
    m_prizeText.clear();
    if (m_prize != 0) m_game.net.game().Send(PacketWriter{Main, 5}.u32(m_prize));
}

// The server doesn't answer this, so the next grade can be taken at once.
void PointReward::Take() {
    if (!CanTake()) return;
    m_game.net.game().Send(PacketWriter{Main, 7}.u8(m_group).u8(m_claimable).u32(m_prize));
    // With level 5, taking grade 4 makes 5 claimable, and taking 5 leaves 0. CanTake() is then
    // false for the grade just taken, so a second click sends nothing.
    m_claimable = m_claimable < m_gauge.level ? m_claimable + 1 : 0;
}

void PointReward::AskForList(List which) {
    if (m_closed == which) m_closed = List::None;
    m_game.net.game().Send({Main, which == List::Winners ? 8 : 10});
    // Winners come one by one without a count, so their list opens empty at once. The history
    // waits for RecvHistoryCount().
    if (which == List::Winners) OpenList(which);
}

// False when the player has another list open, or has closed this one or the board.
bool PointReward::OpenList(List which) {
    // ShowWindow() stands last, so nothing opens unless the other conditions hold. A row for a
    // list that is already open skips this block and gets true, so earlier rows aren't lost.
    if (m_list == List::None && m_closed != which &&
        m_game.ui.windows.IsShown(CTotalPointReward_UIView::Id) &&
        m_game.ui.windows.ShowWindow(static_cast<int>(which), CTotalPointReward_UIList::Id)) {
        m_list = which;
        m_winners = {};
        m_history.clear();
    }
    return m_list == which;
}

void PointReward::CloseList() {
    if (m_list != List::None) m_closed = std::exchange(m_list, List::None);
}

void PointReward::RecvGrades(PacketReader in) {
    const auto group = static_cast<std::size_t>(Checked(in.u8(), MostGroups - 1));
    const int count = Checked(in.u8(), MostGrades);
    // The table only grows, so groups can be announced in any order: if group 2 comes first,
    // groups 0 and 1 exist without grades.
    m_groups.resize(std::max(m_groups.size(), group + 1));
    m_groups[group].resize(static_cast<std::size_t>(count));
    // try_emplace() leaves a known item alone, so a repeated packet doesn't end a pause that is
    // running.
    for (int i = 0; i < 2; ++i)
        if (const std::uint32_t item = in.u32(); item != 0) m_items.try_emplace(item);
    m_pause = in.u32();
}

void PointReward::RecvGrade(PacketReader in) {
    constexpr std::uint32_t lastItem = 99'999;
    const auto group = static_cast<std::size_t>(Checked(in.u8(), MostGroups - 1));
    const std::size_t number = in.u8();
    Grade grade{.points = in.u32()};
    for (auto& prize : grade.prizes)
        if (prize = in.u32(); prize > lastItem) throw Error::BadField;
    // Grades count from 1 here and from 0 in the table. Without the check for 0, number - 1 would
    // wrap round.
    if (group >= m_groups.size() || number == 0 || number > m_groups[group].size()) throw Error::BadField;
    m_groups[group][number - 1] = grade;
}

// Corrects a value that is too large, and shows the developers that it was.
int PointReward::Limited(const char* field, int value, int most) const {
    if (value <= most) return value;
    m_game.world.notices.add_notice_line(
        Sprintf("[ERR] Recv_P_EVENT_INFO_ACK() %s : %d -> %d", field, value, most), NoticeColour::BrightRed);
    return most;
}

// Opens the board, or turns to another page.
void PointReward::RecvPage(PacketReader in) {
    const int group = Limited("nIndex", in.u8(), MostGroups - 1);
    const int level = std::min<int>(in.u8(), MostGrades);
    const int rewarded = Limited("nRewardLevel", in.u8(), MostGrades);
    const std::uint32_t points = in.u32();
    const bool wanted = m_page.Arrives(m_game.world.now());
    if (group >= groups()) throw Error::WrongState;

    GradeGauge gauge{.level = level};
    // A Grade stores what it needs beyond the one before, and the gauge the sums: 100, 150 and 250
    // become 100, 250 and 500. The sum has 64 bits, as twenty 32-bit values can exceed 32.
    for (std::uint64_t sum = 0; const Grade& grade : At(m_groups, group))
        gauge.needed.push_back(sum += grade.points);
    if (level > gauge.grades()) throw Error::WrongState;
    // The server sends the points beyond the reached level: with the sums 100, 250 and 500, level
    // 2 and 30 points make 250 + 30 = 280.
    gauge.points = gauge.After(level) + points;
    // In the group of all points, the server says separately what can be taken.
    const int claimable = group != Total && rewarded != level ? rewarded + 1 : 0;
    // The claimable grade is the one after the last rewarded: level 3 with 1 rewarded gives grade
    // 2, and 3 rewarded gives 0.
    if (!gauge.IsSound() || claimable > gauge.grades()) throw Error::WrongState;
    // The board's page hasn't been changed up to here, so a refused or unwanted one leaves the
    // visible page as it was.
    if (!wanted) return;

    auto& windows = m_game.ui.windows;
    // This has to be found out before m_group is overwritten below.
    const bool isOpen = windows.IsShown(CTotalPointReward_UIView::Id) && m_group == group;
    m_group = group;
    m_gauge = std::move(gauge);
    m_claimable = claimable;
    if (isOpen && std::ranges::count(prizes(), m_prize) > 0) return; // what the player has chosen stays
    windows.Close(ClosedByTalk);
    windows.close_all_windows(0, CTotalPointReward_UIView::Id);
    if (windows.ShowWindow(group + 1, CTotalPointReward_UIView::Id)) ChooseGrade(0);
}

void PointReward::RecvPrize(PacketReader in) {
    std::string name = in.text(19);
    if (name.empty()) throw Error::BadField;
    m_prizeName = std::move(name);
    m_prizeText = SplitStringMulti(in.at(26).text(120), {"<br>"});
}

void PointReward::RecvWinner(PacketReader in) {
    constexpr int lastServer = 19;
    const int grade = Checked(in.u8(), MostGrades);
    const std::uint32_t server = in.u32();
    std::string name = in.name();
    if (grade == 0 || server > lastServer || name.empty()) throw Error::BadField;
    if (OpenList(List::Winners)) At(m_winners, grade - 1) = {static_cast<int>(server), std::move(name)};
}

// When the player asks twice, rows of the first answer may still be on their way. They are left out. After a
// while no more are expected: the server has announced too many.
void PointReward::RecvHistoryCount(PacketReader in) {
    constexpr std::uint32_t most = 40;
    constexpr int patience = 10; // seconds
    const std::uint32_t count = in.u32();
    const Milliseconds now = m_game.world.now();
    if (count > most) throw Error::BadField;
    // If 5 rows were announced and 2 have come, the other 3 are added to m_late when a new count
    // arrives in time, and RecvHistory() skips the next 3 rows.
    m_late = m_lost.IsOver(now) ? 0 : m_late + m_coming;
    m_lost = Deadline::In(patience, now);
    m_coming = static_cast<int>(count);
    // OpenList() empties the history only when it opens the window, so a second answer for an open
    // list needs this.
    if (OpenList(List::History)) m_history.clear();
}

void PointReward::RecvHistory(PacketReader in) {
    if (m_late > 0) {
        --m_late;
        return;
    }
    if (m_coming == 0) throw Error::BadField;
    // Rows are counted even when the list is closed, otherwise the next count would wait for rows
    // that have already come.
    --m_coming;
    const int group = Checked(in.u8(), MostGroups - 1), grade = Checked(in.u8(), MostGrades);
    if (OpenList(List::History)) m_history.push_back({group, grade, in.text(18)});
}

void PointReward::RecvClaimable(PacketReader in) {
    const int grade = Checked(in.u8(), MostGrades);
    if (m_group != Total || !m_game.ui.windows.IsShown(CTotalPointReward_UIView::Id)) throw Error::WrongState;
    // Only the page of all points takes its grade from here, as RecvPage() works it out for the
    // others. 0 leaves nothing to take.
    m_claimable = Checked(grade, m_gauge.grades());
}

void PointReward::RecvNews(PacketReader in) { m_news = Checked(in.u8(), 1) == 1; }
void PointReward::RecvButton(PacketReader in) { m_onBar = Checked(in.u8(), 1) == 1; }
