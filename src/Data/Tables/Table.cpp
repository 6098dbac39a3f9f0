/*
 * Converts records of the small tables in both directions, guided by the table's list of fields.
 * For writing, WriteRecord checks that a field's columns exist and WriteField turns their text
 * into bytes. For reading, TableReader loads the whole file and checks its start when it is
 * constructed, and each call of Next decodes one record into m_values. Both directions switch over
 * Field::Kind, so a change to how a kind is stored has to be made in both.
 */
#include "Data/Tables/Table.h"

#include "Data/Tables/ReadTable.h"
#include "Support/TextCode.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <utility>

using Kind = Field::Kind;

// Parsing stops at the first character that doesn't belong to the number, so "12abc" gives 12.
// Numbers beyond the range of int are clamped instead of wrapping: "3000000000" gives 2147483647.
int ToInt(const std::string& text) {
    return static_cast<int>(std::clamp<long long>(std::strtoll(text.c_str(), nullptr, 10),
                                                  std::numeric_limits<int>::min(),
                                                  std::numeric_limits<int>::max()));
}

namespace {

constexpr std::uint8_t Marker = ';';
constexpr std::size_t ReservedBytes = 32;

// XOR undoes itself, so the same mask applied again restores the text.
std::string Mask(std::string text, std::uint8_t mask) {
    for (char& c : text) c = static_cast<char>(c ^ mask);
    return text;
}

std::string_view Checked(std::string_view text, int most) {
    if (std::cmp_greater(text.size(), most))
        throw ScriptError{Sprintf("\"%s\" is %d bytes long, %d fit", ToUtf8(text), text.size(), most)};
    return text;
}

void WriteField(ByteWriter& out, const Field& field, const Columns& columns, std::uint8_t mask) {
    // Columns count from 1: column 3 with count 2 covers columns[2] and columns[3]. WriteRecord
    // has already checked that they exist.
    auto first = columns.begin() + field.column - 1, last = first + field.count;
    auto fixedWidth = [&](std::string_view from, int most) {
        std::string text{Checked(from, most)};
        // Padded before masking, so that the zeros behind the text are masked as well.
        text.resize(static_cast<std::size_t>(field.width));
        out.bytes(field.masked ? Mask(text, mask) : text);
    };
    auto toLong = [](const std::string& text) { return std::strtoull(text.c_str(), nullptr, 10); };
    switch (field.kind) {
    case Kind::Byte:
        for (; first != last; ++first) out.u8(static_cast<std::uint8_t>(ToInt(*first) + field.plus));
        break;
    case Kind::Short:
        for (; first != last; ++first) out.i16(ToInt(*first) + field.plus);
        break;
    case Kind::Int:
        // Widened first, because adding to the largest int would overflow.
        for (; first != last; ++first) out.i32(std::int64_t{ToInt(*first)} + field.plus);
        break;
    case Kind::Long:
        out.u64(toLong(*first));
        break;
    case Kind::Text:
        // One byte stays free for the closing zero: a width of 10 takes up to 9 bytes.
        fixedWidth(*first, field.width - 1);
        break;
    case Kind::Characters:
        fixedWidth(*first, field.width);
        break;
    case Kind::ShortText:
        out.shortText(Checked(*first, 255));
        break;
    case Kind::LongText:
        out.u32(first->size()).bytes(*first);
        break;
    case Kind::Line: {
        // The pattern is always given five numbers, and those without a column stay 0. A Line
        // field can span five columns at most, since transform doesn't check the end of the array.
        std::array<int, 5> numbers{};
        std::transform(first, last, numbers.begin(), ToInt);
        auto [a, b, c, d, e] = numbers;
        fixedWidth(Sprintf(field.pattern, a, b, c, d, e), field.width - 1);
        break;
    }
    case Kind::List:
        out.u32(static_cast<std::uint64_t>(columns.end() - first));
        for (; first != columns.end(); ++first) out.u64(toLong(*first));
        break;
    }
}

} // namespace

void WriteRecord(ByteWriter& out, const Table& table, const Columns& columns, std::uint8_t textMask) {
    for (const Field& field : table.fields()) {
        // A field with column 2 and count 3 needs columns 2 to 4, so last is 4.
        auto last = field.column + field.count - 1;
        if (std::cmp_less(columns.size(), last)) throw ScriptError{Sprintf("column %d is missing", last)};
        WriteField(out, field, columns, textMask);
    }
}

TableReader::TableReader(const DataFolder& folder, const Table& table)
    : m_folder{folder}, m_table{table},
      m_bytes{folder.Read(Sprintf("data\\ext\\sdata\\%s", table.file)).value_or(Bytes{})}, m_in{m_bytes} {
    bool isSet = table.layout == Table::Layout::Set;
    // isSet is tested first so that no byte is consumed for a set. Its count starts at offset 0,
    // that of other tables behind the marker and the reserved bytes, at 1 + 32 = 33.
    m_found = isSet || m_in.u8() == Marker;
    if (!isSet) m_in.skip(ReservedBytes);
    m_left = m_in.u32();
    m_found = m_found && !m_in.failed() && (!isSet || m_in.fits(m_left, sizeof(std::int32_t)));
}

bool TableReader::Next() {
    if (!m_found || m_left == 0) return false;
    --m_left;
    m_values.clear();
    m_taken = 0;
    for (const Field& field : m_table.fields()) Read(field);
    // A record that runs past the end of the file is dropped. If three are announced but only two
    // are whole, the calls return true, true, false.
    return !m_in.failed();
}

void TableReader::Read(const Field& field) {
    auto number = [&](std::uint64_t value) { m_values.push_back({value, {}}); };
    auto text = [&](std::size_t width) {
        return field.masked ? m_folder.MaskedText(m_in, width) : m_in.text(width);
    };
    auto fixedWidth = static_cast<std::size_t>(field.width);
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
        m_values.push_back({0, text(fixedWidth)});
        break;
    case Kind::ShortText:
        m_values.push_back({0, text(m_in.u8())});
        break;
    case Kind::LongText:
        m_values.push_back({0, text(m_in.u32())});
        break;
    case Kind::Line: {
        auto columns = SplitString(text(fixedWidth), " ", true);
        // Gives the record a fixed number of values: missing ones become empty texts, which ToInt
        // reads as 0, and surplus ones are cut off.
        columns.resize(static_cast<std::size_t>(field.count));
        for (const auto& column : columns) number(static_cast<std::uint32_t>(ToInt(column)));
        break;
    }
    case Kind::List:
        for (auto left = m_in.u32(); left > 0 && !m_in.failed(); --left) number(m_in.u64());
        break;
    }
}
