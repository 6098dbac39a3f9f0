#include "Platform/Display.h"

#include "Platform/Fit.h"
#include "Platform/Keys.h"

#include <csignal>
#include <cstdio>
#include <dlfcn.h>
#include <unistd.h>
#include <utility>

namespace {

// Counts how often the client was asked to end: by a termination signal, a closed terminal or the end of the
// session. Each open window hears of it, because a message box can be in front of the game. If the client is
// too busy to react to a signal, it is ended after a while.
volatile std::sig_atomic_t g_requestsToEnd = 0;

void RequestEnd() { g_requestsToEnd = g_requestsToEnd + 1; }

void HearSignals() {
    const auto end = [](int) {
        constexpr unsigned patience = 10; // seconds
        RequestEnd();
        alarm(patience);
    };
    for (int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, end) == SIG_IGN) std::signal(signal, SIG_IGN);
}

// The X library ends the program when the screen refuses a request. SDL makes such requests: it wakes itself
// with messages to a window that may be closed by the time they arrive. SDL passes errors on to the function
// that was set before it started.
void SurviveRefusals() {
    using OnError = int (*)(void* screen, void* error);
    void* library = dlopen("libX11.so.6", RTLD_LAZY);
    void* set = library ? dlsym(library, "XSetErrorHandler") : nullptr;
    if (set) reinterpret_cast<OnError (*)(OnError)>(set)([](void*, void*) { return 0; });
}

class VideoSystem {
public:
    VideoSystem() {
        SurviveRefusals();
        SDL_SetMainReady();
        SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
        SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
        // The click that activates the window also counts in the game
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"); // the window sends a CloseEvent itself
        // Without a screen use the driver "dummy", not "offscreen", which would draw with OpenGL.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "x11,wayland,KMSDRM", SDL_HINT_DEFAULT);
        m_open = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
        if (!m_open) {
            std::fprintf(stderr, "No screen to show the window on (%s): running unseen.\n", SDL_GetError());
            SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "dummy", SDL_HINT_OVERRIDE);
            m_open = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
        }
        if (m_open) HearSignals();
    }
    ~VideoSystem() {
        if (m_open) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    VideoSystem(const VideoSystem&) = delete;
    VideoSystem& operator=(const VideoSystem&) = delete;

    bool open() const { return m_open; }

private:
    bool m_open;
};

struct Release {
    void operator()(SDL_Window* p) const { SDL_DestroyWindow(p); }
    void operator()(SDL_Renderer* p) const { SDL_DestroyRenderer(p); }
    void operator()(SDL_Texture* p) const { SDL_DestroyTexture(p); }
    void operator()(char* p) const { SDL_free(p); }
};
template <typename T>
using Owned = std::unique_ptr<T, Release>;

SDL_PixelFormatEnum FormatOf(PixelDepth depth) {
    switch (depth) {
    case PixelDepth::Rgb555:
        return SDL_PIXELFORMAT_RGB555;
    case PixelDepth::Rgb565:
        return SDL_PIXELFORMAT_RGB565;
    case PixelDepth::Rgb888:
        break;
    }
    return SDL_PIXELFORMAT_RGB888;
}

// A texture that is created again when its size or kind changes.
class Surface {
public:
    SDL_Texture* get(SDL_Renderer* renderer, Size size, Uint32 format, int access) {
        if (!m_texture || size != m_size || format != m_format) {
            m_texture.reset(SDL_CreateTexture(renderer, format, access, size.width, size.height));
            m_size = size;
            m_format = format;
        }
        return m_texture.get();
    }

private:
    Owned<SDL_Texture> m_texture;
    Size m_size;
    Uint32 m_format = 0;
};

// A borderless window as large as the desktop, so the screen's resolution doesn't change.
constexpr Uint32 FullScreen = SDL_WINDOW_FULLSCREEN_DESKTOP;

class Window final : public Display {
public:
    explicit Window(Size picture) : m_picture{picture} {}

