#include "Platform/Keys.h"

namespace {

constexpr Key Following(Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); }

// By the character on the key, which depends on the keyboard layout: the French A is where others have Q.
Key ByName(SDL_Keycode name) {
    if (name >= SDLK_a && name <= SDLK_z) return Following(Key::A, name - SDLK_a);
    switch (name) {
    case SDLK_PLUS:
    case SDLK_EQUALS:
        return Key::Plus;
    case SDLK_MINUS:
        return Key::Minus;
    case SDLK_COMMA:
        return Key::Comma;
    case SDLK_PERIOD:
        return Key::Period;
    case SDLK_SLASH:
        return Key::Slash;
    case SDLK_BACKQUOTE:
        return Key::Backquote;
    case SDLK_SEMICOLON:
        return Key::Semicolon;
    case SDLK_QUOTE:
        return Key::Quote;
    case SDLK_LEFTBRACKET:
        return Key::LeftBracket;
    case SDLK_RIGHTBRACKET:
        return Key::RightBracket;
    case SDLK_BACKSLASH:
        return Key::Backslash;
    default:
        return Key::None;
    }
}

// By the key's position: for keys that all layouts have in the same place, and for layouts without Latin
// letters.
Key ByPlace(SDL_Scancode place) {
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return Following(Key::A, place - SDL_SCANCODE_A);
    if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12)
        return Following(Key::F1, place - SDL_SCANCODE_F1);
    switch (place) {
    case SDL_SCANCODE_BACKSPACE:
        return Key::Backspace;
    case SDL_SCANCODE_TAB:
        return Key::Tab;
    case SDL_SCANCODE_RETURN:
    case SDL_SCANCODE_KP_ENTER:
        return Key::Enter;
    case SDL_SCANCODE_ESCAPE:
        return Key::Escape;
    case SDL_SCANCODE_SPACE:
        return Key::Space;
    case SDL_SCANCODE_PAGEUP:
        return Key::PageUp;
    case SDL_SCANCODE_PAGEDOWN:
        return Key::PageDown;
    case SDL_SCANCODE_END:
        return Key::End;
    case SDL_SCANCODE_HOME:
        return Key::Home;
    case SDL_SCANCODE_LEFT:
        return Key::Left;
    case SDL_SCANCODE_UP:
        return Key::Up;
    case SDL_SCANCODE_RIGHT:
        return Key::Right;
    case SDL_SCANCODE_DOWN:
        return Key::Down;
    case SDL_SCANCODE_INSERT:
        return Key::Insert;
    case SDL_SCANCODE_DELETE:
        return Key::Delete;
    case SDL_SCANCODE_PRINTSCREEN:
        return Key::PrintScreen;
    case SDL_SCANCODE_PAUSE:
        return Key::Pause;
    case SDL_SCANCODE_LSHIFT:
    case SDL_SCANCODE_RSHIFT:
        return Key::Shift;
    case SDL_SCANCODE_LCTRL:
    case SDL_SCANCODE_RCTRL:
        return Key::Control;
    case SDL_SCANCODE_LALT:
    case SDL_SCANCODE_RALT:
        return Key::Alt;
    case SDL_SCANCODE_EQUALS:
    case SDL_SCANCODE_KP_PLUS:
        return Key::Plus;
    case SDL_SCANCODE_MINUS:
    case SDL_SCANCODE_KP_MINUS:
        return Key::Minus;
    case SDL_SCANCODE_COMMA:
        return Key::Comma;
    case SDL_SCANCODE_PERIOD:
        return Key::Period;
    case SDL_SCANCODE_SLASH:
    case SDL_SCANCODE_KP_DIVIDE:
        return Key::Slash;
    case SDL_SCANCODE_GRAVE:
        return Key::Backquote;
    case SDL_SCANCODE_SEMICOLON:
        return Key::Semicolon;
    case SDL_SCANCODE_APOSTROPHE:
        return Key::Quote;
    case SDL_SCANCODE_LEFTBRACKET:
        return Key::LeftBracket;
    case SDL_SCANCODE_RIGHTBRACKET:
        return Key::RightBracket;
    case SDL_SCANCODE_BACKSLASH:
        return Key::Backslash;
    default:
        return Key::None;
    }
}

// The number pad gives digits, or the movements printed below them while Num Lock is off.
Key OnPad(SDL_Scancode place, bool numLock) {
    constexpr Key movements[] = {Key::Insert, Key::End,   Key::Down, Key::PageDown, Key::Left,
                                 Key::None,   Key::Right, Key::Home, Key::Up,       Key::PageUp};
    const int digit = place == SDL_SCANCODE_KP_0 ? 0 : place - SDL_SCANCODE_KP_1 + 1;
    return numLock ? Following(Key::Pad0, digit) : movements[digit];
}

} // namespace

Key KeyOf(const SDL_Keysym& key) {
    // The upper row counts as digits on every layout, whatever it types.
    if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_9)
        return Following(Key::Digit1, key.scancode - SDL_SCANCODE_1);
    if (key.scancode == SDL_SCANCODE_0) return Key::Digit0;
    if (key.scancode >= SDL_SCANCODE_KP_1 && key.scancode <= SDL_SCANCODE_KP_0)
        return OnPad(key.scancode, (key.mod & KMOD_NUM) != 0);
    if (key.scancode == SDL_SCANCODE_KP_PERIOD && (key.mod & KMOD_NUM) == 0) return Key::Delete;
    const Key named = ByName(key.sym);
    return named != Key::None ? named : ByPlace(key.scancode);
}

Modifiers ModifiersOf(Uint16 state) {
    return {(state & KMOD_SHIFT) != 0, (state & KMOD_CTRL) != 0, (state & KMOD_ALT) != 0};
}
