/*
 * Named mutexes enter themselves in a registry when they are built and leave it when destroyed, so
 * a report can list them with their state.
 */
#include "Support/Locks.h"

std::string LockRegistry::LockReport() const {
    std::scoped_lock held{m_mutex};
    std::string report = "\n[ CLockLog ]\n";
    for (auto& [lock, name] : m_names) report += name + " : " + (lock->held() ? "On" : "Off") + "\n";
    return report;
}

CLockLog::CLockLog(LockRegistry& registry, std::string name) : m_registry{registry} {
    std::scoped_lock held{m_registry.m_mutex};
    m_registry.m_names[this] = std::move(name);
}

CLockLog::~CLockLog() {
    std::scoped_lock held{m_registry.m_mutex};
    m_registry.m_names.erase(this);
}

void CLockLog::lock() {
    m_mutex.lock();
    m_held = true;
}

void CLockLog::unlock() {
    // Cleared before the release; afterwards it could overwrite the `true` of the next holder.
    m_held = false;
    m_mutex.unlock();
}
