// Somebody types quickly and without a pause, while boxes open and close around the words.

#include "OnlineGame.h"
#include "Play/Input/InterfaceHooks.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Chat = EditControlTable::Chat;

// The reference to the interface is taken from the game, so the game must be declared first.
struct TypistTest : testing::Test {
    OnlineGame game;
    Ui& ui = game.client->ui;
    std::vector<std::string> said;

    // Counts simulated time, which the frames themselves move forward. The frame's flag is set
    // only when the clock stands at a multiple of 5.
    void Wait(Milliseconds time) {
        for (const auto end = game.machine.clock.Now() + time; game.machine.clock.Now() < end;)
            game.Frame(game.machine.clock.Now() % 5 == 0);
    }
    // A key takes about 100 ms: 40 held down and 60 released. Six letters thus last about 600 ms,
    // long enough for an answer from the server to arrive between two of them.
    void Tap(Key key, std::string text = {}) {
        const auto handle = [this](const InputEvent& event) { HandleInput(event, ui, game.client->router); };
        handle(KeyEvent{key, true, false, {}});
        if (!text.empty()) handle(TextEvent{std::move(text)});
        Wait(40);
        handle(KeyEvent{key, false, false, {}});
        Wait(60);
    }
    void Type(std::string_view text) {
        // Letters all use the space key, because the text event carries the character itself.
        for (const char c : text)
            c == '\n' ? Tap(Key::Enter) : c == '\t' ? Tap(Key::Tab) : Tap(Key::Space, {c});
    }

    void SetUp() override {
        game.Load();
        Type("first\tfirst\n");
        game.UntilScreen(Screen::Notice);
        Tap(Key::Enter);
        game.UntilScreen(Screen::Servers);
        game.Click({390, 170});
        game.EnterWorld();
        Wait(2000);
        // The delay and the listeners come last, so the login is quick and leaves nothing in the
        // list.
        game.loop.line.delay = std::chrono::milliseconds{150};
        for (::Player* player : game.servers.game().players())
            player->overhear = [this](ServerClient::Way way, std::span<const std::byte> packet) {
                // Byte 4 tells that the packet is a line of chat, and the text runs from byte 6 to
                // the end. A packet of 11 bytes therefore holds 5 characters.
                constexpr int line = 100, start = 6;
                if (way == ServerClient::FromClient && packet[4] == std::byte{line})
                    said.emplace_back(reinterpret_cast<const char*>(packet.data()) + start,
                                      packet.size() - start);
            };
    }
};

TEST_F(TypistTest, LosesNoLetterOnTheWayFromBoxToBox) {
    const struct {
        std::string opens;
        int box;
        const char* next; // said when the box has closed
    } cases[] = {
        {"/name", 58, "named"},
        {"/hall 1", 6, "founded"},
        {"/window 27 1", 8, ";opened"}, // to those in the new chat room
    };
    for (const auto& [opens, box, next] : cases) {
        SCOPED_TRACE(opens);
        said.clear();
        Type(opens + "\n");
        Wait(400);
        Type("Tigers");
        EXPECT_EQ(ui.edits[box].text(), "Tigers");
        // The words for the chat follow the closing Enter without a wait. A leading semicolon is
        // expected in the packet but not typed: for ";opened" the player types "opened" and the
        // client has to add the sign.
        Type("\n" + std::string{next + (*next == ';')} + "\n");
        Wait(400);
        // The name typed into the box must not turn up among the spoken lines.
        EXPECT_THAT(said, ElementsAre(opens, next));
    }
}

// The box for a new name takes the focus in the middle of a line, and a password's box closes in the middle of it.
TEST_F(TypistTest, SaysNothingThatWasMeantForAnotherBox) {
    // No wait follows the command here, so the box opens while "welcome" is being typed.
    Type("/name\nwelcome\n");
    Wait(400);
    EXPECT_THAT(said, ElementsAre("/name"));
    EXPECT_TRUE(ui.windows.IsShown(WindowId::GeneralMessageBox)) << "the hero is called like that now";
    Tap(Key::Escape);
    Wait(1000);
    // Letters typed before the box took the focus may still stand in the chat line and would spoil
    // the next command.
    ui.edits[Chat].SetText("");

    said.clear();
    Type("/bpass\n1234\n");
    Wait(1000); // the old password is right
    // The 18 keys below take about 1800 ms, so with this delay an answer can arrive while they are
    // still being typed.
    game.loop.line.delay = std::chrono::milliseconds{700};
    Type("abcdefgh\nabcdefgh\n");
    EXPECT_FALSE(ui.windows.IsShown(WindowId::StoragePassword));
    EXPECT_EQ(ui.edits[Chat].text(), "");
    // A line sent by mistake would need this time to reach the listener.
    Wait(1000);
    EXPECT_THAT(said, IsEmpty());
}

} // namespace
