/*
 * Draws boards, arrow buttons and lamps and puts them into fixed entries of the caller's list: 7,
 * 8, 53 to 56 and 62 to 64. Nothing is appended, so the list needs at least 65 entries beforehand.
 * Whatever these entries held before is replaced.
 */
#include "TestWorld/WriteFair.h"

#include "TestWorld/Boards.h"

void AddFairBoards(ImageGroup& boards) {
    constexpr Size tower{286, 460};
    const std::vector<Rect> hollow{{20, 48, 266, 396}};
    boards[7] = Board(tower, hollow,
                      {{U"天下战塔", {106, 16}, 16},
                       {U"战塔有九层，每层有一位守将。", {32, 64}},
                       {U"打败了他，才能上下一层。", {32, 84}},
                       {U"一个人进去，一个人出来。", {32, 104}}});
    boards[8] = Board(tower, hollow,
                      {{U"战塔高手", {106, 16}, 16},
                       {U"第九层　燕十三", {32, 64}},
                       {U"第八层　花无缺", {32, 84}},
                       {U"第七层　石破天", {32, 104}},
                       {U"每个月重新排名。", {32, 364}}});

    // The fourth face, for the disabled button, comes before the other three, which follow at 54
    // to 56.
    boards[53] = {Art::DrawButton({35, 35}, Art::Sign::Up)[3], Stored::Blended};
    for (std::size_t face = 0; face < 3; ++face)
        boards[54 + face] = {Art::DrawButton({35, 35}, Art::Sign::Up)[face], Stored::Blended};
    boards[62] = Board({326, 258}, {{18, 32, 310, 98}, {36, 102, 290, 214}}, {});
    boards[63] = {Art::DrawLamp(12, Art::Rgb(0xE0402A)), Stored::Blended}; // over the teams' members
    boards[64] = {Art::DrawLamp(12, Art::Rgb(0x3A78E0)), Stored::Blended};
}
