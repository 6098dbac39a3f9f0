#pragma once
// Writes the whole chat to a text file for the player. Each run of the client has its own file.
//
//     log.WriteChatLog("Hello", "Li Wei", RowOf(Channel::Near).logKind);
//     log.WriteChatLog("Psst", "Li Wei", RowOf(Channel::Whisper).logKind, "Mei"); // Li Wei->Mei: Psst

#include "Data/DataFolder.h"
#include "Data/TextDeal.h"
#include "Support/Clock.h"

#include <string>
#include <string_view>

// Kinds of lines that belong to no channel.
namespace ChatLogKind {
enum : int { Whisper = 3, System = 4, Union = 5 };
}

class ChatLog {
public:
    ChatLog(const TextDeal& texts, const DataFolder& folder, const Clock& calendar)
        : m_texts{texts}, m_folder{folder}, m_calendar{calendar} {}

    // Creates the file at the first call, and continues it afterwards.
    void OpenChatLog();
    void CloseChatLog() { m_on = false; }
    // False also while the disk is full, or where the player may not write.
    bool writing() const { return m_on && m_written; }

    void WriteChatLog(std::string_view message, std::string_view name, int kind,
                      std::string_view target = {});

private:
    std::filesystem::path ChooseFile() const; // empty when the texts name none that is safe
    void Append(std::string_view line);

    const TextDeal& m_texts;
    const DataFolder& m_folder;
    const Clock& m_calendar;
    bool m_on = false;
    bool m_written = false;                      // the last line, or the empty file
    std::optional<std::filesystem::path> m_file; // since it was first opened
};
