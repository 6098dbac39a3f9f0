/*
 * Looks up the codes in one table and applies them. TextWalk cuts a text into pieces with at most
 * one code in front of each, and TextLook turns such a code into a colour or an outline. Both need
 * the same Codes, because a character can mean different things in different places. The other
 * functions use the same walk and table to remove or find codes, or put codes into numbers.
 */
#include "Graphic/TextCodes.h"

#include "Support/Format.h"

#include <algorithm>
#include <array>

namespace {

enum class Does { Colour, Outline, Thicken, Plain, Nothing };

struct Code {
    char character;
    // The position counts, not the letter: the first column belongs to Codes::Line, the last to
    // Codes::Stripped, and a blank means unknown. A character can have two rows if their columns
    // don't overlap, like 'H' and 'L'.
    std::string_view knownTo; // for which Codes it works: L Line, C Clipped, M Multiline, S Stripped
    Does does;
    Colour colour = {};
};

// clang-format off
constexpr std::array Table{
    Code{'0', "LCMS", Does::Colour,  Bgr(0xFFFFFF)},
    Code{'1', "LCMS", Does::Colour,  Bgr(0xFFFF00)},
    Code{'2', "LCMS", Does::Colour,  Bgr(0xC0C0C0)},
    Code{'3', "LCMS", Does::Colour,  Bgr(0xFFFFBF)},
    Code{'4', "LCMS", Does::Colour,  Bgr(0xDFDFFF)},
    Code{'5', "LCMS", Does::Colour,  Bgr(0x0000FF)},
    Code{'6', "LCMS", Does::Colour,  Bgr(0x00FF00)},
    Code{'7', "LCMS", Does::Colour,  Bgr(0xFF0000)},
    Code{'8', "LCMS", Does::Colour,  Bgr(0x00FFFF)},
    Code{'9', "LCMS", Does::Colour,  Bgr(0x000000)},
    Code{'A', "LCMS", Does::Colour,  Bgr(0xFF7FFF)},
    Code{'B', "LCMS", Does::Colour,  Bgr(0x0080FF)},
    Code{'C', "LCMS", Does::Colour,  Bgr(0x64C8FF)},
    Code{'D', "LCMS", Does::Colour,  Bgr(0x8080FF)},
    Code{'E', "LCMS", Does::Colour,  Bgr(0xFF8080)},
    Code{'H', "LC S", Does::Colour,  Bgr(0x4682B4)},
    Code{'H', "  M ", Does::Colour,  Bgr(0x5AB4E6)},
    Code{'I', "L   ", Does::Colour,  Bgr(0x94EEF6)},
    Code{'J', "L   ", Does::Colour,  Bgr(0x4BE56C)},
    Code{'K', "L  S", Does::Colour,  Bgr(0x3EFDFF)},
    Code{'L', "L  S", Does::Colour,  Bgr(0x0066FF)},
    Code{'M', "LCMS", Does::Colour,  Bgr(0xDFFFFF)},
    Code{'O', "L  S", Does::Colour,  Bgr(0x496D9D)},

    Code{'F', "LCMS", Does::Outline, Bgr(0x000000)},
    Code{'P', "LCMS", Does::Outline, Bgr(0xFFFFFF)},
    Code{'R', "L  S", Does::Outline, Bgr(0x00FFFF)},
    Code{'N', "L  S", Does::Thicken},
    Code{'G', "LCMS", Does::Plain},

    // Links.
    Code{'Y', "LCMS", Does::Nothing},
    Code{'y', "LCMS", Does::Nothing},
    Code{'U', "  M ", Does::Nothing},
    Code{'u', "  M ", Does::Nothing},
    Code{'L', "  M ", Does::Nothing},
};
// clang-format on

const Code* Find(char character, Codes codes) {
    if (codes == Codes::None) return nullptr;
    // The columns stand in the order of the enum, after None. None has no column: without the
    // return above, 0 - 1 would wrap round to a huge index.
    auto column = static_cast<std::size_t>(codes) - 1;
    auto code = std::find_if(Table.begin(), Table.end(), [&](const Code& c) {
        return c.character == character && c.knownTo[column] != ' ';
    });
    return code != Table.end() ? &*code : nullptr;
}

} // namespace

// Each piece that is returned uses up at least one character, so a loop over Next comes to an end.
std::optional<TextPiece> TextWalk::Next() {
    TextPiece piece;
    std::size_t begin = 0;
    if (m_codes != Codes::None && m_rest.starts_with('$')) {
        // For Line a run of "$" counts as one: "$$5Hi" gives the code 5 and "Hi". Otherwise only
        // the first is skipped, and the same text gives "$5Hi" without a code.
        begin = m_codes == Codes::Line ? m_rest.find_first_not_of('$') : 1;
        if (begin < m_rest.size() && Find(m_rest[begin], m_codes)) piece.code = m_rest[begin++];
    }
    // A "$" with nothing behind it is dropped here. A code at the very end is still returned, with
    // an empty text.
    if (begin >= m_rest.size() && !piece.code) return {};

    // Without a code the piece begins with ordinary text, which can be a "$".
    auto end = m_codes == Codes::None ? m_rest.npos : m_rest.find('$', piece.code ? begin : begin + 1);
    // npos becomes the length, because remove_prefix must not go past the end.
    end = std::min(end, m_rest.size());
    piece.text = m_rest.substr(begin, end - begin);
    m_rest.remove_prefix(end);
    return piece;
}

// The 0 of a piece without a code is in no row, so it leaves the look as it is.
void TextLook::Apply(char character, Codes codes) {
    auto* code = Find(character, codes);
    if (!code) return;
    switch (code->does) {
    case Does::Colour:
        colour = code->colour;
        break;
    case Does::Outline: // the first outline stays until outlines are switched off
        if (!outlined) core = code->colour;
        outlined = true;
        break;
    case Does::Thicken:
        outlined = true;
        break;
    case Does::Plain:
        // The colour stays; only the outline ends.
        core.reset();
        outlined = false;
        break;
    case Does::Nothing:
        break;
    }
}

std::string strip_color_codes(std::string_view text) {
    std::string plain;
    for (TextWalk walk{text, Codes::Stripped}; auto piece = walk.Next();) plain += piece->text;
    return plain;
}

// Only the last code counts, of whatever kind: "$F$5x" gives "$5", without the outline.
std::string last_color_code(std::string_view text) {
    char last = 0;
    for (TextWalk walk{text, Codes::Stripped}; auto piece = walk.Next();)
        if (piece->code) last = piece->code;
    return last ? std::string{'$', last} : std::string{};
}

// Also true for outlines and for 'Y' and 'y', which the Stripped column knows.
bool is_color_code_char(char character) { return Find(character, Codes::Stripped) != nullptr; }

std::string color_digit_groups(std::string_view number) {
    constexpr std::string_view colours = "8615"; // counted from the right; the last one repeats
    // The number of commas is the index of the leftmost group's colour. "1,234,567" has two, so it
    // begins with "$1" and becomes "$11$0,$6234$0,$8567".
    auto group = static_cast<std::size_t>(std::count(number.begin(), number.end(), ','));
    std::string coloured;
    auto begin = [&] { coloured += {'$', colours[std::min(group, colours.size() - 1)]}; };
    begin();
    for (char c : number) {
        coloured += c == ',' ? std::string{"$0,"} : std::string{c};
        if (c != ',') continue;
        --group;
        begin();
    }
    return coloured;
}

std::string Money(std::uint64_t amount) { return color_digit_groups(format_comma_u64(amount)); }
