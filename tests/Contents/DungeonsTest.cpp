/*
 * Plays the dungeon windows from the list of rooms to the reward cards against a test server:
 * Says() delivers a packet, and Heard() hands over what the player has sent since the last call.
 * Packets 225/106, 107 and 115 build the list, 109 or 112 puts the hero into a room, 100 fills its
 * places, 118 begins the run and 123 deals the cards. The tests compare the sent packets exactly,
 * so a bare Heard() drops those that don't matter to the next check. DungeonRunTest starts with a
 * run that has already begun.
 */
#include "Dungeons/CInstDungeonUI.h"
#include "Dungeons/CInstDungeonUIAuto.h"
#include "Dungeons/CInstDungeonUIReward.h"
#include "Dungeons/CInstDungeonUIRoom.h"
#include "Dungeons/CPartyUI.h"
#include "Interface/Dialogs/CHPBar.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/Tables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int List = CInstDungeonUI::Id, Choice = CInstDungeonUIAuto::Id, Waiting = CInstDungeonUIRoom::Id,
              Cards = CInstDungeonUIReward::Id;
constexpr int Cave = 3, Mine = 4, Weekend = 5, Event = 7, Rally = 8; // numbers of dungeons

// One line of the dungeon table. A dungeon has a row for each difficulty, and days holds seven
// characters, one for each day of the week, with 1 where the dungeon is open.
struct Row {
    int dungeon, difficulty, from, to, most, event;
    const char* days;
};

// Writes the header with the number of rows and then 69 bytes a row: six 32-bit numbers, 7 bytes
// of days and two fields of 19 bytes. Fields have no separators, so a wrong width would shift
// everything behind it.
ByteWriter TableOf(std::initializer_list<Row> rows) {
    auto file = TableHeader(static_cast<int>(rows.size()));
    // Takes the text by value because resize() changes it: a short text is filled up with zero
    // bytes and a long one is cut, so the field has exactly its width.
    const auto text = [&file](std::string field, std::size_t width) {
        field.resize(width);
        file.bytes(std::as_bytes(std::span{field}));
    };
    for (const auto& [dungeon, difficulty, from, to, most, event, days] : rows) {
        for (const int value : {dungeon, difficulty, from, to, most, event}) file.i32(value);
        text(days, 7);
        text("", 19);
        text("", 19);
    }
    return file;
}

struct DungeonsTest : testing::Test {
    TestGame game{
        {{522, std::vector<std::string>(57, "text %d %d")}, {523, std::vector<std::string>(40, "Cave")}}};
    // A member only so that its initializer runs at the right moment: members are built in the
    // order of their declaration, so the table is written after game exists and before dungeons is
    // built. Keep it between the two.
    const bool written = [this] {
        game.files.Write("data\\ext\\sdata\\id_define.dat", TableOf({{Cave, 1, 0, 0, 4, 0, "1111111"},
                                                                     {Cave, 2, 2, 9, 4, 0, "1111111"},
                                                                     {Mine, 1, 0, 0, 4, 0, "1111111"},
                                                                     {Weekend, 1, 0, 0, 4, 0, "1000001"},
                                                                     {Event, 1, 0, 0, 1, 1, "1111111"},
                                                                     {Rally, 1, 0, 0, 4, 2, "1111111"}}));
        return true;
    }();
    MainBar mainBar{game.tools};
    HunterClub club{game.tools};
    Dungeons dungeons{game.tools, club};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.world.hero().identity.plain_name = "Mei";
        game.Start();
        enter_world(game.places.enter);
        // Drops whatever was sent while entering the world, so that each test begins with nothing
        // heard.
        game.server.Heard();
    }

    void PressMainBar() {
        const auto button = game.ui.table.at(457);
        button->onClick(*button);
    }
    void Click(int window, const char* button) { game.screen.Click(window, button); }
    void Type(int box, std::string_view text) { game.ui.edits[box].SetText(text); }
    void Open(std::initializer_list<int> open) {
        PacketWriter header{225, 106};
        for (const int dungeon : open) header.u8(dungeon);
        game.server.Says(header.upTo(26));
    }
    // Appends one room to the given packet and returns the same packet, so calls can be nested. It
    // changes its argument: a second Add() to the same packet adds a row behind the first.
    static PacketWriter& Add(PacketWriter& rooms, std::uint32_t number, int members, bool secret = false) {
        return rooms.u32(number).u8(Cave).u8(1).u8(members).u8(secret).chars("Come", 24).name("Li");
    }
    // The order matters: the open dungeons, then the rooms, then 225/115, which makes the new list
    // visible.
    void ListRooms(const PacketWriter& rooms) {
        Open({Cave, Mine, Weekend});
        game.server.Says(rooms);
        game.server.Says({225, 115});
    }
    // Puts a player into a place of the room. The third byte is 0 for the leader and 1 for the
    // others, hence the negation.
    void Comes(int slot, const char* name, bool leads) {
        game.server.Says(
            PacketWriter{225, 100}.u8(slot).u8(0).u8(!leads).name(name).u16(0).u8(1).u8(0).u8(0).u8(1).u8(2));
    }
    // Each name is followed by a space, also the last one, so two members read "Mei Li ".
    std::string Names() const {
        std::string names;
        for (const auto& member : dungeons.members().all()) names += member.name + " ";
        return names;
    }
};

