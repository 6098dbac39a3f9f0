/*
 * Passes jobs to one worker thread and keeps their results until TakeHome runs them on its
 * caller's thread. Both queues are guarded by m_mutex, which is released while an errand or a
 * result runs, so either may send another errand.
 */
#include "Support/Errands.h"

#include <utility>

void Errands::Send(Errand errand) {
    if (!m_thread.running() && !m_thread.StartWorkerThread([this](std::stop_token stop) { Run(stop); }))
        return Do(errand)();
    std::scoped_lock held{m_mutex};
    m_waiting.push_back(std::move(errand));
    m_sent.notify_one();
}

void Errands::TakeHome() {
    std::vector<std::function<void()>> done;
    {
        std::scoped_lock held{m_mutex};
        // Swapping empties the shared list under the lock; the results then run without it.
        done.swap(m_done);
    }
    for (const auto& take : done) take();
}

void Errands::Run(const std::stop_token& stop) {
    std::unique_lock held{m_mutex};
    // The wait also returns true when a stop is requested while errands are queued, hence the
    // second check.
    while (m_sent.wait(held, stop, [this] { return !m_waiting.empty(); }) && !stop.stop_requested()) {
        const auto errand = std::move(m_waiting.front());
        m_waiting.pop_front();
        held.unlock();
        auto home = Do(errand);
        held.lock();
        m_done.push_back(std::move(home));
    }
}

std::function<void()> Errands::Do(const Errand& errand) const {
    try {
        return errand();
    } catch (...) {
        m_broken();
        return [] {};
    }
}
