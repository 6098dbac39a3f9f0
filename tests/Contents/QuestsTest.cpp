/*
 * Checks how quest lines are cut into pages, then plays whole conversations through server
 * packets, clicks and keys. QuestsTest puts Quests, Talk, Help and Minimap into one HeroWorld:
 * story lines arrive packet by packet, an end packet and a frame bring up the window, and the
 * client's answers are read with Heard(), which also empties the record. NewcomerTest adds a new
 * hero's arrival with weather, prologue, tutorial question and guide. The tests of the journal and
 * the book first write small data files, then find rows and links by their position on the screen.
 */
#include "Quests/Quests.h"
#include "Help/Help.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Minimap/Minimap.h"
#include "Play/Chat/ScreenTexts.h"
#include "Play/Invitations.h"
#include "Play/QuestSteps.h"
#include "Quests/History.h"
#include "Quests/Prologue.h"
#include "Talk/NpcMenu.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The number without its type bit; NpcBit or MonsterBit is added to find the character.
constexpr std::uint32_t Somebody = 5001;

TEST(StoryPagesTest, LinesBecomePages) {
    using enum StoryLine::Kind;
    // MakePages hands pictures on as they are, so the pages expected below keep even the scenes 0
    // and 0xFFFF.
    const StoryPictures hall{.scene = 4, .portrait = 12, .figure = 0}, face{.scene = 0xFFFF, .portrait = 14};
    const StoryPictures noScene{.scene = 0, .portrait = 1};
    const struct {
        const char* what;
        std::vector<StoryLine> lines;
        // The last value of a page is true if it closes with EndsInTheMiddle; with Ends, or with
        // no end at all, it stays false.
        std::vector<StoryPage> pages;
    } cases[] = {
        {"one page", {{Speaker, "Li", hall}, {Says, "a"}, {Ends, "b"}}, {{"Li", hall, {"a", "b"}}}},
        {"one line is a page", {{Speaker, "Li", hall}, {EndsInTheMiddle, "a"}}, {{"Li", hall, {"a"}, true}}},
        {"each page has a speaker; the scene stays until there is another",
         {{Speaker, "Li", hall}, {Ends, "a"}, {Speaker, "Mei", noScene}, {EndsInTheMiddle, "b"}},
         {{"Li", hall, {"a"}}, {"Mei", noScene, {"b"}, true}}},
        {"a page without an end ends with the lines",
         {{Speaker, "Li", hall}, {Ends, "a"}, {Speaker, "Mei", face}, {Says, "b"}},
         {{"Li", hall, {"a"}}, {"Mei", face, {"b"}}}},
        {"nobody speaks, and nothing gets lost", {{Says, "a"}, {Ends, "b"}}, {{"", {}, {"a", "b"}}}},
        {"only a name", {{Speaker, "Li", hall}}, {{"Li", hall, {}}}},
        {"nothing", {}, {}},
    };
    for (const auto& [what, lines, pages] : cases) EXPECT_EQ(MakePages(lines), pages) << what;
}

// A line takes two bytes more than the given width: with 25, sixty letters become 27 + 27 + 6.
TEST(HistoryTest, LinesBreakBetweenCharacters) {
    const std::string plain(60, 'x');
    EXPECT_THAT(BreakHistory(plain, 25),
                ElementsAre(std::string(27, 'x'), std::string(27, 'x'), std::string(6, 'x')));
    // Both characters have two bytes. The first fills the line up to 21 + 2 = 23 bytes, and the
    // second moves to the next line whole instead of being cut in half.
    const std::string wide = std::string(21, 'x') + "\xC4\xE3\xBA\xC3";
    EXPECT_THAT(BreakHistory(wide, 21), ElementsAre(std::string(21, 'x') + "\xC4\xE3", "\xBA\xC3"));
    // Colour codes take no room: 27 letters still fit behind "$2", and the "$0" goes to the next
    // line with the letter that it colours.
    EXPECT_THAT(BreakHistory("$2" + std::string(27, 'x') + "$0y", 25),
                ElementsAre("$2" + std::string(27, 'x'), "$0y"));
    // The space at the break disappears, and the line after it holds 28 letters instead of 27, so
    // 30 become 28 + 2.
    EXPECT_THAT(BreakHistory(std::string(27, 'x') + " " + std::string(30, 'y'), 25),
                ElementsAre(std::string(27, 'x'), std::string(28, 'y'), "yy"));
    EXPECT_THAT(BreakHistory("a\nb", 25), ElementsAre("a", "b"));
}