// The new list comes when the player already clicks on the old one.
TEST_F(DungeonsTest, NobodyJoinsARoomThatHasJustMovedUp) {
    PressMainBar();
    PacketWriter both{225, 107}, second{225, 107};
    Add(Add(both, 101, 1), 102, 1);
    Add(second, 102, 1);
    ListRooms(both);
    Click(List, "reflash");
    game.screen.Read();
    game.server.Heard();
    // Room 101 is gone and 102 moves from the second row to the first. A click that was meant for
    // 101 would now join 102, so it must send nothing until the player has had time to read.
    ListRooms(second);
    Click(List, "RoomBtn0");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.screen.Read();
    // second already holds room 102, so 103 comes below it. The first row stays the same, and the
    // click counts at once, without another Read().
    ListRooms(Add(second, 103, 1)); // nothing has moved
    game.server.Heard();
    Click(List, "RoomBtn0");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 111}.u32(102)));
}

TEST_F(DungeonsTest, TheLeadersRoad) {
    PressMainBar();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 105}));
    ListRooms({225, 107});
    ASSERT_TRUE(windows.IsShown(List));
    Click(List, "create");
    ASSERT_TRUE(windows.IsShown(Choice));
    EXPECT_FALSE(windows.IsShown(List));
    Click(Choice, "create");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the message for other players is missing";
    Type(59, "Two more");
    Click(Choice, "RoomBtn1");
    Click(Choice, "diff2");
    Click(Choice, "open");
    Click(Choice, "create");
    // RoomBtn1 is the second open dungeon, Mine, and diff2 gives the 2 behind it. The refused
    // attempt without a message must leave nothing behind, so there is exactly one packet.
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{225, 108}.u8(Mine).u8(2).u8(1).u8(0).chars("Two more", 24)));
    game.server.Says(PacketWriter{225, 109}.u32(101).u16(300));
    Comes(0, "Mei", true);
    Comes(1, "Li", false);
    ASSERT_TRUE(windows.IsShown(Waiting));
    EXPECT_FALSE(windows.IsShown(Choice));
    EXPECT_EQ(Names(), "Mei Li ");
    EXPECT_EQ(game.ui.edits[59].text(), "Two more");

    Type(60, "Wu");
    Click(Waiting, "invite");
    Click(Waiting, "AD");
    Click(Waiting, "AD");
    Click(Waiting, "Secret");
    // Four clicks give three packets: the second call for players comes too soon after the first
    // and is swallowed.
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{225, 20}.name("Wu"), PacketWriter{225, 120}.chars("Two more", 24),
                            PacketWriter{225, 122}.u8(0)));
    // The pause between two calls must be over after 31 seconds, counted by the frames of the
    // game.
    for (int second = 0; second < 31; ++second) game.Frame(1000);
    EXPECT_TRUE(dungeons.mayCall());

    // Closing the window doesn't leave the room.
    Click(Waiting, "close2");
    // While the hero is in a room, the main bar brings back the waiting window and not the list.
    // Pressing it once more has to leave the chat on the group's channel.
    PressMainBar();
    EXPECT_TRUE(windows.IsShown(Waiting));
    PressMainBar();
    EXPECT_EQ(game.chat.channel(), Channel::Group);
    game.server.Heard();
    Click(Waiting, "Start");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 113}));
}

