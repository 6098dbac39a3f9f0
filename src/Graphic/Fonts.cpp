/*
 * Turns characters into dots of ink, one set for the character and one for its outline, and keeps
 * them for each font slot. GetGlyph rasterises a character only when its slot doesn't have it yet:
 * Rasterise asks the fonts in turn and underlines the result where wanted, and Halo derives the
 * outline from that. The options decide on fonts and sizes, and are read from and written to one
 * section of an INI file.
 */
#include "Graphic/Fonts.h"

#include "Graphic/FontPackages.h"
#include "Support/At.h"
#include "Support/Format.h"
#include "Support/TextCode.h"

#include <algorithm>

namespace {

constexpr bool IsLatin(char32_t c) { return c < 0x80; }
// Hangul syllables, and the block of single Korean letters.
constexpr bool IsKorean(char32_t c) { return (c >= 0xAC00 && c < 0xD7A4) || (c >= 0x3130 && c < 0x3190); }
constexpr bool IsAny(char32_t) { return true; }

// No single font is sharp at every size. Each character is taken from the first font that has it.
struct Source {
    const char* family;
    const char* package;
    Strokes strokes;
    // The font is asked only for characters that this accepts.
    bool (*characters)(char32_t);
    // Heights of the cell in pixels, both included.
    int smallest, largest;
};
// clang-format off
constexpr std::array Sources{
    Source{"Terminus",                "fonts-terminus-otb",   Strokes::Drawn,  IsLatin,  12, 16},
    Source{"D2Coding",                "fonts-naver-d2coding", Strokes::Crisp,  IsKorean, 12, 16},
    Source{"WenQuanYi Zen Hei Sharp", "fonts-wqy-zenhei",     Strokes::Drawn,  IsAny,    12, 16},
    Source{"WenQuanYi Zen Hei Mono",  "fonts-wqy-zenhei",     Strokes::Smooth, IsAny,     1, 99},
};
// clang-format on

constexpr std::string_view Section = "FONT";
// In the order of FaceType, because loading goes by index and saving by type.
constexpr std::array FaceKeys{"FontType_Default", "FontType_Big", "FontType_A", "FontType_B", "FontType_C"};

// Names the slot beside its key, so the order of the list doesn't matter.
struct SizeKey {
    const char* key;
    FontSlot slot;
};
constexpr std::array SizeKeys{
    SizeKey{"Size_9", FontSlot::Small9},    SizeKey{"Size_10", FontSlot::Small10},
    SizeKey{"Size_12", FontSlot::Standard}, SizeKey{"Size_12U", FontSlot::Underlined},
    SizeKey{"Size_14", FontSlot::Large14},  SizeKey{"Size_24", FontSlot::Large24},
    SizeKey{"Size_Big", FontSlot::Title},   SizeKey{"Size_Big_Half", FontSlot::BigHalf},
};

// Depends on the order of FontSlot: BigHalf and whatever follows it are bold.
constexpr bool IsBold(FontSlot slot) { return slot >= FontSlot::BigHalf; }

// Takes a position in the cell, not in the picture. Everything outside the picture counts as
// uncovered, so Halo and Underlined can ask beyond its edges.
std::uint8_t CoverageAt(const GlyphPicture& picture, Point p) {
    p = p - picture.at;
    bool inside = p.x >= 0 && p.x < picture.size.width && p.y >= 0 && p.y < picture.size.height;
    return inside ? picture.coverage[static_cast<std::size_t>(p.y) * picture.size.width + p.x] : 0;
}

// Calls the function for each pixel of the area, row by row.
template <typename Function>
GlyphPicture MakePicture(Rect area, Function coverageAt) {
    GlyphPicture picture{area.origin(), area.size(), {}};
    for (int y = area.top; y < area.bottom; ++y)
        for (int x = area.left; x < area.right; ++x) picture.coverage.push_back(coverageAt(Point{x, y}));
    return picture;
}

Rect Bounds(const GlyphPicture& picture) { return Rect::at(picture.at, picture.size); }

// The character's outline: everything covered by drawing it at the eight positions around it.
GlyphPicture Halo(const GlyphPicture& core) {
    // Without this a blank would get a picture of 2 by 2 empty pixels.
    if (core.size.empty()) return {};
    auto bounds = Bounds(core);
    return MakePicture({bounds.left - 1, bounds.top - 1, bounds.right + 1, bounds.bottom + 1}, [&](Point p) {
        if (CoverageAt(core, p) == 255) return std::uint8_t{0}; // the character itself will cover this pixel
        // The share still uncovered, which each neighbour reduces. Two neighbours of 128 leave 127
        // and then 63, so the outline gets 192.
        int free = 255;
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx)
                if (dx != 0 || dy != 0) free = free * (255 - CoverageAt(core, p + Point{dx, dy})) / 255;
        return static_cast<std::uint8_t>(255 - free);
    });
}

