/*
 * Exercises the table of character slots by itself, without a world or a server. Characters are
 * entered into chosen slots, and the tests then check searches by number, walks over the table,
 * the choice of free slots and what happens when somebody leaves. The hero has the last slot,
 * 2047, which is never given to others. PerCharacter attaches data to a record and relies on the
 * table to tell when its owner changes.
 */
#include "World/PerCharacter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsNull;

namespace {

struct CharacterTableTest : testing::Test {
    CharacterTable table;

    // Takes the slot as given, so tests can leave gaps or enter somebody over a record in use.
    char_type& Enter(int slot, std::uint32_t id) { return table.Enter(table[slot], id); }
    std::vector<int> Present() {
        std::vector<int> slots;
        for (char_type& character : table.all()) slots.push_back(table.SlotOf(character));
        return slots;
    }
};

TEST_F(CharacterTableTest, TheFirstOfANumberIsFound) {
    Enter(700, 7);
    Enter(40, 7 | MonsterBit);
    Enter(63, 7);
    Enter(2047, 8);

    // The lowest slot wins, not the first to enter: 63 comes before 700. Slot 40 is passed over
    // here because its number carries MonsterBit, but the search that ignores the kind finds it
    // first.
    EXPECT_EQ(table.find_char_index(7), &table[63]);
    EXPECT_EQ(table.find_char_index(8), &table.hero());
    EXPECT_EQ(table.FindNpc(7), &table[40]);
    EXPECT_EQ(table.find_char_index_mask28(7), &table[40]);
    // One of the bits in the mask is enough. The search begins at the given slot, and 2048, just
    // past the end, finds nobody.
    EXPECT_EQ(table.find_char_from(0, MonsterBit | NpcBit), &table[40]);
    EXPECT_THAT(table.find_char_from(41, MonsterBit), IsNull());
    EXPECT_THAT(table.find_char_from(2048, MonsterBit), IsNull());

    table.reset_char(table[63]);
    EXPECT_EQ(table.find_char_index(7), &table[700]);
}

TEST_F(CharacterTableTest, NobodyIsNobody) {
    Enter(5, NoCharacter);
    // 0x0FFFFFFF and 0x1FFFFFFF are what remains of 0xFFFFFFFF in 28 and 29 bits. The masked
    // searches must not find the record in slot 5 by them.
    for (auto nobody : {NoCharacter, 0x0FFFFFFFu, 0x1FFFFFFFu, 0u}) {
        EXPECT_THAT(table.find_char_index(nobody), IsNull());
        EXPECT_THAT(table.find_char_index_mask28(nobody), IsNull());
        EXPECT_THAT(table.find_char_index_mask29(nobody), IsNull());
    }
    EXPECT_THAT(table.find_char_by_name("a"), IsNull());
}

TEST_F(CharacterTableTest, AnybodyMayComeAndGoWhileAllAreAsked) {
    for (int slot : {0, 63, 64, 128, 2047}) Enter(slot, 100 + slot);
    std::vector<int> asked;
    for (char_type& character : table.others()) {
        asked.push_back(table.SlotOf(character));
        // Removes the current character and one still to come, and adds one ahead. The walk must
        // survive the first, skip 64 and still reach 65.
        if (asked.size() == 1) {
            table.reset_char(character);
            table.reset_char(table[64]);
            Enter(65, 1);
        }
    }
    EXPECT_THAT(asked, ElementsAre(0, 63, 65, 128));
    EXPECT_THAT(Present(), ElementsAre(63, 65, 128, 2047));
}

TEST_F(CharacterTableTest, AFullTableKeepsTheHerosPlace) {
    for (int slot = 0; slot < CharacterTable::HeroSlot; ++slot) {
        ASSERT_EQ(table.find_free_char_slot(), &table[slot]);
        Enter(slot, slot + 1);
    }
    // The hero's slot is empty here and is still not offered.
    EXPECT_THAT(table.find_free_char_slot(), IsNull());
    EXPECT_THAT(table.alloc_local_char({1, 2}), IsNull());
}

TEST_F(CharacterTableTest, ObjectsOfThisClientAreNumberedInTurn) {
    std::uint32_t last = 0;
    // Runs through 10002 objects, and the last one gets the first number again. Each is removed at
    // once, since the table would be full after 2047.
    for (int i = 0; i <= 10001; ++i) {
        char_type* object = table.alloc_local_char({3, 4});
        last = object->id();
        if (i == 0) {
            EXPECT_EQ(last, 0x10002710u);
            EXPECT_EQ(object->motion.cur, (Cell{3, 4}));
            EXPECT_EQ(table.find_char_index_mask29(last), object);
        }
        table.reset_char(*object);
    }
    EXPECT_EQ(last, 0x10002710u);
}

TEST_F(CharacterTableTest, WhoLeavesIsNoLongerAttacked) {
    char_type &wolf = Enter(0, 1 | MonsterBit), &friendly = Enter(1, 2), &other = Enter(2, 3);
    char_type& hero = Enter(2047, 4);
    for (char_type* fighter : {&friendly, &hero}) fighter->effect_target = wolf.id();
    wolf.effect_target = 2;
    // This one doesn't aim at the wolf but at the wolf's own target, and it loses its target as
    // well.
    other.effect_target = 2;

    table.BreakLinks(wolf);
    EXPECT_EQ(friendly.effect_target, 0u);
    EXPECT_EQ(other.effect_target, 0u);
    EXPECT_EQ(hero.effect_target, wolf.id()); // the hero's target is the player's choice
}

TEST_F(CharacterTableTest, ThePointerHitsWhereACharacterIsDrawn) {
    char_type& wolf = Enter(9, 1);
    wolf.box = {-10, 0, 10, 30};
    // The box contains the origin, but nothing is hit until the character has been placed on the
    // screen.
    EXPECT_FALSE(table.boxes()[9].HitTest({0, 0}));
    table.PlaceOnScreen(wolf, {100, 50});
    // At 100, 50 the box covers 90 to 110 and 50 to 80, so this is its lower left corner; the edge
    // counts as a hit.
    EXPECT_TRUE(table.boxes()[9].HitTest({90, 80}));
    table.reset_char(wolf);
    EXPECT_FALSE(table.boxes()[9].HitTest({90, 80}));
}

TEST_F(CharacterTableTest, SomeStayForTheWholeZone) {
    Enter(1, 1);
    Enter(2, 2).animation.zoneWide = true;
    Enter(2047, 3);
    std::vector<std::uint32_t> left;
    const Hook hook = table.OnLeave.Add([&](char_type& character) { left.push_back(character.id()); });

    // False spares those marked as zone-wide, true takes them too. The hero stays in both cases,
    // and OnLeave reports each one who goes once.
    table.reset_other_chars(false);
    EXPECT_THAT(Present(), ElementsAre(2, 2047));
    table.reset_other_chars(true);
    EXPECT_THAT(Present(), ElementsAre(2047));
    EXPECT_THAT(left, ElementsAre(1, 2));
}

TEST_F(CharacterTableTest, DataOfACharacterStayUnderANewNumber) {
    PerCharacter<int> marks{table};
    char_type& wolf = Enter(5, 7 | NpcBit);
    marks[wolf] = 3;
    // The data belong to the record, not to the number, so a new number doesn't lose them.
    table.Renumber(wolf, 7 | MonsterBit);
    ASSERT_TRUE(marks.Find(wolf));
    EXPECT_EQ(*marks.Find(wolf), 3);
}

TEST_F(CharacterTableTest, DataOfACharacterGoWhenTheCharacterLeaves) {
    PerCharacter<std::string> balloons{table};
    char_type& mei = Enter(5, 7);
    // Find only looks, while the index operator creates an empty entry.
    EXPECT_EQ(balloons.Find(mei), nullptr);
    balloons[mei] += "Hello";
    balloons[mei] += "!";
    ASSERT_TRUE(balloons.Find(mei));
    EXPECT_EQ(*balloons.Find(mei), "Hello!");

    Enter(5, 8); // uses the same record again
    EXPECT_EQ(balloons.Find(mei), nullptr);
    balloons[mei] = "Who?";
    // Even the same number counts as somebody new when it is entered again.
    Enter(5, 8);
    EXPECT_EQ(balloons.Find(mei), nullptr);

    balloons[table.hero()] = "Not there yet";
    table.Enter(table.hero(), 1);
    EXPECT_EQ(balloons.Find(table.hero()), nullptr);
}

} // namespace
