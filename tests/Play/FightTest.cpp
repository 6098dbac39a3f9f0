/*
 * Plays fights and deaths of the hero with clicks from the player's side and packets from the
 * server's side, then compares what the client sends back and which action and phase the hero is
 * in. Says hands the client a packet, Play lets frames pass, and Heard returns what was sent since
 * the last call and empties the list. A test therefore has to call Heard before the part it
 * measures, or earlier packets spoil an exact comparison. FightTest sets up the field and the
 * wolf, and DeathTest adds the exit menu with its question about resurrection.
 */
#include "HeroDeath/HeroDeath.h"
#include "Play/ExitMenu.h"
#include "Play/HeroAttack.h"
#include "Play/PlayController.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::uint32_t Walls = 1; // owner of the cells that are blocked

// The hero is on the village's market, with a wolf nearby.
struct FightTest : testing::Test {
    static constexpr Cell Start{16, 44};
    static constexpr std::uint32_t Wolf = 7;
    // The order of these members matters: death is built from the tools of village, so village has
    // to be built first and destroyed last.
    HeroWorld village{0, Start};
    HeroDeath death{village.tools};

    FightTest() {
        // Frees 16 by 16 cells, x from 8 to 23 and y from 38 to 53, so the steps expected below
        // don't depend on the map. Tests that need a wall overwrite single cells with another
        // mark.
        for (int x = 8; x < 24; ++x)
            for (int y = 38; y < 54; ++y) village.world.zones.current()->set_object_mask(Walls, {x, y}, 30);
        // The wolf stands three cells east of Start in the same row, so two steps bring the hero
        // next to it.
        village.server.Says(HeroWorld::Npc(Wolf, 1, true, {19, 44}));
        village.Play(30);
        // Throws away what was sent during the setup, because several tests compare the whole
        // list.
        village.server.Heard();
    }
    // The plain id isn't enough for the lookup, it needs MonsterBit. The result is dereferenced
    // unchecked, so the wolf has to be in the village.
    char_type& wolf() { return *village.world.characters.find_char_index(Wolf | MonsterBit); }

    static PacketWriter Step(Cell from, Cell to, int direction) {
        return PacketWriter{11, 0}.u16(from.x).u16(from.y).u16(to.x).u16(to.y).u8(direction);
    }
    // In these tests the last byte is 0 for a request against a monster, 1 against a player and 2
    // when the hero leaves his opponent.
    static PacketWriter Attack(std::uint32_t whom, int direction, int use) {
        return PacketWriter{22, 0}.u32(whom).u8(direction).u8(use);
    }
    // Here the hero is the one who strikes and the wolf is struck, so this packet starts the
    // hero's motion.
    static PacketWriter Blow(int damage) {
        return PacketWriter{26, 0}.u8(0).u32(HeroWorld::HeroId).u8(2).u8(1).u32(Wolf).u8(1).u8(0).u32(damage);
    }
};

// The exact packets of an attack: the hero runs to the wolf and requests the attack once. The server's blows
// start the motions. When the wolf moves, the hero follows and requests it again. When the player sends the
// hero away, the server is told that, too.
TEST_F(FightTest, TheRoadOfAnAttack) {
    auto& hero = village.hero();
    village.Click({19, 44});
    village.Play(80);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Step(Start, {17, 44}, 2), Step({17, 44}, {18, 44}, 2),
                                                    PacketWriter{40, 0}.u8(2), Attack(Wolf, 2, 0)));
    // The request alone starts no motion. The hero stands until the server's blow arrives.
    EXPECT_EQ(hero.animation.action, Action::Standing);

    village.server.Says(Blow(30));
    EXPECT_EQ(hero.animation.action, Action::Attacking);
    village.Play(300);
    EXPECT_EQ(hero.animation.action, Action::Attacking) << "the hero goes on between two blows";
    // A second click on the same opponent must not repeat the request, so nothing may be heard.
    village.Click({19, 44}); // the player clicks again
    village.Play(60);
    EXPECT_THAT(village.server.Heard(), IsEmpty());

    // The wolf goes from x 19 to 20, which leaves the hero at 18 one step short. He steps to 19
    // and has to request the attack anew.
    village.server.Says(PacketWriter{91, 0}.u32(Wolf).u16(20).u16(44).u8(2));
    village.Play(120);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Step({18, 44}, {19, 44}, 2), Attack(Wolf, 2, 0)));

    // Ten frames are enough for the first step west only. The farewell already carries the new
    // direction 6, not the 2 in which he fought.
    village.Click({17, 44});
    village.Play(10);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Step({19, 44}, {18, 44}, 6), Attack(Wolf, 6, 2)));
}

