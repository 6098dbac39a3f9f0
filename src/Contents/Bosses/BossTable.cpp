/*
 * Answers questions about bosses from constant tables: which kinds a zone has, which pictures and
 * sounds a kind uses, and which boss a struck part belongs to. A zone number leads to kinds, and a
 * kind leads to its files, its voice and its phases, which are read from a data file. SoundOf
 * joins a phase with the voice of its kind to give one sound number. Nothing here keeps state, so
 * the calls can come in any order.
 */
#include "Bosses/BossTable.h"

#include "Data/FileHeader.h"
#include "Support/At.h"
#include "Support/Format.h"

#include <algorithm>
#include <array>

namespace {

constexpr std::size_t MostInZone = 4;
struct ZoneRow {
    int first, last;
    std::array<int, MostInZone> kinds; // 0: no further boss
};
// The first row that contains the zone wins. In each row the kinds must stand before the zeros,
// because BossKindsOf counts the zeros and cuts that many off the end.
constexpr ZoneRow BossZones[] = {
    {224, 228, {1}},
    {252, 254, {2}},
    {981, 982, {2}},
    {255, 259, {3}},
    {979, 980, {1, 3}},
    {260, 260, {11}},
    {261, 261, {12}},
    {262, 262, {13}},
    {368, 370, {4}},
    {404, 406, {5}},
    {604, 623, {6}},
    {710, 769, {7, 8, 9, 10}},
    {777, 779, {14, 15, 16, 17}},
    {984, 985, {19, 18}},
    {995, 996, {20}},
    {997, 998, {21}},
    {999, 1000, {22}},
    {1001, 1002, {23}},
    {1003, 1004, {24}},
    {1010, 1011, {25}},
    {1039, 1039, {26}},
    {1054, 1055, {29, 28, 27}},
};

constexpr int ByPhase = BossVoice::ByPhase;
constexpr BossVoice Voices[] = {
    {1, 221, 229, {ByPhase, ByPhase, ByPhase}},
    {2, 230, -1, {234, 235, ByPhase}},
    {3, 236, 242, {0, ByPhase, ByPhase}},
    {4, 243, 248, {243, ByPhase, ByPhase}},
    {7, 344, 348, {344, ByPhase, ByPhase}},
    {8, 329, 333, {329, ByPhase, ByPhase}},
    {9, 334, 338, {334, ByPhase, ByPhase}},
    {10, 339, 343, {339, ByPhase, ByPhase}},
    {11, 26, 58, {26, 26, 26}},
    {12, 36, 66, {36, 36, 36}},
    {13, 47, 74, {47, 47, 47}},
};

// NPCs that are parts of a boss, and the boss itself.
struct Parts {
    std::uint32_t first, last, whole;
};

std::vector<Parts> PartsIn(int zone, const BossDummyTargets& targets) {
    // The first boss is another NPC in each of its zones, with parts of its own.
    constexpr int firstZone = 224, lastZone = 228;
    constexpr std::uint32_t firstWhole = 12254, firstPart = 12573, partsOfOne = 16;
    if (zone >= firstZone && zone <= lastZone) {
        // Zone 226 has number 2, so its parts are 12605 to 12620 and the whole boss is 12256.
        const auto number = static_cast<std::uint32_t>(zone - firstZone);
        const std::uint32_t first = firstPart + partsOfOne * number;
        return {{first, first + partsOfOne - 1, firstWhole + number}};
    }
    if (zone == 979 || zone == 980) return {{45761, 45777, 45778}, {46098, 46114, 46115}};
    // Stays empty for all other zones, and also when the table has no third row.
    std::vector<Parts> parts;
    if (zone == 1054 || zone == 1055) // the first two rows of the table belong to older zones
        for (std::size_t row = 2; row < std::min<std::size_t>(targets.records.size(), 4); ++row) {
            const auto& [first, last, whole] = targets.records[row];
            parts.push_back({first, last, whole});
        }
    return parts;
}

} // namespace

