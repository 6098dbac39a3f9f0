/*
 * Builds a 32-bit Windows library in memory whose only section holds string resources. The
 * resource folders and the texts grow in two separate writers, because the folders need the
 * position of each text, and are joined behind the headers.
 */
#include "TestWorld/TextLibrary.h"

ByteWriter TextLibrary(const std::map<int, std::u16string>& said) {
    constexpr std::uint32_t address = 0x1000, offset = 0x200, folder = 0x8000'0000;
    // There must be at least one text, and no negative number. Texts are stored in bundles of 16
    // whose names start at 1: number 17 is the second text of bundle 2.
    const int last = said.rbegin()->first / 16;
    const auto bundles = static_cast<std::uint32_t>(last + 1);
    const std::uint32_t folders = 16 + 8 + 16 + 8 * bundles + 24 * bundles, entries = folders + 16 * bundles;
    ByteWriter resources, texts;
    const auto begin = [&resources](std::uint32_t count) { resources.zeros(14).u16(count); };
    begin(1);
    resources.u32(6).u32(folder | 24);
    begin(bundles);
    for (std::uint32_t i = 0; i < bundles; ++i)
        resources.u32(i + 1).u32(folder | (40 + 8 * bundles + 24 * i));
    for (std::uint32_t i = 0; i < bundles; ++i) {
        begin(1);
        resources.u32(2052).u32(folders + 16 * i);
    }
    for (std::uint32_t i = 0; i < bundles; ++i) {
        const auto from = texts.data().size();
        // All 16 places are written, a missing text as length 0, because a reader counts its way
        // through the bundle.
        for (int number = static_cast<int>(i) * 16; number < static_cast<int>(i + 1) * 16; ++number) {
            const auto word = said.find(number);
            texts.u16(word == said.end() ? 0 : word->second.size());
            if (word != said.end())
                for (const char16_t unit : word->second) texts.u16(unit);
        }
        resources.u32(address + entries + from).u32(texts.data().size() - from).zeros(8);
    }
    ByteWriter file;
    file.u16(0x5A4D).zeros(0x3A).u32(0x40).u32(0x4550);
    const auto size = resources.data().size() + texts.data().size();
    file.u16(0x14C).u16(1).zeros(12).u16(224).u16(0x2102); // one section
    file.u16(0x10B).zeros(94 + 2 * 8).u32(address).u32(size).zeros(13 * 8);
    file.text(".rsrc", 8).u32(size).u32(address).u32(size).u32(offset).zeros(16);
    file.zeros(offset - file.data().size());
    return file.bytes(resources.data()).bytes(texts.data());
}
