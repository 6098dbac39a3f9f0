/*
 * Sends made-up packets of kind 87 and checks what then lies on the ground, and separately which
 * picture an item gets. Lies fills a packet from a Thing whose defaults are valid, so a test names
 * just what it changes. GroundItems turns the packet into a character of the world, which is found
 * by the packet's id joined with GroundItemBit.
 */
#include "World/Items/GroundItems.h"
#include "../WorldTest.h"

namespace {

struct GroundItemsTest : WorldTest {
    GroundItems ground{world, server.net};

    struct Thing {
        std::uint32_t serial = 20001, id = 7;
        int weight = 5;
        std::uint32_t amount = 30;
        int subtype = 1;
    };
    // The fixed 21 and 20 are the cell. The name field has 24 bytes, of which the label keeps 23,
    // so the text ends at "the f".
    static PacketWriter Lies(int sub, const Thing& thing) {
        return PacketWriter{87, sub}
            .u32(thing.serial)
            .u32(thing.id)
            .u16(thing.weight)
            .u16(21)
            .u16(20)
            .u32(thing.amount)
            .u8(1)
            .upTo(28)
            .u8(thing.subtype)
            .text("A name that fills the field", 24);
    }
};

TEST_F(GroundItemsTest, EachKindIsWhatItWas) {
    // The packets say 30, but kinds 1, 2, 6 and 8 give a single thing. In the rows of 1 and 6 the
    // subtype is added to a base, 2 + 3 = 5 and 99 + 3 = 102; in those of 3, 4 and 5 it is the
    // type itself.
    const struct {
        int sub, subtype;
        std::uint32_t type;
        int amount;
    } cases[] = {{1, 3, 5, 1},    {2, 1, 4, 1},   {3, 9, 9, 30}, {4, 12, 12, 30},
                 {5, 18, 18, 30}, {6, 3, 102, 1}, {8, 2, 21, 1}};
    std::uint32_t id = 100;
    for (const auto& [sub, subtype, type, amount] : cases) {
        server.Says(Lies(sub, {.id = ++id, .subtype = subtype}));
        const char_type* thing = Find(id | GroundItemBit);
        ASSERT_TRUE(thing) << sub;
        EXPECT_EQ(thing->item.type, type);
        EXPECT_EQ(thing->item.amount, amount);
        EXPECT_EQ(thing->item.weight, 5);
        EXPECT_EQ(thing->identity.label, "A name that fills the f");
        EXPECT_EQ(thing->motion.at, (Cell{21, 20}));
        EXPECT_TRUE(thing->fade.running());
    }
}

TEST_F(GroundItemsTest, OnlyPartsOfAStackShareANumber) {
    // The second 7 of kind 1 adds nothing, while the second 8 of kind 3 lies beside the first: 1 +
    // 2 = 3.
    for (int times = 0; times < 2; ++times) {
        server.Says(Lies(1, {.id = 7}));
        server.Says(Lies(3, {.id = 8}));
    }
    EXPECT_EQ(Others(), 3);
}

TEST_F(GroundItemsTest, NonsenseLiesNowhere) {
    server.Says(Lies(1, {.subtype = 16}));
    EXPECT_EQ(Others(), 0);
    // As a signed number this would be -1, so the amount has to be brought back above zero.
    server.Says(Lies(3, {.amount = 0xFFFFFFFF}));
    EXPECT_GT(Find(7 | GroundItemBit)->item.amount, 0);
}

TEST(ItemIconTest, AnItemsOwnPictureGoesFirst) {
    GameData data;
    const auto numbered = [&](std::initializer_list<int> numbers) {
        std::vector<ImgRecord> pictures;
        for (int number : numbers) pictures.push_back({.number = number});
        return ImgProcess{std::move(pictures), {}};
    };
    data.itemPictures.types = numbered({77, 1, 10, 12, 13, 15, 25, 35, 45, 99});
    data.itemPictures.drops = numbered({100, 101, 102, 103, 104});
    data.profile.dropImages = {{500, 4}, {501, 40}};
    // Serial 500 has drop picture 4, counted from 0, and gets 104 whatever its type. Serial 501
    // points to 40, past the five drops, and gets number 0 instead of falling back to its type.
    const struct {
        std::uint32_t serial, type;
        int subtype, number;
    } cases[] = {
        {500, 4, 0, 104},  {501, 4, 0, 0},    {1, 0, 0, 1},         {1, 5, 0, 77},     {21250, 4, 0, 15},
        {21350, 4, 0, 25}, {20150, 4, 0, 35}, {21600, 4, 0, 45},    {20000, 4, 0, 99}, {30020, 9, 0, 13},
        {31001, 8, 0, 12}, {30000, 8, 0, 10}, {1, 13, 0, 99},       {1, 21, 1, 103},   {1, 21, 3, 100},
        {1, 21, 8, 104},   {1, 21, 200, 100}, {47102, 12, 18, 102}, {1, 12, 18, 100},
    };
    for (const auto& [serial, type, subtype, number] : cases)
        EXPECT_EQ(get_item_icon(data, serial, type, subtype).number, number) << serial << ", type " << type;
}

} // namespace
