#pragma once
// A thread beside the game's own: loading, music. Its routine looks at the stop token between two steps.

#include <atomic>
#include <functional>
#include <stop_token>
#include <thread>

class WorkerThread {
public:
    using Routine = std::function<void(std::stop_token)>;

    // Stops the routine that still runs. False when the system has no thread to give.
    bool StartWorkerThread(Routine routine);
    void StopWorkerThread(); // asks and waits
    void RequestStop() { m_thread.request_stop(); }
    bool running() const { return m_running; }

private:
    std::atomic<bool> m_running = false;
    std::jthread m_thread; // last, so that it is joined first
};
