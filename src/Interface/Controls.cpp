#include "Interface/Controls.h"

#include "Interface/GameButtons.h"
#include "Interface/Ui.h"
#include "Interface/UxScrollControl.h"

#include <ranges>

namespace {

bool InMode(const std::vector<int>& modes, int mode) {
    return mode != 0 && (modes.empty() || std::ranges::find(modes, mode) != modes.end());
}
bool IsThere(const RowOptions& row, int mode, int number) {
    return InMode(row.modes, mode) && (!row.when || row.when(number));
}

Point Steps(const RowOptions& row, int copy) { return {row.step.x * copy, row.step.y * copy}; }

} // namespace

std::string TextSource::Get(const TextDeal& texts, int copy, int number) const {
    if (auto* text = std::get_if<GameText>(&m_text))
        return texts.GetGameText(text->group, text->index + copy);
    if (auto* text = std::get_if<std::string>(&m_text)) return *text;
    return std::get<ByNumber<std::string>>(m_text)(number);
}

Controls::Controls(Ui& ui, std::string name, Rect area) : m_ui{ui}, m_area{area}, m_name{std::move(name)} {}

Controls::~Controls() {
    for (auto& entry : m_classic) m_ui.table.Remove(entry.made);
    for (auto& [name, entry] : m_mapButton) m_ui.buttons.DeleteButton(name);
}

std::string Controls::FullName(std::string_view name, int number) const {
    auto full = Sprintf(name, number);
    return m_name.empty() ? full : m_name + "::" + full;
}

ButtonRef Controls::AddButton(const ButtonKey& key, Point at, button_type button, const RowOptions& row) {
    button.at = m_area.origin() + at;
    if (button.across) button.across->start = button.at.x;
    if (button.down) button.down->start = button.at.y;
    ButtonEntry entry{.row = row, .number = button.number};
    if (auto* name = std::get_if<std::string>(&key)) {
        auto full = FullName(*name, button.number);
        entry.named = m_ui.buttons.CreateButton(full, std::move(button));
        return m_mapButton.emplace(full, std::move(entry)).first->second.named;
    }
    entry.index = std::get<int>(key);
    if (!m_ui.table.set_button(entry.index, std::move(button))) return nullptr;
    entry.made = m_ui.table.at(entry.index);
    return m_classic.emplace_back(std::move(entry)).made;
}

void Controls::Buttons(std::initializer_list<ButtonRow> rows) {
    for (auto& [key, at, look, action, options] : rows) {
        auto images = m_ui.Pictures(look);
        auto size = look.size.empty() ? images.size() : look.size;
        for (int copy = 0; copy < options.count; ++copy) {
            auto own = key;
            if (auto* index = std::get_if<int>(&own)) *index += copy;
            AddButton(own, at.In(m_area.size(), size) + Steps(options, copy),
                      {.kind = options.kind,
                       .group = options.group,
                       .number = options.first + copy,
                       .size = size,
                       .images = images,
                       .onClick = action,
                       .hoverText = options.hoverText},
                      options);
        }
    }
}

void Controls::SharedButtons(std::initializer_list<int> numbers) {
    for (int number : numbers) m_classic.push_back({.index = number});
}

void Controls::MenuButton(int number) {
    if (std::ranges::find(m_menu, number) == m_menu.end()) m_menu.push_back(number);
}

void Controls::Texts(std::initializer_list<TextRow> rows) { m_texts.insert(m_texts.end(), rows); }
void Controls::Pictures(std::initializer_list<PictureRow> rows) {
    for (auto& row : rows)
        for (int copy = 0; copy < row.options.count; ++copy) {
            auto picture = m_ui.Picture({row.picture.set, row.picture.group, row.picture.number + copy});
            m_pictures.push_back({picture, row.at.In(m_area.size(), picture.size) + Steps(row.options, copy),
                                  row.options, row.options.first + copy});
        }
}
void Controls::Edits(std::initializer_list<EditRow> rows) {
    for (auto& row : rows)
        if (row.area) m_ui.edits.set_edit_rect(row.slot, *row.area + m_area.origin());
    m_edits.insert(m_edits.end(), rows);
}
void Controls::List(ListData list) { m_lists.push_back(std::move(list)); }

