/*
 * Gathers what the client needs from this computer, such as the folder, the clock, a seed and the
 * free memory, adds functions that reach the platform, and hands it all to RunClient, whose result
 * becomes the exit code.
 */
#include "Framework/StartUp.h"
#include "Platform/Programs.h"

#include <csignal>
#include <random>

// The game's folder is the current one.
int main(int count, char** words) {
    std::signal(SIGPIPE, SIG_IGN); // the game goes on when nobody reads its messages any more

    std::string commandLine;
    // The first word, by convention the program's name, is left out. Blanks go only between words,
    // so a and b become "a b".
    for (int i = 1; i < count; ++i) commandLine += (i > 1 ? " " : "") + std::string{words[i]};

    const SystemClock clock;
    const auto folder = std::filesystem::current_path();
    // Asked once; without a screen openDocument and openWebPage return false and try nothing.
    const bool seen = HasScreen();
    return RunClient(
        {
            .gameFolder = folder,
            .desktop = DesktopFolder(),
            .clock = clock,
            .seed = std::random_device{}(),
            .sendsErrands = true,
            .reportsCrashes = true,
            .availableMemory = AvailableMemory(),
            .availableDisk = AvailableDiskSpace(folder),
            .addresses = OwnAddresses(),
            .openDisplay = OpenDisplay,
            .openSound = SoundDevice::Open,
            .showBox = ShowMessageBox,
            .startProgram = [](const auto& program) { return StartProgram(program); },
            .openDocument = [seen](const auto& file) { return seen && OpenDocument(file); },
            .openWebPage = [seen](const auto& address) { return seen && OpenWebPage(address); },
            .openSocket = [](const auto& address, auto port) { return OpenSocket(address, port); },
        },
        commandLine);
}
