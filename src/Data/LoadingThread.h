#pragma once
// Loads the game while the player looks at a picture that tells how far it is.
//
//     LoadingThread loading{progress, gameFolder, [&] { exit.PostCloseMessage(...); }};
//     if (!loading.StartLoadingThread({NextStep{}, ShowText{"data\\ext\\misc_08.dat"},
//                                      [&] { messages.LoadFile(...); }, LogLine{"LoadFile(8)"}, ...})) ...
//
// A log beside the game tells which work was reached. It goes away when everything was done.

#include "Platform/Locks.h"
#include "Support/WorkerThread.h"

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// What both threads know of it.
class LoadingProgress {
public:
    static constexpr int Steps = 19;

    // The loading screen. Loading waits until it is there: before, nobody would see the texts.
    void ScreenShown();
    int stepsLeft() const { return m_stepsLeft; }
    float fraction() const { return 1 - static_cast<float>(stepsLeft()) / Steps; } // of the bar
    std::string text() const;                                                      // what is being read

    // The loading thread.
    bool WaitForScreen(std::stop_token stop); // false when loading is to stop
    void AdvanceLoadingProgress();
    void SetLoadingText(std::string_view text);

private:
    std::atomic<int> m_stepsLeft = Steps;
    mutable CLockLog m_mutex{"LoadingProgress::m_mutex"};
    std::condition_variable_any m_shown;
    bool m_isShown = false;
    std::string m_text;
};

struct AwaitScreen {};
struct NextStep {}; // the bar moves on; a loading that is to stop stops here
struct ShowText {
    std::string_view text;
};
struct LogLine {
    std::string_view text;
};
using LoadingAct = std::variant<AwaitScreen, NextStep, ShowText, LogLine, std::function<void()>>;

class LoadingThread {
public:
    enum class Result { Loading, Done, EndedEarly };

    // The function is called, on the loading thread, when some work has thrown.
    LoadingThread(LoadingProgress& progress, std::filesystem::path logFolder, std::function<void()> broken)
        : m_progress{progress}, m_logFolder{std::move(logFolder)}, m_broken{std::move(broken)} {}

    bool StartLoadingThread(std::vector<LoadingAct> acts); // false when the system has no thread to give
    void RequestStop() { m_thread.RequestStop(); }
    void AbortLoadingThread() { m_thread.StopWorkerThread(); } // asks and waits

    bool running() const { return m_thread.running(); }
    Result result() const { return m_result; }

private:
    void LoadingThreadMain(const std::vector<LoadingAct>& acts, const std::stop_token& stop);

    LoadingProgress& m_progress;
    const std::filesystem::path m_logFolder;
    const std::function<void()> m_broken;
    std::atomic<Result> m_result = Result::Loading;
    WorkerThread m_thread; // last, so that it is joined first
};

// What a client that ended while it was loading has left behind.
void DeleteLoadingStepLogs(const std::filesystem::path& folder);
