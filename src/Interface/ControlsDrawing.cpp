// Draws controls.

#include "Interface/Controls.h"
#include "Interface/TextRoom.h"
#include "Interface/Ui.h"
#include "Interface/UxScrollControl.h"
#include "Support/Collision.h"
#include "Support/TextCode.h"

// Draws a window's rows in layers, asking each row's rules again at every call, so a change in the
// game shows without any update of the tables. Pictures and the lights and pictures of lists come
// from DrawPictures, slots and button images from DrawButtonImages, and texts from DrawTexts,
// which visits the lists a second time. The functions share the shown mode and the window's area,
// and leave the tables as they are. A canvas called `screen` counts from the screen's corner and
// `canvas` from the window's, while buttons store screen positions, so a position must be
// converted when it passes from one to the other.
void Controls::DrawPictures(const Canvas& canvas) const {
    for (auto& entry : m_pictures) DrawPicture(canvas, entry);
    for (auto& list : m_lists) DrawList(canvas, list, false);
}

void Controls::DrawPicture(const Canvas& canvas, const PictureEntry& entry) const {
    auto& row = entry.row;
    int number = row.first + entry.copy;
    if (!row.IsThere(m_shownMode, number)) return;
    // An animation's age counts from the moment in `began`; until that is set, the age stays 0.
    auto age = entry.began ? m_ui.clock.GetElapsedMs() - *entry.began : 0;
    auto picture = entry.known ? *entry.known : entry.source.Get(m_ui, number, age);
    auto own = picture.size;
    // An empty picture also has to stop here because the scale below divides by its width and
    // height.
    if (own.empty()) return;
    auto size = row.fit.empty() ? own : row.fit;
    auto at = entry.at.In(m_area.size(), size) + row.Steps(entry.copy);

    auto part = Rect::at(at, size);
    // Limits the rule's result to 0 to 1 and cuts off the fraction of a pixel: 0.5 of a width of
    // 75 gives 37.
    auto share = [=](const ByNumber<float>& of, int whole) {
        return static_cast<int>(std::clamp(of(number), 0.f, 1.f) * static_cast<float>(whole));
    };
    // Both bars cut the picture instead of shrinking it. `filled` keeps the left part and `risen`
    // the lower part: at 0.25, a picture 80 high shows its bottom 20 rows.
    if (row.filled) part.right = part.left + share(row.filled, size.width);
    if (row.risen) part.top = part.bottom - share(row.risen, size.height);
    auto shown = row.filled || row.risen ? canvas.Clipped(part) : canvas;

    int alpha = row.alpha ? row.alpha(number) : 255;
    // The plain call can neither fade nor scale, so it serves for opaque pictures in their own
    // size. Everything else goes through the call that takes an alpha and two scales.
    if (alpha == 255 && size == own)
        shown.Picture(at, picture);
    else
        DrawImgRecordAlpha(shown.target(), shown.OnScreen(at), picture, alpha,
                           {static_cast<float>(size.width) / static_cast<float>(own.width),
                            static_cast<float>(size.height) / static_cast<float>(own.height)});
}

void Controls::DrawSlots(const Canvas& canvas, const SlotEntry& slots) const {
    auto& row = *slots.row;
    bool carrying = m_ui.hand.carried().has_value();
    for (auto& button : slots.buttons) {
        int index = row.Index(button->number);
        // A button's number is its place in the window, and Index turns it into the item that is
        // there now. A hidden button's content isn't asked for.
        auto content = button->shown ? row.content(index) : std::nullopt;
        if (!content) continue;
        bool away = carrying && m_ui.hand.CarriesFrom(row, index);
        // While the hand carries something from this slot, a single item vanishes from it, but a
        // stack of 5 remains visible in the shade for the rest.
        if (away && !(content->stack && content->amount > 1)) continue;
        // The canvas is already moved to the window's corner, so the window's origin must come off
        // the button's screen position or it would count twice.
        auto at = button->at - m_area.origin();
        bool grey = content->grey || button->state == ButtonState::Disabled;
        DrawSlotIcon(canvas, at, *content,
                     away   ? SlotShade::Rest
                     : grey ? SlotShade::Grey
                            : SlotShade::Usual);
        // The name goes to the tooltip even when the item is grey or the hand is full; just the
        // light is left out then. The light lies over the icon but under the amount.
        if (button->state == ButtonState::Hover) {
            if (!carrying && !grey) canvas.Fill(Rect::at(at, content->icon.size), row.hovered);
            m_ui.tooltip = content->name;
        }
        DrawSlotAmount(canvas, at, row.size, content->amount);
    }
}

