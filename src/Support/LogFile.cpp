/*
 * Turns a message into a stamped line, keeps it in a bounded memory and, while the log is on,
 * hands it to the chosen outputs. The memory and the file have a lock each, and these are taken
 * one after the other, not nested, so slow output doesn't block threads that only touch the
 * memory. Lines from before the file has a name, such as the constructor's, wait in memory until
 * SetLogFile copies them out.
 */
#include "Support/LogFile.h"

#include "Platform/FileSystem.h"
#include "Support/TextCode.h"

#include <iostream>

namespace {

// A server that sends nonsense mustn't fill the disk. Desktops keep what a program prints, too.
constexpr int Longest = 64 << 20;

} // namespace

CXLogImplement::CXLogImplement(const Clock& clock, std::filesystem::path gameFolder, LogTo outputs)
    : m_clock{clock}, m_gameFolder{std::move(gameFolder)}, m_outputs{outputs},
      m_memory{"XLog::m_lockDequeBuff"}, m_file{"XLog::m_lockFile"} {
    Write(">>Log info Started...");
}

CXLogImplement::~CXLogImplement() { Write(">>Log info End..."); }

bool CXLogImplement::WriteLevel(int level, std::string_view message) {
    // A line above the threshold isn't even kept in memory. The result is still true, because
    // false stands for a log that is off.
    if (level > m_threshold) return true;

    auto line = WideToUtf8(Utf8ToWide(message)); // with U+FFFD for what isn't UTF-8
    if (!m_raw) {
        auto now = m_clock.GetLocalTime();
        line = Sprintf("[%02d.%02d.%02d_%02d:%02d:%02d:%03d] : %s", now.year, now.month, now.day, now.hour,
                       now.minute, now.second, now.millisecond, line);
    }
    // Read once, so that `lastLine` and the output agree even when another thread switches the log
    // in between.
    bool on = m_on;
    m_memory.with([&](Memory& memory) {
        int most = m_maxLines;
        if (most > 0 && memory.lines.size() > static_cast<std::size_t>(most)) memory.lines.pop_front();
        memory.lines.push_back(line);
        if (on) memory.lastLine = line;
    });
    if (!on) return false;

    if (!m_raw) line += '\n';
    Put(line);
    return true;
}

bool CXLogImplement::WriteOnceLevel(int level, int id, std::string_view line) {
    // The id is used up by the first call, even if the level or the switch then keeps that line
    // from the outputs. Repeated calls return true.
    bool first = m_memory.with([&](Memory& memory) { return memory.once.insert(id).second; });
    return !first || WriteLevel(level, line);
}

void CXLogImplement::SetLogFile(std::string_view name) {
    if (m_outputs & LogTo::File) {
        m_file.with([&](File& file) {
            // Put opens a file only when the stream is closed or broken, so closing it here is
            // what makes the next line go to the new path.
            file.out.close();
            file.path = ResolvePath(m_gameFolder, "Log\\" + std::string{name});
            std::error_code error;
            // Put appends, so an older file of the same name has to go first. That there is none
            // is no error.
            std::filesystem::remove(file.path, error);
        });
    }
    if (!m_on) return;
    // A copy, so that the memory's lock is free again while the outputs are written.
    const auto lines = m_memory.with([](Memory& memory) {
        if (!memory.lines.empty()) memory.lastLine = memory.lines.back();
        return memory.lines;
    });
    for (const auto& line : lines) Put(m_raw ? line : line + '\n');
}

std::filesystem::path CXLogImplement::GetLogFileName() const {
    return m_file.with([](const File& file) { return file.path; });
}

std::optional<std::string> CXLogImplement::PopLine() {
    return m_memory.with([](Memory& memory) -> std::optional<std::string> {
        if (memory.lines.empty()) return {};
        auto line = std::move(memory.lines.front());
        memory.lines.pop_front();
        return line;
    });
}

std::string CXLogImplement::GetLastLine() const {
    return m_memory.with([](const Memory& memory) { return memory.lastLine; });
}

void CXLogImplement::Put(const std::string& line) {
    if (m_outputs & LogTo::Console) std::cout << line << std::flush;
    // The count runs over the whole life of the log: once it passes the limit, standard error gets
    // nothing more.
    if (m_outputs & LogTo::Window && (m_printed += line.size()) <= Longest) std::cerr << line;
    if (!(m_outputs & LogTo::File)) return;
    m_file.with([&](File& file) {
        if (file.path.empty()) return;
        std::error_code error;
        // Open the file again: a full disk may have room by now, or the folder was emptied.
        if (!file.out.is_open() || !file.out || !std::filesystem::exists(file.path, error)) {
            file.out.close();
            file.out.clear();
            std::filesystem::create_directories(file.path.parent_path(), error);
            file.out.open(file.path, std::ios::binary | std::ios::app);
        }
        file.out << line << std::flush; // flushed, so that the line survives a crash
        // The stream is in append mode, so after the cut to 0 bytes the next line lands at the
        // start of the file.
        if (file.out.tellp() > Longest) std::filesystem::resize_file(file.path, 0, error);
    });
}
