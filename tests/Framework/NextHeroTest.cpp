// Two players use one client, one after the other. The second one finds nothing of the first one.

#include "OnlineGame.h"
#include "Play/Chat/Chat.h"
#include "Play/ExitMenu.h"
#include "Play/ServerOptions.h"

#include <gmock/gmock.h>

namespace {

struct NextHeroTest : testing::Test {
    OnlineGame game;
    // Valid from the start, because the constructor of OnlineGame creates the client, and game is
    // declared before this reference.
    Client& client = *game.client;

    void Enter(const std::string& account) {
        game.LogIn(account);
        game.EnterWorld();
        Wait(1000);
    }
    void Wait(Milliseconds time) {
        // Passes whole frames of 17 ms, so 1000 ms become 59 frames or 1003 ms.
        for (Milliseconds passed = 0; passed < time; passed += OnlineGame::FrameTime) game.Frame(false);
    }
    void ReturnToHeroes() {
        constexpr Point leave{340, 290};
        // Chooses the menu entry directly. The click then answers at a fixed position, and
        // UntilScreen throws if the hero screen never comes.
        client.places.exitMenu.Run(ExitMenuPlace::Menu, ExitMenu::Restart);
        game.Frame(true);
        game.Click(leave);
        game.UntilScreen(Screen::Heroes);
    }
    void LogOut() {
        ReturnToHeroes();
        game.Press(Key::Escape);
        game.UntilScreen(Screen::Login);
    }
    std::string Recalled(Modifiers with) {
        auto& box = client.ui.edits[EditControlTable::Chat];
        // Emptied first, so text in the box afterwards can only come from the Up key.
        box.SetText("");
        client.ui.edits.focus_edit(EditControlTable::Chat);
        client.router.KeyProc({Key::Up, true, false, with});
        return box.text();
    }
};

TEST_F(NextHeroTest, AnotherPlayerReadsNoWhispers) {
    Enter("first");
    client.game.chat.SubmitChatLine("'Li the key lies under the mat");
    // Up alone brings back the addressee, and with Control the whole line. Both are checked for
    // the first player, so that the empty results below prove something.
    EXPECT_EQ(Recalled({}), "'Li ");
    EXPECT_EQ(Recalled({.control = true}), "'Li the key lies under the mat");
    LogOut();
    Enter("veteran");
    EXPECT_EQ(Recalled({}), "");
    EXPECT_EQ(Recalled({.control = true}), "");
}

TEST_F(NextHeroTest, AnotherPlayerRefusesNobody) {
    const auto refuses = [this] {
        const auto& options = client.game.options;
        // True as soon as one of the three refusals holds, so the second player passes only if all
        // of them are gone.
        return client.game.chat.IsBlocked("Li") || options.Refuses(RequestKind::Groups) ||
               options.Refuses(RequestKind::Clubs);
    };
    Enter("first");
    // The commands come from the client's own texts, so the test doesn't depend on their wording.
    for (const TextId command : {TextId{422, 8}, TextId{422, 11}})
        client.game.chat.SubmitChatLine(client.game.chat.Text(command));
    client.game.chat.SubmitChatLine(client.game.chat.Text({17, 0}) + " Li");
    EXPECT_TRUE(refuses());
    // Going back to the heroes without logging out keeps the list; only another login may clear
    // it.
    ReturnToHeroes();
    game.EnterWorld();
    EXPECT_TRUE(client.game.chat.IsBlocked("Li")); // the same player
    LogOut();
    Enter("veteran");
    EXPECT_FALSE(refuses());
}

} // namespace
