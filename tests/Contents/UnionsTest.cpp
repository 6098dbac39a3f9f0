/*
 * Runs the leader vote, the training halls and the union events side by side in one TestGame,
 * since they share its server, windows and message texts. Tests start a visit with Talk or with a
 * server packet, click through the window's pages and compare the packets the client sends. Much
 * of the checking concerns timing: answers that come twice, late or unasked, and clicks made while
 * an answer is still awaited. Heard and TakeNotice empty what they return, so a test reads them
 * once to drop what it doesn't check.
 */
#include "Play/Chat/Chat.h"
#include "Play/NpcServices.h"
#include "TestScreen/TestGame.h"
#include "Unions/LeaderVote.h"
#include "Unions/Training.h"
#include "Unions/UnionEvents.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct UnionsTest : testing::Test {
    // The position of a text within its group matters, and empty strings keep the places: "Write"
    // has to be entry 4 of group 329 to be found there.
    TestGame game{{{328, {"Join?"}},
                   {329, {"", "", "", "", "Write", "Not theirs", "Not ours", "of %s", "in %s"}},
                   {330, {"", "Not theirs", "Not ours"}},
                   {332, {"Bad time", "Planned"}},
                   {333, {"10", "20", "30", "40", "50", "60", "none", "few", "some", "many"}},
                   {334, {"", "", "", "", "Bad money"}},
                   {343, {"Set", "", "Rented", "Taken", "Choose"}},
                   {354, {"500", "1000", "2000"}},
                   {358, {"Union"}}}};
    LeaderVote vote{game.tools};
    Training training{game.tools};
    UnionEvents events{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        // The pledge packets carry this serial, so the number 77 returns in their expected
        // contents.
        game.world.hero().identity.serial = 77;
    }
    int Page(int id) const { return windows.GetWindow(id)->mode(); }
    int VotePage() const { return Page(WindowId::TheLeaderCandidate); }
    void Click(int id, int button) { game.screen.Click(id, "Game" + std::to_string(button)); }
    void Talk(NpcService service, int argument = 0, std::uint32_t type = 0) {
        game.tools.services.Serve(service, {.type = type, .argument = argument});
    }
    // Sends the candidates numbered from first to count and then packet 5, which completes the
    // list. Lists(4, 0, 2) therefore leaves out number 1. The argument whose chooses between
    // packets 2 and 4 for the candidates and is repeated in the last packet.
    void Lists(int count, int whose = 0, int first = 1) {
        for (int i = first; i <= count; ++i)
            game.server.Says(PacketWriter{76, 2 + 2 * whose}
                                 .u8(i)
                                 .chars("Guild" + std::to_string(i), 16)
                                 .u16(0)
                                 .u8(0)
                                 .name("Name" + std::to_string(i))
                                 .u16(100 + i)
                                 .upTo(48));
        game.server.Says(PacketWriter{76, 5}.u8(whose));
    }
};

TEST_F(UnionsTest, OnlyItsMembersVoteForItsLeader) {
    Talk(NpcService::UnionVote, 1);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_EQ(game.TakeNotice(), "Not ours");
    // The hero's side is held in identity.agi. With 1 the desk of side 0 refuses the hero and the
    // desk of side 1 sends the request, the reverse of what happened before.
    game.world.hero().identity.agi = 1;
    Talk(NpcService::UnionVote, 0);
    EXPECT_EQ(game.TakeNotice(), "Not theirs");
    Talk(NpcService::UnionVote, 1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, 3}));
}

