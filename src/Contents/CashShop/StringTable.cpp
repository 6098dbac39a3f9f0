/*
 * Finds the string tables in a library and collects their texts by number. Image reads the headers
 * and turns load addresses into places in the file. ReadStringTable then walks three levels of
 * folders, from the kind of resource over the bundle to the language, and ReadBundle takes out the
 * texts. Offsets and sizes are cut to the bytes at hand, so a damaged file yields fewer texts or
 * none.
 */
#include "CashShop/StringTable.h"

#include "Support/ByteReader.h"
#include "Support/TextCode.h"

#include <vector>

namespace {

constexpr std::uint32_t Strings = 6; // the kind of resource
constexpr std::uint32_t IsFolder = 0x8000'0000;
constexpr int InBundle = 16; // texts in each bundle
constexpr std::size_t MostEntries = 4096;

using Library = std::span<const std::byte>;

// An offset past the end becomes the end, because subspan is undefined for a larger one.
ByteReader From(Library library, std::uint64_t offset) {
    return ByteReader{library.subspan(std::min<std::uint64_t>(offset, library.size()))};
}

// A part of the file, and the address to which a system would load it.
struct Section {
    std::uint32_t address, size, offset;
};
class Image {
public:
    explicit Image(Library library) : m_library{library} {
        constexpr std::uint16_t mz = 0x5A4D, wide = 0x20B;
        constexpr std::uint32_t pe = 0x4550;
        if (From(library, 0).u16() != mz) return;
        const std::uint64_t header = From(library, 0x3C).u32();
        if (From(library, header).u32() != pe) return;
        const std::size_t sections = From(library, header + 6).u16();
        const std::size_t options = From(library, header + 20).u16();
        constexpr std::uint64_t optionsAt = 24, sectionSize = 40, resources = 2 * 8;
        const bool isWide = From(library, header + optionsAt).u16() == wide;
        // The resources are the third entry of the directory table and entries have 8 bytes, hence
        // 2 * 8. The table begins 96 bytes into the options, or 112 in the wide format.
        m_resources = From(library, header + optionsAt + (isWide ? 112 : 96) + resources).u32();
        for (std::size_t i = 0; i < sections; ++i) {
            ByteReader in = From(library, header + optionsAt + options + i * sectionSize + 12);
            const auto address = in.u32(), size = in.u32(), offset = in.u32();
            m_sections.push_back({address, size, offset});
        }
    }

    std::uint32_t resources() const { return m_resources; } // address of the resources; 0: there are none
    // A byte has the same distance from the section's start in memory and in the file: with
    // address 0x3000 and offset 0x1200, 0x3010 lies at 0x1210. The result runs on to the end of
    // the file, so a caller that knows a size must apply it.
    Library At(std::uint64_t address) const {
        for (const auto& [from, size, offset] : m_sections)
            if (from <= address && address < std::uint64_t{from} + size && offset < m_library.size())
                return m_library.subspan(offset).subspan(
                    std::min<std::size_t>(address - from, m_library.size() - offset));
        return {};
    }

private:
    Library m_library;
    std::uint32_t m_resources = 0;
    std::vector<Section> m_sections;
};

struct Entry {
    std::uint32_t number, offset;
};
// Offsets count from the start of the resources. Their top bit only marks a folder, so it is
// masked off. Twelve bytes of header precede the two counts.
std::vector<Entry> ReadFolder(Library resources, std::uint32_t offset) {
    ByteReader in = From(resources, std::uint64_t{offset & ~IsFolder} + 12);
    const auto named = in.u16(), numbered = in.u16();
    std::vector<Entry> entries;
    for (std::size_t i = 0; i < std::min<std::size_t>(named + numbered, MostEntries) && !in.failed(); ++i) {
        const auto number = in.u32(), at = in.u32();
        entries.push_back({number, at});
    }
    return entries;
}

// Empty texts aren't stored but still use up a number: for bundle 3 `first` is 32, and the text at
// i = 5 gets 37.
void ReadBundle(Library bundle, int first, std::map<int, std::string>& texts) {
    ByteReader in{bundle};
    for (int i = 0; i < InBundle && !in.failed(); ++i) {
        // A false length is cut before memory is reserved for it.
        std::u16string text(std::min<std::size_t>(in.u16(), bundle.size() / 2), u'\0');
        for (char16_t& unit : text) unit = in.u16();
        if (!text.empty() && !in.failed()) texts[first + i] = FromUtf8(Utf16ToUtf8(text));
    }
}

} // namespace

std::map<int, std::string> ReadStringTable(std::span<const std::byte> library) {
    std::map<int, std::string> texts;
    const Image image{library};
    const Library resources = image.resources() == 0 ? Library{} : image.At(image.resources());
    if (resources.empty()) return texts;
    for (const Entry& kind : ReadFolder(resources, 0)) {
        if (kind.number != Strings || (kind.offset & IsFolder) == 0) continue;
        for (const Entry& bundle : ReadFolder(resources, kind.offset)) {
            constexpr std::uint32_t last = 4096; // numbers have 16 bits
            // Bundles count from 1, and the last one covers (4096 - 1) * 16 = 65520 to 65535.
            if ((bundle.offset & IsFolder) == 0 || bundle.number == 0 || bundle.number > last) continue;
            const auto languages = ReadFolder(resources, bundle.offset);
            if (languages.empty() || (languages.front().offset & IsFolder) != 0) continue;
            // The first language is taken. Its entry holds a load address rather than an offset
            // within the resources, so it goes through image.At.
            ByteReader data = From(resources, languages.front().offset);
            const auto address = data.u32(), size = data.u32();
            const Library content = image.At(address);
            ReadBundle(content.first(std::min<std::size_t>(size, content.size())),
                       static_cast<int>(bundle.number - 1) * InBundle, texts);
        }
    }
    return texts;
}
