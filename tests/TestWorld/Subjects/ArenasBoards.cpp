// The arenas' pictures: boards, results, and the figures of a match. Arenas.cpp has the server's part.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"

#include <array>

using Art::DrawButton, Art::Rgb;

namespace {

Image Packed(Art::Picture picture) { return {std::move(picture), Stored::Packed}; }

// These files have the order pressed, disabled, under the pointer, normal.
void Add(ImageGroup& images, const Art::ButtonFaces& faces) {
    for (const std::size_t face : {2, 3, 1, 0}) images.push_back(Packed(faces[face]));
}

Art::ButtonFaces Words(Size size, std::u32string_view text) {
    return DrawButton(size, Art::Lettering{}.draw(text, 14));
}

// A list below its column titles.
Image Table(const std::vector<int>& lines) {
    constexpr Size size{280, 292};
    Art::Canvas canvas{size};
    canvas.draw(Art::DrawSlot({size.width, 32}), {0, 0});
    canvas.draw(Art::DrawSlot({size.width, size.height - 32}), {0, 32});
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

// The stamp for a result, which covers the corner of its window.
Art::Picture Stamp(std::u32string_view text, std::uint32_t colour) {
    Art::Canvas canvas{{64, 34}};
    canvas.fill(Art::Edge(Art::Block(2, 2, 62, 32, 5), 2), Art::Ink{Rgb(colour), 0.8f});
    canvas.draw(Art::Lettering{}.draw(text, 16), {16, 8});
    return canvas.picture();
}

ByteWriter Tabs() {
    Art::Canvas tab{{74, 26}};
    tab.fill(Art::Block(1, 1, 73, 25, 5), Art::Ink{Art::Gold, 0.22f});
    tab.fill(Art::Edge(Art::Block(1, 1, 73, 25, 5), 1), Art::Ink{Art::Gold, 0.6f});
    return ImageList(
        std::array{Image{tab.picture()}, Image{Stamp(U"通过", 0x5FC05A)}, Image{Stamp(U"失败", 0xD0352B)}});
}

ByteWriter Buttons() {
    ImageGroup images;
    for (const auto text : {U"关闭", U"确定", U"刷新", U"进入"}) Add(images, Words({96, 28}, text));
    return GroupedImages(std::array{images});
}

ByteWriter GymFigures() {
    ImageGroup images;
    Add(images, DrawButton({100, 26}));
    images.push_back(Packed(Art::DrawPanel({100, 24})));
    images.push_back(Packed(Art::DrawPanel({8, 8})));
    images.push_back(Packed(Art::DrawItem({Art::ItemShape::Heart, 0xF0502A, 0xFFD070}, 40)));
    return GroupedImages(std::array{images});
}

} // namespace

Subject ArenasBoards() {
    return {.pictures = {{"data\\inter\\InfinityGym.dat", Boards},
                         {"data\\inter\\InfinityGymA.dat", Tabs},
                         {"data\\inter\\InfinityGymB.dat", Buttons},
                         {"data\\inter\\InfinityGymPlay.dat", GymFigures}}};
}
