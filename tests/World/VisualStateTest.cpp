/*
 * Checks how a character's looks change with time, states and actions. Most tests here build a
 * bare char_type or Fade, call one update function repeatedly and compare what it leaves behind;
 * no world or server takes part. The held-state test goes further and draws one sprite pixel, then
 * reads its brightness. Since the updates keep their progress in the object passed in, the order
 * of calls within a test matters.
 */
#include "World/VisualState.h"

#include "Support/At.h"
#include "Support/ByteWriter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Gt;

namespace {

std::vector<int> Alphas(char_type::Fade& fade) {
    std::vector<int> alphas;
    Milliseconds now = 1000;
    for (int tick = 0; tick < 5; ++tick, now += 30) {
        update_char_fade(fade, 51, now);
        update_char_fade(fade, 51, now + 29); // the next step isn't due yet
        alphas.push_back(fade.alpha);
    }
    return alphas;
}

TEST(VisualStateTest, FadesWithTime) {
    char_type::Fade fade;
    fade.In();
    // The first update already takes a step of 51, and the fourth reaches 204. The fifth changes
    // nothing, so a finished fade-in rests at 204, not 255.
    EXPECT_THAT(Alphas(fade), ElementsAre(51, 102, 153, 204, 204));
    EXPECT_FALSE(fade.running() || fade.gone());

    fade = {};
    fade.Out();
    EXPECT_THAT(Alphas(fade), ElementsAre(204, 153, 102, 51, 51));
    // The fade-out ends with alpha still at 51, so gone() tells that it is over, not an alpha of
    // 0.
    EXPECT_TRUE(fade.gone());
}

TEST(VisualStateTest, StatesPulseInTurn) {
    char_type character;
    character.effects.status[0] = character.effects.status[11] = 1;
    std::vector<Colour> shown;
    for (int frame = 0; frame < 36; ++frame) {
        update_status_tint(character);
        Colour colour = character.tint.colour();
        // With alpha levelled, frames that differ only in alpha count as the same colour, and the
        // list below keeps just the changes of colour.
        colour.alpha = 255;
        if (shown.empty() || shown.back() != colour) shown.push_back(colour);
    }
    EXPECT_THAT(shown, ElementsAre(Argb(0xFF00B400), Black, Argb(0xFF0000FF), Black));
}

TEST(VisualStateTest, HardBlowsAreFelt) {
    Random random{1};
    const auto flinches = [&](int damage, int shape) {
        char_type victim;
        victim.identity.essen_flag = shape;
        int count = 0;
        // A thousand blows make the count read as thousandths: 500 is an even chance. The
        // generator is shared by the calls below, so reordering them changes their draws.
        for (int blow = 0; blow < 1000; ++blow) count += roll_char_hit_reaction(victim, damage, 1000, random);
        return count;
    };
    EXPECT_EQ(flinches(200, 0), 1000);
    EXPECT_NEAR(flinches(60, 0), 500, 60);
    EXPECT_NEAR(flinches(26, 0), 125, 40);
    EXPECT_EQ(flinches(20, 0), 0);
    EXPECT_NEAR(flinches(200, 1), 250, 50);
}

TEST(VisualStateTest, WhomAStateHoldsHasHardEdges) {
    PixelBuffer picture{{8, 1}, PixelDepth::Rgb888};
    const RenderTarget target{picture};
    // One blended white pixel at half of the highest level.
    const Sprite edge{{1, 1},
                      {},
                      Sprite::Marks::Blended,
                      PixelDepth::Rgb888,
                      ByteWriter{}.u16(1).u16(0).u16(0x8001).u16(0xFFFB).data()};
    char_type character;
    const auto brightness = [&](int status) {
        character.effects = {};
        // Status 0 is switched on too, so the comparison below is between two active states, not
        // between a state and none.
        At(character.effects.status, status) = 1;
        picture.row<std::uint32_t>(0)[0] = 0;
        put_rle_sprite(target, {}, edge,
                       {.grey = IsGrey(character), .overlaid = count_status_overlays(character) > 0});
        return picture.row<std::uint32_t>(0)[0] & 255;
    };
    EXPECT_GT(brightness(State::Petrified), brightness(0) + 30);
    EXPECT_EQ(brightness(State::Grey), brightness(State::Petrified));
}

TEST(VisualStateTest, DashingLeavesATrailThatStandingEnds) {
    WorldView view;
    char_type character;
    const auto act = [&](int action) {
        character.animation.action = action;
        update_after_image(character, nullptr, view, false);
        return character.trail != nullptr;
    };
    EXPECT_FALSE(act(Action::Walking));
    EXPECT_TRUE(act(Action::Dashing));
    // The trail outlives the first update after the dash; running, below, drops it at once.
    EXPECT_TRUE(act(Action::Standing));
    EXPECT_FALSE(act(Action::Running));
    view.afterImages = false;
    EXPECT_FALSE(act(Action::Dashing));
}

} // namespace
