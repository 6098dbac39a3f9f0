#pragma once
// Slow work that must not hold up a frame. A thread does one errand after the other, and the game's own
// thread collects the results:
//
//     errands.Send([=] {
//         auto pictures = Read(file);         // on the errands' thread
//         return [=] { Show(pictures); };     // on the game's thread, with the next frame
//     });
//     errands.TakeHome();                     // once a frame
//
// An errand that throws has no result; the others go on.

#include "Platform/Locks.h"
#include "Support/WorkerThread.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <vector>

class Errands {
public:
    using Errand = std::function<std::function<void()>()>;

    // `broken` is called on the errands' thread when an errand has thrown.
    explicit Errands(std::function<void()> broken) : m_broken{std::move(broken)} {}

    // Without a thread the errand runs at once. Errands that still wait when the client ends are dropped.
    void Send(Errand errand);
    void TakeHome();

private:
    void Run(const std::stop_token& stop);
    std::function<void()> Do(const Errand& errand) const;

    const std::function<void()> m_broken;
    CLockLog m_mutex{"Errands::m_mutex"};
    std::condition_variable_any m_sent;
    std::deque<Errand> m_waiting;
    std::vector<std::function<void()>> m_done;
    WorkerThread m_thread; // the last member, so that the thread ends first
};