    bool open(const DisplayOptions& options) {
        if (!m_video.open()) return false;
        const Uint32 flags =
            SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (options.fullScreen ? FullScreen : 0);
        SDL_Rect screen{};
        SDL_GetDisplayUsableBounds(0, &screen);
        const Size size = FirstSize(options.size, {screen.w, screen.h});
        m_window.reset(SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                        size.width, size.height, flags));
        if (!m_window) return false;
        SDL_SetWindowMinimumSize(m_window.get(), 100, 100);
        SDL_StopTextInput();
        SDL_EventState(SDL_DROPTEXT, SDL_DISABLE); // otherwise we would have to free its text
        if (options.withoutGraphicsCard) SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software");
        m_renderer.reset(SDL_CreateRenderer(m_window.get(), -1, 0));
        return m_renderer != nullptr;
    }

    std::optional<InputEvent> NextEvent(int waitMs) override {
        const auto requests = g_requestsToEnd;
        if (std::exchange(m_heardRequests, requests) != requests) return CloseEvent{};
        const Uint64 end = SDL_GetTicks64() + static_cast<Uint64>(std::max(0, waitMs));
        SDL_Event event;
        while (take(event, waitMs)) {
            if (std::optional<InputEvent> known = translate(event)) return known;
            const Uint64 now = SDL_GetTicks64();
            waitMs = now < end ? static_cast<int>(end - now) : 0;
        }
        return {};
    }

    void Present(const PixelBuffer& picture) override {
        m_picture = picture.size();
        SDL_Renderer* renderer = m_renderer.get();
        SDL_Texture* pixels =
            m_pixels.get(renderer, m_picture, FormatOf(picture.depth()), SDL_TEXTUREACCESS_STREAMING);
        if (!pixels) return;
        SDL_UpdateTexture(pixels, nullptr, picture.data(), picture.pitch());

        Size output;
        SDL_GetRendererOutputSize(renderer, &output.width, &output.height);
        const Rect shown = FitInto(m_picture, output);
        const SDL_Rect place{shown.left, shown.top, shown.width(), shown.height()};
        SDL_Texture* scaled = sharpen(pixels, shown.size());
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        SDL_RenderCopy(renderer, scaled, nullptr, &place);
        SDL_RenderPresent(renderer);
    }

    void SetTitle(const std::string& utf8) override { SDL_SetWindowTitle(m_window.get(), utf8.c_str()); }

    bool SetFullScreen(bool on) override {
        return SDL_SetWindowFullscreen(m_window.get(), on ? FullScreen : 0) == 0;
    }

    void Minimise() override { SDL_MinimizeWindow(m_window.get()); }

    void ShowSystemPointer(bool shown) override { SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE); }

    void MovePointer(Point to) override {
        const Point at = ToWindow(Rect::at(to, {1, 1}), shownInWindow(), m_picture).origin();
        SDL_WarpMouseInWindow(m_window.get(), at.x, at.y);
    }

    void BeginTyping(Rect caret) override {
        const Rect place = ToWindow(caret, shownInWindow(), m_picture);
        const SDL_Rect at{place.left, place.top, place.width(), place.height()};
        SDL_SetTextInputRect(&at);
        if (!SDL_IsTextInputActive()) SDL_StartTextInput();
    }

    void EndTyping() override { SDL_StopTextInput(); }

    std::string ClipboardText() override {
        const Owned<char> text{SDL_GetClipboardText()};
        return text ? text.get() : "";
    }

    void SetClipboardText(const std::string& utf8) override { SDL_SetClipboardText(utf8.c_str()); }

