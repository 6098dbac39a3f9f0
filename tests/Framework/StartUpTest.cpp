/*
 * Runs the whole start of the game within the test process, on a TestMachine that stands in for
 * the computer and the player. A test sets up or breaks the machine, calls Run with a command
 * line, and compares the exit code with the boxes, started programs, window changes and files that
 * the machine recorded. The records add up over several runs on one machine. The last tests check
 * how command lines are read and the table converter that a script's path starts.
 */
#include "TestMachine.h"

#include "Framework/CommandLine.h"
#include "Platform/FileSystem.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST(StartUpTest, PlaysAndCleansUp) {
    TestMachine machine;
    // The machine calls this with the number of the frame and treats the result as the player's
    // input; an empty result means no input.
    machine.player = [](int frame) -> std::optional<InputEvent> {
        if (frame == 100) return CloseEvent{};
        return {};
    };
    EXPECT_EQ(machine.Run("play"), 0);
    EXPECT_THAT(machine.boxes, ElementsAre());
    EXPECT_THAT(machine.programs, ElementsAre());
    EXPECT_THAT(machine.shown, ElementsAre("window", "closed"));
    EXPECT_THAT(machine.Text("GameOption.ini"), HasSubstr("StartWindowMode=1"));
    EXPECT_THAT(machine.Text("NetLog_2024_01_01"), HasSubstr("GetLastError"));
    EXPECT_EQ(machine.Text("TestLog"), "") << "players don't write the main log";
}

TEST(StartUpTest, KnowsWhenTheGameCantRun) {
    struct Case {
        std::function<void(TestMachine&)> breakIt;
        int code;
        const char* box;
    };
    // Each case breaks a fresh machine in one way, and the run must stop with a single box before
    // a window opens. The code is what the launcher would get.
    const Case cases[] = {
        {[](auto& m) { m.machine.availableMemory = 0x22600000; }, -1,
         "Not Enough Memory: Not Enough Memory.."},
        {[](auto& m) {
             m.machine.fileEngineVersion = {2, 1, 2, 1};
         },
         14, "Error: FileEngine.dll Version Does Not Match.\n  2.1.2.0 Need to Play"},
        {[](auto& m) { fs::remove_all(m.folder.path() / "data"); }, 13, "Error: \"Data\" folder Not found."},
        {[](auto& m) {
             // 0x2FFFFF is one less than 0x300000. The player is asked here and answers Cancel, so
             // the run ends with 0 rather than an error code.
             m.machine.availableDisk = 0x2FFFFF;
             m.answer = BoxAnswer::Cancel;
         },
         0, "Client - Error!: 磁盘空间不足，要继续吗？"},
        {[](auto& m) {
             // The reason that openDisplay puts into error is shown at the end of the box.
             m.machine.openDisplay = [](auto&, std::string& error) {
                 error = "no screen";
                 return nullptr;
             };
         },
         0, "Client: The window can't be opened: no screen"},
        {[](auto& m) { fs::remove(m.folder.path() / "data/ext/misc_05.dat"); }, 0,
         "Client - Error!: 无法读取游戏文字，请修复游戏。The game's texts can't be read; please repair the "
         "game. "
         "[data\\ext\\misc_05.dat]"},
        {[](auto& m) { fs::remove(m.folder.path() / "data/ext/texture.dat"); }, 0,
         "Client - Error!: 无法读取游戏文件 [data\\ext\\texture.dat]"},
        {[](auto& m) {
             // Two missing files share one box. They are listed by name, not in the order in which
             // they are removed here.
             for (auto name : {"zone_info.dat", "texture.dat"})
                 fs::remove(m.folder.path() / "data/ext" / name);
         },
         0, "Client - Error!: 无法读取游戏文件\n[data\\ext\\texture.dat]\n[data\\ext\\zone_info.dat]"},
    };
    for (const auto& [breakIt, code, box] : cases) {
        TestMachine machine;
        breakIt(machine);
        EXPECT_EQ(machine.Run("play"), code) << box;
        EXPECT_THAT(machine.boxes, ElementsAre(box));
        EXPECT_THAT(machine.shown, ElementsAre()) << box;
    }
}

