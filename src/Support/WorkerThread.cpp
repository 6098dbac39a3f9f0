#include "Support/WorkerThread.h"

#include <system_error>

bool WorkerThread::StartWorkerThread(Routine routine) {
    StopWorkerThread();
    m_running = true;
    try {
        m_thread = std::jthread{[this, routine = std::move(routine)](std::stop_token stop) {
            routine(stop);
            m_running = false;
        }};
    } catch (const std::system_error&) {
        m_running = false;
        return false;
    }
    return true;
}

void WorkerThread::StopWorkerThread() { m_thread = {}; }
