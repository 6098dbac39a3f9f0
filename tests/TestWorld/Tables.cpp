/*
 * Builds the test world's tables from the fixed list of inhabitants, the designers' script and
 * what each Subject adds. WriteGameTables runs the writers in turn: the script goes through the
 * converter into data\ext\sdata, the profile, the inhabitants and the skills are written with
 * Sections, and the zones and the subjects' own files follow. The inhabitants are collected once,
 * on first use, and shared from then on. A person's menu rows are tied to the picture's number,
 * not to the person's own.
 */
#include "TestWorld/Tables.h"

#include "Data/Tables/GameData.h"
#include "Data/Tables/ServerScript.h"
#include "Support/Format.h"
#include "Support/TemporaryFile.h"
#include "Support/TextCode.h"
#include "TestWorld/Sections.h"
#include "TestWorld/Skills.h"
#include "TestWorld/Subject.h"
#include "TestWorld/Zones.h"

#include <array>
#include <initializer_list>
#include <stdexcept>

namespace {

// clang-format off
using enum Art::Dweller;
// Numbers must be unique, but pictures needn't be: the four trees share 755. The smith is number
// 11 with picture 634, so his menu rows in WriteProfile are 634 and 10634. Rows that stop early
// get sound -1 and giant 0.
constexpr Inhabitant TheInhabitants[] = {
    { 2, 202, Boar,        "野猪",     2},
    { 3, 203, Snake,       "竹叶青",   3},
    { 4, 204, Bear,        "黑熊",     4},
    { 5, 205, Bandit,      "山贼",     5},
    { 6, 206, BanditChief, "山贼头目", 5},
    { 7, 207, Ape,         "石猿",     6},
    { 8, 208, FireApe,     "赤焰巨猿", 7, 3},
    { 9, 209, YoungApe,    "赤焰幼猿", 6},
    {11, 634, Smith,       "铁匠"},
    {12, 635, Herbalist,   "药师"},
    {13, 267, Merchant,    "杂货商"},
    {14,  14, Guard,       "村口守卫"},
    {15,  15, Villager,    "村民"},
    {16,  16, Villageress, "村妇"},
    {17,  17, Monk,        "和尚"},
    {18,  18, Lady,        "小姐"},
    {19,  19, Child,       "孩童"},
    {20,  20, Walker,      "行尸",     8},
    {21,  21, Tiger,       "猛虎",     4},
    {22,  22, Slime,       "泥怪",     9},
    {23,  23, Toad,        "毒蟾",     9},
    {24,  24, Spider,      "毒蛛",     3},
    {25,  25, Ghost,       "幽魂",     8},
    {26, 201, Wolf,        "灰狼",     1},
    // People who offer something.
    {30,   1, Guard,       "驿站向导"},
    {31,   3, Elder,       "保管人"},
    {32, 350, Lady,        "点数商"},
    {33, 560, Monk,        "功德师"},
    {34, 588, Guard,       "斗魂师"},
    {35, 491, Smith,       "勋章官"},
    {36, 850, Herbalist,   "交换商"},
    {37,  37, Merchant,    "代币商"},
    {41, 656, Lady,        "驿使"},
    {50,  50, Elder,       "门派使者"}, // founds guilds, and sells to them
    {51, 509, Lady,        "招贤使"},   // brings guilds and new members together
    {60,  60, Bandit,      "猎户"},
    {61,  61, Elder,       "传令官"},
    {174, 174, Guard,      "城守"},     // the castles' steward
    {1995, 755, HolyTree,  "东方神木", 8}, // a totem in the castles
    {1996, 755, HolyTree,  "南方神木", 8},
    {1997, 755, HolyTree,  "西方神木", 8},
    {1998, 755, HolyTree,  "北方神木", 8},
    // The unions' people for elections, candidates, training and events; and those of the house.
    {744,  70, Elder,      "正派推举官"},
    {745,  71, Monk,       "侠派推举官"},
    {347, 347, Lady,       "联盟书记"},
    {762,  72, Guard,      "正派教头"},
    {763,  73, Guard,      "侠派教头"},
    {387, 387, Elder,      "正派盟主府"},
    {388, 388, Monk,       "侠派盟主府"},
    {805, 407, Elder,      "听雨庄管家"},
    {819, 406, Lady,       "听雨庄库房"},
};
// clang-format on

std::vector<Inhabitant> CollectInhabitants() {
    std::vector<Inhabitant> all{std::begin(TheInhabitants), std::end(TheInhabitants)};
    for (const Subject& subject : AllSubjects())
        for (const Person& person : subject.people) all.push_back(person.looks);
    // Each inhabitant finds itself, so a count of 1 is right. A clash between a subject's person
    // and the list above is found here too.
    for (const Inhabitant& one : all)
        if (std::ranges::count(all, one.number, &Inhabitant::number) > 1)
            throw std::logic_error{Sprintf("Two inhabitants have the number %d", one.number)};
    return all;
}

// The converter works in a temporary folder. A refused script throws before the game folder is
// touched, so older tables stay as they were.
void WriteServerTables(const DataFolder& folder) {
    TemporaryFolder place;
    auto script = place.path() / "tables.txt";
    auto text = FromUtf8(WholeScript());
    WriteWholeFile(script, std::as_bytes(std::span{text}));
    CServerScriptData converter{folder.textMask(), folder.log()};
    if (!converter.LoadScriptFile(script) || !converter.RunScript(place.path()))
        throw std::runtime_error{"The table script has a mistake; the log tells it"};

    // Removes the "d" at the end of the names, as installing a patch does.
    auto tables = folder.Resolve("data\\ext\\sdata");
    std::filesystem::create_directories(tables);
    // The script lies in the same folder and is passed over because of its ending. A file "a.datd"
    // is copied as "a.dat".
    for (auto& file : std::filesystem::directory_iterator{place.path()}) {
        auto name = file.path().filename().string();
        if (name.ends_with(".datd"))
            std::filesystem::copy_file(file.path(), tables / name.substr(0, name.size() - 1),
                                       std::filesystem::copy_options::overwrite_existing);
    }

    // Columns: bonus class, points for each grade, maximum. The script has no section for this table.
    constexpr std::array bonusRates = {1, 3, 60, 2, 2, 40};
    // Three bytes make a record, so the six values give a header with the count 2: class 1 gets 3
    // points a grade up to 60, class 2 gets 2 up to 40.
    auto rates = TableHeader(bonusRates.size() / 3);
    for (int rate : bonusRates) rates.u8(static_cast<std::uint8_t>(rate));
    if (!WriteWholeFile(tables / "mh_rs.dat", rates.data()))
        throw std::runtime_error{"Can't write the bonus rates"};
}

void WriteProfile(const DataFolder& folder) {
    std::vector<std::pair<int, std::string_view>> services;
    for (const Subject& subject : AllSubjects())
        for (const Person& person : subject.people)
            for (int row = person.looks.picture; const auto service : person.services) {
                // The first service takes the picture's number and each further one 10000 more:
                // picture 40 with two services gives the rows 40 and 10040.
                services.emplace_back(row, service);
                row += 10'000;
            }
    // The counts are given before any row is written and must match the rows below. 16 is the
    // number of menu rows written by hand, from 634 to 30'407, so another one there means raising
    // it.
    Sections file{folder, {1, 1, 1, 2, 5, 16 + services.size(), 1, 0, 0}};
    file.Ints({1}).Text("欢迎来到青溪村。<BR>小心黑风林。");
    // The doubled backslash puts a backslash and the letter n into the text, not a line break.
    file.Ints({1}).Text("第一行\\n第二行");
    file.Ints({1, 9}).Text("木").Text("火").Text("土").Text("金").Text("水");
    file.Text("青溪村").Text("黑风林");
    file.Ints({0, 0}).Text("青溪村").Ints({1, 500}).Text("黑风林");
    file.Ints({2, 500}).Text("迷雾谷").Ints({3, 500}).Text("飞雪岭");
    file.Ints({GladeZone, 500}).Text("百草谷");
    // Indexed by the pictures of the people. Each further row of a menu is 10000 higher.
    file.Ints({634, 0, 0}).Text("买卖").Ints({10'634, 0, 0}).Text("打造");
    file.Ints({3, 0, 0}).Text("寄存").Ints({10'003, 0, 0}).Text("钱庄寄存");
    file.Ints({267, 0, 0}).Text("买卖").Ints({10'267, 0, 0}).Text("改名");
    file.Ints({174, 0, 0}).Text("参战门派").Ints({10'174, 0, 0}).Text("城池发展");
    file.Ints({26, 0, 0}).Text("操作火炮").Ints({755, 0, 0}).Text("请求火炮");
    file.Ints({347, 0, 0}).Text("候选人").Ints({10'347, 0, 0}).Text("参选");
    file.Ints({407, 0, 0}).Text("竞拍").Ints({10'407, 0, 0}).Text("庄园情况");
    file.Ints({20'407, 0, 0}).Text("写告示").Ints({30'407, 0, 0}).Text("看告示");
    for (const auto& [row, text] : services) file.Ints({row, 0, 0}).Text(text);
    file.Ints({1, -1, 2, 1});
    file.Ints({static_cast<int>(CoinWare), 1}); // how coins lie on the ground
    file.Ints({0, 0});
    file.Write("data\\ext\\misc_04.dat");
}

void WriteNpcs(const DataFolder& folder) {
    const auto all = AllInhabitants();
    const auto count = all.size();
    // The same test counts the giants and later picks their rows, so the two can't disagree. In
    // the fixed list only number 8 passes, which gives the row 8, 1, 3, 1.
    const auto isGiant = [](const Inhabitant& npc) { return npc.giant != 0; };
    const auto giants = static_cast<std::size_t>(std::ranges::count_if(all, isGiant));
    Sections file{folder, {count, count, giants, 1, 0, 0}};
    for (auto& npc : all) file.Ints({npc.number, 0, npc.picture}).Text(npc.name);
    for (auto& npc : all) file.Ints({npc.sound, npc.sound, npc.sound, npc.picture});
    for (auto& npc : all)
        if (isGiant(npc)) file.Ints({npc.number, 1, npc.giant, 1});
    file.Ints({9, 255, 128, 64, 40}); // the young ape glows a little
    file.Write("data\\ext\\npc_info.dat");
}

void WriteSkills(const DataFolder& folder) {
    enum Summons { InLines = 1, Scattered };
    const auto skills = AllSkills();
    // Each skill has a row in both of the first two sections, hence the equal counts. The 2 is for
    // the last two rows, which hold 45, 1 and 42, 2.
    Sections file{folder, {skills.size(), skills.size(), 2}};
    for (const auto& skill : skills)
        file.Ints({skill.number, skill.kind, skill.mana})
            .Text(skill.name)
            .Ints({skill.effect})
            .Text(skill.text)
            .Ints({skill.blow, skill.value});
    for (const auto& skill : skills) file.Ints({skill.kind, skill.number, 0});
    file.Ints({45, InLines}).Ints({42, Scattered});
    file.Write("data\\ext\\skill_info.dat");
}

} // namespace

// The span points into a static vector, so it stays valid between calls. If collecting throws,
// nothing is kept and the next call tries again.
std::span<const Inhabitant> AllInhabitants() {
    static const auto all = CollectInhabitants();
    return all;
}

// The pieces are joined without a line break between them, so each must end its own last line. The
// "#end" has to follow the last subject's tables.
std::string WholeScript() {
    std::string script{TableScript};
    for (const Subject& subject : AllSubjects()) script += subject.tables;
    return script + "#end\n";
}

void WriteGameTables(const DataFolder& folder) {
    WriteServerTables(folder);
    WriteProfile(folder);
    WriteNpcs(folder);
    WriteSkills(folder);
    WriteZoneTables(folder);
    // These run last, when the folder of the server tables exists. A subject without a function of
    // its own is passed over.
    for (const Subject& subject : AllSubjects())
        if (subject.write) subject.write(folder);
}

void LoadServerTables(GameData& data, const DataFolder& folder) {
    data.items.LoadItemNameTable(folder);
    data.quests.LoadQuestUITable(folder);
    data.hugeMobs.LoadHugeMobTable(folder);
    data.bossTargets.Load(folder);
    data.zoneData.LoadZoneDataTable(folder);
    data.etcConfig.Load(folder);
    data.skillData.Load(folder);
    data.jewels.Load(folder);
    data.fames.Load(folder);
    data.messages.Load(folder);
    data.providence.Load(folder);
}
