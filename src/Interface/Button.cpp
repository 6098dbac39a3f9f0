/*
 * Keeps a button's state in step with its visibility, its check mark and the pointer, and draws
 * it. The setters and OnMouseMove change `state`, from which Look chooses the picture; a button
 * with a text field is drawn by DrawField instead. For sliders `at` is the place of the thumb, and
 * the tracks hold the value that belongs to it. None of the functions here calls the button's
 * callbacks.
 */
#include "Interface/Button.h"

#include "Support/At.h"

Size ButtonImages::size() const {
    for (auto* image : {&normal, &hover, &pressed, &disabled})
        if (!image->size.empty()) return image->size;
    return {};
}

// Rounds to the nearest value by halving a doubled quotient: on Track{20, 150} the position 120
// gives 13333, plus 1, halved: 6667. The position isn't limited here, so it has to lie on the
// track already, as Nearest returns it. A track without length gives 0 instead of a division by
// zero.
void Track::Follow(int position) {
    value = length <= 0 ? 0 : static_cast<int>((std::int64_t{position - start} * Whole * 2 / length + 1) / 2);
}

void button_type::Show(bool visible, Point pointer) {
    if (kind == ButtonKind::None) return;
    // Has to be set before Idle is called, which finds the pointer only over a button that is
    // shown.
    shown = visible;
    if (!visible && list) list->open = false;
    if (visible && state != ButtonState::Disabled) state = Idle(pointer);
}

bool button_type::SetEnable(bool enable, Point pointer) {
    if (kind == ButtonKind::None || enable == (state != ButtonState::Disabled)) return false;
    highlight = false;
    state = enable ? Idle(pointer) : ButtonState::Disabled;
    return true;
}

void button_type::SetChecked(bool now, Point pointer) {
    // A disabled button remembers the new check mark but goes on looking disabled.
    if (std::exchange(checked, now) == now || state == ButtonState::Disabled) return;
    state = now ? ButtonState::Pressed : Idle(pointer);
}

void button_type::MoveBy(Point by) {
    // The tracks' values stay the same, because thumb and track move by the same distance.
    at = at + by;
    if (across) across->start += by.x;
    if (down) down->start += by.y;
}

// For a slider `to` is where the track begins, and the thumb keeps its distance from there: with
// the track at 20 and the thumb at 95, moving to 50 puts the thumb at 125.
void button_type::SetPosition(Point to) {
    auto corner = Point{across ? across->start : at.x, down ? down->start : at.y};
    MoveBy(to - corner);
}

// With two tracks only the horizontal one is set, the same one that GetScrollValue reads. On
// Track{20, 150} a value of 5000 puts the thumb at 95.
void button_type::SetScrollValue(int value) {
    value = std::clamp(value, 0, Track::Whole);
    if (across) {
        across->value = value;
        at.x = across->position();
    } else if (down) {
        down->value = value;
        at.y = down->position();
    }
}

bool button_type::OnMouseMove(Point pointer, bool& taken) {
    if (!live() || state == ButtonState::Disabled) return false;
    auto before = state;
    bool over = !taken && HitTest(pointer);
    taken = taken || over;
    // The rows begin one height below the field. With the field at y 100 and a height of 20, the
    // pointer at 145 gives (145 - 100 - 20) / 20 = 1, the second row. Below the list the last row
    // stays marked.
    if (listOpen() && !over && !list->items.empty() && size.height > 0 && pointer.y >= at.y &&
        pointer.x >= at.x && pointer.x <= at.x + size.width)
        list->hovered = std::clamp((pointer.y - at.y - size.height) / size.height, 0,
                                   static_cast<int>(list->items.size()) - 1);
    state = checked ? ButtonState::Pressed : over ? ButtonState::Hover : ButtonState::Normal;
    return over || state != before;
}

namespace {

void DrawField(const Canvas& canvas, const button_type& button) {
    auto& field = *button.field;
    const auto* list = button.list ? &*button.list : nullptr;
    const auto [x, y] = button.at;
    const auto [width, height] = button.size;
    if (button.checked) canvas.Fill(Rect::at({x - 3, y - 3}, {width - 5, height}), Argb(0x806464C8));

    bool open = button.listOpen() && !list->items.empty();
    auto& text = list && list->selected >= 0 && list->selected < static_cast<int>(list->items.size())
                     ? At(list->items, list->selected)
                     : field.text;
    if (text.empty() && !open) return;

    constexpr int arrowWidth = 27;
    int rows = open ? static_cast<int>(list->items.size()) : 1;
    // A closed list leaves the right 27 pixels free for the arrow. When the list is open, the
    // background lies behind the rows, one height further down.
    canvas.Fill(
        Rect::at({x, y + (open ? height : 0) - 2}, {width - (list && !open ? arrowWidth : 0), height * rows}),
        field.background);
    if (open)
        canvas.Fill(Rect::at({x, y + height * (list->hovered + 1) - 3}, {width, height}), field.bar);
    else if ((!list && button.state == ButtonState::Hover) || button.checked)
        canvas.Fill(Rect::at({x, y - 3}, {width, height}), field.bar);

    // Centred on the background, which is drawn two pixels higher.
    int lower = std::max(0, (height - canvas.text().fonts().Height(FontSlot::Standard)) / 2 - 2);
    const auto say = [&](int line, std::string_view words, int room) {
        canvas.Text({x + 2, y + line * height + lower}, words, {.codes = Codes::Line, .width = room - 4});
    };
    if (open)
        for (int i = 0; i < rows; ++i) say(i + 1, At(list->items, i), width);
    say(0, text, width - (list ? arrowWidth : 0));
    if (list) {
        auto& arrow = open ? button.images.disabled : button.images.normal;
        canvas.Picture({x + width - arrow.size.width - 2, y - 2}, arrow);
    }
}

const ImgRecord& Look(const button_type& button) {
    // The check mark comes first, even when the button is disabled. `highlight` goes before `lit`
    // and the pointer, but doesn't hide that a button is disabled.
    if (button.checked) return button.images.pressed;
    switch (button.state) {
    case ButtonState::Disabled:
        return button.images.disabled;
    case ButtonState::Normal:
        return button.highlight ? button.images.pressed
               : button.lit     ? button.images.hover
                                : button.images.normal;
    case ButtonState::Hover:
        return button.highlight ? button.images.pressed : button.images.hover;
    case ButtonState::Pressed:
        break;
    }
    return button.images.pressed;
}

} // namespace

void button_type::Draw(const Canvas& canvas) const {
    if (!seen()) return;
    if (field) return DrawField(canvas, *this);
    // The offset moves only the picture, not the area that can be clicked.
    canvas.Picture(at + imageOffset, Look(*this));
}

void button_type::DrawFlash(const Canvas& canvas, const ImgRecord& light) {
    if (!flash.on || !seen() || light.size.empty()) return;
    // The step turns round at both ends. With a step of 5 the alpha falls from 255 to -5 and then
    // rises to 250; at 0 and below nothing is drawn. It advances once per call, so the pulse is as
    // fast as the drawing.
    if ((flash.step < 0 && flash.alpha <= flash.step) || (flash.step > 0 && flash.alpha >= 255 - flash.step))
        flash.step = -flash.step;
    flash.alpha += flash.step;
    if (flash.alpha > 0)
        DrawImgRecordAlpha(canvas.target(), canvas.OnScreen(at - Point{2, 2}), light, flash.alpha,
                           {static_cast<float>(size.width + 4) / light.size.width,
                            static_cast<float>(size.height + 4) / light.size.height});
    if (state == ButtonState::Pressed || highlight) flash.on = false;
}
