/*
 * Collects the work of one drawing and carries it out in Finish: first the preparations, then the
 * painting, band by band. Share hands out numbered parts to the helper threads and to the calling
 * thread, and returns only when the last part is done, so the work may refer to the caller's
 * variables.
 */
#include "Graphic/Bands.h"

#include "Support/At.h"

// Needs the lock held and a part waiting, and returns with the lock held. Numbers are taken
// downwards: three parts run as 2, 1, 0. The lock is open during the work so that others can take
// parts meanwhile.
void Bands::WorkOnNext(std::unique_lock<std::mutex>& lock) {
    const int part = --m_waiting;
    lock.unlock();
    m_work(part);
    lock.lock();
    if (--m_unfinished == 0) m_finished.notify_one();
}

void Bands::Share(int parts, std::function<void(int)> work) {
    // Helpers start at the first need and stay. The calling thread works too, so four cores need
    // three helpers.
    while (std::ssize(m_helpers) < m_cores - 1)
        m_helpers.emplace_back().StartWorkerThread([this](std::stop_token stop) {
            std::unique_lock lock{m_mutex};
            while (m_begun.wait(lock, stop, [this] { return m_waiting > 0; })) WorkOnNext(lock);
        });
    std::unique_lock lock{m_mutex};
    m_work = std::move(work);
    m_waiting = m_unfinished = parts;
    m_begun.notify_all();
    while (m_waiting > 0) WorkOnNext(lock);
    m_finished.wait(lock, [this] { return m_unfinished == 0; });
}

void Bands::Finish() {
    if (!m_preparations.empty())
        Share(static_cast<int>(m_preparations.size()), [this](int i) { At(m_preparations, i)(); });
    m_preparations.clear();
    if (m_tasks.empty()) return;

    // Rounds up, so a height of 600 would give 19 bands, the last with 24 visible rows.
    constexpr int height = 32, count = (FullScreen.bottom + height - 1) / height;
    constexpr int worthWaking = 50'000; // pixels; fewer are painted before another thread is awake
    if (m_pixels < worthWaking)
        for (const Task& task : m_tasks) task.paint(task.target);
    else
        Share(count, [this](int number) {
            const Rect band = Rect::at({0, number * height}, {FullScreen.right, height});
            for (const Task& task : m_tasks)
                if (const auto part = task.target.Clipped(band); !part.clip().empty()) task.paint(part);
        });
    m_tasks.clear();
    m_pixels = 0;
}

void RenderTarget::PrepareLater(std::function<void()> prepare) const {
    m_bands->m_preparations.push_back(std::move(prepare));
}

void RenderTarget::PaintLater(Painter paint) const {
    const Size size = m_clip.size();
    if (m_clip.empty()) return;
    m_bands->m_tasks.push_back({RenderTarget{*m_picture, m_clip, m_quads}, std::move(paint)});
    m_bands->m_pixels += size.width * size.height;
}

void RenderTarget::Finish() const { m_bands->Finish(); }
