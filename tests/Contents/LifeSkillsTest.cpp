/*
 * Plays gathering work against a scripted server: the hero stands near a rock and a herb, a test
 * puts a tool in the hand, clicks, feeds in the server's packets and compares what the client
 * sends back. A round runs from the click's 143, 1 over the server's 143, 1 with a duration to the
 * client's 143, 2 once that time is up, and 143, 3 ends it. Reading the heard packets also empties
 * their list, so a check covers what was sent since the last reading.
 */
#include "LifeSkills/LifeSkills.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Glade = 221;
constexpr std::uint32_t Rock = 900, Herb = 901;
constexpr int Hoe = 25001, Sickle = 26001, Pickaxe = 28001;

// The number 143, 1 is used in both directions: the client names its target, and the server
// replies whether work starts and how long it lasts.
PacketWriter Begin(int type, std::uint32_t target) { return PacketWriter{143, 1}.u8(type).u32(target); }
PacketWriter Begun(int type, bool works, unsigned time) {
    return PacketWriter{143, 1}.u8(type).u8(works).u32(time);
}
PacketWriter Ended(int type) { return PacketWriter{143, 3}.u8(type); }
PacketWriter Result(int type) { return PacketWriter{143, 2}.u8(type); }

struct LifeSkillsTest : testing::Test {
    HeroWorld glade{Glade, {12, 22}};
    LifeSkills skills{glade.tools};

    void SetUp() override {
        glade.server.Says(HeroWorld::Npc(Rock, 1924, true, {15, 22}));
        glade.server.Says(HeroWorld::Npc(Herb, 1568, true, {15, 24}));
        glade.Play(5);
    }
    // Worn place 4 is where the skills look for a tool. A later call puts its tool in the place of
    // the one before.
    void Hold(int tool) {
        equip_data item;
        item.type = ItemType::Weapon;
        item.serial = static_cast<std::uint32_t>(tool);
        item.id = tool;
        item.amount = 1;
        (void)glade.world.items.Put({ItemContainer::Worn, 4}, item);
    }
    // Clicks, and returns what the client sends about life skills.
    std::vector<PacketWriter> Click(Cell cell) {
        // Drops what was sent earlier, so that the result belongs to this click.
        glade.server.Heard();
        glade.Click(cell);
        glade.Play(150);
        return Heard();
    }
    std::vector<PacketWriter> Heard() {
        auto heard = glade.server.Heard();
        // Other packets, such as the 22, 0 sent on leaving an object, would upset the exact
        // comparisons.
        std::erase_if(heard, [](const PacketWriter& packet) { return packet.key().main != 143; });
        return heard;
    }
    bool Works() { return glade.world.ask.worksAtTrade(); }
};

TEST_F(LifeSkillsTest, AClickBeginsToDigUntilSomethingFallsOut) {
    Hold(Pickaxe);
    EXPECT_THAT(Click({15, 22}), ElementsAre(Begin(4, Rock)));
    glade.server.Says(Begun(4, true, 1000));
    EXPECT_TRUE(Works());
    glade.Play(30);
    EXPECT_THAT(Heard(), IsEmpty());
    glade.Play(60);
    EXPECT_THAT(Heard(), ElementsAre(Result(4))) << "once";
    // The next round starts before 143, 3 has closed the first one, and must still give a result
    // of its own.
    glade.server.Says(Begun(4, true, 1000)); // too early
    glade.Play(90);
    EXPECT_THAT(Heard(), ElementsAre(Result(4)));
    glade.server.Says(Ended(4));
    // A repeated end changes nothing.
    glade.server.Says(Ended(4));
    EXPECT_FALSE(Works());
    glade.Play(90);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(Click({15, 22}), ElementsAre(Begin(4, Rock))) << "and again";
}

TEST_F(LifeSkillsTest, TheServerBeginsToFarm) {
    constexpr int gardener = 39;
    glade.server.Says(HeroWorld::Npc(902, gardener, false, {13, 22}));
    Click({13, 22}); // the hero is still in front of the object
    Hold(Hoe);
    glade.server.Says(Begun(1, true, 3000));
    glade.server.Says(PacketWriter{212, 25}.u32(HeroWorld::HeroId).u8(1));
    EXPECT_TRUE(glade.hero().animation.works);
    glade.Play(200);
    // The unfiltered list is compared here, so a whole round of 3000 may send nothing except its
    // result.
    EXPECT_THAT(glade.server.Heard(), ElementsAre(Result(1))) << "the server ends the work";
    glade.server.Says(Ended(1));
    EXPECT_FALSE(glade.hero().animation.works);
}

TEST_F(LifeSkillsTest, WhoWalksAwayOrFallsHasStopped) {
    Hold(Pickaxe);
    Click({15, 22});
    glade.server.Says(Begun(4, true, 2000));
    glade.server.Heard();
    glade.Click({11, 26});
    glade.Play(40);
    EXPECT_FALSE(Works());
    constexpr int direction = 5, stop = 2;
    EXPECT_THAT(glade.server.Heard(), Contains(PacketWriter{22, 0}.u32(Rock).u8(direction).u8(stop)));
    // Long enough for a round of 3000 in the farming test, so a timer still running for these 2000
    // would show itself by a result.
    glade.Play(200);
    EXPECT_THAT(Heard(), IsEmpty());

    for (Event<void()>* end : {&glade.world.OnDeath, &glade.world.OnArrived}) {
        // Work has to begin anew for each event, because the one before has already stopped it.
        glade.server.Says(Begun(4, true, 2000));
        (*end)();
        EXPECT_FALSE(Works());
    }
    glade.server.Says(Begun(4, true, 2000));
    glade.world.items.Take({ItemContainer::Worn, 4});
    EXPECT_FALSE(Works()) << "without a tool";
}

TEST_F(LifeSkillsTest, SomeThingsNeedTheirOwnTool) {
    EXPECT_THAT(Click({15, 22}), IsEmpty());
    Hold(Hoe); // with a hoe only the server can start the work
    EXPECT_THAT(Click({15, 22}), IsEmpty());
    Hold(Pickaxe);
    EXPECT_THAT(Click({15, 24}), IsEmpty());
    Hold(Sickle);
    EXPECT_THAT(Click({15, 24}), ElementsAre(Begin(2, Herb)));
}

TEST_F(LifeSkillsTest, NobodyWorksBesideAMurderer) {
    Hold(Pickaxe);
    Click({15, 22});
    // A refusal leaves the pickaxe in the hand as long as the hero's own pk_level is not 1.
    glade.server.Says(Begun(4, false, 0));
    EXPECT_FALSE(Works());
    EXPECT_FALSE((glade.world.items[{ItemContainer::Worn, 4}].empty()));
    EXPECT_THAT(Click({15, 22}), ElementsAre(Begin(4, Rock))) << "the player can try again";
    // With pk_level 1 the same refusal also disarms the hero: the client reports the tool with
    // 130, 2 and moves it to the first inventory place.
    glade.hero().identity.pk_level = 1;
    glade.server.Heard();
    glade.server.Says(Begun(4, false, 0));
    EXPECT_THAT(glade.server.Heard(), ElementsAre(PacketWriter{130, 2}.u32(Pickaxe)));
    EXPECT_EQ(glade.world.items[ItemContainer::Inventory][0].id, Pickaxe);
}

} // namespace
