// The windows of the castles' steward, and the frame around the map for aiming.

#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

// These pictures are in the interface's own file.
ImageGroup CastleBoards() {
    // All four boards share this helper, so they are all stored blended. The frame for aiming
    // below is packed instead.
    const auto board = [](Size size, const std::vector<Rect>& hollows) {
        return Image{Art::DrawBoard(size, hollows), Stored::Blended};
    };
    std::vector<Rect> owners, growth;
    // Three fields, 38 pixels apart, with their tops at 58, 96 and 134.
    for (int row = 0; row < 3; ++row) owners.push_back(Rect::at({100, 58 + 38 * row}, {120, 26}));
    owners.push_back({60, 200, 270, 278});
    owners.push_back({16, 314, 270, 412});
    // A line is 17 high and the step is 18, so one pixel of the board stays visible between two
    // lines.
    for (int row = 0; row < 5; ++row) growth.push_back(Rect::at({80, 55 + 18 * row}, {180, 17}));
    growth.push_back({16, 185, 260, 199});
    return {board({325, 455}, {{14, 70, 311, 140}, {14, 195, 311, 272}, {30, 316, 190, 412}}),
            board({286, 458}, owners), board({274, 244}, growth),
            board({286, 375}, {{16, 72, 256, 196}, {16, 230, 256, 330}})};
}

std::vector<PictureFile> SiegeFiles() {
    return {{"data\\inter\\CS_Main.dat", [] {
                 const Image frame{Art::DrawBoard({394, 450}, {{4, 23, 390, 409}}), Stored::Packed};
                 // The same frame goes in twice, so pictures 0 and 1 of the group are alike.
                 return GroupedImages(std::array{ImageGroup{frame, frame}});
             }}};
}
