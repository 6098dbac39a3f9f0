/*
 * Loads the areas of the zones from one binary file and finds them by zone and mark. Loading
 * replaces the earlier lists with one list for each zone, in file order, so lookups find nothing
 * before it has run.
 */
#include "Data/Tables/AreaTable.h"

#include <algorithm>

namespace {

constexpr std::string_view File = "data\\tile\\mapinfo.dat";
constexpr std::size_t HeaderSize = 37, AreaSize = 196, NameSize = 128, MusicSize = 64;

std::string ReadText(ByteReader& in, std::size_t width, std::size_t area, std::uint8_t mask) {
    const auto field = in.bytes(width);
    // The mask has to come off first: a masked text can hold a zero byte anywhere, and its real
    // end is hidden.
    auto text = UnmaskAreaText({reinterpret_cast<const char*>(field.data()), field.size()}, area, mask);
    text.resize(std::min(text.find('\0'), text.size()));
    return text;
}

} // namespace

bool AreaTable::LoadMaskInfo(const DataFolder& folder, std::size_t zones) {
    const auto fail = [&](int check) { return folder.FileLoadFail("LoadMaskInfo", check, File); };
    const auto bytes = folder.Read(File);
    if (!bytes) return fail(1);
    ByteReader in{*bytes};
    in.skip(HeaderSize);
    m_zones.assign(zones, {});
    for (auto& areas : m_zones) {
        const auto count = in.u32();
        if (!in.fits(count, AreaSize)) return fail(2);
        // Braces make the reads run from left to right, as the bytes lie in the file: 4 + 128 + 64
        // = 196, which is AreaSize.
        for (std::size_t i = 0; i < count; ++i)
            areas.push_back({in.u8(), in.u8(), in.u8(), in.u8() != 0,
                             ReadText(in, NameSize, i, folder.textMask()),
                             ReadText(in, MusicSize, i, folder.textMask())});
    }
    return (!in.failed() && in.atEnd()) || fail(3);
}

const AreaInfo* AreaTable::Find(std::size_t zone, std::uint8_t mark) const {
    if (zone >= m_zones.size()) return nullptr;
    const auto area = std::ranges::find(m_zones[zone], mark, &AreaInfo::mark);
    return area == m_zones[zone].end() ? nullptr : &*area;
}

std::string UnmaskAreaText(std::string text, std::size_t area, std::uint8_t mask) {
    // With mask 5 and area 2, the byte at index 3 is XORed with 10. The cast keeps the low 8 bits.
    for (std::size_t i = 0; i < text.size(); ++i) text[i] = static_cast<char>(text[i] ^ (mask + i + area));
    return text;
}
