// Shows all controls of the toolkit in a window, for looking and trying:
//
//     tools/build play gallery && build/play/gallery
//     printf '%s\n' 'click 100 100' 'shot buttons' | tools/drive build/play/gallery

#include "Gallery.h"

#include "Interface/Cursors.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Platform/Display.h"
#include "TestScreen/TestScreen.h"
#include "TestWorld/WritePictures.h"

#include <iostream>

namespace {

// Opens and closes the other windows by name.
struct Bar final : window {
    // Also used by main, which opens the bar by this number.
    static constexpr int Id = 1000;

    explicit Bar(Ui& ui) : window{ui, {.id = Id, .name = "Bar", .at = {0, 560}, .size = {800, 40}}} {
        int x = 10;
        // Building the bar also builds and registers the other windows, so they need no mention in
        // main.
        for (auto* make : {ButtonsWindow, PagesWindow, DialogsWindow, ListWindow, TypingWindow, SlotsWindow,
                           PicturesWindow}) {
            auto made = make(ui);
            ui.windows.AddWindow(made);
            // Opens 1001, 1003 and 1005 at the start. The rest wait for their buttons.
            if (made->id() <= 1005 && made->id() != 1002 && made->id() != 1004)
                ui.windows.ShowWindow(1, made->id());
            // Keeps the number and looks the window up at each click, so the button follows its
            // present state even if the window was closed by its own Exit button.
            auto toggle = [&windows = ui.windows, number = made->id()] {
                windows.ShowWindow(windows.GetWindow(number)->IsOpen() ? 0 : 1, number);
            };
            // Buttons stand 100 apart, from x = 10 to 610 for the seven windows, with the caption
            // centred 43 further right.
            Buttons({{made->name(), {x, 8}, {"CommonUIBtn", 10, {0, 1, 2, 3}}, toggle}});
            Texts({{made->name().c_str(), {x + 43, 14}, Align::Centre}});
            x += 100;
        }
    }
};

} // namespace

int main() {
    std::string error;
    auto display = OpenDisplay({.title = "Gallery"}, error);
    if (!display) {
        std::cerr << error << '\n';
        return 1;
    }
    TestScreen screen{{{254, {"Left:", "", " min"}}, {276, {"", "", "", "", "s"}}, {471, {"OK", "Cancel"}}},
                      display.get()};
    auto& windows = screen.ui.windows;
    AddDialogs(screen.ui);
    windows.AddWindow(std::make_shared<AgreeDialog>(screen.ui, AgreeData{WindowId::BuddyAgree}));
    windows.AddWindow(std::make_shared<Bar>(screen.ui));
    windows.ShowWindow(1, Bar::Id);
    // Each click outside of all windows leaves another kind of mark.
    TestFolder files;
    // The cursor pictures must be written before load_cursor reads them from the folder.
    WritePictures(files.place.path(), "data\\ext\\cursor");
    Cursors cursors{screen.clock};
    cursors.load_cursor({files.folder, screen.picture.depth()});
    int mark = CursorKind::Plain;
    // The loop paints its own pointer, so the system's would be a second one.
    display->ShowSystemPointer(false);

    SystemClock clock;
    for (auto last = clock.Now();;) {
        // Only the first call in a round passes 16; the later ones take further events, so that
        // all of them are handled before the next frame is drawn.
        for (auto event = display->NextEvent(16); event; event = display->NextEvent()) {
            if (std::holds_alternative<CloseEvent>(*event)) return 0;
            auto* button = std::get_if<MouseButtonEvent>(&*event);
            // Cleared before each event, so that a value found after Handle comes from this event
            // and not from an earlier click.
            screen.input.world_click.reset();
            screen.Handle(*event);
            if (button && screen.input.world_click)
                cursors.PlayEffect(mark = mark % CursorKind::Follow + 1, button->at);
        }
        // The exchange stores the present time and returns that of the previous round, which gives
        // Frame the time passed between them.
        screen.Frame(clock.Now() - std::exchange(last, clock.Now()));
        // Painted after the frame, so that the pointer lies above the windows.
        cursors.draw_cursor(RenderTarget{screen.picture}, screen.ui.pointer.at);
        display->Present(screen.picture);
    }
}
