/*
 * Checks the loaders of the four profile files against files built number by number. Sections
 * writes the leading counts and then the records, in the order in which the loader reads them; the
 * Load functions of the fixture save the result under the path that the loader opens and return
 * its verdict. Because a file is just a row of numbers and texts, one number too many or too few
 * shifts what follows. The tests cover which of several records for a key counts, which values are
 * refused, and that each failed load is reported.
 */
#include "Data/Tables/ProfileTables.h"

#include "Support/TextCode.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

// Writes a file that begins with the number of records in each section.
struct Sections : ByteWriter {
    explicit Sections(std::initializer_list<int> counts) {
        zeros(33);
        Ints(counts);
    }
    // Returns Sections, so that Ints and Text can follow each other in one chain, in the order of
    // the file.
    Sections& Ints(std::initializer_list<int> numbers) {
        for (int number : numbers) i32(number);
        return *this;
    }
    // Takes a copy because the mask is applied in place. XOR with the same mask gives the text
    // back when the loader reads it.
    Sections& Text(std::string text) {
        for (char& c : text) c = static_cast<char>(c ^ TestFolder::TextMask);
        shortText(text);
        return *this;
    }
};

struct ProfileTablesTest : testing::Test {
    TestFolder test;
    Profile profile;
    NpcProfile npcs;
    SkillProfile skills;
    ZoneProfile zones;

    bool Load(const Sections& file) {
        test.Write("data\\ext\\misc_04.dat", file);
        return profile.Load_Profile(test.folder);
    }
    bool LoadNpcs(const Sections& file) {
        test.Write("data\\ext\\npc_info.dat", file);
        return npcs.Load_Profile_NPC(test.folder);
    }
    bool LoadSkills(const Sections& file) {
        test.Write("data\\ext\\skill_info.dat", file);
        // The overrides come from skilldata.dat in the same folder, so a test that wants some must
        // write that file before it calls LoadSkills.
        SkillDataTable overrides;
        overrides.Load(test.folder);
        return skills.Load_Profile_Skill(test.folder, overrides);
    }
    bool LoadZones(const Sections& file) {
        test.Write("data\\ext\\zone_info.dat", file);
        return zones.Load_Profile_Zone(test.folder);
    }
};

TEST_F(ProfileTablesTest, ReadsTextsSoundsAndValues) {
    // One count for each section, in file order. The eighth, 99, has no records below and the file
    // still loads. The pairs at the end have no count, since a pair of zeros closes them.
    Sections file{1, 1, 2, 2, 1, 3, 2, 99, 1};
    file.Ints({5}).Text("a<BR>b");
    file.Ints({6}).Text("a\\nb\\n");
    // The ranges 10 to 19 and 15 to 30 overlap and include their ends. The first match counts, so
    // 19 gets the texts of the first range and 20 those of the second.
    file.Ints({10, 19}).Text("1").Text("").Text("3").Text("4").Text("5");
    file.Ints({15, 30}).Text("6").Text("7").Text("8").Text("9").Text("10");
    file.Text("first").Text("second");
    file.Ints({1, 2}).Text("there");
    // After the quest come a value that must match and a value that must not, where 0 sets no
    // condition. The first fitting record wins: 1 finds "one", 3 finds "not two", and 2 is shut
    // out there and falls through to "any".
    file.Ints({7, 1, 0}).Text("one").Ints({7, 0, 2}).Text("not two").Ints({7, 0, 0}).Text("any");
    // The last number is the object. Its sounds are kept one lower than in the file, but -1 stays:
    // 1, -1, 3 becomes 0, -1, 2.
    file.Ints({1, -1, 3, 70}).Ints({4, 5, 6, 71});
    file.u16(300).u8(200);
    // Read as pairs: 8, 9 and 10, 11 are kept, 5, 0 and 0, 5 are skipped for their single zero,
    // and 0, 0 is the end.
    file.Ints({8, 9, 5, 0, 0, 5, 10, 11, 0, 0});
    ASSERT_TRUE(Load(file));

    EXPECT_THAT(profile.serverTexts, ElementsAre(Pair(5, "a<BR>b")));
    EXPECT_THAT(profile.lineTexts, ElementsAre(Pair(6, "a\r\nb\r\n")));
    EXPECT_THAT(profile.FindRangeText(19)->texts, ElementsAre("1", "", "3", "4", "5"));
    EXPECT_EQ(profile.FindRangeText(20)->texts[0], "6");
    EXPECT_EQ(profile.FindRangeText(31), nullptr);
    // The file has two of these texts; the loader adds the third, 28 blanks.
    EXPECT_THAT(profile.indexedTexts, ElementsAre("first", "second", std::string(28, ' ')));
    EXPECT_EQ(profile.teleportTexts[0].text, "there");
    EXPECT_EQ(profile.FindQuestMenu(7, 1)->text, "one");
    EXPECT_EQ(profile.FindQuestMenu(7, 2)->text, "any");
    EXPECT_EQ(profile.FindQuestMenu(7, 3)->text, "not two");
    EXPECT_EQ(profile.FindQuestMenu(8, 1), nullptr);
    EXPECT_THAT(profile.objectSounds[70], ElementsAre(0, -1, 2));
    EXPECT_THAT(profile.bytes, ElementsAre(Pair(300, 200)));
    EXPECT_THAT(profile.dropImages, UnorderedElementsAre(Pair(8, 9), Pair(10, 11)));
}