void Controls::GameButtons(std::initializer_list<GameButtonRow> rows) {
    for (auto& row : rows)
        if (auto known = FindGameButton(row.number))
            Buttons({{"Game" + std::to_string(row.number), known->at - m_area.origin(), known->look,
                      row.action, row.options}});
}

UxScrollControl& Controls::AddScroll(ScrollModel& model, Rect wheelArea, const ByNumber<void>& onScroll) {
    auto told = [onScroll](int direction) {
        if (onScroll) onScroll(direction);
    };
    return *m_scrolls.emplace_back(std::make_unique<UxScrollControl>(model, wheelArea, told));
}

void Controls::AddThumb(UxScrollControl& control, const ButtonKey& key, Point at, const ButtonLook& look,
                        int way, bool sideways) {
    button_type thumb{.kind = ButtonKind::Slider,
                      .size = look.size,
                      .images = m_ui.Pictures(look),
                      .onMove = [&control](button_type& button) { control.OnThumbDrag(button); }};
    (sideways ? thumb.across : thumb.down) = Track{.length = way};
    control.SetThumb(AddButton(key, at, std::move(thumb)));
}

void Controls::Scroll(ScrollModel& model, const ScrollData& bar) {
    auto& [buttons, from, to, onScroll] = bar;
    bool sideways = from.y == to.y;
    auto wheel = sideways ? Rect{from.x, 0, to.x, m_area.height()} : Rect{0, from.y, m_area.width(), to.y};
    auto& control = AddScroll(model, wheel + m_area.origin(), onScroll);

    // All three are as large as the upper arrow.
    auto size = m_ui.Pictures(UpButton).size();
    auto sized = [size](ButtonLook look) { return look.size = size, look; };
    Buttons(
        {{buttons[0], from, sized(sideways ? LeftButton : UpButton), [&control] { control.ScrollUp(); }},
         {buttons[1], to, sized(sideways ? RightButton : DownButton), [&control] { control.ScrollDown(); }}});
    if (sideways)
        AddThumb(control, buttons[2], from + Point{size.width, 0}, sized(Thumb),
                 to.x - from.x - 2 * size.width, true);
    else
        AddThumb(control, buttons[2], from + Point{0, size.height}, sized(Thumb),
                 to.y - from.y - 2 * size.height);
}

void Controls::GameScroll(ScrollModel& model, std::array<int, 3> buttons, ByNumber<void> onScroll) {
    auto back = FindGameButton(buttons[0]);
    auto forth = FindGameButton(buttons[1]);
    auto thumb = FindGameButton(buttons[2]);
    if (!back || !forth || !thumb) return;
    auto& control = AddScroll(model, {m_area.left, back->at.y, m_area.right, forth->at.y}, onScroll);
    GameButtons({{buttons[0], [&control] { control.ScrollUp(); }},
                 {buttons[1], [&control] { control.ScrollDown(); }}});
    AddThumb(control, "Game" + std::to_string(buttons[2]), thumb->at - m_area.origin(), thumb->look,
             thumb->track);
}

ButtonRef Controls::Find(const ButtonEntry& entry) const {
    return entry.named ? entry.named : m_ui.table.at(entry.index);
}

button_type& Controls::Button(const ButtonKey& key, int number) {
    if (auto* name = std::get_if<std::string>(&key)) return *m_ui.buttons.GetButton(FullName(*name, number));
    auto button = m_ui.table.at(std::get<int>(key));
    if (!button) throw CButtonSystem::E_ErrorButton::Missing;
    return *button;
}

std::string Controls::Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }

void Controls::LockButtons(bool locked) {
    auto mode = locked ? ButtonLock::Inert : ButtonLock::Free;
    for (auto& [name, entry] : m_mapButton) entry.named->SetState(mode);
    for (auto& entry : m_classic)
        if (auto button = Find(entry)) button->SetState(mode);
}

void Controls::ShowControls(int mode) {
    m_shownMode = mode;
    auto show = [&](ButtonEntry& entry) {
        if (auto button = Find(entry)) button->Show(IsThere(entry.row, mode, entry.number), m_ui.pointer.at);
    };
    for (auto& entry : m_classic) show(entry);
    for (auto& [name, entry] : m_mapButton) show(entry);
    using State = EditControlTable::State;
    for (auto& edit : m_edits)
        m_ui.edits.set_edit_state(edit.slot, InMode(edit.modes, mode) ? State::Active : State::Hidden);
}

