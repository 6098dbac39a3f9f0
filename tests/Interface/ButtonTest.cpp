/*
 * Presses, drags and releases buttons and checks their states, callbacks and sounds. Most tests
 * use the fixture, which works on the table and routing of a test screen: Add puts a button into
 * the table and shows it, Press moves the pointer there before pressing, and Release ends the
 * press, which is usually when the click is counted. Between press and release the routing holds a
 * single press, shared by mouse and keys. TwoHandsTest goes through the event handling of the
 * whole screen with a real window instead, and one test uses a ButtonSet that keeps a press of its
 * own.
 */
#include "Interface/ButtonSet.h"
#include "Interface/Window.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Buttons that are clicked without a window, as on the screens before the game.
struct ButtonTest : testing::Test {
    TestScreen screen;
    StaticButtonTable& table = screen.ui.table;
    ButtonRouting& routing = screen.ui.routing;
    int clicks = 0;

    button_type& Add(int index, button_type button) {
        // A button that brings its own callback isn't counted in clicks.
        if (!button.onClick) button.onClick = [this] { ++clicks; };
        EXPECT_TRUE(table.set_button(index, std::move(button)));
        table.show_button(index, true);
        // The parameter has been moved from, so the caller gets the button in the table. Adding
        // the same number again puts another button in its place.
        return *table.at(index);
    }
    bool Press(Point at) {
        // The pointer has to arrive first, because the hover state follows its movement and not
        // the press.
        screen.Move(at);
        return routing.press_button_at(at);
    }
    void Release(Point at) { screen.Release(at); }
};

TEST_F(ButtonTest, ClicksWhenItIsReleasedOverTheButton) {
    auto& button = Add(500, {.at = {10, 10}, .size = {30, 20}});
    EXPECT_FALSE(Press({40, 10})); // the right edge doesn't belong to the button
    EXPECT_TRUE(Press({39, 29}));
    EXPECT_EQ(clicks, 0);
    screen.Move({100, 100});
    // A pressed button that the pointer leaves only goes back to Hover. It still holds the press
    // and is Pressed again when the pointer returns.
    EXPECT_EQ(button.state, ButtonState::Hover);
    screen.Move({20, 20});
    EXPECT_EQ(button.state, ButtonState::Pressed);
    Release({20, 20});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button.state, ButtonState::Hover);

    Press({20, 20});
    Release({100, 100});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button.state, ButtonState::Normal);
    // Two presses sounded, although the second wasn't released over the button: the sound belongs
    // to the press, not to the click. The first attempt, beside the button, is silent.
    EXPECT_THAT(screen.sounds, ElementsAre(296, 296));
}

TEST_F(ButtonTest, SoundsAsItsNumberSays) {
    struct Case {
        int index;
        Size size;
        int sound;
    };
    // Both number and size decide: button 500 sounds 287 with a size of 10 by 10, but 296 in the
    // test above, where it is 30 by 20.
    for (auto c :
         {Case{3, {20, 20}, 284}, Case{23, {20, 20}, -1}, Case{400, {10, 10}, -1}, Case{500, {10, 10}, 287},
          Case{956, {20, 20}, 287}, Case{900, {20, 20}, -1}, Case{1379, {20, 20}, 296}})
        EXPECT_EQ(ClickSound(c.index, c.size), c.sound) << c.index;
}

TEST_F(ButtonTest, RefusesWrongNumbers) {
    EXPECT_FALSE(table.set_button(1380, {}));
    EXPECT_FALSE(table.set_button(-1, {}));
    EXPECT_FALSE(table.show_button(-1, true));
    // A wrong number is logged only when a button is created. show_button just returns false, so
    // there are two lines for three calls.
    EXPECT_THAT(screen.log.lines,
                ElementsAre("Create Button Failed wrong index 1380", "Create Button Failed wrong index -1"));
}

TEST_F(ButtonTest, OnlyOneLightsUp) {
    auto& lower = Add(500, {.at = {10, 10}, .size = {30, 20}});
    auto& upper = Add(501, {.at = {20, 10}, .size = {30, 20}});
    // Both buttons cover the columns 20 to 39. There the one with the lower number gets the
    // pointer; at 45 only the other one is left.
    screen.Move({25, 15});
    EXPECT_EQ(lower.state, ButtonState::Hover);
    EXPECT_EQ(upper.state, ButtonState::Normal);
    screen.Move({45, 15});
    EXPECT_EQ(lower.state, ButtonState::Normal);
    EXPECT_EQ(upper.state, ButtonState::Hover);
}

