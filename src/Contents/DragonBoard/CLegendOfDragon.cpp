/*
 * Builds the window from callbacks that read the board's rows when they are called, so a new list
 * shows without rebuilding anything. The scroll position turns one of eight visible places into a
 * row, and that one lookup decides whether the line's button is there, whether it is enabled and
 * what the four columns say. A click gives the row's index back to the board, which sends it and
 * closes the window.
 */
#include "DragonBoard/CLegendOfDragon.h"

namespace {

constexpr int Board = 441, Dungeons = 442; // groups of texts
constexpr TextId BoardTitle{Board, 0}, TodaysHeading{Board, 1}, TrialHeading{Board, 2},
    ConditionHeading{Board, 3}, AmountHeading{Board, 4}, EnterHeading{Board, 5};
constexpr ButtonLook EnterButton{"LegendOfDragon", 0, {4, 3, 1, 2}};

} // namespace

CLegendOfDragon::CLegendOfDragon(Ui& ui, DragonBoard& board)
    : window{ui,
             {.id = Id,
              .images = {{"LegendOfDragon", "data\\inter\\LegendOfDragon.dat"}},
              .background = {"LegendOfDragon"},
              .at = {{0, -60}, 1, 1},
              .titleBar = {.height = 20, .rightMargin = 21, .eased = true, .slideFrom = -20}}},
      m_board{board} {
    constexpr Point step{0, 24};
    constexpr int rows = 8;
    // Returns null for a place past the end of the list. Scrolled down by 3, place 2 is row 5. The
    // callbacks keep a copy of this function, not of a row, because the board may replace its rows
    // at any time.
    const auto row = [this](int place) -> const Row* {
        const auto number = static_cast<std::size_t>(m_list.first + place);
        return number < m_board.rows().size() ? &m_board.rows()[number] : nullptr;
    };
    const auto isOpen = [row](int place) {
        return row(place) && row(place)->entry == DragonBoard::Entry::Open;
    };
    const auto isThere = [row](int place) { return row(place) != nullptr; };
    // Half the button's width, so that its middle lies at 355 like the heading and the text of
    // that column.
    const int half = m_ui.Pictures(EnterButton).size().width / 2;

    Pictures(
        {{{"LegendOfDragon", 0, 5}, {{330 - m_ui.Picture({"LegendOfDragon", 0, 5}).size.width / 2, 37}}}});
    Buttons({
        {766, TopRight(0, 0), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {765, {400, 325}, NoButton, [this] { Hide(); }},
        {754,
         {355 - half, 121},
         EnterButton,
         [this](int place) { m_board.Enter(m_list.first + place); },
         {.count = rows, .step = step, .when = isThere, .enabled = isOpen}},
    });
    Scroll(m_list, {{762, 763, 764}, {431, 94}, {431, 300}});
    Texts({
        {[this] { return m_board.points(); }, {330, 39}, Align::Centre},
        {BoardTitle, {88, 39}, Align::Centre},
        {TodaysHeading, {83, 69}, Align::Centre},
        {TrialHeading, {65, 100}, Align::Centre},
        {ConditionHeading, {150, 100}, Align::Centre},
        {AmountHeading, {245, 100}, Align::Centre},
        {EnterHeading, {355, 100}, Align::Centre},
    });
    const RowOptions options{.count = rows, .step = step, .when = isThere};
    // Makes one text repeated over the eight lines. `row` and `text` are copied into the callback,
    // since it is called after the constructor has ended.
    const auto column = [&](int x, auto text) {
        Texts({{[row, text](int place) { return row(place) ? text(*row(place)) : std::string{}; },
                {x, 125},
                Align::Centre,
                "",
                options}});
    };
    column(65, [this](const Row& shown) { return "$C" + Text(Dungeons, shown.dungeon); });
    column(150, [this](const Row& shown) { return PriceOf(shown); });
    column(245, [this](const Row& shown) { return AmountOf(shown); });
    column(355, [this](const Row& shown) { return EntryOf(shown); });
}

std::string CLegendOfDragon::PriceOf(const Row& row) const {
    constexpr int first = 6;
    const int price = static_cast<int>(row.price);
    // The price comes from a byte of a packet and may lie outside the enum, so it is checked
    // before it serves as an offset. Points gives text 6 and Items text 8.
    return price < 0 || price > 2 ? "Error" : "$C" + Text(Board, first + price);
}

std::string CLegendOfDragon::AmountOf(const Row& row) const {
    switch (row.price) {
    case DragonBoard::Price::Points:
        return "$C" + std::to_string(row.need) + " " + Text(Board, 9);
    case DragonBoard::Price::Event:
        return "$C" + Text(Board, 10);
    case DragonBoard::Price::Items: { // a long name gives way to the number and to the button beside it
        constexpr std::size_t longest = 21;
        const std::string number = std::to_string(row.items) + Text(Board, 17);
        // The number is kept whole and the name gets what is left of 21: beside a number of 5
        // bytes it may have 16. Without the minimum, a longer number would make the unsigned
        // difference wrap to a huge limit.
        return "$C" + std::string{CutText(row.item, longest - std::min(longest, number.size()))} + number;
    }
    }
    return "Error";
}

std::string CLegendOfDragon::EntryOf(const Row& row) const {
    switch (row.entry) {
    case DragonBoard::Entry::Closed:
        return "$2" + Text(Board, 13);
    case DragonBoard::Entry::Open:
        return "$C" + Text(Board, 12);
    case DragonBoard::Entry::Other:
        return "$2" + format_comma_u64(static_cast<std::uint64_t>(row.other));
    }
    // Reached by a value outside the enum, which then shows nothing.
    return {};
}
