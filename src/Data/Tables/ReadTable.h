#pragma once
// Reads a game table, found by its section in the designers' script or by its description. The function gets
// each record's values in the order of the fields; its parameter types decide how they are read.
//
//     ReadTable(folder, "skill_proto", [&](std::uint32_t skill, int type) { m_types[skill] = type; });

#include "Data/DataFolder.h"
#include "Data/Tables/ServerTables.h"

#include <tuple>
#include <type_traits>

// Reads the records of one file. A file that is too short ends with its last complete record.
class TableReader {
public:
    TableReader(const DataFolder& folder, const Table& table);

    bool found() const { return m_found; } // the file exists and is a table
    bool Next();

    // Reads the record's next value. An array takes as many values as it holds, a vector all that are left.
    template <typename T>
    T Take() {
        if constexpr (std::is_same_v<T, std::string>) {
            return TakeValue().text;
        } else if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<T>(TakeValue().number);
        } else {
            T values{};
            if constexpr (requires { values.resize(1); }) values.resize(m_values.size() - m_taken);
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

// Calls the function with each record. False when the file is missing or isn't a table.
template <typename Function>
bool ReadTable(const DataFolder& folder, const Table& table, const Function& function) {
    TableReader in{folder, table};
    auto call = [&]<typename... Values>(void (Function::*)(Values...) const) {
        std::apply(function, std::tuple{in.Take<std::remove_cvref_t<Values>>()...});
    };
    while (in.Next()) call(&Function::operator());
    return in.found();
}

template <typename Function>
bool ReadTable(const DataFolder& folder, std::string_view section, const Function& function) {
    return ReadTable(folder, ServerTable(section), function);
}
