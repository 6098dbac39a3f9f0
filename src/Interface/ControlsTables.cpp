// Turns rows into controls.

#include "Interface/Controls.h"
#include "Interface/Tables/GameButtons.h"
#include "Interface/Ui.h"
#include "Interface/UxScrollControl.h"

#include <algorithm>

// Expands the rows of a table into buttons and entries that are kept for as long as the window has
// its controls. A row with a count becomes that many copies, each with its own number and a
// shifted place. Buttons with a name or an index go through AddButton and are also registered in
// m_ui; the areas of lists, slots and numbers go through AddBehind and are known to this object
// alone. Many actions keep references to this object, to m_ui or to a scroll model, so these must
// outlive the buttons.
std::string Controls::FullName(std::string_view name, int number) const {
    // The name is itself the pattern that the number is filled into, which lets the copies of one
    // row have different names. In a window called "Shop", "Buy" becomes "Shop::Buy"; without a
    // window name it stays "Buy".
    auto full = Sprintf(name, number);
    return m_name.empty() ? full : m_name + "::" + full;
}

ButtonRef Controls::AddButton(const ButtonId& key, Point at, button_type button, const RowOptions& row) {
    button.at = m_area.origin() + at;
    // Every function here that stores a button makes this call before it does so; a new one must
    // do the same.
    m_ui.held.Renew();
    // The start of a track is a screen position like button.at, so it can be set only after the
    // window's origin has been added.
    if (button.across) button.across->start = button.at.x;
    if (button.down) button.down->start = button.at.y;
    if (auto* name = std::get_if<std::string>(&key)) {
        const auto named = m_ui.buttons.CreateButton(FullName(*name, button.number), std::move(button));
        // If the map already has this name, emplace keeps the earlier entry, and the caller gets
        // that entry's button.
        return m_mapButton.emplace(named->name, ButtonEntry{named, row}).first->second.button;
    }
    const int index = std::get<int>(key);
    // When the table refuses the index, nothing is stored and the caller gets null.
    if (!m_ui.table.set_button(index, std::move(button))) return nullptr;
    return m_classic.emplace_back(ButtonEntry{m_ui.table.at(index), row}).button;
}

namespace {

ButtonAction Clicked(const ByNumber<void>& does) {
    // A rule that isn't set must give an action that isn't set, and not one that wraps an empty
    // function and would fail when called.
    if (!does) return {};
    return does;
}

} // namespace

void Controls::Buttons(std::initializer_list<ButtonRow> rows) {
    for (auto& [key, at, look, action, options] : rows) {
        auto images = m_ui.Pictures(look);
        auto size = look.size.empty() ? images.size() : look.size;
        for (int copy = 0; copy < options.count; ++copy) {
            auto own = key;
            // Copies of an indexed button take the indexes that follow: key 40 with a count of 3
            // fills 40, 41 and 42. Copies of a named one share the key and differ by their number.
            if (auto* index = std::get_if<int>(&own)) *index += copy;
            // A known place is the picture's own offset on the screen. The origin is taken off
            // because AddButton adds it again.
            const auto corner =
                at.known ? images.normal.offset - m_area.origin() : at.In(m_area.size(), size);
            AddButton(own, corner + options.Steps(copy),
                      {.kind = options.kind,
                       .group = options.group,
                       .number = options.first + copy,
                       .size = size,
                       .images = images,
                       .onClick = action,
                       .onTwice = Clicked(options.onTwice),
                       .onRight = Clicked(options.onRight)},
                      options);
        }
    }
}

void Controls::Keys(std::initializer_list<KeyRow> rows) {
    m_ui.held.Renew();
    for (auto& [key, action, options] : rows) {
        // These buttons are put neither into the table nor among the named buttons of m_ui; m_keys
        // is where they are kept.
        auto& entry = m_keys.emplace_back(ButtonEntry{
            std::make_shared<button_type>(button_type{.size = {1, 1}, .onClick = action}), options});
        // The rows of an initializer_list are const, so the key is written into the stored copy of
        // the options.
        entry.row.key = key;
    }
}

