#pragma once
// The eight fonts of the game, each a face in one size. Texts stand in cells: a character of one byte is half
// as wide as its font is high (odd sizes rounded up), any other twice that, whatever the face would like.
// Characters are rasterised once and kept.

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

// The numbers are those of the options file and of the data.
enum class FontSlot { Small9, Small10, Standard, Underlined, Large14, BigHalf, Title, Large24 };
inline constexpr std::size_t FontSlots = 8;

// Faces that the player may name. A, B and C are there to be switched to while playing.
enum class FaceType { Default, Big, A, B, C };

struct FontOptions {
    std::array<std::string, 5> faces{"Simhei", "Simhei", "Simhei", "Simhei", "Simhei"};
    std::array<int, FontSlots> sizes{9, 10, 12, 12, 14, 18, 18, 24};
};

// Section "FONT" of the options file.
FontOptions LoadFontOptions(const IniFile& file);
void SaveFontOptions(const FontOptions& options, IniFile& file);

// The face that a chat command's argument names: "A", "b" ...
FaceType FaceByLetter(std::string_view letter);

// The pixels that a character covers, and how much of each (255 is all of it). There are few of them: drawing
// is three times as fast as with a whole picture.
struct Ink {
    struct Dot {
        std::int16_t x;
        std::int16_t y;
        std::uint8_t coverage;
    };
    Rect bounds;
    std::vector<Dot> dots;
};

// A character as it is drawn: itself, and the eight places around it for outlined texts.
struct Glyph {
    Ink core;
    Ink halo;
};

class CFontMng {
public:
    // The usual face, a family or a font file, stands in for faces that aren't installed; without it several
    // packaged ones do.
    explicit CFontMng(const FontOptions& options = {}, const std::string& usualFace = {});

    const FontOptions& options() const { return m_options; }
    void SetOptions(const FontOptions& options);
    void SetFace(FaceType type); // for every font but the titles

    int Height(FontSlot slot) const;
    // The cell of a character, given as its bytes.
    Size Cell(std::string_view character, FontSlot slot) const;
    int Width(std::string_view text, FontSlot slot) const; // codes count like any other character

    const Glyph& GetGlyph(std::string_view character, FontSlot slot);

private:
    GlyphPicture Rasterise(std::string_view character, FontSlot slot) const;
    std::optional<GlyphPicture> FromFaces(char32_t code, Size cell, FontSlot slot) const;

    InstalledFonts m_installed;
    FontOptions m_options;
    std::unique_ptr<FontFace> m_face; // the player's own, where they are installed
    std::unique_ptr<FontFace> m_title;
    std::unique_ptr<FontFace> m_usual;
    std::vector<std::unique_ptr<FontFace>> m_packaged;
    std::array<std::unordered_map<std::uint32_t, Glyph>, FontSlots> m_glyphs; // by the character's bytes
};
