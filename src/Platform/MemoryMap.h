#pragma once
// The blocks of this process's memory, in the order of their addresses. Reading them allocates no memory, so
// it also works in a crashed program.
//
//     for (MemoryMap map; const auto block = map.Next();) use(*block);

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

struct MappedBlock {
    std::uintptr_t begin = 0, end = 0;
    std::string_view rights;  // "rw-p": readable, writable, not executable, private
    std::uint64_t file = 0;   // the number of the file whose content this is; 0: none
    std::uint64_t offset = 0; // in that file
    std::string_view name;    // the file's path, or "[stack]"
};

class MemoryMap {
public:
    MemoryMap();
    ~MemoryMap();
    MemoryMap(const MemoryMap&) = delete;
    MemoryMap& operator=(const MemoryMap&) = delete;

    std::optional<MappedBlock> Next(); // its texts are valid until the next call

private:
    bool ReadMore();

    const int m_file;
    std::array<char, 8192> m_text;
    std::string_view m_rest{m_text.data(), 0}; // the part of the text that hasn't been returned yet
};