void Controls::MenuButton(int number) {
    m_ui.held.Renew();
    // A number that is already in the list isn't added twice.
    if (std::ranges::find(m_menu, number) == m_menu.end()) m_menu.push_back(number);
}

void Controls::Texts(std::initializer_list<TextRow> rows) { m_texts.insert(m_texts.end(), rows); }

void Controls::Pictures(std::initializer_list<PictureRow> rows) {
    for (auto& row : rows)
        for (int copy = 0; copy < row.options.count; ++copy) {
            // Each copy has an entry of its own, because each keeps its own time and end of the
            // animation.
            auto& entry = m_pictures.emplace_back(PictureEntry{row.picture, row.at, row.options, copy});
            // A fixed picture is fetched once, here, and DrawPicture then uses it instead of
            // asking the source in every frame.
            if (row.picture.fixed()) entry.known = row.picture.Get(m_ui, 0);
        }
}

void Controls::Edits(std::initializer_list<EditRow> rows) {
    // Taken by value, since a missing area is filled in from the slot's own place and size,
    // converted to the window's coordinates. After this each stored row has an area.
    for (auto row : rows) {
        auto& table = m_ui.edits[row.slot].data;
        if (!row.area) row.area = Rect::at(table.at - m_area.origin(), table.size);
        m_edits.push_back(std::move(row));
    }
}

void Controls::Numbers(std::initializer_list<NumberRow> rows) {
    for (auto& row : rows) {
        // The click finds its row by index. A pointer into m_numbers would break when a later row
        // makes the vector move its elements.
        auto index = m_numbers.size();
        m_numbers.push_back(row);
        for (int copy = 0; copy < row.options.count; ++copy)
            AddBehind({.number = row.options.first + copy,
                       .at = row.area.origin() + row.options.Steps(copy),
                       .size = row.area.size(),
                       .onClick = [this, index](int number) { OpenNumber(index, number); }},
                      row.options);
    }
}

void Controls::Every(Milliseconds interval, std::function<void()> does) {
    // At 1000 ms with an interval of 250, the first call is due at 1250.
    m_repeated.push_back({interval, std::move(does), m_ui.clock.GetElapsedMs() + interval});
}

void Controls::Combos(std::initializer_list<ComboRow> rows) {
    constexpr int choiceSound = 287;
    for (auto& [key, at, size, items, onChoose, options] : rows)
        AddButton(key, at.In(m_area.size(), size),
                  {.size = size,
                   .onClick =
                       [&ui = m_ui, choose = onChoose](button_type& button) {
                           ui.playSound(choiceSound);
                           // The click that opens the list makes just the sound. The choice is
                           // passed on when the list is closed after a click, even if it is the
                           // same as before.
                           if (choose && !button.listOpen()) choose(button.list->selected);
                       },
                   .field = TextField{},
                   .list = DropList{.items = items}},
                  options);
}

void Controls::HoverTexts(std::initializer_list<HoverRow> rows) {
    m_hoverTexts.insert(m_hoverTexts.end(), rows);
}

ButtonRef Controls::AddBehind(button_type button, const RowOptions& row) {
    m_ui.held.Renew();
    // Callers give a place within the window, and it becomes a screen position here as in
    // AddButton.
    button.at = m_area.origin() + button.at;
    return m_behind.emplace_back(ButtonEntry{std::make_shared<button_type>(std::move(button)), row}).button;
}

namespace {

// Rows and slots that scroll must ask for the item that they currently show.
template <typename Result, typename F>
ByNumber<Result> Asking(const ByNumber<Result>& rule, F item) {
    // An empty rule stays empty, so that tests for whether a rule is set still work on the result.
    if (!rule) return {};
    return [rule, item](int n) { return rule(item(n)); };
}
template <typename F>
RowOptions ByItem(RowOptions row, F item, std::function<int()> end) {
    // The end is tested first, so the row's own rule isn't asked about an item that doesn't exist.
    // With 8 items and the first visible one being 5, row 2 shows item 7 and row 3 is hidden. The
    // old rule is copied into the new one before it is replaced.
    row.when = [item, end, when = row.when](int n) { return item(n) < end() && (!when || when(item(n))); };
    // onTwice and onRight aren't converted here; List and Slots wrap them themselves.
    row.enabled = Asking(row.enabled, item);
    return row;
}

} // namespace

