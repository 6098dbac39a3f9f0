// The windows with the hero's values and skills.

#include "TestWorld/WriteHero.h"

#include "TestWorld/Boards.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

// The board becomes the only picture of the only group. The array is a temporary, but it lives
// until GroupedImages has returned, so the span stays valid.
ByteWriter File(const Image& board) { return GroupedImages(std::array{ImageGroup{board}}); }

constexpr Size Panel{230, 460};

ByteWriter Registration() {
    std::vector<Rect> places;
    std::vector<Caption> captions{
        {U"武功", {99, 14}, 16}, {U"攻", {40, 82}}, {U"防", {108, 82}}, {U"他", {176, 82}}};
    // Three boxes at x 32, 100 and 168, under the captions 攻, 防 and 他, which stand 8 pixels
    // further right.
    for (int place = 0; place < 3; ++place) places.push_back(Rect::at({32 + 68 * place, 101}, {30, 30}));
    constexpr std::u32string_view names[] = {U"连招一", U"连招二", U"连招三"};
    // Each name has two boxes on its right, at x 105 and 149. A name starts 9 pixels below the top
    // of its boxes, and both move down by 52, so these steps must change together.
    for (int pair = 0; pair < 3; ++pair) {
        captions.push_back({names[pair], {32, 212 + 52 * pair}});
        for (int place = 0; place < 2; ++place)
            places.push_back(Rect::at({105 + 44 * place, 203 + 52 * pair}, {30, 30}));
    }
    return File(Board(Panel, places, captions));
}

ByteWriter Learned() {
    return File(Board(Panel, {{8, 42, 222, 318}, {8, 328, 222, 450}},
                      {{U"所学", {99, 10}, 14},
                       {U"武功", {46, 28}, 11},
                       {U"级", {127, 28}, 11},
                       {U"品", {147, 28}, 11},
                       {U"熟", {166, 28}, 11},
                       {U"组", {190, 28}, 11},
                       {U"内力", {16, 405}},
                       {U"距离", {16, 423}}}));
}

ByteWriter Status() {
    std::vector<Caption> captions{{U"人物", {99, 12}, 16}};
    // Writes names below each other, 20 pixels apart. y is the lambda's own copy, so each call
    // starts afresh: 39 leads to 59, 79, 99 and 119, which stays inside the first box, from 34 to
    // 138.
    const auto column = [&captions](int y, std::initializer_list<std::u32string_view> names) {
        for (const auto name : names) captions.push_back({name, {20, y}}), y += 20;
    };
    column(39, {U"姓名", U"门派", U"名号", U"配偶", U"兵器"});
    column(147, {U"等级", U"生命", U"内力", U"力量", U"敏捷", U"体质"});
    column(367, {U"真气", U"斗志", U"勋章"});
    return File(Board(Panel,
                      {{12, 34, 218, 138}, {12, 142, 218, 266}, {12, 270, 218, 354}, {12, 362, 218, 426}},
                      captions));
}

} // namespace

Image DrawInfoPanel(int page) {
    const auto column = [](std::initializer_list<std::u32string_view> names) {
        std::vector<Caption> captions;
        for (int y = 11; const auto name : names) captions.push_back({name, {8, y}, 11}), y += 20;
        return captions;
    };
    // The empty name keeps its row, so 功勋 lands at y 91 instead of 71. Page 4, like any number
    // outside 1 to 3, has only the tabs.
    auto captions = page == 1   ? column({U"力量", U"体质", U"敏捷", U"", U"功勋"})
                    : page == 2 ? column({U"钓鱼", U"耕种", U"采集", U"采药"})
                    : page == 3 ? column({U"采矿", U"制皮", U"伐木", U"勋章"})
                                : column({});
    constexpr std::pair<std::u32string_view, int> tabs[] = {
        {U"衔", 32}, {U"值", 55}, {U"技", 76}, {U"艺", 97}};
    // The text starts 2 pixels right of and below the corner of its tab's hollow.
    for (const auto& [name, x] : tabs) captions.push_back({name, {x + 2, 110}, 12});
    std::vector<Rect> hollows;
    for (const auto& tab : tabs) hollows.push_back(Rect::at({tab.second, 108}, {16, 17}));
    return Board({136, 133}, hollows, captions, Art::DrawPanel);
}

std::vector<PictureFile> HeroFiles() {
    return {{"data\\inter\\SkillRegistration.dat", Registration},
            {"data\\inter\\SkillInfoInterface.dat", Learned},
            {"data\\inter\\CharStatus.dat", Status}};
}