// Members are built from top to bottom, and quests comes after the minimap, help and talk that it
// is given. It is optional so that a test can remove it and work with parts of its own.
struct QuestsTest : testing::Test {
    HeroWorld game{0, {16, 21}};
    Minimap minimap{game.tools};
    Talk talk{game.tools};
    Help help{game.tools};
    std::optional<Quests> quests{std::in_place, game.tools, minimap, help, talk};
    Ui& ui = game.ui;
    ServerDouble& server = game.server;

    void SetUp() override { game.Start(); }

    // Sends one page: first the speaker, then the lines, the last of which carries the flag 1.
    // Nothing is shown yet; that takes EndsTale.
    void Says(const char* speaker, std::vector<const char*> lines) {
        server.Says(PacketWriter{85, 112}.u16(0).u16(3).u16(0).text(speaker, 20));
        for (const char* line : lines)
            server.Says(PacketWriter{85, 111}.u16(line == lines.back()).text(line, 68));
    }
    // Ends the whole story, which may have several pages. The flag tells whether the conversation
    // is over as well. The frame lets the window appear before a test looks for it.
    void EndsTale(bool talkIsOver) {
        server.Says(PacketWriter{85, 113}.u8(talkIsOver));
        game.screen.Frame();
    }
    // Leads up to the first story: an NPC appears next to the hero, its dialog opens, the server
    // offers quest 77 and Enter takes it. The expectation empties the record, so a test starts
    // with nothing heard, and its answers carry the number 77.
    void Meet() {
        server.Says(HeroWorld::Npc(Somebody, 900, false, {17, 21}));
        char_type* npc = game.world.characters.find_char_index(Somebody | NpcBit);
        npc->identity.agi = 1;
        talk.open_npc_dialog(*npc);
        server.Says(PacketWriter{85, 101}.u32(77).chars("A story", 20));
        server.Says({85, 102});
        game.screen.Frame();
        game.screen.Press(Key::Enter);
        EXPECT_THAT(server.Heard(),
                    ElementsAre(PacketWriter{85, 2}.u32(Somebody), PacketWriter{85, 3}.u32(77)));
    }
    bool IsTold() { return ui.windows.IsShown(WindowId::Story); }
    // The frame lets the window act on the click before the test goes on.
    void Click(int window, const char* button) {
        game.screen.Click(window, button);
        game.screen.Frame();
    }
};

TEST_F(QuestsTest, FromTheFirstClickToTheLastAnswer) {
    Meet();
    Says("Li", {"Once there was", "a wolf."});
    Says("Mei", {"And then?"});
    // The number 5 belongs to the answer: the client sends it back with the quest's number once
    // the story has been read.
    server.Says(PacketWriter{85, 114}.u16(5));
    // The pages are complete, but they wait for the packet that ends the tale.
    EXPECT_FALSE(IsTold());
    EndsTale(false);
    ASSERT_TRUE(IsTold());
    // There are two pages. Next and Previous lead back to the first, the first Enter turns to the
    // second, and the second Enter closes the story and sends the answer.
    Click(WindowId::Story, "Next");
    Click(WindowId::Story, "Previous");
    game.screen.Press(Key::Enter);
    game.screen.Frame();
    game.screen.Press(Key::Enter);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 4}.u32(77).u16(5), PacketWriter{85, 1}));
    EXPECT_TRUE(IsTold()) << "the server may go on";

    // No answer number came with this story, and the talk is over, so closing it sends just the
    // short packet and the window goes away.
    Says("Li", {"That was all."});
    EndsTale(true);
    Click(WindowId::Story, "Close");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 1}));
    EXPECT_FALSE(IsTold());
    // The conversation has ended, so a later story without a new beginning isn't shown.
    Says("Li", {"Are you still there?"});
    EndsTale(false);
    EXPECT_FALSE(IsTold());
}

// On a fast line the next story is there before the second half of a double click.
TEST_F(QuestsTest, ADoubleClickAnswersOnlyWhatWasRead) {
    Meet();
    // The first story is closed with a click and answered; the second is left open under the
    // pointer.
    for (const unsigned answer : {5u, 6u}) {
        Says("Li", {"Once there was a wolf."});
        server.Says(PacketWriter{85, 114}.u16(answer));
        EndsTale(false);
        if (answer == 5) game.screen.Click(WindowId::Story, "Close");
    }
    // Drops the answer to the first story, so that whatever is heard below would come from the
    // second half of the double click.
    server.Heard();
    const Point at = ui.pointer.at;
    game.screen.Handle(MouseButtonEvent{MouseButton::Left, true, true, at, {}});
    game.screen.Release(at);
    EXPECT_THAT(server.Heard(), IsEmpty());
}

