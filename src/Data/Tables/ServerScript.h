#pragma once
// Turns the designers' text script into the table files of data\ext\sdata.
//
//     #npc_set             ; opens a table; a word that begins with ';' begins a comment
//     1  460  7            ; a record, its columns parted by blanks
//     #end
//
// The script is UTF-16 with a byte order mark, or code page 936.

#include "Data/Tables/Table.h"
#include "Support/Log.h"

#include <filesystem>
#include <map>
#include <string>

class CServerScriptData {
public:
    CServerScriptData(std::uint8_t textMask, XLog& log) : m_mask{textMask}, m_log{log} {}

    bool LoadScriptFile(const std::filesystem::path& path);

    // Writes each table that has records as NAME.datd into the folder. A script with a mistake writes nothing
    // and has the log tell file, line and reason.
    bool RunScript(const std::filesystem::path& folder);

private:
    struct Records {
        std::uint32_t count = 0;
        ByteWriter bytes;
    };

    void OnLineEnd(const Columns& columns);
    void OpenSection(const std::string& name);
    void OnDataLine(const Columns& columns);
    bool WriteTables(const std::filesystem::path& folder) const;

    std::uint8_t m_mask;
    XLog& m_log;
    std::string m_fileName;
    std::string m_text;
    const Table* m_table = nullptr; // that the current section fills
    std::uint32_t m_count = 0;      // of its records since it was opened
    std::map<const Table*, Records> m_records;
};

// The tokens of a line: what stands between blanks, and each '#' or row of them by itself.
Columns ParseLine(std::string_view line);