TEST_F(DungeonsTest, AMembersRoad) {
    PacketWriter rooms{225, 107};
    // The table lets four players into Cave, so room 7 is full with its four. Room 8 has places
    // but is secret, which leaves room 9 as the only one to join.
    ListRooms(Add(Add(Add(rooms, 7, 4), 8, 1, true), 9, 2));
    Click(List, "RoomBtn0"); // this room is full
    Click(List, "RoomBtn1"); // this room is secret
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    Click(List, "RoomBtn2");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 111}.u32(9)));
    const auto joined = PacketWriter{225, 112}.u32(9).u8(Cave).u8(1).u8(2).u8(0).u16(60).chars("Come", 24);
    game.server.Says(joined);
    Comes(0, "Li", true);
    Comes(1, "Mei", false);
    ASSERT_TRUE(windows.IsShown(Waiting));
    // Packet 225/112 spoke of two members, and the hero makes three. The number doesn't come from
    // the places, of which only two have been filled here.
    EXPECT_EQ(dungeons.room().members, 3);
    for (const char* button : {"AD", "invite", "Start"}) Click(Waiting, button);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "only the leader may";
    game.server.Says(PacketWriter{225, 126}.chars("Hurry", 24).u8(2).u8(1));
    EXPECT_EQ(dungeons.room().message, "Hurry");

    // The server can hand over the lead at any time. The new leader moves to the front of the
    // names, and the buttons that sent nothing before now work.
    game.server.Says(PacketWriter{225, 41}.u8(1));
    EXPECT_TRUE(dungeons.leads());
    EXPECT_EQ(Names(), "Mei Li ");
    Click(Waiting, "Start");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 113}));
    game.server.Says(PacketWriter{225, 41}.u8(0));
    EXPECT_FALSE(dungeons.leads()) << "and not for ever";

    // The room was joined with 60 seconds to wait, so 62 seconds go past the end. That closes the
    // window but doesn't take the hero out of the room; only a packet such as 225/31 does.
    for (int second = 0; second < 62; ++second) game.Frame(1000);
    EXPECT_FALSE(windows.IsShown(Waiting));
    PressMainBar();
    EXPECT_TRUE(windows.IsShown(Waiting)) << "the room is still there";
    game.server.Says({225, 31});
    EXPECT_FALSE(windows.IsShown(Waiting));
    EXPECT_EQ(Names(), "");
    PressMainBar();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 105}));
}

TEST_F(DungeonsTest, AnInvitedPlayerSeesOnlyThePlayersInTheRoom) {
    // Wu arrives before the hero is in any room and takes place 5, which neither Li nor Mei uses
    // later. Nobody would overwrite him, so he would show up in Names() if he were kept.
    Comes(5, "Wu", true); // a member of the hero's club
    game.server.Says(PacketWriter{225, 23}.name("Li"));
    game.screen.Answer(WindowId::RaidPartyAgree, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 24}.name("Li")));
    game.server.Says(PacketWriter{225, 112}.u32(9).u8(Cave).u8(1).u8(1).u8(1).u16(60).chars("Come", 24));
    Comes(0, "Li", true);
    Comes(1, "Mei", false);
    EXPECT_EQ(Names(), "Li Mei ");
}

