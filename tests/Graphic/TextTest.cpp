/*
 * Draws text into a picture in memory and reads the pixels back, so that positions, colours and
 * clipping are checked by what is really seen. The fixture joins fonts, picture and painter; Drawn
 * collects the pixels of one colour and Around gives the rectangle that they fill. Tests that
 * compare two drawings take the first with DrawnAlone, which clears the picture before and after,
 * so that the second starts on an empty one.
 */
#include "Graphic/Text.h"
#include "Graphic/StringDraw.h"
#include "Support/TextCode.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::Not;

namespace {

// The standard font has hard edges, so each pixel has either the text's colour or the ground's.
class Text : public testing::Test {
protected:
    // The points come row by row, from left to right. Tests compare whole vectors, so a list of
    // expected points has to be built in the same order.
    std::vector<Point> Drawn(Colour colour) const {
        std::vector<Point> points;
        for (int y = 0; y < picture.size().height; ++y)
            for (int x = 0; x < picture.size().width; ++x)
                if (picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)] == colour.argb())
                    points.push_back({x, y});
        return points;
    }

    static Rect Around(const std::vector<Point>& points) {
        // The rectangle starts inside out, so that the first point replaces all four edges.
        // Without points it stays that way, which the last test uses to recognise an empty
        // picture: 1000 / 100 and 0 / 100 give Rows{10, 0}.
        Rect all{1000, 1000, 0, 0};
        for (auto p : points)
            all = {std::min(all.left, p.x), std::min(all.top, p.y), std::max(all.right, p.x + 1),
                   std::max(all.bottom, p.y + 1)};
        return all;
    }

    // Only white pixels are collected, so the text must not contain codes for another colour.
    std::vector<Point> DrawnAlone(Point at, std::string_view text) {
        picture.clear();
        painter.Draw(at, text);
        auto points = Drawn(White);
        picture.clear();
        return points;
    }

    CFontMng fonts;
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    TextPainter painter{fonts, RenderTarget{picture}};
};

constexpr Colour Red = Argb(0xFFFF0000);
constexpr Colour Green = Argb(0xFF00FF00);

} // namespace

TEST_F(Text, IsAsWideAsItsCells) {
    // The codes take up no room: eight characters remain, each 6 pixels wide.
    EXPECT_EQ(painter.Width("$5HP 12$0/34"), 8 * 6);
    EXPECT_EQ(painter.Width(FromUtf8("龙a한")), 5 * 6); // characters of one, two and four bytes
    EXPECT_EQ(painter.Width("ab", FontSlot::Small9), 2 * 5);
    // Draw returns the left edge of the text. Three letters are 18 pixels wide, so text that ends
    // at 100 begins at 82.
    EXPECT_EQ(painter.Draw({100, 0}, "$5abc", {.align = Align::Right}), 100 - 18);
    EXPECT_EQ(painter.Draw({100, 0}, "ab", {.align = Align::Centre, .font = FontSlot::Small9}), 100 - 5);
    // With Codes::None the code is ordinary text of two cells, hence 12 pixels.
    EXPECT_EQ(painter.Draw({100, 0}, "$5", {.align = Align::Right, .codes = Codes::None}), 100 - 12);
}

TEST_F(Text, StaysInItsCells) {
    for (auto* text : {"HpgW@|_", "龙战侠客服", "한글뷁줄"}) {
        auto coded = FromUtf8(text);
        auto points = DrawnAlone({50, 50}, coded);
        ASSERT_THAT(points, Not(IsEmpty()));
        auto cells = Rect::at({50, 50}, {painter.Width(coded), 12});
        // The intersection equals the bounds only if no pixel lies outside the cells.
        EXPECT_EQ(Intersection(Around(points), cells), Around(points)) << text;
    }
}

TEST_F(Text, IsOutlinedAroundItsCore) {
    auto core = DrawnAlone({50, 50}, "King");
    painter.Draw({50, 50}, "$F$6King");

    std::vector<Point> halo;
    // The halo is each pixel that touches the core, also diagonally, but isn't part of it. $F
    // makes the core black, so green is left for the halo alone.
    auto isCore = [&](Point p) { return std::find(core.begin(), core.end(), p) != core.end(); };
    for (int y = 40; y < 70; ++y)
        for (int x = 40; x < 90; ++x) {
            bool near = false;
            for (int dy = -1; dy <= 1; ++dy)
                for (int dx = -1; dx <= 1; ++dx) near |= isCore({x + dx, y + dy});
            if (near && !isCore({x, y})) halo.push_back({x, y});
        }
    EXPECT_EQ(Drawn(Green), halo);
}

