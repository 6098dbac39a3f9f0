/*
 * Sends packets as the server would and checks what other players and monsters do in the frames
 * after them. Come brings a character in, and Play runs frames, delivers packets at their frame
 * and lets a test look after each one. Orders such as turns wait in motion.queue, so their effect
 * shows only once frames run. Packets carry the bare number, while a monster is found under that
 * number with MonsterBit.
 */
#include "WorldTest.h"

using testing::Each;
using testing::ElementsAre;
using testing::Le;

namespace {

struct OtherCharactersTest : WorldTest {
    char_type& Come(const PacketWriter& packet, std::uint32_t id) {
        server.Says(packet);
        // Find's result is used unchecked, so the packet must have created exactly this id, with
        // its kind bit if it has one.
        char_type& character = *Find(id);
        character.animation.sprite = SpritesOf({4, 4, 4, 2, 4, 4, 4});
        return character;
    }
};

TEST_F(OtherCharactersTest, APlayerWalksSmoothly) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    std::vector<Said> steps;
    // One order every 11 frames, the last at frame 110. The other 150 frames let the player finish
    // and come to rest.
    for (int step = 1; step <= 10; ++step) steps.push_back({step * 11, Move(7, {20 + step, 20}, 2)});

    std::vector<int> ways;
    int last = 370;
    Play(steps, 260, [&] {
        ways.push_back(mei.screen().x - last);
        last = mei.screen().x;
    });
    EXPECT_EQ(mei.motion.at, (Cell{30, 20}));
    EXPECT_EQ(mei.animation.dir, 2);
    EXPECT_EQ(mei.animation.action, Action::Standing);
    // Ten cells of 60 pixels each. At one cell in 11 frames a steady walk needs about 5.5 pixels a
    // frame, so 6 leaves no room for jumps.
    EXPECT_EQ(std::accumulate(ways.begin(), ways.end(), 0), 600);
    EXPECT_THAT(ways, Each(testing::AllOf(testing::Ge(0), Le(6))));
}

// After a second and a half without network, all orders of that time arrive at once.
TEST_F(OtherCharactersTest, WhoLagsBehindCatchesUpSmoothly) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    constexpr int stepCount = 40, pace = 11, lost = 100, back = 190; // in frames
    std::vector<Said> steps;
    for (int step = 1; step <= stepCount; ++step) {
        const int sent = step * pace;
        // Steps 10 to 17 would be sent at frames 110 to 187, inside the gap, so these eight orders
        // all arrive at frame 190.
        steps.push_back({sent > lost && sent < back ? back : sent, Move(7, {20 + step, 20}, 2)});
    }
    int last = 370, frame = 0, behind = 0, fastest = 0;
    bool rested = false;
    Play(steps, stepCount * pace, [&] {
        const int way = mei.screen().x - last;
        last = mei.screen().x;
        fastest = std::max(fastest, way);
        EXPECT_GE(way, 0) << frame;
        // Cells ordered by now less cells walked. It is overwritten in each frame, so the check
        // after Play sees the last value.
        behind = frame / pace - (mei.motion.at.x - 20);
        // Standing still counts only after the gap, because within it the player may run out of
        // orders.
        if (frame++ > back) rested |= mei.animation.action != Action::Walking;
    });
    EXPECT_LE(behind, 3); // as before the interruption
    // Catching up may be faster than the usual 6 pixels, but not more than half a cell in a frame.
    EXPECT_LE(fastest, 30) << "the player jumps";
    EXPECT_FALSE(rested);
}

TEST_F(OtherCharactersTest, TheHeroDoesntLeaveLikeTheOthers) {
    // The same packet makes other players leave, as WhoLeavesInSightFades shows. With the hero's
    // number it must change nothing.
    server.Says(PacketWriter{3, 0}.u32(HeroId));
    Play({}, 100);
    EXPECT_TRUE(world.hero().live());
    EXPECT_FALSE(world.hero().fade.gone());
}

