#pragma once
// A thread beside the game's own: loading, music. Its routine looks at the stop token between two steps.

#include <atomic>
#include <functional>
#include <stop_token>
#include <thread>

class WorkerThread {
public:
    using Routine = std::function<void(std::stop_token)>;

    WorkerThread() = default;
    ~WorkerThread() { StopWorkerThread(); }
    WorkerThread(const WorkerThread&) = delete;

    // Stops the routine that still runs. False when the system has no thread to give.
    bool StartWorkerThread(Routine routine);
    void StopWorkerThread();                      // asks and waits
    void RequestStop() { m_stop.request_stop(); } // the routine may call it itself
    bool running() const { return m_running; }

private:
    std::atomic<bool> m_running = false;
    std::stop_source m_stop; // a thread's own isn't there yet when its routine begins
    std::thread m_thread;
};
