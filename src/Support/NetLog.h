#pragma once
// Details of every send and receive, for finding connection faults: one file a day, in the folder "Log". It
// is off by default.

#include "Platform/Locks.h"
#include "Support/Clock.h"
#include "Support/Log.h"

#include <atomic>
#include <deque>
#include <filesystem>

class NetLogFile {
public:
    NetLogFile(const Clock& clock, std::filesystem::path gameFolder)
        : m_clock{clock}, m_gameFolder{std::move(gameFolder)} {}

    void SwitchOn(bool on) { m_on = on; }

    // Adds no line end: the texts bring their own.
    template <typename... Values>
    void write_net_log(std::string_view pattern, const Values&... values) {
        if (m_on) Append(Sprintf(pattern, values...));
    }

    // Keeps the newest five packets for a crash report.
    void remember_packet(int length, int mainCommand, int subCommand);
    void dump_last_packets();
    void dump_last_packets(XLog& log) const;

private:
    struct Packet {
        int length;
        int mainCommand;
        int subCommand;
    };

    void Append(std::string_view text);
    std::vector<std::string> LastPackets() const;

    const Clock& m_clock;
    const std::filesystem::path m_gameFolder;
    std::atomic<bool> m_on = false;
    mutable CLockLog m_mutex{"NetLogFile::m_mutex"};
    std::deque<Packet> m_lastPackets;
};
