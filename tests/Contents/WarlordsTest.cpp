/*
 * Checks whom the hero may strike during a war between two armies. The server puts players next to
 * the hero, enlists them by serial, and starts or ends the war. Whether a strike is allowed is
 * then asked through the shared attack rules, the way Warlords takes part in them.
 */
#include "Warlords/Warlords.h"
#include "TestScreen/HeroWorld.h"
#include "World/Landscape.h"

#include <gmock/gmock.h>

namespace {

struct WarlordsTest : testing::Test {
    HeroWorld game{412, {10, 24}};
    Warlords war{game.tools};

    void SetUp() override { game.Start(); }
    // The character stands on the tile beside the hero. The id is used for pointing and the serial
    // for enlisting, so both must be known to join them.
    void Meet(std::uint32_t id, std::uint32_t serial) {
        game.server.Says(PacketWriter{4, 0}
                             .u16(11)
                             .u16(24)
                             .u32(id)
                             .u16(0)
                             .name("Li")
                             .u16(0)
                             .u16(1)
                             .u8(4)
                             .u16(0)
                             .u16(0)
                             .name("")
                             .u32(serial)
                             .upTo(62));
    }
    void Enlist(std::uint32_t serial, int army) {
        game.server.Says(PacketWriter{113, 4}.u32(serial).u8(static_cast<unsigned>(army)));
    }
    bool MayStrike(std::uint32_t id) {
        // The rule judges the character under the pointer, so this has to be set before the offer.
        game.world.view.pointed = game.world.characters.find_char_index(id);
        return game.places.attackRules.Offer(AttackRulePlace::Arena);
    }
};

TEST_F(WarlordsTest, TheOtherArmyIsStruckWhileTheWarIsOn) {
    game.world.hero().identity.serial = 900;
    Meet(7, 907);
    Meet(8, 908);
    Enlist(900, Warlords::Blue);
    Enlist(907, Warlords::Red);
    Enlist(908, Warlords::Blue);
    // The armies are known already, but no war is on.
    EXPECT_FALSE(MayStrike(7));
    // State 2 starts the war and state 3 ends it.
    game.server.Says(PacketWriter{113, 3}.u8(2).u32(60'000));
    EXPECT_EQ(game.world.ask.contest(), Contest::Warlords);
    EXPECT_TRUE(MayStrike(7));
    EXPECT_FALSE(MayStrike(8)) << "a player of the hero's own army";
    EXPECT_FALSE(MayStrike(HeroWorld::HeroId));
    game.server.Says(PacketWriter{113, 3}.u8(3).u32(0));
    EXPECT_FALSE(MayStrike(7));
    // The war starts again, so that the change of zone is what ends the contest.
    game.server.Says(PacketWriter{113, 3}.u8(2).u32(60'000));
    game.landscape.ChangeZone(0);
    EXPECT_EQ(game.world.ask.contest(), Contest::None);
}

} // namespace
