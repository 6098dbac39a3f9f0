#include "Interface/Controls.h"

#include "Interface/Ui.h"
#include "Interface/UxScrollControl.h"
#include "Support/Collision.h"
#include "Support/TextCode.h"

#include <ranges>

namespace {

bool InMode(const std::vector<int>& modes, int mode) {
    return mode != 0 && (modes.empty() || std::ranges::find(modes, mode) != modes.end());
}
bool IsThere(const RowOptions& row, int mode, int number) {
    return InMode(row.modes, mode) && (!row.when || row.when(number));
}

// A number is never cut, as its beginning is another number: words give way to it.
bool IsNumber(std::string_view text) {
    return strip_color_codes(text).find_first_not_of("0123456789 ,./:%+-x") == std::string::npos;
}

// Line breaks for which there is no space become blanks: names and titles are chosen by other players.
void KeepLines(std::string& text, int most) {
    for (auto at = text.find('\n'); at != text.npos; at = text.find('\n', at + 1))
        if (--most <= 0) text[at] = ' ';
}

} // namespace

std::string TextSource::Get(const TextDeal& texts, int copy, int number) const {
    if (auto* text = std::get_if<TextId>(&m_text)) return texts.GetGameText(*text + copy);
    if (auto* text = std::get_if<std::string>(&m_text)) return *text;
    return std::get<ByNumber<std::string>>(m_text)(number);
}

ImgRecord PictureSource::Get(const Ui& ui, int copy, int number, Milliseconds age) const {
    auto follows = [&](const PictureId& id, int by) {
        return ui.Picture({id.set, id.group, id.number + by});
    };
    if (auto* id = std::get_if<PictureId>(&m_picture)) return follows(*id, copy);
    if (auto* pictures = animation(); pictures && pictures->count > 0) {
        auto step = age / std::max<Milliseconds>(1, pictures->each);
        auto count = static_cast<Milliseconds>(pictures->count);
        return follows(pictures->first,
                       static_cast<int>(pictures->onEnd ? std::min(step, count - 1) : step % count));
    }
    if (auto* id = std::get_if<ByNumber<PictureId>>(&m_picture)) return ui.Picture((*id)(number));
    if (auto* picture = std::get_if<ByNumber<ImgRecord>>(&m_picture)) return (*picture)(number);
    return {};
}

Controls::Controls(Ui& ui, std::string name, Rect area) : m_ui{ui}, m_area{area}, m_name{std::move(name)} {}

Controls::~Controls() {
    if (m_typed) CloseNumber();
    if (m_shownMode != 0)
        for (auto& edit : m_edits) ShowEdit(edit, false);
    for (auto& entry : m_classic)
        if (entry.made) {
            entry.made->Forget();
            m_ui.table.Remove(entry.made);
        }
    for (auto& [name, entry] : m_mapButton) {
        entry.named->Forget();
        m_ui.buttons.DeleteButton(name);
    }
    for (auto& entry : m_behind) entry.named->Forget();
}

ButtonRef Controls::Find(const ButtonEntry& entry) const {
    return entry.named ? entry.named : m_ui.table.at(entry.index);
}

template <typename F>
void Controls::EachButton(F does) const {
    for (auto& entry : m_behind) does(entry, *entry.named);
    for (auto& entry : m_classic)
        if (auto button = Find(entry)) does(entry, *button);
    for (auto& [name, entry] : m_mapButton) does(entry, *entry.named);
}

button_type& Controls::Button(const ButtonId& key, int number) {
    if (auto* name = std::get_if<std::string>(&key)) {
        m_asked = m_ui.buttons.GetButton(FullName(*name, number));
    } else if (m_asked = m_ui.table.at(std::get<int>(key)); !m_asked) {
        m_ui.log.Print("There is no button %d", std::get<int>(key));
        m_asked = std::make_shared<button_type>();
    }
    return *m_asked;
}

std::string Controls::Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }

