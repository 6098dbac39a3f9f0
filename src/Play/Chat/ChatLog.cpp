#include "Play/Chat/ChatLog.h"

#include "Platform/FileSystem.h"
#include "Platform/LetterCase.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "Support/ZipArchive.h"

#include <algorithm>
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
    if (!m_file) m_file = ChooseFile();
    m_on = true;
    Append({});
}

// The texts that name the file come without a signature, and what other players say ends up in it. So it is always
// a new text file and never a hidden one: other programs obey a CMakeLists.txt and some hidden texts.
std::filesystem::path ChatLog::ChooseFile() const {
    const auto& folder = m_texts.GetGameText(Texts, 0);
    const auto now = m_calendar.GetLocalTime();
    const auto name = folder + "\\" +
                      Sprintf(m_texts.GetGameText(Texts, 1), folder, now.year, now.month, now.day, now.hour,
                              now.minute, now.second);
    auto parts = ToUtf8(name);
    std::ranges::replace(parts, '\\', '/');
    if (!StaysInside(parts) || IsObeyed(parts)) return {};
    auto path = m_folder.Resolve(name);
    if (LowerCase(path.extension().string()) != ".txt") path += ".txt";
    const auto stem = path.stem().string();
    std::error_code error;
    for (int next = 2; std::filesystem::exists(path, error); ++next)
        path.replace_filename(Sprintf("%s (%d).txt", stem, next));
    return path;
}

void ChatLog::Append(std::string_view line) {
    m_written = false;
    if (m_file->empty()) return;
    std::error_code seenByOpening;
    std::filesystem::create_directories(m_file->parent_path(), seenByOpening);
    // Opened for each line: a full disk may have room by now, or the folder was emptied.
    std::ofstream file{*m_file, std::ios::app};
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
