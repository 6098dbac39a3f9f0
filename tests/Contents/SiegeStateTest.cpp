/*
 * Feeds hand-written packets straight into a SiegeState, without a game around it, and asks it
 * where guilds stand. Fight lists, alliances and boards together decide the standing at three
 * castles, which StandingOf returns in castle order. AreEnemies adds the battle's status and the
 * zone to that. The packets number castles from 1, while the arrays count from 0.
 */
#include "Siege/SiegeState.h"
#include "TestWorld/ServerDouble.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::ElementsAre;

namespace {

constexpr Standing Apart{}, Defends{Standing::Defends};
constexpr Standing Attacks(int place) { return {Standing::Attacks, place}; }

struct SiegeStateTest : testing::Test {
    SiegeState state;

    // The bytes and the packet are named here so that both live until read has returned.
    template <typename Read>
    void Hear(const PacketWriter& packet, Read read) {
        const auto bytes = packet.packet();
        const stPacket heard{bytes};
        read(PacketReader{heard});
    }
    // Sub 220 starts the castle's list anew, while 226 adds to it. Attackers are numbered from 1
    // in the order they come.
    void Fight(int sub, int castle, int defender, std::initializer_list<int> attackers) {
        PacketWriter packet{75, sub};
        packet.u32(castle).u32(defender);
        for (const int attacker : attackers) packet.u32(attacker);
        Hear(packet.upTo(94), [this](PacketReader in) { state.ReadFight(in); });
    }
    void Board(int castle, int owner) {
        Hear(PacketWriter{75, 229}.u32(castle).u32(0).u32(owner).name("Azure").u16(60),
             [this](PacketReader in) { state.ReadBoard(in, 0); });
    }
    void Battle(int castle, int status) {
        Hear(PacketWriter{75, 228}.u32(castle).u8(status).u16(60),
             [this](PacketReader in) { state.ReadBattle(in, 0); });
    }
    void Ally(int leader, int member) {
        Hear(PacketWriter{75, 231}.u32(leader).u32(member).upTo(30),
             [this](PacketReader in) { state.ReadAlliance(in); });
    }
};

// The guilds that fight for the first castle, and the guild on its board.
TEST_F(SiegeStateTest, FightsAlliancesAndBoardsSayWhereAGuildStands) {
    // The top bit of an attacker's number isn't part of the guild: 0x8000 | 13 has to come out as
    // guild 13 in place 3.
    Fight(220, 1, 7, {11, 12, 0x8000 | 13});
    Fight(220, 2, 12, {7});
    Fight(220, 9, 11, {}); // there is no castle 9
    Ally(7, 20);
    Ally(12, 21);
    // Guild 21 is only a member of 12's alliance, yet its board makes the leader defend castle 3
    // too.
    Board(3, 21);
    const struct {
        int guild;
        Standing first, second, third;
    } cases[] = {
        {7, Defends, Attacks(1), Apart},    {20, Defends, Attacks(1), Apart},
        {11, Attacks(1), Apart, Apart},     {12, Attacks(2), Defends, Defends},
        {21, Attacks(2), Defends, Defends}, {13, Attacks(3), Apart, Apart},
        {0, Apart, Apart, Apart},           {99, Apart, Apart, Apart},
    };
    for (const auto& [guild, first, second, third] : cases)
        EXPECT_THAT(state.StandingOf(static_cast<std::uint16_t>(guild)), ElementsAre(first, second, third))
            << "guild " << guild;

    Fight(220, 1, 7, {12}); // guild 12 has left, so it no longer attacks
    // The new list names 12 alone, so 11, which it leaves out, stands apart.
    EXPECT_EQ(state.StandingOf(11)[0], Apart);
    Fight(226, 1, 12, {11}); // the defender isn't listed among the attackers
    EXPECT_EQ(state.StandingOf(12)[0], Defends);
    // Guild 12 was first in the list and now defends, so it no longer takes up a place and 11
    // moves up to 1.
    EXPECT_EQ(state.StandingOf(11)[0], Attacks(1));
    Board(1, 11); // the board now has another guild
    // Guild 11 is still listed as an attacker, but the board outweighs the list.
    EXPECT_EQ(state.StandingOf(11)[0], Defends);
}

TEST_F(SiegeStateTest, TheBattleDecidesWhichGuildsAreEnemies) {
    // Zone 780 goes with castle 1, whose status the cases set. There two attackers fight each
    // other at status 3 or 4, but neither at 2 nor in zone 781.
    constexpr int village = 0, field = 777, camp = 780, otherCamp = 781;
    Fight(220, 1, 7, {11, 12});
    Fight(220, 2, 11, {7});
    Ally(11, 20);
    const struct {
        int a, b, status, zone;
        bool enemies;
    } cases[] = {
        {7, 11, 0, village, true}, {11, 7, 0, field, true},       {11, 12, 0, field, false},
        {11, 12, 3, field, false}, {11, 12, 3, camp, true},       {11, 12, 4, camp, true},
        {11, 12, 2, camp, false},  {11, 12, 3, otherCamp, false}, {11, 20, 3, camp, false},
        {7, 7, 3, camp, false},    {7, 99, 3, camp, false},       {0, 11, 3, camp, false},
    };
    for (const auto& [a, b, status, zone, enemies] : cases) {
        Battle(1, status);
        EXPECT_EQ(state.AreEnemies(static_cast<std::uint16_t>(a), static_cast<std::uint16_t>(b), zone),
                  enemies)
            << a << " and " << b << " in " << zone << " at " << status;
    }
    // By the list 7 defends, by the board 12 does. They must not become friends through that.
    Board(1, 12);
    EXPECT_TRUE(state.AreEnemies(7, 12, field)) << "an attacker has taken the board";
}

TEST_F(SiegeStateTest, MoreAttackersThanFitAreLeftOut) {
    for (int packet = 0; packet < 4; ++packet) {
        PacketWriter fight{75, packet == 0 ? 220 : 226};
        fight.u32(3).u32(1);
        // The four packets bring guilds 100 to 179. Only 50 fit, so 149 is the last one in and 150
        // the first left out.
        for (int i = 0; i < 20; ++i) fight.u32(100 + 20 * packet + i);
        Hear(fight, [this](PacketReader in) { state.ReadFight(in); });
    }
    EXPECT_EQ(state.StandingOf(149)[2], Attacks(50));
    EXPECT_EQ(state.StandingOf(150)[2], Apart);
}

TEST_F(SiegeStateTest, GuildsApplyOnceAndCanWithdraw) {
    const auto apply = [this](int guild, int comes) {
        Hear(PacketWriter{75, 195}.u16(1).u8(comes).u8(2).u32(guild).name("Azure"),
             [this](PacketReader in) { state.ReadApplicants(in); });
    };
    // Of 69 guilds 50 find room. Guild 3 came early enough to be among them, so its withdrawal
    // leaves 49.
    for (int guild = 1; guild < 70; ++guild) apply(guild, 1), apply(guild, 1);
    EXPECT_EQ(state.castles[1].applicants.size(), 50u);
    apply(3, 0);
    EXPECT_EQ(state.castles[1].applicants.size(), 49u);
    state.Clear(false);
    EXPECT_THAT(state.castles, Each(testing::Field(&Castle::applicants, testing::IsEmpty())));
}

} // namespace
