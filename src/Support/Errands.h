#pragma once
// Work that no frame shall wait for. A thread does one piece after the other, and the game's own thread takes
// home what each brings:
//
//     errands.Send([=] {
//         auto pictures = Read(file);         // there
//         return [=] { Show(pictures); };     // here, with the next frame
//     });
//     errands.TakeHome();                     // once a frame
//
// One that throws brings nothing; the others go on.

#include "Platform/Locks.h"
#include "Support/WorkerThread.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <vector>

class Errands {
public:
    using Errand = std::function<std::function<void()>()>;

    // The function is called, on the thread, when an errand has thrown.
    explicit Errands(std::function<void()> broken) : m_broken{std::move(broken)} {}

    // Done at once when the system has no thread to give. What hasn't begun when the client ends is dropped.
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
    WorkerThread m_thread; // last, so that it is joined first
};
