/*
 * Sends arrival packets to a client world through a test server and checks who then stands in it,
 * under which number and with which look. A typical test calls server.Says with a Player or Npc
 * packet, looks the character up with Find and counts everybody but the hero with Others. The kind
 * of a character is part of its number, so an Npc packet for 7 is found under 7 | MonsterBit or 7
 * | NpcBit. NPC data, the hero's number and the screen state take effect when a packet arrives, so
 * tests change them before they send it.
 */
#include "World/CharacterChanges.h"
#include "World/Items/GroundItems.h"

#include "TestWorld/FilledWorld.h"
#include "TestWorld/Sections.h"
#include "WorldTest.h"

using testing::ElementsAre;

namespace {

struct ArrivalsTest : WorldTest {};

TEST_F(ArrivalsTest, ThePlayersOwnNumberIsTheHero) {
    const char_type& hero = world.hero();
    EXPECT_EQ(hero.id(), HeroId);
    EXPECT_EQ(hero.identity.plain_name, "Mei");
    EXPECT_EQ(hero.identity.label, "$1$2Mei");
    EXPECT_EQ(hero.motion.cur, (Cell{20, 20}));
    // The hero's cell begins at 1200, 600 in the world; with the camera at 830, 360 it appears at
    // 370, 240 on the screen.
    EXPECT_EQ(world.view.camera, (Point{20 * 60 - 370, 20 * 30 - 240}));
    EXPECT_EQ(Others(), 0);
}

TEST_F(ArrivalsTest, TheHerosNewNumberIsNobodyElses) {
    server.Says(Player(7, {21, 20})); // whoever had it has left unnoticed
    world.own.user_id = 7;
    // The number now means the hero, so this packet must fill the hero's record and must not leave
    // the stranger behind under the same number.
    server.Says(Player(7, {5, 5}));
    EXPECT_EQ(Find(7), &world.hero());
    EXPECT_EQ(Others(), 0);
}

TEST_F(ArrivalsTest, WhoComesAgainIsStillOne) {
    server.Says(Player(7, {5, 5}));
    server.Says(Player(7, {6, 5}, {.guild = "Cranes"}));
    EXPECT_EQ(Others(), 1);
    EXPECT_EQ(Find(7)->motion.at, (Cell{6, 5}));
    EXPECT_EQ(Find(7)->identity.label, "$8Cranes$G$1$2Mei");
    // Without a type the packet makes a monster, with type 0x10 an NPC. Each gets its own bit on
    // top of 7, so both stand beside player 7 and the count becomes three.
    server.Says(Npc(7, {6, 5}));
    server.Says(Npc(7, {6, 5}, {.type = 0x10}));
    EXPECT_EQ(Others(), 3);
    EXPECT_TRUE(Find(7 | NpcBit)->identity.agi);
}

// Nobody's number would also be the maker's of all things that nobody has made.
TEST_F(ArrivalsTest, NobodyHasANumberThatTheClientGives) {
    GroundItems ground{world, server.net};
    const char_type* own = world.characters.alloc_local_char({6, 6});
    server.Says(Player(NoCharacter, {5, 5}));
    server.Says(Player(own->id(), {5, 5}));
    // 0x7FFFFFFF, 0xBFFFFFFF and the item's 0xDFFFFFFF each lack one bit of 0xFFFFFFFF, the bit
    // that their kind adds. A check of the number as it was sent would let them pass.
    server.Says(Npc(0x7FFFFFFF, {5, 5}, {.type = 1}));
    server.Says(Npc(0xBFFFFFFF, {5, 5}, {.type = 0}));
    server.Says(PacketWriter{87, 4}.u32(20001).u32(0xDFFFFFFF).u16(1).u16(5).u16(5).upTo(60));
    EXPECT_EQ(Others(), 1);
    EXPECT_EQ(own->motion.at, (Cell{6, 6}));

    // The local object was made without an owner, so it would vanish here if nobody's number
    // counted as one.
    world.effects.RemoveEffectsOfOwner(NoCharacter);
    EXPECT_TRUE(world.hero().live());
    EXPECT_EQ(Others(), 1);
}

TEST_F(ArrivalsTest, LevelsStayWithinTheirTable) {
    // Grades are clamped to 1 to 19: 0 becomes 1 and 25 becomes 19.
    for (auto [sent, step] : {std::pair{0, 1}, {1, 1}, {19, 19}, {25, 19}}) {
        server.Says(Player(7, {5, 5}, {.grade = sent}));
        EXPECT_EQ(Find(7)->identity.step, step);
    }
}

TEST_F(ArrivalsTest, PicturesFollowFromWhatAPlayerIs) {
    // The sums show how pos comes about: the first case gives 3 + 16 + 4 - 8 = 15, the second 1 +
    // 1 + 84 = 86. A code replaces all this, as 85 does, but 0xFFFF falls back to picture 0.
    const struct {
        PlayerData data;
        std::uint32_t pos;
        int shape;
    } cases[] = {
        {{.form = 3, .body = 1, .grade = 2}, 3 + 16 + 4 - 8, 0},
        {{.form = 0x12, .body = 1, .grade = 7, .rank = 4}, 1 + 1 + 84, 5},
        {{.grade = 10, .rank = 3}, 84, 12},
        {{.code = 85}, 85, 1},
        {{.code = 0xFFFF}, 0, 0},
    };
    for (const auto& [data_, pos, shape] : cases) {
        server.Says(Player(7, {5, 5}, data_));
        EXPECT_EQ(Find(7)->identity.pos, pos);
        EXPECT_EQ(Find(7)->identity.essen_flag, shape);
    }
}

// When a character returns from another form, the packet also tells the rank within the grade, if the grade
// doesn't decide it.
TEST_F(ArrivalsTest, ThePlayersOwnFormComesBackAfterADisguise) {
    CharacterChanges changes{world, server.net};
    // Code 85 puts player 7 into another shape, and code 0 ends the disguise; step matters only on
    // the way back.
    const auto form = [](int code, int step) {
        return PacketWriter{212, 15}
            .u32(7)
            .u16(static_cast<unsigned>(code))
            .u8(static_cast<unsigned>(step))
            .u8(0)
            .u8(0)
            .u8(0);
    };
    const struct {
        PlayerData data;
        int shape;
    } cases[] = {{{.grade = 7, .rank = 2}, 3},
                 {{.grade = 7, .rank = 2, .special = 1}, 3},
                 {{.grade = 10, .rank = 3}, 12}};
    for (const auto& [data_, shape] : cases) {
        server.Says(Player(7, {5, 5}, data_));
        const auto& who = Find(7)->identity;
        server.Says(form(85, 0));
        EXPECT_EQ(who.essen_flag, 1);
        // At grade 7 the step decides, so 2 gives shape 3 again. At grade 10 the same step is
        // ignored and shape 12 returns.
        server.Says(form(0, 2));
        EXPECT_EQ(who.essen_flag, shape);
        EXPECT_EQ(who.bSpecialChar, data_.special);
    }
}

TEST_F(ArrivalsTest, ABossIsAnnounced) {
    std::vector<std::uint32_t> bosses;
    const Hook hook = world.OnBoss.Add([&](const char_type& boss) { bosses.push_back(boss.id()); });
    server.Says(Npc(7, {6, 5}));
    // The mere presence of an entry for kind 3 makes a boss; its content may be empty. Number 7
    // came before the entry existed and isn't announced.
    data.npcs.bigMonsters[3] = {};
    server.Says(Npc(8, {6, 5}));
    EXPECT_THAT(bosses, ElementsAre(8 | MonsterBit));
}

TEST(AppearanceTest, SomeNpcsLookLikeHeroes) {
    constexpr int hero = 9, shape = 4;
    FilledWorld village{0};
    NpcProfile npcs;
    npcs.monsterizing[3] = {hero, shape};
    const auto look = AppearanceOf(3, village.sprites, npcs);
    // Without this, two missing pictures would compare as equal below.
    ASSERT_TRUE(look.sprite);
    EXPECT_EQ(look.sprite, village.sprites.get_hero_image(hero));
    EXPECT_EQ(look.essen_flag, shape);
}

TEST_F(ArrivalsTest, BeastsWithTheSamePicturesDifferInColour) {
    Sections npcs{files.folder, {1, 0, 0, 1, 0, 0}};
    npcs.Ints({3, 0, 203}).Text("red wolf").Ints({3, 255, 128, 64, 40});
    npcs.Write("data\\ext\\npc_info.dat");
    // The table must be loaded before the wolf arrives, since picture and colour are taken from it
    // then. Kind 3 is shown with picture 203, so pos differs from the kind that was sent.
    ASSERT_TRUE(data.npcs.Load_Profile_NPC(files.folder));
    server.Says(Npc(7, {6, 5}));
    const char_type& wolf = *Find(7 | MonsterBit);
    EXPECT_EQ(wolf.identity.pos, 203);
    EXPECT_EQ(wolf.tint.kind, (Colour{255, 128, 64, 40}));
}

TEST_F(ArrivalsTest, RefusesWhatMakesNoSense) {
    server.Says(Player(7, {5, 5}, {.last = 2}));
    // Heard hands over the replies since the last call, so the next check sees only the two
    // refusals for the wrong state.
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{254, 7}.u8(4).u8(0)));
    state.app = AppState::Loading;
    server.Says(Player(7, {5, 5}));
    state.app = AppState::FrontEnd;
    server.Says(Player(7, {5, 5}));
    const auto wrongState = PacketWriter{254, 5}.u8(4).u8(0);
    EXPECT_THAT(server.Heard(), ElementsAre(wrongState, wrongState));
    EXPECT_EQ(Others(), 0);

    // The app state is still FrontEnd here; entering the world is enough for arrivals to be
    // accepted.
    state.ScreenState = Screen::EnteringWorld;
    server.Says(Player(7, {5, 5}));
    EXPECT_EQ(Others(), 1);
}

