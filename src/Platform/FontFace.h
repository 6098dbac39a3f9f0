#pragma once
// The installed fonts, which turn characters into pictures. Only this file's code uses the font libraries.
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

// How much of each pixel the character covers (0 to 255), and where the picture lies in the character's cell.
struct GlyphPicture {
    Point at;
    Size size;
    std::vector<std::uint8_t> coverage;
};

enum class Strokes {
    Smooth, // soft edges; best for large characters
    Crisp,  // whole pixels, made from the outline; only for the few fonts that are designed for it
    Drawn,  // whole pixels, drawn by hand for exactly this height; a font has them for a few heights or none
};

class FontFace {
public:
    ~FontFace();

    // The character, centred in a cell and made narrower when it is too wide. Nothing when the font lacks the
    // character, or lacks a hand-drawn one of this height.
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

    // By its family's name, its file's path, or what it must have (":charset=9f99"). Null when there is none.
    std::unique_ptr<FontFace> Find(const std::string& family) const;

private:
    struct Config;
    std::unique_ptr<Config> m_config;
};
