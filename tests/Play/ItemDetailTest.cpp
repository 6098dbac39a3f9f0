/*
 * Checks how the server's answers become the text about an item, and when its window opens and
 * closes. Toggle sends a question about one item, Answer plays the reply, and the tests read the
 * lines and title from text. A reply counts only while its item is the one that was last asked
 * for. Said supplies short formats for the text tables, so that each expected line can be worked
 * out from the numbers in the test.
 */
#include "Play/Items/ItemDetail.h"
#include "Play/Items/ItemDetailView.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr int Sword = 20001, Pickaxe = 28001, LotteryTicket = 45563, Id = 77;

struct ItemDetailTest : testing::Test {
    // Row n of table 312 is the format for property n. It is static because game is built from it
    // before the rest of the fixture exists.
    static TestScreen::Texts Said() {
        std::vector<std::string> properties(30);
        properties[0] = "Kind %s";
        properties[2] = "Health %d";
        properties[3] = "Health %d, %c%d more";
        properties[7] = "Defence %c%d";
        properties[20] = "Whole %d";
        properties[21] = "%s of %d";
        properties[24] = "Rare";
        properties[28] = "Stones %d";
        return {{289, {"", "!"}},
                {312, properties},
                {313, std::vector<std::string>(28, "thing")},
                {393, {"A %s", "draw %d", "%02d %02d %02d %02d"}},
                {621, {"Men %s%s", "Women %s%s"}}};
    }
    TestGame game{Said()};
    const ItemDetailText& text = game.itemDetail.text();

    ItemDetailTest() { game.Start(); }

    static equip_data Item(std::int32_t id = Id) {
        equip_data item;
        item.serial = Sword;
        item.id = id;
        item.amount = 1;
        return item;
    }
    // Property n sets bit 31 - n, so 0 and 2 together give 0xA0000000. The values follow in a
    // second packet without their numbers, so list the properties in ascending order. A number
    // above 31 can't be shifted.
    void Answer(std::initializer_list<std::pair<int, int>> properties, int id = Id, int serial = Sword) {
        std::uint32_t present = 0;
        PacketWriter values{189, 8};
        for (auto [property, value] : properties) {
            present |= 0x80000000u >> property;
            // Negative values travel as their two's complement, -2 as 0xFFFFFFFE.
            values.u32(static_cast<std::uint32_t>(value));
        }
        game.server.Says(
            PacketWriter{189, 1}.u32(serial).u32(id).text("Sword", 25).u8(0).u32(present).upTo(62));
        game.server.Says(values.upTo(134));
    }
    bool IsOpen() const { return game.ui.windows.GetWindow(ItemDetailView::Id)->IsOpenFlag(); }
};

TEST_F(ItemDetailTest, TheFirstAnswerOpensItAndASecondClickCloses) {
    game.itemDetail.Toggle(Item());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{189, 0}.u32(Id).u8(0)));
    EXPECT_FALSE(IsOpen());
    Answer({{0, 2}}, Id + 1); // the answer to an older question
    EXPECT_FALSE(IsOpen());
    Answer({{0, 2}});
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(text.title, "$6Sword$0");

    // Another item is asked for although the window is open. Toggling that one again closes the
    // window without a new question, and the answer that was still on its way no longer opens it.
    game.itemDetail.Toggle(Item(Id + 1), ItemDetail::Others, 9);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{189, 0}.u32(Id + 1).u8(4).u32(9)));
    game.itemDetail.Toggle(Item(Id + 1), ItemDetail::Others, 9);
    EXPECT_FALSE(IsOpen());
    Answer({{0, 2}}, Id + 1); // the player has already closed the window
    EXPECT_FALSE(IsOpen());
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(ItemDetailTest, PropertiesBecomeLines) {
    // The %c shows the sign: 1 for a gain, B for a loss, 0 for neither, so 2 becomes "12" and -2
    // becomes "B-2". Property 3 replaces the line of property 2, and 21 that of 20, with a colour
    // in front: $5 for 4 of 9, $8 for 5 of 9, $6 for 10 of 9. Property 24 goes to the top, and
    // kind 2 gets a line for stones even when none were sent.
    const struct {
        std::initializer_list<std::pair<int, int>> properties;
        std::vector<std::string> lines;
    } cases[] = {
        {{{0, 3}, {2, 5}}, {"Kind thing", "Health 5"}},
        {{{0, 3}, {2, 5}, {3, -2}}, {"Kind thing", "Health 5, B-2 more"}},
        {{{3, 2}}, {"Health 0, 12 more"}}, // there is no previous line that this one could replace
        {{{0, 3}, {7, 0}}, {"Kind thing", "Defence 00"}},
        {{{0, 3}, {20, 4}, {21, 9}}, {"Kind thing", "$54 of 9"}},
        {{{0, 3}, {20, 5}, {21, 9}}, {"Kind thing", "$85 of 9"}},
        {{{0, 3}, {20, 10}, {21, 9}}, {"Kind thing", "$610 of 9"}},
        {{{0, 3}, {24, 1}}, {"Rare", "Kind thing"}},
        {{{0, 2}}, {"Kind thing", "Stones 0"}},
    };
    for (const auto& [properties, lines] : cases) {
        game.itemDetail.Toggle(Item());
        Answer(properties);
        ASSERT_GE(text.lines.size(), 3u);
        // The last three lines, an empty one and those for men and women, are left out of the
        // comparison. The check above keeps end() - 3 inside the vector.
        EXPECT_EQ(std::vector(text.lines.begin(), text.lines.end() - 3), lines);
        EXPECT_EQ(text.lines.back(), "Women XX"); // no table has this item
        // The next round toggles the same item, which would close an open window instead of
        // asking.
        game.itemDetail.Close();
    }
}

