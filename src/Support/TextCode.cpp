/*
 * Converts between the game's code page (GB18030 plus a euro sign of one byte), UTF-8, UTF-16 and
 * UTF-32, and cuts, searches and splits code page texts without halving a character. Conversions
 * go character by character: a reader returns a char32_t and moves the position on, a writer
 * appends it to the result. Code page characters beyond ASCII need a table, which is built once,
 * at its first use. Unreadable input becomes U+FFFD, while a character without a code is left out
 * of code page text.
 */
#include "Support/TextCode.h"

#include <array>
#include <cstdint>
#include <iconv.h>
#include <stdexcept>

namespace {

constexpr char32_t Unknown = 0xFFFD;
constexpr char32_t Euro = 0x20AC; // one byte in code page 936, which GB18030 doesn't have

// `char` may be signed, and then 0x81 would compare as a negative number.
constexpr std::uint8_t Byte(char c) { return static_cast<std::uint8_t>(c); }
constexpr bool IsLead(char c) { return Byte(c) >= 0x81 && Byte(c) <= 0xFE; }
constexpr bool IsTrail(char c) { return Byte(c) >= 0x40 && Byte(c) <= 0xFE && Byte(c) != 0x7F; }
constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Codes of four bytes count up from 81 30 81 30. The first 39,420 of them fill the gaps that the two-byte
// codes leave below U+10000; those from 90 30 81 30 on are the characters above it, in order.
constexpr std::size_t LowFourByteCodes = 39420;
// Lead bytes 81 to 8F come before it: 15 * 12600 = 189000.
constexpr std::size_t FirstHighCode = 189000;

// The bytes are digits of a mixed base: 126 leads, 10, 126 and 10 values. 81 31 81 31 gives 1 *
// 1260 + 1 = 1261.
constexpr std::size_t FourByteIndex(const char* p) {
    return ((std::size_t{Byte(p[0])} - 0x81) * 10 + (Byte(p[1]) - 0x30)) * 1260 +
           (std::size_t{Byte(p[2])} - 0x81) * 10 + (Byte(p[3]) - 0x30);
}

// The inverse of FourByteIndex: 1261 gives 81 31 81 31 again.
constexpr std::array<char, 4> FourByteCode(std::size_t index) {
    return {static_cast<char>(0x81 + index / 12600), static_cast<char>(0x30 + index / 1260 % 10),
            static_cast<char>(0x81 + index / 10 % 126), static_cast<char>(0x30 + index % 10)};
}

// The system's converter is slow and stops at the first bad byte, so it is asked once for every code.
class CodeTable {
public:
    // Asks for the two-byte codes first, then for the low four-byte ones. The order matters, since
    // the second loop looks at `m_codes` to see which characters already have a short code. If
    // this throws, the next use of Codes() tries again.
    CodeTable() {
        auto converter = iconv_open("UTF-32LE", "GB18030");
        if (converter == iconv_t(-1)) throw std::runtime_error{"The system has no GB18030 text converter"};
        for (int lead = 0x81; lead <= 0xFE; ++lead) {
            for (int trail = 0x40; trail <= 0xFE; ++trail) {
                std::array code{static_cast<char>(lead), static_cast<char>(trail)};
                if (!IsTrail(code[1])) continue;
                auto character = Ask(converter, code);
                m_twoBytes[TwoByteIndex(code.data())] = character;
                if (character) m_codes[character] = static_cast<std::uint16_t>(lead << 8 | trail);
            }
        }
        for (std::size_t i = 0; i < LowFourByteCodes; ++i) {
            auto character = Ask(converter, FourByteCode(i));
            m_fourBytes[i] = character;
            // A character with both kinds of code keeps the short one. The index is stored plus 1,
            // so that 0 can mean "no code"; 39,420 still fits 16 bits.
            if (character && !m_codes[character])
                m_fourByteCodes[character] = static_cast<std::uint16_t>(i + 1);
        }
        iconv_close(converter);
    }

