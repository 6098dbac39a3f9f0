#pragma once
// The machine's fonts, which turn characters into pictures. Nobody else knows the font libraries.
//
//     InstalledFonts fonts;
//     auto face = fonts.Find("WenQuanYi Zen Hei Mono");
//     auto glyph = face->Rasterise(U'龙', {12, 12}, {});

#include "Platform/Geometry.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// How much of each pixel a character covers, 0 to 255, and where it lies in the character's cell.
struct GlyphPicture {
    Point at;
    Size size;
    std::vector<std::uint8_t> coverage;
};

enum class Strokes {
    Smooth, // soft edges; right for large characters
    Crisp,  // whole pixels, from the outline: right for the few faces that are made for it
    Drawn,  // whole pixels, drawn by hand for just this height; a face has them in a few heights or none
};

class FontFace {
public:
    ~FontFace();

    // The character in the middle of a cell, made narrower when it is too wide for it. Nothing when the face
    // lacks the character, or has no fitting one drawn by hand.
    std::optional<GlyphPicture> Rasterise(char32_t character, Size cell, Strokes strokes, bool bold = false);

private:
    friend class InstalledFonts;
    struct Library;
    explicit FontFace(std::unique_ptr<Library> library);
    bool SetHeight(int height, Strokes strokes);

    std::unique_ptr<Library> m_library;
};

class InstalledFonts {
public:
    InstalledFonts();
    ~InstalledFonts();

    // By the family's name in any letter case, or by the path of its file. Null when there is no such font.
    std::unique_ptr<FontFace> Find(const std::string& family) const;

private:
    struct Config;
    std::unique_ptr<Config> m_config;
};
