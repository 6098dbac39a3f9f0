// The pictures of the hall of games: its boards, hands, boxes and lamps.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtSolid.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Sections.h"
#include "TestWorld/Subject.h"
#include "TestWorld/Subjects/SmallGames.h"

using Art::DrawButton, Art::Ink, Art::Rgb, Art::Vec;

namespace {

// Boards and pages use these sizes. Rectangles cut into them are left, top, right, bottom in
// pixels from the board's own corner, so a changed size means changed rectangles too.
constexpr Size Hall{720, 420}, Game{692, 310};
constexpr Size Gauge{516, 12};

Image Stored32(Art::Picture picture) { return {std::move(picture), Stored::Blended}; }

// Writes the faces into consecutive slots from first on. A group that is too short grows, and the
// slots in between get a small panel, so no slot is left without a picture. Slots that are already
// filled are overwritten, which HallButtons relies on.
void Put(ImageGroup& images, std::size_t first, const Art::ButtonFaces& faces) {
    if (images.size() < first + faces.size())
        images.resize(first + faces.size(), Stored32(Art::DrawPanel({8, 8})));
    for (const auto& face : faces) images[first++] = Stored32(face);
}
ImageGroup Faces(const Art::ButtonFaces& faces) {
    ImageGroup images;
    Put(images, 0, faces);
    return images;
}

// The hollow keeps 24 pixels free at the left, right and bottom: 720 - 696 and 420 - 396. The
// heading at y 20 stands above it, the other lines inside it.
Image Page(std::vector<Caption> lines) { return Board(Hall, {{24, 60, 696, 396}}, lines); }

// Hands. They point to the right; the player's hand is mirrored.

enum class Shape { Rock, Paper, Scissors };

Art::Picture DrawHand(Shape shape, bool toLeft, Size size = {140, 112}, float scale = 1) {
    Art::Canvas canvas{size};
    // Mirrors before scaling. With toLeft, x 10 becomes 130. Every point has to pass through here,
    // or that part stays on the wrong side.
    const auto at = [=](float x, float y) { return Vec{(toLeft ? 140 - x : x) * scale, y * scale}; };
    // A limb is a slightly wider dark stroke with the skin on top, which leaves an outline. The
    // shade depends on the height: on a level limb the mix runs from 0 at the upper edge to about
    // 0.67 at the lower one, and the sine adds a faint ripple.
    const auto limb = [&](float x0, float y0, float x1, float y1, float width) {
        const Vec from = at(x0, y0), to = at(x1, y1);
        const auto stroke = Art::Stroke(from.x, from.y, to.x, to.y, width * scale);
        canvas.fill(Art::Grown(stroke, 1.4f * scale), Ink{Rgb(0x4A2415), 1});
        canvas.fill(stroke, [=](float x, float y) {
            const float light =
                Art::Unit((y - std::min(from.y, to.y) + width * scale / 2) / (width * scale * 1.5f));
            return Art::Mix(Rgb(0xFBDDB8), Rgb(0xC98E62), light + 0.04f * std::sin(x / 9));
        });
    };
    const Vec cuff = at(0, 30), end = at(34, 84);
    // When mirrored, the cuff is at 140 and the end at 106, so the smaller x has to be looked up
    // for the block.
    const auto sleeve =
        Art::Block(std::min(cuff.x, end.x), cuff.y, std::max(cuff.x, end.x), end.y, 6 * scale);
    // The order matters from here on, as later parts cover earlier ones. The sleeve hides the
    // start of this limb, and the palm hides its end.
    limb(10, 57, 52, 57, 34);
    canvas.fill(Art::Grown(sleeve, 1.4f * scale), Ink{Rgb(0x2A0C0A), 1});
    canvas.fill(sleeve, [=](float, float y) {
        return Art::Mix(Rgb(toLeft ? 0x3F7FC4 : 0xB83A2C), Rgb(0x2A1712), y / Art::Height(size));
    });
    limb(58, 56, 72, 56, 52); // the palm
    const bool isOpen = shape == Shape::Paper;
    for (int finger = 0; finger < 4; ++finger) {
        const auto y = 36 + 13.5f * static_cast<float>(finger);
        // For scissors the first two fingers are long and are spread by -14 and 6. For paper all
        // four are, by -7.5, -2.5, 2.5 and 7.5. Short fingers ignore the spread.
        const bool isLong = isOpen || (shape == Shape::Scissors && (finger == 0 || finger == 1));
        const float spread = isOpen ? (static_cast<float>(finger) - 1.5f) * 5 : finger == 0 ? -14 : 6;
        if (isLong)
            limb(80, y, finger == 3 ? 114 : 128, y + spread, 13);
        else
            limb(80, y, 94, y + 1, 14);
    }
    // The thumb comes last. On an open hand it points up and away; otherwise it lies over the
    // roots of the folded fingers.
    if (isOpen)
        limb(58, 38, 84, 14, 14);
    else
        limb(60, 66, 88, 60, 14);
    return canvas.picture();
}

// Boxes. They are solid models with a lid that opens.

Art::Picture DrawBox(Size size, float open, std::uint32_t colour, float light, float scale) {
    // The model stands on height 0, and y grows towards the back. open runs from 0 for closed to 1
    // for wide open. light multiplies the colours of wood and gold, but not the dark inside.
    Art::Solid solid;
    // The noise is stretched along x, as x is divided by 14 and z only by 3. That makes it look
    // like grain.
    const auto wood = solid.look(
        {.colour = Rgb(colour) * light, .paint = [=](const Art::Spot& spot) {
             return Rgb(colour) * light * (0.85f + 0.3f * Art::Clouds(spot.at.x / 14, spot.at.z / 3, 2, 4));
         }});
    const auto gold = solid.look({.colour = Art::Gold * light, .shine = 0.5f});
    const auto dark = solid.look({.colour = Rgb(0x120805), .line = 0});
    solid.box(Art::Shift({0, 0, 9}), {27, 17, 9}, wood);
    for (const float side : {-24.f, 0.f, 24.f}) solid.box(Art::Shift({side, -17.2f, 9}), {2, 0.8f, 9}, gold);
    // The body is a solid block, so a dark sheet just above its top at 18 stands for the hollow.
    // It is left out while the lid is as good as shut.
    if (open > 0.1f) solid.box(Art::Shift({0, 0, 18.2f}), {24, 14, 0.4f}, dark);
    // The hinge is the upper back edge of the body. Everything that belongs to the lid is placed
    // relative to it and so turns along: the wood, the bands and the clasp. An open of 0.7 turns
    // it by -1.225.
    const auto hinge = Art::Shift({0, 17, 18}) * Art::TurnX(-open * 1.75f);
    solid.box(hinge * Art::Shift({0, -17, 4}), {28, 18, 4}, wood);
    for (const float side : {-24.f, 0.f, 24.f})
        solid.box(hinge * Art::Shift({side, -17, 4}), {2.2f, 18.6f, 4.4f}, gold);
    solid.ball(hinge * Art::Shift({0, -35.5f, 1}), {4, 1.8f, 4}, gold);
    Art::Canvas canvas{size};
    canvas.draw(solid.draw({.turn = 0.12f, .scale = scale, .tilt = 0.6f}),
                {size.width / 2, size.height - static_cast<int>(15 * scale)});
    return canvas.picture();
}

// The picture that stands for a game in the hall.
Art::ButtonFaces Poster(const Art::Picture& sign) {
    // Each face of the button is kept as the ground, so the poster still shows the states of a
    // button. The paper leaves 12 pixels at the sides and 20 above and below; the sign is centred,
    // a hand of 112 by 90 at {16, 50}.
    Art::ButtonFaces faces = DrawButton({144, 190});
    for (auto& face : faces) {
        Art::Canvas canvas{face.size};
        canvas.draw(face, {});
        canvas.draw(Art::DrawPaper({120, 150}), {12, 20});
        canvas.draw(sign, {(144 - sign.size.width) / 2, (190 - sign.size.height) / 2});
        face = canvas.picture();
    }
    return faces;
}

Art::Picture DrawBow() {
    Art::Canvas canvas{{110, 130}};
    // Twenty short strokes follow a parabola. At steps -10 and 10 it ends in {32, 7} and {32,
    // 123}, where the two halves of the string below begin. Change the curve and the string has to
    // follow.
    for (int i = -10; i < 10; ++i) {
        const auto at = [](int step) {
            const float t = static_cast<float>(step) / 10;
            return Vec{78 - 46 * t * t, 65 + 58 * t};
        };
        const Vec from = at(i), to = at(i + 1);
        canvas.fill(Art::Stroke(from.x, from.y, to.x, to.y, 7), Art::Gilding(0, 130));
    }
    canvas.fill(Art::Stroke(32, 7, 20, 65, 1.4f), Rgb(0x3A2417));
    canvas.fill(Art::Stroke(32, 123, 20, 65, 1.4f), Rgb(0x3A2417));
    canvas.fill(Art::Stroke(18, 65, 104, 65, 3), Rgb(0x6B4420));
    canvas.fill(Art::Outline({{98, 58}, {110, 65}, {98, 72}}), Rgb(0x5A5A66));
    return canvas.picture();
}

// The hall.

ByteWriter HallBoards() {
    ImageGroup boards{
        Board(Hall,
              {{300, 18, 422, 44},
               {560, 20, 662, 42},
               {122, 378, 244, 410},
               {86, 108, 238, 134},
               {280, 108, 432, 134},
               {474, 108, 626, 134}},
              {}),
        Board(Game, {{358, 64, 458, 82}, {240, 104, 500, 130}, {240, 134, 500, 160}, {240, 208, 500, 234}},
              {})};
    return InterfaceImages(std::array{boards});
}

ByteWriter HallButtons() {
    using enum Art::Sign;
    // All 45 slots exist from the start, because the plain assignments below don't make the group
    // grow as Put does.
    ImageGroup images(45, Stored32(Art::DrawPanel({8, 8})));
    // The posters are only three slots apart, although a button has at least four faces. The
    // fourth face of each is overwritten by the next Put, so these calls have to stay in rising
    // order.
    Put(images, 1, Poster(DrawBow()));
    Put(images, 4, Poster(DrawBox({116, 100}, 0.7f, 0x9A4A24, 1, 1.5f)));
    Put(images, 7, Poster(DrawHand(Shape::Scissors, false, {112, 90}, 0.8f)));
    images[0] = Stored32(Art::DrawPanel({144, 190}));
    Put(images, 10, DrawButton({102, 34}));
    Put(images, 14, DrawButton({132, 32}));
    // Replaces the third face of the button at 14 with its fourth. It has to come after that Put,
    // and the Put at 17 then takes the slot behind it.
    images[16] = Stored32(DrawButton({132, 32})[3]);
    Put(images, 17, DrawButton({102, 34}));
    Put(images, 21, DrawButton({116, 26}));
    Put(images, 25, DrawButton({102, 34}));
    Put(images, 29, DrawButton({22, 36}, Minus));
    Put(images, 33, DrawButton({22, 36}, Plus));
    const auto row = Art::DrawRow({88, 50});
    images[37] = Stored32(row[2]);
    images[38] = Stored32(DrawButton({88, 50})[0]);
    Put(images, 39, DrawButton({17, 17}, Art::DrawItem({Art::ItemShape::Coins, 0xE3B660, 0xFFF0C0}, 14)));
    images[43] = Page({{U"游戏大厅", {300, 20}, 20},
                       {U"先买游戏币，再选一个游戏。", {60, 100}, 16},
                       {U"玩得多了，大奖盘就会打开。", {60, 140}, 16},
                       {U"点一下，关闭这一页。", {60, 340}, 14}});
    images[44] = Page({{U"买游戏币", {300, 20}, 20},
                       {U"用真气或斗志，再加金币来换。", {60, 100}, 16},
                       {U"每次以一百枚计算。", {60, 140}, 16},
                       {U"点一下，关闭这一页。", {60, 340}, 14}});
    return GroupedImages(std::array{images});
}

// Rock, paper and scissors.

Image Word(std::u32string_view text, int height, Size size) {
    // The canvas has a fixed size and the word is centred in it, so words of different lengths can
    // be exchanged without moving.
    Art::Canvas canvas{size};
    const Art::Picture word = Art::Lettering{}.draw(text, height);
    canvas.draw(word, {(size.width - word.size.width) / 2, (size.height - word.size.height) / 2});
    return Stored32(canvas.picture());
}

ByteWriter HandPictures() {
    ImageGroup boards{Board(Game,
                            {{50, 7, 570, 23},
                             {14, 52, 82, 244},
                             {14, 248, 82, 274},
                             {98, 150, 417, 271},
                             {101, 36, 176, 117},
                             {436, 65, 545, 174},
                             {567, 65, 676, 174},
                             {438, 236, 678, 300}},
                            {}),
                      Stored32(Art::DrawPanel({60, 24})),
                      Stored32(Art::DrawRow({60, 24})[2]),
                      Stored32(Art::DrawTitleBar({60, 24})),
                      Board({320, 230}, {{10, 34, 310, 220}}, {}),
                      Page({{U"猜拳", {330, 20}, 20},
                            {U"和七个人比石头、剪刀、布。", {60, 100}, 16},
                            {U"赢了可以继续，也可以带着奖品收手。", {60, 140}, 16},
                            {U"输了，就到此为止。", {60, 180}, 16},
                            {U"点一下，关闭这一页。", {60, 340}, 14}}),
                      Stored32(Art::DrawGauge(Gauge, Rgb(0xD9A63C)))};
    ImageGroup results, hands, digits;
    // Three small words come first, then the same three large ones: lost, won, drawn. The large
    // "won" is number 4.
    for (const int height : {26, 72})
        for (const auto* text : {U"输了", U"赢了", U"平手"})
            results.push_back(Word(text, height, height == 26 ? Size{104, 40} : Size{250, 100}));
    // Numbers 0 to 2 point to the right, 3 to 5 are the player's, both in the order of Shape.
    for (const bool own : {false, true})
        for (const Shape shape : {Shape::Rock, Shape::Paper, Shape::Scissors})
            hands.push_back(Stored32(DrawHand(shape, own)));
    // Each numeral has four pictures in a row, from large to small, so the third numeral at height
    // 58 is number 2 * 4 + 2 = 10. All share one canvas size and shrink around the same centre.
    for (const auto* digit : {U"一", U"二", U"三", U"四", U"五"})
        for (const int height : {84, 70, 58, 46}) digits.push_back(Word(digit, height, {90, 90}));
    return GroupedImages(std::array{boards, results, hands, Faces(DrawButton({102, 34})), digits,
                                    Faces(DrawButton({70, 24}))});
}

// The boxes.

ByteWriter BoxPictures() {
    constexpr Size box{82, 66}, chest{330, 170};
    // Slot 0 keeps this small panel, as nothing below writes to it.
    ImageGroup images(20, Stored32(Art::DrawPanel({8, 8})));
    // Each colour takes three slots: closed, closed but brighter, and open. The first fills 1 to
    // 3, the second 4 to 6.
    for (std::size_t kind = 0; const std::uint32_t colour : {0x8A4A28u, 0x2F5A8Au}) {
        images[1 + 3 * kind] = Stored32(DrawBox(box, 0, colour, 1, 1.25f));
        images[2 + 3 * kind] = Stored32(DrawBox(box, 0, colour, 1.35f, 1.25f));
        images[3 + 3 * kind] = Stored32(DrawBox(box, 1, colour, 1, 1.25f));
        ++kind;
    }
    std::vector<Rect> hollows{{50, 7, 570, 23}, {576, 2, 646, 26}, {48, 38, 382, 58}, {48, 60, 382, 296}};
    // Nine hollows in three rows. Place 5 is in column 2 and row 1, which gives {595, 143}.
    for (int place = 0; place < 9; ++place)
        hollows.push_back(Rect::at({435 + 80 * (place % 3), 65 + 78 * (place / 3)}, {76, 76}));
    images[7] = Board(Game, hollows, {});
    Put(images, 8, DrawButton({70, 24}));
    images[12] = Stored32(Art::DrawGauge(Gauge, Rgb(0xD9A63C)));
    images[13] = Stored32(Art::DrawGlow({78, 78}));
    images[14] = Page({{U"猜箱子", {320, 20}, 20},
                       {U"看清楚箱子里有什么。", {60, 100}, 16},
                       {U"箱子换过位置以后，选一个打开。", {60, 140}, 16},
                       {U"点一下，关闭这一页。", {60, 340}, 14}});
    // Five steps of the lid: 0, 0.25, 0.5, 0.75 and 1.
    for (std::size_t lid = 0; lid < 5; ++lid)
        images[15 + lid] = Stored32(DrawBox(chest, static_cast<float>(lid) / 4, 0x2F5A8A, 1.1f, 3));
    return GroupedImages(std::array{images});
}

// The board of prizes.

ImageGroup Lamps(int size) {
    // Four colours, numbered 0 to 3, the same range as the numbers WriteLamps puts into its
    // patterns.
    ImageGroup lamps;
    for (const std::uint32_t colour : {0xFF4030u, 0xFFC83Cu, 0x3FC46Fu, 0x4FA6FFu})
        lamps.push_back(Stored32(Art::DrawLamp(size, Rgb(colour))));
    return lamps;
}

ByteWriter PrizeBoard() {
    constexpr Size cell{66, 66}, panel{236, 284};
    std::vector<Rect> hollows{{124, 134, 320, 176}};
    ImageGroup boards{Board(Game, hollows, {}), Board(panel, {{56, 40, 228, 276}}, {})};
    ImageGroup opening, prizes, lights, digits;
    opening.push_back(Board(panel, {}, {})); // still closed
    // The gap widens evenly from the middle of the panel at 118: from 100 to 138 in the first
    // step, from 28 to 210 in the last.
    for (int step = 1; step < 6; ++step) {
        const int half = 18 * step;
        opening.push_back(Board(panel, {{118 - half, 30, 118 + half + 2, 210}}, {}));
    }
    // The pictures follow the order of GamePrizes, so a prize has the same number in both.
    for (const std::uint32_t prize : GamePrizes()) {
        Art::Canvas canvas{cell};
        canvas.draw(Art::DrawSlot(cell), {});
        canvas.draw(Art::DrawItem(LookOf(prize), 50), {8, 8});
        prizes.push_back(Stored32(canvas.picture()));
    }
    for (const float strength : {1.f, 0.6f}) {
        Art::Canvas canvas{{84, 84}};
        canvas.draw(Art::DrawGlow({80, 80}), {2, 2}, strength);
        canvas.fill(Art::Block(6, 6, 78, 78, 4), Ink{Rgb(0xFFE08A), 0.55f * strength}, 8);
        lights.push_back(Stored32(canvas.picture()));
    }
    for (int digit = 0; digit < 10; ++digit)
        digits.push_back(Stored32(Art::DrawSign(std::to_string(digit), 24, Rgb(0xFFD878))));
    return GroupedImages(std::array{boards, opening, prizes, lights, Lamps(14), digits, Lamps(10)});
}

// The lamps are between the prizes and the amount.
constexpr int InnerLamps = 28, OuterLamps = 18, Patterns = 17;

// Writes the places of the inner lamps and then two files of patterns, one for each number of
// lamps.
void WriteLamps(const DataFolder& folder) {
    Sections places{folder, {1, InnerLamps}};
    for (int lamp = 0; lamp < InnerLamps; ++lamp) {
        // Seven lamps to a side, clockwise from the upper left. Lamp 16 is step 2 of side 2, at
        // {266, 218}. There are just four sides, so more than 28 lamps would read past the end of
        // at.
        const int side = lamp / 7, step = lamp % 7;
        const Point at[] = {
            {119 + 29 * step, 87}, {324, 87 + 19 * step}, {324 - 29 * step, 218}, {119, 218 - 19 * step}};
        places.Ints({0, at[side].x, at[side].y});
    }
    places.Write("data\\inter\\BonusRewordNeon.dat");

    // Each pattern is a wave with its own length, speed and colour.
    for (const auto& [name, lamps] : {std::pair{"data\\inter\\NeonSignRes.dat", InnerLamps},
                                      std::pair{"data\\inter\\NeonSignRes01.dat", OuterLamps}}) {
        // After 33 zero bytes come the number of patterns, the number of lamps for each pattern,
        // and then ten frames for each lamp of each pattern.
        ByteWriter file;
        file.zeros(33).i32(Patterns);
        for (int pattern = 0; pattern < Patterns; ++pattern) file.i32(lamps);
        for (int pattern = 0; pattern < Patterns; ++pattern)
            for (int lamp = 0; lamp < lamps; ++lamp)
                for (int frame = 0; frame < 10; ++frame) {
                    // The wave is 3 to 6 lamps long and moves by one or two lamps a frame, towards
                    // the lower numbers. Two neighbours are lit and the rest get -1. Pattern 5 has
                    // length 4 and speed 2: in frame 0, lamp 0 gets colour 1, lamp 1 gets colour
                    // 2, and lamps 2 and 3 get -1.
                    const int wave = (lamp + frame * (1 + pattern % 2)) % (3 + pattern % 4);
                    file.i32(wave == 0 ? pattern % 4 : wave == 1 ? (pattern + 1) % 4 : -1);
                }
        if (!WriteWholeFile(folder.Resolve(name), file.data())) throw std::runtime_error{name};
    }
}

} // namespace

// Stands beside the pictures, so that they are drawn again when it changes.
const std::array<std::uint32_t, PrizeKinds>& GamePrizes() {
    // Static, because the caller gets a reference that has to outlive the call.
    static constexpr std::array<std::uint32_t, PrizeKinds> prizes = {30001, 30002, 30003, 30004, 30005,
                                                                     30017, 42001, 42101, 10702, 31001};
    return prizes;
}

Subject SmallGamesArt() {
    return {.pictures = {{"data\\inter\\MiniGameInter.dat", HallBoards},
                         {"data\\inter\\MiniGameBtn.dat", HallButtons},
                         {"data\\inter\\RPSMainUI.dat", HandPictures},
                         {"data\\inter\\TreasureMiniGameUI.dat", BoxPictures},
                         {"data\\inter\\MiniGameBonusUI.dat", PrizeBoard}},
            .write = WriteLamps};
}
