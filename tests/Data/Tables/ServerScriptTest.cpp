/*
 * Drives the script converter from a text script to binary table files and compares the bytes on
 * disk. The fixture writes a script into its test folder, lets a new converter load and run it,
 * and reads the tables back from the autopatch folder. Expected bytes are built beside each case
 * by small helpers that add the record count, the number fields and the masked texts. Further
 * tests cover sections and comments, the splitting of a line, both UTF-16 byte orders, and the
 * messages and leftovers of a run that fails. The log belongs to the fixture and grows over
 * several conversions, so loops clear it where they look at its last line.
 */
#include "Data/Tables/ServerScript.h"

#include "Support/TextCode.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Every conversion in one test shares this folder and this log. Tables written by an earlier call
// therefore stay on disk until the test removes them.
struct ServerScriptTest : testing::Test {
    TestFolder test;
    // Built from the path of test, so it has to be declared after it: members are initialized in
    // the order of their declaration.
    std::filesystem::path output = test.place.path() / "autopatch";

    // Loads and runs in one go with a converter of its own, so no records pass from one call to
    // the next. When loading fails, the script isn't run at all. The result doesn't tell which of
    // the two steps failed; the tests look at the log for that.
    bool Convert(const ByteWriter& script) {
        test.Write("tables.txt", script);
        CServerScriptData converter{TestFolder::TextMask, test.log};
        return converter.LoadScriptFile(test.place.path() / "tables.txt") && converter.RunScript(output);
    }
    bool Convert(const std::string& script) { return Convert(ByteWriter{}.bytes(script)); }

    // A file that can't be read gives empty bytes, so a comparison with the expected table fails
    // with a readable message instead of ending the test. It also means that a missing and an
    // empty file look the same here.
    Bytes Written(const std::string& file) { return ReadWholeFile(output / file).value_or(Bytes{}); }
};

// Puts the header for the given number of records before the content. The number isn't derived
// from the content, so the caller has to keep both in step.
Bytes TableFile(int records, const ByteWriter& content) {
    return TableHeader(records).bytes(content.data()).take();
}

// Each number takes four bytes, also where the script has a small one.
ByteWriter Ints(std::initializer_list<int> numbers) {
    ByteWriter out;
    for (int number : numbers) out.i32(number);
    return out;
}

// A masked text, filled up to the width of its field.
std::string Masked(std::string text, std::size_t width) {
    // The text is widened before it is masked, so the zeros of the padding are masked as well and
    // appear in the file as the mask byte. A text longer than the width would be cut without a
    // word.
    text.resize(width);
    for (char& c : text) c = static_cast<char>(c ^ TestFolder::TextMask);
    return text;
}

