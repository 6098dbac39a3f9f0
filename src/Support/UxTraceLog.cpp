/*
 * Appends trace lines to a file named after the local day. TraceOnce writes at once, while
 * TraceStep only fills a ring of 30 texts in memory, which DumpTraceSteps writes. Both writers go
 * through Append, which opens and closes the file for each call.
 */
#include "Support/UxTraceLog.h"

#include "Support/Format.h"
#include "Support/TextCode.h"

#include <fstream>

std::filesystem::path UxTraceLog::FileName() const {
    const auto day = m_clock.GetLocalTime();
    return m_folder / Sprintf("TraceLog_%04d_%02d_%02d.txt", day.year, day.month, day.day);
}

// The file is UTF-16, as its readers expect.
void UxTraceLog::Append(std::string_view utf8) {
    const auto name = FileName();
    std::error_code error;
    const bool fresh = !std::filesystem::exists(name, error);
    std::ofstream file{name, std::ios::binary | std::ios::app};
    const auto put = [&file](std::u16string_view text) {
        file.write(reinterpret_cast<const char*>(text.data()), static_cast<std::streamsize>(text.size() * 2));
    };
    // The byte order mark belongs to the file, the revision line to the run: a second run on the
    // same day adds only the latter.
    if (fresh) put(u"\xFEFF");
    if (!std::exchange(m_begun, true))
        put(Utf8ToUtf16(Sprintf("TraceLog File Create - Revision : %s\n", m_revision)));
    put(Utf8ToUtf16(utf8));
}

void UxTraceLog::TraceOnce(int id, std::string_view source, int line, std::string_view message) {
    constexpr int firstOfRender = 100000;
    // The id alone decides; another message under a used id is dropped.
    if (!m_written.insert(id).second) return;
    Append(Sprintf("%s [%d] [%s %d] : %s\n", id >= firstOfRender ? "Render" : "Logic", id, source, line,
                   message));
}

void UxTraceLog::TraceStep(std::string_view source, int line, std::string_view function,
                           std::string_view text) {
    m_steps[m_next] = Sprintf("%s\t줄 %d - %s : <%s>", source, line, function, text);
    m_next = (m_next + 1) % m_steps.size();
}

void UxTraceLog::DumpTraceSteps() {
    std::string text = "========================== Call Stack - Step By Step ========================\n";
    // m_next is the slot to be overwritten next, so the oldest: after 32 steps it is 2, which
    // holds the third step. Unused slots give empty lines.
    for (std::size_t i = 0; i < m_steps.size(); ++i) text += m_steps[(m_next + i) % m_steps.size()] + "\n";
    Append(text);
}
