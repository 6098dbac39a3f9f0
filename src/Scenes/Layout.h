#pragma once
// What lies where on a screen before the game, as its file says: buttons with the numbers of what they do,
// pictures and texts. Pages matter only to screens that have several.
//
//     auto layout = LoadLayout(folder, "CGameScene::LoadUIData", "data\\inter\\LoginUIData.dat", pictures);
//     auto buttons = BuildButtons(layout, pictures, ui, actions);

#include "Interface/ButtonSet.h"

#include <map>

struct Ui;

struct Layout {
    // Pictures are counted from 1.
    struct Button {
        int page = 0;
        Point at = {};
        int track = 0; // of a slider; an upright one's is negative
        int value = 0;
        std::array<int, 4> pictures = {}; // normal, under the pointer, pressed, disabled
        int action = 0;
        bool slider = false;
        int key = 0;
    };
    static constexpr int EnterKey = 1;
    static constexpr int EscapeKey = 2;

    struct Picture {
        int page = 0;
        Point at = {};
        int picture = 0;
        int alpha = 0;
        int drawKind = 0;
        int show = 0;
    };
    struct Text {
        int page = 0;
        Point at = {};
        int group = 0;
        int index = 0;
    };

    std::vector<Button> buttons;
    std::vector<Picture> pictures;
    std::vector<Text> texts;
};

// A file that is too short fails at one of the checks that its makers know by number.
struct LayoutFile {
    Layout layout;
    int failedCheck = 0; // 0: none
};
LayoutFile ReadLayout(std::span<const std::byte> bytes);
// Reports a file that can't be read, or none of whose buttons has a picture: nobody could leave such a
// screen.
Layout LoadLayout(const DataFolder& folder, std::string_view routine, std::string_view name,
                  const ImgProcess& pictures);

// What the buttons do, by the numbers in the files.
using SceneActions = std::map<int, ButtonAction>;

// Every button keeps its place in the file as its index and its number. One without a picture for the
// pointer isn't there.
ButtonSet BuildButtons(const Layout& layout, const ImgProcess& pictures, const Ui& ui,
                       const SceneActions& actions);
