/*
 * Plans random mouse and keyboard input as timed events in two queues and hands each event to the
 * client once the game clock has reached its time. Act refills a queue only when it is empty, so a
 * gesture is played to its end before the next one is drawn, while Finish adds nothing and
 * delivers what is due. Targets are picked from the buttons and characters on screen at planning
 * time, and may have changed by delivery. Begin has to run while only the permanent windows are
 * open, because the choice of targets and keys depends on telling them from the others.
 */
#pragma once
// The hands of a player who does whatever comes to mind: one moves the mouse, the other one presses keys.
//
//     RandomHands hands{game, chance, [](std::string deed) { ... }};
//     hands.Act();      // once a frame
//     hands.Finish();   // ends what was begun

#include "../Framework/OnlineGame.h"
#include "Play/Input/InterfaceHooks.h"

class RandomHands {
public:
    using Note = std::function<void(std::string deed)>;

    // Game, client interface and random source are kept as references: the client must exist
    // already, and all three must outlive the hands. Whoever else draws from the same source
    // changes what the hands do next.
    RandomHands(OnlineGame& game, Random& chance, Note note)
        : m_game{game}, m_ui{game.client->ui}, m_chance{chance}, m_note{std::move(note)} {}

    bool rest() const { return m_mouse.empty() && m_keys.empty(); }
    void Act() {
        // The mouse gets a new gesture as soon as it is idle, the keys in only 2 of 100 idle
        // frames, unless the shop window is open.
        if (m_mouse.empty()) MoveMouse();
        if (m_keys.empty() && m_ui.windows.IsShown(WindowId::ShopFrontWin))
            TypeAmount();
        else if (m_keys.empty() && Chance(2))
            PressKeys();
        Finish();
    }
    void Finish() {
        for (auto* hand : {&m_mouse, &m_keys})
            while (!hand->empty() && hand->front().at <= Now()) {
                // The event is copied, since pop_front destroys the element it lies in.
                const InputEvent event = hand->front().event;
                hand->pop_front();
                Do(event);
            }
    }

    // Whether a slot lay under the end of the last pull when it began: the thing wasn't meant for the ground.
    bool aimsAtSlot() const { return m_aimsAtSlot; }

    void Click(Point at, MouseButton button = MouseButton::Left, int times = 1) {
        // With times = 2 this plans one move, then press, release, press, release. Do marks the
        // double click on delivery, so it is left false here.
        Then(m_mouse, Pause(), MouseMoveEvent{at});
        for (; times > 0; --times)
            for (const bool down : {true, false})
                Then(m_mouse, Quick(), MouseButtonEvent{button, down, false, at, {}});
    }
    void Tap(Key key, Milliseconds hold = 50) {
        for (const bool down : {true, false})
            Then(m_keys, down ? Pause() : hold, KeyEvent{key, down, false, {}});
    }
    // Opens the menu on another player, and chooses a trade, a party or whatever else it offers.
    void Ask(Point whom) {
        constexpr Point firstRow{45, -40};
        constexpr int rows = 4, height = 20;
        Click(whom, MouseButton::Right);
        // Both clicks are planned at once, without looking whether a menu has opened. Row 2, for
        // example, is clicked at 45 to the right of the person and at the same height, as -40 + 2
        // * 20 is 0.
        Click(whom + firstRow + Point{0, height * m_chance.Below(rows)});
    }
    // The windows that are open now always stay open, as the main bar does.
    void Begin() {
        // Ids are only added, so a second call would also make the windows open by then permanent.
        for (const auto& window : m_ui.windows.All())
            if (m_ui.windows.IsShown(window->id())) m_usual.insert(window->id());
    }
    bool IsBusy() const { // whether any other window is open
        return std::ranges::any_of(m_ui.windows.All(), [this](const auto& window) {
            return m_ui.windows.IsShown(window->id()) && !m_usual.contains(window->id());
        });
    }
    std::optional<Point> ButtonOfWindow() {
        return Any([this](const button_type& button) {
            const auto window = m_ui.windows.At(button.at);
            return !button.onDrop && window && !m_usual.contains(window->id());
        });
    }

private:
    struct Planned {
        // A moment on the game clock, not a delay.
        Milliseconds at;
        InputEvent event;
    };
    using Hand = std::deque<Planned>;

    Milliseconds Now() const { return m_game.machine.clock.Now(); }
    bool Chance(int percent) { return m_chance.Below(100) < percent; }
    Milliseconds Quick() { return static_cast<Milliseconds>(5 + m_chance.Below(100)); }
    // Between 5 and 104 ms, and in 30 of 100 cases up to 599 ms more.
    Milliseconds Pause() { return Quick() + static_cast<Milliseconds>(Chance(30) ? m_chance.Below(600) : 0); }
    void Then(Hand& hand, Milliseconds later, const InputEvent& event) {
        // Each delay counts from the event planned before it, so a queue stays sorted and Finish
        // need only look at its front. At 1000 on an empty queue, delays of 50 and 20 give 1050
        // and 1070.
        hand.push_back({(hand.empty() ? Now() : hand.back().at) + later, event});
    }

