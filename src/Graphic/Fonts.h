#pragma once
// The eight fonts of the game. Texts are laid out in cells: a character of one byte is half as wide as the
// font is high (rounded up), and any other character twice that, whatever the font file says. Each character
// is drawn once and then kept.

#include "Platform/FontFace.h"
#include "Platform/Geometry.h"
#include "Support/IniFile.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The options file and the game's data use these values.
enum class FontSlot { Small9, Small10, Standard, Underlined, Large14, BigHalf, Title, Large24 };
inline constexpr std::size_t FontSlots = 8;

// Fonts that the player can set in the options file. A, B and C can be chosen while playing.
enum class FaceType { Default, Big, A, B, C };

struct FontOptions {
    std::array<std::string, 5> faces{"Simhei", "Simhei", "Simhei", "Simhei", "Simhei"};
    std::array<int, FontSlots> sizes{9, 10, 12, 12, 14, 18, 18, 24};
};

// Reads the section "FONT" of the options file.
FontOptions LoadFontOptions(const IniFile& file);
void SaveFontOptions(const FontOptions& options, IniFile& file);

// The font for a chat command's argument: "A", "b" ...
FaceType FaceByLetter(std::string_view letter);

// The pixels that a character covers, and how strongly (255 is fully). As there are few of them, this is
// three times as fast as drawing a whole picture.
struct Ink {
    struct Dot {
        std::int16_t x;
        std::int16_t y;
        std::uint8_t coverage;
    };
    Rect bounds;
    std::vector<Dot> dots;
};

// A character as it is drawn. `halo` is its outline: the character drawn at the eight positions around it.
struct Glyph {
    Ink core;
    Ink halo;
};

class CFontMng {
public:
    // `usualFace`, a font family or file, replaces fonts that aren't installed. Without it common fonts
    // do.
    explicit CFontMng(const FontOptions& options = {}, const std::string& usualFace = {});

    const FontOptions& options() const { return m_options; }
    void SetOptions(const FontOptions& options);
    void SetFace(FaceType type); // for all fonts except the titles

    int Height(FontSlot slot) const;
    // The size of a character's cell; the character is given as its bytes.
    Size Cell(std::string_view character, FontSlot slot) const;
    int Width(std::string_view text, FontSlot slot) const; // colour codes count as characters

    const Glyph& GetGlyph(std::string_view character, FontSlot slot);

private:
    GlyphPicture Rasterise(std::string_view character, FontSlot slot) const;
    std::optional<GlyphPicture> FromFaces(char32_t code, Size cell, FontSlot slot) const;

    InstalledFonts m_installed;
    FontOptions m_options;
    std::unique_ptr<FontFace> m_face; // the fonts from the options file, if they are installed
    std::unique_ptr<FontFace> m_title;
    std::unique_ptr<FontFace> m_usual;
    std::vector<std::unique_ptr<FontFace>> m_packaged;
    std::array<std::unordered_map<std::uint32_t, Glyph>, FontSlots> m_glyphs; // by the bytes of the character
};
