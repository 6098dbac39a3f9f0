/*
 * Shows the results of the lottery on two tabs of one window. The rows of both tabs are set up
 * once in the constructor, and m_tab decides which of them are visible. Each tab keeps its own
 * page in m_views. The texts are functions that read the Lotto when they are asked, so new results
 * need no rebuilding.
 */
#include "Lottery/LotteryInfo.h"

#include "Graphic/TextCodes.h"
#include "Interface/Ui.h"

namespace {

constexpr TextId DrawOfYear{391, 4}, DrawNumber{393, 1};

std::string Listed(const Lotto::Numbers& numbers) {
    std::string text;
    // A zero stands for an empty place and is left out: 3, 0, 7 becomes "3, 7", and zeros alone
    // give an empty text.
    for (const int number : numbers)
        if (number != 0) text += (text.empty() ? "" : ", ") + std::to_string(number);
    return text;
}

} // namespace

LotteryInfo::LotteryInfo(Ui& ui, Lotto& lotto)
    : window{ui,
             {.id = Id,
              .images = {{"Lotto", "data\\inter\\LottoUI.dat"}},
              .background = {"Lotto", 0, 1},
              .at = TopMiddle(0, 30)}},
      m_lotto{lotto} {
    const auto tab = [this](int number) {
        return RowOptions{.checked = [this, number] { return m_tab == number; }};
    };
    const auto turnTo = [this](int number) {
        // The number is captured by value because the button calls this long after the constructor
        // has ended. It serves both as the tab and as the number of its background.
        return [this, number] {
            m_tab = number;
            SetBackground({"Lotto", 0, number});
        };
    };
    Buttons(
        {{"exit",
          TopRight(0, 1),
          CloseButton,
          [this] {
              // Leaving through this button or Escape drops the results; turning pages or changing
              // tabs keeps them.
              m_lotto.ForgetResults();
              Hide();
          },
          {.key = Key::Escape}},
         {"Prev", {220, 400}, {"btn_game_ex2", 1, {12, 13, 14, 15}}, [this] { Turn(-1); }},
         {"Next", {287, 400}, {"btn_game_ex2", 1, {16, 17, 18, 19}}, [this] { Turn(1); }},
         {"WinnersInfo", {273, 30}, {"btn_game", 10, {186, 187, 188, 186}}, turnTo(Winners), tab(Winners)},
         {"WinnersNumberInfo",
          {389, 30},
          {"btn_game", 10, {189, 190, 191, 189}},
          turnTo(Draws),
          tab(Draws)}});
    // Pages count from 0 inside and from 1 for the player.
    Texts({{[this] { return std::to_string(view().page + 1); }, {260, 400}, Align::Centre}});
    AddSummary();
    AddRows(Winners, 138, 292);
    AddRows(Draws, 93, 224);
}

// The server may name a tab that doesn't exist.
void LotteryInfo::OnOpen(int mode) {
    // Everything except Draws falls back to Winners, so m_tab always has a matching entry in
    // m_views.
    m_tab = mode == Draws ? Draws : Winners;
    SetBackground({"Lotto", 0, m_tab});
    for (View& each : m_views) each.page = 0;
    m_ui.windows.ShowWindow(0, WindowId::Lottery);
}

void LotteryInfo::Turn(int by) {
    // With ten lines to a page, 20 rows give (20 - 1) / 10 = 1 as the last page and 21 rows give
    // 2. The size is cast before the subtraction, as an empty list would otherwise wrap around to
    // a huge number.
    const int last = (static_cast<int>(rows(m_tab).size()) - 1) / view().rows;
    // The last page is kept at 0 or above because clamp needs an upper limit that isn't below the
    // lower one.
    view().page = std::clamp(view().page + by, 0, std::max(0, last));
}

void LotteryInfo::AddSummary() {
    // The functions below keep this reference, so the summary has to stay at the same address as
    // long as the window exists.
    const auto& all = m_lotto.summary();
    const auto here = [this] { return m_tab == Winners; };
    const RowOptions shown{.when = here};
    // The second line is about the draw before, all.draw - 1. It needs a draw above 1, or the
    // first draw would be followed by a number 0. The amounts have no such condition.
    Texts({{[this, &all] { return Text(DrawNumber, all.draw); },
            {103, 70},
            Align::Left,
            "",
            {.when = [here, &all] { return here() && all.draw > 0; }}},
           {[this, &all] { return Text(DrawNumber, all.draw - 1); },
            {103, 92},
            Align::Left,
            "",
            {.when = [here, &all] { return here() && all.draw > 1; }}},
           {[&all] { return Money(all.amount); }, {243, 70}, Align::Right, "", shown},
           {[&all] { return Money(all.earlierAmount); }, {243, 92}, Align::Right, "", shown},
           {[&all] { return Listed(all.first); }, {424, 68}, Align::Centre, "", shown},
           {[&all] { return Listed(all.others); }, {424, 92}, Align::Centre, "", shown}});
}

void LotteryInfo::AddRows(int tab, int top, int numbersAt) {
    const View& view = At(m_views, tab - Winners);
    const auto at = [this, tab, &view](int line) {
        const auto row = static_cast<std::size_t>(view.page * view.rows + line);
        return row < rows(tab).size() ? &rows(tab)[row] : nullptr;
    };
    // The texts below use at(line) without checking it, so they depend on this condition to keep
    // out lines past the end and those of the other tab.
    const RowOptions each{.count = view.rows, .step = {0, 18}, .when = [this, tab, at](int line) {
                              return m_tab == tab && at(line);
                          }};
    Texts({{[this, at](int line) { return Text(DrawOfYear, at(line)->year, at(line)->draw); },
            {48, top},
            Align::Centre,
            "",
            each},
           {[at](int line) { return std::to_string(at(line)->rank); }, {110, top}, Align::Centre, "", each},
           {[at](int line) { return at(line)->name; }, {190, top}, Align::Centre, "", each},
           {[at](int line) { return Listed(at(line)->numbers); }, {numbersAt, top}, Align::Centre, "", each},
           {[at](int line) { return Money(at(line)->amount); }, {500, top}, Align::Right, "", each}});
}