TEST_F(OtherCharactersTest, EachDoesOneThingAfterTheOther) {
    char_type& wolf = Come(Npc(7, {20, 20}), 7 | MonsterBit);
    using Moment = std::pair<int, Cell>;
    std::vector<Moment> seen;
    // All three orders arrive at frame 0, and the wolf still walks there, walks back and only then
    // dies.
    Play({{0, PacketWriter{91, 0}.u32(7).u16(21).u16(21).u8(3)},
          {0, PacketWriter{91, 0}.u32(7).u16(20).u16(20).u8(7)},
          {0, PacketWriter{36, 0}.u32(7)}},
         150, [&] {
             Moment now{wolf.animation.action, wolf.motion.at};
             // Keeps a moment only if it differs from the last one, which shrinks 150 frames to
             // six entries.
             if (seen.empty() || seen.back() != now) seen.push_back(now);
         });
    EXPECT_THAT(seen, ElementsAre(Moment{Action::Standing, {20, 20}}, Moment{Action::Walking, {20, 20}},
                                  Moment{Action::Walking, {21, 21}}, Moment{Action::Walking, {20, 20}},
                                  Moment{Action::Standing, {20, 20}}, Moment{Action::Dying, {20, 20}}));
}

TEST_F(OtherCharactersTest, TheDeadLieThereFadeAndMakeRoom) {
    char_type& wolf = Come(Npc(7, {20, 20}), 7 | MonsterBit);
    server.Says(PacketWriter{36, 0}.u32(7));
    int lies = 0, fades = 0;
    Play({}, 600, [&] {
        // The reference outlives the wolf's stay in the world, so frames after it has gone must
        // not count.
        if (!wolf.live()) return;
        (wolf.fade.running() ? fades : lies) += wolf.animation.action == Action::Dying;
    });
    EXPECT_EQ(Others(), 0);
    EXPECT_GT(lies, 100);
    EXPECT_GT(fades, 50);
}

TEST_F(OtherCharactersTest, WhoLeavesInSightFades) {
    Come(Player(7, {20, 20}), 7);
    Come(Player(8, {90, 20}), 8);
    // Player 8 stands 70 cells away and is gone at once. Player 7 is near, and still counts until
    // the fading is over.
    server.Says(PacketWriter{3, 0}.u32(8));
    server.Says(PacketWriter{3, 0}.u32(7));
    EXPECT_EQ(Others(), 1);
    Play({}, 100);
    EXPECT_EQ(Others(), 0);
}

TEST_F(OtherCharactersTest, SomeVanishAtOnce) {
    for (std::uint32_t id : {7, 8, 9}) Come(Player(id, {20, 20}), id);
    // The wolf, a player and an item on the ground share the number 7 and differ only in the bits
    // of the id.
    Come(Npc(7, {20, 20}), 7 | MonsterBit);
    world.characters.Enter(*world.characters.find_free_char_slot(), 7 | GroundItemBit);
    server.Says(PacketWriter{161, 0}.u32(7));
    server.Says(PacketWriter{162, 0}.u32(7));
    server.Says(PacketWriter{163, 0}.u32(7));
    // 166 carries a cell as well: 8 vanishes because the cell is near the hero, while 9 stays.
    server.Says(PacketWriter{166, 0}.u32(8).u16(20).u16(20));
    server.Says(PacketWriter{166, 0}.u32(9).u16(90).u16(20)); // too far away from the hero
    Frame();
    EXPECT_EQ(Others(), 1);
    EXPECT_TRUE(Find(9));
}

TEST_F(OtherCharactersTest, TheDyingDontObey) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    mei.animation.action = Action::Dying;
    world.hero().effect_target = 0;
    server.Says(Move(7, {21, 20}, 2));
    server.Says(PacketWriter{40, 0}.u32(7).u8(1));
    // A dying player's orders aren't even queued, so nothing is left to be carried out later.
    EXPECT_TRUE(mei.motion.queue.empty());
    EXPECT_EQ(mei.animation.dir, 4);
}