GlyphPicture Underlined(const GlyphPicture& core, Size cell) {
    auto bounds = Bounds(core);
    // Covers both the picture and the cell, so a blank gets its full line and parts that stick out
    // of the cell are kept.
    Rect area{std::min(bounds.left, 0), std::min(bounds.top, cell.height - 1),
              std::max(bounds.right, cell.width), std::max(bounds.bottom, cell.height)};
    return MakePicture(area, [&](Point p) {
        bool line = p.y == cell.height - 1 && p.x >= 0 && p.x < cell.width;
        return line ? std::uint8_t{255} : CoverageAt(core, p);
    });
}

// Shown for a character that no font has.
GlyphPicture HollowBox(Size cell) {
    // Leaves a margin so that neighbouring boxes don't touch: in a cell of 12 by 12 the box is 10
    // wide and 9 high.
    Rect box{1, 1, cell.width - 1, cell.height - 2};
    return MakePicture(box, [&](Point p) {
        bool edge = p.x == box.left || p.x == box.right - 1 || p.y == box.top || p.y == box.bottom - 1;
        return static_cast<std::uint8_t>(edge ? 255 : 0);
    });
}

Ink ToInk(const GlyphPicture& picture) {
    Ink ink{Bounds(picture), {}};
    // Moves on at every pixel, even an uncovered one that gives no dot, to keep in step with the
    // two loops.
    auto coverage = picture.coverage.begin();
    for (int y = ink.bounds.top; y < ink.bounds.bottom; ++y)
        for (int x = ink.bounds.left; x < ink.bounds.right; ++x)
            if (auto c = *coverage++)
                ink.dots.push_back({static_cast<std::int16_t>(x), static_cast<std::int16_t>(y), c});
    return ink;
}

// Packs the bytes into one number: B0 A1 becomes 0xB0A1. There is room for four bytes.
std::uint32_t Key(std::string_view character) {
    std::uint32_t key = 0;
    for (char byte : character) key = key << 8 | static_cast<std::uint8_t>(byte);
    return key;
}

} // namespace

// The defaults in FontOptions serve as fallbacks for keys that the file lacks.
FontOptions LoadFontOptions(const IniFile& file) {
    FontOptions options;
    for (std::size_t i = 0; i < FaceKeys.size(); ++i)
        options.faces[i] = file.Get(Section, FaceKeys[i], options.faces[i]);
    for (auto [key, slot] : SizeKeys) {
        auto& size = At(options.sizes, slot);
        size = static_cast<int>(file.GetNumber(Section, key, size));
    }
    return options;
}

void SaveFontOptions(const FontOptions& options, IniFile& file) {
    // The other fonts are the player's own choice and don't change.
    for (auto type : {FaceType::Default, FaceType::Big})
        file.Set(Section, At(FaceKeys, type), At(options.faces, type));
    for (auto [key, slot] : SizeKeys) file.Set(Section, key, At(options.sizes, slot));
}

FaceType FaceByLetter(std::string_view letter) {
    if (letter == "A" || letter == "a") return FaceType::A;
    if (letter == "B" || letter == "b") return FaceType::B;
    if (letter == "C" || letter == "c") return FaceType::C;
    return FaceType::Default;
}

std::string MissingFontPackages() {
    const InstalledFonts installed;
    // Only the last name is compared, so sources that share a package must stay next to each other
    // in the list.
    std::vector<std::string> missing;
    for (auto& source : Sources)
        if (!installed.Find(source.family) && (missing.empty() || missing.back() != source.package))
            missing.emplace_back(source.package);
    return JoinStrings(missing, " ");
}