void Controls::ShowControls(int mode) {
    if (m_shownMode == 0 || mode == 0) {
        for (auto& picture : m_pictures) picture.began.reset();
        for (auto& repeated : m_repeated) repeated.next = m_ui.clock.GetElapsedMs() + repeated.interval;
        if (m_typed) CloseNumber();
    }
    m_shownMode = mode;
    for (auto& slots : m_slots)
        if (!InMode(slots.row->options.modes, mode)) m_ui.hand.ResetFrom(*slots.row);
    EachButton([&](auto& entry, button_type& button) {
        button.Show(IsThere(entry.row, mode, entry.number), m_ui.pointer.at);
        if (mode != 0) Follow(entry, button);
    });
    for (auto& edit : m_edits) ShowEdit(edit, InMode(edit.modes, mode));
}

// Some boxes are shared by several windows.
void Controls::ShowEdit(const EditRow& edit, bool shown) {
    m_ui.edits.set_edit_state(edit.slot, shown ? EditState::Active : EditState::Hidden);
    auto& box = m_ui.edits[edit.slot];
    if (edit.onEnter || edit.onChange || edit.most) m_ui.edits.ResetActions(edit.slot);
    if (!shown) return;
    m_ui.edits.set_edit_rect(edit.slot, *edit.area + m_area.origin());
    if (edit.onEnter) box.onEnter = edit.onEnter;
    if (edit.onChange || edit.most)
        box.onChange = [most = edit.most, changed = edit.onChange](EditBox& of) {
            if (most && !of.empty()) of.ClampNumber(most());
            if (changed) changed(of);
        };
}

void Controls::UpdateEdits() {
    for (auto& edit : m_edits)
        if (edit.at && InMode(edit.modes, m_shownMode))
            m_ui.edits.set_edit_rect(edit.slot, Rect::at(m_area.origin() + edit.at(), edit.area->size()));
    if (m_typed && m_ui.edits.focused() != &TypedBox()) TakeNumber();
}

EditBox& Controls::TypedBox() const { return m_ui.edits[m_numbers[m_typed->row].slot]; }

void Controls::OpenNumber(std::size_t row, int number) {
    auto& [slot, area, value, onTake, least, most, align, style, options] = m_numbers[row];
    auto& box = m_ui.edits[slot];
    m_ui.edits.ResetActions(slot);
    m_ui.edits.set_edit_rect(slot, area + m_area.origin() + options.Steps(number - options.first));
    m_ui.edits.set_edit_state(slot, EditState::Active);
    m_ui.edits.focus_edit(slot);
    box.SetText(std::to_string(value(number)));
    box.SelectAll();
    box.onEnter = [this](EditBox&) { TakeNumber(); };
    box.onEscape = [this](EditBox&) { CloseNumber(); };
    m_typed = {row, number};
}

void Controls::CloseNumber() {
    m_ui.edits.set_edit_state(TypedBox().slot(), EditState::Hidden);
    m_typed.reset();
}

void Controls::TakeNumber() {
    if (!m_typed) return;
    if (TypedBox().state() == EditState::Hidden) return m_typed.reset(); // a feature has taken the box away
    auto [row, number] = *m_typed;
    auto typed = TypedBox().number();
    CloseNumber();
    auto& [slot, area, value, onTake, least, most, align, style, options] = m_numbers[row];
    if (least) typed = std::max(typed, least(number));
    if (most) typed = std::min(typed, most(number));
    if (auto take = onTake) take(number, typed);
}

