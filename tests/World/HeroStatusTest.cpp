#include "World/HeroStatus.h"

#include "WorldTest.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

struct HeroStatusTest : WorldTest {
    HeroStatus status{world, server.net};
    std::vector<std::pair<Meal, int>> meals;
    Hook hook =
        world.OnMeal.Add([this](char_type&, Meal meal, int sparkles) { meals.emplace_back(meal, sparkles); });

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
        const equip_data& food = world.items[ItemPlace::Inventory][0];
        EXPECT_EQ(food.amount, left);
        EXPECT_EQ(food.serial, left > 0 ? serial : 0u);
    }
    EXPECT_EQ(world.own.hit, 100u);
    EXPECT_EQ(world.own.max_mana, 900u);
}

TEST_F(HeroStatusTest, HeSparklesWithWhatItGives) {
    for (std::uint32_t hit : {3999, 7999, 13999, 23999}) server.Says(Eaten(hit, 0, 1));
    for (std::uint32_t mana : {59, 119, 369}) server.Says(Eaten(0, mana, 2));
    EXPECT_THAT(meals,
                ElementsAre(Pair(Meal::Hit, 4), Pair(Meal::Hit, 5), Pair(Meal::Hit, 6), Pair(Meal::Hit, 8),
                            Pair(Meal::Mana, 2), Pair(Meal::Mana, 3), Pair(Meal::Mana, 8)));

    world.own.hit = 5000;
    server.Says(Eaten(4500, 0, 1));
    EXPECT_EQ(meals.back(), std::pair(Meal::Hit, 1)) << "a wolf has bitten harder than the bun has helped";
}

} // namespace
