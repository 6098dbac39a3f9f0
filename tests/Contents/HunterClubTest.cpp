/*
 * Acts as the server of a club and clicks through its windows, checking the packets sent, the
 * notices and the member list. Begin sets up Wolves with Li in slot 4 and the hero, Mei, leading
 * from slot 2. Packets address members by slot, while the list puts the leader first. Names reads
 * club.own() without asking whether there is a club, so it may be called only while one exists.
 */
#include "HunterClub/HunterClub.h"
#include "HunterClub/RaidParty.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;

namespace {

struct HunterClubTest : testing::Test {
    TestGame game{{{249, {"over"}},
                   {250, {"%s comes"}},
                   {252, {"%s has a new leader"}},
                   {253, {"only its leader"}},
                   {245, {"leader", "", "member"}},
                   {255, {"village", "forest"}}}};
    HunterClub club{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.world.hero().identity.plain_name = "Mei";
        game.Start();
    }
    // The third byte is inverted: 0 stands for the leader. Sending a slot that is taken replaces
    // its member, as Wu does with Li, and announced asks for the notice about it.
    void Comes(int slot, const char* name, bool leads, bool announced = false) {
        game.server.Says(PacketWriter{225, 100}
                             .u8(slot)
                             .u8(0)
                             .u8(!leads)
                             .name(name)
                             .u16(1)
                             .u8(1)
                             .u8(announced)
                             .u8(0)
                             .u8(0)
                             .u8(0));
    }
    void Begin() {
        game.server.Says(PacketWriter{225, 11}.name("Wolves").u8(12));
        Comes(4, "Li", false);
        Comes(2, "Mei", true);
    }
    std::string Names() const {
        std::string names;
        for (const auto& member : club.own()->members.all()) names += member.name + " ";
        return names;
    }
    std::string Notice() const {
        const auto& lines = game.world.notices.lines();
        return lines.empty() ? "" : lines.back();
    }
};

TEST_F(HunterClubTest, ItsWindowFoundsInvitesAndLeaves) {
    windows.ShowWindow(1, RaidParty::Id);
    const auto click = [this](int number) {
        game.screen.Frame();
        const Rect area = windows.GetWindow(RaidParty::Id)->Button("Game" + std::to_string(number)).area();
        game.screen.Click(area.origin() + Point{5, 5});
    };
    game.ui.edits[59].SetText("Wolves");
    click(188);
    Begin();
    game.ui.edits[60].SetText("Wu");
    click(189);
    // Leaving takes button 190 and then Enter. It is the server's 225, 31 further down that ends
    // the club here.
    click(190);
    game.screen.Press(Key::Enter);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 10}.name("Wolves"),
                                                 PacketWriter{225, 20}.name("Wu"), PacketWriter{225, 30}));
    click(187);
    EXPECT_EQ(game.chat.channel(), Channel::Group);
    auto& line = game.ui.edits[EditControlTable::Chat];
    line.SetText("our secret");
    game.server.Says({225, 31});
    EXPECT_EQ(line.text(), "`our secret") << "it isn't said aloud";
    EXPECT_FALSE(club.own());
    EXPECT_EQ(game.chat.channel(), Channel::Near);
    EXPECT_FALSE(windows.IsShown(RaidParty::Id));
}

TEST_F(HunterClubTest, TheServerTellsWhoBelongsToTheClub) {
    Begin();
    EXPECT_EQ(Names(), "Mei Li ");
    Comes(4, "Wu", false, true);
    EXPECT_EQ(Names(), "Mei Wu ") << "Wu has taken Li's place";
    EXPECT_EQ(Notice(), "Wu comes");
    // Slot 4 takes the lead, so Wu moves to the front and Mei becomes entry 1, the one checked
    // after slot 2 has logged out.
    game.server.Says(PacketWriter{225, 41}.u8(4));
    EXPECT_EQ(Names(), "Wu Mei ");
    EXPECT_EQ(Notice(), "Wolves has a new leader");
    // The leader byte is inverted here too: the 1 that is sent appears in the log as 0.
    game.server.Says(PacketWriter{225, 102}.u8(2).u8(1).u16(0).u8(2));
    EXPECT_FALSE(club.own()->members.all()[1].online);
    EXPECT_THAT(game.files.log.lines,
                Contains("RECV::P_HUNTERCLUB_UPDATE_LIST index 2 leader? 0, zone 0, login? 2(2 == log out)"));
    game.server.Says(PacketWriter{225, 101}.u8(4));
    // The slot is already empty this time, and the packet must change nothing.
    game.server.Says(PacketWriter{225, 101}.u8(4));
    EXPECT_EQ(Names(), "Mei ");
    game.server.Says({225, 80});
    EXPECT_EQ(Notice(), "over");
    EXPECT_FALSE(club.own());
}

TEST_F(HunterClubTest, AnInvitationIsAnsweredAndChangesNothingElse) {
    Begin();
    for (const bool yes : {true, false}) {
        game.server.Says(PacketWriter{225, 23}.name("Tigers"));
        EXPECT_EQ(club.own()->name, "Wolves");
        game.screen.Answer(WindowId::RaidPartyAgree, yes);
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, yes ? 24 : 25}.name("Tigers")));
    }
    // With clubs refused, 25 goes out without an answer from the player.
    game.options.Refuse(RequestKind::Clubs, true);
    game.server.Says(PacketWriter{225, 23}.name("Tigers"));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{225, 25}.name("Tigers")));
}

TEST_F(HunterClubTest, ItsMembersTalkAmongThemselves) {
    // The length byte 3 decides how much is read, not the four letters sent, so the question mark
    // is left out.
    game.server.Says(PacketWriter{225, 70}.u32(9).u8(90).name("Li").u8(3).chars("Who?", 4));
    EXPECT_EQ(strip_color_codes(game.chat.lines[game.chat.lines.first()].text), "Li: Who");
}

} // namespace
