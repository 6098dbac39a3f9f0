#pragma once
// A Machine for tests. The whole client runs on it without a visible window, from its first check to the last
// line of the log, while the test provides the player's input.
//
//     TestMachine machine;
//     machine.player = [&](int frame) -> std::optional<InputEvent> { ... };       // called once a frame
//     EXPECT_EQ(machine.Run("play"), 0);
//     EXPECT_THAT(machine.boxes, ElementsAre(...));

#include "Framework/Machine.h"
#include "Support/TemporaryFile.h"

#include <mutex>
#include <optional>
#include <string>
#include <vector>

class TestMachine {
public:
    TestMachine() : TestMachine{m_ownClock} {}
    explicit TestMachine(ManualClock& time); // several machines can share a clock

    int Run(const std::string& commandLine);

    // The content of the first file in the game folder whose path contains this text; empty when there is
    // none.
    std::string Text(std::string_view pathContains) const;
    void Write(std::string_view name, std::string_view content) const; // writes a file into the game folder

    static const std::filesystem::path& World(); // the test world, to which each game folder links

    TemporaryFolder folder;
    ManualClock& clock;
    Machine machine;

    // The player's next input. Without this function the player closes the window.
    std::function<std::optional<InputEvent>(int frame)> player;
    std::vector<std::string> boxes; // "caption: text"
    BoxAnswer answer = BoxAnswer::Ok;
    std::vector<std::string> programs;  // programs that the client has started
    std::vector<std::string> shown;     // changes of the window
    std::optional<PixelBuffer> picture; // the last one that was shown

private:
    class Screen;
    ManualClock m_ownClock;
    std::mutex m_boxes;
};

std::string Quoted(std::string path); // for the shell, whatever the path holds
