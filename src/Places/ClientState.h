#pragma once
// The state of the whole client: its stage between start and end, and the screen that the player sees.

#include <array>
#include <optional>
#include <string>

enum class AppState {
    Between = -1, // loaded, but the screens before the game aren't there yet
    Starting = 0,
    Loading = 1,
    FrontEnd = 2,
    InGame = 5,
    Leaving = 6,         // the game is still on the screen
    RestartQuestion = 7, // the screens before the game are shown again
};

// What the player sees: the game, or one of the screens before it.
enum class Screen {
    InGame = -1,
    None = 0,
    Login,
    Notice,
    Servers,
    Heroes,
    MakeHero,
    Message,
    EnteringWorld = 9, // from the choice of a character until the world is ready
    SecondPassword = 11,
};

// How the launcher logs the player in.
struct AutoLogin {
    std::string AutoLoginValue1; // a credential: never logged
    std::string AutoLoginValue2;
    std::string AutoLoginValue3;
};

struct ClientState {
    AppState app = AppState::Starting;
    Screen ScreenState = Screen::None;
    int WorldEntryProgress = 0; // how far the progress bar is while the player enters the world
    bool WorldReady = false;    // a zone has been built and can be drawn
    int exitMenu = 0;           // which exit menu is open; 0: none
    std::optional<AutoLogin> autoLogin = {};

    bool inGame() const { return app == AppState::InGame || app == AppState::Leaving; }
};