TEST_F(ProfileTablesTest, RefusesValuesThatRepeatOrDontEnd) {
    // In turn: key 8 twice, no closing pair of zeros, a number after the closing pair, and no pair
    // at all.
    const std::vector<int> cases[] = {{8, 9, 8, 10, 0, 0}, {8, 9}, {0, 0, 1}, {}};
    for (auto& values : cases) {
        Sections file{0, 0, 0, 0, 0, 0, 0, 0, 0};
        for (int value : values) file.i32(value);
        EXPECT_FALSE(Load(file)) << values.size();
    }
    EXPECT_EQ(test.errors.files.size(), std::size(cases));
    EXPECT_THAT(test.log.lines[0], HasSubstr("File Load Fail data\\ext\\misc_04.dat"));
}

TEST_F(ProfileTablesTest, ReadsNpcs) {
    // Monster 7 has two records in four of the sections. The first one counts for its name, its
    // monsterizing and its copied avatar, but the last one for its size, which is 6 and not 5.
    Sections file{2, 1, 2, 1, 2, 2};
    file.Ints({7, 70, 5}).Text("wolf").Ints({7, 70, 6}).Text("other wolf");
    file.Ints({1, 2, -1, 7});
    file.Ints({7, 1, 5, 1, 7, 0, 6, 2});
    // Each part of the colour keeps its low byte, so 0x101 becomes 01, and the result is opaque:
    // 0xFF010203.
    file.Ints({7, 0x101, 2, 3, 4});
    file.Ints({7, 1, 2, 7, 3, 4});
    file.Ints({7, 1, 7, 2});
    ASSERT_TRUE(LoadNpcs(file));

    EXPECT_EQ(npcs.FindNpcInfo(7)->name, "wolf");
    EXPECT_EQ(npcs.FindNpcInfo(8), nullptr);
    EXPECT_EQ(npcs.GetNpcInfoLinkedId(70), 5);
    EXPECT_EQ(npcs.GetNpcInfoLinkedId(7), 0);
    auto sounds = npcs.sounds[7];
    EXPECT_EQ(std::tuple(sounds.attack, sounds.death, sounds.hit), std::tuple(0, 266, -1));
    auto monster = npcs.bigMonsters[7];
    EXPECT_EQ(std::tuple(monster.size, monster.hold), std::tuple(6, false));
    EXPECT_EQ(npcs.blends[7].colour, 0xFF010203);
    EXPECT_EQ(npcs.blends[7].level, 4);
    EXPECT_EQ(std::pair(npcs.monsterizing[7].image, npcs.monsterizing[7].shape), std::pair(1, 2));
    EXPECT_EQ(npcs.copyAvatars[7], 1);
}

TEST_F(ProfileTablesTest, ReadsSkillsInAnyOrder) {
    // Skill 3 gets type 9 and skill 4 gets 0, which counts as no override: the link of skill 4
    // keeps type 1 from its own record, like that of skill 5, which isn't listed.
    test.Write("data\\ext\\sdata\\skilldata.dat", TableHeader(2).i32(3).i32(9).i32(4).i32(0));
    Sections file{2, 3, 1};
    // Skill 4 stands before skill 3, so a search that relies on sorted records would miss one of
    // them.
    file.Ints({4, 1, 2}).Text("four").Ints({3}).Text("text").Ints({4, 5});
    file.Ints({3, 1, 2}).Text("three").Ints({3}).Text("").Ints({4, 5});
    file.Ints({1, 3, 30, 1, 4, 40, 1, 5, 50});
    file.Ints({3, 2});
    ASSERT_TRUE(LoadSkills(file));

    EXPECT_EQ(skills.FindSkillInfo(3)->name, "three");
    EXPECT_EQ(skills.FindSkillInfo(4)->value, 5);
    EXPECT_EQ(skills.FindSkillInfo(5), nullptr);
    EXPECT_EQ(skills.links[0].type, 9);
    EXPECT_EQ(skills.links[1].type, 1);
    EXPECT_EQ(skills.links[2].type, 1);
    EXPECT_THAT(skills.summons, ElementsAre(Pair(3, 2)));
}