TEST_F(DungeonsTest, ANewListIsShownWhenItIsComplete) {
    PacketWriter rooms{225, 107}, others{225, 107};
    ListRooms(Add(rooms, 7, 1));
    game.Frame(20'000);
    Click(List, "reflash");
    // The second click in a row sends nothing: one request for a new list is enough.
    Click(List, "reflash");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 119}));
    game.server.Says(PacketWriter{225, 121}.u32(7).u8(Cave).u8(1).chars("Come", 24).name("Li"));
    Open({Cave});
    // The packet with room 8 has arrived, but 225/115 hasn't. Until then the window shows room 7,
    // and the click has to join what is shown.
    game.server.Says(Add(others, 8, 1));
    Click(List, "RoomBtn0");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 111}.u32(7)))
        << "the room that the player sees";
    game.server.Says({225, 115});
    EXPECT_EQ(dungeons.list.rooms().front().number, 8);
    EXPECT_EQ(dungeons.list.calls().size(), 1) << "the messages stay";

    Click(List, "close1");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 114}));
    // A message counts only while the list is open. Refreshing the open list kept the earlier
    // message; opening it anew, as below, begins without any.
    game.server.Says(PacketWriter{225, 121}.u32(7).u8(Cave).u8(1).chars("Come", 24).name("Li"));
    EXPECT_EQ(dungeons.list.calls().size(), 1) << "the list is closed";
    Open({Cave});
    game.server.Says({225, 115});
    EXPECT_EQ(dungeons.list.calls().size(), 0) << "old messages are gone";
}

TEST_F(DungeonsTest, ADungeonHasItsDays) {
    Open({Cave, Weekend});
    // No weekday is given, so the table has to work it out from the date. Cave counts once
    // although it has two rows, and Mine, Event and Rally don't count because Open() left them
    // out. The next day, a Saturday, adds Weekend.
    LocalTime day{.year = 2024, .month = 1, .day = 5, .hour = 0, .minute = 0, .second = 0, .millisecond = 0};
    EXPECT_EQ(dungeons.table.Today(day).size(), 1) << "a Friday";
    ++day.day;
    EXPECT_EQ(dungeons.table.Today(day).size(), 2);
}

// A run, its reward cards, and a second run.
struct DungeonRunTest : DungeonsTest {
    // A reference, so it follows the run through all its steps. The base class has built dungeons
    // before this is bound.
    const RewardCards& cards = dungeons.run.cards();

    void SetUp() override {
        DungeonsTest::SetUp();
        Go();
    }
    // The whole way into a run: a room of the hero's own, the hero as its leader, then the start.
    // Packet 225/118 has a count and then a number and a name for each entry; 71 is the Wolf whose
    // health is reported later.
    void Go() {
        Open({Cave});
        game.server.Says(PacketWriter{225, 109}.u32(5).u16(300));
        Comes(0, "Mei", true);
        game.server.Says(PacketWriter{225, 118}.u32(2).u32(70).name("Ape").u32(71).name("Wolf"));
        game.server.Heard();
    }
    // The three item numbers come first and their names after them, so two loops are needed. The
    // ticket is named by its serial, which a ticket in the bag has to match.
    void Deal(int sources) {
        PacketWriter packet{225, 123};
        for (const std::uint32_t item : {1, 2, 3}) packet.u32(item);
        for (const char* name : {"Sword", "Pill", "Jade"}) packet.chars(name, 24);
        game.server.Says(packet.chars("Ticket", 24).u32(Ticket).u16(0).u8(1).u8(sources));
    }
    void Answer(int order, std::uint32_t item) {
        game.server.Says(PacketWriter{225, 125}.u32(item).chars("Prize", 24).u8(order));
    }
    // Plays frames until the cards reach the step and tells whether they did. The limit of 5000
    // frames turns a run that hangs into a failed test; when the step is already reached, no frame
    // is played.
    bool PlayTo(RewardCards::Step step) {
        for (int frame = 0; frame < 5000 && cards.step() != step; ++frame) game.Frame();
        return cards.step() == step;
    }
    // order tells which draw it is, not which card: Select2 and Select1 both send 1 when they are
    // the first choice. A ticket sends 2, and the card that turns by itself sends 0.
    static PacketWriter Draws(int order) { return PacketWriter{225, 124}.u8(order); }
    static constexpr std::uint32_t Ticket = 45186;
};

