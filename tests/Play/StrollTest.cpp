/*
 * Plays a fixed walk of 950 frames while a Stroll is being constructed, then checks where the hero
 * was on the way and that a second walk ends in the same picture. In each frame the clicks and
 * packets that are due come first, then the world moves on, then Note records what has become of
 * it.
 */
#include "TestScreen/HeroWorld.h"
#include "TestWorld/Png.h"

#include <gtest/gtest.h>

namespace {

constexpr std::uint32_t Friend = 7, Slime = 8;

// The hero walks through the village, around a house, to the forest and back. Meanwhile other characters
// arrive and die.
struct Stroll : HeroWorld {
    struct Going {
        int frame;
        Cell to;
    };
    static constexpr Cell BehindHouse{19, 49}, BeforeHouse{18, 57}, Forest{9, 60}, Bridge{33, 41};

    Stroll() : HeroWorld{0, {16, 47}} {
        const std::vector<Said> packets{
            {5, Player(Friend, {14, 47})},
            {5, Npc(Slime, 22, true, {17, 45})},
            {40, Walk({15, 48}, 3)},
            {60, Walk({16, 49}, 3)},
            {80, PacketWriter{36, 0}.u32(Slime)},
            {700, PacketWriter{12, 0}.u16(Forest.x).u16(Forest.y).u16(1).u32(1)},
            {800, PacketWriter{12, 0}.u16(Bridge.x).u16(Bridge.y).u16(0).u32(2)},
            {805, Player(Friend, Bridge + Cell{-1, 1})},
        };
        const std::vector<Going> ways{{10, BehindHouse}, {200, BeforeHouse}, {820, Bridge + Cell{-4, 0}}};
        for (int frame = 0; frame < 950; ++frame) {
            for (const auto& way : ways)
                if (way.frame == frame) Click(way.to);
            for (const auto& said : packets)
                if (said.frame == frame) server.Says(said.packet);
            Frame();
            Note(frame);
        }
        Render();
    }

    static PacketWriter Walk(Cell to, int direction) {
        return PacketWriter{11, 0}.u16(to.x).u16(to.y).u32(Friend).u8(direction);
    }
    // The places are read ten frames before the next click or packet sends the hero on, so he must
    // have arrived by then. The slime is also missing before it first appears. That is why leaves
    // is set only once a fade has been seen.
    void Note(int frame) {
        const auto& way = hero().motion;
        if (frame == 190) behind = way.at;
        if (frame == 690) before = way.at;
        if (const auto* slime = world.characters.find_char_index(Slime | MonsterBit))
            fades |= slime->fade.running();
        else if (fades)
            leaves = true;
    }

    Cell behind, before;
    bool fades = false, leaves = false;
};

std::vector<std::uint32_t> Pixels(const Stroll& stroll) {
    std::vector<std::uint32_t> all;
    for (int y = 0; y < FullScreen.height(); ++y) {
        const auto row = stroll.screen.picture.row<std::uint32_t>(y);
        all.insert(all.end(), row.begin(), row.end());
    }
    return all;
}

TEST(StrollTest, LooksTheSameEachTime) {
    const Stroll first;
    // Saves the picture beside the test program, so that it can be looked at. /proc/self/exe
    // exists on Linux only.
    WritePng(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "stroll.png",
             first.screen.picture);
    EXPECT_EQ(first.behind, Stroll::BehindHouse);
    EXPECT_EQ(first.before, Stroll::BeforeHouse);
    EXPECT_TRUE(first.fades && first.leaves);
    EXPECT_EQ(first.world.characters.hero().motion.at, Stroll::Bridge + (Cell{-4, 0}));
    // Compared inside EXPECT_TRUE, because EXPECT_EQ would print pixel values when it fails.
    EXPECT_TRUE(Pixels(first) == Pixels(Stroll{}));
}

} // namespace
