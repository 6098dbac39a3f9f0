/*
 * Checks the file functions on a real folder that each fixture creates and deletes again. Names
 * are looked up regardless of case, once directly and once through a PathFinder that remembers
 * folders, and whole files are read and replaced. The last test needs no disk, as it judges names
 * only by their text.
 */
#include "Platform/FileSystem.h"

#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/stat.h>

namespace fs = std::filesystem;

namespace {

class FileSystemTest : public testing::Test {
protected:
    FileSystemTest() {
        // mkdtemp replaces the six X in place, so it needs a string that it may change.
        std::string name = testing::TempDir() + "filesXXXXXX";
        m_root = ::mkdtemp(name.data());
    }
    ~FileSystemTest() override { fs::remove_all(m_root); }

    void Put(const fs::path& name, std::string_view text) {
        fs::create_directories((m_root / name).parent_path());
        std::ofstream{m_root / name} << text;
    }

    fs::path m_root;
};

// Only a view: the text must outlive the result, as literals do.
std::span<const std::byte> AsBytes(std::string_view text) { return std::as_bytes(std::span{text}); }

TEST_F(FileSystemTest, FindsFilesByTheGamesNames) {
    Put("Data/Ext/Misc_05.dat", "x");
    PathFinder finder{m_root};
    // Backslashes, doubled separators and spaces at the end are tidied up. Where a part exists,
    // its real spelling is used; from the first missing part on, the asked one stays, so "data"
    // becomes "Data" but "New" is kept.
    const std::pair<std::string, fs::path> cases[] = {
        {"data\\ext\\misc_05.dat", "Data/Ext/Misc_05.dat"},
        {".//DATA/ext\\\\MISC_05.DAT  ", "Data/Ext/Misc_05.dat"},
        {"Data/Ext/Misc_05.dat", "Data/Ext/Misc_05.dat"},
        {"data\\New\\File.txt ", "Data/New/File.txt"},
    };
    for (auto& [name, file] : cases) {
        EXPECT_EQ(ResolvePath(m_root, name), m_root / file) << name;
        EXPECT_EQ(finder.Resolve(name), m_root / file) << name;
    }
    auto absolute = m_root / "Data";
    EXPECT_EQ(ResolvePath("/", absolute.string()), absolute);
}

TEST_F(FileSystemTest, AFinderSeesWhatChanges) {
    PathFinder finder{m_root};
    // The miss must not be remembered, or the file that appears next would stay hidden.
    EXPECT_EQ(finder.Resolve("A.DAT"), m_root / "A.DAT");
    Put("a.dat", "");
    EXPECT_EQ(finder.Resolve("A.DAT"), m_root / "a.dat");
    fs::rename(m_root / "a.dat", m_root / "a.Dat");
    EXPECT_EQ(finder.Resolve("A.DAT"), m_root / "a.Dat");

    // A folder that wasn't changed recently is only read again when it changes.
    const auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours{1};
    fs::last_write_time(m_root, longAgo);
    EXPECT_EQ(finder.Resolve("B.DAT"), m_root / "B.DAT");
    Put("b.dat", "");
    // Setting the time back hides the new file: the folder looks unchanged, so the finder answers
    // from what it read before. Adding c.dat below moves the time and makes it read again.
    fs::last_write_time(m_root, longAgo);
    EXPECT_EQ(finder.Resolve("B.DAT"), m_root / "B.DAT") << "thousands of missing files would take seconds";
    Put("c.dat", "");
    EXPECT_EQ(finder.Resolve("B.DAT"), m_root / "b.dat");
}

TEST_F(FileSystemTest, AFinderForOurOwnChangesRemembersNewNames) {
    Put("a.dat", "");
    PathFinder finder{m_root, PathFinder::Changes::Ours};
    EXPECT_EQ(finder.Resolve("A.DAT"), m_root / "a.dat");
    EXPECT_EQ(finder.Resolve("B.dat"), m_root / "B.dat");
    // There is still no such file, but the spelling asked for first holds, so two spellings can't
    // lead to two files.
    EXPECT_EQ(finder.Resolve("b.DAT"), m_root / "B.dat");
}

TEST_F(FileSystemTest, ReadingCreatesNothing) {
    EXPECT_FALSE(ReadWholeFile(m_root / "none.dat"));
    // A folder can be opened like a file on Linux, but it has no content to give and must count as
    // a failure.
    EXPECT_FALSE(ReadWholeFile(m_root));
    EXPECT_TRUE(fs::is_empty(m_root));
}

TEST_F(FileSystemTest, WritesAWholeFileOrLeavesTheOldOne) {
    auto file = m_root / "sub" / "options.ini";
    ASSERT_TRUE(WriteWholeFile(file, AsBytes("old text")));
    ASSERT_TRUE(WriteWholeFile(file, AsBytes("new")));
    // Shorter than the old text, so leftovers of it would show in the size.
    EXPECT_EQ(ReadWholeFile(file)->size(), 3u);
    EXPECT_FALSE(WriteWholeFile(m_root / "sub", AsBytes("a folder is in the way")));
    // Each folder holds a single entry, even after the failed write: no temporary file remains.
    EXPECT_EQ(std::distance(fs::directory_iterator{m_root}, {}), 1) << "something was left behind";
    EXPECT_EQ(std::distance(fs::directory_iterator{m_root / "sub"}, {}), 1) << "something was left behind";
}

TEST_F(FileSystemTest, ARewrittenFileKeepsItsRightsAndItsLink) {
    const auto file = m_root / "elsewhere" / "options.ini", link = m_root / "options.ini";
    ASSERT_TRUE(WriteWholeFile(file, AsBytes("old")));
    fs::permissions(file, fs::perms{0600});
    // The target is relative to the link's folder, not to the working directory.
    fs::create_symlink("elsewhere/options.ini", link);
    // Replacing the name itself would turn the link into a plain file and leave the old text in
    // the target.
    ASSERT_TRUE(WriteWholeFile(link, AsBytes("new text")));
    EXPECT_TRUE(fs::is_symlink(link));
    EXPECT_EQ(fs::file_size(file), 8u);
    EXPECT_EQ(fs::status(file).permissions(), fs::perms{0600});
}

TEST(StaysInsideTest, RefusesNamesThatLeaveTheFolder) {
    for (auto name : {"a.dat", "data\\a.dat", "data/..a/b..", "..."}) EXPECT_TRUE(StaysInside(name)) << name;
    // Both slashes, drive letters and an empty name are refused, and so are two dots followed by a
    // space. "a/.." is refused too, though it would only lead back to the folder itself.
    for (auto name : {"", "/etc/passwd", "\\a", "c:\\a", "C:a", "..", "data\\..\\..\\a", "a/.. /b", "a/.."})
        EXPECT_FALSE(StaysInside(name)) << name;
}

} // namespace
