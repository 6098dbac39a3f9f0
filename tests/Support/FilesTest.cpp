/*
 * Runs the code that reads and writes files against a temporary folder: zip archives, shared
 * temporary files, the version, options, settings and the network log. Put writes an input below
 * that folder and Text reads a result back, with a fixed text for a missing file. Several zip
 * tests pack a small file, change the archive's bytes by hand and unpack it again. Files stay
 * until the test ends, so later steps build on earlier ones.
 */
#include "Platform/FileSystem.h"
#include "Support/GameOption.h"
#include "Support/LogFile.h"
#include "Support/NetLog.h"
#include "Support/Settings.h"
#include "Support/TemporaryFile.h"
#include "Support/Version.h"
#include "Support/ZipArchive.h"

#include <cstring>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

class FilesTest : public testing::Test {
protected:
    fs::path Put(std::string_view name, std::string_view text) const {
        WriteWholeFile(m_folder.path() / name, std::as_bytes(std::span{text}));
        return m_folder.path() / name;
    }
    std::string Text(const fs::path& name) const {
        auto bytes = ReadWholeFile(m_folder.path() / name);
        // The length is passed along because the content may hold zero bytes.
        return bytes ? std::string{reinterpret_cast<const char*>(bytes->data()), bytes->size()} : "(no file)";
    }
    TemporaryFolder m_folder;
};

using ZipArchiveTest = FilesTest;

// Gives every call a fresh room of 1,000,000 bytes and hides the global function of the same name.
// A test that watches the room shrink has to call the global one with the two colons.
bool ExtractZipArchive(const fs::path& folder, const fs::path& archive) {
    std::uint64_t room = 1'000'000;
    return ::ExtractZipArchive(folder, archive, room);
}

TEST_F(ZipArchiveTest, ComesBackAsItWas) {
    std::string content(200000, 'a');
    for (std::size_t i = 0; i < content.size(); i += 7) content[i] = static_cast<char>(i);
    auto source = Put("source", content);
    auto archive = m_folder.path() / "a.zip";
    ASSERT_TRUE(CompressFileToZip(archive, "data\\ext\\a.dat", source));
    // The folder is there with a capital letter while the archive says "data". The entry must land
    // in the existing folder instead of a second one beside it, and its backslashes must become
    // folders.
    Put("game/Data/old.dat", "");
    ASSERT_TRUE(ExtractZipArchive(m_folder.path() / "game", archive));
    EXPECT_EQ(Text("game/Data/ext/a.dat"), content);

    // The three failures are a missing source, a missing folder for the archive, and a file that
    // is no archive.
    EXPECT_FALSE(CompressFileToZip(archive, "a", m_folder.path() / "none"));
    EXPECT_FALSE(CompressFileToZip(m_folder.path() / "none/a.zip", "a", source));
    EXPECT_FALSE(ExtractZipArchive(m_folder.path(), source));
}

TEST_F(ZipArchiveTest, NothingLeavesTheFolder) {
    auto archive = m_folder.path() / "a.zip";
    auto outside = m_folder.path() / "outside";
    // The names climb out directly, climb out after going down one folder, start at the root, or
    // name a drive.
    for (auto& name : {std::string{"../outside"}, std::string{"a/../../outside"}, outside.string(),
                       std::string{"c:outside"}}) {
        ASSERT_TRUE(CompressFileToZip(archive, name, Put("source", "x")));
        EXPECT_FALSE(ExtractZipArchive(m_folder.path() / "game", archive)) << name;
        EXPECT_FALSE(fs::exists(outside));
        // The game folder itself must not appear either, so the name has to be refused before
        // anything is created.
        EXPECT_FALSE(fs::exists(m_folder.path() / "game"));
    }
}

TEST_F(ZipArchiveTest, NamesSayInWhichCodeTheyAre) {
    const auto archive = m_folder.path() / "a.zip", game = m_folder.path() / "game";
    // Both texts have 6 bytes: two characters of three bytes in UTF-8, three characters of two
    // bytes in GBK. With equal lengths, all sizes and offsets in the archive stay right.
    const std::string utf8 = "中国", other = "\xD6\xD0\xB9\xFA\xBB\xAA"; // a text with the same length
    ASSERT_TRUE(CompressFileToZip(archive, utf8, Put("source", "new")));
    ASSERT_TRUE(ExtractZipArchive(game, archive));
    EXPECT_EQ(Text("game/中国"), "new");

    auto old = Text("a.zip");
    // The name stands in the local header and again in the central directory, so both places are
    // replaced.
    for (auto at = old.find(utf8); at != old.npos; at = old.find(utf8)) old.replace(at, utf8.size(), other);
    // The flags lie at byte 6 of the local header and byte 8 of the central one. Clearing their
    // high byte removes bit 11, which declares the name to be UTF-8; without it the name is read
    // as GBK.
    for (const auto& [header, flags] : {std::pair{"PK\3\4", 6}, {"PK\1\2", 8}})
        old[old.find(header) + static_cast<std::size_t>(flags) + 1] = 0;
    Put("b.zip", old);
    ASSERT_TRUE(ExtractZipArchive(game, m_folder.path() / "b.zip"));
    EXPECT_EQ(Text("game/中国华"), "new");
}