void Controls::UpdateControls() {
    auto update = [&](ButtonEntry& entry) {
        if (!entry.row.when) return;
        auto button = Find(entry);
        bool there = IsThere(entry.row, m_shownMode, entry.number);
        if (button && button->shown != there) button->Show(there, m_ui.pointer.at);
    };
    for (auto& entry : m_classic) update(entry);
    for (auto& [name, entry] : m_mapButton) update(entry);
    for (auto& scroll : m_scrolls) scroll->Update();
}

void Controls::MoveControls(Point by) {
    m_area = m_area + by;
    for (auto& entry : m_classic)
        if (auto button = Find(entry)) button->MoveBy(by);
    for (auto& [name, entry] : m_mapButton) entry.named->MoveBy(by);
    for (auto& edit : m_edits) m_ui.edits.set_edit_rect(edit.slot, m_ui.edits.area(edit.slot) + by);
    for (auto& scroll : m_scrolls) scroll->MoveBy(by);
}

// Not the drawing's order backwards: of two names the first one is asked first.
std::vector<ButtonRef> Controls::PressOrder() const {
    std::vector<ButtonRef> buttons;
    for (int number : m_menu | std::views::reverse) buttons.push_back(m_ui.table.at(number));
    if (!m_ui.buttons.suspended())
        for (auto& [name, entry] : m_mapButton) buttons.push_back(entry.named);
    for (auto& entry : m_classic | std::views::reverse) buttons.push_back(Find(entry));
    std::erase(buttons, nullptr);
    // An open list hangs over everything.
    std::ranges::stable_partition(buttons, [](auto& b) { return b->listOpen(); });
    return buttons;
}

bool Controls::PressControls(Point at) {
    return std::ranges::any_of(PressOrder(),
                               [&](auto& button) { return m_ui.routing.input.Press(button, at); });
}

ButtonRef Controls::ButtonAt(Point at) const {
    for (auto& button : PressOrder())
        if (button->live() && button->HitTest(at)) return button;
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

bool Controls::WheelControls(int steps, Point at) {
    return std::ranges::any_of(m_scrolls, [=](auto& scroll) { return scroll->OnWheel(steps, at); });
}

void Controls::DrawPictures(const Canvas& canvas) const {
    for (auto& entry : m_pictures)
        if (IsThere(entry.row, m_shownMode, entry.number)) canvas.Picture(entry.at, entry.picture);
}

std::vector<ButtonRef> Controls::DrawOrder() const {
    std::vector<ButtonRef> buttons;
    for (auto& entry : m_classic) buttons.push_back(Find(entry));
    if (!m_ui.buttons.suspended())
        for (auto& [name, entry] : m_mapButton) buttons.push_back(entry.named);
    for (int number : m_menu) buttons.push_back(m_ui.table.at(number));
    std::erase(buttons, nullptr);
    return buttons;
}

void Controls::DrawButtonImages(const Canvas& screen) const {
    auto buttons = DrawOrder();
    for (auto& button : buttons) button->DrawFlash(screen);
    for (auto& button : buttons)
        if (!button->listOpen()) button->Draw(screen);
}

void Controls::DrawHanging(const Canvas& screen) const {
    for (auto& button : DrawOrder()) {
        if (button->listOpen()) button->Draw(screen);
        button->DrawHoverText(screen);
    }
}

void Controls::DrawEditControls(const Canvas& screen) const {
    for (auto& edit : m_edits) m_ui.edits.draw_edit_control(edit.slot, screen);
}

void Controls::DrawTexts(const Canvas& canvas) const {
    for (auto& [text, at, align, style, options] : m_texts)
        for (int copy = 0; copy < options.count; ++copy)
            if (int number = options.first + copy; IsThere(options, m_shownMode, number))
                canvas.Text(at.In(m_area.size(), {}) + Steps(options, copy),
                            style + text.Get(m_ui.texts, copy, number),
                            {.align = align, .font = options.font});
    for (auto& list : m_lists)
        for (int item = list.scroll.first; item < list.scroll.end(); ++item)
            for (auto& column : list.columns)
                canvas.Text(list.at + column.at + Point{0, list.step * (item - list.scroll.first)},
                            column.style + column.text(item), column.align);
}
