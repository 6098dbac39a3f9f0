// Tests the whole login against the test world's servers.

#include "FrontEndTest.h"
#include "Scenes/CharacterScenes.h"
#include "TestWorld/ServerScript.h"
#include "World/Weather.h"

using testing::ElementsAre;

namespace {

// A point within the first row of the list. Rows are 28 pixels apart, so row 3 is pressed at y =
// 170 + 3 * 28 = 254.
constexpr Point FirstServer{390, 170};
constexpr int ServerRow = 28;
constexpr Point NewHero{142, 554}, DeleteHero{271, 554}, StartHero{400, 554};

// Adds the test world's servers and an empty world to the player. The servers run on the same loop
// as the waiting, so they only get on while a test waits or takes turns.
struct LoginTest : FrontEndTest {
    Servers servers{loop, DrawnWorld(), {0, 0}};
    EmptyWorld game;
    Weather weather{game.world, net, state};
    // Looks the front end up when the world is entered, so it also works after a test has called
    // Start again.
    Hook entered = game.world.OnEntered.Add([this] { frontEnd->SetupGameScreen(); });

    void SetUp() override {
        Start(servers.ports());
        // Every test below builds on the login screen, so without it none goes on.
        ASSERT_EQ(state.ScreenState, Screen::Login);
    }
    void ChooseServer(int row = 0) { Click(FirstServer + Point{0, row * ServerRow}); }
    // The test accounts used here have their name as password. Goes past the notice and the first
    // server, and returns false as soon as a screen doesn't come.
    bool SeesHeroes(std::string_view account) {
        LogIn(account, account);
        if (!Sees(Screen::Notice)) return false;
        Press(Key::Enter);
        ChooseServer();
        return Sees(Screen::Heroes);
    }
};

TEST_F(LoginTest, LeadsIntoTheWorldAndBack) {
    ASSERT_TRUE(SeesHeroes("first"));
    Click(StartHero);
    // The screen changes with the click itself, before a server has answered.
    EXPECT_EQ(state.ScreenState, Screen::EnteringWorld);
    ASSERT_TRUE(Until([this] { return state.app == AppState::InGame; }));
    EXPECT_TRUE(state.WorldReady);
    EXPECT_FALSE(titleMusic);
    EXPECT_EQ(state.ScreenState, Screen::InGame);
    EXPECT_GE(state.WorldEntryProgress, 372);

    // This menu is opened directly and not through the place that the fixture listens to, so it
    // doesn't appear in exitMenus.
    ExitMenu menu{{places, state, screen.ui, screen.fonts, net, end.exit}};
    menu.toggle_exit_menu(ExitMenu::Restart);
    screen.Click(screen.ui.table.at(92)->at);
    // The way back takes some seconds, and they only count while the box is drawn.
    for (int second = 0; second < 10; ++second) {
        Pass(1001);
        places.draw.Run(DrawPlace::DisconnectBox, RenderTarget{screen.picture});
    }
    ASSERT_TRUE(Sees(Screen::Heroes));
    EXPECT_EQ(state.app, AppState::FrontEnd);
    EXPECT_FALSE(state.WorldReady);
    EXPECT_TRUE(titleMusic);
    // A second entry shows that nothing of the first is left to block it.
    Click(StartHero);
    EXPECT_TRUE(Until([this] { return state.app == AppState::InGame; }));
    // Leaving on purpose must not look like a lost connection.
    EXPECT_THAT(exitMenus, ElementsAre());
}

TEST_F(LoginTest, NobodyLogsInBelowTheSceneEditor) {
    // The function draws nothing; it is enough that something is registered at this place.
    const Hook editor = places.draw.Add(DrawPlace::SceneEditor, [](const RenderTarget&) {});
    LogIn("first", "first");
    EXPECT_EQ(Message(), LoginMsg::None);
}

TEST_F(LoginTest, WhoGoesBackFromTheSecondPasswordHearsMusicAgain) {
    ASSERT_TRUE(SeesHeroes("careful"));
    Click(StartHero);
    ASSERT_TRUE(Sees(Screen::SecondPassword));
    // The music has already faded, so that it plays again after Escape is due to going back.
    EXPECT_FALSE(titleMusic);
    Press(Key::Escape);
    EXPECT_EQ(state.ScreenState, Screen::Heroes);
    EXPECT_TRUE(titleMusic);
}

TEST_F(LoginTest, EveryRefusalIsReadAndLeadsBackToTheLoginScreen) {
    struct {
        std::string_view account, password;
        int message;
    } const cases[] = {
        {"first", "", 2},
        {"first", "wrong", 4},
        {"broken", "broken", 5},
        {"failing", "failing", 5},
        {"occupied", "occupied", 6},
        {"deleted", "deleted", 14},
        {"suspended", "suspended", 15},
        {"expired", "expired", 16},
        {"unproven", "unproven", 20},
        {"minor", "minor", 21},
        {"adult", "adult", 22},
        {"sixteen", "sixteen", 28},
        {"seventeen", "seventeen", 36},
    };
    // All cases run in one front end, so each also shows that the refusal before it has left the
    // login usable.
    for (const auto& [account, password, message] : cases) {
        LogIn(account, password);
        EXPECT_TRUE(Reads(message)) << account << " reads " << Message();
        Frame();
        Press(Key::Enter);
        EXPECT_TRUE(Sees(Screen::Login)) << account;
        EXPECT_EQ(screen.ui.edits[0].text(), account); // the account's name is kept
        EXPECT_EQ(screen.ui.edits[1].text(), "");
        EXPECT_EQ(screen.ui.edits.focused(), &screen.ui.edits[1]) << "nobody may read the next password";
    }
    // A refusal is no lost connection, and it doesn't end the client either.
    EXPECT_THAT(exitMenus, ElementsAre());
    EXPECT_FALSE(end.closed);
}

TEST_F(LoginTest, ServersThatDontTakeThePlayerLeadBackToTheList) {
    LogIn("first", "first");
    ASSERT_TRUE(Sees(Screen::Notice));
    Press(Key::Enter);
    // Both servers refuse after being chosen, but the login stays valid: the next one is chosen
    // without logging in again.
    for (auto [row, message] : {std::pair{1, 12}, {2, 13}}) {
        ChooseServer(row);
        ASSERT_TRUE(Reads(message));
        Press(Key::Enter);
        EXPECT_TRUE(Sees(Screen::Servers));
    }
    ChooseServer(3); // this server is closed
    // The key for the fourth row is tried as well as the click.
    places.frontKeys.Run(FrontKeyPlace::Scene, {Key::Digit4, false, false, {}});
    // Gives a request that shouldn't have been sent the time to be answered.
    for (int turn = 0; turn < 20; ++turn) Turn();
    EXPECT_EQ(Message(), 0);
    ChooseServer(4); // this server can't be reached
    ASSERT_TRUE(Reads(5));
    Press(Key::Enter);
    // Unlike the refusals above, a failed connection costs the login.
    EXPECT_TRUE(Sees(Screen::Login));
}

// The second password of one account was locked.
TEST_F(LoginTest, AnotherAccountDoesntWaitForTheLock) {
    // Set by hand before the login, as if left over from the account before.
    frontEnd->login().passwordLock = 60'000;
    LogIn("first", "first");
    ASSERT_TRUE(Sees(Screen::Notice));
    EXPECT_EQ(frontEnd->login().passwordLock, 0u);
}

TEST_F(LoginTest, OnlyADoubleClickOnOneCharacterStartsIt) {
    ASSERT_TRUE(SeesHeroes("first"));
    auto& slots = frontEnd->login().slots;
    // The second character exists only in the client's data, with an id that differs from the
    // first.
    slots[1] = {.name = "Mei", .id = slots[0].id + 1};
    // Goes straight to the scene, and no time passes between the clicks. What keeps the first two
    // from being a double click is therefore the slot alone.
    const auto click = [this](int slot) {
        const Point at = CSelectHeroScene::SlotArea(slot).origin() + Point{50, 50};
        for (const auto kind : {MouseInput::Kind::Press, MouseInput::Kind::Release})
            places.frontMouse.Offer(FrontMousePlace::Scene, {kind, at});
    };
    click(0);
    click(1); // the player is only looking for the right one
    EXPECT_EQ(state.ScreenState, Screen::Heroes);
    // From here on only the click that starts the hero is heard, and it may make just one sound.
    screen.sounds.clear();
    click(1);
    EXPECT_EQ(state.ScreenState, Screen::EnteringWorld);
    EXPECT_THAT(screen.sounds, ElementsAre(button_type::DefaultSound));
}

TEST_F(LoginTest, AnOldClientEnds) {
    // Replaces the client from SetUp by one with another version.
    Start(servers.ports(), "0.1");
    LogIn("first", "first");
    ASSERT_TRUE(Reads(3));
    Press(Key::Enter);
    // There is no way back to the login screen from this message: Enter ends the client.
    EXPECT_TRUE(end.closed);
}

TEST_F(LoginTest, WhoComesThroughTheLauncherGoesBackThere) {
    // Has to be set before Start, which builds the client that logs in with it. No test input
    // follows until the notice.
    state.autoLogin = AutoLogin{"first", "first", ""};
    Start(servers.ports());
    ASSERT_TRUE(Sees(Screen::Notice));
    EXPECT_FALSE(end.closed);
    EXPECT_EQ(frontEnd->login().account, "first") << "reports name the player";

    state.autoLogin = AutoLogin{"first", "wrong", ""};
    Start(servers.ports());
    ASSERT_TRUE(Reads(4));
    Press(Key::Enter);
    // A player who typed the same wrong password would be back at the login screen.
    EXPECT_TRUE(end.closed);
}

TEST_F(LoginTest, CharactersAreMadeDeletedAndRestored) {
    constexpr Point create{360, 476};
    ASSERT_TRUE(SeesHeroes("newcomer"));
    Click(NewHero);
    auto& name = screen.ui.edits[2];
    // The first name is refused by the client, the second by the server.
    for (auto [wanted, message] : {std::pair{"a b", 10}, {"青锋", 11}}) {
        ASSERT_TRUE(Sees(Screen::MakeHero));
        name.SetText(FromUtf8(wanted));
        Click(create);
        ASSERT_TRUE(Reads(message)) << wanted;
        Press(Key::Enter);
        // A refused name is cleared, so the next one starts in an empty field.
        EXPECT_EQ(name.text(), "");
    }
    name.SetText(FromUtf8("晓月"));
    Click(create);
    ASSERT_TRUE(Sees(Screen::Heroes));

    // Deletes and then restores the character; both buttons have the same position.
    for (int message : {8, 17}) {
        Click(DeleteHero);
        ASSERT_TRUE(Reads(message));
        Press(Key::Enter); // Enter answers no here
        EXPECT_TRUE(Sees(Screen::Heroes));
        Click(DeleteHero);
        // This point answers yes.
        Click({355, 364});
        EXPECT_TRUE(Sees(Screen::Heroes));
    }
}

// The second press of each pair would hang up: it lies on a button that has just appeared.
TEST_F(LoginTest, WhoPressesTwiceStaysLoggedIn) {
    constexpr Point logIn{380, 360}, readNotice{380, 458};
    // Uses PressAt and not Click, so no time passes between the presses and the second meets
    // whatever the first has brought up.
    const auto twice = [this](Point at) { PressAt(at), PressAt(at, true); };
    screen.ui.edits[0].SetText("newcomer");
    screen.ui.edits[1].SetText("newcomer");
    twice(logIn);
    ASSERT_TRUE(Sees(Screen::Notice));
    twice(readNotice);
    ASSERT_EQ(state.ScreenState, Screen::Servers);
    PressAt(FirstServer); // a fast player doesn't wait
    ASSERT_TRUE(Sees(Screen::Heroes));
    PressAt(NewHero);
    ASSERT_EQ(state.ScreenState, Screen::MakeHero);
    screen.ui.edits[2].SetText(FromUtf8("晓月"));
    // The first Enter sends the name. The other two must neither send it again nor close the
    // message that says so.
    for (int press = 0; press < 3; ++press) PressAtOnce(Key::Enter);
    EXPECT_EQ(Message(), LoginMsg::Creating);
    EXPECT_TRUE(Sees(Screen::Heroes));
}

TEST_F(LoginTest, EachDigitOfThePasswordCounts) {
    constexpr Point firstDigit{76, 327}, right{20, 0};
    ASSERT_TRUE(SeesHeroes("careful"));
    PressAt(StartHero);
    ASSERT_TRUE(Sees(Screen::SecondPassword));
    // Four places pressed twice are 8 presses, and the field holds 6 digits. If the second half of
    // a double click were lost, only 4 would arrive.
    for (const auto at : {firstDigit, firstDigit, firstDigit + right, firstDigit})
        for (const bool again : {false, true}) PressAt(at, again);
    EXPECT_EQ(screen.ui.edits[LoginEdit::SecondPassword].text(), "******");
}

// The exact packets that the client sends, and its reaction when a server hangs up at any moment.
using namespace ServerSteps;

// Say sends, Expect waits for a packet of the client, and Key changes the cipher to the four
// numbers that the first packet has told the client, so both have to agree. Of the two servers in
// packet 88, the client's first row is the one with 0x0100007F, as its answer 89 shows. The
// numbers in packet 231 are kept for the game server.
const Script LoginServerScript = {
    Say{PacketWriter{220, 0}.text("1.0", 10).u8(1).u8(2).u8(3).u8(4)},
    ServerSteps::Key{1, 2, 3, 4},
    Expect{221, 0},
    Expect{232, 0},
    Say{PacketWriter{231, 0}.u32(0x11111111).u32(0x22222222).u8(3).u32(0x44444444).u32(0).u8(5)},
    Say{PacketWriter{88, 0}.u8(2).u32(0x0900007F).u8(255).u32(0x0100007F).u8(0x10)},
    Expect{89, 0},
    Say{PacketWriter{201, 201}},
};
// The 0x66 at the end of the first packet comes back in the client's 231. The hero's id is
// 0x10000042 here, while the client enters with 0x42.
const Script GameServerScript = {
    Say{PacketWriter{201, 210}.u8(5).u8(6).u8(7).u8(8).u8(0).u8(0x66)},
    ServerSteps::Key{5, 6, 7, 8},
    Expect{231, 0},
    Say{PacketWriter{233, 0}.name("Hero").u8(1).u8(0).u8(2).u16(7).u32(0x10000042).upTo(93)},
    Expect{2, 0},
};

// Plays the login against two servers that follow a script step by step, instead of the test
// world's servers.
struct ScriptedLoginTest : FrontEndTest {
    // Unless `toTheEnd` is set, one of the servers hangs up early.
    void Play(Script login, Script game, bool toTheEnd = false) {
        // The net outlives each round, while the scripted servers end with it, so connections of
        // an earlier round are closed first.
        net.login().Close();
        net.game().Close();
        ScriptedServer loginServer{loop, NetType::Login, std::move(login)};
        ScriptedServer gameServer{loop, NetType::Game, std::move(game)};
        Start({loginServer.port(), gameServer.port()}, "1.0");
        LogIn("somebody", "secret");
        // Waits for the screen or for the end, whichever comes first. After a hang-up nothing more
        // is clicked, but the packets heard so far are still collected.
        if (Until([this] { return Shows(Screen::Servers) || Stopped(); }) && !Stopped()) Click(FirstServer);
        if (Until([this] { return Shows(Screen::Heroes) || Stopped(); }) && !Stopped()) Click(StartHero);
        // When a whole script is played, nobody hangs up, so the end of the game server's script
        // has to end the wait.
        Until([&] { return Stopped() || (toTheEnd && gameServer.finished > 0); });
        for (auto* server : {&loginServer, &gameServer}) {
            // Holds for scripts that were cut short too: up to the hang-up the client must have
            // sent what was expected.
            EXPECT_THAT(server->complaints, ElementsAre());
            // Each packet is built again from its numbers and its content without the header, so
            // that it can be compared with a PacketWriter. Those of the login server come first.
            for (const auto& packet : server->heard)
                heard.push_back(PacketWriter{packet.key().main, packet.key().sub}.bytes(
                    packet.bytes().subspan(PacketHeaderSize)));
        }
    }
    bool Shows(Screen wanted) const { return state.ScreenState == wanted; }
    // When a server closes at once, it may count as never reached.
    bool Stopped() const { return !exitMenus.empty() || Message() == 5; }

