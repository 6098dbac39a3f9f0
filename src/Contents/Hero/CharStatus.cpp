#include "Hero/CharStatus.h"

#include "Interface/Ui.h"

namespace {

constexpr int ClassNames = 6; // group of texts; each class has the name of its weapon
constexpr TextId WeaponNames{ClassNames, 0};

constexpr int LineStep = 20;
constexpr int NameLines = 38, ValueLines = 146, MasteryLines = 274, RankLines = 366;
constexpr int Value = 130, Progress = 210; // right edges of the columns

} // namespace

CharStatus::CharStatus(Ui& ui, const GameTools& game)
    : window{ui,
             {.id = Id,
              .images = {{"CharStatus", "data\\inter\\CharStatus.dat"}},
              .background = {"CharStatus"},
              .at = {570, 0},
              .size = {230, 460}}},
      m_world{game.world} {
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    AddNames();
    AddValues();
}

void CharStatus::AddNames() {
    constexpr int left = 80;
    const auto& own = m_world.own;
    const auto& who = m_world.hero().identity;
    const std::function<std::string()> names[] = {
        [&who] { return who.plain_name; },
        [&own] { return own.guild_name; },
        [&own] { return own.fame_title; },
        [&own] { return own.spouse_name; },
        [this, &who] { return Text(ClassNames, who.cls); },
    };
    for (int line = 0; const auto& name : names)
        Texts({{name, {left, NameLines + LineStep * line++}, Align::Left}});
}

// Each value has its progress to the next point, in per cent.
void CharStatus::AddValues() {
    const auto& own = m_world.own;
    const auto add = [this](int y, std::function<std::string()> value, std::function<int()> progress = {}) {
        Texts({{std::move(value), {Value, y}, Align::Right}});
        if (progress)
            Texts({{[progress] { return Sprintf("%d%%", progress()); }, {Progress, y}, Align::Right, "$6"}});
    };
    const auto pair = [](const std::uint32_t& now, const std::uint32_t& most) {
        return [&] {
            constexpr std::uint32_t large = 999'999; // the name of the value stands before it
            return Sprintf(std::max(now, most) > large ? "%d/%d" : "%d / %d", now, most);
        };
    };
    const auto number = [](const auto& value) { return [&value] { return std::to_string(value); }; };
    const auto progress = [&own](std::size_t which) {
        return [&own, which] { return own.attribute_values.at(which); };
    };

    int y = ValueLines;
    const auto next = [&y] { return std::exchange(y, y + LineStep); };
    add(next(), number(own.level), [&own] { return own.info_byte; });
    add(next(), pair(own.hit, own.max_hit));
    add(next(), pair(own.mana, own.max_mana), progress(3));
    for (std::size_t i = 0; i < 3; ++i) add(next(), number(own.stats.at(i)), progress(i));

    constexpr int weapons = 4;
    for (std::size_t i = 0; i < weapons; ++i)
        add(MasteryLines + LineStep * static_cast<int>(i), number(own.stats2.at(i)), progress(weapons + i));
    Texts({{WeaponNames, {20, MasteryLines}, Align::Left, "", {.count = weapons, .step = {0, LineStep}}}});

    y = RankLines;
    for (const auto* value : {&own.ki_strike, &own.fighting_spirit, &own.medal_points})
        add(next(), number(*value));
}
