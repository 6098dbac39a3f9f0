/*
 * Checks what the client's tables answer, both from a full set of game files and from files that
 * are absent, cut or written by hand for one rule. The fixture TestWorldTest writes and loads the
 * whole set before each of its tests, which then only ask questions. The other tests write bytes
 * into their own TestFolder first and load afterwards, because a table answers from what it read
 * at that moment. Many expectations concern fallbacks, since a lookup that finds nothing still has
 * to answer.
 */
#include "Data/Tables/GameData.h"

#include "Support/At.h"
#include "Support/TextCode.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Expected texts pass through FromUtf8 because this source is written in UTF-8 and the tables hold
// their texts in another encoding.
constexpr auto Gbk = FromUtf8;

// Tests the whole way from the designers' script over the converter's files to the client's tables.
struct TestWorldTest : testing::Test {
    TestFolder test;
    GameData data;

    // The files must be in the folder before the tables load, or the lookups would give their
    // fallbacks.
    TestWorldTest() {
        WriteGameTables(test.folder);
        LoadServerTables(data, test.folder);
    }
};

TEST_F(TestWorldTest, KnowsItems) {
    auto& items = data.items;
    EXPECT_EQ(items.GetItemName(20003), Gbk("青锋剑"));
    EXPECT_EQ(items.GetItemNameNarrow(40012), Gbk("猿王之心"));
    // An item that isn't found has a different fallback in each call: an empty text, the word
    // "empty", or a record with default values.
    EXPECT_EQ(items.GetItemName(1), "");
    EXPECT_EQ(items.GetItemNameNarrow(1), "empty");
    EXPECT_EQ(items.CopyItemRecord(1), ItemRecord{});
    auto boots = items.CopyItemRecord(10502);
    EXPECT_THAT(boots.slots,
                ElementsAre(1, 6, 0, 3, 0, 5, 2, 10, 2, 80, 0, 0, 0, 0, 0, 0, 0, 3, 0, 3, 0, 0, 0, 0, 0, 0));
    EXPECT_TRUE(items.HasGsDataEntries());
    EXPECT_TRUE(items.MatchesGsData(14001, 1));
    EXPECT_FALSE(items.MatchesGsData(14001, 0));
    EXPECT_TRUE(items.MatchesGsData(14003, 0));
}

TEST_F(TestWorldTest, KnowsQuestsAndZones) {
    auto& quests = data.quests;
    EXPECT_EQ(quests.GetQuestUIText({1, 2}), Gbk("林中狼影"));
    EXPECT_EQ(quests.GetQuestUIText({1, 4}), "string error");
    EXPECT_EQ(quests.GetQuestUIHelpText({4, 1}), Gbk("绕黑风林走一圈。 "));
    EXPECT_EQ(quests.GetQuestUIHelpText({9, 1}), "string error");
    EXPECT_EQ(quests.GetQuestUIHelpTextById(9), "string error");
    EXPECT_EQ(quests.GetQuestUIValue0({1, 2}), 1);
    EXPECT_EQ(quests.GetQuestUIKeepFlag({3, 2}), 0);
    EXPECT_EQ(quests.GetQuestUIKeepFlag({9, 9}), 1);
    EXPECT_EQ(quests.GetQuestUIType({3, 2}), 3);
    EXPECT_TRUE(quests.HasQuestWarpCost(1));
    EXPECT_EQ(quests.GetQuestWarpCost(1), 500);
    EXPECT_EQ(quests.GetQuestWarpCost(2), 0);
    EXPECT_TRUE(quests.IsWarpBlockedZone(1));
    EXPECT_FALSE(quests.IsWarpBlockedZone(0));
    EXPECT_TRUE(data.zoneData.GetZoneFlagA(1));
    EXPECT_FALSE(data.zoneData.GetZoneFlagB(1));
    EXPECT_TRUE(data.zoneData.IsZoneValueOne(1));
    EXPECT_FALSE(data.zoneData.GetZoneFlagA(2));
}