// The server sends their values in fixed places.
TEST_F(ItemDetailTest, ToolsAndLotteryTicketsAreReadInTheirOwnWay) {
    game.itemDetail.Toggle(Item());
    // For a pickaxe, properties 4 and 7 are the two numbers in "3 of 9", and 2 and 3 give no lines
    // of their own.
    Answer({{0, 7}, {2, 1}, {3, 2}, {4, 3}, {7, 9}}, Id, Pickaxe);
    EXPECT_THAT(text.lines, ElementsAre("Kind thing", "$53 of 9", "", "Men XX", "Women XX"));
    // The number is filled up to eight digits and split into pairs: 7112342 becomes 07 11 23 42.
    Answer({{0, 4}, {2, 12}, {3, 7112342}}, Id, LotteryTicket);
    EXPECT_THAT(text.lines, ElementsAre("A thing", "draw 12", "07 11 23 42", "", "Men XX", "Women XX"));
}

TEST_F(ItemDetailTest, WhatComesLaterStandsBelowAndWhoMayUseItAtTheEnd) {
    game.itemDetail.Toggle(Item());
    Answer({{0, 3}});
    // The text is cut at its line break and goes in behind an empty line, ahead of the closing
    // lines that are already there.
    game.server.Says(PacketWriter{189, 2}.u32(Id).chars("Old\nand good", 12));
    EXPECT_THAT(text.lines, ElementsAre("Kind thing", "", "Old", "and good", "", "Men XX", "Women XX"));
}

TEST_F(ItemDetailTest, AccessoriesListTheirProperties) {
    game.itemDetail.Toggle(Item());
    // Here each value comes with its number. After the count of 4 follow 0: 6, 1: 1, 2: 5 and 7:
    // 3. Property 0 gives the category, 2 and 7 give lines, and 1 gives none. The closing lines
    // are absent.
    game.server.Says(
        PacketWriter{189, 12}.u32(Sword).u32(Id).u8(4).u8(0).u32(6).u8(1).u32(1).u8(2).u32(5).u8(7).u32(3));
    EXPECT_THAT(text.lines, ElementsAre("Kind thing", "Health 5", "Defence 13"));
    EXPECT_EQ(text.title, "$6empty$0!");
    EXPECT_EQ(text.category, 6);
}

TEST_F(ItemDetailTest, AnythingMayBeMissingOrTooMuch) {
    game.itemDetail.Toggle(Item());
    // Each message comes once with nothing after its two numbers and once filled with 0xFF up to
    // 500 bytes, so every field in it has all bits set. The frame afterwards draws whatever text
    // has come of it.
    for (int sub : {1, 2, 3, 7, 8, 9, 10, 12, 13}) {
        game.server.Says({189, sub});
        PacketWriter full{189, sub};
        while (full.packet().size() < 500) full.u8(0xFF);
        game.server.Says(full);
    }
    game.screen.Frame();
    EXPECT_THAT(text.sockets, SizeIs(3));
}

} // namespace