// Each case gives one line of a section and the exact file that it becomes. A table may skip or
// reorder columns: zone_proto takes 1, 8, 13 and 12 of its thirteen. Columns missing at the end
// can become 0, as in "1 460" for npc_set. Texts are rebuilt: two blanks in a message become one,
// which gives the length 11 for "hello world", and the help text "a\nb" gets a line break and a
// closing blank, hence its length byte 4.
TEST_F(ServerScriptTest, WritesEachTablesRecords) {
    const std::string wolf = FromUtf8("灰狼");
    struct {
        std::string section, line, file;
        ByteWriter records;
        // Only a range of zones makes several records out of one line: "5 8" stands for 5, 6, 7
        // and 8, so that case sets 4. With an end of 0, or without an end, just the first zone is
        // written.
        int count = 1;
    } const cases[] = {
        {"item_proto",
         "7 " + wolf + " 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 -28",
         "item_name.datd",
         ByteWriter{}
             .i32(7)
             .bytes(Masked(wolf, 25))
             .bytes(Ints({3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15,
                          16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, -28})
                        .data())},
        {"hugemob_proto", "460", "hugemob_proto.datd", Ints({460})},
        {"npc_set", "1 460 7 9 9 9 9 9 9 9 9 9 9", "npc_set.datd", Ints({460, 7})},
        {"npc_set", "1 460", "npc_set.datd", Ints({460, 0})},
        {"hunterclub_dungeon", "1 2 3 4 5 6 7 8 9 10 11 12 13 14 0110001 " + wolf + " b 18", "id_define.datd",
         Ints({1, 2, 4, 5, 6, 18}).bytes("0110001").text(wolf, 19).text("b", 19)},
        {"secret_money", "1 gold " + wolf, "NewStore_Money.datd", Ints({1}).text("gold", 16).text(wolf, 16)},
        {"secret_shop_money", "1 2 3 4 5 6 7 8 9 10 11 12 13 14", "NewStore_Shop_Money.datd",
         Ints({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14})},
        {"secret_shop_item", "1 2 3", "NewStore_Shop_Item.datd", Ints({1, 2, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0})},
        {"secret_shop_name", "1 2 " + wolf, "NewStore_Shop_Name.datd", Ints({1, 2}).text(wolf, 16)},
        {"secret_item_info", "1 short a  long text", "NewStore_Shop_ItemInfo.datd",
         Ints({1}).text("short", 20).text("a long text", 100)},
        {"zone_proto", "1 2 3 4 5 6 7 8 9 10 11 12 13", "zonedata.datd", Ints({1, 8, 13, 12})},
        {"hard_pulse_serial", "1 2 3 4", "hardpulse.datd",
         ByteWriter{}.bytes(Masked("01 02 000003 000004", 20))},
        {"quest_item_hold", "41 1 3 20001 5", "questuib.datd",
         ByteWriter{}.bytes(Masked("000041 1 3 020001 5 ", 32))},
        {"quest_ui_info", "1 2 3 4 5 6 7 " + wolf, "questuiinfo.datd",
         Ints({1, 2, 3, 4, 5, 6}).text(wolf, 32)},
        {"quest_ui_info", "1 2 3", "questuiinfo.datd", Ints({1, 2, 3, 0, 0, 0}).text("3", 32)},
        {"quest_ui_help", "7 a\\nb", "questuihelp.datd", Ints({7}).u8(4).bytes("a\nb ")},
        {"quest_ui_move", "7 8 9 5000000000", "questuiw.datd", Ints({7}).u64(5'000'000'000)},
        {"disable_quest_move", "5 8", "questwb.datd", Ints({5, 6, 7, 8}), 4},
        {"disable_quest_move", "5 0", "questwb.datd", Ints({5})},
        {"disable_quest_move", "5", "questwb.datd", Ints({5})},
        {"etc_config", "20 1 2 3 4", "etcconfig.datd",
         ByteWriter{}.bytes(Masked("000020 000001 000002 000003 000004", 40))},
        {"attendance_book", "1 2 3 4", "Attandence_Prize.datd", ByteWriter{}.u8(1).u8(2).i32(3).u16(4)},
        {"avatar_stat", "1 2 3 4 " + wolf, "Avatar_Stat.datd",
         ByteWriter{}.u8(1).i32(2).i32(3).u8(4).text(wolf, 30)},
        {"avatar_type", "1 2 3 " + wolf + " 5", "Avatar_Type.datd",
         ByteWriter{}.u8(1).i32(2).u8(3).text(wolf, 20).u8(5)},
        {"gender_specific", "1 2", "gsdata.datd", Ints({1, 2})},
        {"belonging_storage", "100 5000000000 3", "whopen.datd",
         Ints({3}).u64(100).u64(5'000'000'000).u64(3)},
        {"skill_proto", "1 2 3", "skilldata.datd", Ints({1, 2})},
        {"skill_delete", "1", "skilldeldata.datd", Ints({1})},
        {"boss_dummy_target", "1 2 3", "BossDummyTarget.datd", Ints({0, 1, 2})},
        {"crystal_item_option", "1 2 3 4 " + wolf, "armorjewel_opt.datd",
         ByteWriter{}.i32(1).u8(2).u8(3).i32(4).text(wolf, 25)},
        {"ptc_3flower_use", "1 2", "PTCLevelCharmInfo.datd", ByteWriter{}.u8(1).u8(2)},
        {"fame_index", "1 " + wolf, "FameIndexInfo.datd", ByteWriter{}.u8(1).text(wolf, 10)},
        {"message", "3 hello  world", "MsgData.datd", Ints({3, 1, 11}).bytes("hello world")},
        {"providence_fame", "1 3 4", "prov_fame.datd", Ints({1, 5, 4})},
        {"providence_reset", "1 2 3 4 5", "prov_reset.datd", Ints({1, 2, 3, 4, 5})},
        {"providence_set", "2 5 9", "prov_set.datd", Ints({2005, 2, 5, 9})},
        {"providence_open_effect", "1 2 3 4", "prov_effect.datd", Ints({1, 2, 3, 4})},
        {"providence_exp", "1 2", "prov_data.datd", Ints({1, 2})},
    };
    for (auto& [section, line, file, records, count] : cases) {
        // The output folder isn't emptied between the cases. Sections that occur more than once,
        // such as npc_set, thus also show that a new run replaces the old file rather than adding
        // to it.
        EXPECT_TRUE(Convert("#" + section + "\n" + line + "\n")) << section;
        EXPECT_EQ(Written(file), TableFile(count, records)) << section << ": " << line;
    }
}

// The last column decides whether a card is written, so 80 with its 0 is left out. The number 900
// occurs twice in the script but once in the file. What remains is the count 2, followed by 70 and
// 900 in ascending order.
TEST_F(ServerScriptTest, WritesTheFlaggedCardsAscendingWithoutAHeader) {
    ASSERT_TRUE(Convert("#trigram_proto\n900 a 1 2 3 4 5 6 7 1\n70 b 1 2 3 4 5 6 7 1\n"
                        "80 c 1 2 3 4 5 6 7 0\n900 d 1 2 3 4 5 6 7 1\n#end"));
    EXPECT_EQ(Written("CardSystemData.datd"), Ints({2, 70, 900}).take());
}

// Values count only inside a known section, so 1, 4 and 5 vanish: they stand before the first
// section, after an unknown one and after the end mark. The second skill_delete section adds to
// the first. This leaves 2, then 0 for the line with two marks, which is no number, and then 6.
TEST_F(ServerScriptTest, FollowsSectionsAndComments) {
    ASSERT_TRUE(Convert("1\n"
                        "# skill_delete ; a comment\r\n"
                        "\t2 ; and another\n"
                        "; 3\n"
                        "\n"
                        "##skill_delete\n" // two marks count as a normal value
                        "#unknown\n"
                        "4\n"
                        "#\n"
                        "#end\n"
                        "5\n"
                        "#etc_config\n"
                        "19 1 2 3 4\n"
                        "#skill_delete\n"
                        "6"));
    EXPECT_EQ(Written("skilldeldata.datd"), TableFile(3, Ints({2, 0, 6})));
    // The section is known, but its line begins with 19 and yields no record; the line with 20 in
    // the cases above does.
    EXPECT_FALSE(std::filesystem::exists(output / "etcconfig.datd")) << "no record, no new file";
    // The last line has no line break and still counts, which makes 15. Other log lines may stand
    // between these, and their order isn't checked.
    EXPECT_THAT(test.log.lines,
                testing::IsSupersetOf({"linecount = 15", "[0]", "#skill_delete", "[2]", "#end"}));
}

// A single mark is a part of its own even inside a word, while two in a row stay together. A
// semicolon starts a comment only at the beginning of a part, so "x;y" survives and ";z" is
// dropped.
TEST(ParseLineTest, PartsAtBlanksAndMarks) {
    EXPECT_THAT(ParseLine("a#b"), ElementsAre("a", "#", "b"));
    EXPECT_THAT(ParseLine(" \t#name"), ElementsAre("#", "name"));
    EXPECT_THAT(ParseLine("## x;y ;z"), ElementsAre("##", "x;y"));
    EXPECT_THAT(ParseLine("\x81#b"), ElementsAre("\x81#b")) << "the second half of a character";
    EXPECT_THAT(ParseLine(" \t "), ElementsAre());
}

// The byte order mark at the start tells the two orders apart. It is included in the logged
// length: 1 for the mark, 11 for the section, 1 for the line break and 4 for the line below make
// 17.
TEST_F(ServerScriptTest, ReadsUtf16OfBothOrders) {
    const std::u16string script = u"\xFEFF#fame_index\n1 灰狼";
    ByteWriter little, big;
    for (char16_t unit : script) {
        little.u16(unit);
        // The high byte goes first; the second call keeps only the low eight bits of the unit.
        big.u8(unit >> 8).u8(unit);
    }
    auto expected = TableFile(1, ByteWriter{}.u8(1).text(FromUtf8("灰狼"), 10));
    for (auto& bytes : {little, big}) {
        ASSERT_TRUE(Convert(bytes));
        EXPECT_EQ(Written("FameIndexInfo.datd"), expected);
        EXPECT_THAT(test.log.lines, Contains("[ WCharDataLength ] [ 17 ]"));
        // Without clearing the log and removing the tables, the second byte order would pass on
        // what the first one left behind.
        test.log.lines.clear();
        std::filesystem::remove_all(output);
    }
}

TEST_F(ServerScriptTest, TellsFileLineAndReason) {
    const std::pair<std::string, std::string> cases[] = {
        {"#zone_proto\n1 2 3", "tables.txt, line 2: column 8 is missing [[1 2 3]]"},
        {"#fame_index\n1 abcdefghi\n\n2 abcdefghij",
         "line 4: \"abcdefghij\" is 10 bytes long, 9 fit [[2 abcdefghij]]"},
        {"#quest_ui_help\n1 " + std::string(255, 'x'), "255 fit"},
        {"#hard_pulse_serial\n1 2 3 12345678", "19 fit"},
        {"#disable_quest_move\n8 5", "line 2: this is no range of zones"},
        {"#disable_quest_move\n1 2000000000", "line 2: this is no range of zones"},
        {"#message\n1 " + std::string(1022, 'x'), "line 2: the line is too long"},
        {"#trigram_proto\n1 a", "line 2"},
        {"#providence_set\n1 2", "line 2"},
    };
    for (auto& [script, message] : cases) {
        // A good table stands before the bad one here. That not even the folder exists afterwards
        // shows that all lines are checked before anything is written.
        EXPECT_FALSE(Convert("#skill_delete\n1\n" + script));
        EXPECT_FALSE(std::filesystem::exists(output)) << "half a set of tables helps nobody";
        test.log.lines.clear();
        // The bad script runs once more on its own, because the two lines put before it would
        // shift the line numbers in the messages.
        EXPECT_FALSE(Convert(script));
        EXPECT_THAT(test.log.lines.back(), HasSubstr(message));
    }
}

TEST_F(ServerScriptTest, FailsWhenATableCantBeWritten) {
    // A folder with the name of the table stands in its place, so the file can't be opened for
    // writing.
    std::filesystem::create_directories(output / "skilldeldata.datd");
    EXPECT_FALSE(Convert("#skill_delete\n1\n#skill_proto\n1 2"));
    EXPECT_THAT(test.log.lines.back(), HasSubstr("skilldeldata.datd can't be written"));
    // Unlike a mistake in the script, a table that can't be written doesn't stop the ones after
    // it, though the run as a whole still reports failure.
    EXPECT_FALSE(Written("skilldata.datd").empty());
}

TEST_F(ServerScriptTest, NeedsAScript) {
    // A lone mark names no section and brings no record, which is a failure rather than an empty
    // success.
    EXPECT_FALSE(Convert("#"));
    CServerScriptData converter{TestFolder::TextMask, test.log};
    EXPECT_FALSE(converter.LoadScriptFile(test.place.path() / "none.txt"));
}

} // namespace
