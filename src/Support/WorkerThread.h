#pragma once
// A thread beside the game's own, for loading and music. Its routine checks the stop token between steps.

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

    // Stops a routine that still runs. False when the system can't start a thread.
    bool StartWorkerThread(Routine routine);
    void StopWorkerThread();                      // asks the routine to stop and waits for its end
    void RequestStop() { m_stop.request_stop(); } // the routine itself may call it
    bool running() const { return m_running; }

private:
    std::atomic<bool> m_running = false;
    std::stop_source m_stop; // our own: the thread's stop source doesn't exist yet when the routine begins
    std::thread m_thread;
};