TEST_F(TestWorldTest, KnowsTheRest) {
    EXPECT_TRUE(data.hugeMobs.IsHugeMob(8));
    EXPECT_FALSE(data.hugeMobs.IsHugeMob(9));
    EXPECT_THAT(data.bossTargets.records, ElementsAre(ElementsAre(12253, 12254, 12255)));
    EXPECT_TRUE(data.etcConfig.HasEtcConfigKey20());
    EXPECT_THAT(data.etcConfig.GetEtcConfigKey20(), ElementsAre(50, 30, 10));
    EXPECT_EQ(data.skillData.GetSkillTypeOverride(3), 4);
    EXPECT_TRUE(data.skillData.IsSkillDeleted(5));
    EXPECT_FALSE(data.skillData.IsSkillDeleted(9));
    auto& jewel = data.jewels.GetArmorJewelOption(3);
    EXPECT_EQ(std::tuple(jewel.id, jewel.unused, jewel.kind, jewel.value, jewel.name),
              std::tuple(3, 1, 18, 150, Gbk("暴击")));
    EXPECT_EQ(data.jewels.GetArmorJewelOption(9).name, "");
    EXPECT_EQ(data.fames.GetFameName(2), Gbk("大侠"));
    EXPECT_EQ(data.fames.GetFameName(3), " ");
    // The argument is not an index: 3 is found at index 2, while index 3 itself has just a blank
    // name. Index 0 is the answer when nothing is found, as for 9.
    EXPECT_EQ(data.fames.FindFameIndex(3), 2);
    EXPECT_EQ(data.fames.FindFameIndex(1), 1);
    EXPECT_EQ(data.fames.FindFameIndex(9), 0);
    EXPECT_EQ(data.fames.FindFameIndexByName(Gbk("侠客")), 1);
    EXPECT_EQ(data.messages.GetMsgData(2262)->text, Gbk("钱不够，需要%d文。"));
    EXPECT_EQ(data.messages.GetMsgData(1)->type, 1);
    EXPECT_EQ(data.messages.GetMsgData(9999), nullptr);
    EXPECT_EQ(data.providence.GetProvidenceFameValue(9), 3);
    EXPECT_EQ(data.providence.GetProvidenceFameValue(10), std::nullopt);
    // The check answers 0 when the reset may go ahead and otherwise the key of a message; 2262 is
    // the text about too little money that is looked up above. With 2 and 2, an amount of 200 is
    // enough and 199 is not. With 2 and 1 the answer is 2274, although the amount is 0.
    EXPECT_EQ(data.providence.CheckProvidenceResetCost(2, 2, 200), 0);
    EXPECT_EQ(data.providence.CheckProvidenceResetCost(2, 1, 0), 2274);
    EXPECT_EQ(data.providence.CheckProvidenceResetCost(2, 2, 199), 2262);

    CardSystemData cards;
    EXPECT_TRUE(cards.LoadCardSystemData(test.folder));
    EXPECT_TRUE(cards.IsCardCodeListed(8));
    EXPECT_FALSE(cards.IsCardCodeListed(1));
}

TEST(GameDataTest, AnswersWithoutFiles) {
    TestFolder test;
    test.Write("data\\ext\\sdata\\item_name.dat", ByteWriter{}.zeros(200)); // not a table
    // This file is well formed and has an entry, so the check below shows that it is skipped when
    // the item names can't be read.
    test.Write("data\\ext\\sdata\\gsdata.dat", TableHeader(1).i32(1).i32(1));
    GameData data;
    LoadServerTables(data, test.folder);
    EXPECT_EQ(data.items.GetItemNameNarrow(0), "empty");
    EXPECT_FALSE(data.items.HasGsDataEntries()) << "read only with the items";
    EXPECT_THAT(data.etcConfig.GetEtcConfigKey20(), ElementsAre(0, 0, 0));
    EXPECT_EQ(data.providence.GetProvidenceFameValue(0), std::nullopt);
    EXPECT_EQ(data.providence.CheckProvidenceResetCost(100, 0, 0), 0);
    // Server tables that are absent or unreadable leave no entry in the error list, unlike the
    // profile files.
    EXPECT_TRUE(test.errors.files.empty());

    CardSystemData cards;
    EXPECT_FALSE(cards.LoadCardSystemData(test.folder));
    // Two cards are announced and one follows. The load fails as a whole, so not even card 7 is
    // listed.
    test.Write("data\\ext\\sdata\\CardSystemData.dat", ByteWriter{}.i32(2).i32(7));
    EXPECT_FALSE(cards.LoadCardSystemData(test.folder));
    EXPECT_FALSE(cards.IsCardCodeListed(7));
}

