/*
 * Reads the kernel's list of mappings line by line through one fixed buffer. Next cuts complete
 * lines off m_rest, a view into m_text, and calls ReadMore when no complete line is left. That
 * moves the text within the buffer, so the views in an earlier block become invalid.
 */
#include "Platform/MemoryMap.h"

#include <algorithm>
#include <charconv>
#include <cstring>
#include <fcntl.h>
#include <unistd.h>

namespace {

std::string_view TakeWord(std::string_view& line) {
    // When only blanks or nothing remain, the search gives npos; min turns that into the whole
    // length, and the word is empty.
    line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
    const auto word = line.substr(0, line.find(' '));
    line.remove_prefix(word.size());
    return word;
}

std::uint64_t Number(std::string_view text, int base) {
    std::uint64_t value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value, base);
    return value;
}

// "7f12a000-7f12b000 r--p 00001000 08:01 1234    /usr/lib/libm.so.6"
MappedBlock ReadBlock(std::string_view line) {
    MappedBlock block;
    const auto range = TakeWord(line);
    // Parsing stops at the dash, so the whole range can be passed.
    block.begin = Number(range, 16);
    block.end = Number(range.substr(range.find('-') + 1), 16);
    block.rights = TakeWord(line);
    block.offset = Number(TakeWord(line), 16);
    TakeWord(line); // the disk
    block.file = Number(TakeWord(line), 10);
    line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
    block.name = line; // can contain blanks
    return block;
}

} // namespace

MemoryMap::MemoryMap() : m_file{open("/proc/self/maps", O_RDONLY | O_CLOEXEC)} {}
MemoryMap::~MemoryMap() { close(m_file); }

std::optional<MappedBlock> MemoryMap::Next() {
    while (m_rest.find('\n') == m_rest.npos)
        if (!ReadMore()) return {};
    const auto line = m_rest.substr(0, m_rest.find('\n'));
    m_rest.remove_prefix(line.size() + 1);
    return ReadBlock(line);
}

bool MemoryMap::ReadMore() {
    const auto held = m_rest.size();
    // Moves the unfinished line to the front to make room behind it; the two places can overlap,
    // which memcpy doesn't allow.
    std::memmove(m_text.data(), m_rest.data(), held);
    const auto got = read(m_file, m_text.data() + held, m_text.size() - held);
    m_rest = {m_text.data(), held + static_cast<std::size_t>(std::max<ssize_t>(got, 0))};
    return got > 0;
}