    // Reads the character at the given position and moves the position behind it.
    char32_t Next(std::string_view text, std::size_t& at) const {
        auto* p = text.data() + at;
        if (Byte(*p) < 0x80) {
            ++at;
            return static_cast<char32_t>(*p);
        }
        auto length = CharacterLength(text, at);
        at += length;
        if (length == 2) return OrUnknown(m_twoBytes[TwoByteIndex(p)]);
        if (length == 4) return FourBytes(p);
        // A byte that begins no complete character is passed alone, so reading resumes with the
        // very next byte.
        return *p == '\x80' ? Euro : Unknown;
    }

    // Appends the character's code, or nothing when it has none. For characters that aren't ASCII.
    void Append(std::string& out, char32_t character) const {
        // Tested first, so that the single byte wins over whatever code the table has for the euro
        // sign.
        if (character == Euro)
            out += '\x80';
        else if (auto code = TwoByteCode(character)) {
            out += static_cast<char>(code >> 8);
            out += static_cast<char>(code);
        } else if (character < 0x10000 && m_fourByteCodes[character])
            AppendFour(out, std::size_t{m_fourByteCodes[character]} - 1);
        else if (character >= 0x10000 && character < 0x110000)
            AppendFour(out, character - 0x10000 + FirstHighCode);
    }

    std::uint16_t TwoByteCode(char32_t character) const {
        return character < 0x10000 ? m_codes[character] : 0;
    }

private:
    // Indexes between the two ranges have no character. The upper range holds 0x100000 codes and
    // so ends exactly at U+10FFFF.
    char32_t FourBytes(const char* p) const {
        auto index = FourByteIndex(p);
        if (index < LowFourByteCodes) return OrUnknown(m_fourBytes[index]);
        if (index >= FirstHighCode && index < FirstHighCode + 0x100000)
            return static_cast<char32_t>(0x10000 + index - FirstHighCode);
        return Unknown;
    }

    // A lead byte has a row of 191 cells, for 0x40 to 0xFE: B0 A1 is at 47 * 191 + 97 = 9074. The
    // cell of 0x7F stays 0.
    static std::size_t TwoByteIndex(const char* p) {
        return (std::size_t{Byte(p[0])} - 0x81) * 191 + Byte(p[1]) - 0x40;
    }
    static char32_t OrUnknown(char16_t character) { return character ? char32_t{character} : Unknown; }
    static void AppendFour(std::string& out, std::size_t index) {
        auto code = FourByteCode(index);
        out.append(code.data(), code.size());
    }

    // Returns 0 unless the converter takes the whole code and answers exactly, with a character
    // below U+10000. The answer is written straight into a char32_t, which fits UTF-32LE on a
    // little-endian machine.
    template <std::size_t N>
    static char16_t Ask(iconv_t converter, std::array<char, N> code) {
        char32_t answer = 0;
        auto* in = code.data();
        auto* out = reinterpret_cast<char*>(&answer);
        std::size_t inLeft = N, outLeft = sizeof answer;
        bool known = iconv(converter, &in, &inLeft, &out, &outLeft) == 0 && inLeft == 0 && answer < 0x10000;
        // Resets the converter, so that a rejected code leaves no state behind for the next one.
        iconv(converter, nullptr, nullptr, nullptr, nullptr);
        return known ? static_cast<char16_t>(answer) : u'\0';
    }

