#include "Play/Chat/ChatLog.h"

#include "Platform/FileSystem.h"
#include "Platform/LetterCase.h"
#include "Support/Format.h"
#include "Support/TextCode.h"

#include <fstream>

namespace {

constexpr int Texts = 360;
constexpr int LinePattern = 10;
constexpr std::size_t LongestBody = 511, LongestLine = 1023;

// Removes colour codes. The log knows fewer codes than the screen, and drops single dollar signs.
std::string StripChatMarkup(std::string_view text) {
    constexpr std::string_view codes = "1234567890ABCDEFGMYUHPL";
    std::string plain;
    for (std::size_t at = 0; at < text.size(); ++at) {
        if (text[at] != '$')
            plain += text[at];
        else if (at + 1 < text.size() && codes.find(text[at + 1]) != codes.npos)
            ++at;
    }
    return plain;
}

} // namespace

void ChatLog::OpenChatLog() {
    if (m_name.empty()) {
        const auto& folder = m_texts.GetGameText(Texts, 0);
        const auto now = m_calendar.GetLocalTime();
        m_name = folder + "\\" +
                 Sprintf(m_texts.GetGameText(Texts, 1), folder, now.year, now.month, now.day, now.hour,
                         now.minute, now.second);
    }
    m_on = true;
    Append({});
}

void ChatLog::Append(std::string_view line) {
    m_written = false;
    if (!StaysInside(ToUtf8(m_name))) return;
    auto path = m_folder.Resolve(m_name);
    // The texts that name the file need no signature, and other players write into it: what they say must not
    // end up in a program or in the settings.
    if (LowerCase(path.extension().string()) != ".txt") path += ".txt";
    std::error_code seenByOpening;
    std::filesystem::create_directories(path.parent_path(), seenByOpening);
    // Opened for each line: a full disk may have room by now, or the folder was emptied.
    std::ofstream file{path, std::ios::app};
    file << line << std::flush;
    m_written = file.good();
}

void ChatLog::WriteChatLog(std::string_view message, std::string_view name, int kind,
                           std::string_view target) {
    if (!m_on) return;
    const auto body = kind == ChatLogKind::Whisper ? Sprintf("%s->%s: %s", name, target, message)
                                                   : Sprintf("%s: %s", name, message);
    const auto now = m_calendar.GetLocalTime();
    auto line = Sprintf(m_texts.GetGameText(Texts, LinePattern), kind, now.year - 2000, now.month, now.day,
                        now.hour, now.minute, now.second, m_texts.GetGameText(Texts, kind + 3),
                        StripChatMarkup(CutText(body, LongestBody)));
    line = CutText(line, LongestLine);
    if (!line.ends_with('\n')) line += '\n';
    Append(ToUtf8(line));
    if (!m_written)
        m_folder.log().WriteOnce(__LINE__, "Error: chatlog File Point is NULL! Can not save chat log..");
}
