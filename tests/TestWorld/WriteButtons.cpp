#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>
#include <span>

namespace {

using Art::Sign;

// A button's pictures follow one another: at rest, under the pointer, pressed, disabled. Some have fewer.
struct Faces {
    int group;
    int first;
    int count;
    Size size;
    Sign sign = Sign::None;
    int repeat = 1; // that many alike
};

// Whatever no row names is a plain button as well.
ByteWriter Buttons(int groups, std::span<const Faces> rows) {
    const Image plain{Art::DrawButton({50, 22})[0], Stored::Blended};
    std::vector<ImageGroup> set(static_cast<std::size_t>(groups));
    auto put = [&](const Faces& row, int at, const Image& image) {
        auto& group = set[static_cast<std::size_t>(row.group)];
        group.resize(std::max(group.size(), static_cast<std::size_t>(at) + 1), plain);
        group[static_cast<std::size_t>(at)] = image;
    };
    for (const auto& row : rows) {
        auto faces = Art::DrawButton(row.size, row.sign);
        constexpr std::array<std::size_t, 3> RestAndPressed{0, 2, 0};
        for (int i = 0; i < row.count * row.repeat; ++i) {
            auto face = static_cast<std::size_t>(i % row.count);
            put(row, row.first + i, {faces[row.count == 2 ? RestAndPressed[face] : face], Stored::Blended});
        }
    }
    return GroupedImages(set);
}

// clang-format off
constexpr Faces GameButtons[] = {
    {0,  0,  3, {28, 28}, Sign::None, 7},  // the main bar
    {0,  21, 2, {10, 10}, Sign::Up},       // of scroll bars
    {0,  23, 2, {10, 10}, Sign::Down},
    {0,  25, 1, {10, 10}, Sign::Grip},
    {0,  26, 3, {24, 24}},
    {0,  34, 3, {50, 22}, Sign::None, 2},
    {1,  0,  4, {50, 22}},
    {2,  0,  4, {50, 22}},
    {3,  0,  3, {50, 22}, Sign::None, 3},
    {3,  9,  2, {10, 10}, Sign::Minus},
    {3,  11, 2, {10, 10}, Sign::Plus},
    {4,  0,  3, {50, 22}, Sign::None, 5},
    {4,  15, 3, {12, 12}, Sign::Up},
    {4,  18, 3, {12, 12}, Sign::Down},
    {4,  21, 4, {10, 28}, Sign::Grip},
    {4,  25, 4, {20, 20}, Sign::Close},
    {5,  0,  3, {20, 20}, Sign::Close},
    {5,  3,  3, {46, 22}, Sign::None, 9},
    {6,  0,  4, {50, 22}},
    {7,  0,  3, {50, 22}, Sign::None, 3},
    {7,  9,  2, {10, 10}, Sign::Down},
    {7,  11, 2, {10, 10}, Sign::Up},
    {8,  0,  3, {100, 22}},
    {9,  0,  3, {50, 22}, Sign::None, 9},
    {9,  29, 4, {102, 22}},                // "OK" and its like
    {10, 0,  3, {60, 22}, Sign::None, 35},
    {11, 0,  4, {18, 18}, Sign::Close},
};
constexpr Faces LoginButtons[] = {
    {0, 0, 4, {100, 30}, Sign::None, 4},
    {1, 0, 4, {100, 30}, Sign::None, 4},
    {2, 0, 4, {100, 30}, Sign::None, 4},
    {3, 0, 4, {100, 30}, Sign::None, 4},
    {4, 0, 4, {46, 35}, Sign::None, 2}, // "yes" and "no"
};
constexpr Faces LetterButtons[] = {
    {0, 0,  4, {50, 22}},
    {1, 0,  3, {86, 22}, Sign::None, 4},
    {1, 12, 4, {15, 15}, Sign::Left},
    {1, 16, 4, {15, 15}, Sign::Right},
};
constexpr Faces Gauges[] = {
    {0, 0, 2, {28, 28}, Sign::None, 64},
};
// clang-format on

ByteWriter CharacterMenu() {
    ImageGroup images;
    for (int i = 0; i < 5; ++i)
        for (auto& face : Art::DrawButton({80, 20})) images.push_back({face, Stored::Blended});
    return ImageList(images);
}

ByteWriter Mark() { return ImageList(std::array{Image{Art::DrawSlot({12, 12}), Stored::Blended}}); }

} // namespace

std::vector<PictureFile> ButtonFiles() {
    return {{"data\\ext\\btn_game.dat", [] { return Buttons(12, GameButtons); }},
            {"data\\ext\\btn_log.dat", [] { return Buttons(5, LoginButtons); }, {"data\\ext\\msgwin.dat"}},
            {"data\\ext\\btn_game_ex.dat", CharacterMenu},
            {"data\\ext\\btn_game_ex2.dat", [] { return Buttons(2, LetterButtons); }},
            {"data\\ext\\btn_game_ex4.dat", [] { return Buttons(1, Gauges); }},
            {"data\\ext\\mark_dummy.dat", Mark}};
}