TEST_F(Text, StandsOnABackground) {
    painter.Draw({50, 50}, "$5King", {.align = Align::Centre, .background = Green});
    auto ink = Drawn(Red);
    auto ground = Drawn(Green);
    // Four letters are 24 pixels wide, so centred on 50 they reach from 38 to 62.
    EXPECT_EQ(Around(ground), (Rect{38, 50, 62, 62}));
    // Each pixel of the 24 by 12 cells is either ink or ground, so a gap in the background or a
    // blended pixel would make the sum too small.
    EXPECT_EQ(ink.size() + ground.size(), 24u * 12u);
}

TEST_F(Text, IsCutAtTheClipAndAtThePicture) {
    // This place lies over the left and the bottom edge of the picture: the cells begin at -3 and
    // would end at row 606 of 600.
    auto all = DrawnAlone({-3, 594}, "Wolf King");
    EXPECT_THAT(all, Not(IsEmpty()));

    Rect clip{5, 596, 20, 598};
    // What is expected is the unclipped drawing without the points outside the clip, so clipping
    // may not shift the letters.
    std::erase_if(all, [&](Point p) { return !clip.contains(p); });
    painter.Clipped(clip).Draw({-3, 594}, "Wolf King");
    EXPECT_EQ(Drawn(White), all);
}

TEST_F(Text, LooksTheSameAtEveryDepth) {
    auto expected = DrawnAlone({5, 5}, FromUtf8("龙 HP"));
    // The second number is pure red at that depth: the upper five colour bits, which begin one bit
    // higher in Rgb565.
    for (auto [depth, red] : {std::pair{PixelDepth::Rgb555, 0x7C00}, std::pair{PixelDepth::Rgb565, 0xF800}}) {
        PixelBuffer other{{800, 600}, depth};
        TextPainter{fonts, RenderTarget{other}}.Draw({5, 5}, FromUtf8("$5龙 HP"));
        std::vector<Point> points;
        for (int y = 0; y < 600; ++y)
            for (int x = 0; x < 800; ++x)
                if (other.row<std::uint16_t>(y)[static_cast<std::size_t>(x)] == red) points.push_back({x, y});
        EXPECT_EQ(points, expected);
    }
}

TEST_F(Text, SoftEdgesLieBetweenTheColours) {
    for (auto depth : {PixelDepth::Rgb555, PixelDepth::Rgb565}) {
        PixelBuffer other{{100, 30}, depth};
        TextPainter{fonts, RenderTarget{other}}.Draw({0, 0}, "$7O", {.font = FontSlot::Large24});
        int soft = 0;
        for (int y = 0; y < 30; ++y)
            for (auto pixel : other.row<std::uint16_t>(y)) {
                // Blue has the low five bits at both depths. A higher bit would mean that blending
                // had spilled into green or red.
                EXPECT_EQ(pixel & ~0x1F, 0) << "only blue was drawn";
                soft += pixel > 0 && pixel < 0x1F;
            }
        EXPECT_GT(soft, 0);
    }
}

TEST_F(Text, OfManyLines) {
    // Lines are 14 pixels apart, so the third begins at 20 + 2 * 14 = 48. A carriage return with a
    // line feed is one break, and either alone is one too. With breakLines off they take a cell
    // each, which puts b in the fourth cell. A tab takes four cells.
    struct {
        const char* text;
        bool breakLines;
        int lines;
        Rect last; // where the red letter is
    } cases[]{
        {"a\r\n$5b", true, 2, {10, 34, 16, 46}},
        {"a\r\n$5b", false, 1, {10 + 3 * 6, 20, 10 + 4 * 6, 32}},
        {"a\tb\n$0c\r$5b", true, 3, {10, 48, 16, 60}},
        {"\t$5b", true, 1, {10 + 4 * 6, 20, 10 + 5 * 6, 32}},
    };
    for (auto& c : cases) {
        picture.clear();
        EXPECT_EQ(painter.DrawMultiline({10, 20}, c.text, {.breakLines = c.breakLines}).lines, c.lines);
        ASSERT_THAT(Drawn(Red), Not(IsEmpty()));
        auto red = Around(Drawn(Red));
        EXPECT_EQ(Intersection(red, c.last), red) << c.text;
    }
    EXPECT_EQ(painter.DrawMultiline({10, 20}, "").lines, 0);
}