TEST_F(UnionsTest, TheVoteGoesToTheChosenRowOfThisList) {
    // Goes through one whole vote and returns the packets sent by the final click alone, because
    // the earlier ones are dropped after the list has arrived. Row 0 means that no row is clicked.
    const auto votes = [this](int candidates, int row) {
        Talk(NpcService::UnionVote, 0);
        Lists(candidates);
        game.server.Heard();
        EXPECT_EQ(VotePage(), LeaderVote::Voting);
        game.screen.Frame();
        // Rows are 20 pixels high and count from 0, so row 2 is clicked at y = 135 and belongs to
        // the third candidate, whose number is 3.
        if (row > 0) game.screen.Click({100, 95 + 20 * row});
        Click(WindowId::TheLeaderCandidate, 60);
        EXPECT_EQ(VotePage(), 0);
        return game.server.Heard();
    };
    EXPECT_THAT(votes(3, 2), ElementsAre(PacketWriter{76, 12}.u32(3)));
    // Without a click the first candidate counts as chosen, so the vote goes to number 1.
    EXPECT_THAT(votes(2, 0), ElementsAre(PacketWriter{76, 12}.u32(1))) << "nobody chosen";
    EXPECT_THAT(votes(0, 0), IsEmpty()) << "nobody stands";
    EXPECT_THAT(votes(300, 0), ElementsAre(PacketWriter{76, 12}.u32(1)));
    EXPECT_EQ(vote.candidates().size(), LeaderVote::Most);
}

// The player has double-clicked the person who takes the votes, so two lists arrive.
TEST_F(UnionsTest, ASecondListDoesntTakeTheVoteAway) {
    for (int click = 0; click < 2; ++click) Talk(NpcService::UnionVote, 0);
    Lists(3);
    game.screen.Frame();
    // Chooses candidate 3. The second list must keep this choice, or the vote below would fall
    // back to number 1.
    game.screen.Click({100, 135});
    Lists(3);
    EXPECT_EQ(VotePage(), LeaderVote::Voting);
    // Two requests have been answered by two lists, so this ending belongs to none. If it were
    // accepted, it would replace the three candidates with an empty list.
    game.server.Says(PacketWriter{76, 5}.u8(0));
    EXPECT_EQ(vote.candidates().size(), 3u) << "nobody has asked for another list";
    game.server.Heard();
    Click(WindowId::TheLeaderCandidate, 60);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, 12}.u32(3)));
}

TEST_F(UnionsTest, AVoteStaysWithItsCandidate) {
    for (int click = 0; click < 2; ++click) Talk(NpcService::UnionVote, 0);
    Lists(4);
    game.screen.Frame();
    game.screen.Click({100, 135});
    // Candidate 3 moves from row 2 to row 1. A choice remembered by its row would now give the
    // vote to candidate 4.
    Lists(4, 0, 2); // the first one has withdrawn
    game.server.Heard();
    Click(WindowId::TheLeaderCandidate, 60);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, 12}.u32(3)));
}

TEST_F(UnionsTest, NobodyElseGetsAVoteForAWithdrawnCandidate) {
    for (int click = 0; click < 2; ++click) Talk(NpcService::UnionVote, 0);
    Lists(4); // the first one counts as chosen
    // Candidate 1 was chosen by default and is missing here. The choice must not slide to
    // candidate 2, who now stands in the first row, so the click sends nothing and the page stays
    // open.
    Lists(4, 0, 2);
    game.server.Heard();
    Click(WindowId::TheLeaderCandidate, 60);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_EQ(VotePage(), LeaderVote::Voting) << "the player can choose another one";
}

TEST_F(UnionsTest, AGuildLeadsToItsCandidatesPledge) {
    Talk(NpcService::UnionCandidates);
    Lists(2);
    EXPECT_EQ(VotePage(), LeaderVote::Candidates);
    game.server.Heard();
    game.screen.Frame();
    // This point lies in row 1, so the pledge of candidate 2 is requested.
    game.screen.Click({118, 115});
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, 6}.u32(2).u8(0)));
    const std::string text(80, 'a');
    game.server.Says({76, 8});
    // A pledge arrives between packets 8 and 10 in pieces of 80. Six pieces fill the 480
    // characters that are kept, and the seventh is dropped.
    for (int piece = 0; piece < 7; ++piece) game.server.Says(PacketWriter{76, 9}.chars(text, 80));
    game.server.Says({76, 10});
    EXPECT_EQ(VotePage(), LeaderVote::Reading);
    EXPECT_EQ(vote.pledge(), std::string(480, 'a')) << "the seventh piece is too much";
    EXPECT_EQ(vote.read().name, "Name2");
    // A limit of 15 lines leaves 14 line breaks, so the words after the 400 breaks are cut off.
    EXPECT_EQ(InLines(std::string(400, '\n') + "above everything else", 28, 15), std::string(14, '\n'));
    Click(WindowId::TheLeaderCandidate, 62);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, 1}));
}

