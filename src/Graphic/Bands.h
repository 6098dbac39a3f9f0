#pragma once
// Paints a picture on several cores, each of which paints one band of it. Within a band everything is painted
// in the order in which it was drawn, so the result is the same as on one core.
//
//     bands.Draw(view, [&](const RenderTarget& shared) {
//         shared.Clipped(place).Paint([=](const RenderTarget& band) { put_rle_sprite(band, at, *sprite); });
//         put_image_16_keyed(shared, at, icon); // paints at once, after everything drawn before it
//     });

#include "Graphic/RenderTarget.h"
#include "Platform/System.h"
#include "Support/WorkerThread.h"

#include <algorithm>
#include <condition_variable>
#include <functional>
#include <list>
#include <mutex>
#include <vector>

class Bands {
public:
    explicit Bands(int cores = std::min(UsableCores(), 4)) : m_cores{cores} {}

    template <typename Scene>
    void Draw(const RenderTarget& target, Scene draw) {
        if (m_cores < 2) return draw(target);
        draw(target.Shared(*this));
        Finish();
    }

private:
    friend class RenderTarget;
    struct Task {
        RenderTarget target;
        RenderTarget::Painter paint;
    };

    void Finish(); // paints everything that was added
    void Share(int parts, std::function<void(int)> work);
    void WorkOnNext(std::unique_lock<std::mutex>& lock);

    int m_cores;
    std::vector<std::function<void()>> m_preparations;
    std::vector<Task> m_tasks;
    int m_pixels = 0; // how many pixels the parts may change

    std::mutex m_mutex; // protects the next three members
    std::function<void(int)> m_work;
    int m_waiting = 0, m_unfinished = 0; // counts of parts
    std::condition_variable_any m_begun, m_finished;
    std::list<WorkerThread> m_helpers; // the last member, so that the threads end first
};