TEST_F(Text, HasLinksUnderThePointer) {
    // The links cover the cells 0 to 3 and 5 to 8, and 0 to 3 on the second line.
    auto text = "$Y$8Wolf$y$Lfirst$0 $Y$8King$y$Lsecond$0\n$U$8Help$u$Lthird$0.";
    struct {
        Point pointer;
        const char* target;
    } cases[]{
        {{10 + 6, 25}, "first"}, {{10 + 7 * 6, 25}, "second"}, {{10 + 6, 39}, "third"}, {{300, 25}, ""},
        {{10 + 6, 5}, ""},       {{10 + 6, 60}, ""},
    };
    for (auto& c : cases) {
        picture.clear();
        auto result = painter.DrawMultiline({10, 20}, text, {.pointer = c.pointer});
        EXPECT_EQ(result.link, c.target);
        // A link turns red only while the pointer is over it, so red pixels and a returned target
        // must come together.
        EXPECT_EQ(Drawn(Red).empty(), result.link.empty());
    }
    EXPECT_EQ(painter.DrawMultiline({10, 20}, text).link, "");
}

TEST_F(Text, AsksQuestions) {
    EXPECT_EQ(painter.DrawPrompt({400, 100}, "Sure?"), std::nullopt);
    // The mark follows five letters of a line with six, on the second line.
    EXPECT_EQ(painter.DrawPrompt({400, 100}, "$5Who?\\nName:_"), (Point{400 - 18 - 38 + 30, 115}));
    // A mark with no text before it gives no position.
    EXPECT_EQ(painter.DrawPrompt({400, 100}, "_Name"), std::nullopt);
    // The second byte of this character is the same as the mark.
    EXPECT_EQ(painter.DrawPrompt({400, 100}, "a\x81\x5F"), std::nullopt);
}

TEST_F(Text, InPiecesOnLinesOfTheirOwn) {
    // The second byte of the first character is the same as a separator.
    EXPECT_EQ(painter.DrawLines({400, 100}, "\x81\x7C||b;c", "|;", 20, {.align = Align::Centre}), 3);
    auto drawn = Around(Drawn(White));
    EXPECT_GE(drawn.top, 100);
    EXPECT_GT(drawn.bottom, 140);
}

TEST_F(Text, WithAPlaceOfItsOwn) {
    CStringDrawMultiLine box{"one\ntwo", {10, 20}};
    box.AddLine("three", "\n");
    EXPECT_EQ(box.text, "one\ntwo\nthree");
    EXPECT_EQ(box.GetLineCount(), 3);

    // Each drawing starts on an empty picture, and the edges are divided by 100, the distance
    // between the lines, which leaves the numbers of the first and last row.
    auto rows = [&](auto draw) {
        picture.clear();
        draw();
        auto around = Around(Drawn(White));
        return std::pair{around.top / 100, around.bottom / 100};
    };
    using Rows = std::pair<int, int>;
    EXPECT_EQ(rows([&] { box.DrawLines(painter, {0, 80}, 100); }), (Rows{1, 3}));
    // The last two arguments are the first line to draw and how many. The first line drawn takes
    // the top place whatever its number is, a count of 0 means all that remain, and a start behind
    // the last line draws nothing.
    EXPECT_EQ(rows([&] { box.DrawLines(painter, {0, 80}, 100, 1, 1); }), (Rows{1, 1}));
    EXPECT_EQ(rows([&] { box.DrawLines(painter, {0, 80}, 100, 1, 0); }), (Rows{1, 2}));
    EXPECT_EQ(rows([&] { box.DrawLines(painter, {0, 80}, 100, 3); }), (Rows{10, 0}));
    EXPECT_EQ(rows([&] { CStringDrawData{"one\ntwo", {10, 88}}.DrawMultiLine(painter); }), (Rows{0, 1}));

    box.prefix = "P";
    box.SetText("a|b", "|");
    box.RemoveFirstLine();
    EXPECT_EQ(box.GetLineCount(), 1);

    box.visible = false;
    EXPECT_EQ(rows([&] { box.DrawAt(painter, {}); }), (Rows{10, 0}));
    // Hiding the box stops DrawAt, but Draw doesn't look at visible.
    EXPECT_EQ(rows([&] { box.Draw(painter); }), (Rows{0, 0}));
}
