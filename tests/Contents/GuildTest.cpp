/*
 * Plays both the server and the player against a guild and its windows, then compares the packets
 * sent back, the texts in the edit boxes and the windows left open. The fixture seats the hero as
 * chief of guild 7 before a test begins. Heard empties its record as it returns it, so a bare call
 * drops what earlier steps have sent. A frame is drawn between a packet that changes a list and a
 * click on its rows.
 */
#include "Guild/Guild.h"
#include "Guild/MemberActions.h"
#include "Guild/OwnPages.h"
#include "TestScreen/TestGame.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::uint16_t Own = 7;
constexpr int Members = WindowId::GuildMainMemberListUI, Others = WindowId::GuildMainOtherGuildListUI,
              Summons = WindowId::GuildMainSummonMemberListUI, Base = WindowId::GuildMainBaseCostListUI,
              Feats = WindowId::GuildMainAchieveCostListUI, History = WindowId::GuildMainChronicleUI,
              Question = WindowId::GuildFrontWin;

struct GuildTest : testing::Test {
    // The outer number picks a table, and a text is found by its position in the list. Some work
    // together: "%s becomes %s" in 485 takes its second word from 236, where grade 3 gives the
    // third text, "officer".
    TestGame game{{{236, {"chief", "vice", "officer", "member", "away"}},
                   {475, {"leave", "make vice", "make officer", "ban", "hand over", "no vice", "no officer"}},
                   {479, {"%s"}},
                   {480, {"", "", "", "Standing %d"}},
                   {482, {"", "Fame %d"}},
                   {484, {"%s is founded", "level %d"}},
                   {485, {"%s joins", "%s leaves", "%s becomes %s"}}}};
    // Built from game.tools, so it must stay declared after game: members are initialised from top
    // to bottom and destroyed in reverse order.
    Guild guild{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        auto& hero = game.world.hero().identity;
        hero.guild = Own;
        hero.plain_name = "Li";
        Seat(GuildGrade::Chief);
        windows.GetWindow(Others); // creates all windows
    }

    void Seat(int grade) {
        game.server.Says(
            PacketWriter{75, 162}.u16(Own).u32(0).u8(static_cast<unsigned>(grade)).name("Azure"));
    }
    static PacketWriter Member(int grade, const std::string& name, int level = 10) {
        return PacketWriter{75, 242}
            .u8(static_cast<unsigned>(grade))
            .name(name)
            .u8(0)
            .u16(static_cast<unsigned>(level))
            .upTo(30);
    }
    void Header(int count, int level = 1) {
        game.server.Says(PacketWriter{75, 243}.name("Azure").u16(1).u16(count).u32(level).upTo(36));
    }
    std::vector<PacketWriter> Heard() { return game.server.Heard(); }
    void Press(int id, const char* button, int number = 0) { game.screen.Click(id, button, number); }
};

TEST_F(GuildTest, AnExpelledMemberDoesntTellEverybodyWhatWasMeantForTheGuild) {
    game.chat.SwitchChannel(Channel::Guild, true);
    auto& line = game.ui.edits[EditControlTable::Chat];
    line.SetText("our secret");
    // A repeated seat in the same guild must leave a half-typed line alone. With guild 0 the
    // channel falls back to Near, and the text gets the "]" that guild lines carry, so it isn't
    // said to everybody nearby.
    Seat(GuildGrade::Chief);
    EXPECT_EQ(line.text(), "our secret");
    game.server.Says(PacketWriter{75, 162}.u16(0).u32(0).u8(0).name(""));
    EXPECT_EQ(game.chat.channel(), Channel::Near);
    EXPECT_EQ(line.text(), "]our secret");
}

