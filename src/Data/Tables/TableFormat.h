#pragma once
// The game's small tables (data\ext\sdata). Each is described once, by the list of its record's fields: the
// converter writes records by that list, and ReadTable reads them by it and calls a function with the values.
//
//     ReadTable(folder, ServerTable("skill_proto"), [&](std::uint32_t skill, std::uint32_t type) { ... });
//
// A file is the byte ';', 32 zeros, the number of records, and the records without gaps.

#include "Data/DataFolder.h"
#include "Support/ByteWriter.h"

#include <array>
#include <initializer_list>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

// One value of a record, or several of the same kind from neighbouring columns.
struct Field {
    enum class Kind : std::uint8_t {
        Byte,
        Short,
        Int,
        Long,
        Text,       // a fixed width that ends with a zero
        Characters, // a fixed width that may be full
        ShortText,  // a text behind its length, a byte
        LongText,   // a text behind its length, an int
        Line,       // numbers written out as one masked text of a fixed width
        List,       // longs behind their number, an int
    };
    Kind kind;
    std::uint8_t column; // where it stands in the designers' line; the first is 1
    std::uint8_t count = 1;
    std::uint8_t width = 0;
    bool masked = false;
    std::int8_t plus = 0;
    std::string_view pattern = {};

    constexpr Field Masked() const {
        Field field = *this;
        field.masked = true;
        return field;
    }
    constexpr Field Plus(int number) const {
        Field field = *this;
        field.plus = static_cast<std::int8_t>(number);
        return field;
    }
};

using Columns = std::vector<std::string>;

// The number that a text begins with, 0 without one.
int ToInt(const std::string& text);

// What is wrong with a line of the designers' script.
struct ScriptError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct Table {
    // Turns a line's columns into those that the fields name, for as many records as the line stands for.
    using Arrange = std::vector<Columns> (*)(Columns);
    // A set is just the number of its values and the values, ascending.
    enum class Layout { Records, Set };

    std::string_view section; // its name in the script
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

// Adds the record that the columns describe. Throws a ScriptError when it has no room for them.
void WriteRecord(ByteWriter& out, const Table& table, const Columns& columns, std::uint8_t textMask);

// The records of one file, one after another. A file that ends too early ends with its last whole record.
class TableReader {
public:
    TableReader(const DataFolder& folder, const Table& table);

    bool found() const { return m_found; } // the file is there and is a table
    bool Next();

    // The record's next value. An array takes as many as it holds, a vector all that are left.
    template <typename T>
    T Take() {
        if constexpr (std::is_same_v<T, std::string>) {
            return TakeValue().text;
        } else if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<T>(TakeValue().number);
        } else if constexpr (requires(T values) { values.push_back({}); }) {
            T values;
            while (m_taken < m_values.size()) values.push_back(Take<typename T::value_type>());
            return values;
        } else {
            T values{};
            for (auto& value : values) value = Take<typename T::value_type>();
            return values;
        }
    }

private:
    struct Value {
        std::uint64_t number = 0;
        std::string text;
    };
    void Read(const Field& field);
    Value TakeValue() { return m_taken < m_values.size() ? std::move(m_values[m_taken++]) : Value{}; }

    const DataFolder& m_folder;
    const Table& m_table;
    Bytes m_bytes;
    ByteReader m_in;
    bool m_found = false;
    std::uint32_t m_left = 0;
    std::vector<Value> m_values;
    std::size_t m_taken = 0;
};

// Calls the function once for each record. False when the file is missing or isn't a table.
template <typename Function>
bool ReadTable(const DataFolder& folder, const Table& table, Function&& function) {
    TableReader in{folder, table};
    auto call = [&]<typename... Values>(void (std::remove_cvref_t<Function>::*)(Values...) const) {
        std::tuple<std::remove_cvref_t<Values>...> values{in.Take<std::remove_cvref_t<Values>>()...};
        std::apply(function, std::move(values));
    };
    while (in.Next()) call(&std::remove_cvref_t<Function>::operator());
    return in.found();
}