TEST_F(QuestsTest, NobodyHasToBeClicked) {
    // The server starts quest 31 by itself, without an NPC. As it names no answer number, the
    // answer carries 0.
    server.Says(PacketWriter{85, 103}.u32(31));
    Says("Wind", {"Listen!"});
    EndsTale(false);
    Click(WindowId::Story, "Close");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 4}.u32(31).u16(0), PacketWriter{85, 1}));
    // Unlike Close, Exit sends no answer, just the short packet.
    Click(WindowId::Story, "Exit");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 1}));

    // A number that the server names later replaces it, for one answer only.
    server.Says(PacketWriter{85, 104}.u32(0));
    // The new number is confirmed at once, and 0 is a number like any other: the answer below
    // carries 0, not 31.
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 3}.u32(0)));
    game.world.OnArrived(); // the hero is moved away before the conversation begins
    Says("Wind", {"Listen again!"});
    EndsTale(false);
    Click(WindowId::Story, "Close");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 4}.u32(0).u16(0), PacketWriter{85, 1}));
    // The number 0 was good for one answer, so these lines don't start a conversation again.
    Says("Wind", {"Unheard"});
    EXPECT_FALSE(talk.runs());

    // When something else ends a story, the quest's number is forgotten, too.
    server.Says(PacketWriter{85, 104}.u32(9));
    Says("Wind", {"Listen!"});
    EndsTale(false);
    // Here the story is already on the screen, so the arrival closes it and the number 9 goes with
    // it. Above, the arrival came before the story and the number survived.
    game.world.OnArrived();
    EXPECT_FALSE(IsTold());
    server.Heard();
    // The answer must carry 77 from this talk and not the forgotten 9.
    Meet();
    Says("Li", {"Well?"});
    EndsTale(false);
    Click(WindowId::Story, "Close");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 4}.u32(77).u16(0), PacketWriter{85, 1}));
}

TEST_F(QuestsTest, AQuestThatTheServerHasNamedEndsWithTheLogin) {
    server.Says(PacketWriter{85, 104}.u32(9));
    // The reset comes between the server's number and the next talk; if 9 outlived it, the answer
    // below would carry 9 instead of 77.
    reset_game_state(game.places.reset);
    server.Heard();
    Meet();
    Says("Li", {"Well?"});
    EndsTale(false);
    Click(WindowId::Story, "Close");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 4}.u32(77).u16(0), PacketWriter{85, 1}));
}

// A story takes the keyboard and the whole screen while it is shown. The chat line must come back
// with its text and still be active, so "hel" and "lo" make "hello" while the "xx" typed in
// between is lost.
TEST_F(QuestsTest, TheScreenIsPutAwayAndComesBack) {
    ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
    game.screen.Type("hel");
    Meet();
    Says("Li", {"Hush."});
    EndsTale(false);
    game.screen.Type("xx");
    // The story catches the pointer here, too.
    EXPECT_TRUE(ui.hit_window_rects({700, 500}));
    const auto invitation = game.invitations.Add({.box = WindowId::GuildFrontWin});
    // Receive returns true if the question is put to the player. It closes the story, which brings
    // the chat back.
    EXPECT_TRUE(game.invitations.Receive(invitation, {"Mei"}, [](bool) {}))
        << "during a story others can ask";
    EXPECT_FALSE(IsTold());
    game.screen.Type("lo");
    EXPECT_EQ(ui.edits[EditControlTable::Chat].text(), "hello");
}

TEST_F(QuestsTest, AnotherPlayersQuestionClosesTheHelp) {
    const auto invitation = game.invitations.Add({.box = WindowId::GuildFrontWin});
    for (const int window : {WindowId::HelpMode, WindowId::HelpBook}) {
        ui.windows.ShowWindow(1, window);
        EXPECT_TRUE(game.invitations.Receive(invitation, {"Mei"}, [](bool) {}));
        EXPECT_FALSE(ui.windows.IsShown(window));
        // The box is closed and some time passes, so that the second round isn't turned away
        // because of the first question.
        ui.windows.ShowWindow(0, WindowId::GuildFrontWin);
        game.Pass(5000);
    }
}

TEST_F(QuestsTest, AStoryClosesTheHelp) {
    for (const int window : {WindowId::HelpMode, WindowId::HelpBook}) {
        // A quest needs a number before its story is shown, and each round ends with Exit, so the
        // second one names it again.
        server.Says(PacketWriter{85, 104}.u32(9));
        ui.windows.ShowWindow(1, window);
        Says("Wind", {"Listen!"});
        EndsTale(true);
        EXPECT_TRUE(IsTold());
        EXPECT_FALSE(ui.windows.IsShown(window));
        Click(WindowId::Story, "Exit");
    }
}

