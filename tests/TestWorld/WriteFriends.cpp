// The windows of those who know each other: the party, letters, the post box, the way to a friend.

#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

ByteWriter Board(Size size, const std::vector<Rect>& hollows) {
    return GroupedImages(std::array{ImageGroup{{Art::DrawBoard(size, hollows), Stored::Packed}}});
}

ByteWriter Members() { return Board({286, 340}, {{14, 40, 254, 220}, {14, 246, 272, 298}}); }

} // namespace

std::vector<PictureFile> FriendFiles() { return {{"data\\inter\\PartySystem.dat", Members}}; }