TEST_F(ZipArchiveTest, NothingFillsTheDisk) {
    const auto archive = m_folder.path() / "a.zip";
    ASSERT_TRUE(CompressFileToZip(archive, "a.dat", Put("source", "new")));
    auto bytes = Text("a.zip");
    // These are the places of the unpacked size in the two headers. The bytes are little-endian,
    // so they claim 4,294,967,280 bytes for a file of three.
    for (const auto& [header, size] : {std::pair{"PK\3\4", 22}, {"PK\1\2", 24}})
        bytes.replace(bytes.find(header) + static_cast<std::size_t>(size), 4, "\xF0\xFF\xFF\xFF"); // 4 GB
    EXPECT_FALSE(ExtractZipArchive(m_folder.path() / "game", Put("b.zip", bytes)));
    EXPECT_EQ(Text("game/a.dat"), "(no file)");
}

TEST_F(ZipArchiveTest, WhatGitWouldObeyIsLeftOut) {
    const auto archive = m_folder.path() / "a.zip";
    for (const std::string name : {".git/config", "a\\HEAD", "./b.dat"}) {
        ASSERT_TRUE(CompressFileToZip(archive, name, Put("source", "new")));
        // Such an entry is skipped without making the whole archive fail. The leading "./" of the
        // last name does no harm, so that file is written.
        EXPECT_TRUE(ExtractZipArchive(m_folder.path() / "game", archive)) << name;
    }
    EXPECT_EQ(Text("game/.git/config"), "(no file)");
    EXPECT_EQ(Text("game/a/HEAD"), "(no file)");
    EXPECT_EQ(Text("game/b.dat"), "new");
}

TEST_F(ZipArchiveTest, ArchivesShareTheRoom) {
    const auto game = m_folder.path() / "game", flat = m_folder.path() / "a.zip",
               deep = m_folder.path() / "b.zip";
    ASSERT_TRUE(CompressFileToZip(flat, "c.dat", Put("source", "new")));
    ASSERT_TRUE(CompressFileToZip(deep, "a/b/c.dat", Put("source", "new"))); // folders take room, too
    // The room is passed by reference and shrinks with each archive. It is enough for the flat
    // one, but what remains is too little for the one with two folders.
    std::uint64_t room = 50'000;
    EXPECT_TRUE(::ExtractZipArchive(game, flat, room));
    EXPECT_FALSE(::ExtractZipArchive(game, deep, room));
    // The same archive fitted in the first call, but it is refused once another has failed.
    EXPECT_FALSE(::ExtractZipArchive(game, flat, room)) << "it could hold a newer file, so it waits";
}

TEST_F(ZipArchiveTest, ADamagedEntryLeavesTheOldFile) {
    auto archive = m_folder.path() / "a.zip";
    ASSERT_TRUE(CompressFileToZip(archive, "a.dat", Put("source", "new")));
    auto bytes = *ReadWholeFile(archive);
    // The checksum is at byte 16 of a central header, and the loop bound keeps that byte inside
    // the archive. The data still unpacks, so only comparing checksums finds the damage, and that
    // has to happen before the old file is replaced.
    for (std::size_t i = 0; i + 20 < bytes.size(); ++i)
        if (std::memcmp(&bytes[i], "PK\1\2", 4) == 0) bytes[i + 16] ^= std::byte{1}; // damages the checksum
    WriteWholeFile(archive, bytes);
    Put("game/a.dat", "old");
    EXPECT_FALSE(ExtractZipArchive(m_folder.path() / "game", archive));
    EXPECT_EQ(Text("game/a.dat"), "old");
}

TEST_F(FilesTest, ATemporaryFileLivesAsLongAsItsLastOwner) {
    ManualClock clock;
    CXLogImplement log{clock, m_folder.path(), LogTo::Memory};
    auto first = CTemporaryFile::Create(log);
    ASSERT_TRUE(first && first->Write("report"));
    auto path = first->path();
    struct stat about {};
    ::stat(path.c_str(), &about);
    // Only the owner may read and write the file.
    EXPECT_EQ(about.st_mode & 0777, 0600u);
    {
        // The copy shares the file. Neither the end of the first owner nor CloseNow removes it,
        // only the end of the last owner.
        auto second = *first;
        first.reset();
        EXPECT_TRUE(second.CloseNow());
        EXPECT_EQ(Text(path), "report");
    }
    EXPECT_FALSE(fs::exists(path));
}

