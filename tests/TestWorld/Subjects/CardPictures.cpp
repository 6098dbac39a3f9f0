// The pictures of cards and of their windows.

#include "Support/At.h"
#include "Support/Format.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"
#include "TestWorld/WriteSprites.h"

namespace {

using Art::DrawButton, Art::Dweller, Art::Rgb, Art::Vec;

// Draws the pictures for the card windows, their buttons and lights, and the figures of the
// beasts. Frames, Signs and Lights each build one data file out of a group of images in which the
// position matters; DrawCard, DrawEdge, DrawLight and DrawTrigram supply single pictures, and
// Cells lays out the rectangles for the boards. BeastFiles makes one sprite file for each beast
// and names its copies. CardPictures gathers all of these as file names paired with the functions
// that make them.
constexpr Size Panel{230, 460}, Icon{37, 58}, Card{138, 204}, Tile{46, 54};
// Beast number n of a card series is entry n - 1 here. Signs and BeastFiles both index this list,
// so its order decides which face and which figure belong to a card.
constexpr Dweller Beasts[] = {Dweller::Wolf,  Dweller::Boar, Dweller::Bear,   Dweller::Tiger,
                              Dweller::Snake, Dweller::Ape,  Dweller::Spider, Dweller::Toad};
// Colours of the grades: copper, silver, gold.
constexpr std::uint32_t Grades[] = {0xA87848, 0xC8D0DC, 0xE3B660};

Image Blended(Art::Picture picture) { return {std::move(picture), Stored::Blended}; }

// A card of silk with a metal frame in the colour of its grade.
Art::Picture DrawCard(Size size, std::uint32_t silk, std::uint32_t metal, float edge) {
    Art::Canvas canvas{size};
    const auto shape = Art::Block(0, 0, Art::Width(size), Art::Height(size), 2 * edge);
    canvas.fill(shape, [=](float x, float y) {
        // The metal darkens from 1.1 of its brightness at the top to 0.6 at the bottom, with a
        // faint ripple across.
        return Rgb(metal) * (1.1f - 0.5f * y / Art::Height(size) + 0.05f * std::sin(x / 5));
    });
    // The silk goes on after the metal and is smaller by the edge on each side, so a rim of metal
    // stays visible. In the opposite order the metal would cover it.
    canvas.fill(Art::Grown(shape, -edge), [=](float x, float y) {
        return Rgb(silk) * (0.9f - 0.4f * y / Art::Height(size) + 0.06f * std::sin((x + y) / 3));
    });
    return canvas.picture();
}

// Only a shining frame.
Art::Picture DrawEdge(Size size, std::uint32_t colour, float width = 2) {
    Art::Canvas canvas{size};
    canvas.fill(Art::Edge(Art::Block(0, 0, Art::Width(size), Art::Height(size), 4), width), Rgb(colour));
    return canvas.picture();
}

// Fills row by row, and the last row may stay incomplete. With first 10, 146, step 40, 61 and five
// columns, cell 7 falls in column 2 of row 1, at 90, 207. If count fits in one row, the vertical
// step has no effect, so it may be 0.
std::vector<Rect> Cells(Point first, Point step, int columns, int count, Size size = Icon) {
    std::vector<Rect> cells;
    for (int i = 0; i < count; ++i)
        cells.push_back(Rect::at(first + Point{step.x * (i % columns), step.y * (i / columns)}, size));
    return cells;
}

ByteWriter Frames() {
    // All 29 places start with a small panel so that they can be filled in any order; each of them
    // is replaced below.
    ImageGroup images(29, Blended(Art::DrawPanel({8, 8})));
    // Each kind of picture takes three neighbouring places, one for each grade: the silver card of
    // the second silk is image 3 + 1 = 4.
    for (std::size_t grade = 0; grade < 3; ++grade) {
        images[grade] = {DrawCard(Icon, 0x9A2C22, Grades[grade], 3), Stored::Block};
        images[3 + grade] = {DrawCard(Icon, 0x2A5A9A, Grades[grade], 3), Stored::Block};
        images[6 + grade] = {DrawCard(Card, 0x4A3A5A, Grades[grade], 5), Stored::Block};
        images[21 + grade] = {DrawCard(Icon, 0x4A4A4A, Grades[grade], 3), Stored::Block};
        Art::Canvas portrait{{100, 140}}; // beside the window's frame
        // The card is 88 wide on a canvas of 100, which leaves 10 free at the left and 2 at the
        // right.
        portrait.draw(DrawCard({88, 140}, 0x3A2A24, Grades[grade], 3), {10, 0});
        images[15 + grade] = Blended(portrait.picture());
        images[18 + grade] = Blended(DrawEdge({208, 122}, Grades[grade]));
    }
    // The eight places of a set, clockwise from the upper left.
    constexpr Point worn[] = {{75, 75},   {119, 75}, {163, 116}, {163, 180},
                              {119, 222}, {75, 222}, {31, 180},  {31, 116}};
    std::vector<Rect> places{{6, 298, 224, 452}};
    for (const Point at : worn) places.push_back(Rect::at(at, Icon));
    images[10] = Board(Panel, places, {});
    images[11] = Board({230, 240}, {{6, 66, 224, 232}}, {{U"套装效果", {70, 12}, 16}});
    images[12] = Board(Panel, Cells({10, 146}, {40, 61}, 5, 20), {});
    images[13] = Board(Panel, Cells({16, 320}, {50, 58}, 4, 8, Tile), {});
    // The three rows of goods end at y 322, so the extra strip from 334 to 378 lies clear of them.
    auto sale = Cells({10, 146}, {40, 59}, 5, 15);
    sale.push_back({10, 334, 220, 378});
    images[14] = Board(Panel, sale, {});
    images[24] = Board(Panel, {{20, 100, 210, 380}}, {});
    images[25] = Board(Panel,
                       {Rect::at({46, 88}, Card),
                        Rect::at({48, 300}, Icon),
                        Rect::at({97, 300}, Icon),
                        Rect::at({145, 300}, Icon),
                        {88, 366, 196, 386},
                        {88, 393, 196, 413}},
                       {});
    auto things = Cells({31, 327}, {67, 0}, 3, 3, {35, 35});
    // The copy is taken while only the three lower cells are in the list. Taken after the next
    // loop, it would hold the two upper places twice.
    auto five = things;
    for (const Point at : {Point{27, 116}, Point{165, 116}}) things.push_back(Rect::at(at, Icon));
    for (const Point at : {Point{27, 116}, Point{165, 116}, Point{123, 195}, Point{68, 195}, Point{96, 70}})
        five.push_back(Rect::at(at, Icon));
    images[26] = Board(Panel, things, {});
    images[9] = Board(Panel, five, {});
    images[27] = Blended(Art::DrawGauge({106, 18}, Rgb(0x4F9B7E)));
    // This frame is 4 larger than a card's icon in both directions, so its 2 wide edge runs around
    // the icon and not over it.
    images[28] = Blended(DrawEdge({41, 62}, 0xE3B660));
    return InterfaceImages(std::array{ImageGroup{Blended(Art::DrawPanel({8, 8}))}, images});
}

// One of eight signs, each with three lines that are whole or broken.
Art::Picture DrawTrigram(int number) {
    Art::Canvas canvas{Icon};
    for (int line = 0; line < 3; ++line) {
        const auto y = 18 + 10 * static_cast<float>(line);
        // Bit 0 is the top line and bit 2 the bottom one; a set bit means a whole line. Number 5
        // therefore has whole lines at the top and bottom and a broken one between.
        const bool whole = (number >> line & 1) != 0;
        canvas.fill(Art::Block(7, y, whole ? 30 : 16, y + 5, 1), Art::DarkGold);
        if (!whole) canvas.fill(Art::Block(21, y, 30, y + 5, 1), Art::DarkGold);
    }
    return canvas.picture();
}

// Overwrites count places from first on. Nothing is checked, so both the group and the faces must
// be long enough.
void Put(ImageGroup& images, std::size_t first, const Art::ButtonFaces& faces, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i) images[first + i] = Blended(faces[i]);
}