TEST_F(DungeonRunTest, ThePlayerSeesEverybodysHealth) {
    EXPECT_FALSE(windows.IsShown(Waiting));
    EXPECT_TRUE(windows.IsShown(CPartyUI::Id));
    game.screen.Frame();
    EXPECT_FALSE(game.screen.Click(windows.GetWindow(CPartyUI::Id)->area().origin() + Point{60, 20}))
        << "the world gets the click";
    // The second byte goes out as 255 and has to come back as -1, so health is read with its sign
    // and -1 stays different from 0.
    game.server.Says(PacketWriter{225, 103}.u8(80).u8(-1).u8(0).u8(100));
    EXPECT_THAT(dungeons.run.health(), ElementsAre(80, -1, 0, 100));
    game.server.Says(PacketWriter{227, 3}.u32(71).u32(60).u8(40));
    EXPECT_TRUE(windows.IsShown(CHPBar::Id));
    PressMainBar();
    EXPECT_EQ(game.chat.channel(), Channel::Group);

    game.server.Says({225, 31});
    EXPECT_EQ(windows.GetWindow(CHPBar::Id), nullptr);
    // Even an explicit request to show the window must fail now, since the run has ended and there
    // are no members to draw.
    windows.ShowWindow(1, CPartyUI::Id);
    EXPECT_FALSE(windows.IsShown(CPartyUI::Id)) << "nobody is in a dungeon";
    PressMainBar();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 105})) << "for the next run";
    Go();
    EXPECT_TRUE(windows.IsShown(CPartyUI::Id));
}

TEST_F(DungeonRunTest, ThePlayerDrawsACardAndGetsAnother) {
    Deal(1);
    ASSERT_TRUE(windows.IsShown(Cards));
    Click(Cards, "Select1");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the cards are still face up";
    ASSERT_TRUE(PlayTo(RewardCards::Step::Picking));
    Click(Cards, "Select2");
    // The server hasn't answered the first choice yet, and a second one mustn't be sent meanwhile.
    Click(Cards, "Select3");
    EXPECT_THAT(game.server.Heard(), ElementsAre(Draws(1)));
    Click(Cards, "Exit");
    EXPECT_TRUE(windows.IsShown(Cards)) << "not without the prize";
    Answer(1, 9);
    EXPECT_EQ(cards.cards()[1].reward.item, 9);
    EXPECT_FALSE(cards.cards()[2].faceUp);
    Click(Cards, "Select3");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "one is enough";
    ASSERT_TRUE(PlayTo(RewardCards::Step::Ending));
    for (int second = 0; second < 3; ++second) game.Frame(1000);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Draws(0))) << "the last one turns by itself";
    Answer(0, 8);
    EXPECT_EQ(cards.cards()[3].reward.item, 8);
    EXPECT_TRUE(PlayTo(RewardCards::Step::Over));
    EXPECT_FALSE(windows.IsShown(Cards));
}

TEST_F(DungeonRunTest, ATicketIsASecondCard) {
    equip_data ticket;
    ticket.id = 4;
    // The same serial as in Deal(), and just one piece: with 0 sources this ticket is what pays
    // for the second card.
    ticket.serial = Ticket;
    ticket.amount = 1;
    ASSERT_TRUE(game.world.items.Add(ItemContainer::Inventory, ticket));
    Deal(0);
    ASSERT_TRUE(PlayTo(RewardCards::Step::Picking));
    Click(Cards, "Select1");
    Answer(1, 9);
    const Point card = game.ui.pointer.at;
    game.screen.Handle(MouseButtonEvent{MouseButton::Left, true, true, card, {}});
    game.screen.Release(card);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Draws(1))) << "a double click doesn't spend it";
    Click(Cards, "Select1");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "nor does another click on the open card";
    Click(Cards, "Select3");
    EXPECT_THAT(game.server.Heard(), ElementsAre(Draws(2)));
    Answer(2, 7);
    EXPECT_EQ(cards.cards()[2].reward.item, 7);
    // The ticket's prize has arrived, so the window may close; in the test above Exit was refused
    // while an answer was still missing.
    Click(Cards, "Exit");
    EXPECT_FALSE(windows.IsShown(Cards));
}

