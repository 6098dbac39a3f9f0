/*
 * Makes the workshop's pictures and repaints some windows in groups that exist already.
 * WorkshopPictures appends boards, buttons and frames of fire to one list, where the order gives
 * each its number. AddWorkshopBoards instead writes to fixed places in the groups 8, 9 and 19 that
 * the caller passes, and makes the last two longer where needed. Both build on the same helpers
 * for a grid of nine squares and for a board with a closing cross.
 */
#include "TestWorld/WriteWorkshop.h"

#include "Support/At.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"

#include <array>

namespace {

using Art::ItemShape;
constexpr Size Bench{230, 376};
constexpr Rect Face = Rect::at({8, 23}, {69, 75});

// Three rows of three, counted from left to right. Square 5 is in column 2 and row 1, so it starts
// 75 pixels to the right of from and 37 below it. With a width of 37 and a step of 38, one pixel
// stays between neighbours.
std::vector<Rect> Squares(Point from) {
    std::vector<Rect> squares;
    for (int i = 0; i < 9; ++i)
        squares.push_back(Rect::at(from + Point{38 * (i % 3) - 1, 38 * (i / 3) - 1}, {37, 37}));
    return squares;
}

// The closing button is painted on the background, because the button itself is only visible under the
// pointer.
Image WithCross(const Image& board, Point at) {
    // The cross goes on a copy, so the board passed in stays unchanged. The result is stored in
    // the same way as that board.
    Art::Canvas canvas{board.picture.size};
    canvas.draw(board.picture, {});
    canvas.draw(Art::DrawButton({21, 21}, Art::Sign::Close)[0], at);
    return {canvas.picture(), board.stored};
}

Image MakingBoard(std::u32string_view name) {
    auto hollows = Squares({61, 193});
    hollows.push_back(Face);
    // A cross of 21 pixels at x = 209 ends exactly at the board's right border of 230.
    return WithCross(Board(Bench, hollows, {{name, {96, 4}, 16}}), {209, 0});
}

// The fire after a success is golden; after a failure it turns to smoke.
Art::Picture MakingFire(bool works, int moment) {
    constexpr Size size{256, 256};
    Art::Picture fire{size, {}, std::vector<std::uint32_t>(256 * 256)};
    // Moments 0 to 10 become times from about 0.05 to 0.95. The fire is strongest at moment 5,
    // where the time is 0.5 and flares is 1.
    const float time = (static_cast<float>(moment) + 0.5f) / 11, flares = std::sin(Art::Pi * time);
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x) {
            const float up = (206 - static_cast<float>(y)) / 200; // height above the lowest squares
            const float sway = 0.1f * std::sin(8 * up + 12 * time);
            const float away = std::abs((static_cast<float>(x) - 134) / 84 + sway);
            // The clouds are read further down as time passes, so the pattern seems to rise: a
            // whole run of time would move it by 7 * 40 = 280 pixels.
            const float curl = Art::Clouds(static_cast<float>(x) / 30, static_cast<float>(y) / 40 + 7 * time,
                                           3, works ? 4 : 9);
            const float height = Art::Mix(0.5f, 1.1f, flares);
            // This cuts the fire off at the bottom. It starts at y = 226, 20 pixels below the
            // height 0, and reaches about 0.58 in the last row.
            const float away2 = away * away, foot = 4 * std::max(0.f, -up - 0.1f);
            // Noise plus a base, less the distance from the middle, the height and the foot. As
            // height grows with flares, the same point loses less heat when the fire is strong,
            // and the flames reach higher.
            const float heat = Art::Unit(1.5f * curl + 0.45f - away2 - std::max(0.f, up) / height - foot);
            // A failed fire has no smoke up to moment 2, at time 0.23, and is nothing but smoke
            // from moment 8, at 0.77.
            const float smoke = works ? 0 : Art::Smooth(0.25f, 0.7f, time);
            const Art::Vec ember = Art::Rgb(works ? 0xC83A14 : 0x901C10);
            const Art::Vec tongue = Art::Rgb(works ? 0xFFC040 : 0xD86A28),
                           core = Art::Rgb(works ? 0xFFF6D0 : 0xF0B060);
            // Two ramps that meet at a heat of 0.55: ember turns to tongue below it, and tongue to
            // core above it.
            const Art::Vec flame = Art::Mix(Art::Mix(ember, tongue, Art::Smooth(0.15f, 0.55f, heat)), core,
                                            Art::Smooth(0.55f, 1, heat));
            const Art::Vec colour = Art::Mix(flame, Art::Rgb(0x6A645E) * (0.5f + 0.9f * curl), smoke);
            // The limit to 0 to 1 has to come before the conversion, since a larger value would
            // spill into the neighbouring byte of the pixel.
            const auto byte = [](float part) { return static_cast<std::uint32_t>(255 * Art::Unit(part)); };
            // Opacity is in the highest byte, then red, green and blue. When flares is 1, a heat
            // above about 0.56 is already opaque.
            At(fire.pixels, y * size.width + x) = byte(1.8f * heat * flares) << 24 | byte(colour.x) << 16 |
                                                  byte(colour.y) << 8 | byte(colour.z);
        }
    return fire;
}

void Add(ImageGroup& images, const Art::ButtonFaces& faces) {
    for (const auto& face : faces) images.push_back({face});
}

} // namespace