TEST_F(ButtonTest, SleepsWhileDisabledHiddenOrLocked) {
    auto& button = Add(500, {.at = {10, 10}, .size = {30, 20}});
    screen.Move({15, 15});
    table.enable_button(500, false);
    // Showing a disabled button must not wake it.
    table.show_button(500, true);
    EXPECT_EQ(button.state, ButtonState::Disabled);
    EXPECT_FALSE(Press({15, 15}));
    table.enable_button(500, true);
    EXPECT_EQ(button.state, ButtonState::Hover); // lights up at once, because the pointer is over it

    table.show_button(500, false);
    EXPECT_FALSE(Press({15, 15}));
    table.show_button(500, true);

    // The lock lasts as long as this object, so reset() ends it. The button then lights up
    // although the pointer hasn't moved.
    auto held = screen.ui.held.Buttons({500});
    EXPECT_FALSE(Press({15, 15}));
    held.reset();
    EXPECT_EQ(button.state, ButtonState::Hover);
    EXPECT_TRUE(Press({15, 15}));
}

TEST_F(ButtonTest, SlidesAlongItsTrack) {
    struct Case {
        const char* what;
        Point drag;
        Point thumb;
        int value;
    };
    std::vector<int> values;
    auto moved = [&](button_type& b) { values.push_back(b.GetScrollValue()); };
    // The track begins at 100 and is 200 long, so the thumb's left edge runs from 100 to 300, and
    // its value from 0 to 10000.
    auto& slider = Add(500, {.kind = ButtonKind::Slider,
                             .at = {100, 50},
                             .size = {10, 20},
                             .onMove = moved,
                             .across = Track{100, 200}});
    for (auto& c :
         {Case{"half way", {205, 60}, {200, 50}, 5000}, Case{"past the end", {900, 300}, {300, 50}, 10000},
          Case{"past the beginning", {0, 0}, {100, 50}, 0}}) {
        SCOPED_TRACE(c.what);
        values.clear();
        clicks = 0;
        // The thumb is gripped 5 pixels from its left edge and keeps that distance: a pointer at
        // 205 puts it at 200, and (200 - 100) / 200 of 10000 is 5000. The height of the pointer
        // doesn't matter while dragging.
        Press(slider.at + Point{5, 10});
        screen.Move(c.drag);
        Release(c.drag);
        EXPECT_EQ(slider.at, c.thumb);
        EXPECT_EQ(slider.GetScrollValue(), c.value);
        // The callback is called again when the thumb is released.
        EXPECT_THAT(values, ElementsAre(c.value, c.value));
        EXPECT_EQ(clicks, 1);
    }

    // A press beside the thumb moves the thumb to the pointer.
    EXPECT_TRUE(Press({250, 55}));
    // The thumb is centred on the pointer: 250 less half its width of 10.
    EXPECT_EQ(slider.at.x, 245);
    EXPECT_FALSE(Press({250, 80}));

    slider.MoveBy({10, 10});
    slider.SetScrollValue(10000);
    EXPECT_EQ(slider.at, (Point{310, 60}));
    slider.MoveBy({-10, -10});
    slider.SetScrollValue(10000);
    EXPECT_EQ(slider.at, (Point{300, 50})); // the track was moved both times

    // A track without length has no position to measure, and the value must be 0 instead of a
    // division by zero.
    slider.across = Track{100, 0};
    Press(slider.at);
    screen.Move({200, 50});
    EXPECT_EQ(slider.GetScrollValue(), 0);
}

TEST_F(ButtonTest, RadioButtonsReleaseEachOther) {
    // The buttons stand side by side at 0, 20 and 40. Number 502 is in group 0, which is no group:
    // it stays checked whatever the others do.
    for (int i : {500, 501, 502})
        Add(i, {.kind = ButtonKind::Radio,
                .group = i == 502 ? 0 : 4,
                .at = {i * 20 - 10000, 0},
                .size = {20, 20}});
    auto click = [&](Point at) { Press(at), Release(at); };
    auto checked = [&] {
        std::vector<int> all;
        for (auto& b : table.all())
            if (b && b->checked) all.push_back(b->index);
        return all;
    };
    click({5, 5});
    click({45, 5});
    EXPECT_THAT(checked(), ElementsAre(500, 502));
    click({25, 5});
    EXPECT_THAT(checked(), ElementsAre(501, 502));
    click({25, 5}); // a second click doesn't switch it off
    EXPECT_THAT(checked(), ElementsAre(501, 502));
    routing.input.SetCheck(*table.at(500), true);
    // Unchecking a radio button directly has no effect, so 502 stays checked, while checking 500
    // releases 501.
    routing.input.SetCheck(*table.at(502), false);
    EXPECT_THAT(checked(), ElementsAre(500, 502));
}

