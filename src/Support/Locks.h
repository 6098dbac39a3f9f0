#pragma once
// Locks with names, so that a crash report can tell which of them were held.
//
//     CLockLog lock{registry, "KtNetwork::m_lockSocket"};
//     std::scoped_lock held{lock};

#include <atomic>
#include <map>
#include <mutex>
#include <string>

class CLockLog;

// Knows every named lock while it lives; it must outlive them.
class LockRegistry {
public:
    // A line for each lock: its name, and "On" while somebody holds it.
    std::string LockReport() const;

private:
    friend CLockLog;

    mutable std::mutex m_mutex;
    std::map<const CLockLog*, std::string> m_names;
};

class CLockLog {
public:
    CLockLog(LockRegistry& registry, std::string name);
    ~CLockLog();
    CLockLog(const CLockLog&) = delete;
    CLockLog& operator=(const CLockLog&) = delete;

    void lock();
    void unlock();
    bool held() const { return m_held; }

private:
    LockRegistry& m_registry;
    std::mutex m_mutex;
    std::atomic<bool> m_held = false;
};

// A value that can only be reached while its lock is held.
template <typename T>
class CLockDataLog {
public:
    CLockDataLog(LockRegistry& registry, std::string name) : m_lock{registry, std::move(name)} {}

    // with([](T& value) { ... })
    template <typename Use>
    decltype(auto) with(Use use) {
        std::scoped_lock held{m_lock};
        return use(m_value);
    }
    template <typename Use>
    decltype(auto) with(Use use) const {
        std::scoped_lock held{m_lock};
        return use(m_value);
    }

private:
    mutable CLockLog m_lock;
    T m_value{};
};
