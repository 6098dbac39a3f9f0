#pragma once
// Descriptions of the game's small tables (data\ext\sdata). Each is a list of the record's fields: the
// converter writes records by that list, and ReadTable.h reads them by it.
//
//     {"fame_index", "FameIndexInfo.dat", {Byte(1), Text(2, 10)}}      // uses columns 1 and 2
//
// A file is the byte ';', 32 zeros, the number of records, and the records without gaps.

#include "Support/ByteWriter.h"

#include <array>
#include <initializer_list>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// One value of a record, or several of the same kind from neighbouring columns.
struct Field {
    enum class Kind : std::uint8_t {
        Byte,
        Short,
        Int,
        Long,
        Text,       // has a fixed width and ends with a zero
        Characters, // has a fixed width and can fill it
        ShortText,  // follows its length, which is a byte
        LongText,   // follows its length, which is an int
        Line,       // numbers written as one text of a fixed width
        List,       // numbers from all remaining columns, after their count, which is an int
    };
    Kind kind;
    int column; // counts from 1
    int count = 1;
    int width = 0;
    bool masked = false;
    int plus = 0;
    std::string_view pattern = {};

    constexpr Field Masked() const {
        Field field = *this;
        field.masked = true;
        return field;
    }
    // The file stores the column's value plus this number.
    constexpr Field Plus(int number) const {
        Field field = *this;
        field.plus = number;
        return field;
    }
};

namespace Fields {

constexpr Field Byte(int column) { return {Field::Kind::Byte, column}; }
constexpr Field Short(int column) { return {Field::Kind::Short, column}; }
constexpr Field Int(int column) { return {Field::Kind::Int, column}; }
constexpr Field Ints(int first, int last) { return {Field::Kind::Int, first, last - first + 1}; }
constexpr Field Long(int column) { return {Field::Kind::Long, column}; }
constexpr Field List(int first) { return {Field::Kind::List, first}; }
constexpr Field Text(int column, int width) { return {Field::Kind::Text, column, 1, width}; }
constexpr Field Characters(int column, int width) { return {Field::Kind::Characters, column, 1, width}; }
constexpr Field ShortText(int column) { return {Field::Kind::ShortText, column}; }
constexpr Field LongText(int column) { return {Field::Kind::LongText, column}; }
constexpr Field Line(int first, int last, int width, std::string_view pattern) {
    return {Field::Kind::Line, first, last - first + 1, width, false, 0, pattern};
}

} // namespace Fields

using Columns = std::vector<std::string>;

struct Table {
    // Reorders the columns of a line to match the fields. One line can produce several records.
    using Arrange = std::vector<Columns> (*)(Columns);
    // A set is stored as the number of its values and the values in ascending order.
    enum class Layout { Records, Set };

    std::string_view section; // name of the section in the designers' script
    std::string_view file;
    std::array<Field, 6> fieldList{};
    std::size_t fieldCount;
    Arrange arrange;
    Layout layout;

    constexpr Table(std::string_view sectionName, std::string_view fileName,
                    std::initializer_list<Field> fields, Arrange how = nullptr, Layout as = Layout::Records)
        : section{sectionName}, file{fileName}, fieldCount{fields.size()}, arrange{how}, layout{as} {
        std::copy(fields.begin(), fields.end(), fieldList.begin());
    }
    constexpr std::span<const Field> fields() const { return {fieldList.data(), fieldCount}; }
};

// An error in a line of the designers' script.
struct ScriptError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The number at the start of a text; 0 when there is none.
int ToInt(const std::string& text);

// Adds a record with these columns. Throws a ScriptError when a value doesn't fit.
void WriteRecord(ByteWriter& out, const Table& table, const Columns& columns, std::uint8_t textMask);
