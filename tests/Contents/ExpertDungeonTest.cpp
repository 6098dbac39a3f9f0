/*
 * Follows a registration for the expert dungeon from the request to the entry, and checks who may
 * be attacked inside. The player's calls send messages of family 127, and the scripted server
 * answers in the same family. The registration changes only with those answers, with the end of
 * the player's own round, or with a reset of the game. The round's state arrives separately with
 * the countdown, and it also decides when the teams begin to matter.
 */
#include "ExpertDungeon/ExpertDungeon.h"

#include "ExpertDungeon/DungeonEntries.h"
#include "Play/Chat/Chat.h"
#include "TestScreen/HeroWorld.h"
#include "World/Landscape.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ExpertDungeonTest : testing::Test {
    HeroWorld game{0, {10, 24}};
    HunterClub club{game.tools};
    ExpertDungeon dungeon{game.tools, club};

    void SetUp() override { game.Start(); }
    // For subs 4 and 6, which answer a registration and a cancellation, value 0 means yes and 1 is
    // a refusal.
    void Say(int sub, int value) { game.server.Says(PacketWriter{127, sub}.u8(value)); }
    void Time(int state, std::uint32_t left) { game.server.Says(PacketWriter{127, 1}.u8(state).u32(left)); }
    std::vector<PacketWriter> Sent() { return game.server.Heard(); }
    // Clicks the sign at the screen's edge, if it can be clicked.
    void ClickSign() {
        const MouseInput at{MouseInput::Kind::Press, {770, 170}};
        // The sign has to be drawn before it can be hit. Hover, press and release then get the
        // same point in the order of a real click.
        game.Render();
        game.places.hover.Run(HoverPlace::SecondButtons, at);
        game.places.leftPress.Offer(LeftPressPlace::SecondButtons, at);
        game.places.leftRelease.Offer(LeftReleasePlace::SecondButtons, at);
    }
};