TEST_F(ButtonTest, ARadioButtonWithANameReleasesOthersWhereverItIsLetGo) {
    auto& named = screen.ui.buttons;
    auto add = [&](const char* name, int x) {
        auto button = named.CreateButton(
            name, {.kind = ButtonKind::Radio, .group = 4, .at = {x, 10}, .size = {20, 20}});
        named.ShowButton(name, true);
        return button;
    };
    auto first = add("First", 10);
    auto second = add("Second", 40);
    routing.input.SetCheck(*first, true);
    routing.input.BeginPress();
    // The press is handed straight to the input with the button itself, since this one is found by
    // name and not in the numbered table.
    routing.input.Press(second, {45, 15});
    Release({300, 300});
    // The press already counts against the others of the group, but the button is checked only if
    // it is released over itself. Here neither is checked in the end.
    EXPECT_FALSE(first->checked);
    EXPECT_FALSE(second->checked);
}

TEST_F(ButtonTest, ChoosesFromItsList) {
    int choices = 0;
    auto& combo = Add(500, {.at = {10, 10},
                            .size = {100, 20},
                            .onClick = [&] { ++choices; },
                            .field = TextField{},
                            .list = DropList{.items = {"one", "two", "three"}, .selected = 1}});
    Add(501, {.at = {10, 40}, .size = {100, 20}}); // covered by the open list
    Press({20, 20}), Release({20, 20});
    // The first click opens the list with the current choice marked as hovered. The choice itself
    // is made by the press on an entry, without waiting for the release.
    EXPECT_TRUE(combo.list->open);
    EXPECT_EQ(combo.list->hovered, 1);
    screen.Move({20, 85});
    EXPECT_EQ(combo.list->hovered, 2);
    EXPECT_TRUE(Press({20, 85}));
    EXPECT_EQ(combo.list->selected, 2);
    EXPECT_FALSE(combo.list->open);
    // Opening the list and choosing from it each call onClick.
    EXPECT_EQ(choices, 2);
    EXPECT_EQ(clicks, 0);

    // A click elsewhere closes the list without a choice.
    Press({20, 20}), Release({20, 20});
    // An entry is hovered before the click beside the list, which shows that closing doesn't take
    // it as the choice.
    screen.Move({20, 45});
    EXPECT_TRUE(Press({300, 45}));
    EXPECT_FALSE(combo.list->open);
    EXPECT_EQ(combo.list->selected, 2);

    combo.list->items.clear();
    Press({20, 20}), Release({20, 20});
    // An empty list has no entry under the pointer, so the press isn't used and the list stays
    // open.
    EXPECT_FALSE(Press({20, 85}));
    EXPECT_TRUE(combo.list->open);
}

TEST_F(ButtonTest, AKeyPressesItAndTheMouseWaits) {
    Add(500, {.at = {10, 10}, .size = {30, 20}});
    Add(501, {.at = {50, 10}, .size = {30, 20}});
    EXPECT_TRUE(routing.click_button(500, true));
    EXPECT_EQ(table.at(500)->state, ButtonState::Pressed);
    // The key still holds button 500, so the mouse can't press 501, and its release must not end
    // the press of the key.
    Press({55, 15}), Release({55, 15});
    EXPECT_EQ(clicks, 0);
    EXPECT_TRUE(routing.click_button(500, false));
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(table.at(500)->state, ButtonState::Normal); // the pointer has left it

    Press({55, 15});
    // The same the other way round: while the mouse holds a button, the key is refused, and only
    // the mouse's click is added.
    EXPECT_FALSE(routing.click_button(500, true));
    Release({55, 15});
    EXPECT_EQ(clicks, 2);
    EXPECT_FALSE(routing.click_button(7, true)); // there is no button 7
}

