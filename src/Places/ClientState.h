#pragma once
// What the whole client goes by: where in its life it is, and which screen the player sees.

#include <array>
#include <optional>
#include <string>

enum class AppState {
    Between = -1, // loaded, but the front end isn't there yet
    Starting = 0,
    Loading = 1,
    FrontEnd = 2,
    InGame = 5,
    Leaving = 6,         // still shows the game
    RestartQuestion = 7, // shows the front end again
};

// What the player sees: nothing but the game, or one of the screens before it.
enum class Screen {
    InGame = -1,
    None = 0,
    Login,
    Notice,
    Servers,
    Heroes,
    MakeHero,
    Message,
    EnteringWorld = 9, // from the choice of a character until the world is there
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
    int WorldEntryProgress = 0; // of its bar, while the world is entered
    bool WorldReady = false;    // a zone has been built and can be drawn
    int exitMenu = 0;           // its kind while it is open
    std::optional<AutoLogin> autoLogin = {};

    bool inGame() const { return app == AppState::InGame || app == AppState::Leaving; }
};