// The server asks for a word, and the box stays open until the client accepts one. Refused words
// send nothing, and they must leave the field as well, since "Li" later arrives without them.
TEST_F(QuestsTest, AWordIsAskedForUntilItIsGood) {
    constexpr int box = WindowId::GuildFrontWin;
    Meet();
    // The text holds a backslash and an n as two characters, not a line break.
    const auto ask = [&](int question) {
        server.Says(PacketWriter{85, 115}.u16(0).u16(question).text("Who?\\nI am _", 60));
        game.screen.Read();
    };
    const auto answer = [&](const char* word) {
        game.screen.Type(word);
        game.screen.Frame();
        Click(box, "Yes");
        return server.Heard();
    };
    // The packet expected for a word: the quest from Meet, the question's number and the word.
    const auto sent = [](int question, const char* word) {
        return PacketWriter{85, 4}.u32(77).u16(question).text(word, 64);
    };
    ask(12);
    for (const char* bad : {"", "a$", "$0b"}) EXPECT_THAT(answer(bad), IsEmpty()) << bad;
    EXPECT_TRUE(ui.windows.IsShown(box));
    EXPECT_THAT(answer("Li"), ElementsAre(sent(12, "Li")));
    EXPECT_FALSE(ui.windows.IsShown(box));
    // Question 141 is special: whatever the player types, "z" is sent.
    ask(141);
    EXPECT_THAT(answer("anything"), ElementsAre(sent(141, "z")));
    ask(12);
    // No is an answer, too. It carries 0xFFFF instead of the question's number, and the
    // conversation goes on.
    Click(box, "No");
    EXPECT_THAT(server.Heard(), ElementsAre(sent(0xFFFF, "")));
    EXPECT_TRUE(talk.runs());
}

TEST_F(QuestsTest, NumbersAreReadOutInTheirWindow) {
    Meet();
    // A text like this opens the window BaseCamp in place of the story. The talk no longer runs,
    // yet leaving the window still sends answer 6 to quest 77.
    Says("Li", {"#12 34"});
    server.Says(PacketWriter{85, 114}.u16(6));
    EndsTale(false);
    EXPECT_TRUE(ui.windows.IsShown(WindowId::BaseCamp));
    EXPECT_FALSE(IsTold());
    EXPECT_FALSE(talk.runs());
    Click(WindowId::BaseCamp, "Exit");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 4}.u32(77).u16(6), PacketWriter{85, 1}));
}

// The packet swaps the type bit in a character's id, and its last byte says which: 1 makes a
// monster, 0 an NPC. The character itself stays, so the pointer remains good, and the gauge that
// shows it has to follow to the new id.
TEST_F(QuestsTest, WhoeverGetsAnotherNumberIsStillTheSame) {
    Meet();
    const char_type* npc = game.world.characters.find_char_index(Somebody | NpcBit);
    game.world.gauge.id = npc->id();
    server.Says(PacketWriter{85, 121}.u16(Somebody).u8(1));
    EXPECT_EQ(npc->id(), Somebody | MonsterBit);
    EXPECT_EQ(game.world.gauge.id, npc->id());
    EXPECT_EQ(game.world.characters.find_char_index(Somebody | NpcBit), nullptr);
    server.Says(PacketWriter{85, 121}.u16(Somebody).u8(0));
    EXPECT_EQ(npc->id(), Somebody | NpcBit);
}

TEST_F(QuestsTest, ItemsAreHandedOverOnce) {
    Meet();
    // Stands in for the window in which items are picked: 3 and 1001 reappear in the packet below.
    const Hook gifts = game.quests.gifts.Add([] { return QuestSteps::Gifts{3, 1001}; });
    const auto answer = [&](const char* button) {
        server.Says(PacketWriter{85, 162}.u16(0).u16(9).chars("Three herbs, please", 64));
        game.Pass(600);
        Click(GameMessageBox::Id, button);
        return server.Heard();
    };
    const auto items = PacketWriter{85, 6}.u32(77).u16(9).u32(3).u32(1001).upTo(130);
    EXPECT_THAT(answer("Yes"), ElementsAre(items));
    // This answer comes about 600 ms after the first and is dropped. The next one is sent again,
    // so a dropped answer doesn't block those after it.
    EXPECT_THAT(answer("Yes"), IsEmpty()) << "a second answer at once would give twice as many items";
    EXPECT_THAT(answer("Yes"), ElementsAre(items));
    // A refusal goes out under the next number, 9 + 1 = 10, and names no items.
    EXPECT_THAT(answer("No"), ElementsAre(PacketWriter{85, 6}.u32(77).u16(10).u8(' ').upTo(130)));
}

