/*
 * Describes how each script section becomes a table file: its file name, its fields and, where
 * needed, a function that rearranges the columns first. The numbers in the fields count from 1 and
 * refer to the columns after that rearrangement, so a function and its fields must be changed
 * together. A function returns one set of columns per record; an empty result drops the line, and
 * a ScriptError ends the whole run. The script converter and the table reader look up the same
 * descriptions, which keeps writing and reading in step.
 */
#include "Data/Tables/ServerTables.h"

#include "Support/TextCode.h"

#include <algorithm>

namespace {

using namespace Fields;

// Here too, columns count from 1: from column 3 on, "7 Red Big Potion" gives "Big Potion". The
// line was split at blanks before, so a wide gap within the text shrinks to one blank.
std::string JoinFrom(const Columns& columns, std::size_t first) {
    if (columns.size() < first) throw ScriptError{"the text is missing"};
    return JoinStrings({columns.begin() + static_cast<std::ptrdiff_t>(first) - 1, columns.end()}, " ");
}

std::vector<Columns> PadTo(std::size_t count, Columns columns) {
    // The larger size is taken so that a long line keeps its extra columns; resize alone would cut
    // them off.
    columns.resize(std::max(count, columns.size()), "0");
    return {columns};
}

// Functions for sections whose lines don't match the record's fields.

std::vector<Columns> TwoMayBeMissing(Columns columns) { return PadTo(3, std::move(columns)); }
// The table has 12 number fields, and each one that the line leaves out becomes 0.
std::vector<Columns> AllMayBeMissing(Columns columns) { return PadTo(12, std::move(columns)); }

std::vector<Columns> RestIsText(Columns columns) {
    // The text must be joined before resize drops its later words. "7 Red Big Potion" becomes "7",
    // "Red" and "Big Potion"; a line with fewer than three columns is an error.
    auto text = JoinFrom(columns, 3);
    columns.resize(3);
    columns[2] = text;
    return {columns};
}

// In a short line the text is also used as the last number.
std::vector<Columns> SixAndLast(Columns columns) {
    // Taken before resize, which would cut it off. "1 2 3 4 5 6 Hello" stays as it is, while "1 2
    // 3 Hello" becomes 1 2 3 Hello 0 0 Hello. Of a text with several words only the last one is
    // kept.
    auto text = columns.back();
    columns.resize(6, "0");
    columns.push_back(text);
    return {columns};
}

// The columns between are dropped, so "3 Town 500" gives 3 and 500. A single column serves as
// both: "7" gives 7 and 7.
std::vector<Columns> FirstAndLast(Columns columns) { return {{columns.front(), columns.back()}}; }

std::vector<Columns> HelpText(Columns columns) {
    // JoinFrom would throw if the line had only a number, so that case gets an empty text. Other
    // texts end with an added blank.
    auto text = columns.size() > 1 ? JoinFrom(columns, 2) + " " : "";
    // The script writes a line break as a backslash and an "n". The two characters become one, and
    // the search goes on behind it.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at)
        text.replace(at, 2, "\n");
    return {{columns[0], text}};
}

// "5 8" means the zones 5 to 8; "5" and "5 0" mean only zone 5.
std::vector<Columns> ZoneRange(Columns columns) {
    constexpr int most = 100'000;
    int first = ToInt(columns[0]), last = columns.size() > 1 ? ToInt(columns[1]) : 0;
    if (last == 0) last = first;
    // The difference is taken in 64 bits, since two distant int values could overflow. "8 5" is
    // refused, and the limit keeps a mistyped number from filling memory with records.
    if (last < first || last - std::int64_t{first} > most) throw ScriptError{"this is no range of zones"};
    std::vector<Columns> zones;
    for (int zone = first; zone <= last; ++zone) zones.push_back({std::to_string(zone)});
    return zones;
}

std::vector<Columns> OnlyKey20(Columns columns) {
    // Lines with another key give no record and aren't counted.
    if (ToInt(columns[0]) != 20) return {};
    return {columns};
}

// The line has a code, a name, seven numbers for the server, and a flag.
std::vector<Columns> FlaggedCard(Columns columns) {
    if (columns.size() < 10) throw ScriptError{"a card has 10 columns"};
    // The flag is the tenth column, and only its first character is tested. Since ParseLine makes
    // no empty columns, that character exists. Cards without the flag are left out of the set.
    if (columns[9][0] != '1') return {};
    return {columns};
}

std::vector<Columns> MessageText(Columns columns) {
    constexpr auto type = "1";
    // The constant goes between number and text because the record has a second number that the
    // script doesn't give. A line without text gives an empty one.
    return {{columns[0], type, columns.size() > 1 ? JoinFrom(columns, 2) : ""}};
}

std::vector<Columns> EffectAndPoints(Columns columns) {
    if (columns.size() < 3) throw ScriptError{"an effect has 3 columns"};
    // Builds one key from the first two columns: "12 5 300" becomes 12005 12 5 300, which fills
    // the four fields. Keys stay distinct while the second column is between 0 and 999; 12 with
    // 1000 would give 13000, like 13 with 0. The product is formed in 64 bits so that it can't
    // overflow.
    auto key = std::int64_t{ToInt(columns[0])} * 1000 + ToInt(columns[1]);
    columns.insert(columns.begin(), std::to_string(key));
    return {columns};
}

// clang-format off
constexpr Table Tables[] = {
    {"item_proto",             "item_name.dat",             {Int(1), Text(2, 25).Masked(), Ints(3, 28)}},
    {"hugemob_proto",          "hugemob_proto.dat",         {Int(1)}},
    {"npc_set",                "npc_set.dat",               {Int(2), Int(3)}, TwoMayBeMissing},
    {"hunterclub_dungeon",     "id_define.dat",             {Ints(1, 2), Ints(4, 6), Int(18), Characters(15, 7), Text(16, 19), Text(17, 19)}},
    {"secret_money",           "NewStore_Money.dat",        {Int(1), Text(2, 16), Text(3, 16)}},
    {"secret_shop_money",      "NewStore_Shop_Money.dat",   {Ints(1, 14)}},
    {"secret_shop_item",       "NewStore_Shop_Item.dat",    {Ints(1, 12)}, AllMayBeMissing},
    {"secret_shop_name",       "NewStore_Shop_Name.dat",    {Int(1), Int(2), Text(3, 16)}},
    {"secret_item_info",       "NewStore_Shop_ItemInfo.dat", {Int(1), Text(2, 20), Text(3, 100)}, RestIsText},
    {"zone_proto",             "zonedata.dat",              {Int(1), Int(8), Int(13), Int(12)}},
    {"hard_pulse_serial",      "hardpulse.dat",             {Line(1, 4, 20, "%02d %02d %06d %06d").Masked()}},
    {"quest_item_hold",        "questuib.dat",              {Line(1, 5, 32, "%06d %d %d %06d %d ").Masked()}},
    {"quest_ui_info",          "questuiinfo.dat",           {Ints(1, 6), Text(7, 32)}, SixAndLast},
    {"quest_ui_help",          "questuihelp.dat",           {Int(1), ShortText(2)}, HelpText},
    {"quest_ui_move",          "questuiw.dat",              {Int(1), Long(2)}, FirstAndLast},
    {"disable_quest_move",     "questwb.dat",               {Int(1)}, ZoneRange},
    {"etc_config",             "etcconfig.dat",             {Line(1, 5, 40, "%06d %06d %06d %06d %06d").Masked()}, OnlyKey20},
    {"attendance_book",        "Attandence_Prize.dat",      {Byte(1), Byte(2), Int(3), Short(4)}},
    {"trigram_proto",          "CardSystemData.dat",        {Int(1)}, FlaggedCard, Table::Layout::Set},
    {"avatar_stat",            "Avatar_Stat.dat",           {Byte(1), Int(2), Int(3), Byte(4), Text(5, 30)}},
    {"avatar_type",            "Avatar_Type.dat",           {Byte(1), Int(2), Byte(3), Text(4, 20), Byte(5)}},
    {"gender_specific",        "gsdata.dat",                {Int(1), Int(2)}},
    {"belonging_storage",      "whopen.dat",                {List(1)}},
    {"skill_proto",            "skilldata.dat",             {Int(1), Int(2)}},
    {"skill_delete",           "skilldeldata.dat",          {Int(1)}},
    {"boss_dummy_target",      "BossDummyTarget.dat",       {Ints(1, 3).Plus(-1)}},
    {"crystal_item_option",    "armorjewel_opt.dat",        {Int(1), Byte(2), Byte(3), Int(4), Text(5, 25)}},
    {"ptc_3flower_use",        "PTCLevelCharmInfo.dat",     {Byte(1), Byte(2)}},
    {"fame_index",             "FameIndexInfo.dat",         {Byte(1), Text(2, 10)}},
    {"message",                "MsgData.dat",               {Int(1), Int(2), LongText(3)}, MessageText},
    {"providence_fame",        "prov_fame.dat",             {Int(1), Int(2).Plus(2), Int(3)}},
    {"providence_reset",       "prov_reset.dat",            {Ints(1, 5)}},
    {"providence_set",         "prov_set.dat",              {Ints(1, 4)}, EffectAndPoints},
    {"providence_open_effect", "prov_effect.dat",           {Ints(1, 4)}},
    {"providence_exp",         "prov_data.dat",             {Int(1), Int(2)}},
};
// clang-format on

} // namespace

// The name must match exactly, including case. The pointer leads into the constant array, so it
// stays valid and can serve as the key under which the converter collects records.
const Table* FindServerTable(std::string_view section) {
    auto found = std::ranges::find(Tables, section, &Table::section);
    return found == std::end(Tables) ? nullptr : found;
}

// For callers that rely on the table, such as ReadTable with a section name: an unknown name
// throws here, while the converter uses FindServerTable to skip such sections.
const Table& ServerTable(std::string_view section) {
    if (auto* table = FindServerTable(section)) return *table;
    throw std::out_of_range{"There is no table " + std::string{section}};
}
