// The windows for classes, meridians and similar features.

#include "TestWorld/Boards.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

// Width and height of the main board, whose hollows and labels below are placed in its own pixels.
constexpr Size Panel{230, 460};

// A word on a transparent background.
Image Word(std::u32string_view word) { return {Art::Lettering{}.draw(word, 12), Stored::Packed}; }

// The background, and then the labels for conditions, effects and points.
ByteWriter Meridians() {
    const Image board =
        Board(Panel, {{12, 50, 202, 222}, {12, 226, 218, 340}, {51, 351, 88, 388}, {141, 351, 178, 388}},
              {{U"经脉", {96, 13}, 16},
               {U"冲穴", {168, 34}},
               {U"条件", {20, 233}},
               {U"内功", {20, 254}},
               {U"武功", {20, 275}},
               {U"效果", {20, 296}}});
    // Number 0 is a full-width space, so a blank label comes first and the real words of both
    // groups start at 1. The names further down have no such blank: U"中府" is number 0.
    ImageGroup conditions{Word(U"　"), Word(U"等级")};
    ImageGroup effects{Word(U"　"), Word(U"生命"), Word(U"内力"), Word(U"防御")};
    ImageGroup names;
    for (const auto* name : {U"中府", U"云门", U"尺泽", U"合谷", U"曲池", U"迎香", U"足三里", U"丰隆",
                             U"天枢", U"涌泉", U"太溪", U"关元"})
        names.push_back(Word(name));
    // The board is wrapped in a group of its own because all elements of the array must have one
    // type. The order of the groups is their numbering in the file.
    return GroupedImages(std::array{ImageGroup{board}, conditions, effects, names});
}

Image Note(std::u32string_view text) {
    // Centres the text by hand: 130 is half the width, and each character of size 14 moves the
    // start left by 7. Nine characters start at 130 - 63 = 67, five at 95. A text of more than 18
    // characters would start left of the board.
    return Board({260, 110}, {}, {{text, {130 - 7 * static_cast<int>(text.size()), 32}, 14}});
}
ByteWriter PulseQuestion() { return GroupedImages(std::array{ImageGroup{Note(U"要冲击这个穴位吗？")}}); }
ByteWriter PulseErrors() {
    return GroupedImages(std::array{ImageGroup{Note(U"点数不够。"), Note(U"钱不够。"),
                                               Note(U"还不够条件冲穴。"), Note(U"冲穴的物品不够。")}});
}

} // namespace

std::vector<PictureFile> CallingFiles() {
    return {{"data\\inter\\HardPulseInterface.dat", Meridians},
            {"data\\inter\\HardPulseFront.dat", PulseQuestion},
            {"data\\inter\\HardPulseFrontError.dat", PulseErrors}};
}