// All entries in the menu on another member.
TEST_F(GuildTest, GradesDecideWhatAMemberMayDo) {
    using namespace GuildGrade;
    // GuildGrade::Member is spelled out because a plain Member would find the fixture's function
    // of that name first. The order of the commands is compared too. A grade that the other
    // already has isn't offered: a chief facing an officer gets /gsetchief, /gunset and /gban, but
    // no /gsetofficer.
    const struct {
        int own, other;
        bool himself;
        std::vector<std::string> commands;
    } cases[] = {
        {Chief, Chief, true, {}},
        {Chief, SubChief, false, {"/gunset", "/gsetofficer", "/gchief", "/gban"}},
        {Chief, Officer, false, {"/gsetchief", "/gunset", "/gban"}},
        {Chief, GuildGrade::Member, false, {"/gsetchief", "/gsetofficer", "/gban"}},
        {Chief, Absent, false, {"/gsetchief", "/gsetofficer", "/gban"}},
        {SubChief, Chief, false, {}},
        {SubChief, SubChief, false, {}},
        {SubChief, SubChief, true, {"/gleave"}},
        {SubChief, Officer, false, {"/gunset"}},
        {SubChief, GuildGrade::Member, false, {"/gsetofficer"}},
        {Officer, Officer, true, {"/gleave"}},
        {Officer, GuildGrade::Member, false, {}},
        {GuildGrade::Member, GuildGrade::Member, true, {"/gleave"}},
        {GuildGrade::Member, GuildGrade::Member, false, {}},
        {None, GuildGrade::Member, false, {}},
    };
    for (const auto& [own, other, himself, commands] : cases) {
        std::vector<std::string> found;
        for (const auto& action : ActionsOn(other, own, himself)) found.emplace_back(action.command);
        EXPECT_EQ(found, commands) << own << " on " << other;
    }
}

// The menu acts on the member under the pointer, whichever one was chosen before and wherever the list has
// moved.
TEST_F(GuildTest, TheMemberUnderThePointerIsBanned) {
    Header(30);
    game.server.Says(Member(GuildGrade::Chief, "Li"));
    for (int i = 0; i < 29; ++i) game.server.Says(Member(GuildGrade::Member, Sprintf("M%02d", i)));
    windows.ShowWindow(1, Members);
    game.screen.Frame();
    constexpr Point third{100, 160};
    // A left click merely chooses M01, the third row after Li and M00, and must write nothing into
    // the chat line. The menu must later ignore this older choice.
    game.screen.Click(third);
    EXPECT_EQ(game.ui.edits[EditControlTable::Chat].text(), "");
    game.screen.Wheel(third, -1);
    game.screen.Frame();
    const int first = 1 + 1; // scrolled by one row
    Heard();
    for (const bool inGuild : {false, true}) {
        game.chat.SwitchChannel(Channel::Guild, inGuild);
        game.screen.RightClick(third);
        // A new officer comes before all other members.
        game.server.Says(Member(GuildGrade::Officer, inGuild ? "New2" : "New1"));
        game.screen.Frame();
        const auto ban = game.ui.table.at(1122);
        ASSERT_TRUE(ban && ban->shown);
        game.screen.Click(ban->at + Point{5, 5});
        // Scrolled by one, the rows begin M00, M01, M02, so the first round bans M02, although
        // New1 arrives while the menu is open. New1 then stands behind Li, the rows begin New1,
        // M00, M01, and the second round bans M01.
        const auto name = Sprintf("M%02d", first - (inGuild ? 1 : 0));
        const auto line = (inGuild ? "]/gban " : "/gban ") + name;
        EXPECT_THAT(Heard(), ElementsAre(PacketWriter{100, 0}.chars(line, line.size())));
        game.Pass(5000);
    }
}