TEST_F(UnionsTest, APledgeGoesOutInPieces) {
    Talk(NpcService::UnionPledge);
    game.server.Says(PacketWriter{76, 22}.u8(1));
    // Drops the request, so that the check at the end sees the pledge's packets alone.
    game.server.Heard();
    // The box is still empty: the click gives a notice and leaves the page open for writing.
    Click(WindowId::TheLeaderCandidate, 61);
    EXPECT_EQ(game.TakeNotice(), "Write");
    EXPECT_EQ(VotePage(), LeaderVote::Writing);
    // The 160 characters fill two pieces exactly, and an empty third one still goes out before
    // packet 10.
    game.ui.edits[24].SetText(std::string(80, 'b') + std::string(80, 'c'));
    Click(WindowId::TheLeaderCandidate, 61);
    const auto piece = [](const std::string& text) { return PacketWriter{76, 9}.u32(77).chars(text, 80); };
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{76, 8}.u32(77), piece(std::string(80, 'b')),
                            piece(std::string(80, 'c')), piece(""), PacketWriter{76, 10}.u32(77)));
    EXPECT_EQ(VotePage(), 0);
}

TEST_F(UnionsTest, EachHallHasItsRooms) {
    constexpr int field = WindowId::TrainingField;
    // Each row describes a visit: the door passed to the service, the number of rooms, the button
    // of the room to rent, that room's number, and the button of another room. The number of rooms
    // is also the number of the hall's page, and the page after it shows a single room. A button's
    // place on the wire is its number less 148: button 153 sends 5, which is room 6 for the
    // player.
    const struct {
        std::uint32_t door;
        int rooms, button, room, next;
    } halls[] = {{762, 3, 149, 2, 150}, {938, 5, 153, 6, 154}, {2071, 7, 159, 12, 158}};
    for (const auto& [door, rooms, button, room, next] : halls) {
        Talk(NpcService::UnionTraining, 1, door);
        EXPECT_EQ(Page(field), Training::Front);
        Click(field, 99);
        game.server.Says(PacketWriter{76, 85}.u8(0).u8(1));
        EXPECT_EQ(Page(field), rooms);
        // No room has been chosen yet, so renting gives a notice and sends nothing.
        Click(field, 146);
        EXPECT_EQ(game.TakeNotice(), "Choose");
        Click(field, button);
        game.server.Says(PacketWriter{76, 87}.u8(0).u8(3).u16(4).u32(5000).u8(room - 1));
        EXPECT_EQ(Page(field), rooms + 1);
        EXPECT_EQ(training.room().number, room);
        // Asks about a second room, but its answer never comes, so the first room and its fee stay
        // on the page.
        Click(field, next);
        // Clicks to rent at once and again 8 seconds later. Only one packet 88 may go out, and it
        // has to name the room on the page, not the one asked about last.
        for (const Milliseconds later : {0, 8000}) {
            game.Frame(later);
            Click(field, 146);
        }
        EXPECT_THAT(game.server.Heard(),
                    ElementsAre(PacketWriter{76, 84}.u8(0), PacketWriter{76, 86}.u8(room - 1),
                                PacketWriter{76, 86}.u8(next - 148), PacketWriter{76, 88}.u8(room - 1)))
            << "the player still sees the first room's fee";
        game.server.Says({76, 89});
        EXPECT_EQ(Page(field), 0);
        EXPECT_EQ(game.TakeNotice(), "Rented");
    }
    // The same answer opened the hall's page in the loop. Now that the visit is over, it must not
    // open the window again.
    game.server.Says(PacketWriter{76, 85}.u8(0).u8(1));
    EXPECT_EQ(Page(field), 0) << "the hero has left the hall";
}

