/*
 * Builds the frame of an arena's board and two kinds of page for it. The board draws the tabs and
 * marks the current one, and a derived class supplies the pages in the order of the tabs. The
 * pages are given functions and references instead of finished values, so they show what the
 * arena's data holds at the time.
 */
#include "InfinityGym/ArenaBoard.h"

#include "Interface/Ui.h"
#include "Support/At.h"

#include <algorithm>

namespace {

constexpr int Words = 451, Fames = 434;

} // namespace

ArenaBoard::ArenaBoard(Ui& ui, int id, std::vector<TextId> tabs)
    : window{ui,
             {.id = id,
              .images = ArenaLook::Images,
              .background = {"IG"},
              .at = TopMiddle(0, 0),
              .titleBar = {.height = 10, .rightMargin = 21, .eased = true, .slideFrom = -20}}} {
    // The tabs are counted here, before the list is moved into the function for the texts below.
    const RowOptions each{.count = static_cast<int>(tabs.size()), .step = {76, 0}};
    Buttons({{"Page::%d", {10, 5}, {"IGA", 0, {0, 0, 0, 0}}, [this](int tab) { SetPage(tab); }, each}});
    Texts({{[this, tabs = std::move(tabs)](int tab) {
                const auto [group, index] = At(tabs, tab);
                return (tab == page() ? "$9$P" : "$9$2") + Text(group, index);
            },
            {48, 15},
            Align::Centre,
            "",
            each}});
}

void ArenaBoard::DrawContent(const Canvas& canvas) {
    // The mark moves 77 to the right for each page: 7 for page 0, 161 for page 2.
    canvas.Picture({77 * page() + 7, 8}, m_ui.Picture({"IGA", 0, 0}));
}

IntroPage::IntroPage(window& owner, TextId first, int lineY, const std::function<std::string()>& line)
    : CUIPage{owner} {
    constexpr int paragraphs = 4;
    Texts({
        {first, {145, 12}, Align::Centre},
        {line, {145, lineY}, Align::Centre},
        {[this, first] {
             std::string rules;
             // The index after the title is left out here. With a title at 4 the rules are the
             // texts 6 to 9.
             for (int number = 0; number < paragraphs; ++number)
                 rules += (number == 0 ? "" : "\n\n") + Text(first.group, first.index + 2 + number);
             return rules;
         },
         {16, 100},
         Align::Left,
         "",
         {.line = 13}},
    });
}

// The rows keep a reference to the ranking itself, so it must outlive the page. The request is
// copied, because Show() needs it later.
RankingPage::RankingPage(window& owner, const Data& data) : CUIPage{owner}, m_ask{data.ask} {
    // The first row is the hero's own.
    const auto player = [&ranking = data.ranking](int row) -> const RankedPlayer* {
        // For row 0 this wraps round to a huge number, but the next line returns before it is
        // used. Row 1 is the first of the others.
        const auto place = static_cast<std::size_t>(row) - 1;
        if (row == 0) return ranking.own ? &*ranking.own : nullptr;
        return place < ranking.others.size() ? &ranking.others[place] : nullptr;
    };
    // Adds a heading and 11 rows below it. The text function dereferences the player, so the
    // condition on the rows leaves out those without one.
    const auto column = [this, player](int header, int x, auto text) {
        constexpr int rows = 1 + static_cast<int>(Ranking::Shown);
        Texts({{TextId{Words, header}, {x, 103}, Align::Centre},
               {[player, text](int row) { return text(*player(row)); },
                {x, 125},
                Align::Centre,
                "",
                {.count = rows, .step = {0, 23}, .when = [player](int row) {
                     return player(row) != nullptr;
                 }}}});
    };
    const auto named = [this](int group, int first, int count, int RankedPlayer::*what) {
        return [=, this](const RankedPlayer& of) {
            // An index from the server outside the names is moved to the nearest one: with 15
            // names from 35 on, 20 gives text 49.
            return Text(group, first + std::clamp(of.*what, 0, count - 1));
        };
    };

    Pictures({{{"IG", 0, data.withCallings ? 4 : 2}, {0, 90}}});
    Texts({{TextId{Words, data.title}, {145, 12}, Align::Centre},
           {data.headlines, {145, 45}, Align::Centre, "", {.count = 2, .step = {0, 13}}}});
    column(22, 22, [](const RankedPlayer& of) { return of.rank == 0 ? "" : std::to_string(of.rank); });
    column(23, 86, [](const RankedPlayer& of) { return of.name; });
    if (data.withCallings) {
        column(24, 150, named(Words, 35, 15, &RankedPlayer::calling));
        column(51, 190, named(Words, 52, 14, &RankedPlayer::grade));
    } else {
        column(24, 170, named(Fames, 0, 15, &RankedPlayer::fame));
    }
    column(25, 240, [](const RankedPlayer& of) { return std::to_string(of.score); });
}