// One hand is on the mouse, the other on the keys. Each letter is an event; capital letters let go.
//
//     g, b, G   the mouse is pressed on the ground or on the button Buy, and released where it is
//     m         the pointer moves over Buy
//     k, K      F9, which presses the button Bag
//     x, o      the window closes and opens
//     p, P      the hero is petrified, and no longer
TEST(TwoHandsTest, NeitherDisturbsTheOther) {
    // The window lies at the origin, so buy is inside the second button, which reaches from 50 to
    // 79, while ground is outside the window. Each button writes its word into done, which shows
    // both how often and in which order they were clicked.
    struct Counter : window {
        std::string done;
        explicit Counter(Ui& ui) : window{ui, {.id = 3, .name = "Counter", .size = {200, 100}}} {
            Buttons({{0, {10, 10}, Area(30, 20), [this] { done += "bag "; }},
                     {"Buy", {50, 10}, Area(30, 20), [this] { done += "buy "; }}});
        }
    };
    struct Case {
        const char* events;
        const char* done;
        bool walks = true; // whether a click has reached the ground
    };
    constexpr Point ground{400, 300}, buy{55, 15};
    // Closing the window drops the press of the key only if it is still closed when the key is
    // released. In "gkxoGK" it is open again by then, so the bag is clicked; in "gkxKGo" it opens
    // too late.
    for (const auto& [events, done, walks] : {
             Case{"gkKG", "bag "},
             Case{"gkGK", "bag "},
             Case{"kgKG", "bag "},
             Case{"kgGK", "bag "},
             Case{"kgGgGKgGkgKG", "bag bag "},
             Case{"gmkKG", "bag "},
             Case{"gmkGK", "bag "},
             Case{"kbGK", "bag ", false}, // the mouse can't press a second button
             Case{"bkKG", "buy ", false}, // and a key can't either
             Case{"kxgKG", ""},
             Case{"gkxKGo", ""},
             Case{"gkxoGK", "bag "},
             Case{"kpKP", "bag ", false},
         }) {
        SCOPED_TRACE(events);
        // Each case gets a screen of its own, so that a press left over from one can't change the
        // next.
        TestScreen screen;
        const auto counter = std::make_shared<Counter>(screen.ui);
        screen.ui.windows.AddWindow(counter);
        screen.ui.windows.ShowWindow(1, 3);
        const auto mouse = [&](bool pressed, Point at) {
            screen.Move(at);
            screen.Handle(MouseButtonEvent{MouseButton::Left, pressed, false, at, {}});
        };
        const auto key = [&](bool pressed) { screen.Handle(KeyEvent{Key::F9, pressed, false, {}}); };
        for (const char event : std::string_view{events}) {
            const auto isOneOf = [event](std::string_view any) { return any.find(event) != any.npos; };
            if (isOneOf("gb")) mouse(true, event == 'g' ? ground : buy);
            if (isOneOf("G")) mouse(false, screen.ui.pointer.at);
            if (isOneOf("m")) screen.Move(buy);
            if (isOneOf("kK")) key(event == 'k');
            if (isOneOf("xo")) screen.ui.windows.ShowWindow(event == 'o', 3);
            // The lambda is called after this turn of the loop, so it has to copy event.
            if (isOneOf("pP")) screen.hero = [event] { return HeroView{.locked = event == 'p'}; };
            // A frame after each event lets the screen take in the change before the next one, as
            // when a player's hands are slower than the picture.
            screen.Frame();
        }
        EXPECT_EQ(counter->done, done);
        EXPECT_EQ(screen.input.world_target.has_value(), walks);
        // A click or held button left here would keep the hero walking after the mouse was let go.
        EXPECT_FALSE(screen.input.world_click || screen.input.lbutton_held) << "the hero would go on";
        EXPECT_FALSE(screen.ui.routing.input.pressing());

        // Whatever the events were, both buttons must work afterwards. Some cases leave the window
        // closed, so it is opened again, and the pointer is moved away so that neither button is
        // lit.
        counter->done.clear();
        screen.ui.windows.ShowWindow(1, 3);
        screen.Move(ground);
        for (auto& button : counter->AllButtons()) EXPECT_EQ(button->state, ButtonState::Normal);
        screen.Press(Key::F9);
        screen.Click(buy);
        EXPECT_EQ(counter->done, "bag buy ");
    }
}