// The errors are found on different threads and at different times, but the player reads one box.
TEST(StartUpTest, SaysWhatItCantGoOnWithout) {
    struct Case {
        const char* damaged;
        const char* box;
    };
    const Case cases[] = {
        {"data\\ext\\btn_game.dat", "Client - Error!: 无法读取游戏文件 [data\\ext\\btn_game.dat]"},
        {"data\\inter\\MainUI.dat", "Client - Error!: 无法读取游戏文件 [data\\inter\\MainUI.dat]"},
        {"data\\inter\\LoginUIData.dat", "Client - Error!: 无法读取游戏文件 [data\\inter\\LoginUIData.dat]"},
    };
    for (const auto& [damaged, box] : cases) {
        TestMachine machine;
        const auto path = ResolvePath(machine.folder.path(), damaged);
        auto content = *ReadWholeFile(path);
        // Half of the file remains, so it is found and opened, and the damage only shows when its
        // content is read.
        content.resize(content.size() / 2);
        // Removing the file first makes the write create a new one. If the entry were a link,
        // writing through it would change the file it points to.
        fs::remove(path);
        WriteWholeFile(path, content);
        // No close event ever comes, so the run can only end through the error itself.
        machine.player = [](int) -> std::optional<InputEvent> { return {}; }; // the player waits for the game
        EXPECT_EQ(machine.Run("play"), 0);
        EXPECT_THAT(machine.boxes, ElementsAre(box));
        // Unlike the missing files in the test above, this damage is found after the window has
        // opened, so the window must also be closed again.
        EXPECT_THAT(machine.shown, ElementsAre("window", "closed"));
    }
}

TEST(StartUpTest, ShowsTheExceptionThatEndsIt) {
    TestMachine machine;
    machine.player = [](int frame) -> std::optional<InputEvent> {
        // The exception passes through the running game. It must still end in good order: one box,
        // code 0 and saved options.
        if (frame == 10) throw std::out_of_range{"no such row"};
        return {};
    };
    EXPECT_EQ(machine.Run("play"), 0);
    EXPECT_THAT(machine.boxes, ElementsAre("Client - Error!: The game can't go on: no such row"));
    EXPECT_THAT(machine.Text("GameOption.ini"), HasSubstr("StartWindowMode=1")) << "nothing is lost";

    // Here the exception comes before there is a window, which gives code 1 and another message.
    // back() is needed because the box of the first run is still in the list.
    machine.machine.openDisplay = [](auto&, auto&) -> std::unique_ptr<Display> { throw std::bad_alloc{}; };
    EXPECT_EQ(machine.Run("play"), 1);
    EXPECT_THAT(machine.boxes.back(), HasSubstr("The game can't be started: "));
}

TEST(StartUpTest, AFullDiskIsThePlayersDecision) {
    TestMachine machine;
    // No answer is set, so the machine's default applies. The window opens even with no space at
    // all, whereas Cancel ended the run before it.
    machine.machine.availableDisk = 0;
    machine.Run("play");
    EXPECT_THAT(machine.shown, ElementsAre("window", "closed"));
}

TEST(StartUpTest, SendsThePlayerToTheLauncher) {
    TestMachine machine;
    EXPECT_EQ(machine.Run(""), 0);
    EXPECT_THAT(machine.boxes, ElementsAre("Error: 请从启动程序进入游戏。"));
    EXPECT_THAT(machine.programs, ElementsAre()) << "there is none";

    // From here the launcher exists, and programs grows over the runs: 1 after the empty command
    // line, still 1 after "play", and 2 after a login passed on the command line.
    machine.Write("Launcher.exe", "");
    machine.Run("");
    EXPECT_THAT(machine.programs, ElementsAre("Launcher.exe"));
    machine.Run("play");
    EXPECT_EQ(machine.programs.size(), 1) << "the player logged in himself";
    machine.Run("secret token");
    EXPECT_EQ(machine.programs.size(), 2) << "the launcher has logged the player in, and comes back";
    EXPECT_THAT(machine.Text("NetLog"), Not(HasSubstr("secret")));
}