TEST_F(UnionsTest, AnEventNeedsAPossibleTime) {
    constexpr int board = WindowId::TheLeaderEvent;
    using Typed = std::array<std::string, 7>;
    const auto submits = [this](const Typed& typed) {
        // A schedule that has been sent blocks the next one until the server answers. Packet 35 is
        // such an answer, so each attempt starts with a free way.
        game.server.Says({76, 35});
        events.SubmitUnionEventSchedule(typed);
        return !game.server.Heard().empty();
    };
    // The boxes begin with month, day, hour and minute. These are the highest values allowed, and
    // the later date may lie in the next year.
    EXPECT_TRUE(submits({"12", "31", "23", "59", "1", "1", "0"}));
    // Refused in turn: month 13, month 0, 31 April, 29 February without a leap year, hour 24,
    // minute 60, an empty box and a letter.
    for (const Typed& typed : {Typed{"13", "1", "1", "1", "1", "1", "1"},
                               {"0", "1", "1", "1", "1", "1", "1"},
                               {"4", "31", "1", "1", "5", "1", "1"},
                               {"2", "29", "1", "1", "3", "1", "1"},
                               {"1", "1", "24", "1", "1", "1", "1"},
                               {"1", "1", "1", "60", "1", "1", "1"},
                               {"1", "1", "1", "1", "1", "1", ""},
                               {"a", "1", "1", "1", "1", "1", "1"}})
        EXPECT_FALSE(submits(typed)) << testing::PrintToString(typed);
    EXPECT_EQ(game.TakeNotice(), "Bad time");
    // The server tells the year here. 2024 is a leap year, so the 29 February refused above
    // becomes possible.
    game.server.Says(PacketWriter{45, 116}.u16(2024));
    EXPECT_TRUE(submits({"2", "29", "1", "1", "3", "1", "1"}));

    game.server.Says(PacketWriter{76, 20}.u32(0).name("Mei").u8(0).u32(900).u16(0));
    EXPECT_EQ(Page(board), UnionEvents::Schedule);
    // The kind changes from 0 to 1, which is the first single byte of the expected packet. The
    // numbers 1 to 7 after it come from the seven boxes.
    Click(board, 77); // the other kind of event
    for (int box = 0; box < 7; ++box) game.ui.edits[26 + box].SetText(std::to_string(box + 1));
    Click(board, 69);
    EXPECT_THAT(
        game.server.Heard(),
        ElementsAre(PacketWriter{76, 50}.u32(0).u8(1).u8(1).u8(2).u8(3).u8(4).u8(5).u8(6).u8(7).u8(4)));
    // The answer must be matched with the kind that was sent, not with the one now selected, so
    // the test changes the selection in between.
    Click(board, 77); // back to the first kind before the answer arrives
    Click(board, 69);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "one at a time";
    game.server.Says({76, 34});
    EXPECT_EQ(Page(board), UnionEvents::Funds) << "for the kind of event that was sent";
    // Money is typed in units of 10,000: 12 goes out as 120,000 and 3 as 30,000. 429497 would need
    // 4,294,970,000, more than 32 bits hold.
    for (int box : {35, 36}) game.ui.edits[box].SetText("12");
    for (const char* amount : {"", "429497"}) { // the second amount would overflow in the packet
        game.ui.edits[37].SetText(amount);
        Click(board, 79);
        EXPECT_EQ(game.TakeNotice(), "Bad money") << amount;
    }
    game.ui.edits[37].SetText("3");
    Click(board, 79);
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{76, 33}.u32(0).u32(120'000).u32(120'000).u32(30'000)));
    game.server.Says({76, 36});
    EXPECT_EQ(Page(board), 0);
    EXPECT_EQ(events.plan.kind, 0) << "a new plan begins";
}

TEST_F(UnionsTest, TheNextHeroKnowsNothingOfThisOne) {
    game.server.Says(PacketWriter{76, 64}.chars("Wolves", 13).u16(7).u32(60).upTo(70));
    game.server.Says(PacketWriter{76, 41}.u8(0).chars("Tonight", 80));
    Lists(3);
    game.server.Says({76, 71});
    // Proves that there is something to forget before the reset, so that the null pointer
    // afterwards means something.
    EXPECT_NE(events.contest(), nullptr);
    reset_game_state(game.places.reset);
    EXPECT_EQ(Page(WindowId::TheLeaderEvent), 0);
    EXPECT_EQ(events.contest(), nullptr);
    EXPECT_EQ(events.content(), "");
    EXPECT_THAT(vote.candidates(), IsEmpty());
}

TEST_F(UnionsTest, SelectorsTurnRound) {
    constexpr int board = WindowId::TheLeaderEvent;
    game.server.Says({76, 71});
    // The selectors have no end stops: a step back from the first entry leads to the last.
    Click(board, 88); // from the first page back to the last
    Click(board, 95);
    Click(board, 84);
    EXPECT_THAT(
        game.server.Heard(),
        ElementsAre(
            PacketWriter{76, 73}.u8(0).u8(0).u32(1'000'000).u32(780'000).u32(760'000).u32(740'000).u32(
                780'000)));
    game.server.Says({76, 81});
    // The three abilities are stored as 5, 2, 7 and go out as 7, 5, 2. The amount sent is 1000,
    // which is entry 1 of message group 354.
    events.halls[0] = {{5, 2, 7}, 1};
    game.screen.Frame();
    Click(board, 145);
    const auto sent = game.server.Heard();
    // Stops the test here if nothing was sent, because the next line reads the first packet.
    ASSERT_EQ(sent.size(), 1u);
    const stPacket packet{sent[0].packet()};
    PacketReader in{packet};
    EXPECT_EQ(in.length(), 42u);
    in.skip(1);
    for (const int ability : {7, 5, 2}) EXPECT_EQ(in.u8(), ability);
    EXPECT_EQ(in.u32(), 1000u);
}

TEST_F(UnionsTest, TheDeskOfTheSecondUnionAsksWhetherTheHeroJoins) {
    // The test answers the Ask service itself and opens the question's window, so that the
    // question is already on the screen when the news arrives.
    const auto asks = game.services.Provide(NpcService::Ask, [this](const NpcCall& call) {
        EXPECT_EQ(call.argument, static_cast<int>(NpcQuestion::JoinUnion));
        windows.Ask(WindowId::Miscellaneous, {.lines = {"Join?"}});
    });
    game.world.hero().identity.agi = 1;
    Talk(NpcService::UnionSide, 0);
    EXPECT_EQ(game.TakeNotice(), "Not theirs");
    Talk(NpcService::UnionSide, 1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, 40}.u32(1), PacketWriter{76, 19}.u32(1),
                                                 PacketWriter{76, 91}.u32(1)));
    game.server.Says({76, 92});
    // More news than the board holds: the list has to stop at MostAnnounced.
    for (int i = 0; i < 30; ++i) game.server.Says(PacketWriter{76, 93}.u8(0).chars("News", 80));
    game.server.Says({76, 94});
    EXPECT_EQ(events.announced().size(), UnionEvents::MostAnnounced);
    EXPECT_EQ(Page(WindowId::TheLeaderEvent), UnionEvents::Announced);
    EXPECT_TRUE(windows.IsShown(WindowId::Miscellaneous)) << "the answer doesn't close the question";
}

TEST_F(UnionsTest, NoticesOfBlockedPeopleAreSilent) {
    game.chat.blocked = {"Li"};
    const auto says = [this](const char* name) {
        // The line break inside the text becomes a space in the notice, so "Come\n!" is shown as
        // "Come !".
        game.server.Says(PacketWriter{76, 60}.u32(500).u8(0).name(name).chars("Come\n!", 6));
        return game.TakeNotice();
    };
    EXPECT_EQ(says("Li"), "");
    EXPECT_EQ(says("Wu"), "Union $0:$MCome !");
    game.options.Refuse(RequestKind::Whispers, true); // the same option is for both
    EXPECT_EQ(says("Wu"), "");
}

} // namespace
