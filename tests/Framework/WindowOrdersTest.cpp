// The server can open any window at any time, also in a mode that the window doesn't have.

#include "OnlineGame.h"

#include <gmock/gmock.h>

TEST(WindowOrdersTest, EachWindowOpensInAnyMode) {
    OnlineGame game;
    game.LogIn("first");
    game.EnterWorld();
    auto& windows = game.client->ui.windows;
    for (const auto& ordered : windows.All())
        for (const int mode : {1, 3, 1000}) {
            windows.ShowWindow(mode, ordered->id());
            EXPECT_NO_THROW(game.Frame(true)) << "window " << ordered->id() << " in mode " << mode;
            windows.ShowWindow(0, ordered->id());
        }
}
