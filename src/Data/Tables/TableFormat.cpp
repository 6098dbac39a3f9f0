/*
 * Writes and reads the records of the small tables by their field descriptions. WriteRecord takes
 * a script line's columns and appends one field after another to the output. TableReader holds the
 * file's bytes and a position in them: the constructor checks the start and reads the count, Next
 * decodes a record into m_values, and Take hands the values out in order. Since records have no
 * separators, a field that is read with a different size than it was written shifts everything
 * behind it.
 */
#include "Data/Tables/TableFormat.h"

#include "Support/TextCode.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

using Kind = Field::Kind;

int ToInt(const std::string& text) {
    return static_cast<int>(std::clamp<long long>(std::strtoll(text.c_str(), nullptr, 10),
                                                  std::numeric_limits<int>::min(),
                                                  std::numeric_limits<int>::max()));
}

namespace {

constexpr std::uint8_t Marker = ';';
constexpr std::size_t ReservedBytes = 32;

std::string Mask(std::string text, std::uint8_t mask) {
    for (char& c : text) c = static_cast<char>(c ^ mask);
    return text;
}

// Returns a view of its argument, so the text passed in has to outlive the result.
std::string_view Checked(std::string_view text, std::size_t most) {
    if (text.size() > most)
        throw ScriptError{Sprintf("\"%s\" is %d bytes long, %d fit", ToUtf8(text), text.size(), most)};
    return text;
}

void WriteField(ByteWriter& out, const Field& field, const Columns& columns, std::uint8_t mask) {
    const std::size_t first = field.column - 1u;
    const std::string& text = columns[first];
    switch (field.kind) {
    case Kind::Long:
        out.u64(std::strtoull(text.c_str(), nullptr, 10));
        break;
    case Kind::Text:
    case Kind::Characters: {
        // With a width of 10, Text accepts 9 bytes, which leaves room for its closing zero, and
        // Characters accepts all 10. The resize then fills the rest with zeros.
        std::string bytes{Checked(text, field.width - (field.kind == Kind::Text ? 1u : 0u))};
        bytes.resize(field.width);
        out.bytes(field.masked ? Mask(bytes, mask) : bytes);
        break;
    }
    case Kind::ShortText:
        out.shortText(Checked(text, 255));
        break;
    case Kind::LongText:
        out.u32(text.size()).bytes(text);
        break;
    case Kind::List:
        // Counts from the list's first column to the end of the line: with 6 columns and a list
        // from column 3, first is 2 and the count is 4.
        out.u32(columns.size() - first);
        for (auto i = first; i < columns.size(); ++i) out.u64(std::strtoull(columns[i].c_str(), nullptr, 10));
        break;
    case Kind::Line: {
        // Sprintf gets five numbers whatever the field's count is. Those past the count are 0 and
        // don't touch columns, which may end there.
        auto number = [&](std::size_t i) { return i < field.count ? ToInt(columns[first + i]) : 0; };
        auto line = Sprintf(field.pattern, number(0), number(1), number(2), number(3), number(4));
        std::string bytes{Checked(line, field.width - 1u)};
        bytes.resize(field.width);
        out.bytes(Mask(bytes, mask));
        break;
    }
    default:
        for (auto i = first; i < first + field.count; ++i) {
            // Added as unsigned numbers, which wrap instead of overflowing. A plus of -1 becomes
            // 4294967295, and 5 plus that is 4 again.
            auto number =
                static_cast<std::uint32_t>(ToInt(columns[i])) + static_cast<std::uint32_t>(field.plus);
            if (field.kind == Kind::Byte) out.u8(number);
            if (field.kind == Kind::Short) out.u16(number);
            if (field.kind == Kind::Int) out.u32(number);
        }
    }
}

} // namespace

void WriteRecord(ByteWriter& out, const Table& table, const Columns& columns, std::uint8_t textMask) {
    for (const Field& field : table.fields()) {
        // Column 2 with count 3 needs 4 columns: 4 + 1 is not less than 2 + 3, but 3 + 1 is. The
        // check has to come before WriteField, which indexes the columns without one.
        if (columns.size() + 1u < field.column + std::size_t{field.count})
            throw ScriptError{Sprintf("column %d is missing", field.column + field.count - 1)};
        WriteField(out, field, columns, textMask);
    }
}

TableReader::TableReader(const DataFolder& folder, const Table& table)
    : m_folder{folder}, m_table{table},
      m_bytes{folder.Read(Sprintf("data\\ext\\sdata\\%s", table.file)).value_or(Bytes{})}, m_in{m_bytes} {
    bool isSet = table.layout == Table::Layout::Set;
    m_found = isSet || m_in.u8() == Marker;
    if (!isSet) m_in.skip(ReservedBytes);
    m_left = m_in.u32();
    // A set's values take 4 bytes each, so its count can be checked against the file's size at
    // once. Records can vary in length, so for them Next notices a file that is too short.
    m_found = m_found && !m_in.failed() && (!isSet || m_in.fits(m_left, sizeof(std::int32_t)));
}

bool TableReader::Next() {
    if (!m_found || m_left == 0) return false;
    --m_left;
    m_values.clear();
    m_taken = 0;
    for (const Field& field : m_table.fields()) Read(field);
    return !m_in.failed();
}

void TableReader::Read(const Field& field) {
    // Numbers are kept unsigned, and the cast in Take restores the sign if the caller's type has
    // the stored width: a Short of 65535 is -1 as a 16-bit signed integer but stays 65535 as an
    // int.
    auto number = [&](std::uint64_t value) { m_values.push_back({value, {}}); };
    auto text = [&](std::size_t width) {
        return field.masked ? m_folder.MaskedText(m_in, width) : m_in.text(width);
    };
    switch (field.kind) {
    case Kind::Byte:
        for (int i = 0; i < field.count; ++i) number(m_in.u8());
        break;
    case Kind::Short:
        for (int i = 0; i < field.count; ++i) number(m_in.u16());
        break;
    case Kind::Int:
        for (int i = 0; i < field.count; ++i) number(m_in.u32());
        break;
    case Kind::Long:
        number(m_in.u64());
        break;
    case Kind::Text:
    case Kind::Characters:
        m_values.push_back({0, text(field.width)});
        break;
    case Kind::ShortText:
        m_values.push_back({0, text(m_in.u8())});
        break;
    case Kind::LongText:
        m_values.push_back({0, text(m_in.u32())});
        break;
    case Kind::Line: {
        auto columns = SplitString(text(field.width), " ", true);
        columns.resize(field.count);
        for (const auto& column : columns) number(static_cast<std::uint32_t>(ToInt(column)));
        break;
    }
    case Kind::List:
        // Also stops when reading fails, so that a damaged count can't keep the loop adding values
        // long after the data has ended.
        for (auto left = m_in.u32(); left > 0 && !m_in.failed(); --left) number(m_in.u64());
        break;
    }
}
