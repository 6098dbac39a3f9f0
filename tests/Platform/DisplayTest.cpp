/*
 * Drives a real Display from both ends. Input goes into SDL's queue and comes back from NextEvent
 * as the client's own event types; pictures go through Present and are read back from the
 * renderer. The queue, the held modifiers, the signal handlers and the alarm belong to the whole
 * process, so tests empty or reset what they touch. Events are expected strictly in order, which
 * also reveals any that are too many.
 */
#include "Platform/Display.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>

namespace {

constexpr int Endings[] = {SIGTERM, SIGINT, SIGHUP};

// The real window, on SDL's invisible screen. Input is put into SDL's own queue.
class DisplayTest : public testing::Test {
protected:
    DisplayTest() {
        // Has to be set before SDL starts its video part, which reads it then.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        // The tests may have been started with ignored signals, and the client respects that.
        for (const int signal : Endings) std::signal(signal, SIG_DFL);
        std::string error;
        m_display = OpenDisplay({.title = "Test", .size = {160, 120}}, error);
        EXPECT_TRUE(m_display) << error;
        // Opening a window brings events of its own. They go first, so that a test meets only what
        // it has pushed.
        while (m_display->NextEvent()) {
        }
        // SDL counts windows from 1 when its video part starts, and the display's window is the
        // first.
        m_window = SDL_GetWindowFromID(1);
    }

    // Takes exactly one event from the display. If it has another type or there is none, the test
    // fails but goes on with a default value.
    template <typename Event>
    Event next() {
        const std::optional<InputEvent> event = m_display->NextEvent();
        const Event* wanted = event ? std::get_if<Event>(&*event) : nullptr;
        EXPECT_TRUE(wanted) << "another event, or none: " << (event ? static_cast<int>(event->index()) : -1);
        return wanted ? *wanted : Event{};
    }

    void press(SDL_Scancode place, SDL_Keycode name, Uint16 modifiers = 0) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {place, name, modifiers, 0};
        SDL_PushEvent(&event);
    }

    // Takes the type as a parameter, so it serves presses and releases alike. The position is in
    // the window, not in the picture.
    void click(Uint32 type, int x, int y, Uint8 clicks = 1) {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.clicks = clicks;
        event.button.x = x;
        event.button.y = y;
        SDL_PushEvent(&event);
    }

    // The colour on the screen at a position in the window.
    Uint32 shown(int x, int y) {
        Uint32 pixel = 0;
        const SDL_Rect at{x, y, 1, 1};
        SDL_RenderReadPixels(SDL_GetRenderer(m_window), &at, SDL_PIXELFORMAT_RGB888, &pixel, 4);
        // Dropping the low three bits of each colour turns 0x123456 into 0x103050, so one
        // expectation suits all depths. The unused top byte goes too.
        return pixel & 0xF8F8F8; // only what 15 bits can represent
    }

    std::unique_ptr<Display> m_display;
    SDL_Window* m_window = nullptr;
};

TEST_F(DisplayTest, ShowsEveryDepth) {
    SDL_SetWindowSize(m_window, 160, 120); // at first the window is larger than its picture
    PixelBuffer deep{{160, 120}, PixelDepth::Rgb888};
    deep.row<std::uint32_t>(5)[7] = 0x00123456; // without an opacity; the pixel must still be visible
    m_display->Present(deep);
    EXPECT_EQ(shown(7, 5), 0x103050u);

    PixelBuffer green6{{160, 120}, PixelDepth::Rgb565};
    // All six green bits. Read as Rgb555 this would lose one of them to red.
    green6.row<std::uint16_t>(5)[7] = 0x07E0;
    m_display->Present(green6);
    EXPECT_EQ(shown(7, 5), 0x00F800u);

    PixelBuffer green5{{160, 120}, PixelDepth::Rgb555};
    // All five green bits. Read as Rgb565 this would be only about half as bright.
    green5.row<std::uint16_t>(5)[7] = 0x03E0;
    m_display->Present(green5);
    EXPECT_EQ(shown(7, 5), 0x00F800u);
}

