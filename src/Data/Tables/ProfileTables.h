#pragma once
// Tables that are read before the login: texts, sounds, NPCs, skills and zones. When a file is missing or
// damaged the loader returns false and the client ends.

#include "Data/DataFolder.h"
#include "Data/Tables/SmallTables.h"
#include "Platform/Geometry.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

// data\ext\misc_04.dat
struct Profile {
    struct RangeText { // nothing in the game uses these
        std::uint32_t first, last;
        std::array<std::string, 5> texts;
    };
    struct TeleportText {
        std::int32_t value1, value2;
        std::string text;
    };
    struct QuestMenu {
        std::int32_t quest, required, excluded; // 0: any value fits
        std::string text;
    };

    std::unordered_map<std::uint32_t, std::string> serverTexts; // lines are separated by "<BR>"
    std::unordered_map<std::uint32_t, std::string> lineTexts;
    std::vector<RangeText> rangeTexts;
    std::vector<std::string> indexedTexts; // a blank text follows the last one
    std::vector<TeleportText> teleportTexts;
    std::vector<QuestMenu> questMenus;
    // For each object: attack, death, hit; -1 for none.
    std::unordered_map<std::uint32_t, std::array<std::int32_t, 3>> objectSounds;
    std::unordered_map<std::uint16_t, std::uint8_t> bytes;
    std::unordered_map<std::uint32_t, std::uint32_t> dropImages; // item -> its picture on the ground

    bool Load_Profile(const DataFolder& folder);

    const RangeText* FindRangeText(std::uint32_t id) const;
    const QuestMenu* FindQuestMenu(std::int32_t quest, std::int32_t value) const;
};

struct NpcInfo {
    std::uint32_t id = 0;
    std::uint32_t linkKey = 0;
    std::uint32_t linkedId = 0;
    std::string name;
};

// data\ext\npc_info.dat
class NpcProfile {
public:
    struct Sounds {
        std::int32_t attack, death, hit; // indexes into the table of NPC sounds; -1 for none
    };
    struct BigMonster {
        std::int32_t size; // in cells
        bool hold;         // doesn't flinch
    };
    struct HeroLook {
        std::int32_t image, shape;
    };
    struct Blend {
        std::uint32_t colour; // alpha, red, green, blue
        std::int32_t level;
    };

    std::vector<NpcInfo> infos;
    std::unordered_map<std::uint32_t, Sounds> sounds;
    std::unordered_map<std::uint32_t, BigMonster> bigMonsters;
    std::unordered_map<std::uint32_t, Blend> blends;
    std::unordered_map<std::uint32_t, HeroLook> monsterizing; // NPCs who look like heroes
    std::unordered_map<std::uint32_t, std::int32_t> copyAvatars;

    bool Load_Profile_NPC(const DataFolder& folder);

    const NpcInfo* FindNpcInfo(std::uint32_t id) const;
    std::uint32_t GetNpcInfoLinkedId(std::uint32_t key) const; // 0: none

private:
    // When several NPCs share an id or a key, the first one counts.
    std::unordered_map<std::uint32_t, std::size_t> m_byId, m_byLinkKey;
};

struct SkillInfo {
    std::uint32_t id = 0;
    std::int32_t kind = 0;
    std::int32_t manaCost = 0;
    std::string name; // in the file, the name and the text can be encrypted
    std::int32_t effect = 0;
    std::string text;
    std::int32_t attackVariant = 0;
    std::int32_t value = 0;
};

// data\ext\skill_info.dat
class SkillProfile {
public:
    struct Link {
        std::uint32_t type;
        std::uint32_t skill;
        std::int32_t value;
    };

    std::vector<SkillInfo> infos; // by skill id
    std::vector<Link> links;
    std::unordered_map<std::uint32_t, std::uint32_t> summons; // skill -> kind of creature that it summons

    // `skills` holds the server's types, which replace those in the file.
    bool Load_Profile_Skill(const DataFolder& folder, const SkillDataTable& skills);

    const SkillInfo* FindSkillInfo(std::uint32_t id) const;
    SkillInfo* FindSkillInfo(std::uint32_t id); // not const, since the server changes the costs of skills
};

struct ZoneInfo {
    std::int32_t hasWeather = 0; // above 0: yes
    std::int32_t type = 0;
    std::int32_t weather = 0;
    std::array<std::uint32_t, 16> exits{}; // attributes of the cells that lead out of the zone
    std::array<std::uint32_t, 16> exitFlags{};
    std::int32_t width = 0, height = 0;
    std::string mapFile;
    std::string text2;
    bool objectLayerError = false;
};

// data\ext\zone_info.dat
class ZoneProfile {
public:
    struct Portal {
        bool onePerAttribute = false;
        std::optional<Point> fixedPosition;
        bool zOrderUp = false;
    };

    std::vector<ZoneInfo> zones; // by zone number
    std::int32_t portalOption = 0;
    std::map<std::uint32_t, std::map<std::uint32_t, Portal>> portals; // by zone and cell attribute

    bool Load_Profile_Zone(const DataFolder& folder);
};
