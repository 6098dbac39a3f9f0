// Every control of the toolkit in a window, to be looked at and played with:
//
//     tools/build play gallery && build/play/gallery
//     printf '%s\n' 'click 100 100' 'shot buttons' | tools/drive build/play/gallery

#include "Gallery.h"

#include "Platform/Display.h"
#include "TestScreen/TestScreen.h"

#include <iostream>

int main() {
    std::string error;
    auto display = OpenDisplay({.title = "Gallery"}, error);
    if (!display) {
        std::cerr << error << '\n';
        return 1;
    }
    TestScreen screen{{}, display.get()};
    auto& windows = screen.ui.windows;
    for (auto* make : {ButtonsWindow, ListWindow, PagesWindow, TypingWindow}) {
        auto made = make(screen.ui);
        windows.AddWindow(made);
        windows.ShowWindow(1, made->id());
    }
    SystemClock clock;
    for (auto last = clock.Now();;) {
        for (auto event = display->NextEvent(16); event; event = display->NextEvent()) {
            if (std::holds_alternative<CloseEvent>(*event)) return 0;
            screen.ui.Handle(*event);
        }
        screen.Frame(clock.Now() - std::exchange(last, clock.Now()));
        display->Present(screen.picture);
    }
}
