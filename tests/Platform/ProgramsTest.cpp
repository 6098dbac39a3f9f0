/*
 * Starts a small shell script and reads back what it was given, so the tests see the arguments
 * that StartProgram and OpenWebPage really passed on. The script lies in a fresh temporary folder
 * at the head of PATH, and both the folder and the change to PATH last for one test only.
 */
#include "Platform/Programs.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

namespace {

namespace fs = std::filesystem;

// A program that writes its arguments to a file. It also replaces the program with which the desktop opens
// files.
class ProgramsTest : public testing::Test {
protected:
    ProgramsTest() {
        // The script writes to new and then renames it, so told never exists half written and
        // whoever finds it can read the whole line.
        std::ofstream{m_program} << "#!/bin/sh\ncd \"${0%/*}\"\nprintf '[%s]' \"$@\" >new\nmv new told\n";
        fs::permissions(m_program, fs::perms::owner_all);
        setenv("PATH", (m_folder.string() + ":" + m_path).c_str(), 1);
    }
    ~ProgramsTest() override {
        setenv("PATH", m_path.c_str(), 1);
        fs::remove_all(m_folder);
    }

    static fs::path MakeFolder() {
        std::string name = fs::temp_directory_path() / "programsXXXXXX";
        return mkdtemp(name.data());
    }

    // The program runs on its own, so this waits for its file up to 6000 times 10 ms, which is a
    // minute. If nothing comes, the answer is an empty string.
    std::string told() const {
        for (int i = 0; i < 6000 && !fs::exists(m_told); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds{10});
        std::string text;
        std::getline(std::ifstream{m_told}, text);
        return text;
    }

    std::string m_path = std::getenv("PATH");
    // Must stay above m_program and m_told, which are built from it in the order of declaration.
    fs::path m_folder = MakeFolder();
    fs::path m_program = m_folder / "xdg-open";
    fs::path m_told = m_folder / "told";
};

TEST_F(ProgramsTest, PassesArgumentsOnUntouched) {
    EXPECT_TRUE(StartProgram(m_program, {"a b", "$(c) `d`; e", ""}));
    EXPECT_EQ(told(), "[a b][$(c) `d`; e][]");
}

TEST_F(ProgramsTest, StartsAScriptThatNamesNoShell) {
    // Writing the file anew keeps its permissions, so it can still be executed.
    std::ofstream{m_program} << "cd \"${0%/*}\"\necho started >new\nmv new told\n";
    EXPECT_TRUE(StartProgram(m_program));
    EXPECT_EQ(told(), "started");
}

TEST_F(ProgramsTest, SaysWhenAProgramCannotStart) {
    std::ofstream{m_program} << "MZ\x90" << '\0';
    EXPECT_FALSE(StartProgram(m_program)) << "made for another system";
    EXPECT_FALSE(StartProgram(m_folder / "nothing"));
    EXPECT_FALSE(StartProgram(m_folder));
    EXPECT_FALSE(StartProgram("xdg-open")) << "a bare name means the working folder, not the search path";
}

TEST_F(ProgramsTest, OpensOnlyWebPagesAsWebPages) {
    for (const char* address :
         {"", "file:///etc/passwd", "--help", "javascript:alert(1)", "http://a b", "http://a\n"})
        EXPECT_FALSE(OpenWebPage(address)) << address;
    EXPECT_TRUE(OpenWebPage("https://example.com/shop?user=1&key=%41"));
    EXPECT_EQ(told(), "[https://example.com/shop?user=1&key=%41]");
}

} // namespace