// A translucent light over the picture below.
Art::Picture DrawLight(Size size) {
    Art::Canvas canvas{size};
    canvas.fill(Art::Block(0, 0, Art::Width(size), Art::Height(size), 3), Art::Ink{Art::Gold, 0.45f});
    return canvas.picture();
}

ByteWriter Signs() {
    using enum Art::ItemShape;
    // The highest place used is 194, hence 195 images. Places that are not assigned below, such as
    // 27 or 191, keep the small panel, so that the others stay at their numbers.
    ImageGroup images(195, Blended(Art::DrawPanel({8, 8})));
    Put(images, 0, DrawButton({54, 22}), 4);
    images[4] = Blended(DrawLight({70, 20}));
    const auto effect = DrawButton({80, 80}, Art::DrawItem({Token, 0xE3B660, 0xFFF0C0}, 48));
    images[5] = Blended(effect[0]);
    images[6] = Blended(effect[2]);
    const auto tab = Art::DrawTab({70, 26});
    images[7] = Blended(tab[0]);
    images[8] = Blended(tab[2]);
    // Numbers 1 to 7 go to places 9 to 15; the sign with three broken lines, number 0, is left
    // out.
    for (int sign = 0; sign < 7; ++sign) At(images, 9 + sign) = Blended(DrawTrigram(sign + 1));
    Put(images, 16, Art::DrawTab({56, 20}), 3);
    const auto things = DrawButton({26, 30}, Art::DrawItem({Pouch, 0xB87A3A, 0xFFF0C0}, 20));
    const auto cards = DrawButton({26, 30}, Art::DrawItem({Book, 0xB83A2C, 0xFFF0C0}, 20));
    // Only two faces of each button are used, with face 2 ahead of face 0. Places 21 to 23 between
    // the two pairs belong to the wide button below.
    images[19] = Blended(things[2]);
    images[20] = Blended(things[0]);
    images[24] = Blended(cards[2]);
    images[25] = Blended(cards[0]);
    Put(images, 21, DrawButton({82, 26}), 3);
    images[26] = Blended(DrawLight({28, 18}));
    images[29] = Blended(DrawEdge(Tile, 0xC8D0DC, 1));
    images[30] = Blended(DrawEdge(Tile, 0xFFD24A, 3));
    Art::Canvas mark{Icon};
    mark.fill(Art::Block(0, 0, 37, 58, 4), Art::Ink{Rgb(0x101010), 0.55f});
    // The lamp is drawn after the dark layer, or it would be dimmed with the card.
    mark.draw(Art::DrawLamp(20, Rgb(0xE0A23A)), {8, 19});
    images[31] = Blended(mark.picture());
    Put(images, 32, DrawButton({126, 36}), 3);
    for (std::size_t series = 0; series < 2; ++series)
        for (std::size_t beast = 0; beast < 8; ++beast)
            for (const std::size_t first : {40, 114})
                images[first + 8 * series + beast] = Blended(Art::DrawFace(Beasts[beast], Tile));
    const auto set = DrawButton({17, 17}, Art::DrawLamp(11, Rgb(0xD8432E)));
    images[112] = Blended(set[0]);
    images[113] = Blended(DrawButton({17, 17}, Art::DrawLamp(11, Rgb(0x3F7FC4)))[2]);
    Put(images, 186, DrawButton({17, 17}, Art::DrawItem({Book, 0xB83A2C, 0xFFF0C0}, 14)), 3);
    images[189] = Blended(Art::DrawLamp(30, Rgb(0x7A1A14)));
    Art::Canvas lock{Icon};
    lock.fill(Art::Block(0, 0, 37, 58, 3), Art::Ink{Rgb(0x080604), 0.75f});
    lock.draw(Art::DrawMark(Art::Mark::Key, 20), {8, 19});
    images[190] = Blended(lock.picture());
    images[193] = Blended(DrawEdge({41, 62}, 0x7CF08A));
    // Like the frame before it, but 4 larger than the big card instead of the icon.
    images[194] = Blended(DrawEdge({142, 208}, 0x7CF08A));
    return GroupedImages(std::array{ImageGroup{Blended(Art::DrawPanel({8, 8}))}, images});
}

