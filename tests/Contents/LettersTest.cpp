/*
 * Tests letters and the lists of buddies and blocked people, with the test playing the server.
 * Opening the window sends two questions, and it appears when the list of letters has come, not at
 * the click. Lists and letter texts arrive as a start packet, a number of parts and an end packet,
 * which the fixture's helpers send in that order. Much of the rest is about answers that arrive
 * after the player has closed the window or begun to write.
 */
#include "Letters/Letters.h"
#include "Letters/Letter.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct LettersTest : testing::Test {
    TestGame game{{{290, {"to whom?", "say something"}}, {356, {"%s wants to be your buddy", "", ""}}}};
    Letters letters{game.tools};
    const PacketWriter askLetters{191, 5}, askBuddies{192, 1};

    void SetUp() override { game.Start(); }
    // A closed window counts as 0, whatever mode it had last.
    int Mode() const {
        const auto shown = game.ui.windows.GetWindow(Letter::Id);
        return shown->IsOpenFlag() ? shown->mode() : 0;
    }
    // Gives the latest notice without removing it, so an old one is seen again if no new one was
    // added.
    std::string Notice() const {
        const auto& lines = game.world.notices.lines();
        return lines.empty() ? "" : lines.back();
    }
    void ListLetters(int count = 2) {
        game.server.Says(PacketWriter{191, 9}.u8(static_cast<unsigned>(count)));
        for (int i = 1; i <= count; ++i)
            game.server.Says(
                PacketWriter{191, 10}.u8(static_cast<unsigned>(i)).u8(1).name("Li" + std::to_string(i)));
        game.server.Says({191, 11});
    }
    void ListPeople() {
        game.server.Says({192, 2});
        // The byte before the name chooses the list: 0 puts Mei among the buddies, 1 puts Bore
        // among the blocked.
        game.server.Says(PacketWriter{192, 3}.u8(0).name("Mei"));
        game.server.Says(PacketWriter{192, 3}.u8(1).name("Bore"));
        game.server.Says({192, 4});
    }
    // Ends with the lists shown and the two questions taken out of Heard, so that a test sees only
    // its own packets.
    void Opens() {
        letters.Toggle();
        ListLetters();
        ListPeople();
        game.server.Heard();
    }
    void SaysLetter(int number, const std::vector<std::string>& parts) {
        game.server.Says({191, 6});
        for (const auto& part : parts)
            game.server.Says(PacketWriter{191, 7}.u8(0).u8(part.size()).chars(part, part.size()));
        game.server.Says(PacketWriter{191, 8}.u8(static_cast<unsigned>(number)));
    }
};

TEST_F(LettersTest, TheWindowOpensWithTheAnswer) {
    letters.Toggle();
    EXPECT_THAT(game.server.Heard(), ElementsAre(askLetters, askBuddies));
    EXPECT_EQ(Mode(), 0);
    ListLetters(40);
    EXPECT_EQ(Mode(), Letter::Lists);
    // 40 letters are announced, but no more than Letters::Most are kept.
    EXPECT_EQ(letters.letters().size(), Letters::Most);
    letters.Toggle();
    // The names come after the window was closed. They are still stored but must not open it
    // again.
    ListPeople();
    EXPECT_EQ(Mode(), 0) << "the player has closed the window";
    EXPECT_THAT(letters.buddies(), ElementsAre("Mei"));
    EXPECT_THAT(letters.blocked(), ElementsAre("Bore"));
    Opens();
    EXPECT_EQ(Mode(), Letter::Lists);
}

TEST_F(LettersTest, ALetterIsReadOnceItHasCome) {
    Opens();
    letters.Read(0);
    letters.Read(0);
    // The index 0 is letter number 1, and the second Read sends nothing while the text is on its
    // way.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{191, 4}.u8(1)));
    EXPECT_EQ(Mode(), Letter::Lists);
    SaysLetter(1, {std::string(100, 'a'), std::string(50, 'b')});
    EXPECT_EQ(Mode(), Letter::Reading);
    // The parts are joined and cut at 107 characters: 100 from the first and 7 of the 50 from the
    // second.
    EXPECT_EQ(letters.open()->text, std::string(100, 'a') + std::string(7, 'b'));
    EXPECT_FALSE(letters.open()->unread);

    letters.ReadNext(-1);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "there is none before it";
    letters.ReadNext(1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{191, 4}.u8(2)));
    SaysLetter(2, {"Hello"});
    letters.ReadNext(-1);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the text is known";
    EXPECT_EQ(letters.open()->number, 1);

    letters.GoBack();
    // Going back leaves letter 1 as the open one, so that is what gets deleted. The next letter
    // takes its place and keeps its number 2.
    letters.DeleteOpen();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{191, 12}.u8(1)));
    ASSERT_TRUE(letters.open());
    EXPECT_EQ(letters.open()->number, 2);
}