TEST(StartUpTest, ChangesTheScreenModeOnceTheButtonsAreThere) {
    TestMachine machine;
    const auto altEnter = KeyEvent{Key::Enter, true, false, {.alt = true}};
    machine.player = [&](int frame) -> std::optional<InputEvent> {
        // The first entry is the window itself, so a second one means that the mode has changed.
        // Only then does the player close the game; until then the key is sent again in each
        // frame, because a press during loading has no effect.
        if (machine.shown.size() > 1) return CloseEvent{};
        if (frame == 0) return VisibilityEvent{true};
        return altEnter; // repeated until the game is loaded
    };
    machine.Run("play");
    EXPECT_THAT(machine.shown, ElementsAre("window", "full screen", "closed"));
    EXPECT_THAT(machine.Text("GameOption.ini"), HasSubstr("StartWindowMode=0"));

    machine.shown.clear();
    machine.player = nullptr;
    // The second run reads the mode that the first one saved, so it opens in full screen at once.
    // Clearing shown leaves only this run's entries.
    machine.Run("play");
    EXPECT_THAT(machine.shown, ElementsAre("full screen", "closed"));
}

TEST(CommandLineTest, LogsThePlayerIn) {
    struct Case {
        const char* line;
        std::vector<std::string> expected;
    };
    // An empty list means no login. A login has three values, with missing ones left empty. The
    // third is kept only if there are exactly three arguments: "a b c d" has four, so it gives
    // "a", "b" and an empty text.
    const Case cases[] = {
        {"play", {}},
        {" play", {}},
        {" ", {}},
        {"a b", {"a", "b", ""}},
        {"a  b", {"a", "b", ""}},
        {"a b c", {"a", "b", "c"}},
        {"a b c d", {"a", "b", ""}},
        {"a ", {"a", "", ""}},
        {"a b c ", {"a", "b", ""}}, // the blank at the end creates a fourth argument
    };
    for (const auto& [line, expected] : cases) {
        const auto login = ReadAutoLogin(line);
        // A missing login becomes an empty list, which differs from a login with three empty
        // values.
        const auto values =
            login ? std::vector{login->AutoLoginValue1, login->AutoLoginValue2, login->AutoLoginValue3}
                  : std::vector<std::string>{};
        EXPECT_EQ(values, expected) << line;
    }
}

TEST(CommandLineTest, KnowsTheDevelopersScripts) {
    // Only the ending counts, and its case matters: blanks and further dots in the path are
    // accepted, while ".TXT" or a ".txt" in the middle are not.
    EXPECT_TRUE(IsConverterCommandLine("/home/me/my tables/set.v2.txt"));
    EXPECT_FALSE(IsConverterCommandLine("set.TXT"));
    EXPECT_FALSE(IsConverterCommandLine("a.txt/play"));
    EXPECT_FALSE(IsConverterCommandLine("play"));
}

TEST(ConverterTest, WritesTablesOnTheDevelopersNetworkOnly) {
    TestMachine machine;
    const auto script = (machine.folder.path() / "script.txt").string();
    machine.Write("script.txt", "#fame_index\n1 Hero\n#end\n");
    // Without the network setting the converter does nothing and says nothing, yet the code is
    // still 0. The same script does its work below, once Client.ini names the network.
    EXPECT_EQ(machine.Run(script), 0);
    EXPECT_THAT(machine.boxes, ElementsAre());
    EXPECT_EQ(machine.Text("ConvertLog"), "");

    machine.Write("Client.ini", "[DEVELOPERS]\nNetwork=127.0.9.9\n");
    machine.Write("autopatch/old.datd", "old");
    EXPECT_EQ(machine.Run(script), 0);
    EXPECT_THAT(machine.boxes, ElementsAre("알림:  파일 제작 완료. 0.00초 경과"));
    EXPECT_NE(machine.Text("download/FameIndexInfo.datd"), "");
    EXPECT_EQ(machine.Text("old.datd"), "");
    EXPECT_EQ(machine.programs.size(), 1) << "the log is opened";

    // A script that doesn't exist ends in a failure box. It is the last one, behind the success
    // box of the run before.
    machine.Run("/nowhere/script.txt");
    EXPECT_EQ(machine.boxes.back(), "알림:  파일 제작 실패.\n 데이터 없음");
}