struct NewcomerTest : QuestsTest {
    std::vector<int> orders; // orders for the weather
    Hook sky;

    // The world has to be started by the base class first; from then on the weather orders are
    // recorded.
    void SetUp() override {
        QuestsTest::SetUp();
        sky = game.world.OnWeather.Add([this](int order) { orders.push_back(order); });
    }
    // A strength of 45 is that of a newcomer; with 46 there is no prologue.
    void Introduce() {
        game.world.OnIntroduced();
        game.world.own.stats[0] = 45;
    }
    // Brings the hero into the world in a fixed order: place, arrival, weather, then the game
    // itself and a frame. With beforeWeather a test can slip packets in between the arrival and
    // the weather.
    void ArriveAt(
        Cell at, const std::function<void()>& beforeWeather = [] {}) {
        game.state.ScreenState = Screen::EnteringWorld;
        set_char_position(game.hero(), at);
        game.world.OnArrived();
        beforeWeather();
        server.Says(PacketWriter{123, 0}.u8(1));
        game.state.ScreenState = Screen::InGame;
        game.screen.Frame();
    }
    // Draws a frame first, so the guide's lines are up to date. A line that doesn't exist reads as
    // empty.
    std::string Line(std::size_t number) {
        game.Frame();
        const auto& texts = game.screenTexts.texts();
        return number < texts.size() ? texts[number].text : "";
    }
    bool IsWatching() { return ui.windows.IsShown(WindowId::Prologue); }
    // Frames are 40 ms apart, so Wait(40) lasts 1600 ms.
    void Wait(int frames) {
        for (int i = 0; i < frames; ++i) game.screen.Frame(40);
    }
};

// The whole way of a new hero: five pictures, the tutorial question, then the guide. The prologue
// has weather of its own, and the server's order 1, which came on arrival, takes effect when the
// prologue is over.
TEST_F(NewcomerTest, SeesHowItAllBeganAndIsLed) {
    Introduce();
    ArriveAt({52, 275});
    ASSERT_TRUE(IsWatching());
    EXPECT_EQ(orders.back(), 11) << "it thunders";
    const auto invitation = game.invitations.Add({.box = WindowId::GuildFrontWin});
    EXPECT_FALSE(game.invitations.Receive(invitation, {"Mei"}, [](bool) {}))
        << "during the prologue nobody can ask";
    for (int picture = 0; picture < 5; ++picture) Click(WindowId::Prologue, "Next");
    Wait(40);
    ASSERT_TRUE(ui.windows.IsShown(WindowId::TutorialStart));
    EXPECT_EQ(Line(0), "") << "not before the player has answered";
    Click(WindowId::TutorialStart, "Yes");
    Wait(2);
    EXPECT_FALSE(IsWatching());
    EXPECT_EQ(orders.back(), 1) << "as the server has said";
    EXPECT_EQ(game.screenTexts.texts().size(), 8u);
}

TEST_F(NewcomerTest, SeesThePrologueAlsoWhenTheWeatherComesBeforeTheHero) {
    Introduce();
    // ArriveAt would send the weather after the arrival; here it comes first, while the world is
    // still being entered.
    game.state.ScreenState = Screen::EnteringWorld;
    server.Says(PacketWriter{123, 0}.u8(1));
    game.state.ScreenState = Screen::InGame;
    set_char_position(game.hero(), {52, 275});
    game.world.OnArrived();
    game.Frame();
    EXPECT_TRUE(IsWatching());
}

// Both fill the screen, and only one of them can have working buttons.
TEST_F(NewcomerTest, TheServersStoryAndThePrologueFollowEachOther) {
    const auto tell = [this] {
        server.Says(PacketWriter{85, 103}.u32(31));
        Says("Wind", {"Listen!"});
        EndsTale(true);
        game.Frame();
    };
    const auto watch = [this] {
        for (int picture = 0; picture < 5; ++picture) Click(WindowId::Prologue, "Next");
        Wait(40);
        Click(WindowId::TutorialStart, "Yes");
        Wait(2);
        EXPECT_FALSE(IsWatching());
        game.Frame();
    };
    // Whichever comes first keeps the screen and the other waits until it is over. Neither may get
    // lost, and the guide begins after both.
    for (const bool storyFirst : {false, true}) {
        // Makes the hero a newcomer again, since the first round has used up the prologue and the
        // guide.
        game.places.reset.Run(ResetPlace::QuestDialogue);
        Introduce();
        // To be first, the story has to come before the weather.
        ArriveAt({52, 275}, [&] {
            if (storyFirst) tell();
        });
        if (!storyFirst) tell();
        ASSERT_EQ(IsWatching(), !storyFirst);
        ASSERT_EQ(IsTold(), storyFirst);
        if (!storyFirst) watch();
        ASSERT_TRUE(IsTold());
        EXPECT_EQ(game.screenTexts.texts().size(), 0u) << "the guide waits, too";
        Click(WindowId::Story, "Close");
        game.Frame();
        ASSERT_EQ(IsWatching(), storyFirst);
        if (storyFirst) watch();
        EXPECT_FALSE(IsTold());
        EXPECT_EQ(game.screenTexts.texts().size(), 8u);
    }
}

