#include "Play/InterfaceButtons.h"

namespace {

constexpr ButtonLook Game(int group, int first) {
    return {"btn_game", group, {first, first + 1, first + 2, first}};
}
constexpr ButtonLook Login(int first) {
    return {"btn_log", 4, {first, first + 1, first + 2, first + 3}, {46, 35}};
}
constexpr ButtonLook Sized(ButtonLook look, int width, int height) {
    look.size = {width, height};
    return look;
}
constexpr ButtonLook VolumeThumb{"btn_game", 2, {26, 26, 26, 26}};
constexpr ButtonLook Quieter{"btn_game", 2, {9, 10, 11, 12}};
constexpr ButtonLook Louder{"btn_game", 2, {13, 14, 15, 16}};

constexpr Point ByPicture{-1, -1}; // the picture has its own position

struct Row {
    int slot;
    Point at;
    ButtonLook look;
    int track = 0; // length of a slider's track
};
// clang-format off
constexpr Row Rows[] = {
    // the exit menu
    { 89, {415, 278}, Login(0)},
    { 90, {468, 278}, Login(4)},
    { 91, {415, 278}, Login(0)},
    { 92, {317, 282}, Sized(Game(0, 40), 50, 22)},
    { 93, {376, 282}, Sized(Game(0, 34), 50, 22)},
    { 94, {435, 282}, Sized(Game(0, 37), 50, 22)},
    // the options
    {266, ByPicture,  Game(2, 0)},
    {267, ByPicture,  Game(2, 3)},
    {268, ByPicture,  Game(2, 6)},
    {269, ByPicture,  Quieter},
    {270, ByPicture,  Louder},
    {272, {629,  65}, Sized(Quieter, 29, 25)},
    {273, {762,  65}, Sized(Louder, 29, 25)},
    {283, ByPicture,  VolumeThumb, 71},
    {284, {665,  68}, Sized(VolumeThumb, 19, 19), 71},
    {285, ByPicture,  Game(2, 27)},
    {286, ByPicture,  Game(2, 30)},
};

// Areas that belong to the interface while their features open them, although no window is there.
struct Covered {
    int row;
    Rect area; // with its right and bottom edge
};
constexpr Covered Rects[] = {
    // the unfolded main bar
    { 29, {195, 299, 604, 478}}, { 30, {195, 380, 604, 478}},
    // the items of a siege or an arena
    { 61, {750, 135, 785, 281}}, { 62, {750, 135, 785, 208}}, { 63, {750, 135, 785, 244}},
};
// clang-format on

void Create(Ui& ui, const Row& row) {
    const auto images = ui.Pictures(row.look);
    button_type button{
        .at = row.at == ByPicture ? images.normal.offset : row.at, .size = row.look.size, .images = images};
    if (row.track != 0) {
        button.kind = ButtonKind::Slider;
        button.across = Track{button.at.x, row.track};
    }
    ui.table.set_button(row.slot, std::move(button));
}

// Puts the thumb of a slider where the volume is. Volumes are in hundredths of a decibel.
void ShowVolume(Ui& ui, int thumb, int quieter, int louder, int volume) {
    constexpr int silence = -10'000;
    constexpr int range = 3000;
    ui.table.set_button_scroll_pos(thumb, std::clamp(volume + range, 0, range) * Track::Whole / range);
    ui.table.enable_button(quieter, volume != silence);
    ui.table.enable_button(louder, volume != 0);
}

} // namespace

void create_button(Ui& ui, const GameOption& option) {
    for (const auto& [row, area] : Rects) ui.rects.set_window_rect(row, area, false);
    for (const auto& row : Rows) Create(ui, row);
    ShowVolume(ui, 283, 269, 270, option.BGMVolume);
    ShowVolume(ui, 284, 272, 273, option.SoundVolume);
}
