// The arenas' pictures: boards, results, and the figures of a match. Arenas.cpp has the server's part.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"

#include <array>

using Art::DrawButton, Art::Rgb;

namespace {

// Draws the boards, buttons and small figures of the arena windows and returns them as finished
// picture files. Each function without parameters puts its images in a group or a plain list, and
// ArenasBoards at the end pairs these functions with file paths. Nothing in a file names its
// images, so their order is the contract: an image that is added, left out or moved changes the
// place of those behind it. Packed sets how an image is stored.
Image Packed(Art::Picture picture) { return {std::move(picture), Stored::Packed}; }

// These files have the order pressed, disabled, under the pointer, normal.
void Add(ImageGroup& images, const Art::ButtonFaces& faces) {
    // DrawButton gives the normal face first, then the one under the pointer, the pressed one and
    // the disabled one. The indices 2, 3, 1, 0 turn that into the order above.
    for (const std::size_t face : {2, 3, 1, 0}) images.push_back(Packed(faces[face]));
}

Art::ButtonFaces Words(Size size, std::u32string_view text) {
    return DrawButton(size, Art::Lettering{}.draw(text, 14));
}

// A list below its column titles.
Image Table(const std::vector<int>& lines) {
    // The titles take the upper 32 rows and the list the other 260.
    constexpr Size size{280, 292};
    Art::Canvas canvas{size};
    canvas.draw(Art::DrawSlot({size.width, 32}), {0, 0});
    canvas.draw(Art::DrawSlot({size.width, size.height - 32}), {0, 32});
    // Each number is the left edge of a line one pixel wide. It crosses both slots, from 4 below
    // the top to 4 above the bottom, so titles and list share their columns: three lines make four
    // columns.
    for (const int x : lines)
        canvas.fill(Art::Block(static_cast<float>(x), 4, static_cast<float>(x) + 1, 288),
                    Art::Ink{Art::Gold, 0.35f});
    return Packed(canvas.picture());
}

ByteWriter Boards() {
    return GroupedImages(
        std::array{ImageGroup{Packed(Art::DrawBoard({326, 460}, {})),
                              Packed(Art::DrawBoard({158, 204}, {{10, 72, 148, 94}, {10, 120, 148, 144}})),
                              Table({44, 130, 208}), Table({92, 180}), Table({44, 128, 172, 212})}});
}

// The stamp for a result, at the right edge of its window. Its left part is empty, as texts are there.
Art::Picture Stamp(std::u32string_view text, std::uint32_t colour) {
    // The frame begins at x 20, and that leaves the empty part. The colour goes to the frame
    // alone, as the lettering gets none.
    Art::Canvas canvas{{64, 34}};
    canvas.fill(Art::Edge(Art::Block(20, 4, 62, 30, 5), 2), Art::Ink{Rgb(colour), 0.8f});
    canvas.draw(Art::Lettering{}.draw(text, 13), {28, 9});
    return canvas.picture();
}

// This file is a plain list without groups, and its images are not marked as packed, unlike those
// of the other files here.
ByteWriter Tabs() {
    Art::Canvas tab{{74, 26}};
    tab.fill(Art::Block(1, 1, 73, 25, 5), Art::Ink{Art::Gold, 0.22f});
    tab.fill(Art::Edge(Art::Block(1, 1, 73, 25, 5), 1), Art::Ink{Art::Gold, 0.6f});
    return ImageList(
        std::array{Image{tab.picture()}, Image{Stamp(U"通过", 0x5FC05A)}, Image{Stamp(U"失败", 0xD0352B)}});
}

ByteWriter Buttons() {
    ImageGroup images;
    // Four faces for each word make 16 images. The third word, for example, has the images 8 to
    // 11.
    for (const auto text : {U"关闭", U"确定", U"刷新", U"进入"}) Add(images, Words({96, 28}, text));
    return GroupedImages(std::array{images});
}

ByteWriter GymFigures() {
    ImageGroup images;
    // The button takes the images 0 to 3, so the two panels are 4 and 5, and the heart is 6.
    Add(images, DrawButton({100, 26}));
    images.push_back(Packed(Art::DrawPanel({100, 24})));
    images.push_back(Packed(Art::DrawPanel({8, 8})));
    images.push_back(Packed(Art::DrawItem({Art::ItemShape::Heart, 0xF0502A, 0xFFD070}, 40)));
    return GroupedImages(std::array{images});
}

// Pictures for the Battle of the Warrior.

Art::Picture Small(Art::ItemShape shape, std::uint32_t colour) {
    return Art::DrawItem({shape, colour, 0xFFF0C0}, 18);
}

ByteWriter BattleBoards() {
    using enum Art::ItemShape;
    // The board is image 0, the three small items are 1 to 3, the panels and the slot 4 to 6, the
    // arrows 7 to 12, and the lamp 13.
    ImageGroup images{Packed(Art::DrawBoard({280, 460}, {{14, 34, 90, 116},
                                                         {100, 128, 262, 150},
                                                         {24, 162, 256, 228},
                                                         {24, 288, 256, 310},
                                                         {118, 320, 256, 342},
                                                         {118, 348, 256, 370},
                                                         {118, 376, 256, 398}}))};
    for (const auto& [shape, colour] : {std::pair{Heart, 0xE0402Au}, {Sword, 0xC9CFDAu}, {Coins, 0xE3B660u}})
        images.push_back(Packed(Small(shape, colour)));
    images.push_back(Packed(Art::DrawPanel({104, 24})));
    images.push_back(Packed(Art::DrawSlot({42, 42})));
    images.push_back(Packed(Art::DrawPanel({84, 22})));
    for (const auto sign : {Art::Sign::Down, Art::Sign::Up}) {
        const auto faces = DrawButton({18, 18}, sign);
        // Pressed, under the pointer, normal. These arrows have no disabled face, so Add would put
        // one image too many into each set.
        for (const std::size_t face : {2, 1, 0}) images.push_back(Packed(faces[face]));
    }
    images.push_back(Packed(Art::DrawLamp(14, Rgb(0x5FC05A)))); // shown over companions
    return GroupedImages(std::array{images});
}

ByteWriter BattleResults() {
    return GroupedImages(
        std::array{ImageGroup{Packed(Art::DrawBoard({158, 222}, {{10, 66, 148, 114}, {10, 142, 148, 166}})),
                              Packed(Art::DrawBoard({194, 218}, {{78, 18, 186, 68}, {10, 104, 184, 176}}))}});
}

// Two people who run along the gauge.
ByteWriter LoadingPicture() {
    constexpr Size size{560, 400};
    constexpr int frames = 11, right = 2;
    Art::Canvas board{size};
    board.draw(Art::DrawWindow(size), {});
    board.draw(Art::DrawPaper({520, 320}), {20, 18});
    board.draw(Art::Lettering{}.draw(U"武者之战", 64), {150, 110});
    // The board is there twice, as images 0 and 1. The gauge is 2, the man's frames are 3 to 13
    // and the woman's 14 to 24.
    ImageGroup images(2, Packed(board.picture()));
    images.push_back(Packed(Art::DrawGauge({454, 8}, Rgb(0xE0A23A))));
    for (const bool woman : {false, true}) {
        const auto hero = Art::DrawHero(woman ? 1 : 0, woman);
        const Art::Motion& run = hero.motions[Art::Run];
        for (int frame = 0; frame < frames; ++frame) {
            Art::Canvas runner{{80, 84}};
            // A run with fewer than 11 frames starts again from its first one: with 8 frames, the
            // last three images show 0, 1 and 2.
            runner.draw(run.picture(right, frame % run.frames), {40, 78});
            images.push_back(Packed(runner.picture()));
        }
    }
    return GroupedImages(std::array{images});
}

} // namespace

Subject ArenasBoards() {
    return {.pictures = {{"data\\inter\\InfinityGym.dat", Boards},
                         {"data\\inter\\InfinityGymA.dat", Tabs},
                         {"data\\inter\\InfinityGymB.dat", Buttons},
                         {"data\\inter\\InfinityGymPlay.dat", GymFigures},
                         {"data\\inter\\BOTW_Enter.dat", BattleBoards},
                         {"data\\inter\\BOTW_End.dat", BattleResults},
                         {"data\\inter\\BOTW_Loading.dat", LoadingPicture}}};
}