    // The middle of a button that fits, mostly in a window that the player has opened: what is always there, such as the
    // main bar, has far more of them.
    template <typename F>
    std::optional<Point> Any(F fits) {
        // Grouped by window, with 0 for none, so that the window is drawn first and then a button
        // in it. Of two windows with 2 and 20 buttons each is chosen half the time, however
        // crowded it is.
        std::map<int, std::vector<Point>> places;
        for (const ButtonRef& button : m_ui.windows.AllButtons()) {
            const Rect area = button->area();
            const Point middle{(area.left + area.right) / 2, (area.top + area.bottom) / 2};
            const auto window = m_ui.windows.At(middle);
            if (button->live() && button->state != ButtonState::Disabled &&
                m_ui.windows.ButtonAt(middle) == button && fits(*button) &&
                !(window && IsCross(*window, *button) && Chance(90)))
                places[window ? window->id() : 0].push_back(middle);
        }
        if (places.empty()) return {};
        if (IsBusy() && Chance(90))
            std::erase_if(places, [this](const auto& place) {
                return place.first == 0 || m_usual.contains(place.first);
            });
        // Asked again, because the buttons just removed may have been the only ones; callers then
        // fall back to another target.
        if (places.empty()) return {};
        const auto& there =
            std::next(places.begin(), m_chance.Below(static_cast<int>(places.size())))->second;
        return there[Index(there)];
    }
    // The hands seldom press a window's cross, as a closed window offers nothing more to find.
    static bool IsCross(const window& of, const button_type& button) {
        constexpr int title = 25;
        return button.name.find("Close") != std::string::npos || button.at.y < of.area().top + title;
    }
    template <typename List>
    std::size_t Index(const List& list) {
        // The list must not be empty, as it has no valid index then.
        return static_cast<std::size_t>(m_chance.Below(static_cast<int>(std::size(list))));
    }
    std::optional<Point> Button() {
        return Any([](const button_type& button) { return !button.onDrop; });
    }
    // Where something lies that can be pulled.
    std::optional<Point> Thing() {
        // The trial below ends by resetting the hand, which would lose a thing that is already
        // carried.
        if (m_ui.hand.carried()) return {};
        return Any([this](button_type& button) {
            if (!button.onPull) return false;
            // Only pulling shows whether a slot holds something, so it is tried and undone at
            // once.
            button.onPull(button);
            const bool holds = m_ui.hand.carried().has_value();
            m_ui.hand.Reset();
            return holds;
        });
    }
    Point Slot() {
        return Any([](const button_type& button) { return bool{button.onDrop}; }).value_or(Field());
    }
    // In another window: from the bag into the storage, or back.
    Point SlotBeside(Point thing) {
        const auto from = m_ui.windows.At(thing);
        return Any([&](const button_type& button) {
                   return button.onDrop && m_ui.windows.At(button.at) != from;
               })
            .value_or(Field());
    }
    Point Field() { return {200 + m_chance.Below(400), 100 + m_chance.Below(300)}; }
    std::optional<Point> Somebody() {
        std::vector<Point> places;
        for (const char_type& who : m_game.client->world.characters.others())
            if (who.live() && GameView.contains(who.screen())) places.push_back(who.screen() - Point{0, 15});
        if (places.empty()) return {};
        return places[Index(places)];
    }
    Point Somewhere() {
        switch (m_chance.Below(5)) {
        case 0:
            return Field();
        case 1:
            return Somebody().value_or(Field());
        case 2:
            return Button().value_or(Field());
        // Two of the five draws end here, so slots are met twice as often as each other target.
        default:
            return Slot();
        }
    }