TEST_F(LettersTest, ADoubleClickDeletesOneLetter) {
    Opens();
    letters.Read(0);
    SaysLetter(1, {"Hello"});
    game.server.Heard();
    const auto twice = [this](const char* button) {
        game.screen.Read();
        game.screen.DoubleClick(game.ui.windows.GetWindow(Letter::Id)->Button(button).at + Point{5, 5});
    };
    twice("Game41"); // goes back, and is where the other one appears
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    twice("Game42");
    // After the first click letter 2 is the open one, so a second packet here would mean that it
    // was deleted too.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{191, 12}.u8(1)));
}

TEST_F(LettersTest, WhoWritesIsntDisturbed) {
    Opens();
    letters.Read(0);
    game.ui.windows.ShowWindow(Letter::Writing, Letter::Id);
    game.screen.Type("Mei");
    SaysLetter(1, {"late"});
    // Tells that a new letter has come. During writing this is only remembered, and GoBack then
    // asks for the lists again; with the lists on screen, as at the end, it asks at once.
    game.server.Says({191, 14});
    EXPECT_EQ(Mode(), Letter::Writing);
    EXPECT_EQ(game.ui.edits[16].text(), "Mei");
    game.server.Heard();
    letters.GoBack();
    EXPECT_THAT(game.server.Heard(), ElementsAre(askLetters, askBuddies)) << "something new has come";
    EXPECT_EQ(Mode(), 0);
    ListLetters();
    EXPECT_EQ(Mode(), Letter::Lists);
    game.server.Says({191, 14});
    EXPECT_THAT(game.server.Heard(), ElementsAre(askLetters, askBuddies));
}

TEST_F(LettersTest, ManyLettersDontOpenWhatThePlayerCloses) {
    Opens();
    constexpr int letter = 5;
    // Several lists are on their way when the player closes the window, and none of them may open
    // it. Opening it afterwards has to work as usual.
    for (int i = 0; i < letter; ++i) game.server.Says({191, 14});
    letters.Toggle();
    for (int i = 0; i < letter; ++i) {
        ListLetters();
        ListPeople();
        EXPECT_EQ(Mode(), 0);
    }
    Opens();
    EXPECT_EQ(Mode(), Letter::Lists);
}

TEST_F(LettersTest, ALetterNeedsAReaderAndWords) {
    Opens();
    game.ui.windows.ShowWindow(Letter::Writing, Letter::Id);
    // The reader is checked before the words, so with both empty the first notice is about the
    // reader. A letter that isn't sent leaves the window in writing mode.
    EXPECT_FALSE(letters.Send("", ""));
    EXPECT_EQ(Notice(), "to whom?");
    EXPECT_FALSE(letters.Send("Mei", ""));
    EXPECT_EQ(Notice(), "say something");
    EXPECT_EQ(Mode(), Letter::Writing);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_TRUE(letters.Send("Mei", std::string(97, 'x')));
    const auto sent = game.server.Heard();
    ASSERT_EQ(sent.size(), 1);
    const stPacket packet{sent[0].packet()};
    PacketReader in{packet};
    EXPECT_EQ(in.length(), 120);
    EXPECT_EQ(in.skip(4).name(), "Mei");
    // The text is read from a field of 98 bytes, one more than the 97 letters sent.
    EXPECT_EQ(in.text(98), std::string(97, 'x'));
    EXPECT_EQ(Mode(), Letter::Lists);
}

TEST_F(LettersTest, AcquaintancesAreForgottenByAWordInTheChat) {
    Opens();
    letters.Forget("Mei");
    // The name is gone at once, without an answer from the server, which is told through an
    // ordinary chat line.
    EXPECT_THAT(letters.buddies(), IsEmpty());
    const std::string said = "/buddy del Mei";
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{100, 0}.chars(said, said.size())));
}

TEST_F(LettersTest, WhoAsksToBeABuddyGetsAnAnswer) {
    const auto ask = PacketWriter{192, 6}.u32(7).name("Li");
    game.server.Says(ask);
    game.server.Says(PacketWriter{192, 6}.u32(8).name("Mei"));
    // One question is shown at a time: while 7 waits for the player, 8 is turned down at once with
    // 0. The later yes goes to 7, not to the last one who asked.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{192, 7}.u32(8).u8(0)));
    game.screen.Answer(WindowId::BuddyAgree, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{192, 7}.u32(7).u8(1)));
}

} // namespace
