/*
 * Checks which picture a character shows and when an action may begin. A set of sprites is made
 * from the number of pictures per action, if needed with a second set for the blows of a shape.
 * The animator reads set, action, costume and shape from the character and answers with an index,
 * a picture or a changed animation. The numbers of pictures differ where a test must tell which
 * action or set was used.
 */
#include "World/Animator.h"

#include "SpritesOf.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Members are built in this order: the animator is handed the ones above it, and `look` refers
// into `character`, so neither may move up. The fixed seed makes random choices repeat.
struct AnimatorTest : testing::Test {
    ManualClock clock;
    FrameClock frames{clock};
    Random random{1};
    RecordedLog log;
    HugeMobTable hugeMobs;
    Animator animator{hugeMobs, frames, random, log};
    char_type character{7};
    char_type::Animation& look = character.animation;

    // Changes only the set and the action. Frame, phase, costume and shape stay as the test left
    // them.
    void Look(std::shared_ptr<SpriteSet> set, int action) {
        look.sprite = std::move(set);
        look.action = action;
    }
    // The index of the action whose pictures are shown.
    int Seen(const SpriteAction* image) {
        // A difference of pointers, so it holds only for pictures of the set that get_ani_object()
        // returns. Blows lie in the array of the attached set and are compared by address instead.
        return static_cast<int>(image - look.get_ani_object()->actions.data());
    }
};

TEST_F(AnimatorTest, KnowsTheLastStep) {
    // Action 1 has seven pictures, so the last index is 6 and the X8 variant gives 7 * 8 = 56.
    // Action 2 has nine, which would make 72.
    Look(SpritesOf({4, 7, 9, 1, 1, 1, 1, 1, 1, 1, 5, 1}), 1);
    EXPECT_EQ(animator.find_ani_index(character), 6);
    EXPECT_EQ(animator.find_ani_index_X8(character), 56);
    EXPECT_EQ(animator.find_ani_index_inverse(character), -14);
    look.action = 2;
    EXPECT_EQ(animator.find_ani_index_X8(character), 64); // the upper limit
    EXPECT_THAT(log.lines, IsEmpty());

    // The two methods fail differently: the plain index falls back to 0, the X8 one to its upper
    // limit. Both leave a line in the log, even for action 10, for which this set lists pictures.
    look.action = 10;
    character.identity.pos = 3;
    EXPECT_EQ(animator.find_ani_index(character), 0);
    look.action = 12;
    EXPECT_EQ(animator.find_ani_index_X8(character), 64);
    EXPECT_THAT(log.lines, ElementsAre("find_ani_index pos 3, action 10, dir 0, maxSprite 12",
                                       "find_ani_index_X8 pos 3, action 12, dir 0, maxSprite 12"));
}

TEST_F(AnimatorTest, AShapeStrikesWithTheBlowsOfItsSet) {
    // Without a shape the set's own action counts, with 4 pictures and the last index 3. With a
    // shape it is blow 2 of the attached set, with 6 pictures and the last index 5.
    Look(SpritesOf({4, 4, 4}, SpritesOf({2, 3, 6})), Action::Attacking);
    look.m_lSubAttackAction = 2;
    EXPECT_EQ(animator.find_ani_index(character), 3);
    character.identity.essen_flag = 1;
    EXPECT_EQ(animator.find_ani_index(character), 5);
    EXPECT_EQ(animator.find_ani_image(character), &look.sprite->attack->actions[2]);
    // The attached set ends at blow 2. For blow 3 both methods fall back, to index 0 and to the
    // first blow, and each logs it once.
    look.m_lSubAttackAction = 3;
    EXPECT_EQ(animator.find_ani_index(character), 0);
    EXPECT_EQ(animator.find_ani_image(character), &look.sprite->attack->actions[0]);
    EXPECT_EQ(log.lines.size(), 2u);
}

TEST_F(AnimatorTest, ACostumeHidesToolsExceptAtWork) {
    Look(SpritesOf({4}), 0);
    // The costume has 6 pictures and the character's own set 4, so the index 5 or 3 tells which
    // was used.
    look.sprite_alt = SpritesOf({6});
    look.avatar = 1;
    EXPECT_EQ(animator.find_ani_index(character), 5);
    look.works = true;
    EXPECT_EQ(animator.find_ani_index(character), 3);
}