// A callback may do anything to the window, so no iterator or reference is kept across the call.
void Controls::UpdateTimes() {
    auto now = m_ui.clock.GetElapsedMs();
    for (std::size_t i = 0; i < m_repeated.size() && m_shownMode != 0; ++i) {
        auto& [interval, does, next] = m_repeated[i];
        if (now < next) continue;
        next = std::max(next + interval, now + 1);
        auto copy = does; // a copy, as the function may add others
        copy();
    }
    for (std::size_t i = 0; i < m_pictures.size(); ++i) {
        auto& entry = m_pictures[i];
        auto* pictures = entry.source.animation();
        if (!pictures) continue;
        int number = entry.row.first + entry.copy;
        if (!IsThere(entry.row, m_shownMode, number)) {
            entry.began.reset();
        } else if (!entry.began) {
            entry.began = now;
            entry.ended = false;
        } else if (pictures->onEnd && !entry.ended &&
                   now - *entry.began >= pictures->each * static_cast<Milliseconds>(pictures->count)) {
            entry.ended = true;
            auto ended = pictures->onEnd;
            ended(number);
        }
    }
}

// Applies what the row's functions say now.
void Controls::Follow(const ButtonEntry& entry, button_type& button) const {
    auto& row = entry.row;
    if (row.when)
        if (bool there = IsThere(row, m_shownMode, entry.number); there != button.shown)
            button.Show(there, m_ui.pointer.at);
    if (row.enabled) button.SetEnable(row.enabled(entry.number), m_ui.pointer.at);
    if (row.checked) button.SetChecked(row.checked(entry.number), m_ui.pointer.at);
    if (row.lit) button.lit = row.lit(entry.number);
}

void Controls::UpdateControls() {
    EachButton([&](auto& entry, button_type& button) { Follow(entry, button); });
    for (auto& scroll : m_scrolls) scroll->Update();
    UpdateEdits();
    UpdateTimes();
}

void Controls::MoveControls(Point by) {
    m_area = m_area + by;
    EachButton([=](auto&, button_type& button) { button.MoveBy(by); });
    for (auto& edit : m_edits) // another window may be using it now
        if (InMode(edit.modes, m_shownMode))
            m_ui.edits.set_edit_rect(edit.slot, m_ui.edits[edit.slot].area() + by);
    if (m_typed) m_ui.edits.set_edit_rect(TypedBox().slot(), TypedBox().area() + by);
    for (auto& scroll : m_scrolls) scroll->MoveBy(by);
}

// This isn't simply the reverse of the drawing order: when named buttons overlap, the first one gets the
// click.
std::vector<ButtonRef> Controls::PressOrder() const {
    std::vector<ButtonRef> buttons;
    for (int number : m_menu | std::views::reverse) buttons.push_back(m_ui.table.at(number));
    for (auto& [name, entry] : m_mapButton) buttons.push_back(entry.named);
    for (auto& entry : m_classic | std::views::reverse) buttons.push_back(Find(entry));
    for (auto& entry : m_behind | std::views::reverse) buttons.push_back(entry.named);
    std::erase(buttons, nullptr);
    // An open list is above all other buttons.
    std::ranges::stable_partition(buttons, [](auto& b) { return b->listOpen(); });
    return buttons;
}

bool Controls::PressControls(Point at) {
    if (m_typed && TypedBox().area().contains(at)) return false;
    TakeNumber(); // accept a typed number before a button uses it
    return std::ranges::any_of(PressOrder(),
                               [&](auto& button) { return m_ui.routing.input.Press(button, at); });
}

ButtonRef Controls::ButtonAt(Point at) const {
    for (auto& button : PressOrder())
        if (button->live() && (button->HitTest(at) || button->listOpen())) return button;
    return nullptr;
}

ButtonRef Controls::ButtonOf(Key key) const {
    auto pressable = [key](const ButtonEntry& entry, const ButtonRef& button) {
        return entry.row.key == key && button && button->live() && button->state != ButtonState::Disabled;
    };
    for (auto& [name, entry] : m_mapButton)
        if (pressable(entry, entry.named)) return entry.named;
    for (auto& entry : m_classic)
        if (auto button = Find(entry); pressable(entry, button)) return button;
    return nullptr;
}

bool Controls::HasEdit(int slot) const {
    return (m_typed && TypedBox().slot() == slot) || std::ranges::count(m_edits, slot, &EditRow::slot) > 0;
}