TEST_F(FightTest, AGiantIsStruckFromItsEdgeAndDoesntFlinch) {
    constexpr std::uint32_t giantId = 8;
    constexpr int kind = 2;
    // Set before the giant appears, so that its size and hold are known from its first frame.
    village.data.npcs.bigMonsters[kind] = {.size = 3, .hold = true};
    village.server.Says(HeroWorld::Npc(giantId, kind, true, {22, 46}));
    village.Play(30);
    village.server.Heard();
    village.Click({22, 46});
    village.Play(150);
    EXPECT_THAT(village.server.Heard(), testing::Contains(Attack(giantId, 2, 0)));
    // The hero stops at x 20, two cells from the giant's own cell at 22. Beside the wolf he stops
    // one cell away.
    EXPECT_EQ(village.hero().motion.at, (Cell{20, 46}));

    char_type& giant = *village.world.characters.find_char_index(giantId | MonsterBit);
    // Calls the animator directly, without a blow from the server. A kind with hold set has to
    // remain Standing.
    village.world.animator.set_char_hit_action(giant);
    EXPECT_EQ(giant.animation.action, Action::Standing);
}

TEST_F(FightTest, AWallDoesntSaveTheWolf) {
    // The wall fills x 18 from y 40 to 47, between the hero at 16 and the wolf at 19. The free
    // cells above and below it leave a way round.
    for (int y = 40; y < 48; ++y) village.world.zones.current()->set_object_mask(Walls, {18, y}, 2);
    village.Click({19, 44});
    village.Play(400);
    // Only the packet's key is compared, because the direction of the attack depends on the side
    // from which the hero arrives.
    EXPECT_THAT(village.server.Heard(),
                testing::Contains(testing::Property(&PacketWriter::key, testing::Eq(CPacketKey{22, 0}))));
}

TEST_F(FightTest, ABiteDoesntMakeTheHeroForgetTheFight) {
    village.world.own.hit = village.world.own.max_hit = 100;
    village.Click({19, 44});
    village.Play(20);
    // The first flinch comes after 20 frames, while the hero is still busy with the way or the
    // request. Each one replaces his running animation, yet the plan to attack has to outlast all
    // three.
    for (int bite = 0; bite < 3; ++bite) {
        village.hero().animation.Begin(Action::Flinching, char_type::Animation::Hit, village.world.now());
        village.Play(60);
    }
    village.Play(60);
    EXPECT_THAT(village.server.Heard(), testing::Contains(Attack(Wolf, 2, 0)));
    EXPECT_EQ(village.hero().animation.phase, Phase::Fighting);
}

TEST_F(FightTest, TheLastBlowIsSeenToItsEnd) {
    village.Click({19, 44});
    village.Play(80);
    village.server.Says(Blow(30));
    // The wolf dies right after the blow, before a frame has passed, so the motion has only just
    // begun.
    village.server.Says(PacketWriter{36, 0}.u32(Wolf));
    village.Frame();
    EXPECT_EQ(village.hero().animation.action, Action::Attacking);
    // Emptied after the first frame, so the farewell expected below has to be sent later than
    // that.
    village.server.Heard();
    village.Play(200);
    EXPECT_EQ(village.hero().animation.action, Action::Standing);
    EXPECT_EQ(village.hero().animation.phase, Phase::Idle);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Attack(Wolf, 2, 2)));
}

TEST_F(FightTest, TheServerHearsWhomTheHeroLeavesEvenAfterAReset) {
    village.Click({19, 44});
    village.Play(80);
    village.server.Heard();
    // The reset clears the target, and still the next frames must name the wolf in the farewell.
    // Whom the server was told about therefore has to be remembered apart from the plan.
    village.controller.play_reset_targets();
    village.Play(10);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Attack(Wolf, 2, 2)));
}

TEST_F(FightTest, OthersMayRefuseOrKnowBetter) {
    auto& places = village.controller.attack.places;
    // A function that returns true refuses the attack, and then no packet 22 goes out at all. It
    // stays in force as long as its Hook is held.
    Hook other = places.Add(AttackPlace::Boss, [](AttackWish&) { return true; });
    // Starts each try without a target and keeps only packets with main number 22, so steps and
    // turns don't count.
    const auto attack = [&] {
        village.controller.play_reset_targets();
        village.Play(10);
        village.Click({19, 44});
        village.Play(80);
        auto heard = village.server.Heard();
        std::erase_if(heard, [](const PacketWriter& packet) { return packet.key().main != 22; });
        return heard;
    };
    EXPECT_THAT(attack(), IsEmpty());
    // Assigning to the Hook also removes the refusing function. The new one returns false, which
    // lets the attack go on, but with the changed target: the request names 99 and not the wolf.
    other = places.Add(AttackPlace::Boss, [](AttackWish& wish) {
        wish.target = 99;
        return false;
    });
    EXPECT_THAT(attack(), testing::Contains(Attack(99, 2, 0)));
}

