#include "Platform/Keys.h"

namespace {

constexpr Key Following(Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); }

template <typename Code>
struct Row {
    Code code;
    Key key;
};

template <typename Code, std::size_t Count>
Key Find(const Row<Code> (&rows)[Count], Code code) {
    const auto* row = std::ranges::find(rows, code, &Row<Code>::code);
    return row == std::end(rows) ? Key::None : row->key;
}

// clang-format off
constexpr Row<SDL_Keycode> Names[] = {
    {SDLK_PLUS,         Key::Plus},        {SDLK_EQUALS,       Key::Plus},         {SDLK_MINUS,     Key::Minus},
    {SDLK_COMMA,        Key::Comma},       {SDLK_PERIOD,       Key::Period},       {SDLK_SLASH,     Key::Slash},
    {SDLK_BACKQUOTE,    Key::Backquote},   {SDLK_SEMICOLON,    Key::Semicolon},    {SDLK_QUOTE,     Key::Quote},
    {SDLK_LEFTBRACKET,  Key::LeftBracket}, {SDLK_RIGHTBRACKET, Key::RightBracket}, {SDLK_BACKSLASH, Key::Backslash},
    {SDLK_BACKSPACE,    Key::Backspace},   {SDLK_RETURN,       Key::Enter},        {SDLK_ESCAPE,    Key::Escape},
    {SDLK_DELETE,       Key::Delete},
};

constexpr Row<SDL_Scancode> Places[] = {
    {SDL_SCANCODE_BACKSPACE,    Key::Backspace},    {SDL_SCANCODE_TAB,          Key::Tab},
    {SDL_SCANCODE_RETURN,       Key::Enter},        {SDL_SCANCODE_KP_ENTER,     Key::Enter},
    {SDL_SCANCODE_ESCAPE,       Key::Escape},       {SDL_SCANCODE_SPACE,        Key::Space},
    {SDL_SCANCODE_PAGEUP,       Key::PageUp},       {SDL_SCANCODE_PAGEDOWN,     Key::PageDown},
    {SDL_SCANCODE_END,          Key::End},          {SDL_SCANCODE_HOME,         Key::Home},
    {SDL_SCANCODE_LEFT,         Key::Left},         {SDL_SCANCODE_UP,           Key::Up},
    {SDL_SCANCODE_RIGHT,        Key::Right},        {SDL_SCANCODE_DOWN,         Key::Down},
    {SDL_SCANCODE_INSERT,       Key::Insert},       {SDL_SCANCODE_DELETE,       Key::Delete},
    {SDL_SCANCODE_PRINTSCREEN,  Key::PrintScreen},  {SDL_SCANCODE_PAUSE,        Key::Pause},
    {SDL_SCANCODE_LSHIFT,       Key::Shift},        {SDL_SCANCODE_RSHIFT,       Key::Shift},
    {SDL_SCANCODE_LCTRL,        Key::Control},      {SDL_SCANCODE_RCTRL,        Key::Control},
    {SDL_SCANCODE_LALT,         Key::Alt},          {SDL_SCANCODE_RALT,         Key::Alt},
    {SDL_SCANCODE_EQUALS,       Key::Plus},         {SDL_SCANCODE_KP_PLUS,      Key::Plus},
    {SDL_SCANCODE_MINUS,        Key::Minus},        {SDL_SCANCODE_KP_MINUS,     Key::Minus},
    {SDL_SCANCODE_COMMA,        Key::Comma},        {SDL_SCANCODE_PERIOD,       Key::Period},
    {SDL_SCANCODE_SLASH,        Key::Slash},        {SDL_SCANCODE_KP_DIVIDE,    Key::Slash},
    {SDL_SCANCODE_GRAVE,        Key::Backquote},    {SDL_SCANCODE_SEMICOLON,    Key::Semicolon},
    {SDL_SCANCODE_APOSTROPHE,   Key::Quote},        {SDL_SCANCODE_BACKSLASH,    Key::Backslash},
    {SDL_SCANCODE_LEFTBRACKET,  Key::LeftBracket},  {SDL_SCANCODE_RIGHTBRACKET, Key::RightBracket},
};
// clang-format on

// By the character on the key, which depends on the keyboard layout: the French A is where others have Q.
Key ByName(SDL_Keycode name) {
    if (name >= SDLK_a && name <= SDLK_z) return Following(Key::A, name - SDLK_a);
    return Find(Names, name);
}

// By the key's position: for keys that all layouts have in the same place, and for layouts without Latin
// letters.
Key ByPlace(SDL_Scancode place) {
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return Following(Key::A, place - SDL_SCANCODE_A);
    if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12)
        return Following(Key::F1, place - SDL_SCANCODE_F1);
    return Find(Places, place);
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
    // A key can have another one's task: Caps Lock is Backspace on some keyboards, and many make it Control.
    const auto task = static_cast<SDL_Scancode>(key.sym & ~SDLK_SCANCODE_MASK);
    if ((key.sym & SDLK_SCANCODE_MASK) != 0 && task != SDL_SCANCODE_UNKNOWN) return ByPlace(task);
    const Key named = ByName(key.sym);
    return named != Key::None ? named : ByPlace(key.scancode);
}

Modifiers ModifiersOf(Uint16 state) {
    return {(state & KMOD_SHIFT) != 0, (state & KMOD_CTRL) != 0, (state & KMOD_ALT) != 0};
}