TEST_F(NewcomerTest, TheTutorialAsksTwice) {
    quests.reset(); // it has a newcomer of its own
    Conversation conversation{game.tools, minimap, talk};
    Newcomer newcomer{game.tools, minimap, help, talk, conversation};
    std::vector<std::string> typed;
    // Catches the chat command that the newcomer's code issues instead of letting it take effect.
    const Hook marks = game.chat.commands.Add(
        {{"charmark", [&typed](const CClientCommand::Words& words) { typed.push_back(words.back()); }}});
    // The second answer decides alone whether the command is given; the first makes no difference.
    const struct {
        const char *first, *second;
        bool marks;
    } cases[] = {{"Yes", "Yes", true}, {"Yes", "No", false}, {"No", "Yes", true}, {"No", "No", false}};
    for (const auto& [first, second, isMarked] : cases) {
        newcomer.OfferTutorial(Newcomer::WantsTutorial);
        Click(WindowId::TutorialStart, first);
        Click(WindowId::TutorialStart, second);
        EXPECT_FALSE(ui.windows.IsPopupActive());
        // The exchange also empties the list, so a command from one case can't count for the next.
        EXPECT_EQ(!std::exchange(typed, {}).empty(), isMarked) << first << ", " << second;
    }
}

TEST_F(NewcomerTest, OthersSeeNoPrologue) {
    // Introduce sets the strength to 45, so the wanted value has to be set after it. Returns how
    // many lines the guide shows.
    const auto arrives = [this](Cell at, int strength) {
        game.places.reset.Run(ResetPlace::QuestDialogue);
        Introduce();
        game.world.own.stats[0] = static_cast<std::uint16_t>(strength);
        ArriveAt(at);
        EXPECT_FALSE(IsWatching());
        return game.screenTexts.texts().size();
    };
    EXPECT_EQ(arrives({52, 275}, 46), 8u) << "the guide begins at once";
    EXPECT_EQ(arrives({20, 20}, 45), 8u);
    game.places.reset.Run(ResetPlace::QuestDialogue);
    Introduce();
    // Quest 1300 at step 999 must be known before the hero arrives; then there is neither a
    // prologue nor a guide.
    server.Says(PacketWriter{85, 20}.u32(1300).u32(999));
    ArriveAt({52, 275});
    EXPECT_FALSE(IsWatching());
    EXPECT_EQ(game.screenTexts.texts().size(), 0u) << "the server knows the hero";
}

// The title may come before the hero does.
TEST_F(NewcomerTest, TheFamousNeedNoGuide) {
    constexpr const char* highest = "error"; // texts that are missing consist of "string error"
    // Takes the hero away, so that the title refers to an id for which there is no character yet.
    game.places.reset.Run(ResetPlace::Characters);
    game.world.own.user_id = HeroWorld::HeroId;
    Introduce();
    server.Says(PacketWriter{212, 19}.u32(HeroWorld::HeroId).name(highest).u8(1));
    // The client itself reports quest 1300 as being at step 999, the state in which the guide
    // stays silent.
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 21}.u32(1300).u32(999)));
    server.Says(HeroWorld::Player(HeroWorld::HeroId, {20, 20}));
    EXPECT_EQ(Line(0), "");
}

