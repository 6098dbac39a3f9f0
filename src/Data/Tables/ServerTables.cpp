#include "Data/Tables/ServerTables.h"

#include "Support/TextCode.h"

#include <algorithm>

namespace ServerTables {
namespace {

std::string JoinFrom(const Columns& columns, std::size_t first) {
    if (columns.size() < first) throw ScriptError{"the text is missing"};
    return JoinStrings({columns.begin() + static_cast<std::ptrdiff_t>(first) - 1, columns.end()}, " ");
}

std::vector<Columns> PadTo(std::size_t count, Columns columns) {
    columns.resize(std::max(count, columns.size()), "0");
    return {columns};
}

} // namespace

std::vector<Columns> TwoMayBeMissing(Columns columns) { return PadTo(3, std::move(columns)); }
std::vector<Columns> AllMayBeMissing(Columns columns) { return PadTo(12, std::move(columns)); }

std::vector<Columns> RestIsText(Columns columns) {
    auto text = JoinFrom(columns, 3);
    columns.resize(3);
    columns[2] = text;
    return {columns};
}

// The text of a short line is at the same time its last number.
std::vector<Columns> SixAndLast(Columns columns) {
    auto text = columns.back();
    columns.resize(6, "0");
    columns.push_back(text);
    return {columns};
}

std::vector<Columns> FirstAndLast(Columns columns) { return {{columns.front(), columns.back()}}; }

std::vector<Columns> HelpText(Columns columns) {
    auto text = columns.size() > 1 ? JoinFrom(columns, 2) + " " : "";
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at)
        text.replace(at, 2, "\n");
    return {{columns[0], text}};
}

// "5 8" stands for the zones 5 to 8, "5" and "5 0" for 5 alone.
std::vector<Columns> ZoneRange(Columns columns) {
    constexpr int Most = 100'000;
    int first = ToInt(columns[0]), last = columns.size() > 1 ? ToInt(columns[1]) : 0;
    if (last == 0) last = first;
    if (last < first || last - std::int64_t{first} > Most) throw ScriptError{"this is no range of zones"};
    std::vector<Columns> zones;
    for (int zone = first; zone <= last; ++zone) zones.push_back({std::to_string(zone)});
    return zones;
}

std::vector<Columns> OnlyKey20(Columns columns) {
    if (ToInt(columns[0]) != 20) return {};
    return {columns};
}

// Code, name, seven numbers that only the server needs, flag.
std::vector<Columns> FlaggedCard(Columns columns) {
    if (columns.size() < 10) throw ScriptError{"a card has 10 columns"};
    if (columns[9][0] != '1') return {};
    return {columns};
}

std::vector<Columns> MessageText(Columns columns) {
    constexpr auto Type = "1";
    return {{columns[0], Type, columns.size() > 1 ? JoinFrom(columns, 2) : ""}};
}

std::vector<Columns> EffectAndPoints(Columns columns) {
    if (columns.size() < 3) throw ScriptError{"an effect has 3 columns"};
    auto key = std::int64_t{ToInt(columns[0])} * 1000 + ToInt(columns[1]);
    columns.insert(columns.begin(), std::to_string(key));
    return {columns};
}

} // namespace ServerTables
