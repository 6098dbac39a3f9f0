/*
 * Checks the arithmetic that mixes two colours in ninths, and the luminance of a colour. Two plain
 * formulas for the upper and the lower share serve as reference. They are first pinned to known
 * numbers, then the mixing of each screen type is compared with them at all eight levels.
 */
#include "Graphic/PixelMath.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The formula for which the game's pictures were made: ninths in single precision, rounded down.
int UpperShare(int channel, int level) {
    // The cast to float matters, because its rounding error decides results that would be whole
    // numbers. The upper colour gets level + 1 ninths, so level 7 of channel 31 gives 27.55, cut
    // to 27.
    return static_cast<int>(static_cast<double>(static_cast<float>((level + 1) / 9.0)) * channel);
}
int LowerShare(int channel, int level) {
    return static_cast<int>((1 - static_cast<double>(static_cast<float>((level + 1) / 9.0))) * channel);
}

template <typename Screen>
class PixelMath : public testing::Test {};
using Screens = testing::Types<Screen555, Screen565, Screen888>;
TYPED_TEST_SUITE(PixelMath, Screens);

} // namespace

TEST(BlendShares, AreThoseOfTheArtists) {
    // LowerShare(9, 0) would be exactly 8 in true ninths. One ninth as a float is slightly too
    // large, so the rest falls just below 8 and is cut to 7.
    EXPECT_THAT((std::array{UpperShare(31, 7), LowerShare(31, 7), UpperShare(31, 0), LowerShare(31, 0),
                            LowerShare(9, 0), UpperShare(63, 7), LowerShare(63, 7), LowerShare(63, 0)}),
                ElementsAre(27, 3, 3, 27, 7, 56, 6, 55));
}

TYPED_TEST(PixelMath, MixesAllColoursAtAllLevels) {
    using Pixel = typename TypeParam::Pixel;
    constexpr int greens = 32 * TypeParam::GreenScale;
    for (int level = 0; level < 8; ++level)
        for (int upper = 0; upper < 64; ++upper)
            for (int lower = 0; lower < 64; ++lower) {
                // Values wrap at the size of each channel. Blue is shifted by 7 so that it differs
                // from red and a swap is noticed.
                auto parts = [&](int v) {
                    return TypeParam::Take(
                        TypeParam::Join({Pixel(v % 32), Pixel(v % greens), Pixel((v + 7) % 32)}));
                };
                auto mixed = TypeParam::Split(
                    TypeParam::Put(TypeParam::Mix(parts(upper), parts(lower), Pixel(level + 1))));
                // The shares are rounded down separately and then added, so 31 over 31 at level 7
                // gives 27 + 3 = 30, not 31.
                auto mix = [&](int u, int l) { return UpperShare(u, level) + LowerShare(l, level); };
                ASSERT_EQ(mixed.red, mix(upper % 32, lower % 32));
                ASSERT_EQ(mixed.green, mix(upper % greens, lower % greens));
                ASSERT_EQ(mixed.blue, mix((upper + 7) % 32, (lower + 7) % 32));
            }
}

TEST(Luminance, FollowsItsWeightsForAllColours) {
    for (std::uint32_t red = 0; red < 32; ++red)
        for (std::uint32_t green = 0; green < 64; ++green)
            for (std::uint32_t blue = 0; blue < 32; ++blue) {
                // Green has six bits and is halved to the range of the others. White gives 6.59 +
                // 22.53 + 2.24 = 31.36, cut to 31.
                long double y = 0.2126f * static_cast<long double>(red) +
                                0.7152f * static_cast<long double>(0.5f) * green +
                                0.0722f * static_cast<long double>(blue);
                ASSERT_EQ(::Luminance({red, green, blue}), static_cast<std::uint32_t>(y));
            }
}
