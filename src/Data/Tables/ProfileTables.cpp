/*
 * Loads four profiles, for general texts, NPCs, skills and zones, and looks up their entries. Each
 * load clears its object, opens a ProfileFile and reads the sections in file order, since every
 * call of Section takes the next count from the header. Errors are gathered in the ProfileFile,
 * and Done gives the result at the end. The lookups return pointers into the loaded lists, which
 * hold until the next load.
 */
#include "Data/Tables/ProfileTables.h"

#include "Data/Tables/NpcSounds.h"
#include "Data/Tables/ProfileFile.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace {

// Data files write a line break as a backslash and an "n".
std::string WithLineEnds(std::string text) {
    // Both forms are two characters long, so a step of 2 goes just past the new line break.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; at += 2) text.replace(at, 2, "\r\n");
    return text;
}

// Converts a sound's number, which counts from 1; none is -1.
std::int32_t SoundSource(std::int32_t number, std::uint32_t firstPlace) {
    // Death sound 1 becomes 265 + 1 - 1 = 265, and hit sound 3 becomes 440.
    return number == -1 ? -1 : static_cast<std::int32_t>(firstPlace + static_cast<std::uint32_t>(number) - 1);
}

// A record that repeats the previous one is an error in the file.
template <typename Record>
class Different {
public:
    explicit Different(Record before) : m_before{before} {}
    // Compares with the record directly before and remembers the new one. After 5, another 5 gives
    // false, but in 5, 6, 5 the last one passes. A first record that equals the start value counts
    // as a repeat.
    bool operator()(const Record& record) { return std::exchange(m_before, record) != record; }

private:
    Record m_before;
};

} // namespace

bool Profile::Load_Profile(const DataFolder& folder) {
    *this = {};
    ProfileFile file{folder, "Load_Profile", "data\\ext\\misc_04.dat", 9};
    auto& in = file.in;
    file.Section([&] {
        // The id needs a statement of its own, because the order in which a call's arguments are
        // evaluated isn't fixed. When an id comes twice the first text stays, but the second is
        // still read, which keeps the reader in step.
        auto id = in.u32();
        serverTexts.try_emplace(id, file.Text());
    });
    file.Section([&] {
        auto id = in.u32();
        lineTexts.try_emplace(id, WithLineEnds(file.Text()));
    });
    file.Section([&] {
        auto& range = rangeTexts.emplace_back();
        range.first = in.u32();
        range.last = in.u32();
        for (auto& text : range.texts) text = file.Text();
    });
    file.Section([&] { indexedTexts.push_back(file.Text()); });
    // One entry of 28 spaces follows the texts from the file; its index is the number of records
    // in the section.
    indexedTexts.emplace_back(28, ' ');
    file.Section([&] { teleportTexts.push_back({in.i32(), in.i32(), file.Text()}); });
    file.Section([&] { questMenus.push_back({in.i32(), in.i32(), in.i32(), file.Text()}); });
    file.Section([&] {
        // The sounds stand before the object's number in the file, so they are read first and
        // stored afterwards.
        std::array sounds{SoundSource(in.i32(), 0), SoundSource(in.i32(), 0), SoundSource(in.i32(), 0)};
        objectSounds[in.u32()] = sounds;
    });
    // Without this step the next section would run with the count of the skipped one.
    file.SkipSection();
    file.Section([&] {
        auto key = in.u16();
        bytes[key] = in.u8();
    });

    // The list of pairs ends with two zeros.
    while (!file.failed()) {
        auto key = in.u32(), value = in.u32();
        if (key == 0 && value == 0) break;
        // A pair with a single zero is passed over. A key that comes twice makes the load fail.
        if (key != 0 && value != 0 && !dropImages.emplace(key, value).second) file.Fail();
    }
    return file.Done();
}

const Profile::RangeText* Profile::FindRangeText(std::uint32_t id) const {
    // Both ends belong to the range. Where ranges overlap, the one that comes first in the file
    // wins.
    auto found =
        std::ranges::find_if(rangeTexts, [&](auto& range) { return range.first <= id && id <= range.last; });
    return found == rangeTexts.end() ? nullptr : &*found;
}

const Profile::QuestMenu* Profile::FindQuestMenu(std::int32_t quest, std::int32_t value) const {
    auto found = std::ranges::find_if(questMenus, [&](auto& menu) {
        // A 0 switches a condition off: required 0 and excluded 3 accept every value except 3. The
        // first match counts, so the order in the file matters.
        return menu.quest == quest && (menu.required == 0 || menu.required == value) &&
               (menu.excluded == 0 || menu.excluded != value);
    });
    return found == questMenus.end() ? nullptr : &*found;
}

bool NpcProfile::Load_Profile_NPC(const DataFolder& folder) {
    *this = {};
    ProfileFile file{folder, "Load_Profile_NPC", "data\\ext\\npc_info.dat", 6};
    auto& in = file.in;
    file.Section([&] {
        infos.push_back({in.u32(), in.u32(), in.u32(), file.Text()});
        // The maps hold positions in infos, so that list must not be reordered later. For a
        // repeated id or link key the first entry stays.
        m_byId.try_emplace(infos.back().id, infos.size() - 1);
        m_byLinkKey.try_emplace(infos.back().linkKey, infos.size() - 1);
    });
    file.Section([&] {
        Sounds npc{SoundSource(in.i32(), 0), SoundSource(in.i32(), FirstDeathSound),
                   SoundSource(in.i32(), FirstHitSound)};
        sounds[in.u32()] = npc;
    });
    file.Section([&] {
        auto key = in.u32();
        in.skip(4);
        bigMonsters[key] = {in.i32(), in.u32() == 1};
    });
    file.Section([&] {
        auto npc = in.u32();
        // Each colour part takes four bytes in the file, of which the lowest counts. Red 255,
        // green 128 and blue 0 give 0xFFFF8000, with full alpha.
        auto red = in.u32() & 0xFF, green = in.u32() & 0xFF, blue = in.u32() & 0xFF;
        blends[npc] = {0xFF000000 | red << 16 | green << 8 | blue, in.i32()};
    });
    file.Section([&] {
        auto key = in.u32();
        monsterizing.try_emplace(key, HeroLook{in.i32(), in.i32()});
    });
    file.Section([&] {
        auto key = in.u32();
        copyAvatars.try_emplace(key, in.i32());
    });
    return file.Done();
}

