/*
 * Loads the items' names and numbers, the key values and the bonus rates, and answers questions
 * about single items. Item lookups go through Find. The functions that need numbers work on a copy
 * of the record, so they can't change the table. Kind texts are chosen by the first two numbers of
 * a record and then fetched from the game's texts.
 */
#include "Data/Tables/ItemNameTable.h"

#include "Data/Tables/ReadTable.h"

#include <algorithm>

namespace {

// The file has the numbers in another order: this is the position of each.
constexpr std::array<std::uint8_t, 26> PlaceInFile = {1,  2,  4,  6,  7,  9,  26, 3,  5,  8,  10, 11, 12,
                                                      13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25};

// Columns: bonus class, points for each grade, maximum. This table isn't written by the designers.
constexpr Table BonusRates{"", "mh_rs.dat", {Fields::Byte(1), Fields::Byte(2), Fields::Byte(3)}};

constexpr int KindNames = 313; // a group of texts
constexpr TextId OtherKind{KindNames, 14};
constexpr std::array<std::uint8_t, 9> WeaponNames = {10, 5, 6, 7, 11, 9, 8, 0, 12}; // indexes in that group

// Pairs without a text of their own end at OtherKind, also kind 0, which an unlisted item has.
// Kind 1 with subkind 2 takes WeaponNames[1], which is text 5 of the group.
TextId TextOfKind(std::uint32_t kind, std::uint32_t subKind) {
    switch (kind) {
    case 1:
        if (subKind >= 1 && subKind <= 9) return {KindNames, WeaponNames[subKind - 1]};
        if (subKind == 10) return {324, 2};
        if (subKind == 13) return {KindNames, 27};
        if (subKind == 14) return {KindNames, 26};
        return OtherKind;
    case 2:
        if (subKind >= 1 && subKind <= 4) return {KindNames, static_cast<int>(subKind)};
        if (subKind == 5) return {KindNames, 15};
        if (subKind == 6) return {KindNames, 16};
        return OtherKind;
    case 3:
        return subKind == 3 ? TextId{KindNames, 13} : OtherKind;
    case 4:
        return {KindNames, subKind == 11 || subKind == 12 ? 18 : 25};
    case 9:
        return {KindNames, 25};
    default:
        return OtherKind;
    }
}

} // namespace

void ItemNameTable::LoadItemNameTable(const DataFolder& folder) {
    *this = {};
    bool found =
        ReadTable(folder, "item_proto",
                  [&](std::uint32_t item, const std::string& name, std::array<std::uint32_t, 26> numbers) {
                      auto& entry = m_items[item];
                      entry.name = name;
                      // PlaceInFile counts from 1, hence the -1. Slot 2, Stat1, takes the file's
                      // 4th number, and slot 6, BonusClass, the 26th.
                      for (std::size_t slot = 0; slot < numbers.size(); ++slot)
                          entry.record[slot] = numbers[PlaceInFile[slot] - 1u];
                  });
    // Without items the other two tables aren't read. MatchesGsData then accepts whatever it is
    // asked.
    if (!found) return;
    ReadTable(folder, "gender_specific", [&](std::uint32_t key, std::uint32_t value) {
        if (key != 0) m_gsValues[key] = value;
    });
    ReadTable(folder, BonusRates, [&](std::uint8_t bonusClass, std::uint8_t step, std::uint8_t cap) {
        if (bonusClass != 0) m_bonusRates[bonusClass] = {step, cap};
    });
}

const ItemNameTable::Item* ItemNameTable::Find(std::uint32_t item) const {
    auto found = m_items.find(item);
    return found == m_items.end() ? nullptr : &found->second;
}

// The reference points into the table, so it must not be kept across another load. The fallback is
// static because a local string would be gone when the caller reads it.
const std::string& ItemNameTable::GetItemName(std::uint32_t item) const {
    static const std::string missing;
    auto* found = Find(item);
    return found ? found->name : missing;
}

const std::string& ItemNameTable::GetItemNameNarrow(std::uint32_t item) const {
    static const std::string missing = "empty";
    auto* found = Find(item);
    return found ? found->name : missing;
}

ItemRecord ItemNameTable::CopyItemRecord(std::uint32_t item) const {
    auto* found = Find(item);
    return found ? found->record : ItemRecord{};
}

// Bits 0 to 3 of the bonus are the grade, bits 6 to 11 the extra points, and bits 12 to 15 choose
// the stats. For 0x8083 the grade is 3 and the extra is 2; with a step of 4 and a cap of 20 that
// makes 3 * 4 + 2 = 14 points, and bit 15 puts them into Stat3.
ItemRecord ItemNameTable::CopyItemRecordWithBonus(std::uint32_t item, std::uint16_t bonus) const {
    auto record = CopyItemRecord(item);
    auto bonusClass = static_cast<std::uint8_t>(record[ItemRecord::BonusClass]);
    if (bonusClass < 1 || bonusClass > 4) return record;

    // This stays 0 when the class has no rate, and the chosen stats are then set to 0.
    std::uint8_t points = 0;
    if (auto rate = m_bonusRates.find(bonusClass); rate != m_bonusRates.end()) {
        int grade = bonus & 0xF, extra = bonus >> 6 & 0x3F;
        points = std::min(static_cast<std::uint8_t>(grade * rate->second.step + extra), rate->second.cap);
    }
    using enum ItemRecord::Slot;
    // The bits don't follow the order of the stats, so each pair has to be spelled out.
    for (auto [bit, slot] : {std::pair{15, Stat3}, {14, Stat1}, {13, Stat2}, {12, Stat4}})
        if (bonus >> bit & 1) record[slot] = points;
    return record;
}

const std::string& ItemNameTable::GetItemKindText(std::uint32_t item, const TextDeal& texts) const {
    auto record = CopyItemRecord(item);
    return texts.GetGameText(TextOfKind(record[ItemRecord::Kind], record[ItemRecord::SubKind]));
}

const std::string& ItemNameTable::GetItemKindTextW(std::uint32_t item, const TextDeal& texts) const {
    auto record = CopyItemRecord(item);
    auto kind = record[ItemRecord::Kind];
    // Subkinds 13 and 14 of kind 1 have texts of their own in TextOfKind, but share the general
    // one here. Subkind 10 keeps its own.
    if (kind == 4 || (kind == 1 && record[ItemRecord::SubKind] > 10)) return texts.GetGameText(OtherKind);
    return GetItemKindText(item, texts);
}

std::string ItemNameTable::BuildItemStatText(std::uint32_t item, const TextDeal& texts) const {
    using enum ItemRecord::Slot;
    auto record = CopyItemRecord(item);
    std::string lines;
    for (auto [slot, pattern] : {std::pair{Stat1, 4}, {Stat2, 7}, {Stat3, 2}, {Stat4, 6}}) {
        if (record[slot] == 0) continue;
        // The break goes in front of a line, so the text doesn't end with one. An item without
        // stats gives an empty text.
        if (!lines.empty()) lines += '\n';
        lines += Sprintf(texts.GetGameText(312, pattern), record[slot]);
    }
    return lines;
}

bool ItemNameTable::MatchesGsData(std::uint32_t key, std::uint32_t value) const {
    auto found = m_gsValues.find(key);
    return found == m_gsValues.end() || found->second == value;
}