void Controls::List(ListData list) {
    ListEntry entry{std::move(list)};
    auto& data = entry.data;
    auto& scroll = data.scroll;
    // Reads the scroll model at each call, so the buttons follow the list without being changed.
    // With the first item at 30, button 2 stands for item 32.
    auto item = [&scroll](int n) { return scroll.first + n; };
    auto options = ByItem(data.options, item, [&scroll] { return scroll.count; });
    bool clicked = data.onClick || options.onRight || options.onTwice || data.onDrop;
    // One area covers the full height, 100 for 5 rows with a step of 20. It gets just the modes
    // and not the rules by item, so it still takes drops where the rows are hidden because the
    // list is short.
    if (data.onDrop) // also below the last row
        AddBehind({.at = data.at,
                   .size = {data.row.width, data.step * scroll.visible},
                   .onDrop = data.onDrop,
                   .clickSound = -1},
                  {.modes = options.modes});
    // There is one button for each visible row and not for each item: 100 items with 8 visible
    // rows need 8. Without an action there are none, and DrawList then shows no light for the
    // pointer.
    for (int row = 0; clicked && row < scroll.visible; ++row)
        entry.rows.push_back(AddBehind({.number = row,
                                        .at = data.at + Point{0, data.step * row},
                                        .size = data.row,
                                        .onClick = Clicked(Asking(data.onClick, item)),
                                        .onTwice = Clicked(Asking(data.options.onTwice, item)),
                                        .onRight = Clicked(Asking(data.options.onRight, item)),
                                        .onDrop = data.onDrop},
                                       options));
    m_lists.push_back(std::move(entry));
}

void Controls::Slots(SlotRow slots) {
    // The row is shared by m_slots, the buttons' actions and the hand, so it lives until the last
    // of them lets go of it.
    auto row = std::make_shared<const SlotRow>(std::move(slots));
    auto item = [row](int n) { return row->Index(n); };
    auto filled = [row](const ByNumber<void>& does) -> ButtonAction {
        if (!does) return {};
        // Whether the slot holds something is asked at the moment of the click, because the
        // content can change after the button was made. An empty slot ignores a double click and a
        // right click.
        return [row, does](int n) {
            if (int index = row->Index(n); row->content(index)) does(index);
        };
    };
    auto options = ByItem(row->options, item, [row] { return row->end(); });
    SlotEntry entry{row};
    for (int copy = 0; copy < options.count; ++copy) {
        int number = options.first + copy;
        button_type slot{.number = number,
                         .at = row->at + options.Steps(copy),
                         .size = row->size,
                         .onClick =
                             [row](int n) {
                                 const int index = row->Index(n);
                                 // A full slot calls onClick and an empty one onEmpty; either may
                                 // be unset.
                                 if (const auto& does = row->content(index) ? row->onClick : row->onEmpty)
                                     does(index);
                             },
                         .onTwice = filled(row->options.onTwice),
                         .onRight = filled(row->onUse),
                         .onPull =
                             [&ui = m_ui, row](button_type& pulled) {
                                 ui.hand.Take(row, row->Index(pulled.number), ui.routing.input.grab());
                             },
                         .clickSound = -1};
        // Without a rule for drops, the slot's onDrop stays unset.
        if (row->onDrop)
            slot.onDrop = [row, number](const Carried& what) {
                // The index is worked out when the item is dropped, as the slots may have scrolled
                // since it was taken.
                int to = row->Index(number);
                // Putting an item back where it came from does nothing. Source and index must both
                // match, since another source can have the same index.
                if (what.source != row->source || what.index != to) row->onDrop(what, to);
            };
        entry.buttons.push_back(AddBehind(std::move(slot), options));
    }
    m_slots.push_back(std::move(entry));
}

void Controls::GameButtons(std::initializer_list<GameButtonRow> rows) {
    for (auto& [first, action, options] : rows)
        for (int copy = 0; copy < options.count; ++copy) {
            int number = first + copy;
            auto known = FindGameButton(number);
            // A number without a known button is skipped, and the other copies are still made.
            if (!known) continue;
            auto own = options;
            // The copies have places and looks of their own, so each is passed on as a row with a
            // count of 1. Raising `first` keeps its number: copy 2 of a row that starts at 4 still
            // reports 6.
            own.count = 1;
            own.first += copy;
            Buttons(
                {{"Game" + std::to_string(number), known->at - m_area.origin(), known->look, action, own}});
        }
}

