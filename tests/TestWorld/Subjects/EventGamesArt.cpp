// The pictures of the fair's betting games: archery, the beetle race and the dice. Their order is the one in
// which the games' windows name them.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"

using Art::Ink, Art::Rgb, Art::Vec;

namespace {

// Paints the pictures for the betting games' windows and gathers them into lists. The helpers at
// the top turn a picture into a stored image and put words, buttons and other pictures on it; the
// Draw functions build single things in layers, where later fills cover earlier ones; and the
// functions that return a ByteWriter line the results up in an ImageList, one for each data file.
// A picture put into the middle of a list moves the number of each one behind it.
Image Whole(Art::Picture picture) { return {std::move(picture), Stored::Argb}; }
// Takes just the picture from the board and stores it anew, so that boards have the same format as
// everything else here.
Image Plate(Size size, const std::vector<Rect>& hollows, const std::vector<Caption>& captions) {
    return Whole(Board(size, hollows, captions).picture);
}
Art::Picture Word(std::u32string_view text, int height = 13) { return Art::Lettering{}.draw(text, height); }

// A button takes one number in the list for each of its faces, which counts when working out the
// places behind it.
void Add(ImageGroup& images, const Art::ButtonFaces& faces) {
    for (const auto& face : faces) images.push_back(Whole(face));
}
void AddCross(ImageGroup& images) { Add(images, Art::DrawButton({18, 18}, Art::Sign::Close)); }
void AddButton(ImageGroup& images, Size size, std::u32string_view text) {
    Add(images, Art::DrawButton(size, Word(text)));
}

// Paints on a fresh canvas of the board's size and returns an image again, so calls can be nested
// to add several pictures.
Image With(Image board, const Art::Picture& picture, Point at) {
    Art::Canvas canvas{board.picture.size};
    canvas.draw(board.picture, {});
    canvas.draw(picture, at);
    return Whole(canvas.picture());
}

// A word on a golden ribbon.
Art::Picture Ribbon(std::u32string_view text, Size size) {
    Art::Canvas canvas{size};
    const float w = Art::Width(size), h = Art::Height(size);
    // The dark tails lie underneath. Their notches reach in to 9 from each end and the band starts
    // at 10, so the notches stay visible.
    canvas.fill(Art::Outline({{0, 3}, {w, 3}, {w - 9, h / 2}, {w, h - 3}, {0, h - 3}, {9, h / 2}}),
                Ink{Rgb(0x5A120C), 1});
    canvas.fill(Art::Block(10, 0, w - 10, h, 4),
                [=](float, float y) { return Art::Mix(Rgb(0xC23A26), Rgb(0x7A1A12), y / h); });
    canvas.fill(Art::Edge(Art::Block(10, 0, w - 10, h, 4), 1.5f), Art::Gilding(0, h));
    // The letters take six tenths of the height: 16 on a ribbon of 28.
    const auto word = Word(text, size.height * 6 / 10);
    canvas.draw(word, {(size.width - word.size.width) / 2, (size.height - word.size.height) / 2});
    return canvas.picture();
}

// The beetles, from above; they look up.

Art::Picture DrawBeetle(std::uint32_t colour, int step, float scale = 1) {
    // The beetle is designed on a field of 44 by 44, and scale enlarges everything together; at
    // 1.2 the side is 52, cut down from 52.8.
    const int side = static_cast<int>(44 * scale);
    Art::Canvas canvas{{side, side}};
    // Turns an offset from the beetle's middle, in unscaled units, into a place on the canvas.
    const auto at = [=](float x, float y) { return Vec{(22 + x) * scale, (22 + y) * scale}; };
    const auto line = [&](Vec from, Vec to, float width, Vec ink) {
        canvas.fill(Art::Stroke(from.x, from.y, to.x, to.y, width * scale), ink);
    };
    const Vec black = Rgb(0x17100C);
    for (const float left : {-1.f, 1.f}) {
        for (int leg = 0; leg < 3; ++leg) {
            // Neighbouring legs swing in opposite directions, and so do the two legs of a pair.
            // The other step turns all of them round, so two pictures are enough to make it run.
            const float swing = ((leg + step + (left > 0)) % 2 == 0 ? 1.f : -1.f) * 3;
            const float y = -6 + 7 * static_cast<float>(leg);
            const Vec knee = at(left * 14, y - 2 + swing);
            line(at(left * 7, y), knee, 2.4f, black);
            line(knee, at(left * 18, y + 4 + swing), 1.8f, black);
        }
        line(at(left * 2, -16), at(left * 7, -20), 1.6f, black); // the horns
    }
    // Gives roughly the distance to the edge, negative inside, so that Grown can widen the shape.
    // The half axes are width and height times scale: 9.5 at a scale of 2 reaches 19 pixels from
    // the middle.
    const auto oval = [=](float x, float y, float width, float height) {
        const Vec middle = at(x, y);
        return [=](float px, float py) {
            return (std::hypot((px - middle.x) / width, (py - middle.y) / height) - scale) *
                   std::min(width, height);
        };
    };
    canvas.fill(oval(0, -12, 5.5f, 5.5f), black);
    // A slightly larger black shell first; what the coloured one leaves uncovered is its outline.
    canvas.fill(Art::Grown(oval(0, 3, 9.5f, 13), 1.2f * scale), black);
    const Vec shine = at(-3.5f, -2);
    canvas.fill(oval(0, 3, 9.5f, 13), [=](float x, float y) {
        // The light is strongest at the shine, where the colour is three quarters white, and fades
        // with the distance from it.
        const float light = std::exp(-std::hypot(x - shine.x, (y - shine.y) / 1.5f) / (5 * scale));
        return Art::Mix(Rgb(colour) * 0.75f, Rgb(0xFFFFFF), 0.75f * light);
    });
    // These lines must come after the shell, which would cover them.
    line(at(0, -8), at(0, 15), 1.1f, black);
    line(at(-8, -6), at(8, -6), 1.1f, black);
    return canvas.picture();
}
// Red, blue and green. The order is that of the beetles in a bet, and both the running pictures
// and the betting board follow it.
constexpr std::uint32_t Colours[] = {0xD8382A, 0x2F8ADC, 0x3FAE4A};

// Two steps for each colour, so counting from 0 a picture stands at 2 * colour + step: the blue
// one's second step is 3.
ByteWriter Beetles() {
    ImageGroup images;
    for (const auto colour : Colours)
        for (const int step : {0, 1}) images.push_back(Whole(DrawBeetle(colour, step)));
    return ImageList(images);
}

Image Meadow() {
    constexpr Size size{446, 418};
    const float w = Art::Width(size), h = Art::Height(size);
    Art::Canvas canvas{size};
    canvas.fill(Art::Block(0, 0, w, h, 10), Art::Gilding(0, h));
    canvas.fill(Art::Block(2, 2, w - 2, h - 2, 9), [](float x, float y) {
        return Art::Mix(Art::Wood, Art::DarkWood, Art::Clouds(x / 40, y / 4, 3, 3));
    });
    canvas.fill(Art::Block(12, 12, w - 12, h - 12, 6), [=](float x, float y) {
        // The clouds shift the height at which grass turns into sand, so the border wavers instead
        // of running straight across.
        const float sand = Art::Smooth(210, 290, y + 40 * Art::Clouds(x / 50, y / 50, 3, 7));
        const Vec grass = Art::Mix(Rgb(0x4E7A2E), Rgb(0x86A84A), Art::Clouds(x / 26, y / 26, 4, 5));
        const Vec earth = Art::Mix(Rgb(0xB08A56), Rgb(0xD8B880), Art::Clouds(x / 14, y / 14, 4, 9));
        // The distance from the panel's edge, which is 0 at its border. The ground there has 0.6
        // of its brightness, 0.8 after 6 pixels and all of it from 12 on.
        const float rim = std::min(std::min(x, w - x), std::min(y, h - y)) - 12;
        return Art::Mix(grass, earth, sand) * Art::Mix(0.6f, 1, Art::Unit(rim / 12));
    });
    Art::Chance chance{31};
    for (int blade = 0; blade < 260; ++blade) {
        // The blades start no lower than 232, where the sand begins to take over, and keep clear
        // of the holes.
        const float x = chance(18, w - 18), y = chance(20, 232);
        canvas.fill(Art::Stroke(x, y, x + chance(-3, 3), y - chance(4, 8), 1.5f, 0.4f),
                    Ink{Art::Mix(Rgb(0x3C6A22), Rgb(0xA8C860), chance()), 0.8f});
    }
    for (int hole = 0; hole < 5; ++hole) {
        // The holes stand at 55, 139, 223, 307 and 391, evenly around the middle of a meadow 446
        // wide.
        const float x = 55 + 84 * static_cast<float>(hole), y = 342;
        // The factor flattens the circle: 27 pixels to each side, but only about 23 up and down.
        // The larger one is the heap of earth around the hole.
        const auto oval = [=](float grown) {
            return [=](float px, float py) { return std::hypot(px - x, (py - y) * 1.15f) - 27 - grown; };
        };
        canvas.fill(oval(6), Ink{Rgb(0x8A6236), 0.9f}, 5);
        canvas.fill(
            oval(0),
            [=](float px, float py) {
                // Dark at the top and lighter towards the bottom, which makes the hole look deep.
                return Art::Mix(Rgb(0x1A0F08), Rgb(0x4A3018),
                                Art::Smooth(y - 6, y + 26, py) * (0.8f + 0.2f * Art::Noise(px / 6, py / 6)));
            },
            2);
        // The signs count from 1, while the server's draw counts the holes from 0.
        const auto number = Art::DrawSign(std::to_string(hole + 1), 22, Rgb(0xFFD878));
        canvas.draw(number, {static_cast<int>(x) - number.size.width / 2, 376});
    }
    return Whole(canvas.picture());
}

// Serves the beetles and the dice alike. The sign is centred on {40, 38}, the middle of the first
// hollow, and has to fit into its 60 by 56.
Image Invitation(std::u32string_view title, const Art::Picture& sign) {
    constexpr Size size{250, 332};
    return With(Plate(size, {{10, 10, 70, 66}, {14, 92, 236, 290}}, {{title, {78, 10}, 16}}), sign,
                {40 - sign.size.width / 2, 38 - sign.size.height / 2});
}

ByteWriter BeetleBoards() {
    std::vector<Rect> hollows{{18, 28, 76, 128}, {184, 60, 252, 82}, {184, 314, 272, 334}};
    std::vector<Caption> captions{{U"上次", {34, 10}},
                                  {U"甲虫赛跑", {110, 14}, 18},
                                  {U"剩余时间", {126, 64}},
                                  {U"它们会钻进哪几个洞？", {112, 112}, 13},
                                  {U"奖池", {148, 317}}};
    // Each hollow sits centred below its beetle: 116 + 17 and 111 + 22 are both 133, and both move
    // on by 58.
    for (int beetle = 0; beetle < 3; ++beetle)
        hollows.push_back(Rect::at({116 + 58 * beetle, 227}, {34, 20}));
    Image bets = Plate({296, 384}, hollows, captions);
    for (int beetle = 0; beetle < 3; ++beetle)
        bets = With(std::move(bets), DrawBeetle(Colours[beetle], 0), {111 + 58 * beetle, 180});
    // At a scale of 2 this one is 88 pixels wide and fills the lower left of the board.
    bets = With(std::move(bets), DrawBeetle(0x7A4A2A, 0, 2), {10, 190});
    // The four boards come first, then the three ribbons in the order of the start, then the
    // buttons.
    ImageGroup images{Invitation(U"甲虫赛跑", DrawBeetle(Colours[0], 0, 1.2f)),
                      std::move(bets),
                      Meadow(),
                      Plate({230, 104}, {{86, 13, 210, 35}, {8, 67, 176, 89}},
                            {{U"奖金", {34, 17}}, {U"它们钻进了", {54, 44}, 14}}),
                      Whole(Ribbon(U"预备", {50, 28})),
                      Whole(Ribbon(U"就位", {50, 28})),
                      Whole(Ribbon(U"跑！", {62, 36}))};
    AddCross(images);
    AddButton(images, {72, 28}, U"退出");
    AddButton(images, {72, 28}, U"下注");
    AddButton(images, {44, 26}, U"好");
    AddButton(images, {46, 26}, U"参加");
    // These five must stay together and in order, so that a hole's buttons can be found by its
    // number.
    for (int hole = 1; hole <= 5; ++hole)
        Add(images, Art::DrawButton({36, 26}, Art::DrawSign(std::to_string(hole), 16, Art::Gold)));
    return ImageList(images);
}

// Archery.

Art::Picture DrawWheel() {
    constexpr float middle = 102;
    Art::Canvas canvas{{204, 204}};
    struct Ring {
        float radius;
        std::uint32_t light, dark;
    };
    // From the outside in: the rim, then the three fields for the rings that Archery counts as 1,
    // 2 and 3. Each disc covers the middle of the one before, so the largest must come first.
    constexpr Ring rings[] = {{101, 0xE0B070, 0x8A5A30},
                              {98, 0xF2E6CC, 0xD8C49A},
                              {67, 0x4F93D8, 0x2F6AAE},
                              {31, 0xF04A34, 0xB82A1C}};
    for (const auto& [radius, light, dark] : rings)
        canvas.fill(Art::Disc(middle, middle, radius), [=](float x, float y) {
            // Wedges, so that one sees the wheel turn.
            const bool even =
                static_cast<int>((std::atan2(y - middle, x - middle) + Art::Pi) / (Art::Pi / 6)) % 2 == 0;
            return Rgb(even ? light : dark);
        });
    // The golden lines wait until all discs are painted, or a smaller disc would cover part of
    // them.
    for (const float radius : {98.f, 67.f, 31.f})
        canvas.fill(Art::Edge(Art::Disc(middle, middle, radius), 2), Art::Gold);
    canvas.fill(Art::Disc(middle, middle, 5), Art::Gold);
    return canvas.picture();
}

Art::Picture DrawWheelBow() {
    Art::Canvas canvas{{134, 28}};
    // Steps run from -12 to 12 along the bow. The middle is at {67, 6} and the tips at {6, 19} and
    // {128, 19}, so the arms bend down towards the string.
    const auto at = [](int step) {
        const float t = static_cast<float>(step) / 12;
        return Vec{67 + 61 * t, 6 + 13 * t * t * (1.35f - 0.35f * t * t)};
    };
    // The string runs from both tips to a point at 25, below them, as if it were drawn.
    canvas.fill(Art::Stroke(at(-12).x, at(-12).y, 67, 25, 1.3f), Rgb(0xF0E8D8));
    canvas.fill(Art::Stroke(at(12).x, at(12).y, 67, 25, 1.3f), Rgb(0xF0E8D8));
    // The whole dark outline is painted before the wood. In a single loop each piece's outline
    // would cover the end of the piece before it.
    for (int step = -12; step < 12; ++step) {
        const Vec from = at(step), to = at(step + 1);
        // The bow thins from 6.5 in the middle to 2.9 at the left tip. The same formula stands in
        // the loop below, and both must agree for an even outline.
        const float thick = 6.5f - 0.3f * static_cast<float>(std::abs(step));
        canvas.fill(Art::Stroke(from.x, from.y, to.x, to.y, thick + 2), Rgb(0x2A140A));
    }
    for (int step = -12; step < 12; ++step) {
        const Vec from = at(step), to = at(step + 1);
        const float thick = 6.5f - 0.3f * static_cast<float>(std::abs(step));
        canvas.fill(Art::Stroke(from.x, from.y, to.x, to.y, thick),
                    std::abs(step) < 2 ? Rgb(0xB8321E) : Rgb(0xC8863C));
    }
    return canvas.picture();
}

// The arrow points up, with its tip at the top edge. The shaft starts at 12, under the head, which
// is painted later and hides its end.
Art::Picture DrawWheelArrow() {
    Art::Canvas canvas{{18, 84}};
    canvas.fill(Art::Stroke(9, 12, 9, 80, 4.6f), Rgb(0x2A140A));
    canvas.fill(Art::Stroke(9, 12, 9, 80, 2.8f), Rgb(0xE8C890));
    canvas.fill(Art::Outline({{9, 0}, {15, 17}, {9, 14}, {3, 17}}), Rgb(0xD8E0E8));
    canvas.fill(Art::Edge(Art::Outline({{9, 0}, {15, 17}, {9, 14}, {3, 17}}), 1), Rgb(0x3A4450));
    for (int feather = 0; feather < 4; ++feather) {
        // The feathers start at 62, 67, 72 and 77; the last one ends at 83 and just fits into the
        // height of 84.
        const float y = 62 + 5 * static_cast<float>(feather);
        for (const float side : {-1.f, 1.f})
            canvas.fill(Art::Stroke(9, y, 9 + side * 7, y + 6, 2.6f, 1), Rgb(0xE0402A));
    }
    return canvas.picture();
}

ByteWriter ArcheryBoards() {
    ImageGroup images{Plate({300, 182}, {{14, 42, 286, 138}},
                            {{U"转盘射箭", {112, 12}, 18},
                             {U"转盘飞转，你只有一支箭。", {28, 52}, 14},
                             {U"力量越足，射得越准：", {28, 78}, 14},
                             {U"等箭满力时，单击射出。", {28, 104}, 14}})};
    AddCross(images);
    AddButton(images, {46, 26}, U"参加");
    AddButton(images, {46, 26}, U"离开");
    AddButton(images, {52, 28}, U"收箭");
    return ImageList(images);
}

ByteWriter ArcheryTarget() {
    // The gauge is 6 pixels smaller than the track in both directions, which leaves a border of 3
    // all round when it is centred.
    return ImageList(ImageGroup{Whole(DrawWheel()), Whole(DrawWheelBow()), Whole(DrawWheelArrow()),
                                Whole(Art::DrawTrack({146, 16})),
                                Whole(Art::DrawGauge({140, 10}, Rgb(0xE0902A)))});
}

// The dice.

Art::Picture DrawDie(int face, float turn, float scale = 1) {
    const int side = static_cast<int>(44 * scale);
    const float middle = static_cast<float>(side) / 2;
    Art::Canvas canvas{{side, side}};
    // Turns the point that is asked about backwards instead of the shape, which makes the shape
    // appear turned forwards, clockwise on the canvas. At 0 nothing changes.
    const auto turned = [=](auto shape) {
        return [=](float x, float y) {
            const float px = x - middle, py = y - middle;
            return shape(middle + px * std::cos(turn) + py * std::sin(turn),
                         middle - px * std::sin(turn) + py * std::cos(turn));
        };
    };
    // A turned die needs room for its corners: with 16 and the rounding of 6 they reach about 20
    // of the 22 pixels from the middle, while 20 would stick out of the canvas.
    const float half = (turn == 0 ? 20 : 16) * scale;
    const auto body =
        turned(Art::Block(middle - half, middle - half, middle + half, middle + half, 6 * scale));
    canvas.fill(Art::Grown(body, 1), Rgb(0x4A3018));
    // This shading isn't turned with the body, so the light comes from the upper left however the
    // die lies.
    canvas.fill(body, [=](float x, float y) {
        return Art::Mix(Rgb(0xFFFAEC), Rgb(0xD8C8A4), (x + y) / (4 * middle));
    });
    const float step = half * 0.55f;
    // Takes places on a grid from -1 to 1; turned brings the dot along with the die. The ones and
    // fours are red, and the single dot of a one is larger.
    const auto dot = [&](float x, float y) {
        const bool isRed = face == 1 || face == 4;
        canvas.fill(
            turned(Art::Disc(middle + x * step, middle + y * step, half * (face == 1 ? 0.34f : 0.2f))),
            Rgb(isRed ? 0xC8281C : 0x20242C));
    };
    // The dots add up: an odd face has the middle, from 2 on there is one diagonal, from 4 on the
    // other, and a 6 adds the two at the sides. So 5 is 1 + 2 + 2.
    if (face % 2 == 1) dot(0, 0);
    if (face >= 2) dot(-1, -1), dot(1, 1);
    if (face >= 4) dot(1, -1), dot(-1, 1);
    if (face == 6) dot(-1, 0), dot(1, 0);
    return canvas.picture();
}

Art::Picture DrawCup() {
    Art::Canvas canvas{{100, 112}};
    const auto body = Art::Outline({{14, 20}, {86, 20}, {76, 104}, {24, 104}});
    canvas.fill(Art::Grown(body, 1.5f), Rgb(0x20100A));
    canvas.fill(body, [](float x, float y) {
        // Goes from 0 at the sides through 1 in the middle, at 50, so the cup is bright in front
        // and dark at the edges and looks round.
        const float round = std::sin(Art::Unit((x - 14) / 72) * Art::Pi);
        const bool band = y < 32 || y > 92;
        return (band ? Art::Gold : Rgb(0xA82A1E)) * Art::Mix(0.45f, 1.05f, round);
    });
    // An ellipse of 36 by 11 around the middle of the upper edge. Shrunk by 2 and painted dark, it
    // leaves a golden rim.
    const auto mouth = [](float x, float y) { return std::hypot((x - 50) / 36, (y - 20) / 11) * 11 - 11; };
    canvas.fill(mouth, Art::Gold);
    canvas.fill(Art::Grown(mouth, -2), Rgb(0x1A0A06));
    return canvas.picture();
}

Art::Picture DrawPawn(std::uint32_t colour) {
    Art::Canvas canvas{{26, 38}};
    const auto shape =
        Art::Both(Art::Disc(13, 9, 7.5f), Art::Outline({{10, 12}, {16, 12}, {23, 35}, {3, 35}}));
    canvas.fill(Art::Grown(shape, 1.3f), Rgb(0x1A0E08));
    canvas.fill(shape, [=](float x, float y) {
        // The brightest spot is at {9, 8}, with 35 percent of the colour and the rest white. The
        // second factor darkens the pawn towards its foot.
        return Art::Mix(Rgb(0xFFFFFF), Rgb(colour), Art::Unit(0.35f + std::hypot(x - 9, (y - 8) / 2) / 12)) *
               Art::Mix(1, 0.7f, y / 38);
    });
    return canvas.picture();
}

// Shared by the betting board and the table, so that each side has the same colour on both.
constexpr std::uint32_t LargeColour = 0x8A1E16, SmallColour = 0x1E4A8A;

Art::Picture DrawMedal(std::u32string_view text, std::uint32_t colour) {
    Art::Canvas canvas{{40, 40}};
    canvas.fill(Art::Disc(20, 20, 19), Art::Gilding(0, 40));
    // Two pixels smaller than the gilded disc, whose rest is the rim.
    canvas.fill(Art::Disc(20, 20, 17), Rgb(colour));
    const auto word = Word(text, 20);
    canvas.draw(word, {20 - word.size.width / 2, 20 - word.size.height / 2});
    return canvas.picture();
}

// The dice lie in a tray on the left.
Image DrawTable() {
    // The places of the medals add this width, but the corners below already contain it: 82 is 32
    // + 50. A different width means changing the corners as well.
    constexpr int tray = 50;
    constexpr Size size{206 + tray, 204};
    const float w = Art::Width(size), h = Art::Height(size);
    Art::Canvas canvas{size};
    canvas.fill(Art::Block(0, 0, w, h, 8), Art::Gilding(0, h));
    canvas.fill(Art::Block(2, 2, w - 2, h - 2, 7), Rgb(0x4A2415));
    canvas.fill(Art::Block(7, 7, w - 7, h - 7, 4), [](float x, float y) {
        return Art::Mix(Rgb(0x1C5A3C), Rgb(0x2F7A54), Art::Clouds(x / 30, y / 30, 4, 2));
    });
    canvas.fill(Art::Block(7, 7, tray, h - 7, 4), Rgb(0x35190E));
    // Lines from the pieces' corners to the fields.
    const Vec corners[] = {{82, 38}, {224, 38}, {224, 175}, {82, 175}};
    for (std::size_t i = 0; i < 4; ++i) {
        // The remainder leads from the last corner back to the first and closes the frame.
        const Vec from = corners[i], to = corners[(i + 1) % 4];
        canvas.fill(Art::Stroke(from.x, from.y, to.x, to.y, 2), Ink{Art::Gold, 0.7f});
    }
    canvas.fill(Art::Stroke(224, 38, 82, 175, 2), Ink{Art::Gold, 0.7f});
    // The medals come after the lines and cover their ends, and the seven covers the middle of the
    // diagonal.
    canvas.draw(DrawMedal(U"大", LargeColour), {12 + tray, 12});
    canvas.draw(DrawMedal(U"小", SmallColour), {154 + tray, 152});
    canvas.draw(DrawMedal(U"七", 0x5A4A2A), {83 + tray, 80});
    return Whole(canvas.picture());
}

ByteWriter DicePictures() {
    Art::Canvas resting{{90, 80}};
    resting.draw(DrawDie(5, 0, 0.9f), {2, 36});
    resting.draw(DrawDie(1, 0.35f, 0.95f), {44, 30});
    const auto sign = DrawDie(4, 0.3f, 1.2f);
    // Ten pictures stand before the dice, so counting from 0 the straight faces are at 10 to 15
    // and the turned ones at 16 to 21. Both glows look alike, but each has its own place.
    ImageGroup images{
        Invitation(U"掷骰子", sign),
        Plate({300, 200}, {{152, 52, 220, 76}, {50, 88, 250, 112}},
              {{U"掷骰子", {120, 12}, 18}, {U"剩余时间", {84, 56}}, {U"你押哪边？", {110, 126}, 14}}),
        With(With(With(Plate({296, 384},
                             {{186, 58, 254, 80},
                              {132, 133, 230, 155},
                              {132, 190, 230, 212},
                              {240, 142, 286, 286},
                              {134, 290, 230, 312}},
                             {{U"掷骰子", {134, 12}, 18},
                              {U"剩余时间", {126, 62}},
                              {U"上次", {251, 122}},
                              {U"奖池", {104, 293}}}),
                       DrawMedal(U"大", LargeColour), {86, 126}),
                  DrawMedal(U"小", SmallColour), {86, 183}),
             DrawCup(), {2, 230}),
        Whole(resting.picture()),
        DrawTable(),
        Plate({126, 204}, {{12, 78, 114, 100}}, {{U"结果", {44, 14}, 18}}),
        Whole(DrawPawn(0x3A7AD0)),
        Whole(DrawPawn(0xD83A2A)),
        Whole(Art::DrawGlow({46, 46})),
        Whole(Art::DrawGlow({46, 46}))};
    for (int face = 1; face <= 6; ++face) images.push_back(Whole(DrawDie(face, 0)));
    // Each face lies at a different angle, from 0.45 to 2.7. None of them is 0, so all six get the
    // smaller body of a turned die.
    for (int face = 1; face <= 6; ++face)
        images.push_back(Whole(DrawDie(face, 0.45f * static_cast<float>(face))));
    AddCross(images);
    AddButton(images, {58, 30}, U"大");
    AddButton(images, {58, 30}, U"小");
    AddButton(images, {72, 28}, U"退出");
    AddButton(images, {44, 26}, U"好");
    AddButton(images, {46, 26}, U"参加");
    return ImageList(images);
}

} // namespace

// Hands over the functions themselves and not their results, and has no part in serving the games.
Subject EventGamesArt() {
    return {.pictures = {{"data\\Event\\event_beetle_main.dat", BeetleBoards},
                         {"data\\Event\\event_beetle_go.dat", Beetles},
                         {"data\\Event\\event_bow_main.dat", ArcheryBoards},
                         {"data\\Event\\event_bow_tg.dat", ArcheryTarget},
                         {"data\\Event\\event_dice_main.dat", DicePictures}}};
}