TEST_F(OtherCharactersTest, WhoTurnsGetsUp) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    mei.animation.action = Action::Resting;
    // Getting up happens as the packet arrives, but the turn itself waits for the next frame.
    server.Says(PacketWriter{40, 0}.u32(7).u8(1));
    EXPECT_EQ(mei.animation.action, Action::Standing);
    Frame();
    EXPECT_EQ(mei.animation.dir, 1);
}

TEST_F(OtherCharactersTest, NobodyRemembersMoreThan255Steps) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    // No frame runs in between, so nothing empties the queue and it stops growing at 255.
    for (int step = 0; step < 300; ++step) server.Says(PacketWriter{40, 0}.u32(7).u8(step % 8));
    EXPECT_EQ(mei.motion.queue.size(), 255u);

    // Leaving must work even with a full queue: the size stays 255, and yet the player is gone
    // after the frames that follow.
    server.Says(PacketWriter{161, 0}.u32(7));
    EXPECT_EQ(mei.motion.queue.size(), 255u);
    Play({}, 300);
    EXPECT_FALSE(Find(7)) << "leaving isn't forgotten";
}

TEST_F(OtherCharactersTest, ABlowIsFollowedByAnotherWhileThereIsAnEnemy) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    char_type& wolf = Come(Npc(8, {21, 20}), 8 | MonsterBit);
    mei.effect_target = wolf.id();
    // A single order is enough for 120 frames of attacking, since effect_target names a living
    // enemy. Once the wolf is dying, the blows end within 60 frames.
    QueueStep(mei, {.kind = MoveStep::Kind::Attack, .argument = 2});
    int strikes = 0;
    Play({}, 120, [&] { strikes += mei.animation.action == Action::Attacking; });
    EXPECT_EQ(strikes, 120);
    wolf.animation.action = Action::Dying;
    Play({}, 60);
    EXPECT_EQ(mei.animation.action, Action::Standing);
}

TEST_F(OtherCharactersTest, OnlyTheChosenOnesGaugeIsShown) {
    world.gauge.id = 7 | MonsterBit;
    server.Says(PacketWriter{92, 1}.u32(8).u32(50).u32(100));
    EXPECT_FALSE(world.gauge.known);
    // The number in the packet has no MonsterBit and still matches the chosen monster.
    server.Says(PacketWriter{92, 1}.u32(7).u32(50).u32(100));
    EXPECT_TRUE(world.gauge.known);
    EXPECT_EQ(world.gauge.hit, 50u);
}

TEST_F(OtherCharactersTest, AStrangerDoesntInheritTheGaugeOfWhoHadTheNumberBefore) {
    const PacketWriter health = PacketWriter{92, 1}.u32(7).u32(50).u32(100);
    world.gauge.id = 7;
    Come(Player(7, {20, 20}), 7);
    Come(Player(8, {21, 20}), 8);
    server.Says(health);
    world.characters.reset_char(*Find(8));
    EXPECT_TRUE(world.gauge.known) << "somebody else has left";
    // Forgets the health but keeps gauge.id, so a later report for 7 fills the gauge again without
    // a new choice.
    world.characters.reset_char(*Find(7));
    EXPECT_FALSE(world.gauge.known);
    Come(Player(7, {20, 20}), 7);
    EXPECT_FALSE(world.gauge.known);
    server.Says(health);
    EXPECT_TRUE(world.gauge.known) << "the same enemy can come back";
}

TEST_F(OtherCharactersTest, AHitInterruptsAndPasses) {
    char_type& mei = Come(Player(7, {20, 20}), 7);
    // The hit takes effect in the next frame and must also leave the phase idle, not just the
    // action.
    QueueStep(mei, {.kind = MoveStep::Kind::Hit});
    Frame();
    EXPECT_EQ(mei.animation.action, Action::Flinching);
    Play({}, 200);
    EXPECT_EQ(mei.animation.action, Action::Standing);
    EXPECT_EQ(mei.animation.phase, Phase::Idle);
}

} // namespace
