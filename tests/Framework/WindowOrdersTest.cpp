/*
 * Checks that the client copes with orders about windows that come at an awkward moment. One test
 * opens each window in three modes and runs a frame with it; the other opens a player's menu with
 * a right click and lets a packet from the server close it.
 */
#include "WindowOrders/WindowOrders.h"
#include "OnlineGame.h"
#include "Play/CharacterMenu.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

// The server can open any window at any time, also in a mode that the window doesn't have.
TEST(WindowOrdersTest, EachWindowOpensInAnyMode) {
    OnlineGame game;
    game.LogIn("first");
    game.EnterWorld();
    auto& windows = game.client->ui.windows;
    for (const auto& ordered : windows.All())
        for (const int mode : {1, 3, 1000}) {
            // The frame must run between opening and closing, since mode 0 hides the window again.
            windows.ShowWindow(mode, ordered->id());
            EXPECT_NO_THROW(game.Frame(true)) << "window " << ordered->id() << " in mode " << mode;
            windows.ShowWindow(0, ordered->id());
        }
}

TEST(WindowOrdersTest, TheMenuOfAnotherPlayerClosesAfterAJourney) {
    HeroWorld village{0, {16, 44}};
    const WindowOrders orders{village.tools};
    village.Start();
    village.server.Says(HeroWorld::Player(200, {18, 44}));
    village.Play(60);
    const Point person = village.world.characters.find_char_index(200)->screen() - Point{0, 20};
    village.screen.Move(person);
    village.Frame();
    const Hook entry = village.characterMenu.Add(CharacterMenu::Party, [](const char_type&) {});
    village.screen.RightClick(person);
    ASSERT_TRUE(village.characterMenu.shown());
    // No frame is asked for after this packet, so handling it must be enough to close the menu.
    village.server.Says(PacketWriter{12, 0}.u16(16).u16(21).u16(0).u32(1));
    EXPECT_FALSE(village.characterMenu.shown());
}