TEST_F(DisplayTest, EnlargesWithoutBlurAndMapsThePointerBack) {
    PixelBuffer picture{{160, 120}, PixelDepth::Rgb888};
    picture.row<std::uint32_t>(0)[0] = 0xFF0000;
    // The height allows a factor of 2 and the width 2.25. The smaller one counts, so the picture
    // is 320 wide and (360 - 320) / 2 = 20 remain on each side.
    SDL_SetWindowSize(m_window, 360, 240); // twice as large, with empty bars of 20 pixels at the sides
    m_display->Present(picture);
    // The red pixel covers 20 and 21. Smoothing would let its colour run into the neighbours at 19
    // or 22.
    EXPECT_EQ(shown(19, 0), 0u);
    EXPECT_EQ(shown(20, 0), 0xF80000u);
    EXPECT_EQ(shown(21, 1), 0xF80000u);
    EXPECT_EQ(shown(22, 1), 0u);

    // The new size has put events into the queue as well.
    while (m_display->NextEvent()) {
    }
    click(SDL_MOUSEBUTTONDOWN, 10, 120); // a press on the empty bar is ignored
    click(SDL_MOUSEBUTTONDOWN, 180, 120, 2);
    click(SDL_MOUSEBUTTONUP, 10, 120, 2); // a release counts anywhere
    // The first event is already the second press, so the one on the bar left nothing. Its
    // position is (180 - 20) / 2 = 80 and 120 / 2 = 60.
    const auto down = next<MouseButtonEvent>();
    EXPECT_EQ(down.at, (Point{80, 60}));
    EXPECT_TRUE(down.pressed && down.doubleClick);
    const auto up = next<MouseButtonEvent>();
    // Left of the picture, x is moved to the nearest column, 0. The release has two clicks as
    // well, but only a press counts as a double click.
    EXPECT_EQ(up.at, (Point{0, 60}));
    EXPECT_FALSE(up.pressed || up.doubleClick);
}

TEST_F(DisplayTest, ThePointerLeaves) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_LEAVE;
    SDL_PushEvent(&event);
    // Leaving has no event type of its own: it arrives as a move to a special position.
    EXPECT_EQ(next<MouseMoveEvent>().at, MouseMoveEvent::Outside);
}

// A window that can't be seen must not hold up the game.
TEST_F(DisplayTest, OnlyTheActiveWindowWaitsForTheScreen) {
    // The third round shows that waiting also comes back, not only that it can be turned off.
    for (const bool active : {true, false, true}) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = active ? SDL_WINDOWEVENT_FOCUS_GAINED : SDL_WINDOWEVENT_FOCUS_LOST;
        SDL_PushEvent(&event);
        // Taking the event is also what switches the renderer, so its flags are read only
        // afterwards.
        EXPECT_EQ(next<ActivationEvent>().active, active);
        SDL_RendererInfo renderer{};
        SDL_GetRendererInfo(SDL_GetRenderer(m_window), &renderer);
        EXPECT_EQ((renderer.flags & SDL_RENDERER_PRESENTVSYNC) != 0, active);
    }
}

TEST_F(DisplayTest, NamesKeysAsThePlayersLayoutDoes) {
    // clang-format off
    const struct { SDL_Scancode place; SDL_Keycode name; Uint16 modifiers; Key key; } cases[] = {
        {SDL_SCANCODE_Q,      SDLK_a,         0,        Key::A},        // French keyboard
        // Russian keyboard: no Latin letter, so the position counts.
        {SDL_SCANCODE_Q,      0x439,          0,        Key::Q},
        {SDL_SCANCODE_6,      SDLK_MINUS,     0,        Key::Digit6},   // French keyboard
        {SDL_SCANCODE_0,      SDLK_0,         0,        Key::Digit0},
        {SDL_SCANCODE_KP_0,   SDLK_KP_0,      KMOD_NUM, Key::Pad0},
        {SDL_SCANCODE_KP_8,   SDLK_KP_8,      KMOD_NUM, Key::Pad8},
        {SDL_SCANCODE_KP_8,   SDLK_KP_8,      0,        Key::Up},
        {SDL_SCANCODE_RCTRL,  SDLK_RCTRL,     0,        Key::Control},
        {SDL_SCANCODE_F12,    SDLK_F12,       0,        Key::F12},
        // Caps Lock with another key's task.
        {SDL_SCANCODE_CAPSLOCK, SDLK_BACKSPACE, 0,      Key::Backspace},
        {SDL_SCANCODE_CAPSLOCK, SDLK_LCTRL,     0,      Key::Control},
    };
    // clang-format on
    for (const auto& c : cases) {
        // A Latin letter in the name wins over the position, but digits go by position: the French
        // key gives a minus and is still Digit6. The number pad gives digits only with Num Lock,
        // otherwise arrows.
        press(c.place, c.name, c.modifiers);
        EXPECT_EQ(next<KeyEvent>().key, c.key) << SDL_GetScancodeName(c.place);
    }
    // One key from each side, because left and right count alike.
    press(SDL_SCANCODE_A, SDLK_a, KMOD_RSHIFT | KMOD_LCTRL);
    const Modifiers held = next<KeyEvent>().modifiers;
    EXPECT_TRUE(held.shift && held.control && !held.alt);
}

