#pragma once
// Loads the game's data while the loading screen shows the progress.
//
//     LoadingThread loading{progress, gameFolder, [&] { exit.PostCloseMessage(...); }};
//     if (!loading.StartLoadingThread({NextStep{}, ShowText{"data\\ext\\misc_08.dat"},
//                                      [&] { messages.LoadFile(...); }, LogLine{"LoadFile(8)"}, ...})) ...
//
// A log file records which step was reached. It is deleted when everything has been loaded.

#include "Platform/Locks.h"
#include "Support/WorkerThread.h"

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The progress of loading, shared by both threads.
class LoadingProgress {
public:
    static constexpr int Steps = 19;

    // The loading screen calls this once it is visible. Loading waits for it, so that no text is missed.
    void ScreenShown();
    int stepsLeft() const { return m_stepsLeft; }
    float fraction() const { return 1 - static_cast<float>(stepsLeft()) / Steps; } // how full the bar is
    std::string text() const;                                                      // what is being loaded

    // For the loading thread.
    bool WaitForScreen(std::stop_token stop); // false when loading has to stop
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
struct NextStep {}; // moves the bar on, or stops here when loading was cancelled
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

    // `broken` is called on the loading thread when a step has thrown.
    LoadingThread(LoadingProgress& progress, std::filesystem::path logFolder, std::function<void()> broken)
        : m_progress{progress}, m_logFolder{std::move(logFolder)}, m_broken{std::move(broken)} {}

    bool StartLoadingThread(std::vector<LoadingAct> acts); // false when the system can't start a thread
    void RequestStop() { m_thread.RequestStop(); }
    void AbortLoadingThread() { m_thread.StopWorkerThread(); } // asks the thread to stop and waits for it

    bool running() const { return m_thread.running(); }
    Result result() const { return m_result; }

private:
    void LoadingThreadMain(const std::vector<LoadingAct>& acts, const std::stop_token& stop);

    LoadingProgress& m_progress;
    const std::filesystem::path m_logFolder;
    const std::function<void()> m_broken;
    std::atomic<Result> m_result = Result::Loading;
    WorkerThread m_thread; // the last member, so that the thread ends first
};

// Deletes the logs of clients that ended while they were loading.
void DeleteLoadingStepLogs(const std::filesystem::path& folder);