CFontMng::CFontMng(const FontOptions& options, const std::string& usualFace)
    : m_usual{m_installed.Find(usualFace)} {
    // Keeps an empty entry for a font that isn't installed, because FromFaces uses the same index
    // for both lists.
    for (auto& source : Sources) m_packaged.push_back(m_installed.Find(source.family));
    SetOptions(options);
}

// The options must be stored before SetFace, which reads them. The title's font is found here, as
// SetFace leaves it alone.
void CFontMng::SetOptions(const FontOptions& options) {
    m_options = options;
    m_title = m_installed.Find(At(m_options.faces, FaceType::Big));
    SetFace(FaceType::Default);
}

void CFontMng::SetFace(FaceType type) {
    m_face = m_installed.Find(At(m_options.faces, type));
    // Glyphs of the old face or size would otherwise still be shown. References from GetGlyph end
    // here.
    for (auto& glyphs : m_glyphs) glyphs.clear();
}

int CFontMng::Height(FontSlot slot) const {
    int size = At(m_options.sizes, slot);
    // A size of 0 or less becomes 12, and 150 becomes 99.
    return size > 0 ? std::min(size, 99) : 12;
}

Size CFontMng::Cell(std::string_view character, FontSlot slot) const {
    int height = Height(slot);
    // A character of one byte is half as wide as a longer one: at height 9 they take 5 and 10
    // pixels.
    return {(height + 1) / 2 * (character.size() > 1 ? 2 : 1), height};
}

int CFontMng::Width(std::string_view text, FontSlot slot) const {
    // Counts half cells, in agreement with Cell: at height 12 one short and one long character
    // make 3 halves, or 18 pixels.
    int halves = 0;
    for (std::size_t at = 0, length = 0; at < text.size(); at += length) {
        length = CharacterLength(text, at);
        halves += length > 1 ? 2 : 1;
    }
    return halves * ((Height(slot) + 1) / 2);
}

const Glyph& CFontMng::GetGlyph(std::string_view character, FontSlot slot) {
    // Adds an empty glyph if the key is new, so that one search serves for both finding and
    // filling it.
    auto [place, isNew] = At(m_glyphs, slot).try_emplace(Key(character));
    if (isNew) {
        auto picture = Rasterise(character, slot);
        place->second = {ToInk(picture), ToInk(Halo(picture))};
    }
    return place->second;
}

GlyphPicture CFontMng::Rasterise(std::string_view character, FontSlot slot) const {
    // The text must not be empty, and only its first character counts.
    auto code = StringToWString(character).front();
    auto cell = Cell(character, slot);
    // Blanks and control characters get no ink and ask no font, but can still be underlined.
    auto picture = code <= U' ' ? GlyphPicture{} : FromFaces(code, cell, slot).value_or(HollowBox(cell));
    return slot == FontSlot::Underlined ? Underlined(picture, cell) : picture;
}

std::optional<GlyphPicture> CFontMng::FromFaces(char32_t code, Size cell, FontSlot slot) const {
    bool bold = IsBold(slot);
    // The chosen font comes first, then the usual one; either may be missing.
    for (auto* face : {slot == FontSlot::Title ? m_title.get() : m_face.get(), m_usual.get()})
        if (face)
            if (auto picture = face->Rasterise(code, cell, Strokes::Smooth, bold)) return picture;

    for (std::size_t i = 0; i < Sources.size(); ++i) {
        auto& [family, package, strokes, characters, smallest, largest] = Sources[i];
        // With all sources installed, a Korean character of height 14 is first sought in the
        // second one, but at height 24 only in the last.
        if (!m_packaged[i] || !characters(code) || cell.height < smallest || cell.height > largest) continue;
        if (auto picture = m_packaged[i]->Rasterise(code, cell, strokes, bold)) return picture;
    }
    auto other = m_installed.Find(Sprintf(":charset=%x", code)); // any installed font that has the character
    // Having no picture here makes Rasterise draw the hollow box.
    return other ? other->Rasterise(code, cell, Strokes::Smooth, bold) : std::nullopt;
}
