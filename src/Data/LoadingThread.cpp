/*
 * Runs a list of loading acts, one after the other, on a worker thread, and shares the progress
 * with the loading screen. StartLoadingThread hands the acts to LoadingThreadMain, which visits
 * each one until an act returns false or throws. The log file is removed only after the last act,
 * so one that remains shows how far loading came.
 */
#include "Data/LoadingThread.h"

#include "Support/Format.h"

#include <fstream>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view LogName = "LoadingThreadStep";

template <typename... Functions>
struct Overloaded : Functions... {
    using Functions::operator()...;
};
template <typename... Functions>
Overloaded(Functions...) -> Overloaded<Functions...>; // the fuzzers' compiler can't deduce this itself

} // namespace

void LoadingProgress::ScreenShown() {
    std::scoped_lock held{m_mutex};
    m_isShown = true;
    m_shown.notify_all();
}

// The wait ends when the screen is shown or a stop is requested. If the screen was shown earlier,
// it returns true at once, even after a stop request.
bool LoadingProgress::WaitForScreen(std::stop_token stop) {
    std::unique_lock held{m_mutex};
    return m_shown.wait(held, stop, [this] { return m_isShown; });
}

std::string LoadingProgress::text() const {
    std::scoped_lock held{m_mutex};
    return m_text;
}

void LoadingProgress::SetLoadingText(std::string_view text) {
    std::scoped_lock held{m_mutex};
    m_text = text;
}

// The test and the decrement are separate steps, which is enough while only the loading thread
// calls this. Further calls leave 0, so the bar stays full.
void LoadingProgress::AdvanceLoadingProgress() {
    if (m_stepsLeft > 0) --m_stepsLeft;
}

bool LoadingThread::StartLoadingThread(std::vector<LoadingAct> acts) {
    // Waits for an earlier thread, so that it can't overwrite the result that is reset next.
    AbortLoadingThread();
    m_result = Result::Loading;
    return m_thread.StartWorkerThread([this, acts = std::move(acts)](std::stop_token stop) {
        try {
            LoadingThreadMain(acts, stop);
        } catch (...) {
            // Set before the callback, which may ask for the result. An exception that left the
            // thread's function would end the whole program.
            m_result = Result::EndedEarly;
            m_broken();
        }
    });
}

void LoadingThread::LoadingThreadMain(const std::vector<LoadingAct>& acts, const std::stop_token& stop) {
    const auto logFile = m_logFolder / Sprintf("%s_%d.txt", LogName, getpid());
    std::ofstream log{logFile};
    // Flushed, as the client could die in the next step
    auto write = [&](std::string_view line) { log << line << std::endl; };
    write("======================== Start Loading Thread ===========================");

    // Returns false to stop loading.
    const auto act = Overloaded{
        [&](AwaitScreen) { return m_progress.WaitForScreen(stop); },
        [&](NextStep) {
            // Between acts, a stop request is noticed only here and in AwaitScreen; work that has
            // begun runs to its end. The result then stays Loading.
            if (stop.stop_requested()) return false;
            m_progress.AdvanceLoadingProgress();
            return true;
        },
        [&](ShowText show) {
            m_progress.SetLoadingText(show.text);
            return true;
        },
        [&](LogLine line) {
            write("\t\t\t" + std::string{line.text});
            return true;
        },
        [&](const std::function<void()>& work) {
            work();
            return true;
        },
    };
    for (const auto& next : acts)
        if (!std::visit(act, next)) return;

    write("======================== Loading Success! ===========================");
    log.close();
    std::error_code error;
    // With an error code, a failed removal doesn't throw and so can't turn a finished load into
    // EndedEarly.
    fs::remove(logFile, error);
    m_result = Result::Done;
}

void DeleteLoadingStepLogs(const fs::path& folder) {
    std::error_code error;
    // Collected first, so that the folder doesn't change while it is being listed.
    std::vector<fs::path> logs;
    for (const auto& file : fs::directory_iterator{folder, error})
        if (file.path().filename().string().find(LogName) != std::string::npos) logs.push_back(file.path());
    for (const auto& log : logs) fs::remove(log, error);
}