private:
    // SDL_PollEvent reports an empty queue after each round of events, even when new ones have arrived.
    static bool take(SDL_Event& event, int waitMs) {
        if (waitMs > 0) return SDL_WaitEventTimeout(&event, waitMs) == 1;
        SDL_PumpEvents();
        return SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1;
    }

    // Enlarging by whole factors doesn't blur. For a factor in between, the picture is first enlarged by the
    // next whole factor and then shrunk, which only softens the edges of pixels.
    SDL_Texture* sharpen(SDL_Texture* pixels, Size shown) {
        const int step = (shown.width + m_picture.width - 1) / std::max(1, m_picture.width);
        const Size enlarged{m_picture.width * step, m_picture.height * step};
        SDL_SetTextureScaleMode(pixels,
                                step > 1 || enlarged == shown ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
        if (step <= 1 || enlarged == shown) return pixels;
        SDL_Texture* steps =
            m_enlarged.get(m_renderer.get(), enlarged, SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_TARGET);
        if (!steps || SDL_SetRenderTarget(m_renderer.get(), steps) != 0) return pixels;
        SDL_RenderCopy(m_renderer.get(), pixels, nullptr, nullptr);
        SDL_SetRenderTarget(m_renderer.get(), nullptr);
        SDL_SetTextureScaleMode(steps, SDL_ScaleModeLinear);
        return steps;
    }

    // In the units of mouse events, which can be larger than pixels.
    Rect shownInWindow() const {
        Size window;
        SDL_GetWindowSize(m_window.get(), &window.width, &window.height);
        return FitInto(m_picture, window);
    }

    std::optional<InputEvent> translate(const SDL_Event& event) const {
        const auto inPicture = [&](int x, int y) { return ToPicture({x, y}, shownInWindow(), m_picture); };
        switch (event.type) {
        case SDL_QUIT:
            RequestEnd();
            return CloseEvent{};
        case SDL_KEYDOWN:
        case SDL_KEYUP: {
            const Key key = KeyOf(event.key.keysym);
            if (key == Key::None || typesSign(event.key)) return {};
            return KeyEvent{key, event.type == SDL_KEYDOWN, event.key.repeat != 0,
                            ModifiersOf(event.key.keysym.mod)};
        }
        case SDL_MOUSEMOTION:
            return MouseMoveEvent{inPicture(event.motion.x, event.motion.y)};
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return button(event.button, inPicture(event.button.x, event.button.y));
        case SDL_MOUSEWHEEL:
            if (event.wheel.y == 0) return {};
            return MouseWheelEvent{event.wheel.y, inPicture(event.wheel.mouseX, event.wheel.mouseY)};
        case SDL_TEXTINPUT:
            if (isShortcut()) return {};
            return TextEvent{event.text.text};
        case SDL_TEXTEDITING:
            return composition(event.edit.text, event.edit.start);
        case SDL_TEXTEDITING_EXT: {
            const Owned<char> text{event.editExt.text};
            return composition(text ? text.get() : "", event.editExt.start);
        }
        case SDL_DROPFILE: {
            const Owned<char> path{event.drop.file};
            SDL_RaiseWindow(m_window.get());
            return FileDropEvent{path ? path.get() : ""};
        }
        case SDL_WINDOWEVENT:
            return change(event.window.event);
        default:
            return {};
        }
    }

    std::optional<InputEvent> button(const SDL_MouseButtonEvent& event, Point at) const {
        const bool pressed = event.type == SDL_MOUSEBUTTONDOWN;
        if (pressed && !shownInWindow().contains({event.x, event.y})) return {};
        // The third quick click counts as a new single click.
        const bool doubleClick = pressed && event.clicks % 2 == 0;
        const Modifiers modifiers = ModifiersOf(static_cast<Uint16>(SDL_GetModState()));
        switch (event.button) {
        case SDL_BUTTON_LEFT:
            return MouseButtonEvent{MouseButton::Left, pressed, doubleClick, at, modifiers};
        case SDL_BUTTON_MIDDLE:
            return MouseButtonEvent{MouseButton::Middle, pressed, doubleClick, at, modifiers};
        case SDL_BUTTON_RIGHT:
            return MouseButtonEvent{MouseButton::Right, pressed, doubleClick, at, modifiers};
        default:
            return {};
        }
    }

    // Alt with a digit types nothing. But the right Alt key types characters on many keyboards, sometimes
    // together with Control.
    static bool isShortcut() {
        const SDL_Keymod held = SDL_GetModState();
        return (held & KMOD_LALT) != 0 || ((held & KMOD_CTRL) != 0 && (held & (KMOD_RALT | KMOD_MODE)) == 0);
    }

    // Many keyboards type signs such as @ with the right Alt key and a digit, which is no shortcut then. What a key
    // types follows it at once.
    static bool typesSign(const SDL_KeyboardEvent& event) {
        const SDL_Keysym& key = event.keysym;
        const bool digit = key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0;
        SDL_Event typed;
        return event.type == SDL_KEYDOWN && digit && (key.mod & (KMOD_RALT | KMOD_MODE)) != 0 &&
               SDL_PeepEvents(&typed, 1, SDL_PEEKEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT) == 1 &&
               !(typed.text.text[0] >= '0' && typed.text.text[0] <= '9');
    }

    // Some input methods don't report the caret. Then we assume it at the end, where it nearly always is.
    static CompositionEvent composition(std::string text, int caret) {
        if (caret == 0)
            for (const char byte : text) caret += (byte & 0xC0) != 0x80;
        return {std::move(text), caret};
    }

    std::optional<InputEvent> change(Uint8 kind) const {
        switch (kind) {
        case SDL_WINDOWEVENT_CLOSE:
            // Most desktops use Alt+F4 themselves and only tell the window to close. The game uses the key
            // itself.
            if ((SDL_GetModState() & KMOD_LALT) != 0) return KeyEvent{Key::F4, true, false, {.alt = true}};
            return CloseEvent{};
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            waitForScreen(true);
            return ActivationEvent{true};
        case SDL_WINDOWEVENT_FOCUS_LOST:
            waitForScreen(false);
            return ActivationEvent{false};
        case SDL_WINDOWEVENT_LEAVE:
            if (SDL_GetMouseState(nullptr, nullptr) != 0)
                return {};                                  // what is being dragged stays at the edge
            return MouseMoveEvent{MouseMoveEvent::Outside}; // so that no button stays highlighted
        case SDL_WINDOWEVENT_MINIMIZED:
            return VisibilityEvent{true};
        case SDL_WINDOWEVENT_RESTORED:
            return VisibilityEvent{false};
        default:
            return {};
        }
    }

    // Only while the player is here: on Wayland a window that can't be seen would wait for up to a second with
    // each picture, and the game with it.
    void waitForScreen(bool wait) const { SDL_RenderSetVSync(m_renderer.get(), wait); }

    VideoSystem m_video;
    std::sig_atomic_t m_heardRequests = 0;
    Size m_picture;
    Owned<SDL_Window> m_window;
    Owned<SDL_Renderer> m_renderer;
    Surface m_pixels;
    Surface m_enlarged;
};

} // namespace

std::unique_ptr<Display> OpenDisplay(const DisplayOptions& options, std::string& error) {
    auto window = std::make_unique<Window>(options.size);
    if (window->open(options)) return window;
    error = SDL_GetError();
    return nullptr;
}