TEST_F(NewcomerTest, EachStepWaitsForItsDeed) {
    const auto reaches = [this](int step) { server.Says(PacketWriter{85, 20}.u32(1300).u32(step)); };
    // Leaves out one line. The count is unsigned and would wrap around without any texts, so where
    // the lines are folded the test asks for the size itself.
    const auto lines = [this] {
        game.Frame();
        return game.screenTexts.texts().size() - 1;
    };
    reaches(2);
    EXPECT_EQ(lines(), 6u);
    // Opening the help is one of the deeds, and its line goes: 6 become 5. Escape then closes the
    // help first, before it can fold the lines.
    game.screen.Press(Key::F1);
    game.Frame();
    EXPECT_TRUE(help.isOpen());
    game.screen.Press(Key::Escape);
    game.screen.Frame();
    EXPECT_FALSE(help.isOpen());
    EXPECT_EQ(lines(), 5u) << "the help has been opened, and Escape hasn't folded the lines";
    // Strength 55 fulfils three lines at once: 5 become 2.
    game.world.own.stats[0] = 55;
    EXPECT_EQ(lines(), 2u) << "strong enough";
    reaches(3);
    EXPECT_EQ(lines(), 3u);
    game.world.own.level = 11;
    EXPECT_EQ(lines(), 2u);
    game.screen.Press(Key::Escape);
    EXPECT_EQ(game.screenTexts.texts().size(), 0u) << "folded";
    // Folded lines aren't lost: the same key brings them back, still without those that are done.
    game.screen.Press(Key::Escape);
    EXPECT_EQ(lines(), 2u);
    reaches(4);
    EXPECT_EQ(lines(), 7u);
    // After the last step Escape ends the guide, and another frame doesn't bring the lines back.
    game.screen.Press(Key::Escape);
    game.Frame();
    EXPECT_EQ(game.screenTexts.texts().size(), 0u) << "the last lesson is over";
}

TEST_F(QuestsTest, TheJournalTakesTheHeroToAQuestForAPrice) {
    auto table = TableHeader(3);
    const auto quest = [&](int to, int number, int state) {
        table.i32(to).i32(1).i32(number).i32(1).i32(state).i32(0).zeros(32);
    };
    // Quest 1 leads to place 7, quest 2 nowhere, and quest 3 has the state 0, which makes it over.
    quest(7, 1, 1), quest(0, 2, 1), quest(7, 3, 0);
    game.files.Write("data\\ext\\sdata\\questuiinfo.dat", table);
    // The journey to place 7 costs 500.
    game.files.Write("data\\ext\\sdata\\questuiw.dat", TableHeader(1).i32(7).u64(500));
    game.data.quests.LoadQuestUITable(game.files.folder);
    ASSERT_TRUE(game.data.quests.HasQuestWarpCost(7));

    ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 30}.u8(1)));
    // The journal shows the quests in reverse order: 3, 2, 1 arrive, and quest 1 stands in the top
    // row.
    server.Says(PacketWriter{85, 31}.u8(1).u8(1).u8(3).u8(0).u32(3).u32(1).u32(2).u32(1).u32(1).u32(1));
    game.screen.Frame();
    const auto journal = ui.windows.GetWindow(WindowId::QuestInfoMainUI);
    // Rows are 22 pixels apart and the first is at 124, so row 2 is clicked at 168.
    const auto choose = [&](int row) {
        game.screen.Click(journal->area().origin() + Point{60, 124 + 22 * row});
        game.screen.Frame();
    };
    // Tells whether the question about the journey appeared, and agrees to it if so.
    const auto travel = [&] {
        game.screen.Click(journal->area().origin() + Point{100, 390});
        game.screen.Frame();
        const auto box = ui.windows.GetWindow(CMessageCheck::Id);
        const bool asked = box && box->IsOpenFlag();
        if (asked) game.screen.Press(Key::Enter);
        return asked;
    };
    // Nothing has been chosen yet, so the first quest counts. The question appears even with 499,
    // but agreeing to it sends nothing.
    game.world.own.gold = 499;
    EXPECT_TRUE(travel());
    EXPECT_THAT(server.Heard(), IsEmpty()) << "too dear";
    // Exactly the price is enough.
    game.world.own.gold = 500;
    choose(1);
    EXPECT_FALSE(travel()) << "it leads nowhere";
    choose(2);
    EXPECT_FALSE(travel()) << "it is over";
    choose(0);
    EXPECT_TRUE(travel());
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 33}.u32(7)));
    EXPECT_FALSE(journal->IsOpenFlag());
}

