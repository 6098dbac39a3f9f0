/*
 * Reads the effect pictures from ten files into groups and finds the pictures for an effect's
 * number. Two loaders handle the two formats, and create_effect picks one for each file and stores
 * the result under the file's position in the list. Find then translates a number into a group and
 * an index, first by a table of exceptions, then by its thousands. Every lookup ends in At, which
 * checks both values, so an unknown number gives null.
 */
#include "World/Effects/EffectFiles.h"

#include "Data/FileHeader.h"
#include "Data/NeededFiles.h"
#include "Data/PictureReader.h"
#include "Support/At.h"
#include "World/Effects/EffectNumbers.h"

#include <algorithm>

std::optional<EffectGroup> load_effect(const ImageSource& source, std::string_view name) {
    const auto bytes = source.folder.Read(name);
    if (!bytes) return source.folder.FileLoadFail("load_effect", 1, name), std::nullopt;
    ByteReader in{*bytes};
    in.skip(18);
    PictureReader pictures{source.depth};
    EffectGroup group;
    // A damaged count can be far too high, so the loops also stop as soon as the reader fails. The
    // interval isn't in this format and keeps its default of 50.
    for (int left = in.u16(); left > 0 && !in.failed(); --left) {
        auto& effect = group.emplace_back();
        in.skip(1);
        for (int frames = in.u8(); frames > 0 && !in.failed(); --frames) {
            auto& frame = effect.frames.emplace_back();
            frame.attribute = in.u8();
            // Braces guarantee that the two reads happen from left to right. Arguments in
            // parentheses could be read in either order.
            frame.size = {in.u16(), in.u16()};
            frame.offset = {in.i16(), in.i16()};
            frame.kind = static_cast<ImageKind>(in.u8());
            const auto size = in.u32();
            if (frame.kind == ImageKind::Argb) pictures.Read(frame, in.upTo(size));
        }
    }
    CheckEnd(source.folder, "load_effect", name, in);
    // A group that was read only in part is dropped as a whole.
    return in.failed() ? std::nullopt : std::optional{std::move(group)};
}

std::optional<EffectGroup> load_effect2(const ImageSource& source, std::string_view name) {
    constexpr int signature = 0xFA;
    const auto bytes = source.folder.Read(name);
    if (!bytes || std::to_integer<int>(bytes->front()) != signature)
        return source.folder.FileLoadFail("load_effect2", bytes ? 2 : 1, name), std::nullopt;
    ByteReader in{*bytes};
    in.skip(FileHeader);
    PictureReader pictures{source.depth};
    EffectGroup group;
    for (int left = in.i32(); left > 0 && !in.failed(); --left) {
        auto& effect = group.emplace_back();
        effect.interval = in.u8();
        // The count is stored before the name, so it has to be read first, although the loop comes
        // later.
        int frames = in.u8();
        in.shortText(); // skip the name
        for (; frames > 0 && !in.failed(); --frames) {
            auto& frame = effect.frames.emplace_back();
            frame.kind = static_cast<ImageKind>(in.u8());
            frame.size = {in.u16(), in.u16()};
            // A unit is 4 bytes for Argb and 2 for the other kinds. In 32 bits, 0x40000000 units
            // of 4 bytes would wrap round to 0.
            const std::uint64_t units = in.u32();
            if (frame.kind == ImageKind::Argb)
                pictures.Read(frame, in.upTo(units * 4));
            else if (frame.kind == ImageKind::Block || frame.kind == ImageKind::Shadow ||
                     frame.kind == ImageKind::Blended)
                pictures.ReadFrame(frame, in.upTo(units * 2));
        }
    }
    CheckEnd(source.folder, "load_effect2", name, in);
    return in.failed() ? std::nullopt : std::optional{std::move(group)};
}

void EffectFiles::create_effect(const ImageSource& source) {
    struct File {
        std::string_view name;
        std::optional<EffectGroup> (*load)(const ImageSource&, std::string_view);
    };
    // The position in this list is the group's number, so BackEffect.dat must stay at 8 for
    // Overlays and emoticon.dat at 9 for Emoticons.
    constexpr std::array<File, Count> files = {{
        {"data\\ext\\effect.dat", load_effect},
        {"data\\ext\\martial_01.dat", load_effect},
        {"data\\ext\\martial_02.dat", load_effect2},
        {"data\\ext\\martial_03.dat", load_effect2},
        {"data\\ext\\martial_04.dat", load_effect2},
        {"data\\ext\\martial_05.dat", load_effect2},
        {"data\\ext\\martial_06.dat", load_effect2},
        {"data\\ext\\martial_07.dat", load_effect2},
        {"data\\ext\\BackEffect.dat", load_effect2},
        {"data\\ext\\emoticon.dat", load_effect2},
    }};
    for (std::size_t i = 0; i < Count; ++i)
        m_groups[i] = files[i].load(source, files[i].name).value_or(EffectGroup{});
}

const EffectRecord* EffectFiles::At(int group, int index) const {
    if (group < 0 || group >= Count || index < 0) return nullptr;
    const auto& effects = ::At(m_groups, group);
    const auto place = static_cast<std::size_t>(index);
    return place < effects.size() ? &effects[place] : nullptr;
}

// 3001 is effect 1 of group 3. A negative number leaves a negative rest, which At refuses.
const EffectRecord* EffectFiles::FindEffectGroup(int number) const {
    return At(number / 1000, number % 1000);
}

const EffectRecord* EffectFiles::Find(int effect) const {
    struct Elsewhere {
        int first, last, group, index;
    };
    constexpr Elsewhere places[] = {
        {1, 10, 1, 0},     {11, 49, 2, 0},     {107, 107, 5, 4},   {109, 109, 5, 5},   {221, 221, 5, 6},
        {222, 223, 5, 10}, {241, 241, 5, 9},   {243, 243, 5, 7},   {256, 258, 3, 0},   {430, 430, 5, 8},
        {431, 431, 5, 12}, {1000, 1999, 5, 0}, {2000, 2999, 5, 0}, {3000, 3999, 5, 0},
    };
    if (effect == EffectNumber::Firework && !At(3, 1))
        effect = EffectNumber::SmallFirework; // some files have only one of these pictures
    // Effect 223 is the second of its range and gives index 11 in group 5. A number in one of
    // these ranges gets no second try, so 1005, 2005 and 3005 all mean index 5 of group 5,
    // whatever groups 1 to 3 contain.
    for (const auto& place : places)
        if (effect >= place.first && effect <= place.last)
            return At(place.group, place.index + effect - place.first);
    if (const auto* found = FindEffectGroup(effect)) return found;
    // Two ranges of effects share the pictures of one file.
    constexpr int skills = 4, firstBlow = 50, firstStanding = 256;
    // Reached when the number's own group has no such effect. Then 54 and 260 both give index 4,
    // and a number below 50 gives a negative index and so null.
    return At(skills, effect - (effect < firstStanding ? firstBlow : firstStanding));
}