TEST_F(ButtonTest, MayDeleteItselfWhileItIsClicked) {
    auto& named = screen.ui.buttons;
    auto alive = std::make_shared<int>(1);
    // Only a weak pointer is kept. A shared one would hold the button alive, and the test couldn't
    // see that it is deleted.
    auto button = std::weak_ptr{named.CreateButton(
        "Once", {.at = {200, 10}, .size = {30, 20}, .onClick = [&named, &alive, kept = alive] {
                     // This removes the button whose callback is running. The next line still uses
                     // kept, which is stored in the callback, so button and callback have to live
                     // until the call has returned.
                     named.DeleteButton("Once");
                     *kept = 2;
                     alive.reset();
                 }})};
    named.ShowButton("Once", true);
    routing.input.BeginPress();
    routing.input.Press(button.lock(), {205, 15});
    Release({205, 15});
    EXPECT_TRUE(button.expired());
    EXPECT_EQ(alive, nullptr);
}

TEST_F(ButtonTest, TheLogTellsOfWrongNames) {
    auto& named = screen.ui.buttons;
    auto first = named.CreateButton("Lottery::Slot1", {.size = {10, 10}});
    auto second = named.CreateButton("Lottery::Slot1", {});
    // A second button with the same name is created and logged, but the name goes on leading to
    // the first.
    EXPECT_NE(first, second);
    EXPECT_EQ(named.GetButton("Lottery::Slot1"), first);
    named.ShowButton("Lottery::Slot2", true);
    named.DeleteButton("Lottery::Slot1");
    EXPECT_FALSE(named.Exists("Lottery::Slot1"));
    Add(500, {.size = {10, 10}});
    Add(500, {.size = {20, 20}});
    EXPECT_THAT(screen.log.lines,
                ElementsAre("There already is a button Lottery::Slot1", "There is no button Lottery::Slot2",
                            "Button 500 takes the place of another one"));
}

TEST_F(ButtonTest, ASetHasItsOwnPress) {
    ButtonSet set{3, screen.ui.pointer, screen.ui.playSound};
    set.set_button(0, {.at = {10, 10}, .size = {30, 20}, .onClick = [this] { ++clicks; }});
    set.set_button(1, {.kind = ButtonKind::Slider, .at = {10, 50}, .size = {10, 10}, .down = Track{50, 100}});
    set.show_button(0, true);
    set.show_button(1, true);
    set.show_button(2, true); // there is no button 2

    // A set takes no presses until it is active.
    EXPECT_FALSE(set.mouse_down({15, 15}));
    set.active = true;
    EXPECT_EQ(set.find_button_at({15, 15}), 0);
    EXPECT_EQ(set.find_button_at({0, 0}), -1);
    EXPECT_TRUE(set.mouse_down({15, 15}));
    // The press is held by the set, so the shared routing knows nothing of it.
    EXPECT_FALSE(routing.input.pressing());
    EXPECT_TRUE(set.mouse_up({15, 15}));
    EXPECT_EQ(clicks, 1);

    set.cancelButton = 0;
    set.press_default(true);
    // The cancel button is held like a key: true presses it, false releases and clicks it. In
    // between the mouse can't press.
    set.press_cancel(true);
    EXPECT_FALSE(set.mouse_down({15, 15}));
    set.press_cancel(false);
    EXPECT_EQ(clicks, 2);

    EXPECT_TRUE(set.mouse_down({15, 55}));
    set.mouse_move({15, 105});
    set.mouse_up({15, 105});
    // The thumb was gripped 5 pixels below its top, so a pointer at 105 puts it at 100, half way
    // along a track from 50 to 150.
    EXPECT_EQ(set[1].GetScrollValue(), 5000);
    set.enable_button(1, false);
    // Disabling a slider also sends it back to the beginning.
    EXPECT_EQ(set[1].GetScrollValue(), 0);
}

TEST_F(ButtonTest, FlashesUntilItIsPressed) {
    ImgRecord light{.size = {10, 10}, .kind = ImageKind::Argb};
    auto& button = Add(500, {.at = {10, 10}, .size = {30, 20}});
    EXPECT_TRUE(screen.ui.table.set_button_flash(500, true));
    Canvas canvas{RenderTarget{screen.picture}, screen.fonts};
    std::vector<int> alphas;
    for (int i = 0; i < 54; ++i) {
        button.DrawFlash(canvas, light);
        if (i == 0 || i > 49) alphas.push_back(button.flash.alpha);
    }
    // Alpha changes by 5 with each drawing: 250 after the first, 0 after the 51st. It turns only
    // after passing zero, so it is -5 once and has to be signed.
    EXPECT_THAT(alphas, ElementsAre(250, 0, -5, 0, 5));
    Press({15, 15});
    button.DrawFlash(canvas, light);
    EXPECT_FALSE(button.flash.on);
}

} // namespace
