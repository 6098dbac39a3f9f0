/*
 * Checks how dollar codes in a string change the colour and outline of the text after them. Looks
 * walks through a string piece by piece, applies the code before each piece to one running look,
 * and writes the result as a string that the table can be compared with. The other test covers the
 * functions that drop the codes from a string or find its last colour code.
 */
#include "Graphic/TextCodes.h"

#include <gmock/gmock.h>

using testing::Eq;

namespace {

std::string Hex(Colour c) {
    // Six digits and the closing zero fit, because the mask takes off the alpha byte; with it
    // there would be eight digits.
    char text[8];
    std::snprintf(text, sizeof text, "%06X", c.argb() & 0xFFFFFF);
    return text;
}

// Returns "<FF0000>Danger": each piece follows its colour, and an outlined one also the colour of its core.
std::string Looks(std::string_view text, Codes codes) {
    std::string shown;
    TextLook look;
    for (TextWalk walk{text, codes}; auto piece = walk.Next();) {
        look.Apply(piece->code, codes);
        auto core = look.core ? Hex(*look.core) : "same";
        shown += "<" + Hex(look.colour) + (look.outlined ? "/" + core : "") + ">" + std::string{piece->text};
    }
    return shown;
}

} // namespace

TEST(TextCodes, ChangeTheLookOfWhatFollows) {
    struct {
        Codes codes;
        const char* text;
        const char* looks;
    } cases[]{
        {Codes::Line, "plain", "<FFFFFF>plain"},
        {Codes::Line, "$5Hello $0World", "<FF0000>Hello <FFFFFF>World"},
        {Codes::Line, "a$8b", "<FFFFFF>a<FFFF00>b"},
        {Codes::Line, "$ZX", "<FFFFFF>ZX"},
        {Codes::Line, "$$5A", "<FF0000>A"},
        {Codes::Line, "$IA$H", "<F6EE94>A<B48246>"},
        {Codes::Line, "A$", "<FFFFFF>A"},
        {Codes::Line, "$", ""},
        {Codes::Line, "$F$6Text$G.", "<FFFFFF/000000><00FF00/000000>Text<00FF00>."},
        {Codes::Line, "$F$PA", "<FFFFFF/000000><FFFFFF/000000>A"},
        {Codes::Line, "$NA$RB", "<FFFFFF/same>A<FFFFFF/same>B"},
        {Codes::Line, "$R$yA", "<FFFFFF/FFFF00><FFFFFF/FFFF00>A"},
        {Codes::Clipped, "$$5A", "<FFFFFF>$5A"},
        {Codes::Clipped, "$5A$IB$RC", "<FF0000>A<FF0000>IB<FF0000>RC"},
        {Codes::Multiline, "$HA$$", "<E6B45A>A<E6B45A>$"},
        {Codes::None, "$5A", "<FFFFFF>$5A"},
    };
    for (auto& c : cases) EXPECT_THAT(Looks(c.text, c.codes), Eq(c.looks)) << c.text;
}

TEST(TextCodes, AreLeftOutOfPlainCopies) {
    EXPECT_EQ(strip_color_codes("$5Hello $0World"), "Hello World");
    EXPECT_EQ(strip_color_codes("$Ihello$ZX$"), "IhelloZX");
    // $F and $Z set no colour, so they are passed over and $8 is found.
    EXPECT_EQ(last_color_code("$5Hello $F$8World$Z"), "$8");
    EXPECT_EQ(last_color_code("Hello"), "");
}
