/*
 * Reads the dungeons from a table and answers which of them can be entered and what they are
 * called. Load merges the rows of one dungeon into a single entry with one set of grades per row.
 * The table supplies the fixed conditions, while the open flag comes later through Open and
 * CloseAll; Today needs both.
 */
#include "Dungeons/DungeonTable.h"

#include "Data/Tables/ReadTable.h"

#include <algorithm>
#include <chrono>

namespace {

constexpr int Rooms = 522, Names = 523, Ranks = 434; // groups of texts

// Counts from Sunday as 0 to Saturday as 6, the same order as Dungeon::days, so the result can be
// used as its index.
int WeekdayOf(const LocalTime& now) {
    using namespace std::chrono;
    const year_month_day date{year{now.year}, month(static_cast<unsigned>(now.month)),
                              day(static_cast<unsigned>(now.day))};
    return static_cast<int>(weekday{sys_days{date}}.c_encoding());
}

} // namespace

// A dungeon has a row for each difficulty. Values that don't depend on the difficulty come from the first
// row.
void DungeonTable::Load(const DataFolder& folder) {
    constexpr int mostPlayers = 4;
    std::array<bool, 7> days{};
    m_all.clear();
    ReadTable(folder, "hunterclub_dungeon",
              [&](std::uint16_t number, std::uint16_t difficulty, std::uint16_t from, std::uint16_t to,
                  std::uint16_t most, std::uint16_t event, const std::string& week, const std::string& needed,
                  const std::string& forbidden) {
                  // Skips just this row; other rows of the same dungeon still count.
                  if (number > Highest || most > mostPlayers || from > Highest) return;
                  // The first character is Sunday, so "1000001" means Sunday and Saturday.
                  for (std::size_t day = 0; day < std::min(days.size(), week.size()); ++day)
                      if (week[day] == '0' || week[day] == '1') days[day] = week[day] == '1';
                  if (!Known(number))
                      m_all.push_back({.number = number,
                                       .most = most,
                                       .days = days,
                                       .needed = needed,
                                       .forbidden = forbidden,
                                       .event = event,
                                       .grades = {}});
                  // Runs for the first row too, which is why the entry was added with empty
                  // grades. Known can't return null here.
                  Known(number)->grades.push_back({difficulty, from, to});
              });
}

Dungeon* DungeonTable::Known(int number) {
    const auto found = std::ranges::find(m_all, number, &Dungeon::number);
    return found == m_all.end() ? nullptr : &*found;
}
// Known itself changes nothing, so the cast merely avoids writing the search twice.
const Dungeon* DungeonTable::Find(int number) const { return const_cast<DungeonTable*>(this)->Known(number); }

bool DungeonTable::Open(int number) {
    Dungeon* dungeon = Known(number);
    if (dungeon) dungeon->open = true;
    // The pointer becomes the result: null gives false.
    return dungeon;
}

void DungeonTable::CloseAll() {
    for (Dungeon& dungeon : m_all) dungeon.open = false;
}

// The pointers lead into m_all and are invalid after the next Load. Dungeons of events are left
// out; Dungeons::RecvUiOpen handles those.
std::vector<const Dungeon*> DungeonTable::Today(const LocalTime& now) const {
    const auto today = static_cast<std::size_t>(WeekdayOf(now));
    std::vector<const Dungeon*> open;
    for (const Dungeon& dungeon : m_all)
        if (dungeon.open && dungeon.days[today] && dungeon.event == 0) open.push_back(&dungeon);
    return open;
}

std::string DungeonName(const TextDeal& texts, int number) { return texts.GetGameText(Names, number); }
std::string ShortDungeonName(const TextDeal& texts, int number) {
    constexpr int behindNames = 19;
    return texts.GetGameText(Names, number + behindNames);
}
// Difficulties 0 to 2 use texts 15 to 17.
std::string DifficultyName(const TextDeal& texts, int difficulty) {
    return texts.GetGameText(Rooms, difficulty + 15);
}

std::string GradesOf(const TextDeal& texts, const Dungeon& dungeon, int difficulty) {
    enum { From = 12, UpTo = 53, Between = 54, Only = 56 };
    const auto grades = std::ranges::find(dungeon.grades, difficulty, &Dungeon::Grades::difficulty);
    // Without a row for this difficulty the text is empty.
    if (grades == dungeon.grades.end()) return {};
    const auto [of, from, to] = *grades;
    const auto fill = [&texts](int pattern, const auto&... ranks) {
        return Sprintf(texts.GetGameText(Rooms, pattern), texts.GetGameText(Ranks, ranks)...);
    };
    // Limits of 0 are sorted out before the two are compared. From 0 to 5 uses UpTo, 3 to 0 uses
    // From, 3 to 3 uses Only and 3 to 7 uses Between.
    if (from == 0 && to != 0) return fill(UpTo, to);
    if (to == 0) return fill(From, from);
    return from == to ? fill(Only, from) : fill(Between, from, to);
}