TEST(GameDataTest, TakesTheWholeRecordsOfAFileThatIsCut) {
    TestFolder test;
    // A record is a key, a type, a text length and the text. The count of a billion can't be
    // trusted to size any storage; reading has to stop at the third record, whose length is -1,
    // and keep keys 1 and 2.
    test.Write("data\\ext\\sdata\\MsgData.dat", TableHeader(1'000'000'000)
                                                    .i32(1)
                                                    .i32(5)
                                                    .i32(0)
                                                    .i32(2)
                                                    .i32(5)
                                                    .i32(3)
                                                    .bytes("abc")
                                                    .i32(3)
                                                    .i32(5)
                                                    .i32(-1)
                                                    .bytes("cut"));
    MsgDataTable messages;
    messages.Load(test.folder);
    EXPECT_THAT(messages.ListMsgKeysOfType5(), ElementsAre(1, 2));
    EXPECT_EQ(messages.GetMsgData(1)->text, "");
    EXPECT_EQ(messages.GetMsgData(2)->text, "abc");
}

struct ItemNameTableTest : testing::Test {
    TestFolder test;
    ItemNameTable items;

    // Puts kind, sub-kind, the four stats and the bonus class at their positions in the file.
    void Load(std::array<int, 7> numbers) {
        // These are positions in the file, not in ItemRecord::slots: the stats at 3, 5, 6 and 8
        // end up in slots 2 to 5 after loading.
        constexpr std::array places = {0, 1, 3, 5, 6, 8, 25};
        std::array<int, 26> all{};
        for (std::size_t i = 0; i < numbers.size(); ++i) At(all, places[i]) = numbers[i];
        // The tests look the item up by id 7. Its name fills a field of 25 bytes and is stored
        // masked like the other texts.
        auto file = TableHeader(1).i32(7).bytes(test.folder.Unmask(std::string(25, '\0')));
        for (int number : all) file.i32(number);
        test.Write("data\\ext\\sdata\\item_name.dat", file);
        items.LoadItemNameTable(test.folder);
    }
};

TEST_F(ItemNameTableTest, TellsTheKind) {
    // Each index has a text that contains the index.
    ByteWriter file;
    constexpr int most = 30;
    file.zeros(33).i32(3 * (most + 1));
    // A record carries its group and the highest index but not its own index, so the texts of a
    // group must be written in ascending order.
    for (int group : {312, 313, 324})
        for (int i = 0; i <= most; ++i)
            file.i32(group).i32(most).shortText(test.folder.Unmask(Sprintf("%d/%d: %%d", group, i)));
    test.Write("texts.dat", file);
    TextDeal texts;
    ASSERT_TRUE(texts.LoadFile(test.folder, "texts.dat"));

    // Kind, sub-kind, then the text expected from GetItemKindText and from GetItemKindTextW. Text
    // 313/14 is the fallback of both, as for kind 5. The second call tells fewer kinds apart: 1
    // and 13 give 313/27 in the first and the fallback in the second.
    const std::tuple<int, int, std::string, std::string> cases[] = {
        {1, 1, "313/10", "313/10"},  {1, 8, "313/0", "313/0"},    {1, 9, "313/12", "313/12"},
        {1, 10, "324/2", "324/2"},   {1, 11, "313/14", "313/14"}, {1, 13, "313/27", "313/14"},
        {1, 14, "313/26", "313/14"}, {1, 0, "313/14", "313/14"},  {2, 4, "313/4", "313/4"},
        {2, 5, "313/15", "313/15"},  {2, 6, "313/16", "313/16"},  {2, 7, "313/14", "313/14"},
        {3, 3, "313/13", "313/13"},  {3, 4, "313/14", "313/14"},  {4, 12, "313/18", "313/14"},
        {4, 1, "313/25", "313/14"},  {9, 5, "313/25", "313/25"},  {5, 1, "313/14", "313/14"},
    };
    for (auto& [kind, subKind, text, shortText] : cases) {
        Load({kind, subKind, 0, 0, 0, 0, 0});
        EXPECT_EQ(items.GetItemKindText(7, texts), text + ": %d") << kind << " " << subKind;
        EXPECT_EQ(items.GetItemKindTextW(7, texts), shortText + ": %d") << kind << " " << subKind;
    }
    // Item 8 was not loaded and gets the fallback text as well.
    EXPECT_EQ(items.GetItemKindText(8, texts), "313/14: %d");

    Load({1, 1, 5, 6, 0, 8, 0});
    // The third stat is 0 and gets no line. The others appear in file order, each with its own
    // text: 312/4, 312/7 and 312/6.
    EXPECT_EQ(items.BuildItemStatText(7, texts), "312/4: 5\n312/7: 6\n312/6: 8");
}

TEST_F(ItemNameTableTest, ReplacesTheStatsThatABonusNames) {
    // Each record is a bonus class, a rate and a cap, so class 2 has rate 10 and cap 45, and
    // classes 1 and 5 have no record.
    test.Write("data\\ext\\sdata\\mh_rs.dat", TableHeader(2).u8(0).u8(9).u8(9).u8(2).u8(10).u8(45));
    auto stats = [&](int bonusClass, int bonus) {
        Load({1, 1, 51, 52, 53, 54, bonusClass});
        auto record = items.CopyItemRecordWithBonus(7, static_cast<std::uint16_t>(bonus));
        return std::vector(record.slots.begin() + 2, record.slots.begin() + 6);
    };
    EXPECT_THAT(stats(2, 0x4000 | 5 << 6 | 3), ElementsAre(35, 52, 53, 54));
    EXPECT_THAT(stats(2, 0xB000 | 5 << 6 | 5), ElementsAre(51, 45, 45, 45)) << "capped";
    EXPECT_THAT(stats(1, 0x4000 | 3), ElementsAre(0, 52, 53, 54)) << "a class without a rate";
    EXPECT_THAT(stats(5, 0xF003), ElementsAre(51, 52, 53, 54)) << "no class";
}

TEST(HugeMobTableTest, FindsTheFirstNamedMonsterOfASet) {
    TestFolder test;
    auto sets = TableHeader(5);
    // Pairs of monster and set. Monster 8 goes to set 1 and then to set 2; the repeated pair 8, 1
    // is ignored, so it stays in 2. Monster 6 has a set but is absent from the second file, and
    // for 7 it is the other way round.
    for (int number : {8, 1, 8, 2, 8, 1, 2, 2, 6, 3}) sets.i32(number);
    test.Write("data\\ext\\sdata\\npc_set.dat", sets);
    test.Write("data\\ext\\sdata\\hugemob_proto.dat", TableHeader(3).i32(8).i32(2).i32(7));
    HugeMobTable table;
    table.LoadHugeMobTable(test.folder);
    EXPECT_TRUE(table.IsHugeMob(2));
    EXPECT_FALSE(table.IsHugeMob(6));
    EXPECT_FALSE(table.IsHugeMob(7)) << "it has no set";
    EXPECT_EQ(table.SetOf(8), 2);
    EXPECT_EQ(table.SetOf(6), 0);

    // The table is already loaded and keeps the sets from above; the new files serve to give the
    // monsters their names.
    WriteGameTables(test.folder);
    NpcProfile npcs;
    ASSERT_TRUE(npcs.Load_Profile_NPC(test.folder));
    // Set 2 holds both 8 and 2, and 2 is found although 8 comes first in both files.
    EXPECT_EQ(table.FindHugeMobOfSet(2, npcs)->id, 2);
    EXPECT_EQ(table.FindHugeMobOfSet(1, npcs), nullptr) << "a repeated pair moves nobody back";
}

} // namespace