TEST_F(AnimatorTest, PicturesThatComeLaterTakeOver) {
    const auto standIn = [](int steps) {
        auto set = SpritesOf({steps, 1, 1, 1, steps});
        set->standIn = true;
        return set;
    };
    // Neither 127 pictures nor a single one can yield the frame 8 expected below, so that must
    // come from the arrived set.
    const auto wolf = standIn(127), costume = standIn(1);
    Look(wolf, Action::Dying);
    look.sprite_alt = costume;
    look.avatar = 1;
    look.frame = animator.find_ani_index(character);
    look.frame_flag = 1; // the character was already dead
    wolf->arrived = SpritesOf({4, 4, 4, 4, 9});
    clock.Advance(1000);
    frames.BeginFrame();
    animator.Advance(character);
    EXPECT_EQ(look.frame, 8);
    EXPECT_EQ(look.look(), wolf->arrived) << "without the costume until its pictures are read";
    costume->arrived = SpritesOf({6});
    EXPECT_EQ(look.look(), costume->arrived);
}

TEST_F(AnimatorTest, WhatASetDoesntHoldLooksLikeSomethingElse) {
    // The cases with action 8 show the order in which a replacement is sought: 6, then 5, then 1,
    // then 0. An action with no pictures counts as missing, as does a negative one. With an attack
    // set attached, the missing actions here go straight to 0, even if 5 or 1 exists.
    const struct {
        std::shared_ptr<SpriteSet> set;
        int action;
        int seen;
    } cases[] = {
        {SpritesOf({2, 2}), 1, 1},
        {SpritesOf({2, 0}), 1, 0},
        {SpritesOf({2, 2, 2, 2}), 8, 1},
        {SpritesOf({2, 2, 2, 2, 2, 2}), 8, 5},
        {SpritesOf({2, 2, 2, 2, 2, 2, 2}), 8, 6},
        {SpritesOf({2}), 8, 0},
        {SpritesOf({2, 2}), -1, 0},
        // The set has its own attacks.
        {SpritesOf({2, 2, 2, 2, 2, 2}, SpritesOf({2})), Action::Dashing, 0},
        {SpritesOf({2, 2, 2, 2, 2, 2, 2}, SpritesOf({2})), Action::Dashing, 6},
        {SpritesOf({2, 2, 2, 2, 2, 2, 2}, SpritesOf({2})), Action::Resting, 0},
        {SpritesOf({2, 2, 2, 2, 2, 2, 2, 2}, SpritesOf({2})), Action::Resting, 7},
        {SpritesOf({2, 2}, SpritesOf({2})), 5, 0},
    };
    for (const auto& [set, action, seen] : cases) {
        Look(set, action);
        EXPECT_EQ(Seen(animator.find_ani_image(character)), seen) << &set - &cases[0].set;
    }
    // Without any set there is no picture to return, but the index must still be a usable number.
    look.sprite = nullptr;
    EXPECT_EQ(animator.find_draw_ani_image(character), nullptr);
    EXPECT_EQ(animator.find_ani_index(character), 0);
}

TEST_F(AnimatorTest, RunningIsNeverASinglePicture) {
    // Actions 5 and 6 have a single picture here, so running is shown with the three of action 1.
    Look(SpritesOf({2, 3, 2, 2, 2, 1, 1}), Action::Running);
    EXPECT_EQ(Seen(animator.find_draw_ani_image(character)), 1);
    look.action = Action::Resting; // the set doesn't have this action
    EXPECT_EQ(Seen(animator.find_draw_ani_image(character)), 1);
    look.action = Action::Dying;
    EXPECT_EQ(Seen(animator.find_draw_ani_image(character)), 4);
}