void Controls::DrawButtonImages(const Canvas& screen) const {
    for (auto& slots : m_slots) DrawSlots(screen.Moved(m_area.origin()), slots);
    auto buttons = AllButtons();
    // All flashes come before the first image, so that no button's flash covers the image of its
    // neighbour.
    for (auto& button : buttons) button->DrawFlash(screen, m_ui.light);
    for (auto& button : buttons)
        if (!button->hangs()) button->Draw(screen);
}

void Controls::DrawHanging(const Canvas& screen) const {
    // The same test as in DrawButtonImages, reversed: each button is drawn by one of the two
    // functions, and those that hang can be laid over all the others.
    for (auto& button : AllButtons())
        if (button->hangs()) button->Draw(screen);
}

// The text grows upwards from the pointer. When several hover areas overlap, each adds its lines.
void Controls::DrawHints(const Canvas& screen) const {
    constexpr int step = 14;
    auto place = m_ui.pointer.at - Point{0, step};
    // `place` is shared by all the texts under the pointer. Its y is the top of a text's last
    // line, and each text moves it down for the next: with the pointer at y 100, two texts of one
    // line begin at 86 and 100.
    auto say = [&](const std::string& text) {
        auto lines = SplitString(text, "\n", true);
        int width = 0;
        for (auto& line : lines) width = std::max(width, screen.Width(line));
        int height = step * static_cast<int>(lines.size());
        // Keeps the right end within 800 pixels, and the left end at 0 or more when the text is
        // wider than that.
        place.x = std::max(0, std::min(place.x, 800 - width));
        // Three lines are 42 high, so the last one may not begin above 28; the first then begins
        // at 28 + 14 - 42 = 0, the top of the screen.
        place.y = std::max(place.y, height - step);
        constexpr int margin = 3;
        const int top = place.y + step - height;
        if (height > 0)
            screen.Fill(Rect::at({place.x - margin, top}, {width + 2 * margin, height}), Bgr(0x141414));
        for (int y = top; auto& line : lines) {
            screen.Text({place.x, y}, line);
            y += step;
        }
        place.y += height;
    };
    EachButton([&](auto& row, button_type& button) {
        if (!button.seen() || !button.HitTest(m_ui.pointer.at)) return;
        auto text = row.hoverText.Get(m_ui.texts, button.number - row.first, button.number);
        if (!text.empty()) say(text);
    });
    for (auto& [area, text, options] : m_hoverTexts)
        for (int copy = 0; copy < options.count; ++copy) {
            int number = options.first + copy;
            // Hover areas are stored relative to the window, but the pointer's position is on the
            // screen.
            auto over = CollisionRect::Around(area + m_area.origin() + options.Steps(copy));
            if (over.HitTest(m_ui.pointer.at) && options.IsThere(m_shownMode, number))
                say(text.Get(m_ui.texts, copy, number));
        }
}

void Controls::DrawEditControls(const Canvas& screen) const {
    for (auto& edit : m_edits) m_ui.edits.draw_edit_control(edit.slot, screen);
    // A number that is being typed is kept in m_typed and not in m_edits, so its box needs a call
    // of its own.
    if (m_typed) m_ui.edits.draw_edit_control(TypedBox().slot(), screen);
}

