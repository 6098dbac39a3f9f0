/*
 * Writes small ini files, reads and changes them through IniFile, and compares the saved bytes.
 * Set changes only the object in memory; Save merges these changes into the file as it is on the
 * disk by then. That is why the tests look at the whole text and not just at the values.
 */
#include "Support/IniFile.h"

#include "Platform/FileSystem.h"
#include "Support/TemporaryFile.h"

#include <gtest/gtest.h>

namespace {

class IniFileTest : public testing::Test {
protected:
    void Put(std::string_view text) const { WriteWholeFile(m_path, std::as_bytes(std::span{text})); }
    std::string Text() const {
        // A missing file makes value() throw, which fails the test.
        auto bytes = ReadWholeFile(m_path).value();
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }

    TemporaryFolder m_folder;
    std::filesystem::path m_path = m_folder.path() / "GameOption.ini";
};

TEST_F(IniFileTest, FindsValuesAsTheyAreMeant) {
    // Case and outer spaces don't matter, quotes keep their spaces, and the first of two equal
    // keys wins, so volume is -15 and not 7.
    Put("Outside=1\n; [FONT]\n[ Game Option ]\n Volume = -15 \nName=\" two words \"\nEmpty=\n;Off=5\n"
        "volume=7\nMask=0x5a\nText=abc\n[font]\nVolume=12\n");
    IniFile ini{m_path};
    EXPECT_EQ(ini.GetNumber("GAME OPTION", "volume", 3), -15);
    EXPECT_EQ(ini.GetNumber("FONT", "VOLUME"), 12);
    EXPECT_EQ(ini.GetNumber("FONT", "Size", 9), 9);
    EXPECT_EQ(ini.GetNumber("Game Option", "Mask"), 0x5A);
    // A value that is empty or no number gives 0; the default is only for a key that is missing.
    EXPECT_EQ(ini.GetNumber("Game Option", "Text", 4), 0);
    EXPECT_EQ(ini.GetNumber("Game Option", "Empty", 4), 0);
    EXPECT_EQ(ini.Get("game option", "name"), " two words ");
    for (auto key : {"Off", ";Off", "Outside", ""}) EXPECT_FALSE(ini.Find("Game Option", key)) << key;
}

TEST_F(IniFileTest, ChangesOnlyWhatIsSet) {
    Put("; mine\r\n[A]\r\nknown=1\r\nunknown = x\r\n\r\n[B]\r\nk=2\r\n");
    IniFile ini{m_path};
    ini.Set("a", "Known", 5);
    // The line break turns into two spaces, or the value would open a section of its own. The
    // leading space needs quotes to survive reading, and so do the single quotes below.
    ini.Set("A", "New", " x\r\n[C]");
    ini.Set("D", "k", "'q'");
    ASSERT_TRUE(ini.Save());
    EXPECT_EQ(Text(), "; mine\r\n[A]\r\nKnown=5\r\nunknown = x\r\nNew=\" x  "
                      "[C]\"\r\n\r\n[B]\r\nk=2\r\n\r\n[D]\r\nk=\"'q'\"\r\n");
    EXPECT_EQ(IniFile{m_path}.Get("D", "k"), "'q'");
}

TEST_F(IniFileTest, KeepsWhatAnotherClientHasSavedMeanwhile) {
    Put("[A]\nsound=1\nmusic=1\n");
    IniFile first{m_path}, second{m_path};
    first.Set("A", "sound", 2);
    ASSERT_TRUE(first.Save());
    // Setting the value that was loaded is no change, so the 2 of the other client stays.
    second.Set("A", "sound", 1); // as it was when this client started
    second.Set("A", "music", 3);
    ASSERT_TRUE(second.Save());
    EXPECT_EQ(Text(), "[A]\nsound=2\nmusic=3\n");

    std::filesystem::remove(m_path);
    // With the file gone, everything this object knows is written, including its own older
    // sound=1.
    second.Set("A", "music", 4);
    ASSERT_TRUE(second.Save());
    EXPECT_EQ(Text(), "[A]\nsound=1\nmusic=4\n") << "a lost file comes back whole";
}

TEST_F(IniFileTest, KeepsTheFilesEncoding) {
    using namespace std::string_literals;
    // The same name in GBK, UTF-8 and UTF-16 with its byte order mark. The new line must be
    // written in the encoding of the file, and the s suffix keeps the zero bytes.
    const std::pair<std::string, std::string> cases[] = {
        {"[F]\nname=\xCB\xCE\xCC\xE5\n", "[F]\nname=\xCB\xCE\xCC\xE5\nsize=9\n"},
        {"[F]\nname=宋体\n", "[F]\nname=宋体\nsize=9\n"},
        {"\xFF\xFE[\0F\0]\0\n\0n\0a\0m\0e\0=\0\x8B\x5B\x53\x4F\n\0"s,
         "\xFF\xFE[\0F\0]\0\n\0n\0a\0m\0e\0=\0\x8B\x5B\x53\x4F\n\0s\0i\0z\0e\0=\0"
         "9\0\n\0"s},
    };
    for (auto& [before, after] : cases) {
        Put(before);
        IniFile ini{m_path};
        EXPECT_EQ(ini.Get("F", "name"), "宋体");
        ini.Set("F", "size", 9);
        ASSERT_TRUE(ini.Save());
        EXPECT_EQ(Text(), after);
    }
}

TEST_F(IniFileTest, AMissingFileIsCreatedBySavingOnly) {
    IniFile ini{m_path};
    EXPECT_EQ(ini.Get("A", "k", "default"), "default");
    EXPECT_FALSE(std::filesystem::exists(m_path));
    ini.Set("A", "k", 1);
    ASSERT_TRUE(ini.Save());
    EXPECT_EQ(Text(), "[A]\nk=1\n");
}

} // namespace
