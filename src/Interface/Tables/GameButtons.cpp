/*
 * Gives the place and pictures of a button by its number, from constant tables, and builds a
 * separate set of five buttons. FindGameButton looks first through rows that stand for one button
 * or a run of equal ones, then through pairs of arrows. Looks that several rows use are defined
 * once above the tables. CreateCharMenuButtons uses neither table: it has its own looks, and its
 * numbers count from 0.
 */
#include "Interface/Tables/GameButtons.h"

#include "Interface/ButtonSet.h"
#include "Interface/Ui.h"

#include <algorithm>
#include <iterator>

namespace {

// The pictures are given in the order normal, hover, pressed, disabled. The size stays empty
// unless a row sets one, as some shop buttons do with {50, 22}.
constexpr ButtonLook Game(int group, int normal, int hover, int pressed, int disabled, Size size = {}) {
    return {"btn_game", group, {normal, hover, pressed, disabled}, size};
}
// Works like Game, but with another image file and always group 1, so a row gives only the
// pictures.
constexpr ButtonLook Letter(int normal, int hover, int pressed, int disabled, Size size = {}) {
    return {"btn_game_ex2", 1, {normal, hover, pressed, disabled}, size};
}

constexpr auto Back = Game(0, 34, 35, 36, 34);
// Buttons that close a panel. Some are only visible under the pointer.
constexpr auto Close = Game(5, -1, 0, 1, 2);
// HiddenCross and DimCross use the same group but are one picture apart: 27 means pressed here and
// disabled in DimCross.
constexpr auto HiddenCross = Game(4, -1, 26, 27, 28);
constexpr auto DimCross = Game(4, -1, 25, 26, 27);
// Up and Down change only while pressed; their hover and disabled pictures repeat the normal one.
constexpr auto Up = Game(4, 15, 15, 16, 15);
constexpr auto Down = Game(4, 18, 18, 19, 18);
constexpr auto Grip = Game(4, 21, 22, 23, 24);

// With the defaults a short row is a single button without a track.
struct Row {
    int number;
    Point at;
    ButtonLook look;
    // Passed on unchanged in GameButton. Rows are filled by position, so one that needs a count
    // has to write a 0 here first.
    int track = 0;
    // A row with number 13 and count 7 covers 13 to 19. A count of 8 would also take 20 from the
    // next row, as the first match wins.
    int count = 1; // how many buttons with consecutive numbers, each one `step` further
    Point step = {};
};

// clang-format off
constexpr Row Rows[] = {
    // a castle
    {2, {220, 408},     YesButton},
    {4, {258, 3},       Close},
    // letters
    {5, {261, 32},      Up},
    {6, {261, 370},     Down},
    {7, {262, 59},      Grip, 271},
    // shop
    {10, {117, 428},    Game(3, 3, 4, 5, 3, {50, 22})},
    {11, {172, 428},    Game(3, 6, 7, 8, 6, {50, 22})},
    {12, {174, 432},    Game(0, 37, 38, 39, 37, {50, 22})},
    {13, {167, 125},    Game(3, 9, 9, 10, 9, {10, 10}), 0, 7, {0, 38}},
    {20, {182, 125},    Game(3, 11, 11, 12, 11, {10, 10}), 0, 7, {0, 38}},
    // equipment of others
    {35, {209, 128},    Game(5, 0, 1, 2, 0)},
    {36, {172, 431},    Back},
    // letters
    {37, {258, 3},      HiddenCross},
    {38, {204, 400},    Game(5, -1, 3, 4, 5)},
    {39, {136, 341},    Letter(0, 1, 2, -1)},
    {40, {136, 341},    Letter(3, 4, 5, -1)},
    {41, {36, 341},     Letter(6, 7, 8, -1)},
    {42, {36, 341},     Letter(9, 10, 11, -1)},
    {43, {145, 350},    Letter(12, 13, 14, 15, {15, 15})},
    {44, {224, 350},    Letter(16, 17, 18, 19, {15, 15})},
    // private market
    {50, {119, 432},    Game(9, 0, 1, 2, 0)},
    {51, {174, 432},    Game(9, 3, 4, 5, 3)},
    // shop
    {52, {119, 432},    Game(0, 34, 35, 36, 34, {50, 22})},
    // a castle
    {57, {258, 3},      HiddenCross},
    // union vote
    {58, {209, 1},      Close},
    {59, {108, 400},    Game(10, 3, 5, 4, 3)},
    {60, {4, 400},      Game(10, 0, 2, 1, 0)},
    {61, {4, 400},      Game(10, 6, 8, 7, 6)},
    {62, {4, 400},      Game(10, 9, 11, 10, 9)},
    {63, {261, 32},     UpButton},
    {64, {261, 370},    DownButton},
    {65, {262, 59},     Thumb, 271},
    // union event
    {66, {209, 1},      Close},
    {67, {6, 70},       Game(10, 24, 26, 25, 24)},
    {68, {174, 430},    Back},
    {69, {6, 230},      Game(10, 15, 17, 16, 15)},
    {70, {6, 336},      Game(10, 12, 14, 13, 12)},
    {79, {6, 336},      Game(10, 12, 14, 13, 12)},
    {80, {56, 70},      Game(10, 27, 29, 28, 27)},
    {81, {106, 70},     Game(10, 30, 32, 31, 30)},
    {82, {180, 70},     Game(10, 34, 34, 34, 34)},
    {84, {6, 336},      Game(10, 12, 14, 13, 12)},
    // union exercise
    {97, {256, 3},      Cross},
    {98, {129, 18},     Game(10, 42, 44, 43, 42)},
    {99, {129, 52},     Game(10, 45, 47, 46, 45)},
    {100, {172, 409},   Game(5, 3, 3, 4, 3)},
    {101, {220, 409},   Game(5, 6, 6, 7, 6)},
    // union event
    {145, {6, 336},     Game(10, 12, 14, 13, 12)},
    // union exercise
    {146, {172, 409},   Game(5, 3, 3, 4, 3)},
    {147, {220, 409},   Game(5, 6, 6, 7, 6)},
    {148, {21, 205},    Game(10, 48, 50, 49, 48), 0, 5, {48, 0}},
    {153, {21, 205},    Game(10, 48, 50, 49, 48), 0, 5, {48, 0}},
    {158, {21, 205},    Game(10, 48, 50, 49, 48), 0, 5, {48, 0}},
    // union event
    {163, {173, 428},   Back},
    {164, {209, 1},     Close},
    // union event, announced
    {165, {215, 96},    UpButton},
    {166, {215, 407},   DownButton},
    {167, {215, 106},   Thumb, 271},
    // union house
    {174, {108, 400},   Game(10, 3, 5, 4, -1)},
    {175, {209, 0},     Game(5, 0, 1, 2, -1)},
    {176, {124, 257},   Game(10, 54, 56, 55, -1)},
    {177, {124, 285},   Game(10, 57, 59, 58, -1)},
    {178, {258, 3},     Game(4, 25, 26, 27, 28)},
    {179, {213, 266},   Game(5, 3, 3, 4, 5)},
    {180, {181, 65},    Game(0, -1, -1, 22, -1)},
    {181, {181, 127},   Game(0, -1, -1, 24, -1)},
    {182, {181, 75},    Thumb},
    {183, {209, 0},     Game(5, 2, 1, 2, -1)},
    {184, {166, 426},   Game(0, 34, 35, 36, -1)},
    {186, {169, 287},   Game(10, 51, 53, 52, -1)},
    // hunter club
    {187, {198, 377},   Game(10, 60, 62, 61, 60)},
    {188, {137, 377},   Game(10, 63, 65, 64, 63)},
    {189, {137, 413},   Game(10, 66, 68, 67, 66)},
    {190, {198, 413},   Game(10, 69, 71, 70, 69)},
    {191, {258, 3},     DimCross},
    {192, {261, 45},    Up},
    {193, {261, 371},   Down},
    {194, {263, 75},    Grip, 255},
    // guild
    {196, {135, 419},   Game(10, 94, 93, 92, 94)},
    {197, {189, 419},   Game(10, 97, 96, 95, -1)},
    {198, {258, 3},     DimCross},
    {199, {261, 50},    Up},
    {200, {261, 366},   Down},
    {201, {263, 79},    Grip, 244},
    {202, {23, 209},    Game(10, 12, 13, 14, -1)},
    {203, {139, 413},   Game(10, 100, 99, 98, -1)},
    {204, {193, 413},   Game(10, 103, 102, 101, -1)},
    {205, {258, 3},     DimCross},
    {206, {261, 42},    Up},
    {207, {261, 396},   Down},
    {208, {263, 69},    Grip, 286},
    // the hero's titles
    {214, {121, 334},   UpButton},
    {215, {121, 421},   DownButton},
    {216, {121, 344},   Thumb, 67},
};

// Pairs of arrows that change a number; the upper arrow has the lower button number.
struct Arrows {
    // The lower arrow has the next number, so two entries must be at least two numbers apart.
    int number;
    Point upper;
    int gap;
};
// In the union exercise each four pairs take eight numbers, and the first pair of such a set is 46
// below that of the set before: 105 is at y 123, 113 at y 169. The fourth pair is above the third,
// at the same x.
constexpr Arrows Selectors[] = {
    // union event
    {71, {209, 256}, 11}, {73, {209, 281}, 11}, {75, {209, 306}, 11}, {77, {209, 97}, 11},
    {85, {160, 230}, 8},  {87, {204, 230}, 8},  {89, {204, 250}, 8},
    {91, {204, 270}, 8},  {93, {204, 290}, 8},  {95, {204, 310}, 8},
    // union exercise
    {105, {70, 123}, 10}, {107, {138, 123}, 10}, {109, {206, 123}, 10}, {111, {206, 100}, 10},
    {113, {70, 169}, 10}, {115, {138, 169}, 10}, {117, {206, 169}, 10}, {119, {206, 145}, 10},
    {121, {70, 215}, 10}, {123, {138, 215}, 10}, {125, {206, 215}, 10}, {127, {206, 191}, 10},
    {129, {70, 261}, 10}, {131, {138, 261}, 10}, {133, {206, 261}, 10}, {135, {206, 237}, 10},
    {137, {70, 307}, 10}, {139, {138, 307}, 10}, {141, {206, 307}, 10}, {143, {206, 283}, 10},
};
// clang-format on

} // namespace