bool Controls::ClickEdits(Point at) {
    return (m_typed && m_ui.edits.click_edit(TypedBox().slot(), at)) ||
           std::ranges::any_of(m_edits, [&](auto& edit) { return m_ui.edits.click_edit(edit.slot, at); });
}

bool Controls::CloseLists() {
    auto buttons = PressOrder(); // with open lists first
    if (buttons.empty() || !buttons.front()->listOpen()) return false;
    buttons.front()->list->open = false;
    return true;
}

bool Controls::WheelControls(int steps, Point at) {
    TakeNumber(); // accept a typed number before its row moves
    return std::ranges::any_of(m_scrolls, [=](auto& scroll) { return scroll->OnWheel(steps, at); });
}

void Controls::DrawPictures(const Canvas& canvas) const {
    for (auto& entry : m_pictures) DrawPicture(canvas, entry);
    for (auto& list : m_lists) DrawList(canvas, list, false);
}

void Controls::DrawPicture(const Canvas& canvas, const PictureEntry& entry) const {
    auto& row = entry.row;
    int number = row.first + entry.copy;
    if (!IsThere(row, m_shownMode, number)) return;
    auto age = entry.began ? m_ui.clock.GetElapsedMs() - *entry.began : 0;
    auto picture = entry.known ? *entry.known : entry.source.Get(m_ui, entry.copy, number, age);
    auto own = picture.size;
    if (own.empty()) return;
    auto size = row.fit.empty() ? own : row.fit;
    auto at = entry.at.In(m_area.size(), size) + row.Steps(entry.copy);

    auto part = Rect::at(at, size);
    auto share = [=](const ByNumber<float>& of, int whole) {
        return static_cast<int>(std::clamp(of(number), 0.f, 1.f) * static_cast<float>(whole));
    };
    if (row.filled) part.right = part.left + share(row.filled, size.width);
    if (row.risen) part.top = part.bottom - share(row.risen, size.height);
    auto shown = row.filled || row.risen ? canvas.Clipped(part) : canvas;

    int alpha = row.alpha ? row.alpha(number) : 255;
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
        auto content = button->shown ? row.content(index) : std::nullopt;
        if (!content) continue;
        bool away = carrying && m_ui.hand.CarriesFrom(row, index);
        if (away && !(content->stack && content->amount > 1)) continue;
        auto at = button->at - m_area.origin();
        bool grey = content->grey || button->state == ButtonState::Disabled;
        DrawSlotIcon(canvas, at, *content,
                     away   ? SlotShade::Rest
                     : grey ? SlotShade::Grey
                            : SlotShade::Usual);
        if (button->state == ButtonState::Hover) {
            if (!carrying && !grey) canvas.Fill(Rect::at(at, content->icon.size), Argb(0x600080FF));
            m_ui.tooltip = content->name;
        }
        DrawSlotAmount(canvas, at, row.size, content->amount);
    }
}

std::vector<ButtonRef> Controls::AllButtons() const {
    std::vector<ButtonRef> buttons;
    for (auto& entry : m_behind) buttons.push_back(entry.named);
    for (auto& entry : m_classic) buttons.push_back(Find(entry));
    for (auto& [name, entry] : m_mapButton) buttons.push_back(entry.named);
    for (int number : m_menu) buttons.push_back(m_ui.table.at(number));
    std::erase(buttons, nullptr);
    return buttons;
}

void Controls::DrawButtonImages(const Canvas& screen) const {
    for (auto& slots : m_slots) DrawSlots(screen.Moved(m_area.origin()), slots);
    auto buttons = AllButtons();
    for (auto& button : buttons) button->DrawFlash(screen, m_ui.light);
    for (auto& button : buttons)
        if (!button->hangs()) button->Draw(screen);
}

void Controls::DrawHanging(const Canvas& screen) const {
    for (auto& button : AllButtons())
        if (button->hangs()) button->Draw(screen);
}

