/*
 * Drives the movement functions on bare characters, with no world or server, and checks cells,
 * pixel offsets, facing and reach. Most tests set a target, let update_char_move_offset run a
 * number of times and read the motion it leaves behind. The later ones check where the hero is
 * drawn, and how a character turns to and approaches a target.
 */
#include "World/Movement.h"

#include <gtest/gtest.h>

namespace {

char_type Standing(Cell at) {
    char_type character;
    character.motion.StandOn(at);
    return character;
}

// The loop has no limit of its own, so a target that can't be reached hangs the test.
int MovesFor(char_type& character, Cell to) {
    character.motion.target = to;
    int moves = 0;
    while (!character.motion.arrived()) {
        update_char_move_offset(character);
        ++moves;
    }
    return moves;
}

TEST(MovementTest, EachSpeedHasItsNumberOfMoves) {
    // Speed 0 takes 2 moves for a cell and speed 8 takes 10, but speed 9 takes 2 again.
    const int moves[] = {2, 3, 4, 5, 6, 7, 8, 9, 10, 2};
    for (int speed = 0; speed < 10; ++speed) {
        auto walker = Standing({5, 5});
        walker.motion.base_speed = speed;
        // Two diagonal steps, then one sideways and one down: all take equally many moves.
        for (Cell to : {Cell{6, 4}, {5, 5}, {4, 5}, {4, 6}}) {
            EXPECT_EQ(MovesFor(walker, to), moves[speed]) << speed;
            EXPECT_EQ(walker.motion.offset, PointF{}) << speed;
        }
    }
}

TEST(MovementTest, WhoWalksOnNeverStandsInBetween) {
    auto walker = Standing({5, 5});
    MovesFor(walker, {6, 5});
    // Arriving doesn't end moving(). Only an update without a new target does, so there is no
    // standing frame between two cells.
    EXPECT_TRUE(walker.motion.moving());
    MovesFor(walker, {7, 5});
    EXPECT_TRUE(walker.motion.moving());
    update_char_move_offset(walker);
    EXPECT_FALSE(walker.motion.moving());
}

TEST(MovementTest, AWalkerWhoTurnsBackRestsOnTheOldCell) {
    for (int speed = 0; speed < 10; ++speed) {
        auto walker = Standing({5, 5});
        walker.motion.base_speed = speed;
        walker.motion.target = {6, 6};
        update_char_move_offset(walker);
        walker.motion.target = {5, 5};
        // This update already brings the offset back to zero, but moving() ends only with the next
        // one.
        auto settling = update_char_move_offset(walker);
        EXPECT_TRUE(settling.x && settling.y);
        EXPECT_EQ(walker.motion.offset, PointF{}) << speed;
        update_char_move_offset(walker);
        EXPECT_FALSE(walker.motion.moving());
    }
}

TEST(MovementTest, AWalkerIsNearTheNextCellFromHalfwayOn) {
    auto walker = Standing({5, 5});
    walker.motion.target = {4, 6};
    for (Cell near : {Cell{5, 5}, {5, 5}, {5, 6}, {4, 6}}) {
        update_char_move_offset(walker);
        EXPECT_EQ(walker.motion.cur.x, near.x);
    }
}

TEST(MovementTest, TheHeroStaysInTheZoneAndDoesntWalkDuringABlow) {
    auto hero = Standing({1, 2});
    hero.motion.target = {-3, -3};
    for (int i = 0; i < 60; ++i) update_char_move_offset(hero, {40, 40});
    EXPECT_EQ(hero.motion.at, (Cell{0, 2}));

    hero = Standing({9, 9});
    hero.motion.target = {10, 10};
    hero.animation.phase = Phase::BlowBegun;
    update_char_move_offset(hero, {40, 40});
    EXPECT_EQ(hero.motion.offset, PointF{});
}

TEST(MovementTest, TheHeroLeavesTheMiddleOnlyNearTheEdges) {
    // Near the upper left edge the hero is drawn at (250, 120), in the middle at (370, 240), near
    // the lower right edge at (550, 480).
    const struct {
        Cell at;
        Point screen;
    } cases[] = {{{5, 4}, {5 * 60 - 50, 4 * 30}},
                 {{20, 20}, {370, 240}},
                 {{36, 38}, {(36 - 40) * 60 + 790, (38 - 40 + 18) * 30}}};
    for (const auto& [at, screen] : cases) {
        auto hero = Standing(at);
        hero.anchor = {3, 4};
        EXPECT_EQ(place_char_on_screen(hero, CameraOn(CellOrigin(at), {40, 40})), screen - hero.anchor)
            << at.x;
    }
}

TEST(MovementTest, AWalkerFacesTheTarget) {
    auto walker = Standing({5, 5});
    walker.animation.dir = 3;
    set_move_target(walker, {5, 5});
    EXPECT_EQ(walker.animation.dir, 3);
    // Four cells left and one up already counts as the diagonal 7, not as 6, straight left.
    set_move_target(walker, {1, 4});
    EXPECT_EQ(walker.animation.dir, 7);
}

TEST(MovementTest, LargeOnesAreReachedFromAfar) {
    auto hero = Standing({10, 10}), wolf = Standing({4, 10});
    EXPECT_FALSE(approach_char(hero, wolf, {4, 10}));
    EXPECT_EQ(hero.motion.destination, (Cell{4, 10}));

    // With size 3 the hero stops two cells before the wolf's own cell, at (6, 10) instead of (4,
    // 10), and from (7, 10) the wolf is in reach.
    wolf.identity.size = 3;
    EXPECT_TRUE(approach_char(hero, wolf, {4, 10}));
    EXPECT_EQ(hero.motion.destination, (Cell{6, 10}));
    EXPECT_EQ(hero.animation.dir, 6);
    EXPECT_FALSE(char_in_reach(hero, &wolf, {4, 10}));
    hero.motion.StandOn({7, 10});
    EXPECT_TRUE(char_in_reach(hero, &wolf, {4, 10}));
    EXPECT_FALSE(char_in_reach(hero, nullptr, {4, 10}));
    EXPECT_TRUE(char_in_reach(hero, nullptr, {6, 11}));
}

} // namespace
