/*
 * Maps the fields of GameOption to sections and keys of an ini file through one table, which both
 * loading and saving walk. Each row holds a member pointer wrapped in a small type, and that type
 * selects how the value is read and written. A new option needs a field and a row here.
 */
#include "Support/GameOption.h"

#include <variant>

namespace {

struct Flag {
    bool GameOption::*value;
};
struct Number {
    unsigned GameOption::*value;
};
// A number with limits. A stored value outside them is replaced by `otherwise`, not moved to the
// nearest limit.
struct Ranged {
    int GameOption::*value;
    int lowest;
    int highest;
    int otherwise;
};

struct Text {
    std::string GameOption::*value;
};

// The variant's alternative decides which Read overload runs, so a row can't pair a field with the
// wrong conversion.
struct Row {
    const char* section;
    const char* key;
    std::variant<Flag, Number, Ranged, Text> value;
};

constexpr auto Game = "GAME OPTION";
constexpr auto Sort = "ITEMSORT OPTION";

// clang-format off
constexpr Row Rows[] = {
    {Game, "StartWindowMode",       Flag{&GameOption::StartWindowMode}},
    {Game, "EmulationOnly",         Flag{&GameOption::EmulationOnly}},
    {Game, "SoundVolume",           Ranged{&GameOption::SoundVolume, -10000, 0, -1500}},
    {Game, "BGMVolume",             Ranged{&GameOption::BGMVolume,   -10000, 0, -1500}},
    {Game, "AutoHPSet",             Ranged{&GameOption::AutoHPSet, 0, 104, 0}},
    {Game, "AutoMPSet",             Ranged{&GameOption::AutoMPSet, 0, 104, 0}},
    {Game, "TutorialHelpMessage",   Flag{&GameOption::TutorialHelpMessage}},
    {Game, "RejectFriendInvite",    Flag{&GameOption::RejectFriendInvite}},
    {Game, "WeatherEffect",         Flag{&GameOption::WeatherEffect}},
    {Game, "FogEffect",             Flag{&GameOption::FogEffect}},
    {Game, "InstDungeonParty",      Flag{&GameOption::InstDungeonParty}},
    {Game, "ShodowMoveEffect",      Flag{&GameOption::ShodowMoveEffect}},
    {Sort, "InventorySortOption1",  Number{&GameOption::InventorySortOption1}},
    {Sort, "InventorySortOption2",  Flag{&GameOption::InventorySortOption2}},
    {Sort, "PyogukSortOption1",     Number{&GameOption::PyogukSortOption1}},
    {Sort, "PyogukSortOption2",     Flag{&GameOption::PyogukSortOption2}},
    {Sort, "CashPyogukSortOption1", Number{&GameOption::CashPyogukSortOption1}},
    {Sort, "CashPyogukSortOption2", Flag{&GameOption::CashPyogukSortOption2}},
    {"GUILDMARK", "Path",           Text{&GameOption::GuildMarkPath}},
    {"DOORPLATE", "Path",           Text{&GameOption::DoorplatePath}},
};
// clang-format on

void Read(GameOption& option, Flag f, std::string_view, std::int64_t stored) {
    option.*f.value = stored != 0;
}
void Read(GameOption& option, Number n, std::string_view, std::int64_t stored) {
    // Wraps modulo 2 to the 32nd: a stored -1 becomes 4294967295.
    option.*n.value = static_cast<unsigned>(stored);
}
void Read(GameOption& option, Ranged r, std::string_view, std::int64_t stored) {
    // Compared in 64 bits before the cast, so a huge number can't wrap into the range. A
    // SoundVolume of 500 is above 0 and becomes -1500.
    bool good = stored >= r.lowest && stored <= r.highest;
    option.*r.value = good ? static_cast<int>(stored) : r.otherwise;
}
void Read(GameOption& option, Text t, std::string_view stored, std::int64_t) { option.*t.value = stored; }

// The return type picks the overload of IniFile::Set: a view for texts, a 64-bit integer for the
// rest, with flags as 1 or 0. The view points into `option`.
template <typename Value>
auto Written(const GameOption& option, Value v) {
    if constexpr (std::is_same_v<Value, Text>)
        return std::string_view{option.*v.value};
    else
        return std::int64_t{option.*v.value};
}

} // namespace

GameOption LoadGameOption(const IniFile& file) {
    // Starts from the defaults of the struct, and a missing key leaves them alone. So SoundVolume
    // is 0 when its key is absent, but -1500 when the stored number is out of range.
    GameOption option;
    for (auto& row : Rows)
        if (const auto stored = file.Find(row.section, row.key))
            std::visit(
                [&](auto value) { Read(option, value, *stored, file.GetNumber(row.section, row.key)); },
                row.value);
    return option;
}

void SaveGameOption(const GameOption& option, IniFile& file) {
    // Every row is offered, and Set ignores values that are already there. Keys that the file
    // lacks are added even when they hold defaults. This changes only the IniFile in memory; its
    // Save writes to the disk.
    for (auto& row : Rows)
        std::visit([&](auto v) { file.Set(row.section, row.key, Written(option, v)); }, row.value);
}