TEST_F(FilesTest, TheVersionComesFromTheGameFolder) {
    EXPECT_EQ(GetClientVersion(m_folder.path()), "0.9999");
    // The length is given because the text holds a zero byte. The first byte stands before the
    // point and the third to sixth behind it; the second and seventh are passed over.
    Put("version.dat", std::string_view{"\1\0\2\3\4\5\6", 7});
    EXPECT_EQ(GetClientVersion(m_folder.path()), "1.2345");
    // The name in its exact spelling wins over this empty file. Digits that are missing at the end
    // count as 0, so 1, 9, 9 becomes 1.9000.
    Put("Version.dat", "");
    Put("version.dat", "\1\x9\x9");
    EXPECT_EQ(GetClientVersion(m_folder.path()), "1.9000");
    EXPECT_EQ(GetErrorMessageText(ETIMEDOUT), "Connection timed out");
    EXPECT_EQ(GetErrorMessageText(123456), "NoneText");
}

TEST_F(FilesTest, OptionsFollowTheirRanges) {
    EXPECT_EQ(LoadGameOption(IniFile{m_folder.path() / "none"}), GameOption{});

    IniFile file{Put("GameOption.ini",
                     "[GAME OPTION]\nStartWindowMode=7\nSoundVolume=1\nBGMVolume=-10000\nAutoHPSet=104\n"
                     "AutoMPSet=200\nWeatherEffect=x\n[FONT]\nSize_9=9\n[ITEMSORT OPTION]\n"
                     "PyogukSortOption1=3\nInventorySortOption2=0\n")};
    auto option = LoadGameOption(file);
    // A sound volume of 1 is out of range and becomes -1500, while -10000 is still accepted.
    // Fields that are not named here must have their defaults.
    GameOption expected{.SoundVolume = -1500,
                        .BGMVolume = -10000,
                        .AutoHPSet = 104,
                        .InventorySortOption2 = false,
                        .PyogukSortOption1 = 3};
    EXPECT_EQ(option, expected);

    option.SoundVolume = -10001;
    // Saving writes the number as it is; the range is applied on loading, where -10001 turns into
    // -1500 again.
    SaveGameOption(option, file);
    EXPECT_EQ(file.Get("GAME OPTION", "StartWindowMode"), "1");
    EXPECT_EQ(file.Get("GAME OPTION", "SoundVolume"), "-10001");
    EXPECT_EQ(file.Get("FONT", "Size_9"), "9");
    EXPECT_EQ(LoadGameOption(file), expected);
}

TEST_F(FilesTest, SettingsThatMakeNoSenseKeepTheirDefault) {
    auto settings =
        LoadSettings(IniFile{Put("Client.ini", "[LOGIN]\nAddress=10.1.2.3\nPort=70000\nGamePort=7000\n[DATA]"
                                               "\nTextMask=0xA7\n[CLIENT]\nDepth=24\n")});
    // A port of 70000 doesn't fit 16 bits and a depth of 24 is not accepted, so both fall back,
    // while the valid values beside them are kept.
    EXPECT_EQ(settings.Address, "10.1.2.3");
    EXPECT_EQ(settings.Port, 6001);
    EXPECT_EQ(settings.GamePort, 7000);
    EXPECT_EQ(settings.TextMask, 0xA7);
    EXPECT_EQ(settings.Depth, 32);
    EXPECT_EQ(settings.MessageKey, "gravenok");
}

TEST_F(FilesTest, TheNetworkLogWritesWhenItIsOn) {
    ManualClock clock{0};
    NetLogFile log{clock, m_folder.path()};
    log.write_net_log("off");
    // While it is off, the log creates neither a file nor its folder.
    EXPECT_TRUE(fs::is_empty(m_folder.path()));

    log.SwitchOn(true);
    log.write_net_log("send %d\r\n", 5);
    log.write_net_log("%s", std::string(5000, 'x'));
    auto pid = ::getpid();
    auto today = Text(Sprintf("Log/NetLog_2024_01_01_%d.txt", pid));
    EXPECT_THAT(today,
                testing::StartsWith("2024/01/01 00:00:00:000  send 5\r\n 2024/01/01 00:00:00:000  xxx"));
    // The 5000 characters are cut, as both lines together stay below 2200 bytes.
    EXPECT_LT(today.size(), 2200u);

    // One day later the log goes on in a new file, named after the new date and the same process.
    clock.Advance(24 * 60 * 60 * 1000);
    log.dump_last_packets();
    // Only the last five of the seven packets are kept, oldest first: number 0 is the third one,
    // with length 30, and number 4 is the seventh.
    for (int i = 1; i <= 7; ++i) log.remember_packet(10 * i, i, 0);
    log.dump_last_packets();
    auto tomorrow = Text(Sprintf("Log/NetLog_2024_01_02_%d.txt", pid));
    EXPECT_THAT(tomorrow, testing::HasSubstr("[SAVED_LAST_PACKETS EMPTY]\r\n"));
    EXPECT_THAT(tomorrow, testing::HasSubstr(" [SAVED_LAST_PACKETS 0]length = 30 Main = 3 Sub = 0 \r\n"));
    EXPECT_THAT(tomorrow, testing::HasSubstr(" [SAVED_LAST_PACKETS 4]length = 70 Main = 7 Sub = 0 \r\n"));
}

} // namespace
