#pragma once
// Converts the designers' text script into the table files of data\ext\sdata.
//
//     #npc_set             ; starts a table; a word that begins with ';' starts a comment
//     1  460  7            ; a record, its columns separated by blanks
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

    // Writes a file NAME.datd into the folder for each table that has records. When the script has an error
    // nothing is written, and the log names file, line and reason.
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
    const Table* m_table = nullptr; // the table of the current section
    std::uint32_t m_count = 0;      // number of records in the current section
    std::map<const Table*, Records> m_records;
};

// Splits a line at blanks. Each '#', or row of them, is a token of its own.
Columns ParseLine(std::string_view line);