TEST_F(GuildTest, WhoAppliesDoesSoAtTheGuildThatHeHasChosen) {
    const auto list = [this](std::initializer_list<const char*> names) {
        game.server.Says(PacketWriter{75, 241}.u16(names.size()));
        for (int number = 1; const char* name : names)
            game.server.Says(PacketWriter{75, 240}.name(name).upTo(20).u16(number++).upTo(40));
    };
    game.server.Says(PacketWriter{75, 162}.upTo(41)); // the hero has no guild
    game.world.hero().identity.guild = 0;
    guild.AskForGuilds();
    list({"Azure", "Bronze", "Coral"});
    for (int frame = 0; frame < 2; ++frame) game.screen.Frame();
    // 98 + 23 + 10 = 131 falls on the second row, Bronze. The next answer swaps Azure for Dust,
    // and the choice must outlive the new list until Join is pressed.
    game.screen.Click(windows.GetWindow(Others)->area().origin() + Point{150, 98 + 23 + 10});
    list({"Dust", "Bronze", "Coral"});
    game.screen.Frame();
    Heard();
    Press(Others, "Join");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{74, 14}.text("Bronze", 128)));
}

TEST_F(GuildTest, TheServerAsksBackAndHearsTheAnswer) {
    // These seven share one question window, and nothing may be sent before it is answered. A yes
    // returns the same command with the name; a no is silent except for 9, which has 10 as its
    // refusal.
    for (const int command : {9, 20, 30, 40, 41, 50, 60})
        for (const bool yes : {true, false}) {
            game.server.Says(PacketWriter{75, command}.text("Mei", 4));
            ASSERT_TRUE(windows.IsShown(Question)) << command;
            EXPECT_THAT(Heard(), IsEmpty());
            game.screen.Answer(Question, yes);
            if (yes)
                EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, command}.name("Mei")));
            else if (command == 9)
                EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, 10}));
            else
                EXPECT_THAT(Heard(), IsEmpty());
        }
    // A busy player refuses automatically.
    windows.ShowWindow(1, WindowId::GuildMakeUI);
    // With the founding window open neither packet waits for the player: 9 is answered with 10,
    // and 180 with 181, which returns the 3 and adds a 0.
    game.server.Says(PacketWriter{75, 9}.text("Azure", 6));
    game.server.Says(PacketWriter{75, 180}.u32(3).text("Azure", 13));
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, 10}, PacketWriter{75, 181}.u32(3).u8(0)));
}

TEST_F(GuildTest, AGuildIsFoundedUnderAGoodName) {
    auto& name = game.ui.edits[6];
    windows.ShowWindow(1, WindowId::GuildMakeUI);
    for (const char* bad : {"", "a b", "it's"}) {
        name.SetText(bad);
        game.screen.Press(Key::Enter);
        EXPECT_TRUE(windows.IsShown(WindowId::GuildMakeUI)) << bad;
        EXPECT_EQ(name.text(), "");
    }
    name.SetText("TwelveLetter");
    game.screen.Press(Key::Enter);
    ASSERT_TRUE(windows.IsShown(WindowId::GuildCheckUI));
    game.screen.Read();
    game.screen.Press(Key::Enter);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, 1}.name("TwelveLetter")));
    windows.ShowWindow(1, WindowId::GuildCheckUI); // no name was typed
    game.screen.Press(Key::Enter);
    EXPECT_THAT(Heard(), IsEmpty());

    // Mode 2 puts another question in the same window: its Ok sends 75, 11 without a name, where
    // mode 1 sent 75, 1 with one. Enter straight after opening must send nothing.
    windows.ShowWindow(2, WindowId::GuildCheckUI); // confirms it
    game.screen.Press(Key::Enter);
    EXPECT_THAT(Heard(), IsEmpty());
    game.screen.Frame();
    Press(WindowId::GuildCheckUI, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, 11}));
}

TEST_F(GuildTest, AHeroWithoutASeatHasNoGuild) {
    game.server.Says(PacketWriter{75, 162}.upTo(41));
    EXPECT_FALSE(guild.hasGuild());
    Seat(GuildGrade::Member);
    EXPECT_TRUE(guild.hasGuild());
}