TEST_F(ExpertDungeonTest, ThePlayerRegistersWaitsAndEnters) {
    dungeon.Choose(2);
    dungeon.Register();
    dungeon.Register();
    // Dungeons are counted from 0 in the game and from 1 in the messages, so choice 2 travels as
    // 3.
    EXPECT_THAT(Sent(), ElementsAre(PacketWriter{127, 3}.u8(3))) << "one request at a time";
    dungeon.Choose(4);
    Say(4, 0);
    EXPECT_EQ(dungeon.registered(), 2) << "for what was asked, not for what is chosen by now";
    dungeon.Register();
    ClickSign();
    EXPECT_THAT(Sent(), IsEmpty()) << "the player only waits";

    Say(7, 0);
    ClickSign();
    // The second click is swallowed while the first request is under way; after 11 seconds without
    // effect the sign works again.
    ClickSign();
    EXPECT_THAT(Sent(), ElementsAre(PacketWriter{127, 8}));
    game.Pass(11'000);
    ClickSign();
    EXPECT_THAT(Sent(), ElementsAre(PacketWriter{127, 8})) << "the server hasn't taken the hero there";
}

TEST_F(ExpertDungeonTest, ARefusedRequestChangesNothing) {
    dungeon.Register();
    Say(4, 1);
    EXPECT_FALSE(dungeon.registered());
    dungeon.Register();
    Say(4, 0);
    dungeon.Cancel();
    Say(6, 1);
    // Registered for dungeon 0 is not the same as not registered, so the value is compared here
    // and only its absence is tested elsewhere.
    EXPECT_EQ(dungeon.registered(), 0);
    dungeon.Cancel();
    Say(6, 0);
    EXPECT_FALSE(dungeon.registered());
    EXPECT_THAT(Sent(), ElementsAre(PacketWriter{127, 3}.u8(1), PacketWriter{127, 3}.u8(1),
                                    PacketWriter{127, 5}.u8(1), PacketWriter{127, 5}.u8(1)));
}

TEST_F(ExpertDungeonTest, OnlyTheLeaderCancelsForAClub) {
    // The third byte is 0 for the leader and 1 for the others. The hero is recognised in the list
    // by name, so hero and member must both be called Mei.
    const auto comes = [this](int slot, const char* name, bool leads) {
        game.server.Says(PacketWriter{225, 100}.u8(slot).u8(0).u8(!leads).name(name).upTo(32));
    };
    game.world.hero().identity.plain_name = "Mei";
    game.server.Says(PacketWriter{225, 11}.name("Wolves").u8(12));
    comes(1, "Li", true);
    comes(2, "Mei", false);
    // The answer comes without a request from this player, who is registered along with the club.
    Say(4, 0);
    dungeon.Cancel();
    EXPECT_THAT(Sent(), IsEmpty());
    comes(1, "Li", false);
    comes(2, "Mei", true);
    dungeon.Cancel();
    EXPECT_THAT(Sent(), ElementsAre(PacketWriter{127, 5}.u8(1)));
}

TEST_F(ExpertDungeonTest, AnotherRoundsEndKeepsTheRegistration) {
    dungeon.Register();
    Say(4, 0);
    // State 3 ends a round. No call to enter (sub 7) has come yet, so it must have been somebody
    // else's round and the registration stays.
    Time(3, 0);
    EXPECT_EQ(dungeon.registered(), 0);
    Say(7, 0);
    Time(3, 0);
    EXPECT_FALSE(dungeon.registered()) << "this round was the player's own";
    dungeon.Register();
    Say(4, 0);
    reset_game_state(game.places.reset);
    EXPECT_FALSE(dungeon.registered());
}

TEST_F(ExpertDungeonTest, TheStateFollowsTheCountdown) {
    const auto& ask = game.world.ask;
    Time(1, 5000);
    EXPECT_TRUE(ask.isBoundForExpertDungeon());
    EXPECT_FALSE(ask.isInExpertDungeon());
    // A state that isn't known must not be taken for a running fight, though its number is higher
    // than 2.
    Time(4, 5000);
    EXPECT_FALSE(ask.isInExpertDungeon()) << "an unknown state";
    Time(2, 5000);
    EXPECT_TRUE(ask.isInExpertDungeon());
    Time(0, 0);
    EXPECT_FALSE(ask.isBoundForExpertDungeon());
}

TEST_F(ExpertDungeonTest, OnlyAnotherTeamIsStruckWithoutCtrl) {
    game.landscape.ChangeZone(710);
    game.world.hero().identity.serial = 900;
    for (const std::uint32_t id : {7u, 8u, 9u}) game.server.Says(HeroWorld::Player(id, {11, 24}));
    // Teams are listed by serial, while the characters are found by id, so the two are kept apart:
    // id 7 gets serial 907.
    for (char_type& who : game.world.characters.all())
        if (who.id() >= 7 && who.id() <= 9) who.identity.serial = 900 + who.id();
    const auto enlist = [&](std::uint32_t serial, int team) {
        game.server.Says(PacketWriter{127, 2}.u32(serial).u8(team));
    };
    const auto mayStrike = [&](std::uint32_t id) {
        game.world.view.pointed = game.world.characters.find_char_index(id);
        return game.places.attackRules.Offer(AttackRulePlace::Arena);
    };
    enlist(900, 1);
    enlist(907, 2);
    enlist(908, 1);
    // Nobody in sight has this serial; such an entry must do no harm.
    enlist(12'345, 2);
    EXPECT_FALSE(mayStrike(7)) << "the fight hasn't begun";
    Time(2, 60'000);
    EXPECT_TRUE(mayStrike(7));
    EXPECT_FALSE(mayStrike(8)) << "the hero's own team";
    EXPECT_FALSE(mayStrike(9)) << "somebody without a team";
    // The teams are still listed and the fight still runs, but the rule holds only in the
    // dungeon's zone.
    game.landscape.ChangeZone(0);
    EXPECT_FALSE(mayStrike(7));
}

} // namespace
