#include "TestWorld/Tables.h"

#include "Data/Tables/ServerScript.h"
#include "Support/TemporaryFile.h"
#include "Support/TextCode.h"

#include <array>
#include <initializer_list>
#include <stdexcept>

namespace {

// Everybody whom the world has a picture of, by number. People who don't fight make no sound.
struct Npc {
    Art::Dweller dweller;
    std::string_view name;
    int sound = -1;
};
using enum Art::Dweller;
// clang-format off
constexpr Npc Npcs[] = {
    {Villager,    "村民"},
    {Villageress, "村妇"},
    {Elder,       "村长"},
    {Merchant,    "杂货商"},
    {Guard,       "守卫"},
    {Smith,       "铁匠"},
    {Herbalist,   "药师"},
    {Monk,        "和尚"},
    {Lady,        "小姐"},
    {Child,       "孩童"},
    {Bandit,      "山贼", 1},
    {BanditChief, "山贼头目", 1},
    {Walker,      "行尸", 2},
    {Wolf,        "灰狼", 3},
    {Boar,        "野猪", 4},
    {Tiger,       "白额猛虎", 5},
    {Slime,       "泥怪", 6},
    {Toad,        "毒蟾", 7},
    {Spider,      "毒蛛", 8},
    {Ghost,       "幽魂", 9},
};
// clang-format on
static_assert(std::size(Npcs) == Art::DwellerCount);

struct Skill {
    int id, kind, manaCost;
    std::string_view name;
    int effect;
    std::string_view text;
    int attackVariant, value;
};
// clang-format off
constexpr Skill Skills[] = {
    {1, 1,  5, "猛击",    1, "用力一击。",           1,  0},
    {2, 2, 12, "旋风斩",  2, "攻击身边所有的敌人。", 2,  0},
    {3, 4,  8, "铁布衫",  3, "提高防御。",           0, 10},
    {4, 5, 10, "疗伤",    4, "恢复生命。",           0, 30},
    {5, 1,  3, "旧招式", -1, "已经没有人教了。",     0,  0},
};
// clang-format on

// Each leads into the other through the cells with attribute 1.
struct Zone {
    int hasWeather, type, weather, width, height;
    std::string_view mapFile, name;
};
constexpr Zone Zones[] = {
    {0, 0, 0, 80, 80, "data\\zone\\village.dat", "青溪村"},
    {1, 1, 0, 120, 120, "data\\zone\\forest.dat", "黑风林"},
};

// Files whose header counts the records of each section.
class Sections {
public:
    Sections(const DataFolder& folder, std::initializer_list<std::size_t> counts) : m_folder{folder} {
        m_out.zeros(33);
        for (auto count : counts) m_out.u32(count);
    }
    Sections& Ints(std::initializer_list<int> numbers) {
        for (int number : numbers) m_out.i32(number);
        return *this;
    }
    Sections& Text(std::string_view text) {
        m_out.shortText(m_folder.Unmask(FromUtf8(text)));
        return *this;
    }
    void Write(std::string_view name) const {
        if (!WriteWholeFile(m_folder.Resolve(name), m_out.data()))
            throw std::runtime_error{"Can't write " + std::string{name}};
    }

private:
    const DataFolder& m_folder;
    ByteWriter m_out;
};

void WriteServerTables(const DataFolder& folder) {
    TemporaryFolder place;
    auto script = place.path() / "tables.txt";
    auto text = FromUtf8(TableScript);
    WriteWholeFile(script, std::as_bytes(std::span{text}));
    CServerScriptData converter{folder.textMask(), folder.log()};
    if (!converter.LoadScriptFile(script) || !converter.RunScript(place.path()))
        throw std::runtime_error{"The table script has a mistake; the log tells it"};

    // As a patch does: a "d" at the end of the name falls away.
    auto tables = folder.Resolve("data\\ext\\sdata");
    std::filesystem::create_directories(tables);
    for (auto& file : std::filesystem::directory_iterator{place.path()}) {
        auto name = file.path().filename().string();
        if (name.ends_with(".datd"))
            std::filesystem::copy_file(file.path(), tables / name.substr(0, name.size() - 1),
                                       std::filesystem::copy_options::overwrite_existing);
    }

    // Bonus class, points for each grade, most points. This table has no section in the script.
    constexpr std::array BonusRates = {1, 3, 60, 2, 2, 40};
    auto rates = TableHeader(BonusRates.size() / 3);
    for (int rate : BonusRates) rates.u8(static_cast<std::uint8_t>(rate));
    WriteWholeFile(tables / "mh_rs.dat", rates.data());
}

void WriteProfile(const DataFolder& folder) {
    Sections file{folder, {1, 1, 1, 2, 2, 2, 1, 0, 0}};
    file.Ints({1}).Text("欢迎来到青溪村。<BR>小心黑风林。");
    file.Ints({1}).Text("第一行\\n第二行");
    file.Ints({1, 9}).Text("木").Text("火").Text("土").Text("金").Text("水");
    file.Text("青溪村").Text("黑风林");
    file.Ints({0, 0}).Text("青溪村").Ints({1, 500}).Text("黑风林");
    file.Ints({NpcNumber(Elder), 0, 0}).Text("闲谈").Ints({NpcNumber(Smith), 0, 0}).Text("修理");
    file.Ints({1, -1, 2, 1});
    file.Ints({0, 0});
    file.Write("data\\ext\\misc_04.dat");
}

void WriteNpcs(const DataFolder& folder) {
    Sections file{folder, {std::size(Npcs), std::size(Npcs), 1, 1, 0, 0}};
    for (auto& npc : Npcs) file.Ints({NpcNumber(npc.dweller), 0, 0}).Text(npc.name);
    for (auto& npc : Npcs) file.Ints({npc.sound, npc.sound, npc.sound, NpcNumber(npc.dweller)});
    file.Ints({NpcNumber(Tiger), 1, 1, 0});
    file.Ints({NpcNumber(Ghost), 160, 200, 255, 3});
    file.Write("data\\ext\\npc_info.dat");
}

void WriteSkills(const DataFolder& folder) {
    Sections file{folder, {std::size(Skills), 1, 0}};
    for (auto& skill : Skills)
        file.Ints({skill.id, skill.kind, skill.manaCost})
            .Text(skill.name)
            .Ints({skill.effect})
            .Text(skill.text)
            .Ints({skill.attackVariant, skill.value});
    file.Ints({1, 3, 0});
    file.Write("data\\ext\\skill_info.dat");
}

void WriteZones(const DataFolder& folder) {
    Sections file{folder, {std::size(Zones), std::size(Zones), 0, 1, 0, 0, 0, 0}};
    for (auto& zone : Zones)
        file.Ints({zone.hasWeather, zone.type, zone.weather, zone.width, zone.height})
            .Text(zone.mapFile)
            .Text(zone.name);
    for (int zone = 0; zone < static_cast<int>(std::size(Zones)); ++zone)
        file.Ints({zone, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
    file.Ints({0});
    file.Write("data\\ext\\zone_info.dat");
}

} // namespace

void WriteGameTables(const DataFolder& folder) {
    WriteServerTables(folder);
    WriteProfile(folder);
    WriteNpcs(folder);
    WriteSkills(folder);
    WriteZones(folder);
}
