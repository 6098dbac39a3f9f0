#pragma once
// Pictures and positions that the dungeons' windows share.

#include "Interface/Window.h"

namespace DungeonLook {

inline constexpr std::string_view Pictures = "CInstDungeonUI.Img";

constexpr PictureId Picture(int number) { return {Pictures, 0, number}; }
constexpr ButtonLook Faces(int normal, int hover, int pressed) {
    return {Pictures, 0, {normal, hover, pressed, normal}};
}
// Windows draw their own text on it.
inline constexpr ButtonLook WideButton{"MiniGameBtn", 0, {10, 11, 12, 13}};

inline WindowData Window(int id, int background) {
    return {.id = id,
            .images = {{std::string{Pictures}, "data\\inter\\InstDungeon.dat"},
                       {"MiniGameBtn", "data\\inter\\MiniGameBtn.dat"}},
            .background = Picture(background),
            .at = {{0, -60}, 1, 1},
            .titleBar = {.height = 20, .rightMargin = 21, .eased = true}};
}

} // namespace DungeonLook
