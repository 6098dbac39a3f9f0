/*
 * Appends stamped texts to a daily file and remembers the newest packets, which can be dumped into
 * that file or into the general log. One mutex guards both the packet list and the writing.
 */
#include "Support/NetLog.h"

#include "Platform/FileSystem.h"

#include <fstream>
#include <unistd.h>

void NetLogFile::remember_packet(int length, int mainCommand, int subCommand) {
    constexpr std::size_t kept = 5;
    std::scoped_lock held{m_mutex};
    m_lastPackets.push_back({length, mainCommand, subCommand});
    if (m_lastPackets.size() > kept) m_lastPackets.pop_front();
}

void NetLogFile::dump_last_packets() {
    // LastPackets has released the lock by the time it returns. Append takes the same one, so
    // holding it across this loop would block.
    for (auto& line : LastPackets()) write_net_log("%s\r\n", line);
}

void NetLogFile::dump_last_packets(XLog& log) const {
    for (auto& line : LastPackets()) log.Write(line);
}

void NetLogFile::Append(std::string_view text) {
    constexpr std::size_t longestText = 2048;
    auto now = m_clock.GetLocalTime();
    auto time = Sprintf("%4d/%02d/%02d %02d:%02d:%02d:%03d ", now.year, now.month, now.day, now.hour,
                        now.minute, now.second, now.millisecond);
    // The process id gives two clients that run on the same day a file each.
    auto name = Sprintf("Log\\NetLog_%4u_%02u_%02u_%u.txt ", now.year, now.month, now.day, ::getpid());

    std::scoped_lock held{m_mutex};
    auto file = ResolvePath(m_gameFolder, name);
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    // The stamp takes 24 bytes, which leaves 2024 for the text. The stream closes with this
    // statement, so the text is handed over at once.
    std::ofstream{file, std::ios::binary | std::ios::app}
        << Sprintf("%s %s ", time, text.substr(0, longestText - time.size()));
}

std::vector<std::string> NetLogFile::LastPackets() const {
    std::scoped_lock held{m_mutex};
    if (m_lastPackets.empty()) return {"[SAVED_LAST_PACKETS EMPTY]"};
    std::vector<std::string> lines;
    for (auto& packet : m_lastPackets)
        lines.push_back(Sprintf(" [SAVED_LAST_PACKETS %d]length = %d Main = %d Sub = %d ", lines.size(),
                                packet.length, packet.mainCommand, packet.subCommand));
    return lines;
}
