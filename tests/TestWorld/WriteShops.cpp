// The windows of shops: the introduction, the list of goods, the summary, and icons for all kinds of
// money.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

using Art::ItemShape;

constexpr Size BoardSize{230, 460};

Image Board(const std::vector<Rect>& hollows) { return {Art::DrawBoard(BoardSize, hollows), Stored::Packed}; }

Image GoodsBoard() {
    std::vector<Rect> hollows{{12, 29, 50, 67}, {54, 17, 206, 92}, {10, 386, 214, 424}};
    for (int row = 0; row < 7; ++row) {
        const int top = 102 + 38 * row;
        hollows.push_back({15, top, 53, top + 37});
        hollows.push_back({54, top, 160, top + 37});
        hollows.push_back({161, top, 197, top + 37});
    }
    return Board(hollows);
}

ByteWriter ShopBoards() {
    const Image page = Board({{78, 9, 147, 84}, {10, 108, 220, 424}});
    const Image sum = Board({{78, 9, 147, 84}, {8, 94, 212, 422}});
    const auto sign = [](Art::Item item) { return Image{Art::DrawItem(item, 20), Stored::Packed}; };
    const ImageGroup images{page,
                            GoodsBoard(),
                            sum,
                            sign({ItemShape::Gem, 0x5FC09A, 0}),              // points
                            sign({ItemShape::Coins, 0xE3B660, 0}),            // gold
                            sign({ItemShape::Book, 0x35548A, 0xE3B660}),      // merit
                            sign({ItemShape::Heart, 0xE0432A, 0xFFC04A}),     // fighting spirit
                            sign({ItemShape::Pendant, 0xD9B05A, 0xFFF0C0}),   // medals
                            sign({ItemShape::Charm, 0xEDE8DC, 0xB8281E}),     // tickets
                            sign({ItemShape::Coins, 0xC9CFDA, 0}),            // items that are used as money
                            Image{Art::DrawPanel({62, 16}), Stored::Packed}}; // for the name of the money
    return GroupedImages(std::array{images});
}

} // namespace

std::vector<PictureFile> ShopFiles() { return {{"data\\inter\\ShopUI.dat", ShopBoards}}; }