void Controls::DrawTexts(const Canvas& canvas) const {
    for (auto& [text, at, align, style, options] : m_texts)
        for (int copy = 0; copy < options.count; ++copy) {
            int number = options.first + copy;
            if (!options.IsThere(m_shownMode, number)) continue;
            auto said = text.Get(m_ui.texts, copy, number);
            if (options.width > 0) KeepLines(said, 1);
            DrawLines(canvas, at.In(m_area.size(), {}) + options.Steps(copy), style, said, align, options);
        }
    for (std::size_t row = 0; row < m_numbers.size(); ++row) {
        auto& [slot, area, value, onTake, least, most, align, style, options, next] = m_numbers[row];
        // The edit slot decides whether the number is money, so it is read from there and not from
        // the row.
        bool money = m_ui.edits[slot].data.kind.money;
        for (int copy = 0; copy < options.count; ++copy) {
            int number = options.first + copy;
            // The copy that is being typed is left out, because DrawEditControls draws its box.
            if (!options.IsThere(m_shownMode, number) ||
                (m_typed && m_typed->row == row && m_typed->number == number))
                continue;
            // The x that the alignment refers to: for an area from 100 to 160 it is 100, 160 or,
            // when centred, 130.
            int x = align == Align::Left    ? area.left
                    : align == Align::Right ? area.right
                                            : (area.left + area.right) / 2;
            canvas.Text(Point{x, area.top} + options.Steps(copy),
                        style + (money ? Money(value(number)) : std::to_string(value(number))), align);
        }
    }
    for (auto& list : m_lists) DrawList(canvas, list, true);
}

void Controls::DrawLines(const Canvas& canvas, Point at, const std::string& style, const std::string& text,
                         Align align, const RowOptions& row) const {
    // A text stays within its window, if it begins there: words end at its edge, and a number moves away from
    // it.
    constexpr int rim = 5; // the window's frame
    const int window = m_area.width();
    // Stays 0 for a text that begins on or outside the window's edges, and then neither the width
    // nor the shift below applies to it.
    const int inWindow = at.x > 0 && at.x < window ? WidthBetween(0, window, at.x, align) : 0;
    const auto draw = [&](const std::string& line) {
        TextStyle look{.align = align, .font = row.font};
        int beyond = 0; // how far a number would leave the window
        // Numbers get no width, since losing digits would make them wrong. In a window 200 wide, a
        // number 30 wide at x 180 moves left by 180 + 30 + 5 - 200 = 15. The shift is at most
        // at.x, so it doesn't pass the left edge.
        if (!IsNumber(line))
            look.width = row.width > 0 ? row.width : inWindow;
        else if (inWindow > 0 && align == Align::Left)
            beyond = std::clamp(at.x + canvas.Width(line, row.font) + rim - window, 0, at.x);
        // Each line is a separate call, so the style must be put before every one of them.
        canvas.Text(at - Point{beyond, 0}, style + line, look);
    };
    if (text.find('\n') == std::string::npos) return draw(text);
    for (auto& line : SplitString(text, "\n")) {
        draw(line);
        // `draw` holds `at` by reference, so this moves the next line down.
        at.y += row.line;
    }
}

// Where a list's rows end, measured from their beginning.
int Controls::EndOf(const ListData& list) const {
    if (list.row.width > 0) return list.row.width;
    // Without a width of its own, a list reaches to the window's edge or to the upright scroll bar
    // that moves it. A list at x 20 with its thumb at x 280 is 260 wide. Thumbs to the left of the
    // list don't count.
    int end = m_area.width();
    for (auto& scroll : m_scrolls)
        if (auto& thumb = scroll->thumb(); thumb && thumb->down && scroll->Moves(list.scroll))
            if (int x = thumb->at.x - m_area.left; x > list.at.x) end = std::min(end, x);
    return end - list.at.x;
}

// Lights and pictures are drawn below the buttons, texts above them.
void Controls::DrawList(const Canvas& canvas, const ListEntry& entry, bool texts) const {
    auto& list = entry.data;
    if (!InMode(list.options.modes, m_shownMode)) return;
    for (int item = list.scroll.first; item < list.scroll.end(); ++item) {
        if (!list.options.IsThere(m_shownMode, item)) continue;
        // Items count through the whole list, rows from the top of the visible part. An item that
        // isn't there leaves its row blank, and the later ones don't move up.
        auto row = static_cast<std::size_t>(item - list.scroll.first);
        auto corner = list.at + Point{0, list.step * static_cast<int>(row)};
        if (texts) {
            DrawListTexts(canvas, list, item, corner);
            continue;
        }
        // `rows` is empty for a list that can't be clicked, so the index must be tested before the
        // button is read. A chosen row keeps its own light under the pointer.
        bool hovered = row < entry.rows.size() && entry.rows[row]->state > ButtonState::Normal;
        if (list.chosen && list.chosen(item))
            canvas.Fill(Rect::at(corner, list.row), list.lights.chosen);
        else if (hovered)
            canvas.Fill(Rect::at(corner, list.row), list.lights.hovered);
        for (auto& [shows, at, align, style, options] : list.columns)
            if (auto* picture = std::get_if<PictureSource>(&shows);
                picture && options.IsThere(m_shownMode, item))
                canvas.Picture(corner + at, picture->Get(m_ui, item));
    }
}

