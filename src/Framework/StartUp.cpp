/*
 * Leads the client from the command line to its exit code. RunClient catches what is thrown, and
 * Start decides between the converter, a hint to use the launcher, and the game. For the game,
 * Play applies patches, loads the texts and settings that the game shares, and calls PlayGame,
 * which opens the window and runs until it closes. The order matters: the installation is checked
 * before logs are opened, and Reports needs the logs.
 */
#include "Framework/StartUp.h"

#include "Framework/Application.h"
#include "Framework/CommandLine.h"
#include "Framework/Converter.h"
#include "Framework/DevelopersNetwork.h"
#include "Framework/Patches.h"
#include "Support/Version.h"

#include <cerrno>
#include <optional>

namespace fs = std::filesystem;

namespace {

constexpr std::uint64_t WantedMemory = 0x22600000; // the game needs more than this: 550 MB
// 3 MB. Exactly this much is enough, while exactly WantedMemory is refused.
constexpr std::uint64_t WantedDisk = 0x300000;

constexpr TextId DiskIsFull{2, 0}, StartTheLauncher{71, 1};
constexpr int LogMachines = 410; // a group of texts: the machines on which the log window is offered

// Returns an exit code when the game can't run here.
std::optional<int> CheckInstallation(const Machine& machine) {
    // Shows the reason and passes the code through, so that each check can refuse in one
    // statement.
    const auto refuse = [&](int code, const char* caption, const char* text) {
        machine.showBox(BoxKind::Error, caption, text);
        return code;
    };
    if (machine.availableMemory <= WantedMemory)
        return refuse(-1, "Not Enough Memory", "Not Enough Memory..");
    if (machine.fileEngineVersion != std::array{2, 1, 2, 0})
        return refuse(14, "Error", "FileEngine.dll Version Does Not Match.\n  2.1.2.0 Need to Play");
    // Happens before this run's logs and reports are set up, and only when the memory and the file
    // engine have passed.
    DeleteLoadingStepLogs(machine.gameFolder);
    // With an error code a missing or unreadable folder counts as "not a folder" and doesn't
    // throw.
    if (std::error_code error; !fs::is_directory(ResolvePath(machine.gameFolder, "data"), error))
        return refuse(13, "Error", "\"Data\" folder Not found.");
    return {};
}

void StartLauncher(const Machine& machine) {
    const auto launcher = ResolvePath(machine.gameFolder, "Launcher.exe");
    // Without a launcher in the folder nothing happens; the message is only for one that exists
    // but doesn't start.
    if (std::error_code error; !fs::is_regular_file(launcher, error)) return;
    if (!machine.startProgram(launcher))
        machine.showBox(BoxKind::Error, "Notice", "Can't find Launcher file.");
}

void PromptLogWindow(const Machine& machine, const TextDeal& messages, Logs& logs) {
    for (int i = 0; i <= messages.GetGameTextCount(LogMachines); ++i) {
        const auto& text = messages.GetGameText(LogMachines, i);
        // Ends the list early: addresses after this entry are never compared.
        if (text == "disable_log_ip") return;
        const auto address = ReadAddress(text);
        // Skips texts that aren't addresses and addresses of other machines. The first match asks
        // once, and the search ends whatever the answer is.
        if (!address || std::ranges::count(machine.addresses, *address) == 0) continue;
        if (machine.showBox(BoxKind::YesNo, "사내 IP 전용",
                            "로그창을 여시겠습니까?\n /showlog 명령어로 on/off 가능합니다") == BoxAnswer::Yes)
            logs.main.ShowLogWindow(true);
        return;
    }
}

// When the disk is nearly full, the player decides whether to go on.
bool check_diskspace(const Machine& machine, const Settings& settings, const TextDeal& messages, XLog& log) {
    if (machine.availableDisk >= WantedDisk) return true;
    const auto text = ToUtf8(messages.GetGameText(DiskIsFull));
    log.Print("check_diskspace Error : %s", text);
    // Ok goes on with the little space that is left; any other answer makes PlayGame return false.
    return machine.showBox(BoxKind::OkCancel, Sprintf("%s - Error!", settings.Name), text) == BoxAnswer::Ok;
}

// Runs the game from opening the window to closing it. False when the game couldn't start.
bool PlayGame(const Machine& machine, const Settings& settings, Logs& logs, Basics& basics, Reports& reports,
              const std::optional<AutoLogin>& autoLogin) {
    if (basics.closeRequested) return false; // the game can't be played without texts
    PromptLogWindow(machine, basics.messages, logs);
    if (!check_diskspace(machine, settings, basics.messages, logs.main)) {
        logs.main.Write("check_diskspace() Failed");
        return false;
    }

    // The application works on the client, so it is created after it and destroyed before it. Both
    // are gone when this function returns, before Play shows the errors.
    Client client{machine, settings, logs, basics, reports};
    // Set before the application is created, so it is there from the first step of the game.
    client.state.autoLogin = autoLogin;
    Application application{client};
    if (!application.Create()) {
        logs.main.Write("MainFrame Create Failed");
        return false;
    }
    application.Run();
    return true;
}

void Play(const Machine& machine, const Settings& settings, Logs& logs, Reports& reports,
          const std::string& commandLine) {
    const auto autoLogin = ReadAutoLogin(commandLine);
    // Without the credential, since logs are sent to the developers.
    if (autoLogin) logs.network.Write("자동인증 가능 ***");

    // Comes before Basics is created, so the texts are loaded after the patches have been applied.
    // Errors are shown in a box through the function passed here.
    PatchOffice{
        machine.gameFolder, settings.PublicKey, logs,
        [&](const auto& caption, const auto& text) { machine.showBox(BoxKind::Error, caption, text); }}
        .ApplyPatches();
    Basics basics{machine, settings, logs.main};
    const bool played = PlayGame(machine, settings, logs, basics, reports, autoLogin);
    // Also runs when the game couldn't start, as the reasons may be among these errors.
    basics.TellErrors(machine, settings);
    // Only a game that really ran after an automatic login leads back to the launcher; a failed
    // start doesn't.
    if (played && autoLogin) StartLauncher(machine);
}

int Start(const Machine& machine, const std::string& commandLine) {
    const auto settings = LoadSettings(IniFile{ResolvePath(machine.gameFolder, "Client.ini")});
    // The converter needs the settings but no installed game, so it runs before the checks and
    // without logs or reports.
    if (IsConverterCommandLine(commandLine)) {
        RunConverter(machine, settings, commandLine);
        return 0;
    }
    // The code becomes the exit code of the program, for example 13 when the data folder is
    // missing.
    if (const auto code = CheckInstallation(machine)) return *code;

    Logs logs{machine};
    logs.OpenMainLog();
    logs.OpenNetworkLog();
    // Refers to the logs, so it must be created after them and is destroyed before them.
    Reports reports{machine, settings, logs};
    // The game is only played with a command line. Without one the player is told to use the
    // launcher, which is then started; if the texts couldn't be loaded, the message is left out.
    if (commandLine.empty()) {
        Basics basics{machine, settings, logs.main};
        if (!basics.closeRequested)
            machine.showBox(BoxKind::Error, "Error", ToUtf8(basics.messages.GetGameText(StartTheLauncher)));
        basics.TellErrors(machine, settings);
        StartLauncher(machine);
        return 0;
    }
    Play(machine, settings, logs, reports, commandLine);
    logs.network.Print("GetLastError : %u : %s", errno, GetErrorMessageText(errno));
    logs.main.Write("DestroyWindow");
    return 0;
}

} // namespace

int RunClient(const Machine& machine, const std::string& commandLine) {
    // By the time something is caught here, the logs and reports of Start have been destroyed, so
    // a message box is what remains to tell the player. The exit code is then 1.
    try {
        return Start(machine, commandLine);
    } catch (...) {
        machine.showBox(BoxKind::Error, "Error", "The game can't be started: " + WhatWasThrown());
        return 1;
    }
}
