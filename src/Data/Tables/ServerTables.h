#pragma once
// All tables that the designers write as sections of one script. The game server has the same tables, hence
// the name.

#include "Data/Tables/TableFormat.h"

namespace ServerTables {

// Lines that aren't simply one record of their own columns.
std::vector<Columns> TwoMayBeMissing(Columns columns);
std::vector<Columns> AllMayBeMissing(Columns columns);
std::vector<Columns> RestIsText(Columns columns);
std::vector<Columns> SixAndLast(Columns columns);
std::vector<Columns> FirstAndLast(Columns columns);
std::vector<Columns> HelpText(Columns columns);
std::vector<Columns> ZoneRange(Columns columns);
std::vector<Columns> OnlyKey20(Columns columns);
std::vector<Columns> FlaggedCard(Columns columns);
std::vector<Columns> MessageText(Columns columns);
std::vector<Columns> EffectAndPoints(Columns columns);

constexpr Field Byte(int column) { return {Field::Kind::Byte, std::uint8_t(column)}; }
constexpr Field Short(int column) { return {Field::Kind::Short, std::uint8_t(column)}; }
constexpr Field Int(int column) { return {Field::Kind::Int, std::uint8_t(column)}; }
constexpr Field Long(int column) { return {Field::Kind::Long, std::uint8_t(column)}; }
constexpr Field List(int column) { return {Field::Kind::List, std::uint8_t(column)}; }
constexpr Field ShortText(int column) { return {Field::Kind::ShortText, std::uint8_t(column)}; }
constexpr Field LongText(int column) { return {Field::Kind::LongText, std::uint8_t(column)}; }
constexpr Field Ints(int first, int last) {
    return {Field::Kind::Int, std::uint8_t(first), std::uint8_t(last - first + 1)};
}
constexpr Field Text(int column, int width) {
    return {Field::Kind::Text, std::uint8_t(column), 1, std::uint8_t(width)};
}
constexpr Field Characters(int column, int width) {
    return {Field::Kind::Characters, std::uint8_t(column), 1, std::uint8_t(width)};
}
constexpr Field Line(int first, int last, int width, std::string_view pattern) {
    return {Field::Kind::Line,
            std::uint8_t(first),
            std::uint8_t(last - first + 1),
            std::uint8_t(width),
            true,
            0,
            pattern};
}

// clang-format off
inline constexpr Table All[] = {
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
    {"hard_pulse_serial",      "hardpulse.dat",             {Line(1, 4, 20, "%02d %02d %06d %06d")}},
    {"quest_item_hold",        "questuib.dat",              {Line(1, 5, 32, "%06d %d %d %06d %d ")}},
    {"quest_ui_info",          "questuiinfo.dat",           {Ints(1, 6), Text(7, 32)}, SixAndLast},
    {"quest_ui_help",          "questuihelp.dat",           {Int(1), ShortText(2)}, HelpText},
    {"quest_ui_move",          "questuiw.dat",              {Int(1), Long(2)}, FirstAndLast},
    {"disable_quest_move",     "questwb.dat",               {Int(1)}, ZoneRange},
    {"etc_config",             "etcconfig.dat",             {Line(1, 5, 40, "%06d %06d %06d %06d %06d")}, OnlyKey20},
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

// This one comes from elsewhere.
inline constexpr Table BonusRates{"", "mh_rs.dat", {Byte(1), Byte(2), Byte(3)}};

constexpr const Table* Find(std::string_view section) {
    for (const Table& table : All)
        if (table.section == section) return &table;
    return nullptr;
}

} // namespace ServerTables

// A misspelt name doesn't compile.
consteval const Table& ServerTable(std::string_view section) { return *ServerTables::Find(section); }