    std::vector<PacketWriter> heard;
};

TEST_F(ScriptedLoginTest, SendsWhatTheServersExpect) {
    Play(LoginServerScript, GameServerScript, true);
    EXPECT_THAT(
        heard,
        ElementsAre(PacketWriter{221, 0},
                    PacketWriter{232, 0}.text("somebody", 20).text("secret", 20).u32(0x12345678),
                    PacketWriter{89, 0}.u32(0x0100007F),
                    PacketWriter{231, 0}.u32(0x11111111).u32(0x22222222).u8(3).u32(0x44444444).u8(0x66).u8(5),
                    PacketWriter{2, 0}.u16(100).u16(100).u32(0x42)));
    // The password goes over the network but into no line of the log.
    for (const auto& line : screen.log.lines) EXPECT_THAT(line, Not(testing::HasSubstr("secret")));
}

TEST_F(ScriptedLoginTest, SaysSoWhenAServerHangsUpAtAnyStep) {
    // Keeps the first steps of a script and hangs up after them. The count is below the script's
    // length here, so resize only shortens; with 0 the server hangs up at once.
    const auto cut = [](Script script, std::size_t steps) {
        script.resize(steps, HangUp{});
        script.push_back(HangUp{});
        return script;
    };
    // The script has 8 steps, and the cuts go from 0 to 6: the one that would take away only the
    // last packet isn't played.
    for (std::size_t steps = 0; steps + 1 < LoginServerScript.size(); ++steps) {
        Play(cut(LoginServerScript, steps), GameServerScript);
        EXPECT_TRUE(Stopped()) << steps;
        // Otherwise the menu of this round would make the next one count as stopped from the
        // start.
        exitMenus.clear();
    }
    // Now the login server plays its whole script, and the game server is cut after 0 to 4 of its
    // 5 steps.
    for (std::size_t steps = 0; steps < GameServerScript.size(); ++steps) {
        Play(LoginServerScript, cut(GameServerScript, steps));
        EXPECT_TRUE(Stopped()) << steps;
        exitMenus.clear();
    }
}

} // namespace
