// The windows of dungeons, and the reward cards.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

using Art::DrawButton;
using Art::Dweller;
using Art::Rgb;

// Takes the picture by value and moves it on, so a freshly drawn one isn't copied.
Image Packed(Art::Picture picture) { return {std::move(picture), Stored::Packed}; }
Image Board(Size size, const std::vector<Rect>& hollows) { return Packed(Art::DrawBoard(size, hollows)); }

// The two backgrounds for choosing a dungeon. Only one has room for a message.
Image ChoiceBoard(bool withWords) {
    // Three hollows are common to both boards. The one for the message is added last, as a strip
    // of 256 by 20 pixels above the others.
    std::vector<Rect> hollows{{19, 56, 277, 170}, {22, 226, 212, 308}, {286, 75, 443, 207}};
    if (withWords) hollows.push_back({110, 20, 366, 40});
    return Board({450, 318}, hollows);
}

// A reward card. Its back shows the reason for it.
constexpr Size Card{117, 160};

Image CardFace() {
    Art::Canvas canvas{Card};
    // The paper must come first, since the slot and the panel are drawn over it. Both are 109 wide
    // and start at 4, which leaves 4 pixels on each side of the 117. The slot ends at 22 + 109 =
    // 131, just above the panel at 132.
    canvas.draw(Art::DrawPaper(Card), {});
    canvas.draw(Art::DrawSlot({109, 109}), {4, 22});
    canvas.draw(Art::DrawPanel({109, 22}), {4, 132}); // for the name
    return Packed(canvas.picture());
}
Image CardBack(std::uint32_t colour, Art::ItemShape sign) {
    Art::Canvas canvas{Card};
    canvas.draw(Art::DrawTitleBar(Card), {});
    // The colour covers all but a border of 10 pixels. At an opacity of 0.55 the bar beneath still
    // shows through.
    canvas.fill(Art::Block(10, 10, 107, 150, 6), Art::Ink{Rgb(colour), 0.55f});
    // The sign is 64 pixels large and centred: (160 - 64) / 2 = 48 from the top, and (117 - 64) /
    // 2, rounded down to 26, from the left.
    canvas.draw(Art::DrawItem({sign, colour, 0xFFF0C0}, 64), {26, 48});
    return Packed(canvas.picture());
}

// Gives the first face to the first number, the second face to the second number, and so on. With
// {8, 10, 9}, face 1 goes to 10 and face 2 to 9. A shorter list leaves the later faces out. The
// numbers must already exist in the group, because nothing is appended here.
void Put(ImageGroup& images, std::initializer_list<std::size_t> numbers, const Art::ButtonFaces& faces) {
    for (std::size_t face = 0; const std::size_t number : numbers) images[number] = Packed(faces[face++]);
}