// The text grows upwards from the pointer. When several hover areas overlap, each adds its lines.
void Controls::DrawHints(const Canvas& screen) const {
    constexpr int Step = 14;
    auto place = m_ui.pointer.at - Point{0, Step};
    auto say = [&](const std::string& text) {
        auto lines = SplitString(text, "\n", true);
        int width = 0;
        for (auto& line : lines) width = std::max(width, screen.Width(line));
        int height = Step * static_cast<int>(lines.size());
        place.x = std::max(0, std::min(place.x, 800 - width));
        place.y = std::max(place.y, height - Step);
        constexpr int margin = 3;
        const int top = place.y + Step - height;
        if (height > 0)
            screen.Fill(Rect::at({place.x - margin, top}, {width + 2 * margin, height}), Bgr(0x141414));
        for (int y = top; auto& line : lines) {
            screen.Text({place.x, y}, line);
            y += Step;
        }
        place.y += height;
    };
    EachButton([&](auto& entry, button_type& button) {
        if (!button.seen() || !button.HitTest(m_ui.pointer.at)) return;
        auto text = entry.row.hoverText.Get(m_ui.texts, entry.number - entry.row.first, entry.number);
        if (!text.empty()) say(text);
    });
    for (auto& [area, text, options] : m_hoverTexts)
        for (int copy = 0; copy < options.count; ++copy) {
            int number = options.first + copy;
            auto over = CollisionRect::Around(area + m_area.origin() + options.Steps(copy));
            if (over.HitTest(m_ui.pointer.at) && IsThere(options, m_shownMode, number))
                say(text.Get(m_ui.texts, copy, number));
        }
}

void Controls::DrawEditControls(const Canvas& screen) const {
    for (auto& edit : m_edits) m_ui.edits.draw_edit_control(edit.slot, screen);
    if (m_typed) m_ui.edits.draw_edit_control(TypedBox().slot(), screen);
}

