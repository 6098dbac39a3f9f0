/*
 * Runs one routine at a time on its own thread, which ends by itself or through the stop token.
 */
#include "Support/WorkerThread.h"

#include "Platform/CrashWatch.h"

#include <system_error>

bool WorkerThread::StartWorkerThread(Routine routine) {
    StopWorkerThread();
    // A stop request can't be taken back, so each start needs a new source.
    m_stop = {};
    m_running = true;
    try {
        m_thread = std::thread{[this, routine = std::move(routine), stop = m_stop.get_token()] {
            const SpareStack spare;
            routine(stop);
            m_running = false;
        }};
    } catch (const std::system_error&) {
        m_running = false;
        return false;
    }
    return true;
}

void WorkerThread::StopWorkerThread() {
    RequestStop();
    if (m_thread.joinable()) m_thread.join();
}
