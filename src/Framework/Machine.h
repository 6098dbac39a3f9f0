#pragma once
// The machine that the client finds itself on. Start-up takes everything that isn't the game's own from here,
// so a test runs the whole client, from the first check to the last log line, on a machine that it makes up.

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
    std::filesystem::path desktop; // for pictures that the player takes
    const Clock& clock;
    std::uint32_t seed; // of chance
    // Pictures that would hold up a frame are read by a thread. A test wants the same frames each time.
    bool sendsErrands = false;
    bool reportsFalls = false; // a test falls over as tests do

    std::uint64_t availableMemory = 0;
    std::uint64_t availableDisk = 0;
    std::vector<NetworkAddress> addresses = {};
    std::array<int, 4> fileEngineVersion = {2, 1, 2, 0};

    std::function<std::unique_ptr<Display>(const DisplayOptions&, std::string& error)> openDisplay;
    std::function<std::unique_ptr<SoundDevice>()> openSound; // may have none
    std::function<BoxAnswer(BoxKind, const std::string& caption, const std::string& text)> showBox;
    std::function<bool(const std::filesystem::path& program)> startProgram;
    std::function<bool(const std::filesystem::path& file)> openDocument;
    std::function<bool(const std::string& address)> openWebPage = [](const std::string&) { return false; };
    SocketOpener openSocket;
};