    std::array<char16_t, 126 * 191> m_twoBytes{};
    std::array<char16_t, LowFourByteCodes> m_fourBytes{};
    std::array<std::uint16_t, 0x10000> m_codes{};         // character -> its two bytes
    std::array<std::uint16_t, 0x10000> m_fourByteCodes{}; // character -> its index + 1
};

// A local static is built by the first caller while other threads wait. Writing pure ASCII into
// the code page doesn't get here and so doesn't pay for the table.
const CodeTable& Codes() {
    static const CodeTable table;
    return table;
}

// Doesn't check the character; callers pass valid ones. U+20AC takes the third branch and becomes
// E2 82 AC.
void AppendUtf8(std::string& out, char32_t c) {
    auto add = [&](char32_t byte) { out += static_cast<char>(byte); };
    if (c < 0x80)
        add(c);
    else if (c < 0x800) {
        add(0xC0 | c >> 6);
        add(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        add(0xE0 | c >> 12);
        add(0x80 | (c >> 6 & 0x3F));
        add(0x80 | (c & 0x3F));
    } else {
        add(0xF0 | c >> 18);
        add(0x80 | (c >> 12 & 0x3F));
        add(0x80 | (c >> 6 & 0x3F));
        add(0x80 | (c & 0x3F));
    }
}

// Reads the character at the given position and moves the position behind it.
char32_t NextUtf8(std::string_view text, std::size_t& at) {
    // The position moves by one byte before any test. Each failure below returns with just that
    // byte consumed, so a broken sequence can't swallow the good character after it.
    auto lead = Byte(text[at++]);
    if (lead < 0x80) return lead;
    int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    // 80 to C1 can't start a valid character, and from F5 on the result would exceed U+10FFFF. The
    // last test keeps the loop inside the text.
    if (lead < 0xC2 || lead > 0xF4 || text.size() - at < static_cast<std::size_t>(more)) return Unknown;
    // Keeps the payload of the lead byte: 5, 4 or 3 bits for 1, 2 or 3 more bytes.
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        auto byte = Byte(text[at + static_cast<std::size_t>(i)]);
        if ((byte & 0xC0) != 0x80) return Unknown;
        character = character << 6 | (byte & 0x3F);
    }
    // The smallest character that needs each length. E0 80 AF would give 0x2F, which belongs in
    // one byte, and is refused.
    constexpr std::array<char32_t, 4> least{0, 0x80, 0x800, 0x10000};
    bool surrogate = character >= 0xD800 && character < 0xE000;
    if (character < least[static_cast<std::size_t>(more)] || character > 0x10FFFF || surrogate)
        return Unknown;
    at += static_cast<std::size_t>(more);
    return character;
}

void AppendCharacter(std::string& out, char32_t character) {
    if (character < 0x80)
        out += static_cast<char>(character);
    else
        Codes().Append(out, character);
}

} // namespace

std::u32string StringToWString(std::string_view text) {
    auto& codes = Codes();
    // A character takes at least one byte, so the text's size is enough room; the rest is cut off
    // afterwards.
    std::u32string out(text.size(), U'\0');
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size();) out[count++] = codes.Next(text, at);
    out.resize(count);
    return out;
}

std::string WStringToString(std::u32string_view text) {
    std::string out;
    out.reserve(2 * text.size());
    for (auto character : text) AppendCharacter(out, character);
    return out;
}

std::string ToUtf8(std::string_view text) {
    auto& codes = Codes();
    std::string out;
    // Two bytes of the code page mostly become three in UTF-8. This is only a reservation, and the
    // string can still grow.
    out.reserve(text.size() * 3 / 2);
    for (std::size_t at = 0; at < text.size();) AppendUtf8(out, codes.Next(text, at));
    return out;
}

std::string FromUtf8(std::string_view utf8) {
    std::string out;
    out.reserve(utf8.size());
    for (std::size_t at = 0; at < utf8.size();) AppendCharacter(out, NextUtf8(utf8, at));
    return out;
}

std::u32string Utf8ToWide(std::string_view utf8) {
    std::u32string out;
    out.reserve(utf8.size());
    for (std::size_t at = 0; at < utf8.size();) out += NextUtf8(utf8, at);
    return out;
}

std::string WideToUtf8(std::u32string_view text) {
    std::string out;
    out.reserve(text.size());
    for (auto character : text) AppendUtf8(out, character);
    return out;
}

std::string Utf16ToUtf8(std::u16string_view text) {
    std::string out;
    out.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t character = text[i];
        if ((character & 0xF800) == 0xD800) { // the first half of a surrogate pair; the second half follows
            bool paired = character < 0xDC00 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
            // The low ten bits of both halves are joined: D83D DE00 gives 0x10000 + 0xF600 =
            // U+1F600. The index moves on only for a real pair, so a lone half costs one unit.
            character = paired ? 0x10000 + ((character & 0x3FF) << 10 | (text[++i] & 0x3FF)) : Unknown;
        }
        AppendUtf8(out, character);
    }
    return out;
}

std::u16string Utf8ToUtf16(std::string_view utf8) {
    std::u16string out;
    out.reserve(utf8.size());
    for (std::size_t at = 0; at < utf8.size();) {
        auto character = NextUtf8(utf8, at);
        if (character >= 0x10000) {
            // U+1F600 becomes D83D here and DE00 below. NextUtf8 refuses surrogates, so the result
            // has no lone halves.
            out += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            character = 0xDC00 | (character & 0x3FF);
        }
        out += static_cast<char16_t>(character);
    }
    return out;
}

