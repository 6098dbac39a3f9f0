#pragma once
// A machine of a test's own, with a player who does what the test says. The whole client runs on it, from its
// first check to its last log line, and nobody sees a window.
//
//     TestMachine machine;
//     machine.player = [&](int frame) -> std::optional<InputEvent> { ... };       // asked once a frame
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
    TestMachine(); // with the test world in its game folder

    int Run(const std::string& commandLine);

    // The whole text of the first file of the game folder whose path contains the words; "" without one.
    std::string Text(std::string_view pathContains) const;
    void Write(std::string_view name, std::string_view content) const; // a file of the game folder

    TemporaryFolder folder;
    ManualClock clock;
    Machine machine;

    // What the player does next. He closes the window when there is no player.
    std::function<std::optional<InputEvent>(int frame)> player;
    std::vector<std::string> boxes; // "caption: text"
    BoxAnswer answer = BoxAnswer::Ok;
    std::vector<std::string> programs;  // that the client has started
    std::vector<std::string> shown;     // what happened to the window
    std::optional<PixelBuffer> picture; // the last one

private:
    class Screen;
    std::mutex m_boxes;
};
