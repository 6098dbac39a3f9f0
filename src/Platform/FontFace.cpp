/*
 * Finds font files with Fontconfig and turns their characters into coverage pictures with
 * FreeType. InstalledFonts::Find resolves a name to a path and an index, opens that face in a
 * FreeType library of its own and wraps both in a FontFace. Rasterise sets the size, then loads,
 * narrows, emboldens and renders in the face's one glyph slot, where each step builds on the one
 * before. So two calls on the same FontFace must not overlap.
 */
#include "Platform/FontFace.h"

#include <fontconfig/fontconfig.h>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_SYNTHESIS_H

#include <cstdlib>

namespace {

struct FontFile {
    std::string path;
    int index = 0; // index of the font in a file that holds several
};

// Finds the family's font of normal weight.
std::optional<FontFile> FindFile(FcConfig* config, const std::string& family) {
    auto* pattern = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.c_str(), nullptr);
    auto* wanted = FcObjectSetBuild(FC_FILE, FC_INDEX, FC_WEIGHT, FC_SLANT, nullptr);
    auto* found = FcFontList(config, pattern, wanted);

    std::optional<FontFile> best;
    int bestDistance = 0;
    for (int i = 0; found && i < found->nfont; ++i) {
        FcChar8* path = nullptr;
        // These stay as they are when the font doesn't state the property, so it then counts as
        // regular and upright.
        int index = 0, weight = FC_WEIGHT_REGULAR, slant = FC_SLANT_ROMAN;
        if (FcPatternGetString(found->fonts[i], FC_FILE, 0, &path) != FcResultMatch) continue;
        FcPatternGetInteger(found->fonts[i], FC_INDEX, 0, &index);
        FcPatternGetInteger(found->fonts[i], FC_WEIGHT, 0, &weight);
        FcPatternGetInteger(found->fonts[i], FC_SLANT, 0, &slant);
        // In Fontconfig's numbers regular is 80, bold 200, roman 0 and italic 100: a bold upright
        // font is 120 away, a regular italic one 100, so the italic wins. Equal distances keep the
        // first font found.
        int distance = std::abs(weight - FC_WEIGHT_REGULAR) + slant;
        if (best && distance >= bestDistance) continue;
        // Copies the path, which belongs to the found set and is freed with it below.
        best = {reinterpret_cast<const char*>(path), index};
        bestDistance = distance;
    }

    if (found) FcFontSetDestroy(found);
    FcObjectSetDestroy(wanted);
    FcPatternDestroy(pattern);
    return best;
}

// Finds the best font for a pattern such as ":charset=9f99": one without serifs that has this character.
std::optional<FontFile> FindMatch(FcConfig* config, const std::string& pattern) {
    auto name = "sans-serif" + pattern + ":scalable=true";
    auto* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(name.c_str()));
    if (!wanted) return {};
    FcConfigSubstitute(config, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result = FcResultNoMatch;
    // This gives the nearest font, even one that lacks the character; Rasterise then returns
    // nothing. Both substitutions above must come first.
    auto* found = FcFontMatch(config, wanted, &result);

    std::optional<FontFile> match;
    FcChar8* path = nullptr;
    int index = 0;
    if (found && FcPatternGetString(found, FC_FILE, 0, &path) == FcResultMatch) {
        FcPatternGetInteger(found, FC_INDEX, 0, &index);
        match = {reinterpret_cast<const char*>(path), index};
    }

    if (found) FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    return match;
}

std::vector<std::uint8_t> Coverage(const FT_Bitmap& bitmap) {
    std::vector<std::uint8_t> coverage;
    coverage.reserve(std::size_t{bitmap.width} * bitmap.rows);
    for (unsigned y = 0; y < bitmap.rows; ++y) {
        const auto* row = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
        for (unsigned x = 0; x < bitmap.width; ++x) {
            bool bits = bitmap.pixel_mode == FT_PIXEL_MODE_MONO;
            // A mono bitmap has one bit for each pixel, the highest first: x = 10 is in byte 1,
            // shifted right by 5. The bitmap's own mode decides, not the strokes asked for, since
            // a font can supply ready bitmaps.
            coverage.push_back(!bits ? row[x] : row[x / 8] >> (7 - x % 8) & 1 ? 255 : 0);
        }
    }
    return coverage;
}

// About nine tenths of the height lie above the baseline.
int Baseline(int height) { return (height * 86 + 50) / 100; }

