#pragma once
// Everything that the client gets from the computer. A test passes in its own Machine, and can so run the
// whole client, from the first check to the last line of the log.

#include "Framework/MessageBox.h"
#include "Platform/Display.h"
#include "Platform/Socket.h"
#include "Platform/SoundDevice.h"
#include "Platform/System.h"
#include "Support/Clock.h"

#include <array>
#include <filesystem>
#include <functional>
#include <string>

struct Machine {
    std::filesystem::path gameFolder;
    std::filesystem::path desktop; // for screenshots
    const Clock& clock;
    std::uint32_t seed; // for random numbers
    // Read slow pictures on another thread. Off in tests, which need the same frames each time.
    bool sendsErrands = false;
    bool reportsCrashes = false; // off in most tests

    std::uint64_t availableMemory = 0;
    std::uint64_t availableDisk = 0;
    std::vector<NetworkAddress> addresses = {};
    std::array<int, 4> fileEngineVersion = {2, 1, 2, 0};

    std::function<std::unique_ptr<Display>(const DisplayOptions&, std::string& error)> openDisplay;
    std::function<std::unique_ptr<SoundDevice>()> openSound; // can return null
    std::function<BoxAnswer(BoxKind, const std::string& caption, const std::string& text)> showBox;
    std::function<bool(const std::filesystem::path& program)> startProgram;
    std::function<bool(const std::filesystem::path& file)> openDocument;
    std::function<bool(const std::string& address)> openWebPage = [](const std::string&) { return false; };
    SocketOpener openSocket;
};