ImageGroup Parts() {
    // Creates all 35 entries at once so that they can be set by number in any order. Each of them
    // is replaced below, so the small panel is only a filler. A new number above 34 needs a larger
    // count here.
    ImageGroup images(35, Packed(Art::DrawPanel({16, 16})));
    images[0] = Board({524, 402}, {{20, 70, 512, 206}, {30, 228, 388, 392}});
    images[1] = ChoiceBoard(true);
    images[2] = Board({524, 332}, {{184, 35, 424, 56}, {24, 95, 282, 209}, {296, 100, 510, 206}});
    images[3] = Packed(Art::DrawPanel({98, 26}));
    images[4] = Packed(Art::DrawLamp(17, Rgb(0xE0A23A)));
    images[5] = Board({538, 332}, {{12, 54, 526, 272}});
    images[33] = ChoiceBoard(false);
    images[34] = Board({538, 332}, {{12, 54, 526, 272}, {12, 276, 396, 322}});

    // Only the first face of each box is used: the empty one becomes 6, the checked one 7.
    const auto check = Art::DrawCheckBox(20, true, true), empty = Art::DrawCheckBox(20, false, true);
    images[6] = Packed(empty[0]);
    images[7] = Packed(check[0]);
    const auto row = Art::DrawRow({138, 24});
    Put(images, {8, 10, 9}, row); // normal, under the pointer, chosen
    Put(images, {11, 13, 12}, DrawButton({76, 22}));
    Put(images, {14, 16, 15}, DrawButton({50, 24}));
    Put(images, {29, 31, 30}, DrawButton({40, 24}, Art::Sign::Talk));
    // The buttons for open and closed rooms. Each shows the other's picture while it is pressed.
    const auto open = DrawButton({26, 24}, Art::DrawMark(Art::Mark::Person, 18));
    const auto secret = DrawButton({26, 24}, Art::DrawMark(Art::Mark::Key, 18));
    // Two numbers take just the first two faces. The middle numbers, 18 and 21, are set separately
    // below.
    Put(images, {17, 19}, open);
    Put(images, {20, 22}, secret);
    images[18] = Packed(open[0]);
    images[21] = Packed(secret[0]);

    // Four places of 22 pixels make up the height of 88. Each mark of 18 pixels has a margin of 2,
    // so they start at 2, 24, 46 and 68.
    Art::Canvas places{{22, 88}}; // for the waiting players
    for (int place = 0; place < 4; ++place)
        places.draw(Art::DrawMark(Art::Mark::Person, 18), {2, 22 * place + 2});
    images[23] = Packed(places.picture());

    images[25] = CardBack(0x7C2419, Art::ItemShape::Gem);
    images[26] = CardBack(0x2F6FC8, Art::ItemShape::Token);
    images[27] = CardBack(0x4F9B7E, Art::ItemShape::Charm);
    images[24] = CardBack(0x9A5AC4, Art::ItemShape::Book);
    images[28] = CardFace();
    images[32] = {Art::DrawItem({Art::ItemShape::Fang, 0xF0E0C0, 0}, 20),
                  Stored::Blended}; // shown over players in a dungeon
    return images;
}

// The picture of a dungeon: its boss in a dark cave.
Image Cave(Dweller boss, std::uint32_t light) {
    constexpr Size size{256, 112};
    Art::Canvas canvas{size};
    // Computes every pixel from its position. The glow is 1 at (128, 60) and falls to about 37%
    // some 71 pixels to the side but only 37 pixels up or down, so it is a wide oval. The factor
    // 0.75 keeps a quarter of the dark colour even in its middle, and the clouds then vary the
    // brightness like rock.
    canvas.fill(Art::Everywhere(), [light](float x, float y) {
        const float glow = std::exp(-((x - 128) * (x - 128) / 5000 + (y - 60) * (y - 60) / 1400));
        const float rock = Art::Clouds(x / 26, y / 14, 4, 31);
        return Art::Mix(Rgb(0x0C0806), Rgb(light), glow * 0.75f) * (0.45f + rock);
    });
    // The face goes on after the cave, or the fill would cover it. It is centred across: 84 + 88 +
    // 84 = 256.
    canvas.draw(Art::DrawFace(boss, {88, 104}), {84, 6});
    return Packed(canvas.picture());
}

ByteWriter Dungeons() {
    ImageGroup caves{Cave(Dweller::FireApe, 0xC8501E), Cave(Dweller::Ghost, 0x3A6AA8),
                     Cave(Dweller::Walker, 0x5A8A3A), Cave(Dweller::YoungApe, 0xB89030)};
    while (caves.size() < 20) caves.push_back(caves[0]);
    // Group 0 has the parts of the windows, group 1 the caves. Only four caves are drawn; the
    // other 16 of the 20 repeat the first one.
    return GroupedImages(std::array{Parts(), caves});
}

// The board with the dragon's dungeons.
ByteWriter DragonBoard() {
    ImageGroup images{Board({456, 362}, {{24, 92, 428, 320}})};
    // The names follow the order in which the faces are returned, but the file needs another one.
    // After the board at 0, the pressed face is 1, the disabled one 2, the one under the pointer 3
    // and the normal one 4. The panel is then 5.
    const auto [normal, hover, pressed, disabled] = DrawButton({92, 22});
    for (const auto& face : {pressed, disabled, hover, normal}) images.push_back(Packed(face));
    images.push_back(Packed(Art::DrawPanel({120, 18})));
    return GroupedImages(std::array{images});
}

} // namespace

std::vector<PictureFile> DungeonFiles() {
    return {{"data\\inter\\InstDungeon.dat", Dungeons}, {"data\\inter\\LegendOfDragon.dat", DragonBoard}};
}