void Controls::DrawTexts(const Canvas& canvas) const {
    for (auto& [text, at, align, style, options] : m_texts)
        for (int copy = 0; copy < options.count; ++copy) {
            int number = options.first + copy;
            if (!IsThere(options, m_shownMode, number)) continue;
            auto said = text.Get(m_ui.texts, copy, number);
            if (options.width > 0) KeepLines(said, 1);
            DrawLines(canvas, at.In(m_area.size(), {}) + options.Steps(copy), style, said, align, options);
        }
    for (std::size_t row = 0; row < m_numbers.size(); ++row) {
        auto& [slot, area, value, onTake, least, most, align, style, options] = m_numbers[row];
        bool money = m_ui.edits[slot].data.kind.money;
        for (int copy = 0; copy < options.count; ++copy) {
            int number = options.first + copy;
            if (!IsThere(options, m_shownMode, number) || (m_typed && *m_typed == Typed{row, number}))
                continue;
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
    const int left = at.x, right = m_area.width() - at.x;
    constexpr int Rim = 5; // the window's frame
    const int inWindow = left <= 0 || right <= 0 ? 0
                         : align == Align::Left  ? right
                         : align == Align::Right ? left
                                                 : 2 * std::min(left, right);
    const auto draw = [&](const std::string& line) {
        TextStyle look{.align = align, .font = row.font};
        int beyond = 0; // how far a number would leave the window
        if (!IsNumber(line))
            look.width = row.width > 0 ? row.width : inWindow;
        else if (inWindow > 0 && align == Align::Left)
            beyond = std::clamp(canvas.Width(line, row.font) + Rim - right, 0, left);
        canvas.Text(at - Point{beyond, 0}, style + line, look);
    };
    if (text.find('\n') == std::string::npos) return draw(text);
    for (auto& line : SplitString(text, "\n")) {
        draw(line);
        at.y += row.line;
    }
}

namespace {

// A text or a picture in a list's row, as wide as it would like to be.
struct Cell {
    const ListData::Column* column;
    int left;
    int right;
    std::string text = {}; // empty for a picture
    bool isNumber = false;
};

// How wide a text may be between two ends of its row. It ends where the next column begins, or in the middle
// between two texts that could both give way.
int WidthBetween(int from, int to, const Cell& cell, const std::vector<Cell>& row) {
    const auto& own = *cell.column;
    const int x = own.at.x;
    for (auto& other : row) {
        const auto& its = *other.column;
        if (its.at.x == x || std::abs(its.at.y - own.at.y) >= own.options.line) continue;
        const int middle = (x + its.at.x) / 2;
        if (other.text.empty()) { // what lies behind the text is no border
            if (other.left >= x) to = std::min(to, other.left);
            if (other.right <= x) from = std::max(from, other.right);
        } else if (its.at.x > x) {
            to = std::min(to, other.isNumber || its.align == Align::Left ? other.left
                                                                         : std::max(middle, other.left));
        } else {
            from =
                std::max(from, other.isNumber || its.align == Align::Right ? other.right
                                                                           : std::min(middle, other.right));
        }
    }
    return own.align == Align::Left    ? to - x
           : own.align == Align::Right ? x - from
                                       : 2 * std::min(x - from, to - x);
}

} // namespace

// Where a list's rows end, measured from their beginning.
int Controls::EndOf(const ListData& list) const {
    if (list.row.width > 0) return list.row.width;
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
        if (!IsThere(list.options, m_shownMode, item)) continue;
        auto row = static_cast<std::size_t>(item - list.scroll.first);
        auto corner = list.at + Point{0, list.step * static_cast<int>(row)};
        if (texts) {
            DrawListTexts(canvas, list, item, corner);
            continue;
        }
        bool hovered = row < entry.rows.size() && entry.rows[row]->state > ButtonState::Normal;
        if (list.chosen && list.chosen(item))
            canvas.Fill(Rect::at(corner, list.row), list.lights.chosen);
        else if (hovered)
            canvas.Fill(Rect::at(corner, list.row), list.lights.hovered);
        for (auto& [shows, at, align, style, options] : list.columns)
            if (auto* picture = std::get_if<PictureSource>(&shows);
                picture && IsThere(options, m_shownMode, item))
                canvas.Picture(corner + at, picture->Get(m_ui, 0, item));
    }
}

void Controls::DrawListTexts(const Canvas& canvas, const ListData& list, int item, Point corner) const {
    std::vector<Cell> row;
    for (auto& column : list.columns) {
        auto& [shows, at, align, style, options] = column;
        if (!IsThere(options, m_shownMode, item)) continue;
        if (auto* picture = std::get_if<PictureSource>(&shows)) {
            row.push_back({&column, at.x, at.x + picture->Get(m_ui, 0, item).size.width});
            continue;
        }
        auto text = std::get<ByNumber<std::string>>(shows)(item);
        if (text.empty()) continue;
        int below = list.step; // where the next text begins
        for (auto& other : list.columns)
            if (other.at.y >= at.y + options.line) below = std::min(below, other.at.y);
        KeepLines(text, (below - at.y) / options.line);
        int width = 0;
        for (auto& line : SplitString(text, "\n")) width = std::max(width, canvas.Width(line, options.font));
        int left = at.x - (align == Align::Right ? width : align == Align::Centre ? width / 2 : 0);
        const bool isNumber = IsNumber(text);
        row.push_back({&column, left, left + width, std::move(text), isNumber});
    }
    const int end = EndOf(list);
    for (auto& cell : row) {
        if (cell.text.empty()) continue;
        auto& [shows, at, align, style, options] = *cell.column;
        // Some columns stand beside the part of the row that can be clicked.
        const int from = at.x < 0 ? -list.at.x : 0, to = at.x > end ? m_area.width() - list.at.x : end;
        auto own = options;
        if (own.width == 0 && !cell.isNumber)
            if (int width = WidthBetween(from, to, cell, row); width < cell.right - cell.left)
                own.width = std::max(1, width - 2);
        DrawLines(canvas, corner + at, style, cell.text, align, own);
    }
}