TEST_F(DisplayTest, ShortcutsTypeNothing) {
    // Right Alt types signs on many keyboards, and some systems report it together with left
    // Control. That pair must therefore let text through, though left Control alone doesn't.
    const std::pair<int, bool> cases[] = {{KMOD_LALT, false},
                                          {KMOD_LCTRL, false},
                                          {KMOD_RALT, true},
                                          {KMOD_LCTRL | KMOD_RALT, true},
                                          {KMOD_LSHIFT, true}};
    for (const auto& [held, types] : cases) {
        // A text event carries no modifiers, so they have to be in SDL's own state.
        SDL_SetModState(static_cast<SDL_Keymod>(held));
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        event.text.text[0] = '1';
        SDL_PushEvent(&event);
        EXPECT_EQ(m_display->NextEvent().has_value(), types) << held;
    }
    SDL_SetModState(KMOD_NONE);
}

// The right Alt key with 2 is a shortcut on an American keyboard, and @ on a Spanish one.
TEST_F(DisplayTest, TypedSignsAreNoShortcuts) {
    for (const char* typed : {"2", "@"}) {
        // The key comes first and doesn't tell which case it is; only the text behind it does. For
        // "@" the key must vanish, for "2" both events arrive.
        press(SDL_SCANCODE_2, SDLK_2, KMOD_RALT);
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        event.text.text[0] = typed[0];
        SDL_PushEvent(&event);
        if (typed[0] == '2') {
            EXPECT_EQ(next<KeyEvent>().key, Key::Digit2);
        }
        EXPECT_EQ(next<TextEvent>().utf8, typed);
    }
}

TEST_F(DisplayTest, ShowsWhatTheInputMethodBuilds) {
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    SDL_strlcpy(event.edit.text, "你好ma", sizeof event.edit.text);
    event.edit.start = 1;
    SDL_PushEvent(&event);
    // The caret counts characters, not bytes: it is 1 here, and 4 at the end of a text of 8 bytes.
    EXPECT_EQ(next<CompositionEvent>().caret, 1);
    event.edit.start = 0; // the event doesn't say where the caret is
    SDL_PushEvent(&event);
    EXPECT_EQ(next<CompositionEvent>().caret, 4);

    const std::string sentence(100, 'm'); // long texts come in another event
    event = {};
    event.type = SDL_TEXTEDITING_EXT;
    // Whoever takes this event from the queue has to release its text with SDL_free, so it needs
    // memory from SDL and isn't freed here.
    event.editExt.text = SDL_strdup(sentence.c_str());
    SDL_PushEvent(&event);
    EXPECT_EQ(next<CompositionEvent>().utf8, sentence);
}

TEST_F(DisplayTest, TellsTheCloseButtonFromAltF4) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_CLOSE;
    SDL_PushEvent(&event);
    next<CloseEvent>();
    // The same window event is pushed again; only the held Alt turns it into a key that the game
    // can handle.
    SDL_SetModState(KMOD_LALT);
    SDL_PushEvent(&event);
    EXPECT_EQ(next<KeyEvent>().key, Key::F4);
    SDL_SetModState(KMOD_NONE);
}

TEST_F(DisplayTest, ClosesWhenTheProcessShallEnd) {
    for (const int signal : Endings) {
        std::raise(signal);
        SCOPED_TRACE(signal);
        next<CloseEvent>();
        // Cancels the alarm that the signal has started and returns its remaining seconds, so 0
        // would mean that none was running. Left alone, it would end the test program.
        EXPECT_GT(alarm(0), 0) << "a client that doesn't listen ends too";
    }
}

TEST_F(DisplayTest, EachWindowHearsThatTheProcessShallEnd) {
    std::string error;
    const auto box = OpenDisplay({.title = "Box", .size = {80, 60}}, error);
    // Both are emptied first, since opening the second window may bring events for either.
    for (auto* window : {box.get(), m_display.get()})
        while (window->NextEvent()) {
        }
    std::raise(SIGTERM);
    alarm(0);
    for (auto* window : {box.get(), m_display.get()}) {
        const auto event = window->NextEvent();
        EXPECT_TRUE(event && std::holds_alternative<CloseEvent>(*event));
        // One signal gives each window one event, not one per window that is open.
        EXPECT_FALSE(window->NextEvent());
    }
}

TEST_F(DisplayTest, KeepsTheClipboard) {
    // Korean and Chinese together fit no single old code page, so this needs Unicode all the way.
    m_display->SetClipboardText("복사 复制");
    EXPECT_EQ(m_display->ClipboardText(), "복사 复制");
}

} // namespace