// The second page lists two types of quests, whose answers arrive one after the other.
TEST_F(QuestsTest, TheChosenQuestStaysChosen) {
    auto table = TableHeader(4);
    // Quests 1 and 2 are of type 2, quests 3 and 4 of type 3, and each leads to a place of its
    // own, so the packet shows which quest was chosen.
    for (const auto& [to, number, type] : {std::array{7, 1, 2}, {8, 2, 2}, {9, 3, 3}, {10, 4, 3}})
        table.i32(to).i32(type).i32(number).i32(1).i32(1).i32(0).zeros(32);
    game.files.Write("data\\ext\\sdata\\questuiinfo.dat", table);
    game.files.Write("data\\ext\\sdata\\questuiw.dat",
                     TableHeader(4).i32(7).u64(500).i32(8).u64(500).i32(9).u64(500).i32(10).u64(500));
    game.data.quests.LoadQuestUITable(game.files.folder);
    game.world.own.gold = 500;
    ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
    game.screen.Click(WindowId::QuestInfoMainUI, "Tap2");
    server.Says(PacketWriter{85, 31}.u8(2).u8(1).u8(2).u8(0).u32(1).u32(1).u32(2).u32(1));
    game.screen.Frame();
    const Point corner = ui.windows.GetWindow(WindowId::QuestInfoMainUI)->area().origin();
    // Quest 2 came last and stands on top, so the second row is quest 1.
    game.screen.Click(corner + Point{60, 124 + 22}); // the older one
    // The answer for type 3 changes the list after the choice. The journey must still go to place
    // 7, that of quest 1.
    server.Says(PacketWriter{85, 31}.u8(3).u8(1).u8(1).u8(0).u32(3).u32(1));
    game.screen.Frame();
    // Forgets older packets first, then clicks and agrees. An empty result means that no journey
    // was asked for.
    const auto travels = [&] {
        server.Heard();
        game.screen.Click(corner + Point{100, 390});
        game.screen.Frame();
        game.screen.Press(Key::Enter);
        return server.Heard();
    };
    EXPECT_THAT(travels(), ElementsAre(PacketWriter{85, 33}.u32(7)));

    // Unless the player chooses one, it is the first. The click was still meant for the one before.
    ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
    game.screen.Click(WindowId::QuestInfoMainUI, "Tap2");
    game.Pass(1000);
    // Quest 4 becomes the first just now, so a click right after it is ignored; a second later the
    // same click leads to place 10.
    server.Says(PacketWriter{85, 31}.u8(3).u8(1).u8(1).u8(0).u32(4).u32(1));
    EXPECT_THAT(travels(), IsEmpty());
    game.Pass(1000);
    EXPECT_THAT(travels(), ElementsAre(PacketWriter{85, 33}.u32(10)));

    // When the player himself has turned the page, the first click counts.
    ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
    game.screen.Click(WindowId::QuestInfoMainUI, "Tap2");
    game.Pass(1000);
    // Turning the page gives up this choice. The first quest counts again, and there is no wait as
    // after a late answer.
    game.screen.Click(corner + Point{60, 124 + 22});
    for (const char* tab : {"Tap1", "Tap2"}) game.screen.Click(WindowId::QuestInfoMainUI, tab);
    game.screen.Frame();
    EXPECT_THAT(travels(), ElementsAre(PacketWriter{85, 33}.u32(10)));
}

TEST_F(QuestsTest, ThePagesOfTheBookLeadToEachOther) {
    const auto write = [this](const char* name, const std::string& text) {
        game.files.Write(name, ByteWriter{}.bytes(std::as_bytes(std::span{text})));
    };
    // The first page also holds the list of all pages, with their number and paths; its own text
    // starts after the empty line.
    std::string first = "//st\r\n2 pages\r\ndata\\ext\\hlp\\hlp01.dat\r\ndata\\ext\\hlp\\b.dat\r\n\r\n";
    // A link is the text between $Y and $y, followed by $L and the path of its target. The second
    // target is neither listed nor written.
    first += "$Y$8Second$y$Ldata\\ext\\hlp\\b.dat$0\n$Ynowhere$y$Ldata\\ext\\hlp\\c.dat$0";
    write("data\\ext\\hlp\\hlp01.dat", first);
    write("data\\ext\\hlp\\b.dat", std::string(30, '\n'));
    ui.windows.ShowWindow(1, WindowId::HelpBook);
    game.screen.Frame();
    const auto book = ui.windows.GetWindow(WindowId::HelpBook);
    const auto isEnabled = [&](const char* button) {
        return book->Button(button).state != ButtonState::Disabled;
    };
    EXPECT_FALSE(isEnabled("Previous"));
    EXPECT_TRUE(isEnabled("Next"));
    // The second link is 14 pixels below the first. Clicking it must leave the book where it is,
    // as the link above has to work afterwards.
    game.screen.Click({20, 90}); // a link to a page that doesn't exist
    game.screen.Frame();
    game.screen.Click({20, 76});
    game.screen.Frame();
    // The second page is the last, so the buttons have changed roles.
    EXPECT_TRUE(isEnabled("Previous"));
    EXPECT_FALSE(isEnabled("Next"));
    // With the book open, F1 closes it.
    game.screen.Press(Key::F1);
    EXPECT_FALSE(help.isBookOpen());
}

} // namespace