std::span<const int> BossKindsOf(int zone) {
    // Zone 979 finds {1, 3, 0, 0}. Two zeros are counted, so the span covers the first two kinds.
    // It points into the constant table and stays valid.
    for (const ZoneRow& row : BossZones)
        if (row.first <= zone && zone <= row.last)
            return std::span{row.kinds}.first(MostInZone -
                                              static_cast<std::size_t>(std::ranges::count(row.kinds, 0)));
    return {};
}

bool IsCastleBoss(int kind) { return kind >= 14 && kind <= 17; }

BossFiles FilesOfBoss(int kind) {
    constexpr int npcs[] = {944, 941, 943, 942, 940, 669, 971, 978, 998, 999};
    const auto both = [](std::string_view pattern, int number = 0) {
        const std::string file = Sprintf(pattern, number);
        const auto name = [&](char which) { return "data\\char\\" + file + which + ".dat"; };
        return BossFiles{name('1'), name('2')};
    };
    // Kind 1 gives char_3b1.dat and char_3b2.dat. This pattern has no placeholder, so the number
    // plays no part.
    if (kind >= 1 && kind <= 6) return both(std::string{"char_3"} + static_cast<char>('a' + kind));
    if (kind >= 7 && kind <= 10) return both("boss_sd%d_", kind - 6);
    if (kind >= 11 && kind <= 13) {
        constexpr const char* names[] = {"char_0w", "char_1m", "char_2w"};
        const std::string file = std::string{"data\\char\\"} + names[kind - 11];
        return {file + "1.hero", file + "2.hero"};
    }
    if (IsCastleBoss(kind)) return both("npc_%d_boss_", 748 + kind - 14);
    if (kind == 18 || kind == 19) return both("boss_kammu%d_", kind - 18);
    // Below this line kind is 20 to 29, one for each of the ten entries of npcs. Other kinds get
    // two empty names.
    if (kind < 20 || kind > 29) return {};
    const std::string file = Sprintf("data\\char\\npc_%d", npcs[kind - 20]);
    return {file + ".npc", file + ".attack.npc"};
}

const BossVoice* FindBossVoice(int kind) {
    const auto found = std::ranges::find(Voices, kind, &BossVoice::kind);
    return found == std::end(Voices) ? nullptr : &*found;
}

int SoundOf(int kind, const BossPhase& phase) {
    const BossVoice* voice = FindBossVoice(kind);
    if (!voice) return 0;
    const int last = static_cast<int>(voice->blows.size()) - 1;
    // For kind 2, blow 0 gives sound 234. Blow 5 is clamped to 2, finds ByPhase and gives 230 plus
    // the sound of the phase.
    const int sound = At(voice->blows, std::clamp(phase.blow, 0, last));
    return sound == BossVoice::ByPhase ? voice->first + phase.sound : sound;
}

std::vector<BossPhase> ReadBossPhases(const DataFolder& folder, int kind) {
    constexpr auto file = "data\\ext\\misc_06.dat";
    constexpr std::size_t size = 20;
    const auto bytes = folder.Read(file);
    if (!bytes) return {};
    ByteReader in{*bytes};
    in.skip(FileHeader);
    // The file stores one less than the number of its sets. Adding in 64 bits keeps the largest
    // value from overflowing.
    for (auto left = std::int64_t{in.i32()} + 1; left > 0 && !in.failed(); --left) {
        const int its = in.i32();
        const auto count = in.u32();
        if (its != kind) {
            in.skip(std::size_t{count} * size);
            continue;
        }
        std::vector<BossPhase> phases;
        for (auto i = count; i > 0 && !in.failed(); --i)
            phases.push_back({in.i32(), in.i32(), in.i32(), in.i32(), in.i32()});
        // A set that is cut short is dropped whole. The failed reader then ends the loop, and the
        // damage is logged below.
        if (!in.failed()) return phases;
    }
    if (in.failed()) folder.log().Print("BossMob::Load_BossTable_File %s is damaged", file);
    return {};
}

std::optional<std::uint32_t> WholeBossOf(std::uint32_t target, int zone, const BossDummyTargets& targets) {
    for (const auto& [first, last, whole] : PartsIn(zone, targets))
        if (target == whole || (first <= target && target <= last)) return whole;
    return {};
}