bool IsUtf8(std::string_view text) {
    for (std::size_t at = 0; at < text.size();) {
        auto start = at;
        // The text may contain a genuine U+FFFD, which takes three bytes; only an error moves the
        // position by one.
        if (NextUtf8(text, at) == Unknown && at == start + 1) return false;
    }
    return true;
}

bool IsInCodePage(char32_t character) {
    // Characters that have just a four-byte code don't count, although the conversions can write
    // them.
    return character < 0x80 || character == Euro || Codes().TwoByteCode(character) != 0;
}

// The second byte decides: digits lie below the trail bytes, so the two forms can't be confused. A
// character cut off by the end of the text counts as single bytes, and the result never reaches
// beyond the text.
std::size_t CharacterLength(std::string_view text, std::size_t at) {
    auto left = text.size() - at;
    auto* p = text.data() + at;
    if (left < 2 || !IsLead(p[0])) return 1;
    if (IsTrail(p[1])) return 2;
    return left >= 4 && IsDigit(p[1]) && IsLead(p[2]) && IsDigit(p[3]) ? 4 : 1;
}

// Drops the character that would cross the limit: "A" and a two-byte character, cut to 2 bytes,
// leave "A". Here maxBytes is below the size, so the loop stays inside the text.
std::string_view CutText(std::string_view text, std::size_t maxBytes) {
    if (text.size() <= maxBytes) return text;
    std::size_t end = 0;
    for (auto length = CharacterLength(text, 0); end + length <= maxBytes;) {
        end += length;
        length = CharacterLength(text, end);
    }
    return text.substr(0, end);
}

// A search by characters: the second byte of a character can look like a letter, "|" or "_".
static std::size_t FindText(std::string_view text, std::string_view wanted) {
    // A hit counts only where a character begins. In D5 7C 7C the search for "|" first hits byte
    // 1, the second half of a character; the walk then stands at 2, and the search from there
    // finds the real one. `at` is kept between rounds, so the walk doesn't start over.
    auto found = text.find(wanted);
    for (std::size_t at = 0; found != text.npos; found = text.find(wanted, at)) {
        while (at < found) at += CharacterLength(text, at);
        if (at == found) break;
    }
    return found;
}

// An empty text gives no pieces at all. With skipEmpty, "|a||b|" gives "a", "b" and an empty last
// piece.
std::vector<std::string> SplitString(std::string_view text, std::string_view delimiter, bool skipEmpty) {
    std::vector<std::string> pieces;
    if (text.empty()) return pieces;
    // An empty delimiter would be found at 0 forever without shortening the text, so the text
    // stays whole.
    while (!delimiter.empty()) {
        auto end = FindText(text, delimiter);
        if (end == text.npos) break;
        if (end > 0 || !skipEmpty) pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + delimiter.size());
    }
    pieces.emplace_back(text); // the last piece counts even when it is empty
    return pieces;
}

std::vector<std::string> SplitStringMulti(std::string_view text, const std::vector<std::string>& delimiters,
                                          bool skipEmpty) {
    std::vector<std::string> pieces{std::string{text}};
    // Starts with the last delimiter and splits the pieces again with each earlier one. Empty
    // pieces of one round vanish in the next, as SplitString returns nothing for them: "a,,b;c"
    // gives three pieces with {";", ","} but four with {",", ";"}, if skipEmpty is false.
    for (auto delimiter = delimiters.rbegin(); delimiter != delimiters.rend(); ++delimiter) {
        std::vector<std::string> smaller;
        for (auto& piece : pieces)
            for (auto& part : SplitString(piece, *delimiter, skipEmpty)) smaller.push_back(std::move(part));
        pieces = std::move(smaller);
    }
    return pieces;
}

std::string JoinStrings(const std::vector<std::string>& pieces, std::string_view separator) {
    std::string text;
    for (auto& piece : pieces) {
        // Compares addresses, not contents, so a later piece equal to the first still gets its
        // separator.
        if (&piece != &pieces.front()) text += separator;
        text += piece;
    }
    return text;
}