TEST_F(ArrivalsTest, AFullTableTakesNobodyIn) {
    // Fills each slot below the hero's. The numbers start at 1000 so that 7 stays unused and Find
    // can't meet one of these.
    for (std::uint32_t id = 1000; id < 1000 + CharacterTable::HeroSlot; ++id)
        world.characters.Enter(*world.characters.find_free_char_slot(), id);
    server.Says(Player(7, {5, 5}));
    server.Says(Npc(7, {5, 5}));
    EXPECT_EQ(Find(7), nullptr);
    EXPECT_EQ(Find(7 | MonsterBit), nullptr);
    EXPECT_EQ(world.hero().id(), HeroId);
}

TEST_F(ArrivalsTest, WhoComesIntoSightFadesIn) {
    server.Says(Player(7, {20, 20}));
    EXPECT_TRUE(Find(7)->fade.running());
    server.Says(Player(8, {50, 20}));
    EXPECT_FALSE(Find(8)->fade.running());
    // After this packet has set the hero down, arrivals count as already present. The cell is the
    // same as that of player 7, who did fade in.
    server.Says(PacketWriter{12, 0}.u16(20).u16(20).u16(1).u32(0));
    server.Says(Player(9, {20, 20})); // this character was there before the hero
    EXPECT_FALSE(Find(9)->fade.running());
}

TEST_F(ArrivalsTest, AnNpcMayArriveDying) {
    server.Says(Npc(7, {20, 20}, {.status = 2}));
    char_type* wolf = Find(7 | MonsterBit);
    EXPECT_EQ(wolf->animation.action, Action::Dying);
    // The pointer must not be used after this, because the dying wolf leaves the table when its
    // animation is over.
    Play({}, 100);
    EXPECT_EQ(Others(), 0);

    server.Says(Npc(7, {20, 20}));
    // Status 3 takes away the wolf that is already there, without a dying animation in between.
    server.Says(Npc(7, {20, 20}, {.status = 3}));
    EXPECT_EQ(Others(), 0);
}

} // namespace
