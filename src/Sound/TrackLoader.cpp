/*
 * Passes the latest wanted name to a worker thread and holds the finished track until Take removes
 * it, with m_mutex guarding both.
 */
#include "Sound/TrackLoader.h"

#include <utility>

TrackLoader::TrackLoader(SoundDevice& device, const DataFolder& folder) : m_device{device}, m_folder{folder} {
    m_thread.StartWorkerThread([this](const std::stop_token& stop) { Work(stop); });
}

void TrackLoader::Open(std::string name) {
    {
        std::lock_guard lock{m_mutex};
        m_wanted = std::move(name);
        // Otherwise Take could still return the piece from an earlier request.
        m_read.reset();
    }
    m_wake.notify_one();
}

std::optional<TrackLoader::Track> TrackLoader::Take() {
    std::lock_guard lock{m_mutex};
    return std::exchange(m_read, {});
}

void TrackLoader::Work(const std::stop_token& stop) {
    std::unique_lock lock{m_mutex};
    while (m_wake.wait(lock, stop, [&] { return m_wanted.has_value(); })) {
        auto name = *std::exchange(m_wanted, {});
        // Reading happens unlocked, so Open and Take needn't wait for it.
        lock.unlock();
        auto track = Read(name);
        lock.lock();
        // If Open was called meanwhile, this track is dropped and the loop reads the newer name.
        if (!m_wanted) m_read = std::move(track);
    }
}

TrackLoader::Track TrackLoader::Read(const std::string& name) const {
    auto file = m_folder.Read(name);
    auto recording = file ? DecodeSound(*file) : std::nullopt;
    return recording ? std::make_shared<const SoundBuffer>(m_device, *recording) : nullptr;
}
