/*
 * Gives the login tests a complete front end without a window: network, loading, music and exit
 * are real objects or small recorders that a test can read. Start builds the front end and draws
 * it through the loading. After that a test gives input with Click, Press or LogIn and waits with
 * Sees, Reads or Until, which let client and servers work in turns. Waiting draws no frames;
 * Frame, Click and Press do.
 */
#pragma once
// A player on the screens before the game, connected to the test world's servers.

#include "SceneTest.h"
#include "Scenes/FrontEnd.h"
#include "Support/Version.h"
#include "TestWorld/Servers.h"

struct FrontEndTest : SceneTest {
    ServerLoop loop{screen.time};
    Places places;
    ClientState state;
    InputState input;
    Random random{1};
    InputRouter router{places, state, input, {.clock = screen.clock}};
    CFenNetMngr net{{.mainLog = screen.log, .networkLog = screen.log}};
    LoadingProgress progress;
    c_refword words;
    CImageData worldEntryScreen;
    RecordedExit end;
    // Follows the two music callbacks that Start hands over: true while the title music plays,
    // false once it has been faded.
    bool titleMusic = true;
    std::vector<int> exitMenus;
    // Notes each exit menu that the client wants to open; closing isn't noted. An empty list tells
    // a test that no such menu came up.
    Hook exitMenu = places.exitMenu.Add(ExitMenuPlace::Menu, [this](int kind) {
        if (kind != ExitMenu::Closed) exitMenus.push_back(kind);
        return true;
    });
    // Stands last so that it is destroyed first, while what it was given still exists. It is empty
    // until Start, and Start may be called again for another client.
    std::optional<FrontEnd> frontEnd;

    FrontEndTest() {
        // Asked anew at each call, because the answer changes with every poll.
        screen.ui.hearsServer = [this] { return net.isPolling(); };
    }

    // Starts after everything has been loaded.
    void Start(ServerPorts ports, std::string version = GetClientVersion(DrawnWorld())) {
        // A front end from an earlier Start is destroyed here before the new one is built.
        frontEnd.emplace(FrontEndServices{
            .places = places,
            .state = state,
            .input = input,
            .ui = screen.ui,
            .fonts = screen.fonts,
            .images = images,
            .random = random,
            .net = net,
            .servers = {.address = "127.0.0.1",
                        .port = ports.login,
                        .gamePort = ports.game,
                        .clientVersion = std::move(version),
                        .programSize = 0x12345678},
            .progress = progress,
            .loaded = [] { return true; },
            .words = words,
            .worldEntryScreen = worldEntryScreen,
            .exit = end.exit,
            .playMusic = [this] { titleMusic = true; },
            .fadeMusic = [this] { titleMusic = false; },
        });
        // This has to be set before the loop below, which runs only as long as the state is
        // Loading.
        state.app = AppState::Loading;
        while (progress.stepsLeft() > 0) progress.AdvanceLoadingProgress();
        // Gives up after 100 frames without an error, so a test should check the screen
        // afterwards.
        for (int frame = 0; frame < 100 && state.app == AppState::Loading; ++frame) {
            Pass(1000);
            // Not visible in the test.
            places.draw.Run(DrawPlace::LoadingScreen, RenderTarget{screen.picture, {0, 0, 1, 1}});
        }
    }

    // Time passes first, so the frame already shows what has changed in it.
    void Frame(Milliseconds passed = 20) {
        Pass(passed);
        places.draw.Run(DrawPlace::FrontEnd, RenderTarget{screen.picture});
    }

    void PollClient() {
        // The screen is asked for through a function, since packets handled during the poll can
        // change it. What Poll returns adds up over all polls.
        state.WorldEntryProgress += net.Poll([this] { return state.ScreenState == Screen::EnteringWorld; });
    }
    // Runs client and servers in turns.
    void Turn() {
        loop.Run(std::chrono::milliseconds{1});
        PollClient();
    }
    // Runs until the condition holds. False when that takes too long.
    bool Until(const std::function<bool()>& happened) {
        // The client is polled before each look at the condition; without that it would never hear
        // the servers.
        return loop.RunUntil([&] {
            PollClient();
            return happened();
        });
    }
    bool Sees(Screen wanted) {
        return Until([&] { return state.ScreenState == wanted; });
    }
    bool Reads(int message) {
        return Until([&] { return Message() == message; });
    }
    // Needs a Start before it. The number is read through the base class ConnectionScreen.
    int Message() const { return static_cast<const ConnectionScreen&>(*frontEnd).LoginMsgNumber(); }

    // The player's input, as it comes from the window.
    void Handle(const InputEvent& event) { HandleInput(event, screen.ui, router); }
    void PressAt(Point at, bool again = false) { // again: the second half of a double click
        // The mouse moves there first, so the press meets the button that lies under it. Only the
        // press is marked as a double click, never the release.
        Handle(MouseMoveEvent{at});
        for (bool down : {true, false})
            Handle(MouseButtonEvent{MouseButton::Left, down, down && again, at, {}});
    }
    // No time passes and nothing is drawn, as with a player who is faster than the screen.
    void PressAtOnce(Key key) {
        for (bool down : {true, false}) Handle(KeyEvent{key, down, false, {}});
    }
    // A player who has read what is there.
    void Click(Point at) {
        // A press on something that has just appeared may not count, so a second passes and a
        // frame is drawn first.
        Frame(1000);
        PressAt(at);
    }
    void Press(Key key) {
        Frame(1000);
        PressAtOnce(key);
    }
    // Needs the login screen. Edit 0 takes the name and edit 1 the password; Enter then goes the
    // way of any other key.
    void LogIn(std::string_view name, std::string_view password) {
        screen.ui.edits[0].SetText(name);
        screen.ui.edits[1].SetText(password);
        screen.ui.edits.focus_edit(1);
        Press(Key::Enter);
    }
};