// A number that is in neither table, such as 8, gives an empty result, so the caller has to check
// before using it.
std::optional<GameButton> FindGameButton(int number) {
    // Number 15 matches row 13 as copy 2, which moves {167, 125} by two steps of {0, 38} to {167,
    // 201}. For a number below the row's own the copy is negative, and the row is passed over.
    for (auto& row : Rows)
        if (int copy = number - row.number; copy >= 0 && copy < row.count)
            return GameButton{row.at + Point{row.step.x * copy, row.step.y * copy}, row.look, row.track};
    // Entry 71 with its gap of 11 gives number 71 an UpButton at {209, 256} and number 72 a
    // DownButton at {209, 267}.
    for (auto& [first, upper, gap] : Selectors) {
        if (number == first) return GameButton{upper, UpButton};
        if (number == first + 1) return GameButton{upper + Point{0, gap}, DownButton};
    }
    return {};
}

// The caller owns the new set. Its size comes from the number of looks, so another look also adds
// a button.
std::unique_ptr<ButtonSet> CreateCharMenuButtons(const Ui& ui) {
    // Most buttons have the size of their second picture.
    constexpr ButtonLook looks[] = {{"btn_game_ex", 0, {0, 1, 2, 3}},
                                    {"btn_game_ex", 0, {4, 4, 6, 7}},
                                    {"btn_game_ex", 0, {8, 9, 10, 11}},
                                    {"btn_game_ex", 0, {12, 13, 14, 15}},
                                    {"btn_game_ex", 0, {16, 17, 18, 19}}};
    auto set = std::make_unique<ButtonSet>(static_cast<int>(std::size(looks)), ui.pointer, ui.playSound);
    for (int i = 0; i < set->count(); ++i) {
        auto images = ui.Pictures(looks[i]);
        // All of them get the same place, so they lie on top of each other until they are moved.
        set->set_button(i, {.at = {100, 100}, .size = images.hover.size, .images = images});
    }
    return set;
}
