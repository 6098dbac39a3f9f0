#include "Hero/ProvideInfo.h"

#include "Interface/Ui.h"

namespace {

constexpr Size Whole{136, 133};
constexpr int First = 79, Second = 126; // right edges of the columns
constexpr int Lines = 5;

constexpr int ClassNames = 6; // group of texts

// One for each tab.
constexpr PictureId Backgrounds[] = {
    {"gamein", 0, 0}, {"gamein", 0, 1}, {"gamein", 19, 46}, {"gamein", 19, 48}};

} // namespace

ProvideInfo::ProvideInfo(Ui& ui, const GameTools& game, Titles& titles)
    : window{ui, {.id = Id, .background = Backgrounds[0], .at = {0, 327}, .size = Whole}},
      m_world{game.world}, m_titles{titles}, m_rows{.visible = Lines, .count = std::ssize(Titles::Merits)} {
    struct TabRow {
        int button, x, text;
        Tab tab;
    };
    for (const auto& [button, x, text, page] : {TabRow{450, 32, 13, TitleList},
                                                {447, 55, 9, Values},
                                                {448, 76, 10, Trades},
                                                {449, 97, 12, MoreTrades}}) {
        const Point at{x, 108};
        Buttons({{button, at, Area(16, 17), [this, opens = page] { m_ui.windows.ShowWindow(opens, Id); }}});
        HoverTexts({{Rect::at(at, {16, 17}), TextId{323, text}}});
    }
    AddValues();
    AddTrades();
    AddTitles();
}

// The hero's own values, and the bonuses.
void ProvideInfo::AddValues() {
    const auto& own = m_world.own;
    const auto text = [](auto value) { return [value] { return std::to_string(value()); }; };
    const RowOptions here{.modes = {Values}};
    constexpr auto more = "$6";
    const auto at = [](int column, int line) { return Point{column, 10 + 20 * line}; };
    Texts({
        {text([&own] { return own.stats[0]; }), at(First, 0), Align::Right, "", here},
        {text([&own] { return own.extra.strength + own.astat.strength; }), at(Second, 0), Align::Right, more,
         here},
        {text([&own] { return own.stats[2]; }), at(First, 1), Align::Right, "", here},
        {text([&own] { return own.extra.constitution + own.astat.toughness; }), at(Second, 1), Align::Right,
         more, here},
        {text([&own] { return own.stats[1]; }), at(First, 2), Align::Right, "", here},
        {text([&own] { return own.extra.dexterity; }), at(Second, 2), Align::Right, more, here},
        {[this] { return Text(ClassNames, m_world.hero().identity.cls); }, at(72, 3), Align::Right, more,
         here},
        {text([this, &own] {
             const auto weapon = static_cast<std::size_t>(m_world.hero().identity.cls);
             return own.stats2.at(weapon % own.stats2.size()) + own.astat.weapon + own.extra.weapon;
         }),
         at(Second, 3), Align::Right, more, here},
        {text([&own] { return own.merit; }), at(Second, 4), Align::Right, more, here},
    });
}

// Each trade has a level and the progress to the next one, of one byte each.
void ProvideInfo::AddTrades() {
    const auto& own = m_world.own;
    const auto byte = [&own](int number) {
        const auto word = At(own.coll_skill_exp, number / 4);
        return static_cast<int>(word >> 8 * (number % 4) & 0xFF);
    };
    const auto add = [&](Tab tab, int first, int count) {
        const RowOptions rows{.count = count, .step = {0, 20}, .first = first, .modes = {tab}};
        Texts({{[byte](int trade) { return std::to_string(byte(2 * trade)); },
                {78, 10},
                Align::Right,
                "",
                rows},
               {[byte](int trade) { return Sprintf("$6%d $2%%", byte(2 * trade + 1)); },
                {Second, 10},
                Align::Right,
                "",
                rows}});
    };
    add(Trades, 0, 4);
    add(MoreTrades, 4, 3);
    Texts({{[&own] { return std::to_string(own.medal_points); },
            {78, 70},
            Align::Right,
            "",
            {.modes = {MoreTrades}}}});
}

void ProvideInfo::AddTitles() {
    constexpr Point at{5, 6};
    constexpr int step = 19;
    const RowOptions here{.modes = {TitleList}};
    GameScroll(m_rows, {214, 215, 216}, {}, here);
    List({.scroll = m_rows,
          .at = at,
          .step = step,
          .columns = {{[this](int title) {
                           return (m_titles.IsEarned(title) ? "" : "$5") + m_titles.TextOf(title);
                       },
                       {25, 5}},
                      {[this, mark = FromUtf8("√")](int title) {
                           return m_titles.IsEarned(title) ? mark : std::string{};
                       },
                       {4, 5},
                       Align::Left,
                       "$6"}},
          .row = {90, step},
          .chosen = [this](int title) { return m_titles.IsWorn(title); },
          .onClick = [this](int title) { m_titles.Choose(title); },
          .options = here});
}

// The server may name a tab that doesn't exist.
void ProvideInfo::OnOpen(int tab) {
    SetBackground(Backgrounds[std::clamp<int>(tab, Values, TitleList) - 1]);
    SetSize(Whole);
}