// The box takes no letter that the packet has no room for.
TEST_F(GuildTest, TheNoticeIsSentAsItWasTyped) {
    constexpr int page = WindowId::GuildMainInfomationUI, box = 96;
    windows.ShowWindow(1, page);
    // One button does both steps: the first press opens the box for typing and sends nothing, the
    // second sends the text. Of the 130 letters typed 120 remain.
    Press(page, "Notice");
    game.screen.Type(std::string(130, 'a'));
    const auto typed = game.ui.edits[box].text();
    EXPECT_EQ(typed.size(), 120);
    Press(page, "Notice");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, 248}.chars(typed, 120)));
}

// Late answers don't reopen a window that the player has closed.
TEST_F(GuildTest, WhatIsClosedEarlyStaysClosed) {
    const auto answer = [&](int page) {
        if (page == Others) game.server.Says(PacketWriter{75, 241}.u16(2));
        if (page == History) game.server.Says({75, 254});
        if (page == Base) {
            game.server.Says(PacketWriter{76, 96}.u32(1));
            game.server.Says(PacketWriter{76, 97}.u32(3).u32(50).upTo(66));
        }
        if (page == Feats) {
            game.server.Says(PacketWriter{76, 101}.u32(1));
            game.server.Says(PacketWriter{76, 102}.u32(1).upTo(25));
        }
    };
    // The rounds that don't close the page are needed as well: without them, an answer that closed
    // its own window would pass unnoticed.
    for (const int page : {Others, History, Base, Feats})
        for (const bool closes : {true, false}) {
            page == Others ? guild.AskForGuilds() : guild.Turn(Members, page);
            windows.ShowWindow(1, page);
            if (closes) windows.ShowWindow(0, page);
            answer(page);
            EXPECT_EQ(windows.IsShown(page), !closes) << page;
            windows.ShowWindow(0, page);
        }
}

TEST_F(GuildTest, MeritsOpenAtTheNextOneThatTheGuildCanGet) {
    Header(1, 10);
    guild.Turn(Members, Base);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{76, 95}));
    game.server.Says(PacketWriter{76, 96}.u32(7));
    // The levels arrive out of order and must be sorted: 10 is sent last, yet row 8 is open to a
    // guild of level 10 and row 9 isn't. Seven merits fill twelve rows, so a row number doesn't
    // count merits.
    for (const int level : {1, 3, 5, 7, 15, 12, 10})
        game.server.Says(PacketWriter{76, 97}.u32(level).u32(0).u32(0).u32(5).upTo(66));
    const auto& merits = guild.merits(MeritKind::Base);
    ASSERT_EQ(merits.count(), 5 + 7);
    EXPECT_EQ(merits.Find(7)->level, 7);
    EXPECT_EQ(DescribeEffect(merits.Find(3)->effects[0], MeritKind::Base, game.screen.texts), "Standing 0");
    EXPECT_TRUE(merits.Find(8)->IsAvailable(10));
    EXPECT_FALSE(merits.Find(9)->IsAvailable(10));
    game.screen.Frame();
    game.screen.Click({100, 130}); // the first visible row
    const auto detail = windows.Find<GuildSubCostDetailUI>(GuildSubCostDetailUI::Id);
    ASSERT_TRUE(detail->IsOpenFlag());
    EXPECT_EQ(detail->merit()->level, 7)
        << "the list's end is in sight, so it begins two rows before the tenth level";
    // The open detail belongs to a merit of this list. Closing the list empties it, so the detail
    // has to close too and can't go on showing a merit that is gone.
    windows.ShowWindow(0, Base);
    EXPECT_FALSE(detail->IsOpenFlag());
    EXPECT_TRUE(merits.empty());

    // An achievement only counts when the server has reported it.
    game.server.Says(PacketWriter{76, 101}.u32(3));
    const auto feat = [&](int id, int wanted, int unknown) {
        game.server.Says(PacketWriter{76, 102}
                             .u32(id)
                             .u32(wanted)
                             .u32(1)
                             .u8(1)
                             .u8(static_cast<unsigned>(unknown))
                             .upTo(25));
    };
    feat(1, 100, 0);
    EXPECT_THAT(
        game.files.log.lines,
        testing::Contains("RECV::P_CHAR_BANGPA_MAIN_MERIT_DATA_ACK T 1 L 1 C 100 V 1 S 0 Item 0 I 0"));
    // Rows 0 to 2 hold the feats 1 to 3. Feat 2 wants 0 and counts without a report, while the
    // others wait. Feat 1 is then reported with the 100 that it wants; for feat 3 a report of 1 is
    // enough, although its wanted value is 100.
    feat(2, 0, 0);
    feat(3, 100, 1);
    const auto& fame = *guild.merits(MeritKind::Achievement).Find(0);
    EXPECT_EQ(DescribeEffect(fame.effects[0], MeritKind::Achievement, game.screen.texts), "Fame 0");
    const auto had = [&](int row) { return guild.merits(MeritKind::Achievement).Find(row)->IsAvailable(10); };
    EXPECT_TRUE(!had(0) && had(1) && !had(2));
    game.server.Says(PacketWriter{76, 99}.u32(1).u32(100));
    game.server.Says(PacketWriter{76, 99}.u32(3).u32(1));
    EXPECT_TRUE(had(0) && had(2));
}

