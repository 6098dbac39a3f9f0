#pragma once
// The layout of a screen before the game, read from its file: buttons with the numbers of their functions,
// pictures and texts. Some screens have several pages.
//
//     auto layout = LoadLayout(folder, "CGameScene::LoadUIData", "data\\inter\\LoginUIData.dat", pictures);
//     auto buttons = BuildButtons(layout, pictures, ui, actions);

#include "Interface/ButtonSet.h"

#include <map>

struct Ui;

struct Layout {
    // Numbers of pictures start at 1.
    struct Button {
        int page = 0;
        Point at = {};
        int track = 0; // length of a slider's track; negative for a vertical one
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

// The result of reading a layout. Each check of the file's length has a number, which is reported.
struct LayoutFile {
    Layout layout;
    int failedCheck = 0; // number of the check that failed; 0: none
};
LayoutFile ReadLayout(std::span<const std::byte> bytes);
// Reports a file that can't be read, or in which no button has a picture, because the player couldn't leave
// such a screen.
Layout LoadLayout(const DataFolder& folder, std::string_view routine, std::string_view name,
                  const ImgProcess& pictures);

// The functions of buttons, by their numbers in the files.
using SceneActions = std::map<int, ButtonAction>;

// A button's position in the file is its index in the set. Buttons without a picture for the state "under the
// pointer" are left out.
ButtonSet BuildButtons(const Layout& layout, const ImgProcess& pictures, const Ui& ui,
                       const SceneActions& actions);
