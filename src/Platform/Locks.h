#pragma once
// Locks with names, so that the report of a crash or a hang can list which of them were held. Use them for
// every lock that outlives a function.
//
//     CLockLog m_lock{"KtNetwork::m_lockSocket"};
//     std::scoped_lock held{m_lock};

#include <atomic>
#include <mutex>
#include <string>

class CLockLog {
public:
    explicit CLockLog(std::string name);
    ~CLockLog();
    CLockLog(const CLockLog&) = delete;
    CLockLog& operator=(const CLockLog&) = delete;

    void lock();
    void unlock();
    bool held() const { return m_held; }

private:
    std::mutex m_mutex;
    std::atomic<bool> m_held = false;
};

// One line for each lock: its name, and "On" while it is held.
std::string LockReport();

// A value that can only be accessed while its lock is held.
template <typename T>
class CLockDataLog {
public:
    explicit CLockDataLog(std::string name) : m_lock{std::move(name)} {}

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
