// The windows of the storage and the anvil.

#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

using Art::DrawButton;

// A hollow is one pixel larger than its slot on every side. For slots of 35 from x = 11, the first
// hollow covers 10 to 47 and the next starts at 48, so one pixel separates them.
std::vector<Rect> SlotRow(Point at, int count, int size) {
    std::vector<Rect> slots;
    for (int i = 0; i < count; ++i)
        slots.push_back(Rect::at(at + Point{38 * i - 1, -1}, {size + 2, size + 2}));
    return slots;
}

// The faces of one button become one group, in the order in which DrawButton returns them.
ImageGroup Faces(const Art::ButtonFaces& faces) {
    ImageGroup group;
    for (const auto& face : faces) group.push_back({face, Stored::Packed});
    return group;
}

// The background, the open and the closed lock, two tabs, and a line that can be bought.
ByteWriter Storage() {
    std::vector<Rect> hollows{{80, 8, 204, 82}, {100, 432, 167, 452}};
    // Eight rows of five slots; the last row starts at 114 + 38 * 7 = 380.
    for (int row = 0; row < 8; ++row)
        for (const Rect& slot : SlotRow({11, 114 + 38 * row}, 5, 35)) hollows.push_back(slot);
    Art::Lettering letters;
    const auto tab = [&](std::u32string_view says) {
        return Faces(DrawButton({36, 24}, letters.draw(says, 13)));
    };
    return GroupedImages(std::array{ImageGroup{{Art::DrawBoard({230, 460}, hollows), Stored::Packed}},
                                    Faces(DrawButton({16, 16}, Art::DrawMark(Art::Mark::Key, 12))),
                                    Faces(DrawButton({16, 16}, Art::Sign::Gate)), tab(U"普通"), tab(U"付费"),
                                    Faces(DrawButton({187, 35}, Art::Sign::Plus))});
}

ByteWriter Anvil() {
    std::vector<Rect> hollows{{14, 207, 256, 325}};
    for (const Rect& slot : SlotRow({128, 53}, 1, 32)) hollows.push_back(slot);
    // These slots are smaller but have the same step of 38, so the gap between two hollows is 4
    // pixels.
    for (const Rect& slot : SlotRow({51, 370}, 5, 32)) hollows.push_back(slot);
    return GroupedImages(std::array{ImageGroup{{Art::DrawBoard({290, 460}, hollows), Stored::Packed}}});
}

} // namespace

std::vector<PictureFile> StorageFiles() {
    // The functions are passed on without being called, so making this list draws nothing.
    return {{"data\\inter\\StorageUI.dat", Storage}, {"data\\inter\\EvolutionEquip.dat", Anvil}};
}