TEST_F(DungeonRunTest, ASilentServerHoldsNobody) {
    for (const bool picks : {true, false}) {
        Deal(3);
        // Dealing twice in a row must not disturb the steps or send a second draw.
        Deal(3); // the main bar also works after the second run
        ASSERT_TRUE(PlayTo(RewardCards::Step::Picking));
        if (picks) Click(Cards, "Select1");
        EXPECT_TRUE(PlayTo(RewardCards::Step::Over));
        EXPECT_THAT(game.server.Heard(), ElementsAre(Draws(1)))
            << "a random card when the player doesn't choose";
        EXPECT_FALSE(windows.IsShown(Cards));
        // The answer comes after the cards have given up waiting and must not wake them again.
        Answer(1, 9);
        EXPECT_EQ(cards.step(), RewardCards::Step::Over);
    }
    Deal(0);
    reset_game_state(game.places.reset);
    EXPECT_FALSE(windows.IsShown(Cards));
}

TEST_F(DungeonsTest, AnEventsRoomIsForOnePlayer) {
    // Cave has 0 in the event column, so this packet opens no room for it. Event has 1 and a limit
    // of one player: its room opens with the hero alone, without any 225/100.
    game.server.Says(PacketWriter{225, 130}.u8(Cave).u8(1));
    EXPECT_FALSE(windows.IsShown(Waiting));
    game.world.own.fame_rank = 4;
    game.server.Says(PacketWriter{225, 130}.u8(Event).u8(1));
    ASSERT_TRUE(windows.IsShown(Waiting));
    EXPECT_EQ(Names(), "Mei ");
    EXPECT_EQ(dungeons.secondsToWait(), 180);
    Click(Waiting, "Secret");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "an event's room stays secret";
    Click(Waiting, "Start");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 113}));
    game.server.Says(PacketWriter{225, 118}.u32(0));
    game.server.Says(PacketWriter{225, 123}.u32(1).u32(2).u32(3).upTo(122));
    EXPECT_TRUE(dungeons.run.offer().fromEvent);
}

TEST_F(DungeonsTest, OtherEventsUseTheRoomThatThePlayerIsIn) {
    Open({Cave});
    game.server.Says(PacketWriter{225, 112}.u32(5).u8(Cave).u8(1).u8(1).u8(0).u16(300).chars("Come", 24));
    Comes(1, "Li", true);
    // Rally has 2 in the event column: room 5 stays and no new one is made. Li, who led it, is
    // dropped, the hero leads, and the wait becomes 180 seconds instead of the 300 from the
    // packet.
    game.server.Says(PacketWriter{225, 130}.u8(Rally).u8(1));
    EXPECT_EQ(dungeons.room().number, 5u);
    EXPECT_EQ(Names(), "Mei ");
    EXPECT_TRUE(dungeons.leads());
    EXPECT_EQ(dungeons.secondsToWait(), 180);
}

TEST_F(DungeonsTest, EachWayOutLeadsToTheNextList) {
    // Three different packets end the stay. Each round enters a room again, so anything that one
    // way out left behind would spoil the next round.
    for (const int way : {31, 53, 80}) {
        Open({Cave});
        game.server.Says(PacketWriter{225, 109}.u32(5).u16(300));
        ASSERT_TRUE(windows.IsShown(Waiting));
        game.server.Heard();
        Click(Waiting, "Out");
        game.screen.Press(Key::Enter);
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 30}));
        EXPECT_TRUE(windows.IsShown(Waiting)) << "the server hasn't answered yet";
        game.server.Says({225, way});
        EXPECT_FALSE(windows.IsShown(Waiting));
        PressMainBar();
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 105}));
    }
}

} // namespace
