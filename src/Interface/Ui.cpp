/*
 * Looks up the pictures of buttons and other controls in the loaded sets, and decides whether a
 * point or an area belongs to the interface or to the world.
 */
#include "Interface/Ui.h"

Ui::Ui(UiServices services)
    : UiServices{std::move(services)}, presses{*this}, table{pointer, log}, buttons{pointer, log},
      routing{*this}, edits{*this}, hand{*this}, held{*this}, windows{*this} {}

ImgRecord Ui::Picture(const PictureId& picture) const {
    auto set = images.GetImage(picture.set);
    return set ? set->GetImgRecord(picture.group, picture.number) : ImgRecord{};
}

ButtonImages Ui::Pictures(const ButtonLook& look) const {
    // A negative number means no picture for that state: {3, -1, 5, -1} leaves hover and disabled
    // empty.
    auto picture = [&](int number) {
        return number < 0 ? ImgRecord{} : Picture({look.set, look.group, number});
    };
    auto& [normal, hover, pressed, disabled] = look.pictures;
    return {picture(normal), picture(hover), picture(pressed), picture(disabled)};
}

bool Ui::hit_window_rects(Point at) {
    bool over = held.HoldsWorld() || windows.IsOpenAt(at) || rects.IsOpenAt(at);
    pointer.onField = !over;
    return over;
}

bool Ui::IsCovered(Rect area) const {
    return held.HoldsWorld() || windows.IsCovered(area) || rects.IsCovered(area);
}
