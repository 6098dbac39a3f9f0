/*
 * Writes an avatar file number by number, loads it, then spoils its length and its count to see
 * the load refused and reported.
 */
#include "Data/Tables/AvatarTable.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr auto Name = "data\\ext\\avatar.dat";

TEST(AvatarTableTest, ReadsWhatAvatarsSoundLike) {
    ByteWriter file;
    file.zeros(33).i32(3);
    for (int files : {10, 20, 30, 40, 50}) file.i32(files);
    for (int avatar : {1, 14, 1}) // when a number occurs twice, the last record counts
        file.i32(avatar)
            .i32(avatar + 1)
            .i32(-1)
            .i32(3)
            .i32(4)
            .i32(5)
            .i32(6)
            .i32(static_cast<int>(file.size()));
    TestFolder test;
    test.Write(Name, file);
    AvatarTable table;
    ASSERT_TRUE(table.Load_AvatarData_File(test.folder));
    EXPECT_EQ(table.count, 3);
    EXPECT_THAT(table.soundFiles, ElementsAre(10, 20, 30, 40, 50));
    EXPECT_EQ(table.avatars.size(), 2u);
    EXPECT_THAT(table.avatars.at(13).attacks, ElementsAre(15, -1, 3));
    EXPECT_EQ(table.avatars.at(13).death, 4);
    // Each record ends with the file's length so far, 57 + 28 = 85 in the first and 57 + 64 + 28 =
    // 149 in the third, so a value over 100 comes from the later record of avatar 1.
    EXPECT_GT(table.avatars.at(0).run, 100);

    test.Write(Name, file.u8(0));
    EXPECT_FALSE(table.Load_AvatarData_File(test.folder)) << "a byte too many";
    // 33 + 4 + 5 * 4 = 57 bytes are complete up to the first record, but the count is zero.
    test.Write(Name, ByteWriter{}.zeros(57));
    EXPECT_FALSE(table.Load_AvatarData_File(test.folder)) << "no avatars";
    EXPECT_EQ(test.errors.files.size(), 2u);
}

} // namespace
