#pragma once
// Tables that are only looked up.

#include "Data/DataFolder.h"

#include <array>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

struct BossDummyTargets {
    std::vector<std::array<std::uint32_t, 3>> records;

    void Load(const DataFolder& folder);
};

class ZoneDataTable {
public:
    void LoadZoneDataTable(const DataFolder& folder);

    // The rules of a zone. For a zone that isn't listed they are all off.
    bool GetZoneFlagA(std::uint32_t zone) const { return Find(zone).flagA; }
    bool GetZoneFlagB(std::uint32_t zone) const { return Find(zone).flagB; }
    // Nothing in the game uses it.
    bool IsZoneValueOne(std::uint32_t zone) const { return Find(zone).value == 1; }

private:
    struct ZoneData {
        std::uint32_t value = 0;
        bool flagA = false, flagB = false;
    };
    ZoneData Find(std::uint32_t zone) const;

    std::unordered_map<std::uint32_t, ZoneData> m_zones;
};

class EtcConfigTable { // nothing in the game uses it
public:
    using Values = std::array<std::uint32_t, 4>;

    void Load(const DataFolder& folder);

    bool HasEtcConfigKey20() const { return m_values.contains(20); }
    std::array<std::uint32_t, 3> GetEtcConfigKey20() const;

private:
    std::unordered_map<std::uint32_t, Values> m_values;
};

class SkillDataTable {
public:
    void Load(const DataFolder& folder);

    std::uint32_t GetSkillTypeOverride(std::uint32_t skill) const; // 0: none
    bool IsSkillDeleted(std::uint32_t skill) const;

private:
    struct SkillData {
        std::uint32_t type;
        bool deleted = false;
    };
    std::unordered_map<std::uint32_t, SkillData> m_skills;
};

struct ArmorJewelOption {
    std::uint32_t id = 0;
    std::uint8_t unused = 0; // by the client
    std::uint8_t kind = 0;
    std::uint32_t value = 0;
    std::string name;
};

class ArmorJewelTable {
public:
    void Load(const DataFolder& folder);

    const ArmorJewelOption& GetArmorJewelOption(std::uint32_t id) const; // all values are 0 when missing

private:
    std::unordered_map<std::uint32_t, ArmorJewelOption> m_options;
};

class FameIndexTable { // nothing in the game uses it
public:
    void Load(const DataFolder& folder);

    // Returns the index when it is listed, otherwise 0. Callers count one too many from index 2 on.
    int FindFameIndex(int index) const;
    int FindFameIndexByName(std::string_view name) const; // 0: none
    std::string GetFameName(int index) const;             // a blank when missing

private:
    struct Fame {
        int index;
        std::string name;
    };
    std::vector<Fame> m_fames;
};

struct MsgData {
    std::uint32_t type = 0;
    std::string text;
};

class MsgDataTable {
public:
    void Load(const DataFolder& folder);

    const MsgData* GetMsgData(std::uint32_t key) const;
    std::vector<std::uint32_t> ListMsgKeysOfType5() const; // in ascending order

private:
    std::map<std::uint32_t, MsgData> m_messages;
};

// The cards that can't be used in one kind of mixing.
class CardSystemData {
public:
    bool LoadCardSystemData(const DataFolder& folder); // reports its own errors

    bool IsCardCodeListed(std::uint16_t code) const { return m_codes.contains(code); }

private:
    std::set<std::int32_t> m_codes;
};