// FreeType counts in 64ths of a pixel, and adding 32 rounds to the nearest: 800 is 12.5 pixels and
// gives 13.
constexpr int Pixels(FT_Pos v) { return static_cast<int>((v + 32) >> 6); }

} // namespace

struct FontFace::Library {
    FT_Library library = nullptr;
    FT_Face face = nullptr;

    Library() = default;
    Library(const Library&) = delete;
    Library& operator=(const Library&) = delete;
    // The face goes first, because FT_Done_FreeType also frees the library's faces. Either can be
    // null when Find gave up halfway.
    ~Library() {
        if (face) FT_Done_Face(face);
        if (library) FT_Done_FreeType(library);
    }
};

FontFace::FontFace(std::unique_ptr<Library> library) : m_library{std::move(library)} {}
FontFace::~FontFace() = default;

bool FontFace::SetHeight(int height, Strokes strokes) {
    auto* face = m_library->face;
    if (strokes != Strokes::Drawn) return FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(height)) == 0;
    for (int i = 0; i < face->num_fixed_sizes; ++i)
        if (Pixels(face->available_sizes[i].y_ppem) == height) return FT_Select_Size(face, i) == 0;
    return false;
}

std::optional<GlyphPicture> FontFace::Rasterise(char32_t character, Size cell, Strokes strokes, bool bold) {
    auto* face = m_library->face;
    auto index = FT_Get_Char_Index(face, character);
    // Glyph 0 stands for a character that the font lacks.
    if (index == 0 || !SetHeight(cell.height, strokes)) return {};

    int load = strokes == Strokes::Crisp ? FT_LOAD_TARGET_MONO : FT_LOAD_DEFAULT;
    if (FT_Load_Glyph(face, index, load)) return {};
    auto* slot = face->glyph;

    bool outline = slot->format == FT_GLYPH_FORMAT_OUTLINE;
    int advance = Pixels(slot->advance.x);
    // A letter may reach one column into the next cell, since its last column is mostly empty.
    if (strokes == Strokes::Drawn && (outline || static_cast<int>(slot->bitmap.width) > cell.width + 1))
        return {};
    // Squeezes the width only, in 16.16 fixed point: an advance of 15 in a cell of 12 gives a
    // factor of 0.8, while 0x10000 is 1 and keeps the height.
    if (outline && advance > cell.width) {
        FT_Matrix narrower{FT_DivFix(cell.width, advance), 0, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &narrower);
        advance = cell.width;
    }
    // Comes after the narrowing, so that the added thickness isn't squeezed as well.
    if (bold) {
        FT_GlyphSlot_Embolden(slot);
        ++advance;
    }
    if (FT_Render_Glyph(slot, strokes == Strokes::Crisp ? FT_RENDER_MODE_MONO : FT_RENDER_MODE_NORMAL))
        return {};

    const auto& bitmap = slot->bitmap;
    // Centres by the advance, not by the visible width. In a cell 12 high the baseline is at (1032
    // + 50) / 100 = 10, so a glyph whose top is 9 above it starts in row 1. Coverage copies the
    // pixels, since the next glyph loaded replaces the slot's bitmap.
    return GlyphPicture{
        .at = {(cell.width - advance) / 2 + slot->bitmap_left, Baseline(cell.height) - slot->bitmap_top},
        .size = {static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows)},
        .coverage = Coverage(bitmap),
    };
}

// Our own configuration: the library's shared one would never be freed.
struct InstalledFonts::Config {
    FcConfig* config = FcInitLoadConfigAndFonts();

    Config() = default;
    Config(const Config&) = delete;
    Config& operator=(const Config&) = delete;
    ~Config() {
        if (config) FcConfigDestroy(config);
    }
};

InstalledFonts::InstalledFonts() : m_config{std::make_unique<Config>()} {}
InstalledFonts::~InstalledFonts() = default;

std::unique_ptr<FontFace> InstalledFonts::Find(const std::string& family) const {
    if (family.empty()) return nullptr;
    auto file = family.starts_with(':')           ? FindMatch(m_config->config, family)
                : family.find('/') == family.npos ? FindFile(m_config->config, family)
                                                  : FontFile{family};
    auto library = std::make_unique<FontFace::Library>();
    // Each step runs only if the one before succeeded; on failure the destructor of Library closes
    // what was opened.
    if (!file || FT_Init_FreeType(&library->library) ||
        FT_New_Face(library->library, file->path.c_str(), file->index, &library->face))
        return nullptr;
    return std::unique_ptr<FontFace>{new FontFace{std::move(library)}};
}
