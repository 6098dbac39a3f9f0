/*
 * Tests what happens when the server reports a meal: a piece of the food disappears from the
 * inventory, health and mana take the values sent, and sparkles show how much was gained. Owns
 * puts a single food into an emptied inventory, and Eaten builds the packet that uses it.
 */
#include "World/HeroStatus.h"

#include "WorldTest.h"

namespace {

struct HeroStatusTest : WorldTest {
    HeroStatus status{world, server.net};

    void Owns(std::uint32_t serial, int amount, int endurance = 4) {
        equip_data food;
        food.type = ItemType::HitFood;
        food.serial = serial;
        food.id = 7;
        food.amount = amount;
        food.endurance = static_cast<std::uint8_t>(endurance);
        world.items.Clear();
        world.items.GiveBack(food);
    }
    static PacketWriter Eaten(std::uint32_t hit, std::uint32_t mana, int subtype) {
        // The id 7 at the end is that of the food made by Owns. The serial stays 31001 even when
        // the food has another one.
        return PacketWriter{120, 1}.u32(31001).u32(hit).u32(20000).u32(mana).u32(900).u8(subtype).u32(7);
    }
};

TEST_F(HeroStatusTest, FoodIsEatenPieceByPiece) {
    const struct {
        std::uint32_t serial;
        int amount, endurance, left;
    } cases[] = {{31001, 2, 4, 1}, {31001, 1, 4, 0}, {31072, 3, 0, 2}, {31072, 3, 1, 3}, {31072, 1, 0, 0}};
    for (const auto& [serial, amount, endurance, left] : cases) {
        Owns(serial, amount, endurance);
        server.Says(Eaten(100, 50, 1));
        const equip_data& food = world.items[ItemContainer::Inventory][0];
        EXPECT_EQ(food.amount, left);
        EXPECT_EQ(food.serial, left > 0 ? serial : 0u);
    }
    EXPECT_EQ(world.own.hit, 100u);
    EXPECT_EQ(world.own.max_mana, 900u);
}

TEST_F(HeroStatusTest, AMealSparklesWithWhatItGives) {
    constexpr int red = 0, blue = 1;
    const auto sparkles = [this](std::uint32_t hit, std::uint32_t mana, int subtype) {
        world.effects.particles.ClearEffectPools();
        server.Says(Eaten(hit, mana, subtype));
        const auto all = world.effects.particles.all();
        return std::pair{all.front().kind, static_cast<int>(all.size())};
    };
    // Sparkles depend on the gain over the value before, so the order of these rows matters: 7999
    // is 4000 more than 3999, 13999 is 6000 more, and 23999 is 10000 more.
    for (auto [hit, count] : {std::pair{3999, 4}, {7999, 5}, {13999, 6}, {23999, 8}})
        EXPECT_EQ(sparkles(static_cast<std::uint32_t>(hit), 0, 1), std::pair(red, count));
    for (auto [mana, count] : {std::pair{59, 2}, {119, 3}, {369, 8}})
        EXPECT_EQ(sparkles(0, static_cast<std::uint32_t>(mana), 2), std::pair(blue, count));

    world.own.hit = 5000;
    // Health falls from 5000 to 4500, a gain of -500. One sparkle still appears, and the negative
    // number must not count as a huge gain.
    EXPECT_EQ(sparkles(4500, 0, 1), std::pair(red, 1)) << "a wolf has bitten harder than the bun has helped";
}

} // namespace
