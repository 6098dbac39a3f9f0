/*
 * Starts the client as a separate process through the shell and checks what its caller can see:
 * the exit code, the error output and the options it saves. Each test works in the folder of its
 * own TestMachine.
 */
#include "TestMachine.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <sys/wait.h>

namespace fs = std::filesystem;

namespace {

// Runs the real program like a launcher does, and returns its exit code. Once it is loading, it is asked to
// close.
int RunProgram(const fs::path& folder, const std::string& arguments) {
    // The client's path is made absolute because the shell changes folder first. The loop ends
    // when the client exits by itself, or when the file with its process number appears and it
    // gets SIGTERM.
    const auto command = "cd " + Quoted(folder) + " || exit\n" +
                         "export SDL_VIDEODRIVER=dummy ALSOFT_DRIVERS=null\n" + Quoted(fs::absolute(CLIENT)) +
                         " " + arguments + " 2>output & client=$!\n" +
                         "while kill -0 $client; do\n"
                         "    if [ -e LoadingThreadStep_$client.txt ]; then kill $client; break; fi\n"
                         "    sleep 0.02\n"
                         "done 2>/dev/null\n"
                         "wait $client";
    const int status = std::system(command.c_str());
    // A client that died of SIGTERM would give 128 + 15 = 143 here, so 0 means that it closed in
    // good order.
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

} // namespace

TEST(ProgramTest, EndsWithTheNumbersThatLaunchersKnow) {
    const TestMachine machine;
    const auto& folder = machine.folder.path();
    EXPECT_EQ(RunProgram(folder, "play"), 0) << machine.Text("output");
    EXPECT_THAT(machine.Text("GameOption.ini"), testing::HasSubstr("StartWindowMode=1"));
    EXPECT_EQ(RunProgram(folder, "tables.txt"), 0);
    EXPECT_EQ(RunProgram(folder, ""), 0);
    EXPECT_THAT(machine.Text("output"), testing::HasSubstr("请从启动程序进入游戏。"));
    fs::remove_all(folder / "data");
    EXPECT_EQ(RunProgram(folder, "play"), 13);
}

TEST(ProgramTest, GoesOnWhenNobodyReadsItsMessages) {
    const TestMachine machine;
    fs::remove_all(machine.folder.path() / "data");
    // true exits at once, so after the pause the client writes to a pipe without a reader. Its
    // code goes to a file because the pipeline returns the status of true.
    const auto command = "cd " + Quoted(machine.folder.path()) + " && { sleep 0.2; SDL_VIDEODRIVER=dummy " +
                         Quoted(fs::absolute(CLIENT)) + " play; echo $? >code; } 2>&1 | true";
    EXPECT_EQ(std::system(command.c_str()), 0);
    EXPECT_EQ(machine.Text("code"), "13\n");
}