// Two zones, followed by the given sections about portals.
Sections Zones(std::array<int, 5> counts, std::initializer_list<int> records) {
    // The first three counts are fixed: two zones, one record of sixteen exits for zone 1, and one
    // of sixteen exit flags for zone 0. The five given counts belong to the records that the
    // caller passes.
    Sections file{2, 1, 1, counts[0], counts[1], counts[2], counts[3], counts[4]};
    for (int zone : {0, 1}) file.Ints({0, zone, 2, 30, 40}).Text("map.dat").Text("");
    file.Ints({1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16});
    file.Ints({0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
    file.Ints(records);
    return file;
}

TEST_F(ProfileTablesTest, ReadsZonesAndPortals) {
    // The comments part the sections: two options, of which the last counts, three portals, one
    // fixed position, one portal drawn on top, and one zone with an object layer error. Portal 5
    // may come twice because portal 6 stands between; directly after itself it is refused, as the
    // next test shows.
    ASSERT_TRUE(LoadZones(
        Zones({2, 3, 1, 1, 1}, {3, 7, /**/ 0, 5, 1, 0, 6, 0, 0, 5, 1, /**/ 0, 5, 8, 9, /**/ 1, 4, /**/ 1})));
    EXPECT_EQ(zones.portalOption, 7);
    EXPECT_EQ(zones.zones[1].type, 1);
    EXPECT_EQ(zones.zones[1].mapFile, "map.dat");
    EXPECT_EQ(zones.zones[1].exits[15], 16);
    EXPECT_EQ(zones.zones[0].exits[15], 0);
    EXPECT_EQ(zones.zones[0].exitFlags[0], 1);
    EXPECT_FALSE(zones.zones[0].objectLayerError);
    EXPECT_TRUE(zones.zones[1].objectLayerError);
    EXPECT_TRUE(zones.portals[0][5].onePerAttribute);
    EXPECT_EQ(zones.portals[0][5].fixedPosition, (Point{8, 9}));
    EXPECT_FALSE(zones.portals[0][6].onePerAttribute);
    EXPECT_TRUE(zones.portals[1][4].zOrderUp);
}

TEST_F(ProfileTablesTest, RefusesZonesThatMakeNoSense) {
    // The cases without a remark are an option of -2, a portal given twice in a row, a fixed
    // position of -1, -1, and a z-order entry given twice in a row.
    const Sections cases[] = {
        Zones({0, 0, 0, 0, 0}, {}),                    // there is no option
        Zones({2, 0, 0, 0, 0}, {3, 3}),                // the same option twice
        Zones({1, 0, 0, 0, 0}, {-2}),                  //
        Zones({1, 2, 0, 0, 0}, {1, 0, 5, 1, 0, 5, 1}), //
        Zones({1, 0, 1, 0, 0}, {1, 0, 0, -1, -1}),     //
        Zones({1, 0, 0, 2, 0}, {1, 0, 5, 0, 5}),       //
        Zones({1, 0, 0, 0, 1}, {1, 2}),                // there is no such zone
        Zones({1, 0, 0, 0, 0}, {1, 2}),                // more records than announced
    };
    for (auto& file : cases) EXPECT_FALSE(LoadZones(file)) << &file - cases;
}

TEST_F(ProfileTablesTest, ReportsFilesThatAreCut) {
    WriteGameTables(test.folder);
    // The braces call all four loaders in order, even after one has failed, so each failure gets
    // its own report.
    auto all = [&] {
        return std::array{profile.Load_Profile(test.folder), npcs.Load_Profile_NPC(test.folder),
                          skills.Load_Profile_Skill(test.folder, {}), zones.Load_Profile_Zone(test.folder)};
    };
    EXPECT_THAT(all(), ElementsAre(true, true, true, true));
    EXPECT_EQ(npcs.FindNpcInfo(8)->name, FromUtf8("赤焰巨猿"));
    for (auto name : {"misc_04", "npc_info", "skill_info", "zone_info"}) {
        auto path = test.folder.Resolve(Sprintf("data\\ext\\%s.dat", name));
        std::filesystem::resize_file(path, std::filesystem::file_size(path) - 1);
    }
    EXPECT_THAT(all(), ElementsAre(false, false, false, false));
    for (auto name : {"misc_04", "npc_info", "skill_info", "zone_info"})
        std::filesystem::remove(test.folder.Resolve(Sprintf("data\\ext\\%s.dat", name)));
    EXPECT_THAT(all(), ElementsAre(false, false, false, false));
    // Four files that are one byte short and four that are gone make eight reports; the successful
    // round adds none.
    EXPECT_EQ(test.errors.files.size(), 8u);
}

} // namespace