UxScrollControl& Controls::AddScroll(ScrollModel& model, Rect wheelArea, const ByNumber<void>& onScroll) {
    // The control gets a function that can be called even when the window gave none.
    auto told = [onScroll](int direction) {
        if (onScroll) onScroll(direction);
    };
    // The buttons' actions keep references to the control. It is allocated by itself, so its
    // address stays the same when m_scrolls grows.
    return *m_scrolls.emplace_back(std::make_unique<UxScrollControl>(model, wheelArea, told));
}

void Controls::AddThumb(UxScrollControl& control, const ButtonId& key, Point at, const ButtonLook& look,
                        int way, const RowOptions& options, bool sideways) {
    button_type thumb{.kind = ButtonKind::Slider,
                      .size = look.size,
                      .images = m_ui.Pictures(look),
                      .onMove = [&control](button_type& button) { control.OnThumbDrag(button); }};
    (sideways ? thumb.across : thumb.down) = Track{.length = way};
    // The track must be in the button before AddButton, which fills in where it starts. The result
    // can be null when the key is an index, and EndOf tests for that.
    control.SetThumb(AddButton(key, at, std::move(thumb), options));
}

void Controls::Scroll(ScrollModel& model, const ScrollData& bar) {
    auto& [buttons, from, to, onScroll, options] = bar;
    // Arrows at the same height make a bar that lies sideways. The wheel then works over the
    // window's full height between them, and otherwise over its full width.
    bool sideways = from.y == to.y;
    auto wheel = sideways ? Rect{from.x, 0, to.x, m_area.height()} : Rect{0, from.y, m_area.width(), to.y};
    auto& control = AddScroll(model, wheel + m_area.origin(), onScroll);

    // All three buttons have the size of the upper arrow.
    auto size = m_ui.Pictures(UpButton).size();
    // The look is a copy, so the shared looks keep their own size.
    auto sized = [size](ButtonLook look) { return look.size = size, look; };
    Buttons({{buttons[0], from, sized(sideways ? LeftButton : UpButton), [&control] { control.ScrollUp(); },
              options},
             {buttons[1], to, sized(sideways ? RightButton : DownButton),
              [&control] { control.ScrollDown(); }, options}});
    // The thumb starts right behind the first arrow, and its way leaves out two button sizes. With
    // arrows at y 50 and 250, all 16 high, it moves from 66 by 168 to 234, and its lower end then
    // touches the second arrow.
    if (sideways)
        AddThumb(control, buttons[2], from + Point{size.width, 0}, sized(Thumb),
                 to.x - from.x - 2 * size.width, options, true);
    else
        AddThumb(control, buttons[2], from + Point{0, size.height}, sized(Thumb),
                 to.y - from.y - 2 * size.height, options);
}

void Controls::GameScroll(ScrollModel& model, std::array<int, 3> buttons, ByNumber<void> onScroll,
                          const RowOptions& options) {
    auto back = FindGameButton(buttons[0]);
    auto forth = FindGameButton(buttons[1]);
    auto thumb = FindGameButton(buttons[2]);
    // A bar needs all three buttons; if one isn't known, nothing is added at all.
    if (!back || !forth || !thumb) return;
    // The places of these buttons are already on the screen, so the wheel's area needs no origin
    // added, unlike in Scroll.
    auto& control = AddScroll(model, {m_area.left, back->at.y, m_area.right, forth->at.y}, onScroll);
    GameButtons({{buttons[0], [&control] { control.ScrollUp(); }, options},
                 {buttons[1], [&control] { control.ScrollDown(); }, options}});
    // The thumb can't go through GameButtons, which makes no sliders. It gets a name of the same
    // form, and its way comes from the button's own track.
    AddThumb(control, "Game" + std::to_string(buttons[2]), thumb->at - m_area.origin(), thumb->look,
             thumb->track, options);
}
