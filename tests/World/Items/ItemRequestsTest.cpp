/*
 * Calls the request methods of HeroItems and compares what reaches the server. server.Heard hands
 * over what was sent since its last call, so a check sees just the newest requests. The later
 * tests are about requests that are held back: by the time since the last food, by an open meal or
 * by the hero's death. There Pass moves the clock, and world.OnMeal plays the server's answer to a
 * meal.
 */
#include "HeroItemsTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ItemRequestsTest : HeroItemsTest {
    static equip_data Thing(std::uint32_t type, std::uint32_t serial = 1) {
        equip_data item;
        item.type = type;
        item.serial = serial;
        item.id = 77;
        item.amount = 1;
        return item;
    }
};

TEST_F(ItemRequestsTest, PuttingOnAndTakingOffHasANumberForEachType) {
    // The number is the one for putting on, and the next one takes off: a weapon, type 4, sends
    // 130/1 and then 130/2.
    for (auto [type, sub] : {std::pair{0, 3},
                             {7, 3},
                             {11, 3},
                             {19, 3},
                             {32, 3},
                             {113, 3},
                             {114, 3},
                             {4, 1},
                             {13, 15},
                             {17, 15},
                             {18, 15},
                             {20, 15},
                             {23, 15},
                             {24, 15},
                             {100, 17},
                             {109, 17}}) {
        hero.requests.SendCharItemByType(Thing(type), Wears::On);
        hero.requests.SendCharItemByType(Thing(type), Wears::Off);
        EXPECT_THAT(server.Heard(),
                    ElementsAre(PacketWriter{130, sub}.u32(77), PacketWriter{130, sub + 1}.u32(77)))
            << type;
    }
    // Food adds a byte, 1 for mana and 0 for hit. Unarmed is no item to put on, so the third call
    // sends nothing.
    hero.requests.SendCharItemByType(Thing(ItemType::ManaFood), Wears::Off);
    hero.requests.SendCharItemByType(Thing(ItemType::HitFood), Wears::On);
    hero.requests.SendCharItemByType(Thing(ItemType::Unarmed), Wears::On);
    EXPECT_THAT(server.Heard(),
                ElementsAre(PacketWriter{130, 6}.u32(77).u8(1), PacketWriter{130, 5}.u32(77).u8(0)));
}

TEST_F(ItemRequestsTest, EveryRequestIsRightToTheByte) {
    auto& ask = hero.requests;
    const auto id = 77;
    // The type picks the number: 4 sends 130/7 and 14 sends 130/0.
    ask.SendCharItemPickUp(Thing(4), {3, 5});
    ask.SendCharItemPickUp(Thing(14), {3, 5});
    ask.SendCharItemSub21(id, {3, 5}, 6);
    ask.SendCharItemSub31(Thing(13));
    // The request for mana food doesn't hold back the one for hit food right after it.
    ask.SendItemAutoFood(Thing(ItemType::ManaFood));
    ask.SendItemAutoFood(Thing(ItemType::HitFood));
    ask.SendCharUseFood(Thing(ItemType::ManaFood));
    ask.SendCharItemInvToTimedBag(id, 6, 2);
    ask.SendCharItemTimedBagToInv(id, 6, 2);
    ask.SendCharItemTimedBagToBag(id, 6, 1, 2);
    ask.SendAutoHpmp(Meal::Mana, 60);
    ask.SendItemDataViewEx(3, id);
    // The 9 goes to the end, behind a fixed 4, while the 3 of the calls around it follows the id.
    ask.SendItemDataViewExTarget(9, id);
    ask.SendItemDataViewExSoldier(3, id);
    EXPECT_THAT(
        server.Heard(),
        ElementsAre(PacketWriter{130, 7}.u32(id).u16(3).u16(5), PacketWriter{130, 0}.u32(id).u16(3).u16(5),
                    PacketWriter{130, 21}.u32(id).u16(3).u16(5).u32(6), PacketWriter{130, 31}.u32(id), //
                    PacketWriter{121, 0}.u32(id).u8(255), PacketWriter{121, 0}.u32(id).u8(0),
                    PacketWriter{120, 0}.u32(id).u8(1), PacketWriter{130, 51}.u32(id).u32(6).u8(2),
                    PacketWriter{130, 52}.u32(id).u32(6).u8(2),
                    PacketWriter{130, 53}.u32(id).u32(6).u8(1).u8(2), PacketWriter{187, 0}.u8(2).u8(60), //
                    PacketWriter{189, 0}.u32(id).u8(3), PacketWriter{189, 0}.u32(id).u8(4).u32(9),
                    PacketWriter{189, 0}.u32(id).u8(3).u32(0)));
}

TEST_F(ItemRequestsTest, TheStrongPotionNeedsTenSeconds) {
    const auto drinks = [&](std::uint32_t serial) {
        hero.requests.SendCharUseFood(Thing(ItemType::HitFood, serial));
        return server.Heard().size() == 1;
    };
    EXPECT_TRUE(drinks(44716));
    // A refused try doesn't start the ten seconds again: 9999 is too early, and 1 later the potion
    // goes through.
    Pass(9999);
    EXPECT_FALSE(drinks(44716));
    Pass(1);
    EXPECT_TRUE(drinks(44716));
    // Other food isn't held back itself but starts the time anew. At the next try the last potion
    // is 10000 old, the food just 5000.
    Pass(5000);
    EXPECT_TRUE(drinks(31001));
    Pass(5000);
    EXPECT_FALSE(drinks(44716)) << "any food counts";
    hero.requests.SendCharItemSub31(Thing(13, 44716));
    EXPECT_THAT(server.Heard(), testing::SizeIs(1)) << "what isn't eaten counts apart";
    world.OnIntroduced();
    EXPECT_TRUE(drinks(44716)) << "the next hero hasn't drunk yet";
}

TEST_F(ItemRequestsTest, NoMealIsAskedForWhileOneIsOpen) {
    const auto isFed = [this] {
        server.Heard();
        hero.requests.SendItemAutoFood(Thing(ItemType::HitFood));
        return !server.Heard().empty();
    };
    // Eating by hand opens a meal too, so two bites need two answers before isFed can ask.
    for (int bite = 0; bite < 2; ++bite) hero.requests.SendCharUseFood(Thing(ItemType::HitFood));
    world.OnMeal(Meal::Hit);
    EXPECT_FALSE(isFed()) << "the second bite";
    world.OnMeal(Meal::Hit);
    EXPECT_TRUE(isFed());
    // The request that isFed has just sent is open in turn. Without an answer it lapses after
    // 2000.
    Pass(1999);
    EXPECT_FALSE(isFed());
    Pass(1);
    EXPECT_TRUE(isFed()) << "a server that doesn't answer starves nobody";
}

TEST_F(ItemRequestsTest, TheDeadDontEat) {
    // With a maximum set and the hit points left as they were, the hero counts as dead. The tests
    // above set no maximum, and there eating works.
    world.own.max_hit = 200;
    for (auto type : {ItemType::HitFood, ItemType::ManaFood}) {
        hero.requests.SendItemAutoFood(Thing(type));
        hero.requests.SendCharUseFood(Thing(type));
    }
    EXPECT_THAT(server.Heard(), IsEmpty());
}

} // namespace