// The pictures by their numbers in the workshop's window.
ByteWriter WorkshopPictures() {
    Art::Lettering letters;
    // The numbers follow from the order: 0 is the general board, 1 and 2 the cross, 3 to 5 and 6
    // to 8 the two buttons, 9 to 19 the fire of a success, 20 to 30 that of a failure. The boards
    // of the three crafts start at 31.
    ImageGroup images{MakingBoard(U"打造")};
    const auto cross = Art::DrawButton({21, 21}, Art::Sign::Close);
    const auto make = Art::DrawButton({50, 22}, letters.draw(U"打造", 14));
    const auto close = Art::DrawButton({50, 22}, letters.draw(U"取消", 14));
    for (const auto* picture :
         {&cross[1], &cross[2], &make[0], &make[1], &make[2], &close[0], &close[1], &close[2]})
        images.push_back({*picture});
    for (const bool works : {true, false})
        for (int moment = 0; moment < 11; ++moment) images.push_back({MakingFire(works, moment)});

    struct Choice {
        std::u32string_view board;
        Size size;
        std::vector<Art::Item> things;
    };
    const Choice choices[] = {{U"兵器",
                               {44, 44},
                               {{ItemShape::Sword, 0xB8C4D0, 0xC9A05A},
                                {ItemShape::Sabre, 0xB8C4D0, 0x8A5736},
                                {ItemShape::Spear, 0xB8C4D0, 0xC03A2A}}},
                              {U"裁缝",
                               {36, 44},
                               {{ItemShape::Cap, 0x4A6FA0, 0xE3B660},
                                {ItemShape::Robe, 0x4A6FA0, 0xE3B660},
                                {ItemShape::Gloves, 0x8A5736, 0xE3B660},
                                {ItemShape::Boots, 0x8A5736, 0xE3B660}}},
                              {U"琢玉",
                               {36, 44},
                               {{ItemShape::Necklace, 0xA9784A, 0xE3B660},
                                {ItemShape::Pendant, 0x5FC09A, 0xC03A2A},
                                {ItemShape::Ring, 0xC07A3A, 0xE3B660},
                                {ItemShape::Ring, 0x5FC09A, 0xE3B660}}}};
    // A craft's board is followed directly by the buttons for its things, so one more thing moves
    // the numbers of all later crafts.
    for (const auto& [name, size, things] : choices) {
        images.push_back(MakingBoard(name));
        for (const Art::Item& thing : things) Add(images, Art::DrawButton(size, Art::DrawItem(thing, 30)));
    }
    return ImageList(images);
}

// Windows for setting jewels, depending on their number, for pills, for the healer, and for the other
// masters.
void AddWorkshopBoards(std::vector<ImageGroup>& old) {
    // Row i holds the corners of i + 1 sockets.
    const std::vector<Point> sockets[] = {
        {{98, 240}},
        {{68, 240}, {128, 240}},
        {{98, 205}, {68, 262}, {128, 262}},
        {{68, 210}, {128, 210}, {68, 270}, {128, 270}},
        {{98, 195}, {48, 230}, {148, 230}, {68, 285}, {128, 285}},
        {{68, 195}, {128, 195}, {38, 240}, {158, 240}, {68, 285}, {128, 285}}};
    ImageGroup& boards = old[19];
    // New places are filled with copies of the group's first picture, so the group can't be empty.
    // The length of 87 makes room for number 86 below.
    if (boards.size() < 87) boards.resize(87, boards.front());
    for (std::size_t i = 0; i < std::size(sockets); ++i) {
        std::vector<Rect> hollows{Rect::at({12, 24}, {69, 75})};
        for (const Point at : sockets[i]) hollows.push_back(Rect::at(at + Point{-1, 0}, {37, 37}));
        // One to five sockets use the numbers 17 to 21, but the board for six is number 86.
        boards[i == 5 ? 86 : 17 + i] =
            WithCross(Board({230, 377}, hollows, {{U"镶嵌", {96, 5}, 16}}), {210, 1});
    }
    boards[45] = Board({230, 250}, Squares({61, 50}), {{U"丹盘", {96, 14}, 16}});

    // Healers and officials share this board. The healer's own face covers the official's.
    Image& hall = old[8].front();
    hall = Board({285, 460}, {{28, 156, 258, 234}, {28, 266, 258, 400}, {19, 29, 88, 104}},
                 {{U"坐堂", {124, 8}, 16}});
    // The finished board is copied to a canvas for the face and then replaced by the result. The
    // face of 67 x 73 at (20, 30) leaves one pixel free on each side of its hollow.
    Art::Canvas sits{hall.picture.size};
    sits.draw(hall.picture, {});
    sits.draw(Art::DrawFace(Art::Dweller::Guard, {67, 73}), {20, 30});
    hall.picture = sits.picture();
    const auto face = [&](std::size_t number, Art::Dweller who, Point at) {
        auto& faces = old[9];
        // Only a group that is too short grows, and only up to this number: with 7 faces, number 8
        // makes it 9 long, and number 7 becomes a copy of the first.
        if (faces.size() <= number) faces.resize(number + 1, faces.front());
        faces[number] = {Art::DrawFace(who, {67, 73}), Stored::Block};
        // The place has to be set last, because the line before replaces the whole picture.
        faces[number].picture.place = at;
    };
    face(6, Art::Dweller::Herbalist, {20, 30});
    face(8, Art::Dweller::Smith, {19, 17});
    face(9, Art::Dweller::Smith, {19, 17});
}