void Controls::DrawListTexts(const Canvas& canvas, const ListData& list, int item, Point corner) const {
    const int end = EndOf(list);
    // Some columns stand beside the part of the row that can be clicked.
    const auto endsAround = [&](int x) {
        // The limits count from the list's left edge. With the list at x 40, an end of 200 and a
        // window 300 wide, a column at 210 may use 0 to 260, and one at -10 may use -40 to 200.
        return std::pair{x < 0 ? -list.at.x : 0, x > end ? m_area.width() - list.at.x : end};
    };
    // All cells are measured before the first is drawn, because the room for a text depends on its
    // neighbours on both sides. Pictures are entered without a text: they take up room and are
    // skipped in the second loop.
    std::vector<ListCell> row;
    for (auto& column : list.columns) {
        auto& [shows, at, align, style, options] = column;
        if (!options.IsThere(m_shownMode, item)) continue;
        if (auto* picture = std::get_if<PictureSource>(&shows)) {
            row.push_back({&column, at.x, at.x + picture->Get(m_ui, item).size.width});
            continue;
        }
        auto text = std::get<ByNumber<std::string>>(shows)(item);
        if (text.empty()) continue;
        int below = list.step; // where the next text begins
        // A text may use the lines down to the next column below it. With a step of 40, a text at
        // y 4 with lines of 14 has room for two; another column at y 22 leaves (22 - 4) / 14 = 1.
        for (auto& other : list.columns)
            if (other.at.y >= at.y + options.line) below = std::min(below, other.at.y);
        KeepLines(text, (below - at.y) / options.line);
        int width = 0;
        for (auto& line : SplitString(text, "\n")) width = std::max(width, canvas.Width(line, options.font));
        int left = at.x - (align == Align::Right ? width : align == Align::Centre ? width / 2 : 0);
        const bool isNumber = IsNumber(text);
        // A long name moves aside before it loses its end.
        if (const auto [from, to] = endsAround(at.x); align == Align::Centre && !isNumber) {
            // The rim is up to 3 pixels and shrinks to 0 when the text fills the range. Between 0
            // and 200, a text 100 wide centred on 180 would begin at 130 and is moved to 97. One
            // that is too wide begins at the left limit.
            const int rim = std::clamp((to - from - width) / 2, 0, 3);
            left = std::max(from + rim, std::min(left, to - rim - width));
        }
        row.push_back({&column, left, left + width, std::move(text), isNumber});
    }
    for (auto& cell : row) {
        if (cell.text.empty()) continue;
        auto& [shows, at, align, style, options] = *cell.column;
        auto own = options;
        Point place = at;
        if (own.width == 0 && !cell.isNumber) {
            const auto [from, to] = endsAround(at.x);
            const auto [first, last] = RoomBetween(from, to, cell, row);
            const int wanted = cell.right - cell.left;
            int room = WidthBetween(first, last, at.x, align);
            // The text may have moved off its column's x, so the whole gap counts as room.
            // DrawLines expects the centre, hence half the width is added: a cell from 97 to 197
            // with enough room is placed at 147.
            if (align == Align::Centre) {
                room = last - first;
                const int width = std::clamp(room, 0, wanted);
                place.x = std::clamp(cell.left, first, std::max(first, last - width)) + width / 2;
            }
            // Set just when the text doesn't fit: 80 wanted in a room of 60 gives 58. The least is
            // 1, because DrawLines takes 0 as no width given.
            if (room < wanted) own.width = std::max(1, room - 2);
        }
        DrawLines(canvas, corner + place, style, cell.text, align, own);
    }
}
