/*
 * Draws a person's offers as a column of rows and reports the chosen one through the caller's
 * functions. The constructor fixes size, place and number of rows from the list it gets, and the
 * buttons handle the input. DrawContent then paints each row by the state of the button with the
 * same index.
 */
#include "Talk/NpcMenu.h"

#include "Graphic/TextCodes.h"
#include "Interface/Ui.h"
#include "Places/FramePlaces.h"

namespace {

constexpr int RowHeight = 16;

// Allows 6 pixels per byte of the longest row: three rows with at most 20 bytes give 6 * 20 + 18 =
// 138 by 16 * 3 + 2 = 50.
Size SizeFor(const std::vector<std::string>& rows) {
    constexpr int column = 6;
    std::size_t longest = 0;
    for (const auto& row : rows) longest = std::max(longest, row.size());
    return {column * static_cast<int>(longest) + 18, RowHeight * static_cast<int>(rows.size()) + 2};
}

// Over the person, but completely on the screen.
Point PlaceOver(Point npc, Size size) {
    // For a person at x = 30 and a width of 138, the left edge would be at -39 and becomes 0. The
    // menu must not be larger than the screen, as clamp needs a lower bound that isn't above the
    // upper one.
    return {std::clamp(npc.x - size.width / 2, 0, window::Screen.width - size.width),
            std::clamp(npc.y - 48, 0, window::Floor - size.height)};
}

// No pixel is filled twice, which would show with half-transparent colours. The top right and
// bottom left corners stay free.
void DrawEdges(const Canvas& canvas, Rect area, Colour light, Colour dark) {
    canvas.Fill({area.left, area.top, area.right - 1, area.top + 1}, light);
    canvas.Fill({area.left, area.top + 1, area.left + 1, area.bottom - 1}, light);
    canvas.Fill({area.left + 1, area.bottom - 1, area.right, area.bottom}, dark);
    canvas.Fill({area.right - 1, area.top + 1, area.right, area.bottom - 1}, dark);
}

struct Bevel {
    Colour fill, light, dark;
};
// The first row lights up in red, the others in green.
constexpr Bevel Hovered[] = {{Argb(0x80FF0000), Argb(0xC0FFC0C0), Argb(0x80600000)},
                             {Argb(0x8000FF00), Argb(0xC0C0FFC0), Argb(0x80006000)}};
// Here the "light" edge is darker than the "dark" one, which makes the row look sunk.
constexpr Bevel Pressed[] = {{Argb(0x60FF0000), Argb(0x80400000), Argb(0x80800000)},
                             {Argb(0x6000FF00), Argb(0x80004000), Argb(0x80008000)}};

} // namespace

NpcMenu::NpcMenu(Ui& ui, Point npc, const Choices& choices)
    : window{ui,
             {.id = Id,
              .name = "NpcMenu",
              .at = PlaceOver(npc, SizeFor(choices.rows)),
              .size = SizeFor(choices.rows)}},
      m_rows{choices.rows} {
    const int count = static_cast<int>(m_rows.size());
    Buttons({{"Row%d",
              {1, 1},
              Area(area().width() - 2, RowHeight),
              choices.onChoose,
              {.count = count, .step = {0, RowHeight}, .key = Key::Enter}}});
    Keys({{Key::Escape, [leave = choices.onLeave] { leave(); }}});
}

void NpcMenu::DrawContent(const Canvas& canvas) {
    const Rect all = Rect::at({}, area().size());
    canvas.Fill(all + Point{4, 4}, Argb(0x20000000));
    canvas.Fill(all, Argb(0x60604000));
    DrawEdges(canvas, all, Argb(0x80E0C000), Argb(0x80200000));
    const Size size{all.width() - 2, RowHeight};
    canvas.Fill(Rect::at({1, 1}, size), Argb(0x80806000));

    // `i` has to keep step with the rows, as it finds the button, the colours and the position.
    for (int i = 0; const std::string& row : m_rows) {
        const auto state = Button("Row%d", i).state;
        const bool pressed = state == ButtonState::Pressed;
        // A pressed row moves its fill and text by one pixel right and down, while its edges stay.
        const Point at{1, 1 + RowHeight * i}, sinks{pressed, pressed};
        if (pressed || state == ButtonState::Hover) {
            const auto& [fill, light, dark] = (pressed ? Pressed : Hovered)[i == 0 ? 0 : 1];
            canvas.Fill(Rect::at(at + sinks, size), fill);
            DrawEdges(canvas, Rect::at(at, size), light, dark);
        }
        canvas.Text(Point{all.width() / 2, RowHeight * i + 3} + sinks, (i == 0 ? "$0" : "$2") + row,
                    Align::Centre);
        ++i;
    }
}