// The goods themselves are shown by the shop.
TEST_F(GuildTest, TheLogCountsTheGoodsOfTheMarket) {
    // Two items are announced, and the log counts towards that number: at item 8, C and MAX are
    // both 2. IT and IST are the bytes 4 and 5.
    game.server.Says(PacketWriter{76, 106}.u32(2));
    for (const int item : {7, 8})
        game.server.Says(
            PacketWriter{76, 105}.u32(item).u32(42'971).u8(4).u8(5).upTo(38).chars("Trap", 24).upTo(62));
    EXPECT_THAT(game.files.log.lines,
                testing::Contains("RECV::P_CHAR_BANGPA_MERIT_ITEM_INFO_ACK: C: 2 / MAX: 2, MT: 8, N: Trap, "
                                  "(IT : 4, IST : 5)"));
}

TEST_F(GuildTest, TheChronicleTellsWhatHasHappened) {
    // 252 writes to the guild's chronicle and 255 to the members'; the type is the position of the
    // text in 484 or 485. Types 9 and 900 have no text and give an empty one, and a grade of 0
    // leaves its word out.
    const auto tell = [&](int sub, int type, int value) {
        game.server.Says(PacketWriter{75, sub}.u32(type).name("Mei").u32(value).u32(20130415));
    };
    tell(252, 0, 0);
    tell(252, 1, 5);
    tell(252, 9, 5);
    tell(255, 2, 3);
    tell(255, 2, 0);
    tell(255, 900, 1);
    // 75, 254 completes an answer. What comes after it is held back, so the second founding below
    // doesn't show, and six entries are read, three from each chronicle.
    game.server.Says({75, 254});
    game.server.Says(PacketWriter{75, 251}.u32(1));
    tell(252, 0, 0); // a second answer isn't complete yet
    std::vector<std::string> told;
    for (const auto kind : {Chronicle::Guild, Chronicle::Members})
        for (const auto& deed : guild.chronicle(kind)) {
            EXPECT_EQ(deed.date, "13/04/15");
            told.push_back(deed.text);
        }
    EXPECT_THAT(told,
                ElementsAre("Mei is founded", "level 5", "", "Mei becomes officer", "Mei becomes ", ""));
}

// Marks belong to members, even when their rows change.
TEST_F(GuildTest, MarkedMembersAreCalled) {
    windows.ShowWindow(1, Summons);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{75, 242}.u16(Own)));
    Header(20);
    game.server.Says(Member(GuildGrade::Chief, "Li"));
    for (int i = 0; i < 15; ++i) game.server.Says(Member(GuildGrade::Member, Sprintf("M%02d", i)));
    game.server.Says(PacketWriter{75, 245}.name("Away").u32(0));
    game.screen.Frame();
    Press(Summons, "Check%d", 0);
    Press(Summons, "Check%d", 2);
    // Li, the hero himself, isn't in this list, so row 0 was M00. Four rows down, row 11 on the
    // screen is entry 15. New has become entry 0 and pushed M00 to entry 1, which makes entry 15
    // M14. The marks on M00 and M02 must move along with them.
    for (int i = 0; i < 4; ++i) game.screen.Wheel({100, 150}, -1);
    game.server.Says(Member(GuildGrade::Officer, "New"));
    game.screen.Frame();
    Press(Summons, "Check%d", 11);
    Press(Summons, "Ok");
    const auto call = [](const char* name) { return PacketWriter{76, 108}.name(name); };
    EXPECT_THAT(Heard(), ElementsAre(call("M00"), call("M02"), call("M14")));
    EXPECT_FALSE(windows.IsShown(Summons));
}

