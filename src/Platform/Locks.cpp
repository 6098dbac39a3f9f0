/*
 * Keeps a global list of the living locks by address, from which LockReport tells which are held;
 * constructors and destructors update it under its own mutex.
 */
#include "Platform/Locks.h"

#include <map>

namespace {

// The one global list: code that reports a crash has no access to the program's objects.
struct Registry {
    std::mutex mutex;
    std::map<const CLockLog*, std::string> names;
};

Registry& AllLocks() {
    // Made on first use, so that locks which are global objects can register before main.
    static Registry registry;
    return registry;
}

} // namespace

std::string LockReport() {
    auto& locks = AllLocks();
    std::scoped_lock held{locks.mutex};
    std::string report = "\n[ CLockLog ]\n";
    for (auto& [lock, name] : locks.names) report += name + " : " + (lock->held() ? "On" : "Off") + "\n";
    return report;
}

CLockLog::CLockLog(std::string name) {
    auto& locks = AllLocks();
    std::scoped_lock held{locks.mutex};
    locks.names[this] = std::move(name);
}

CLockLog::~CLockLog() {
    auto& locks = AllLocks();
    std::scoped_lock held{locks.mutex};
    locks.names.erase(this);
}

void CLockLog::lock() {
    m_mutex.lock();
    m_held = true;
}

void CLockLog::unlock() {
    // Cleared before the release: afterwards, it could wipe out the mark of the next thread to get
    // the lock.
    m_held = false;
    m_mutex.unlock();
}
