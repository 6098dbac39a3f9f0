/*
 * Checks how fonts are chosen: from the options file, from a fallback, or from whichever installed
 * font has the character. Glyphs are compared by their number of dots, which tells two faces or
 * characters apart without stored pictures. The results depend on the fonts installed on the
 * machine.
 */
#include "Graphic/Fonts.h"

#include "Graphic/FontPackages.h"
#include "Support/TemporaryFile.h"
#include "Support/TextCode.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

TEST(Fonts, AreNamedInTheOptionsFile) {
    // The process number keeps test programs that run at the same time from sharing a file.
    auto path = std::filesystem::temp_directory_path() / ("FontsTest" + std::to_string(getpid()) + ".ini");
    std::ofstream{path}
        << "[FONT]\nFontType_Default=No Such Face\nFontType_B=Terminus\nSize_12=13\nSize_9=x\n";
    IniFile file{path};
    std::filesystem::remove(path);

    auto options = LoadFontOptions(file);
    EXPECT_EQ(options.faces[0], "No Such Face");
    // The file has no FontType_Big, so the second face keeps its usual name.
    EXPECT_EQ(options.faces[1], "Simhei");

    CFontMng fonts{options};
    // The cell is half as wide as high, rounded up: 13 gives 7.
    EXPECT_EQ(fonts.Cell("a", FontSlot::Standard), (Size{7, 13}));
    EXPECT_EQ(fonts.Cell("a", FontSlot::Small9), (Size{6, 12})) << "not a number: the usual size";
    EXPECT_EQ(fonts.Cell("a", FontSlot::Title), (Size{9, 18}));

    auto before = fonts.GetGlyph("W", FontSlot::Large24).core.dots.size();
    // The same letter must be drawn anew, not kept from the face before.
    fonts.SetFace(FaceByLetter("b"));
    EXPECT_NE(fonts.GetGlyph("W", FontSlot::Large24).core.dots.size(), before);

    options.faces = {"one", "two", "three", "four", "five"};
    SaveFontOptions(options, file);
    EXPECT_EQ(file.Get("FONT", "FontType_Big"), "two");
    EXPECT_EQ(file.Get("FONT", "FontType_B"), "Terminus") << "isn't written";
    EXPECT_EQ(file.Get("FONT", "Size_Big_Half"), "18");
}

TEST(Fonts, AnyThatHasTheCharacterWillDo) {
    TemporaryFolder folder;
    // This configuration hides three families and keeps its cache in the temporary folder. It has
    // to be in place before the font manager is built.
    const auto config = folder.path() / "fonts.conf";
    std::ofstream{config}
        << "<fontconfig><dir>/usr/share/fonts</dir><selectfont><rejectfont>"
           "<pattern><patelt name='family'><string>Terminus</string></patelt></pattern>"
           "<pattern><patelt name='family'><string>WenQuanYi Zen Hei Sharp</string></patelt></pattern>"
           "<pattern><patelt name='family'><string>WenQuanYi Zen Hei Mono</string></patelt></pattern>"
           "</rejectfont></selectfont><cachedir>"
        << folder.path().string() << "</cachedir></fontconfig>";
    setenv("FONTCONFIG_FILE", config.c_str(), 1);
    CFontMng fonts;
    EXPECT_EQ(MissingFontPackages(), "fonts-terminus-otb fonts-wqy-zenhei");
    unsetenv("FONTCONFIG_FILE");
    // The same process now finds the packages again, so the answer can't be remembered from the
    // first call.
    EXPECT_EQ(MissingFontPackages(), "");

    const auto drawn = [&](std::string_view character) {
        return fonts.GetGlyph(character, FontSlot::Standard).core.dots.size();
    };
    // If no font had the characters, both would be the same box with equally many dots.
    EXPECT_NE(drawn("W"), drawn("i")) << "empty boxes";
    EXPECT_NE(drawn(FromUtf8("龙")), drawn(FromUtf8("一")));
}

TEST(Fonts, StandInForMissingOnes) {
    // The second argument may be a family name or a path. An empty or missing one must give the
    // same letter.
    auto letter = [](const FontOptions& options, const std::string& usual) {
        return CFontMng{options, usual}.GetGlyph("W", FontSlot::Standard).core.dots.size();
    };
    auto packaged = letter({}, "");
    EXPECT_EQ(letter({}, "/no/such/font.ttf"), packaged);
    EXPECT_NE(letter({}, "WenQuanYi Zen Hei Mono"), packaged);
    EXPECT_NE(letter({}, "/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc"), packaged);
}