TEST_F(GuildTest, GuildsAndPlayersFindEachOther) {
    game.server.Says(PacketWriter{74, 2}.u8(1));
    game.server.Says(PacketWriter{74, 4}.u8(1));
    // Announces nine members, but has only one.
    game.server.Says(PacketWriter{74, 6}.u8(9).name("Mei").u16(12));
    game.server.Says({74, 5});
    ASSERT_TRUE(windows.IsShown(WindowId::GuildRecruit));
    for (int i = 0; i < 2; ++i) game.screen.Frame();
    game.screen.Click({60, 88});
    EXPECT_EQ(game.ui.edits[62].text(), "Mei");
    Press(WindowId::GuildRecruit, "Game203");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{74, 12}.text("Mei", 32)));

    game.server.Says(PacketWriter{74, 2}.u8(2));
    game.server.Says(PacketWriter{74, 7}.u8(1));
    // The first byte numbers the offer, and the third tells names, 0, from text, 1. Just one offer
    // was announced, so the text for number 5 must be dropped without touching offer 0.
    game.server.Says(PacketWriter{74, 9}.u8(5).u8(0).u8(1).text("to nobody", 10));
    game.server.Says(PacketWriter{74, 9}.u8(0).u8(0).u8(0).name("Azure").name("Li"));
    game.server.Says(PacketWriter{74, 9}.u8(0).u8(0).u8(1).text("Come!", 6));
    game.server.Says({74, 8});
    ASSERT_TRUE(windows.IsShown(WindowId::GuildApply));
    EXPECT_EQ(guild.recruiting.offers()[0].text, "Come!");
    game.server.Says(PacketWriter{74, 19}.u8(12));
    EXPECT_FALSE(windows.IsShown(WindowId::GuildApply));
}

TEST_F(GuildTest, DevelopersNeedNoServerToLookAtIt) {
    const auto type = [&](const char* line) { game.chat.commands.Dispatch(line, true); };
    type("/gmarket");
    EXPECT_EQ(game.world.notices.lines().back(), "/gmarket [0:License 1:Item]");
    // Both commands take type, name, value and date, as the chronicle's packets do: /gc for the
    // guild, /gd for its members. The page stays closed until /gend.
    type("/gc 1 Mei 5 20130415");
    type("/gd 0 Mei 5 20130415");
    EXPECT_FALSE(windows.IsShown(History));
    type("/gend");
    ASSERT_TRUE(windows.IsShown(History));
    EXPECT_EQ(guild.chronicle(Chronicle::Guild)[0].text, "level 5");
    EXPECT_EQ(guild.chronicle(Chronicle::Members)[0].text, "Mei joins");
    type("/testally Azure");
    EXPECT_TRUE(windows.IsShown(WindowId::AllianceAgree));
}

} // namespace