TEST_F(AnimatorTest, AnAttackBeginsWhenTheLastOneIsOver) {
    Look(SpritesOf({4, 4, 4}, SpritesOf({2, 3, 3, 1, 4})), Action::Attacking);
    look.frame = 1;
    // Variant 5 lies beyond the usable blows 0 to 2 and has to be brought into that range. Frame 1
    // of 0 to 3 is in the middle of the old attack, so the first call is refused.
    look.attack_variant = 5;
    EXPECT_FALSE(animator.begin_char_attack(character, false));
    EXPECT_EQ(look.frame, 1);
    look.frame = 3;
    EXPECT_TRUE(animator.begin_char_attack(character, false));
    EXPECT_EQ(look.frame, 0);
    EXPECT_EQ(look.m_lSubAttackAction, 2); // only the three attacks before the single picture are used
    EXPECT_EQ(look.phase, Phase::Fighting);
    EXPECT_EQ(look.began, frames.GetElapsedMs());

    // Being hurt blocks a new attack as well, unless the second argument forces it.
    look.action = Action::Flinching;
    look.phase = Phase::Hurt;
    EXPECT_FALSE(animator.begin_char_attack(character, false));
    EXPECT_EQ(look.action, Action::Flinching);
    EXPECT_TRUE(animator.begin_char_attack(character, true));
}

TEST_F(AnimatorTest, ABlowWithoutPicturesGivesWayToOneThatHasThem) {
    // Blow 0 is empty, so blow 1 is taken. The later request for blow 2, which the set lacks, is
    // refused without clearing the flag.
    Look(SpritesOf({4}, SpritesOf({0, 3})), Action::Standing);
    animator.start_char_attack(character, false, 7);
    EXPECT_EQ(look.m_lSubAttackAction, 1);
    EXPECT_TRUE(look.variant_flag);
    EXPECT_EQ(character.effect_target, 7u);
    EXPECT_FALSE(animator.set_char_sub_attack(character, 2, false));
    EXPECT_TRUE(look.variant_flag);
}

TEST_F(AnimatorTest, TheNextBlowOfAShapeIsAnotherOne) {
    Look(SpritesOf({4, 4, 4}, SpritesOf({2, 2})), Action::Attacking);
    character.identity.essen_flag = 2;
    // The set has two blows, so they must alternate. A free choice between them would pass ten
    // rounds only once in 1024.
    for (int blow = 0; blow < 10; ++blow) {
        int last = look.m_lSubAttackAction;
        EXPECT_EQ(animator.find_ani_index_inverse(character), -1);
        EXPECT_NE(look.m_lSubAttackAction, last);
    }
}

TEST_F(AnimatorTest, SomeDontFlinch) {
    const struct {
        const char* who;
        void (*set)(char_type&);
        bool flinches;
    } cases[] = {
        {"anybody", [](char_type&) {}, true},
        {"held by a state", [](char_type& c) { c.effects.status[State::Petrified] = 1; }, false},
        {"firm", [](char_type& c) { c.animation.hold = true; }, false},
        {"in mid-blow", [](char_type& c) { c.animation.phase = Phase::Fighting, c.animation.frame = 3; },
         false},
        {"at its start", [](char_type& c) { c.animation.phase = Phase::Fighting, c.animation.frame = 2; },
         true},
    };
    // Each case gets a new victim, so no state or phase carries over. The last two differ by one
    // frame: a blow can be broken off at 2 but no longer at 3.
    for (const auto& [who, set, flinches] : cases) {
        char_type victim;
        set(victim);
        animator.set_char_hit_action(victim);
        EXPECT_EQ(victim.animation.action == Action::Flinching, flinches) << who;
    }
}

TEST_F(AnimatorTest, WeaponsLeaveTheirEffects) {
    // No value means no effect, while 0 is a valid effect. Shape 4 depends on the sex, and shape 0
    // on the step: nothing at 10, effect 8 at 11.
    const struct {
        int shape, sex, step;
        std::optional<int> effect;
    } cases[] = {
        {0, 0, 10, {}}, {0, 0, 11, 8}, {1, 0, 1, {}}, {5, 1, 1, 0},  {4, 0, 1, 1},
        {4, 1, 1, {}},  {6, 1, 1, 3},  {8, 0, 1, 4},  {15, 0, 1, 6}, {16, 0, 1, 7},
    };
    for (const auto& [shape, sex, step, effect] : cases) {
        char_type fighter;
        fighter.identity.essen_flag = shape;
        fighter.identity.sex = sex;
        fighter.identity.step = step;
        EXPECT_EQ(WeaponEffect(fighter), effect) << shape << ' ' << sex;
    }
}

} // namespace
