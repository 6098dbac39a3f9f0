/*
 * Asks the user through SDL and returns the answer, or prints the message to stderr and takes the
 * last choice when no box can be shown. ChoicesOf decides the buttons, whose ids are the answers
 * themselves, so the id that SDL reports converts straight back.
 */
#include "Platform/MessageBox.h"

#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <string_view>
#include <vector>

namespace {

struct Choice {
    BoxAnswer answer;
    const char* label;
};

// The last one is the cautious answer: that of Escape, of the close button and of a box that nobody sees.
std::vector<Choice> ChoicesOf(BoxKind kind) {
    switch (kind) {
    case BoxKind::YesNo:
        return {{BoxAnswer::Yes, "Yes"}, {BoxAnswer::No, "No"}};
    case BoxKind::OkCancel:
        return {{BoxAnswer::Ok, "OK"}, {BoxAnswer::Cancel, "Cancel"}};
    case BoxKind::Information:
    case BoxKind::Error:
        break;
    }
    // The list is never empty, which front() and back() in ShowMessageBox rely on.
    return {{BoxAnswer::Ok, "OK"}};
}

bool SomebodySeesIt() {
    const char* driver = SDL_GetCurrentVideoDriver(); // none before the window is open
    if (!driver) driver = std::getenv("SDL_VIDEODRIVER");
    if (driver && std::string_view{driver} == "dummy") return false;
    // These name the X11 or Wayland display; with neither set, the box counts as unseen.
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

} // namespace

BoxAnswer ShowMessageBox(BoxKind kind, const std::string& captionUtf8, const std::string& textUtf8) {
    const auto choices = ChoicesOf(kind);
    std::vector<SDL_MessageBoxButtonData> buttons;
    for (const auto& choice : choices) buttons.push_back({0, static_cast<int>(choice.answer), choice.label});
    buttons.front().flags |= SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
    // A lone OK button is both first and last, so |= lets it answer to both keys.
    buttons.back().flags |= SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;

    SDL_MessageBoxData box{};
    box.flags = kind == BoxKind::Error || kind == BoxKind::OkCancel ? SDL_MESSAGEBOX_ERROR
                                                                    : SDL_MESSAGEBOX_INFORMATION;
    box.title = captionUtf8.c_str();
    box.message = textUtf8.c_str();
    box.buttons = buttons.data();
    box.numbuttons = static_cast<int>(buttons.size());

    // SDL, too, reports -1 when the box is closed without a button, so both cases end in the last
    // choice.
    int chosen = -1;
    if (!SomebodySeesIt() || SDL_ShowMessageBox(&box, &chosen) != 0) {
        std::fprintf(stderr, "%s: %s\n", box.title, box.message);
        chosen = -1;
    }
    return chosen == -1 ? choices.back().answer : static_cast<BoxAnswer>(chosen);
}