TEST_F(FightTest, PlayersFightOnlyWhereTheyMayAndOnPurpose) {
    constexpr std::uint32_t rival = 8;
    // Puts the hero on a cell and the rival one cell east of him, so he can strike in direction 2
    // without a step. Returns how many requests the click caused.
    const auto attacks = [&](Cell at) {
        village.server.Says(PacketWriter{12, 0}.u16(at.x).u16(at.y).u16(0).u32(0));
        village.server.Says(HeroWorld::Player(rival, at + Cell{1, 0}));
        village.Play(60);
        village.server.Heard();
        village.Click(at + Cell{1, 0});
        village.Play(20);
        return std::ranges::count(village.server.Heard(), Attack(rival, 2, 1));
    };
    constexpr Cell market = Start, duellingGround{4, 60};
    // Set by hand here. In the game's input a left press works it out anew, as the tests of
    // InputRouter show.
    village.input.attack_allowed = true;
    EXPECT_EQ(attacks(market), 0);
    EXPECT_EQ(attacks(duellingGround), 1);
    village.input.attack_allowed = false;
    EXPECT_EQ(attacks(duellingGround), 0);
}

TEST_F(FightTest, SomeTrainOnlyWithTheirOwnRank) {
    // At grade 3 the boss kind 1 accepts rank 3 and refuses 2, while kind 11 accepts 2 and refuses
    // 4. Grade 0 accepts even rank 9.
    const struct {
        int boss, grade, rank;
        bool trains;
    } cases[] = {{1, 3, 3, true}, {1, 3, 2, false}, {11, 3, 2, true}, {11, 3, 4, false}, {1, 0, 9, true}};
    for (const auto& [boss, grade, rank, trains] : cases) {
        wolf().role.boss_kind = boss;
        wolf().role.training_grade = grade;
        village.world.own.fame_rank = rank;
        // Without this, the wolf chosen in the first case would still be the target in the second,
        // which expects none.
        village.controller.play_reset_targets();
        village.Click({19, 44});
        village.Frame();
        EXPECT_EQ(village.controller.plan().target.id == wolf().id(), trains) << boss << ' ' << grade;
    }
}

// Adds what a death needs. The menu gets end.exit and parts of village, so end has to stay
// declared before it.
struct DeathTest : FightTest {
    RecordedExit end;
    ExitMenu menu{{.places = village.places,
                   .state = village.state,
                   .ui = village.ui,
                   .fonts = village.screen.fonts,
                   .net = village.server.net,
                   .exit = end.exit}};

    static PacketWriter Answer(bool here) { return PacketWriter{248, 0}.u8(here); }
    // The flag goes out as 1 or 0 and decides whether the player is asked. At about sixty frames a
    // second, 3000 frames are some fifty seconds, so a late second answer would be noticed too.
    void Die(bool asks) {
        village.server.Heard();
        village.server.Says(PacketWriter{246, 0}.u32(asks));
        village.Play(3000);
    }
    // The server revives the hero. He must stand again with his fade back at 0 before the next
    // death starts.
    void Rise() {
        village.server.Says(PacketWriter{212, 3}.u8(0).u32(HeroWorld::HeroId));
        village.Play(100);
        EXPECT_EQ(village.hero().animation.action, Action::Standing);
        EXPECT_EQ(village.hero().fade.counter, 0);
    }
    // Runs the button's handler directly, so the pointer and the routing of clicks play no part.
    void Press(int button) {
        auto& table = village.ui.table;
        table.at(button)->onClick(*table.at(button));
    }
};

TEST_F(DeathTest, OneAnswerForEachDeath) {
    // Nobody is asked, so the client answers true by itself, and once.
    Die(false);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Answer(true)));
    Rise();

    constexpr int yes = 89, no = 90;
    // Both buttons take the same road: silence while the question is open, then one answer, true
    // for 89 and false for 90, and a closed menu.
    for (int button : {yes, no}) {
        Die(true);
        EXPECT_EQ(village.state.exitMenu, ExitMenu::Resurrection);
        EXPECT_THAT(village.server.Heard(), IsEmpty());
        Press(button);
        village.Play(200);
        EXPECT_THAT(village.server.Heard(), ElementsAre(Answer(button == yes)));
        EXPECT_EQ(village.state.exitMenu, ExitMenu::Closed);
        Rise();
    }

    // The question is still open when the hero rises. It has to close without an answer.
    Die(true);
    Rise(); // another player has revived the hero
    EXPECT_EQ(village.state.exitMenu, ExitMenu::Closed);
    EXPECT_THAT(village.server.Heard(), IsEmpty());
}

} // namespace
