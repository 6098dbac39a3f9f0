#include "Platform/MessageBox.h"

#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace {

bool SomebodySeesIt() {
    const char* driver = SDL_GetCurrentVideoDriver(); // none before the window is open
    if (!driver) driver = std::getenv("SDL_VIDEODRIVER");
    if (driver && std::string_view{driver} == "dummy") return false;
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

} // namespace

BoxAnswer ShowMessageBox(BoxKind kind, const std::string& captionUtf8, const std::string& textUtf8) {
    // Escape and the close button choose the cautious answer.
    constexpr Uint32 onEscape = SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
    constexpr Uint32 onReturn = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
    const SDL_MessageBoxButtonData yesNo[] = {{onReturn, 1, "Yes"}, {onEscape, 0, "No"}};
    const SDL_MessageBoxButtonData ok[] = {{onReturn | onEscape, 0, "OK"}};
    const bool question = kind == BoxKind::YesNo;

    SDL_MessageBoxData box{};
    box.flags = kind == BoxKind::Error ? SDL_MESSAGEBOX_ERROR : SDL_MESSAGEBOX_INFORMATION;
    box.title = captionUtf8.c_str();
    box.message = textUtf8.c_str();
    box.buttons = question ? yesNo : ok;
    box.numbuttons = question ? 2 : 1;

    int chosen = 0;
    if (!SomebodySeesIt() || SDL_ShowMessageBox(&box, &chosen) != 0)
        std::fprintf(stderr, "%s: %s\n", box.title, box.message);
    if (!question) return BoxAnswer::Ok;
    return chosen == 1 ? BoxAnswer::Yes : BoxAnswer::No;
}
