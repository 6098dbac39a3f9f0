/*
 * Turns the text script into binary table files in two steps: loading brings the text into one
 * encoding, and running it parses line by line. A section line selects the current table, and the
 * data lines below it are encoded into that table's records in memory. Files are written only
 * after the last line has passed, so a script error can't leave half of the tables replaced.
 * Loading must come first, since running works on the stored text.
 */
#include "Data/Tables/ServerScript.h"

#include "Data/Tables/ServerTables.h"
#include "Platform/FileSystem.h"
#include "Support/ByteReader.h"
#include "Support/TextCode.h"

#include <set>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr std::size_t LongestLine = 1023;

// Goes through UTF-8 to the code page in which the lines are parsed. For big-endian text the bytes
// are swapped: 0x4100 becomes 0x0041, an "A". An odd byte at the end is ignored.
std::string FromUtf16(ByteReader& in, bool bigEndian) {
    std::u16string text;
    while (in.left() >= 2) {
        const auto unit = in.u16();
        text += static_cast<char16_t>(bigEndian ? unit >> 8 | (unit & 0xFF) << 8 : unit);
    }
    return FromUtf8(Utf16ToUtf8(text));
}

// Reads the records back as plain 32-bit numbers, so it fits only tables with one such field. The
// values come out sorted and without duplicates, after their count: 7, 3, 7 is written as 2, 3, 7.
ByteWriter AsSet(const ByteWriter& records) {
    std::set<std::int32_t> values;
    for (ByteReader in{records.data()}; !in.atEnd();) values.insert(in.i32());
    ByteWriter out;
    out.u32(values.size());
    for (auto value : values) out.i32(value);
    return out;
}

} // namespace

Columns ParseLine(std::string_view line) {
    Columns tokens;
    std::string token;
    auto end = [&] {
        if (!token.empty()) tokens.push_back(std::move(token));
        token.clear();
    };
    for (std::size_t i = 0; i < line.size(); ++i) {
        char c = line[i];
        // A '#' right after a byte of 0x80 or above may belong to a two-byte character, so it
        // stays part of the word.
        bool halfCharacter = i > 0 && static_cast<unsigned char>(line[i - 1]) >= 0x80;
        if (c == '#' && !halfCharacter) {
            end();
            tokens.emplace_back(line.substr(i, line.find_first_not_of('#', i) - i));
            // The loop adds one more, so this stops on the last '#' of the row. "##end" gives "##"
            // and "end".
            i += tokens.back().size() - 1;
        } else if (c == ' ' || c == '\t' || c == '\0') {
            end();
        } else if (c == ';' && token.empty()) {
            // Only at the start of a word does ';' begin a comment; "a;b" stays whole.
            return tokens;
        } else {
            token += c;
        }
    }
    end();
    return tokens;
}

bool CServerScriptData::LoadScriptFile(const fs::path& path) {
    auto bytes = ReadWholeFile(path);
    if (!bytes || bytes->size() < 2) return false;
    m_fileName = path.filename().string();

    ByteReader in{*bytes};
    auto mark = in.u16();
    bool unicode = mark == 0xFEFF || mark == 0xFFFE;
    // Without a mark the first two bytes are already text, so the copy starts at the beginning of
    // the file.
    if (unicode)
        m_text = FromUtf16(in, mark == 0xFFFE);
    else
        m_text.assign(reinterpret_cast<const char*>(bytes->data()), bytes->size());

    m_log.Print("[ %s ] [ %s ]", path.parent_path().string(), m_fileName);
    m_log.Print("[ Unicode ] [ %d ]", unicode);
    m_log.Print("[ FileLength ] [ %d ]", bytes->size() + 1);
    m_log.Print("[ WCharDataLength ] [ %d ]", StringToWString(m_text).size() + 1);
    return true;
}

bool CServerScriptData::RunScript(const fs::path& folder) {
    m_table = nullptr;
    m_count = 0;
    m_records.clear();

    auto lines = SplitString(m_text, "\n");
    m_log.Print("linecount = %d", lines.size());
    for (std::size_t i = 0; i < lines.size(); ++i) {
        auto& line = lines[i];
        // ParseLine doesn't treat a carriage return as a blank, so it would stick to the last
        // column.
        if (line.ends_with('\r')) line.pop_back();
        try {
            if (auto columns = ParseLine(line); !columns.empty()) OnLineEnd(columns);
        } catch (const ScriptError& error) {
            m_log.Print("%s, line %d: %s [[%s]]", m_fileName, i + 1, error.what(), ToUtf8(line));
            return false;
        }
    }
    return WriteTables(folder);
}

void CServerScriptData::OnLineEnd(const Columns& columns) {
    if (columns[0] == "#") {
        if (columns.size() > 1) OpenSection(columns[1]);
    } else if (m_table) {
        OnDataLine(columns);
    }
}

// Skips sections for which the client has no table.
void CServerScriptData::OpenSection(const std::string& name) {
    m_table = FindServerTable(name);
    // With an unknown name m_table is now null, and OnLineEnd drops the lines that follow. The
    // count printed below belongs to the section before this one.
    if (!m_table && name != "end") return;
    m_log.Print("[%d]", std::exchange(m_count, 0));
    m_log.Print("#%s", name);
    // The entry is made before there are records, so that an empty set is still written. A section
    // that is opened again adds to its earlier records.
    if (m_table) m_records.try_emplace(m_table);
}

void CServerScriptData::OnDataLine(const Columns& columns) {
    // Only the columns are measured, each with one blank between, so comments and wide gaps don't
    // count.
    if (JoinStrings(columns, " ").size() > LongestLine) throw ScriptError{"the line is too long"};
    auto& records = m_records[m_table];
    auto add = [&](const Columns& record) {
        WriteRecord(records.bytes, *m_table, record, m_mask);
        ++records.count;
        ++m_count;
    };
    if (!m_table->arrange) return add(columns);
    // One line can give several records or none, and the counts follow the records.
    for (auto& record : m_table->arrange(columns)) add(record);
}

bool CServerScriptData::WriteTables(const fs::path& folder) const {
    bool written = true;
    for (auto& [table, records] : m_records) {
        ByteWriter file;
        // A set brings its own count. The other layout puts 1 + 32 + 4 = 37 bytes before the
        // records: the mark, the zeros and the count.
        if (table->layout == Table::Layout::Set)
            file = AsSet(records.bytes);
        else if (records.count > 0)
            file.u8(';').zeros(32).u32(records.count).bytes(records.bytes.data());
        else
            continue; // write no empty file, so that players keep their old table
        auto path = folder / (std::string{table->file} + "d");
        // A failed file doesn't stop the others, but it makes the result false.
        if (WriteWholeFile(path, file.data())) continue;
        m_log.Print("%s can't be written", path.string());
        written = false;
    }
    return written;
}
