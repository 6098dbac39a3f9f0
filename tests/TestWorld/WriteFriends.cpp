// The windows for parties, letters, the post box and travelling to buddies.

#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

// Unlike a function that returns an image, this returns a whole file: one group with one
// background in it. The nested braces make those two levels.
ByteWriter Board(Size size, const std::vector<Rect>& hollows) {
    return GroupedImages(std::array{ImageGroup{{Art::DrawBoard(size, hollows), Stored::Packed}}});
}

ByteWriter Members() { return Board({286, 340}, {{14, 40, 254, 220}, {14, 246, 272, 298}}); }

ByteWriter Letters() {
    // Doesn't use the function above because this background is drawn with a cross. It has no
    // hollows, but the file is built in the same way.
    return GroupedImages(std::array{ImageGroup{{BoardWithCross({286, 460}, {}), Stored::Packed}}});
}

ByteWriter PostBox() { return Board({286, 460}, {{14, 96, 272, 424}}); }

ByteWriter Buddies() { return Board({286, 460}, {{38, 111, 226, 386}}); }

} // namespace

std::vector<PictureFile> FriendFiles() {
    // The functions are only named here, not called, so listing the files draws nothing.
    return {{"data\\inter\\PartySystem.dat", Members},
            {"data\\inter\\Letter.dat", Letters},
            {"data\\inter\\Mail.dat", PostBox},
            {"data\\inter\\BudyWarp.dat", Buddies}};
}
