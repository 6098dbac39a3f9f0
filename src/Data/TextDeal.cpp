/*
 * Loads a file of grouped texts and finds them by group number and index. The texts lie in one
 * flat vector in file order, a group records where its own begin, and m_places leads from a group
 * number to the group. Lookups go through Find.
 */
#include "Data/TextDeal.h"

#include "Data/FileHeader.h"

#include <algorithm>

namespace {

constexpr std::size_t MaxFileSize = 0xFFFFF;
// A number and a count of 4 bytes each, and the length byte of an empty text.
constexpr std::size_t SmallestEntry = 9;

} // namespace

bool TextDeal::LoadFile(const DataFolder& folder, std::string_view name) {
    auto fail = [&](int check) { return folder.FileLoadFail("TextDeal::LoadFile", check, name); };
    auto bytes = folder.Read(name);
    if (!bytes || bytes->size() > MaxFileSize) return fail(88);

    ByteReader in{*bytes};
    in.skip(FileHeader);
    auto entries = in.u32();
    // Checked before the reserve, so that a damaged count can't ask for a huge amount of memory.
    if (!in.fits(entries, SmallestEntry)) return fail(89);

    std::vector<std::string> texts;
    std::vector<Group> groups;
    texts.reserve(entries);
    for (std::uint64_t nextGroup = 0; texts.size() < entries;) {
        auto number = in.value<std::int32_t>();
        auto count = in.u32();
        // Only a group's first entry supplies its number and count. A group at entry 0 with count
        // 3 fills entries 0 to 3, so the next starts at 4.
        if (texts.size() == nextGroup) {
            // Limits the count to the entries that follow, so that Has can't accept an index past
            // m_texts. If the group at entry 8 of 10 claims 5 texts, it gets 1.
            auto behind = entries - texts.size() - 1;
            groups.push_back({number, static_cast<int>(std::min<std::size_t>(count, behind)), texts.size()});
            nextGroup += std::uint64_t{count} + 1;
        }
        auto text = folder.MaskedText(in, in.u8());
        texts.push_back(text == " " ? "" : std::move(text)); // files write an empty text as a blank
    }
    if (in.failed()) return fail(90);

    m_texts = std::move(texts);
    m_groups = std::move(groups);
    m_places.clear();
    // try_emplace keeps the first group when a number occurs twice.
    for (std::size_t i = 0; i < m_groups.size(); ++i) m_places.try_emplace(m_groups[i].number, i);
    return true;
}

bool TextDeal::Has(TextId text) const {
    auto* found = Find(text.group);
    // Index 0 is the group's name, so a count of 3 allows 0 to 3.
    return found && text.index >= 0 && text.index <= found->count;
}

const std::string& TextDeal::GetGameText(int group, int index) const {
    static const std::string missing = "string error";
    if (!Has({group, index})) return missing;
    // Has already found the group, so Find can't return null here.
    return m_texts[Find(group)->first + static_cast<std::size_t>(index)];
}

int TextDeal::GetGameTextCount(int group) const {
    auto* found = Find(group);
    return found ? found->count : 0;
}

const TextDeal::Group* TextDeal::Find(int group) const {
    auto place = m_places.find(group);
    return place == m_places.end() ? nullptr : &m_groups[place->second];
}