const NpcInfo* NpcProfile::FindNpcInfo(std::uint32_t id) const {
    auto found = m_byId.find(id);
    return found == m_byId.end() ? nullptr : &infos[found->second];
}

std::uint32_t NpcProfile::GetNpcInfoLinkedId(std::uint32_t key) const {
    auto found = m_byLinkKey.find(key);
    return found == m_byLinkKey.end() ? 0 : infos[found->second].linkedId;
}

bool SkillProfile::Load_Profile_Skill(const DataFolder& folder, const SkillDataTable& skills) {
    *this = {};
    ProfileFile file{folder, "Load_Profile_Skill", "data\\ext\\skill_info.dat", 3};
    auto& in = file.in;
    file.Section([&] {
        infos.push_back(
            {in.u32(), in.i32(), in.i32(), file.Text(), in.i32(), file.Text(), in.i32(), in.i32()});
    });
    // FindSkillInfo does a binary search and needs this order. The stable sort keeps entries with
    // the same id in file order, so the first of them is found.
    std::ranges::stable_sort(infos, {}, &SkillInfo::id);
    file.Section([&] {
        Link link{in.u32(), in.u32(), in.i32()};
        // The type is replaced once, in the stored link. Overrides that are loaded later don't
        // reach it.
        if (auto type = skills.GetSkillTypeOverride(link.skill); type != 0) link.type = type;
        links.push_back(link);
    });
    file.Section([&] {
        auto skill = in.u32();
        summons[skill] = in.u32();
    });
    return file.Done();
}

const SkillInfo* SkillProfile::FindSkillInfo(std::uint32_t id) const {
    auto found = std::ranges::lower_bound(infos, id, {}, &SkillInfo::id);
    return found == infos.end() || found->id != id ? nullptr : &*found;
}

SkillInfo* SkillProfile::FindSkillInfo(std::uint32_t id) {
    // as_const selects the other overload; without it this function would call itself forever.
    // Callers must not change the id, which would break the sorted order.
    return const_cast<SkillInfo*>(std::as_const(*this).FindSkillInfo(id));
}

bool ZoneProfile::Load_Profile_Zone(const DataFolder& folder) {
    *this = {};
    ProfileFile file{folder, "Load_Profile_Zone", "data\\ext\\zone_info.dat", 8};
    auto& in = file.in;
    // Finds the zone to which a record of a later section belongs.
    ZoneInfo none;
    // Works only after the first section has filled the zones. With 3 zones, number 3 fails the
    // file, and the caller gets `none`, so that it still has something to write to.
    auto zone = [&]() -> ZoneInfo& {
        auto number = in.u32();
        if (number < zones.size()) return zones[number];
        file.Fail();
        return none;
    };
    auto list = [&](std::array<std::uint32_t, 16> ZoneInfo::*values) {
        // `values` is copied because the parameter is gone by the time Section runs the inner
        // function. A record is the zone's number and then 16 values.
        return [&, values] {
            for (auto& value : zone().*values) value = in.u32();
        };
    };

    file.Section([&] {
        auto& info = zones.emplace_back();
        info.hasWeather = in.i32();
        info.type = in.i32();
        info.weather = in.i32();
        info.width = in.i32();
        info.height = in.i32();
        info.mapFile = file.Text();
        info.text2 = file.Text();
    });
    file.Section(list(&ZoneInfo::exits));
    file.Section(list(&ZoneInfo::exitFlags));

    // The section needs at least one option; the last one counts.
    portalOption = -1;
    file.Section([&, isNew = Different{-1}]() mutable {
        portalOption = in.i32();
        if (!isNew(portalOption)) file.Fail();
    });
    // Also catches a last option that is negative.
    if (portalOption < 0) file.Fail();

    file.Section([&, isNew = Different{std::tuple{0u, 0u, -1}}]() mutable {
        std::tuple record{in.u32(), in.u32(), in.i32()};
        auto [number, cell, flag] = record;
        // Fail only marks the file: this record is still stored, and Section stops before the next
        // one.
        if (!isNew(record)) file.Fail();
        portals[number][cell].onePerAttribute = flag == 1;
    });
    file.Section([&, isNew = Different{std::tuple{0u, 0u, -1, -1}}]() mutable {
        std::tuple record{in.u32(), in.u32(), in.i32(), in.i32()};
        auto [number, cell, x, y] = record;
        if (!isNew(record)) file.Fail();
        // This section and its two neighbours set different fields of the same portal, found by
        // number and cell.
        portals[number][cell].fixedPosition = Point{x, y};
    });
    // These records have no signed field that could start at -1, so the start is the highest pair,
    // and a first record of 0, 0 is accepted.
    file.Section([&, isNew = Different{std::tuple{~0u, ~0u}}]() mutable {
        std::tuple record{in.u32(), in.u32()};
        auto [number, cell] = record;
        if (!isNew(record)) file.Fail();
        portals[number][cell].zOrderUp = true;
    });
    file.Section([&] { zone().objectLayerError = true; });
    return file.Done();
}