    void MoveMouse() {
        if (Chance(IsBusy() ? 5 : 40)) return GoAbout();
        // When nothing can be pulled, control falls through to the click on a button below.
        if (Chance(m_ui.windows.IsShown(WindowId::Inventory) ? 85 : 50))
            if (const auto thing = Thing()) {
                if (Chance(30)) return Click(*thing, MouseButton::Right, 1 + m_chance.Below(2));
                return Pull(*thing, Chance(80) ? SlotBeside(*thing) : Somewhere());
            }
        constexpr int times[] = {1, 1, 1, 2, 2, 2, 10}; // many raise a value
        Click(Button().value_or(Field()), MouseButton::Left, times[Index(times)]);
    }
    void GoAbout() {
        switch (m_chance.Below(4)) {
        case 0:
            return Then(m_mouse, Pause(), MouseWheelEvent{Chance(50) ? 1 : -1, Somewhere()});
        case 1:
            if (const auto whom = Somebody()) return Ask(*whom);
            // With nobody in view nothing is planned, and the next Act draws again.
            return;
        case 2:
            return Click(Somebody().value_or(Field()));
        default:
            return Walk();
        }
    }
    void Pull(Point from, Point to) {
        constexpr Point shake{8, 8};
        // Kept until the press is delivered, when Do looks for a slot at this point.
        m_pullsTo = to;
        Then(m_mouse, Pause(), MouseMoveEvent{from});
        Then(m_mouse, Quick(), MouseButtonEvent{MouseButton::Left, true, false, from, {}});
        for (const Point at : {from + shake, to}) Then(m_mouse, Quick(), MouseMoveEvent{at});
        Then(m_mouse, Pause(), MouseButtonEvent{MouseButton::Left, false, false, to, {}});
    }
    void Walk() {
        const Point to = Field();
        Then(m_mouse, Pause(), MouseMoveEvent{to});
        Then(m_mouse, Quick(), MouseButtonEvent{MouseButton::Left, true, false, to, {}});
        // The button is held for 100 to 2080 ms.
        Then(m_mouse, 20 * Quick(), MouseButtonEvent{MouseButton::Left, false, false, to, {}});
    }
    void PressKeys() {
        constexpr Key often[] = {Key::Enter, Key::Enter, Key::Enter, Key::Enter, Key::Escape, Key::F5,
                                 Key::F6,    Key::F7,    Key::F9,    Key::F10,   Key::F10};
        // Relies on the keys from first onwards having consecutive values.
        const auto any = [this](Key first, int count) { return Key(int(first) + m_chance.Below(count)); };
        if (IsBusy() && Chance(80)) // most other keys would close the window, and its things lie in the bag
            return m_ui.windows.IsShown(WindowId::Inventory) ? TypeAmount() : Tap(Key::F10);
        switch (m_chance.Below(8)) {
        case 0:
            return Tap(any(Key::F1, 11), 10 * Quick());
        case 1:
            return Tap(any(Key::A, 26));
        case 2:
        case 3:
            return TypeAmount();
        default:
            return Tap(often[Index(often)]);
        }
    }
    void TypeAmount() { // or accepts the one that is suggested
        if (Chance(50)) Then(m_keys, Pause(), TextEvent{std::to_string(1 + m_chance.Below(12))});
        Tap(Key::Enter);
    }

    void Do(InputEvent event) {
        if (auto* click = std::get_if<MouseButtonEvent>(&event)) {
            if (click->pressed) {
                // The event was taken by value so that this can be filled in before the client
                // sees it.
                click->doubleClick = IsTwice(click->at);
                // Looked up at the press, before the client handles it, because the window may be
                // gone by the release.
                const auto aim = m_ui.windows.ButtonAt(m_pullsTo);
                m_aimsAtSlot = aim && aim->onDrop;
            }
            const auto window = m_ui.windows.At(click->at);
            const auto button = m_ui.windows.ButtonAt(click->at);
            // Noted before the client acts, so the line names the window and button that the event
            // meets, not what it leaves behind. Moves and wheel turns aren't noted.
            m_note(Sprintf("%s %s %d,%d%s, window %d %s", click->pressed ? "presses" : "releases",
                           click->button == MouseButton::Left ? "left" : "right", click->at.x, click->at.y,
                           click->doubleClick ? " twice" : "", window ? window->id() : 0,
                           button ? button->name : ""));
        } else if (const auto* key = std::get_if<KeyEvent>(&event)) {
            m_note(Sprintf("%s key %d", key->pressed ? "presses" : "releases", static_cast<int>(key->key)));
        } else if (const auto* text = std::get_if<TextEvent>(&event)) {
            m_note("types " + text->utf8);
        }
        HandleInput(event, m_ui, m_game.client->router);
    }
    // Every second quick click makes a double click, as the window counts them.
    bool IsTwice(Point at) {
        constexpr Milliseconds quick = 500;
        // Presses at 1000, 1100, 1200 and 1300 on one point give single, double, single, double,
        // since a double click can't begin another. A press exactly 500 ms later, or at another
        // point, starts afresh; which mouse button it is doesn't matter.
        const bool follows = Now() < m_clicked + quick && at == m_clickedAt;
        m_clicked = Now();
        m_clickedAt = at;
        return m_twice = follows && !m_twice;
    }

    OnlineGame& m_game;
    Ui& m_ui;
    Random& m_chance;
    Note m_note;
    std::set<int> m_usual;
    Hand m_mouse, m_keys;
    Milliseconds m_clicked = 0;
    Point m_clickedAt, m_pullsTo;
    bool m_twice = false, m_aimsAtSlot = false;
};
