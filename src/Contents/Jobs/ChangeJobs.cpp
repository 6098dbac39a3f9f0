/*
 * Lays out one window for two modes: four classes to choose from, and nine rankings with up to
 * fifteen rows. A click sends a request through Jobs and changes no class by itself. The ranking
 * rows are drawn from the world's own.ranking, which is emptied on opening and on each choice of a
 * ranking, so old rows don't stand under a new heading.
 */
#include "Jobs/ChangeJobs.h"

#include "Jobs/Jobs.h"
#include "Support/At.h"

namespace {

constexpr std::string_view Boards = "ChangeJobs"; // has a picture for each mode
constexpr int Names = 6, Captions = 271;
constexpr TextId FirstWeapon{Names, 0}, PointsHeading{Captions, 0}, NameHeading{Captions, 1};

} // namespace

ChangeJobs::ChangeJobs(Ui& ui, World& world, Jobs& jobs)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Boards}, "data\\inter\\ChangeJobs.dat"}},
              .background = {Boards}}},
      m_world{world} {
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    AddClasses(jobs);
    AddRankings(jobs);
}

void ChangeJobs::AddClasses(Jobs& jobs) {
    constexpr int count = 4;
    constexpr Point step{104, 170};
    // The pictures lie in groups of four, one group for each sex: sex 1 and class 2 give picture
    // 6. `count` is thus also the size of a group, not just of the grid. As a function it reads
    // the hero's sex when called, not when the window is built.
    const auto face = [this](int calling) {
        return PictureId{"gamein", 2, count * m_world.hero().identity.sex + calling};
    };
    Pictures({{face, {30, 90}, {.count = count, .step = step, .columns = 2, .modes = {Classes}}}});
    Buttons({{"Class%d",
              {12, 170},
              LargeButton,
              [&jobs](int calling) { jobs.SendCharChangeClass(calling); },
              {.count = count, .step = step, .columns = 2, .modes = {Classes}}}});
    Texts({{FirstWeapon,
            {63, 174},
            Align::Centre,
            "",
            {.count = count, .step = step, .columns = 2, .modes = {Classes}}}});
}

void ChangeJobs::AddRankings(Jobs& jobs) {
    constexpr int count = 9, mostRows = 15;
    // Rankings count from 1 to 9, in three columns, because 0 in m_ranking means that none is
    // chosen and no frame is drawn.
    const RowOptions tabs{.count = count, .step = {68, 24}, .columns = 3, .first = 1, .modes = {Rankings}};
    auto chosen = tabs, clicked = tabs;
    chosen.when = [this](int ranking) { return ranking == m_ranking; };
    chosen.fit = {64, 20};
    const auto choose = [this, &jobs](int ranking) {
        m_ranking = ranking;
        m_world.own.ranking.clear(); // for an empty ranking the server sends no packet
        jobs.SendCharRank(ranking);
    };
    Pictures({{ChosenFrame, {15, 42}, chosen}});
    Buttons({{"Rank%d", {15, 42}, Area(64, 20), choose, clicked}});
    Texts({{PointsHeading, {40, 122}, Align::Centre, "", {.modes = {Rankings}}},
           {NameHeading, {130, 122}, Align::Centre, "", {.modes = {Rankings}}}});

    const RowOptions rows{.count = mostRows, .step = {0, 17}, .modes = {Rankings}, .width = 90};
    // Makes the text function of a column from a function that reads one entry. Rows past the end
    // of the ranking stay blank, and the size is tested before RowStyle, which needs an existing
    // row.
    const auto column = [this](auto tells) {
        return [this, tells](int row) {
            const auto& ranking = m_world.own.ranking;
            const auto number = static_cast<std::size_t>(row);
            return number < ranking.size() ? RowStyle(row) + tells(ranking[number]) : std::string{};
        };
    };
    const auto value = column([](const auto& ranked) { return std::to_string(ranked.value); });
    const auto name = column([](const auto& ranked) { return ranked.name; });
    Texts({{value, {40, 142}, Align::Centre, "", rows}, {name, {130, 142}, Align::Centre, "", rows}});
}

// The hero's own row is marked, and so are the first ten.
std::string ChangeJobs::RowStyle(int row) const {
    // The hero's own name comes first, so he has $5 even among the first ten. Row 9 is the tenth
    // place and gets $3, row 10 gets $0.
    const auto& name = At(m_world.own.ranking, row).name;
    return name == m_world.hero().identity.plain_name ? "$5" : row < 10 ? "$3" : "$0";
}

void ChangeJobs::OnOpen(int mode) {
    SetBackground({Boards, 0, mode == Rankings ? 1 : 0});
    // With no ranking chosen the list stays empty until the player clicks one; opening sends no
    // request.
    m_ranking = 0;
    m_world.own.ranking.clear();
}
