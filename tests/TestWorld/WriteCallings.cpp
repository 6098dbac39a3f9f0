// The windows in which the hero becomes more than a fighter.

#include "TestWorld/Boards.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

constexpr Size Panel{230, 460};

// The four callings; the nine rankings and a list.
ByteWriter ChangeJobs() {
    std::vector<Rect> faces;
    for (const Point at : {Point{29, 89}, Point{133, 89}, Point{29, 259}, Point{133, 259}})
        faces.push_back(Rect::at(at, {69, 75}));

    std::vector<Rect> tabs{{12, 116, 218, 404}};
    std::vector<Caption> captions{{U"排行榜", {90, 13}, 16}};
    constexpr std::u32string_view Names[] = {U"等级", U"剑客", U"刀客", U"枪客", U"拳师",
                                             U"名望", U"功勋", U"斗志", U"财富"};
    for (int i = 0; i < 9; ++i) {
        const Point at{15 + 68 * (i % 3), 42 + 24 * (i / 3)};
        tabs.push_back(Rect::at(at, {64, 20}));
        captions.push_back({Names[i], at + Point{19, 3}});
    }
    return GroupedImages(std::array{
        ImageGroup{Board(Panel, faces, {{U"改学武艺", {82, 13}, 16}}), Board(Panel, tabs, captions)}});
}

// One word on nothing.
Image Word(std::u32string_view word) { return {Art::Lettering{}.draw(word, 12), Stored::Packed}; }

// The board; then the words for its conditions, its effects and its points.
ByteWriter Meridians() {
    const Image board =
        Board(Panel, {{12, 50, 202, 222}, {12, 226, 218, 340}, {51, 351, 88, 388}, {141, 351, 178, 388}},
              {{U"经脉", {96, 13}, 16},
               {U"冲穴", {168, 34}},
               {U"条件", {20, 233}},
               {U"内功", {20, 254}},
               {U"武功", {20, 275}},
               {U"效果", {20, 296}}});
    ImageGroup conditions{Word(U"　"), Word(U"等级")};
    ImageGroup effects{Word(U"　"), Word(U"生命"), Word(U"内力"), Word(U"防御")};
    ImageGroup names;
    for (const auto* name : {U"中府", U"云门", U"尺泽", U"合谷", U"曲池", U"迎香", U"足三里", U"丰隆",
                             U"天枢", U"涌泉", U"太溪", U"关元"})
        names.push_back(Word(name));
    return GroupedImages(std::array{ImageGroup{board}, conditions, effects, names});
}

Image Note(std::u32string_view text) {
    return Board({260, 110}, {}, {{text, {130 - 7 * static_cast<int>(text.size()), 32}, 14}});
}
ByteWriter PulseQuestion() { return GroupedImages(std::array{ImageGroup{Note(U"要冲击这个穴位吗？")}}); }
ByteWriter PulseErrors() {
    return GroupedImages(std::array{ImageGroup{Note(U"点数不够。"), Note(U"钱不够。"),
                                               Note(U"还不够条件冲穴。"), Note(U"冲穴的物品不够。")}});
}

// Three rows of days with their prizes; and the mark of a day.
ByteWriter AttendanceBook() {
    std::vector<Rect> hollows;
    std::vector<Caption> captions{{U"签到簿", {294, 10}, 16}, {U"签到", {518, 374}}, {U"领奖", {578, 374}}};
    for (int row = 0; row < 3; ++row) {
        hollows.push_back(Rect::at({18, 44 + 96 * row}, {604, 20}));
        for (int prize = 0; prize < 3; ++prize)
            hollows.push_back(Rect::at({191 + 200 * prize, 71 + 96 * row}, {37, 37}));
    }
    return GroupedImages(std::array{ImageGroup{Board({648, 396}, hollows, captions),
                                               {Art::DrawLamp(18, Art::Rgb(0x7A1A14)), Stored::Packed}}});
}

} // namespace

std::vector<PictureFile> CallingFiles() {
    return {{"data\\inter\\ChangeJobs.dat", ChangeJobs},
            {"data\\inter\\HardPulseInterface.dat", Meridians},
            {"data\\inter\\HardPulseFront.dat", PulseQuestion},
            {"data\\inter\\HardPulseFrontError.dat", PulseErrors},
            {"data\\inter\\Attandence_UI.dat", AttendanceBook}};
}
