#include "Interface/Ui.h"

Ui::Ui(UiServices services)
    : UiServices{std::move(services)}, table{pointer, log}, buttons{pointer},
      routing{table, buttons, pointer, playSound}, edits{*this}, windows{*this} {}

ImgRecord Ui::Picture(const PictureId& picture) const {
    auto set = images.GetImage(picture.set);
    return set ? set->GetImgRecord(picture.group, picture.number) : ImgRecord{};
}

ButtonImages Ui::Pictures(const ButtonLook& look) const {
    auto picture = [&](int number) {
        return number < 0 ? ImgRecord{} : Picture({look.set, look.group, number});
    };
    auto& [normal, hover, pressed, disabled] = look.pictures;
    return {picture(normal), picture(hover), picture(pressed), picture(disabled)};
}

bool Ui::Handle(const InputEvent& event) {
    if (auto* move = std::get_if<MouseMoveEvent>(&event)) {
        pointer.at = move->at;
        return routing.button_mouse_move(move->at, windows.ButtonAt(move->at));
    }
    if (auto* wheel = std::get_if<MouseWheelEvent>(&event)) {
        windows.UpdateContextMenus(wheel->at, false);
        return windows.DispatchWheel(wheel->steps, wheel->at);
    }
    if (auto* key = std::get_if<KeyEvent>(&event))
        return edits.OnKey(*key) || windows.DispatchKey(key->key, key->pressed);
    if (auto* text = std::get_if<TextEvent>(&event)) return edits.OnText(*text);
    if (auto* composition = std::get_if<CompositionEvent>(&event)) return edits.OnComposition(*composition);
    if (auto* activation = std::get_if<ActivationEvent>(&event); activation && !activation->active)
        routing.input.Cancel(); // its end may happen elsewhere
    auto* button = std::get_if<MouseButtonEvent>(&event);
    if (!button) return false;
    pointer.at = button->at;
    // What lies below the pointer may belong to a menu, which closes behind its click.
    bool taken = button->button == MouseButton::Left && Click(*button);
    if (!taken || !button->pressed)
        windows.UpdateContextMenus(button->at, button->button == MouseButton::Right && !button->pressed);
    return taken;
}

bool Ui::Click(const MouseButtonEvent& left) {
    if (!left.pressed) return routing.button_mouse_up(left.at);
    return windows.DispatchMouse(left.at) || routing.button_mouse_down(left.at) ||
           windows.DispatchEditClick(left.at);
}

bool Ui::hit_window_rects(Point at, bool conversationCounts) {
    bool over = rects.RowAt(at) || (conversationCounts && questions.dialogTakesAllClicks());
    pointer.onField = !over;
    return over;
}
