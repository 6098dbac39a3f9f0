#pragma once
// Reads and decodes pieces of music on a thread of its own, since that takes longer than a frame.

#include "Data/DataFolder.h"
#include "Platform/Locks.h"
#include "Platform/SoundDevice.h"
#include "Support/WorkerThread.h"

#include <condition_variable>
#include <memory>
#include <optional>
#include <string>

class TrackLoader {
public:
    using Track = std::shared_ptr<const SoundBuffer>;

    TrackLoader(SoundDevice& device, const DataFolder& folder);

    void Open(std::string name); // replaces a request that is still open
    // The requested piece once it has been read; a null track when it can't be read.
    std::optional<Track> Take();

private:
    void Work(const std::stop_token& stop);
    Track Read(const std::string& name) const;

    SoundDevice& m_device;
    const DataFolder& m_folder;
    CLockLog m_mutex{"TrackLoader::m_mutex"};
    std::condition_variable_any m_wake;
    std::optional<std::string> m_wanted;
    std::optional<Track> m_read;
    WorkerThread m_thread; // the last member, so that the thread ends first
};
