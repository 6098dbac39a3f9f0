/*
 * Builds the windows of unions and houses as boards with hollows and captions. A window is found
 * by its index in the group, so the code assigns to fixed numbers instead of appending.
 * UnionBoards makes a whole group, and AddHouseBoards then replaces a few numbers in a group that
 * it is given. Numbers 12 to 14 occur in both, so the houses would overwrite the unions' windows
 * if both used the same group.
 */
#include "TestWorld/WriteUnions.h"

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"

#include <initializer_list>

namespace {

constexpr Size Narrow{230, 460}, Wide{286, 460};

using Captions = std::vector<Caption>;

// Adds a track for the scroll bar beside the background.
Image WithRail(const std::vector<Rect>& hollows, const Captions& captions) {
    // The narrow board covers the left 230 pixels of the wide canvas. The track starts at 252 and
    // is 30 wide, which leaves 4 pixels free at the right.
    Art::Canvas canvas{Wide};
    canvas.draw(Board(Narrow, hollows, captions).picture, {});
    canvas.draw(Art::DrawWindow({30, 370}), {252, 22});
    return {canvas.picture(), Stored::Blended};
}

// Fields in these columns, on several lines.
std::vector<Rect> Fields(std::initializer_list<int> columns, std::initializer_list<int> lines, Size size) {
    // The fields are listed line by line and from left to right within a line: three columns and
    // two lines give six fields.
    std::vector<Rect> fields;
    for (const int y : lines)
        for (const int x : columns) fields.push_back(Rect::at({x, y}, size));
    return fields;
}

// The first list is taken by value, so the sum can grow in it without changing the caller's list.
// The order is kept, first all of the left list, then the right one.
std::vector<Rect> operator+(std::vector<Rect> all, const std::vector<Rect>& more) {
    all.insert(all.end(), more.begin(), more.end());
    return all;
}

const Captions PlanCaptions{
    {U"联盟", {20, 20}}, {U"种类", {20, 100}}, {U"开始", {20, 134}}, {U"结束", {20, 186}}};

} // namespace

ImageGroup UnionBoards() {
    // An event ends at the minute at which it begins, so that field is missing.
    const auto dates = Fields({22, 64, 123, 165}, {151}, {20, 18}) + Fields({22, 64, 123}, {203}, {20, 18});
    const Rect notice{12, 364, 218, 428};
    // Every number starts as a tiny empty board, so that the group has its full length. Numbers 0,
    // 1 and 9 keep it, as nothing below replaces them.
    ImageGroup boards(16, Board({8, 8}, {}, {}));
    boards[2] = WithRail(
        {{12, 84, 210, 394}},
        {{U"盟主候选人", {70, 14}, 16}, {U"姓名", {32, 64}}, {U"门派", {106, 64}}, {U"得票", {167, 64}}});
    boards[3] = Board(Narrow, {{14, 60, 216, 392}}, {{U"誓言", {88, 14}, 16}});
    boards[4] = Board(Narrow, dates + std::vector{notice}, PlanCaptions);
    // The same window as number 4, with three more fields at the right, one below the other.
    boards[5] =
        Board(Narrow, dates + Fields({160}, {258, 283, 308}, {44, 20}) + std::vector{notice}, PlanCaptions);
    boards[6] = Board({120, 40}, {}, {{U"奖金以万计", {24, 13}}});
    boards[7] = Board(Narrow, {{12, 226, 218, 332}, notice},
                      {{U"联盟", {20, 20}}, {U"开始", {20, 103}}, {U"结束", {20, 129}}});
    boards[8] = Board({26, 26}, {}, {{U"武", {7, 6}}});
    // Five lines, 46 pixels apart and 26 high, so 20 pixels lie between two of them.
    boards[10] = Board(Narrow, Fields({12}, {120, 166, 212, 258, 304}, {206, 26}), {{U"联盟", {20, 20}}});
    boards[11] = Board(Wide, {{20, 170, 266, 270}}, {{U"演武场", {22, 24}, 18}});
    boards[12] = Board(Wide, {{20, 140, 266, 196}, {20, 264, 266, 388}},
                       {{U"演练", {22, 24}, 18}, {U"奖励", {22, 242}}});
    boards[13] = Board(Wide, {{20, 140, 266, 196}, {20, 250, 266, 376}},
                       {{U"练功房", {22, 24}, 18},
                        {U"号房", {76, 257}},
                        {U"所练", {76, 298}},
                        {U"人数", {76, 325}},
                        {U"费用", {76, 353}}});
    boards[14] = Board({26, 26}, {}, {{U"房", {7, 6}}});
    boards[15] = Board(Narrow, {{14, 92, 212, 422}}, {{U"联盟活动", {70, 14}, 16}});
    return boards;
}

// The group must already have at least 15 pictures, because assigning by index doesn't make it
// longer. The other numbers stay as they are.
void AddHouseBoards(ImageGroup& boards) {
    boards[12] = Board(Narrow, {{14, 60, 216, 392}}, {{U"庄园告示", {70, 14}, 16}});
    // The four fields stand beside the captions for the lease, the sect, the owner and the rooms.
    // The level at the bottom has a caption but no hollow.
    boards[13] =
        Board(Narrow, {{96, 56, 210, 76}, {96, 84, 210, 102}, {96, 109, 210, 127}, {96, 134, 210, 152}},
              {{U"庄园", {92, 14}, 16},
               {U"租期", {20, 60}},
               {U"门派", {20, 87}},
               {U"庄主", {20, 112}},
               {U"房间", {20, 137}},
               {U"等级", {96, 260}}});
    boards[14] =
        Board({286, 330}, {{18, 66, 196, 138}, {18, 158, 196, 178}, {14, 194, 200, 244}, {18, 277, 106, 301}},
              {{U"庄园竞拍", {100, 14}, 16},
               {U"门派", {24, 48}},
               {U"出价", {116, 48}},
               {U"本派", {24, 142}},
               {U"剩余", {214, 50}},
               {U"出价门派", {208, 102}},
               {U"状态", {214, 155}},
               {U"出价（万）", {22, 258}}});
}