ByteWriter Lights() {
    ImageGroup images;
    for (int frame = 0; frame < 16; ++frame) {
        // Taking the middle of each frame keeps t between 0.03 and 0.97, so that even the last
        // frame still shows something.
        const auto t = (static_cast<float>(frame) + 0.5f) / 16;
        Art::Canvas canvas{{180, 180}};
        const float radius = 20 + 70 * t;
        canvas.fill(
            [=](float x, float y) { return std::abs(Art::Disc(90, 90, radius)(x, y)) - 12 * (1 - t) - 1; },
            Art::Ink{Art::PaleGold, 0.9f * (1 - t)}, 6);
        images.push_back({canvas.picture(), Stored::Packed});
    }
    // These eight frames are alike, so this light stands still. They take places 16 to 23, behind
    // the ring.
    for (int step = 0; step < 8; ++step) images.push_back({Art::DrawLamp(22, Rgb(0xFFD24A)), Stored::Packed});
    return GroupedImages(std::array{ImageGroup{Blended(Art::DrawPanel({8, 8}))}, images});
}

// On cards, beasts only have a standing motion.
std::vector<PictureFile> BeastFiles() {
    std::vector<PictureFile> files;
    for (int beast = 0; beast < 8; ++beast) {
        // The file numbers equal the card codes in Cards.cpp. Beast 3 gives npc_1014, with copies
        // 1024, 2014 and 2024 for the other series and colour.
        const auto name = [=](int series) { return Sprintf("data\\char\\npc_%03d.npc", series + beast + 1); };
        files.push_back({.name = name(1010),
                         .make =
                             [=] {
                                 // The beast is captured by value, because the function is stored
                                 // and must not depend on the loop's variable.
                                 auto figure = Art::DrawDweller(Beasts[beast]);
                                 figure.motions.resize(1);
                                 return SecondSpriteSet(figure, Stored::Blended);
                             },
                         .copies = {name(1020), name(2010), name(2020)}});
    }
    return files;
}

} // namespace

Subject CardPictures() {
    auto files = BeastFiles();
    files.push_back({"data\\inter\\CardSystemInter.dat", Frames});
    files.push_back({"data\\inter\\CardSystemBtn.dat", Signs});
    files.push_back({"data\\inter\\CardSystemEffect.dat", Lights});
    return {.pictures = std::move(files)};
}
