#include "Platform/Minidump.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cstddef>
#include <cstring>
#include <ctime>
#include <elf.h>
#include <fcntl.h>
#include <link.h>
#include <string_view>
#include <sys/syscall.h>
#include <unistd.h>

// The structures of the file format, as far as we use them. Locations are offsets from the file's start.
namespace {

#pragma pack(push, 4)
struct Location {
    std::uint32_t size = 0;
    std::uint32_t at = 0;
};
struct Header {
    std::uint32_t signature = 0x504D444D; // "MDMP"
    std::uint32_t version = 0xA793;
    std::uint32_t streams = 0;
    std::uint32_t directory = 0;
    std::uint32_t checksum = 0;
    std::uint32_t time = 0;
    std::uint64_t flags = 0;
};
struct Stream {
    enum Kind : std::uint32_t {
        Threads = 3,
        Modules = 4,
        Memory = 5,
        Exception = 6,
        System = 7,
        AllMemory = 9,
        Process = 15
    };
    Kind kind;
    Location place;
};
struct MemoryBlock {
    std::uint64_t address = 0;
    Location place;
};
struct ThreadEntry {
    std::uint32_t id = 0;
    std::uint32_t suspended = 0;
    std::uint32_t priorityClass = 0;
    std::uint32_t priority = 0;
    std::uint64_t environment = 0;
    MemoryBlock stack;
    Location registers;
};
struct ModuleEntry {
    std::uint64_t address = 0;
    std::uint32_t size = 0;
    std::uint32_t checksum = 0;
    std::uint32_t time = 0;
    std::uint32_t name = 0;
    std::array<std::uint32_t, 13> version = {};
    Location buildId;
    Location miscellaneous;
    std::array<std::uint64_t, 2> reserved = {};
};
struct ExceptionEntry {
    std::uint32_t thread = 0;
    std::uint32_t alignment = 0;
    std::uint32_t code = 0;
    std::uint32_t flags = 0;
    std::uint64_t next = 0;
    std::uint64_t instruction = 0;
    std::uint32_t parameterCount = 2;
    std::uint32_t alignment2 = 0;
    std::array<std::uint64_t, 15> parameters = {};
    Location registers;
};
struct SystemEntry {
    std::uint16_t processor = 9; // x86-64
    std::array<std::uint16_t, 2> model = {};
    std::uint8_t processors = 0;
    std::uint8_t product = 0;
    std::array<std::uint32_t, 3> version = {};
    std::uint32_t platform = 0x8201; // Linux
    std::uint32_t name = 0;
    std::array<std::uint32_t, 7> features = {};
};
struct ProcessEntry {
    std::uint32_t size = sizeof(ProcessEntry);
    std::uint32_t flags = 1; // the process id is valid
    std::uint32_t id = 0;
    std::array<std::uint32_t, 3> times = {};
};
struct Registers {
    std::array<std::uint64_t, 6> home = {};
    std::uint32_t flags = 0x100007; // valid registers: all 64-bit ones, without floating point
    std::uint32_t fractions = 0;
    std::array<std::uint16_t, 6> segments = {};
    std::uint32_t state = 0;
    std::array<std::uint64_t, 6> debug = {};
    std::uint64_t ax = 0, cx = 0, dx = 0, bx = 0, sp = 0, bp = 0, si = 0, di = 0;
    std::array<std::uint64_t, 8> numbered = {}; // r8 to r15
    std::uint64_t ip = 0;
    std::array<std::uint64_t, 122> vectors = {};
};
#pragma pack(pop)
static_assert(sizeof(Header) == 32 && sizeof(Stream) == 12 && sizeof(ThreadEntry) == 48 &&
              sizeof(ModuleEntry) == 108 && sizeof(ExceptionEntry) == 168 && sizeof(SystemEntry) == 56 &&
              sizeof(Registers) == 1232);

constexpr std::size_t MostModules = 1024, MostThreads = 256;
constexpr std::uintptr_t LongestStack = 0x80000, LargestGap = 0x100000;
// Larger blocks are left out: a sanitizer reserves terabytes
constexpr std::uintptr_t LargestBlock = std::uintptr_t{1} << 32;

struct Range {
    std::uintptr_t begin = 0, end = 0;
    bool holds(std::uintptr_t address) const { return address >= begin && address < end; }
};

struct Mapping {
    Range range;
    std::string_view rights; // "rw-p"
    std::uint64_t offset = 0;
    std::uint64_t file = 0;
    std::string_view name;
};

// "7f12a000-7f12b000 r--p 00001000 08:01 1234    /usr/lib/libm.so.6"
Mapping ReadMapping(std::string_view line) {
    const auto word = [&line] {
        line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
        const auto found = line.substr(0, line.find(' '));
        line.remove_prefix(found.size());
        return found;
    };
    const auto number = [](std::string_view text, int base) {
        std::uint64_t value = 0;
        std::from_chars(text.data(), text.data() + text.size(), value, base);
        return value;
    };
    const auto range = word();
    Mapping mapping;
    mapping.range = {number(range, 16), number(range.substr(range.find('-') + 1), 16)};
    mapping.rights = word();
    mapping.offset = number(word(), 16);
    word(); // skip the device
    mapping.file = number(word(), 10);
    line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
    mapping.name = line;
    return mapping;
}

template <typename Use>
void EachMapping(Use use) {
    const int maps = open("/proc/self/maps", O_RDONLY | O_CLOEXEC);
    std::array<char, 8192> text;
    std::size_t held = 0;
    while (maps >= 0) {
        const auto got = read(maps, text.data() + held, text.size() - held);
        if (got <= 0) break;
        std::string_view rest{text.data(), held + static_cast<std::size_t>(got)};
        for (auto end = rest.find('\n'); end != rest.npos; end = rest.find('\n')) {
            use(ReadMapping(rest.substr(0, end)));
            rest.remove_prefix(end + 1);
        }
        held = rest.size();
        std::memmove(text.data(), rest.data(), held);
    }
    close(maps);
}

// Without sanitizers, which would report that we read other threads' stacks.
__attribute__((no_sanitize("address", "thread"))) std::uint64_t WordAt(std::uintptr_t address) {
    return *reinterpret_cast<const volatile std::uint64_t*>(address);
}

class Writer {
public:
    Writer(int file, std::span<const StoppedThread> threads, DumpContent content)
        : m_file{file}, m_threads{threads.first(std::min(threads.size(), MostThreads))}, m_content{content} {}

    bool Write(const Fault* fault) {
        Append(Header{});
        EachMapping([this](const Mapping& mapping) { Survey(mapping); });
        AddStream(Stream::Modules, AppendList(std::span{m_modules}.first(m_moduleCount)));
        WriteThreads();
        if (fault && !m_threads.empty()) WriteFault(*fault);

        SystemEntry system;
        system.processors = static_cast<std::uint8_t>(sysconf(_SC_NPROCESSORS_ONLN));
        system.name = AppendName("Linux");
        AddStream(Stream::System, Append(system));
        ProcessEntry process;
        process.id = static_cast<std::uint32_t>(getpid());
        AddStream(Stream::Process, Append(process));
        if (m_content == DumpContent::Everything) WriteAllMemory();

        Header header;
        header.streams = static_cast<std::uint32_t>(m_streamCount);
        header.directory = m_directory;
        header.time = static_cast<std::uint32_t>(time(nullptr));
        return PutAt(0, &header, sizeof header) && m_whole;
    }

private:
    bool PutAt(std::uint64_t at, const void* data, std::size_t size) {
        const bool put = pwrite(m_file, data, size, static_cast<off_t>(at)) == static_cast<ssize_t>(size);
        m_whole = m_whole && put;
        return put;
    }
    Location Append(const void* data, std::size_t size) {
        const Location place{static_cast<std::uint32_t>(size), m_end};
        PutAt(m_end, data, size);
        m_end += static_cast<std::uint32_t>((size + 7) / 8 * 8);
        return place;
    }
    template <typename Entry>
    Location Append(const Entry& entry) {
        return Append(&entry, sizeof entry);
    }
    template <typename Entry>
    Location AppendList(std::span<const Entry> entries) {
        const auto count = static_cast<std::uint32_t>(entries.size());
        const Location place{static_cast<std::uint32_t>(sizeof count + entries.size_bytes()), m_end};
        PutAt(m_end, &count, sizeof count);
        PutAt(m_end + sizeof count, entries.data(), entries.size_bytes());
        m_end += (place.size + 7) / 8 * 8;
        return place;
    }
    template <typename Entry>
    Location AppendList(std::span<Entry> entries) {
        return AppendList(std::span<const Entry>{entries});
    }
    // Writes UTF-16.
    std::uint32_t AppendName(std::string_view name) {
        struct {
            std::uint32_t size;
            std::array<char16_t, 512> letters;
        } text{};
        name = name.substr(name.size() - std::min(name.size(), text.letters.size() - 1));
        std::ranges::copy(name, text.letters.begin());
        text.size = static_cast<std::uint32_t>(name.size() * 2);
        return Append(&text, sizeof text.size + text.size + 2).at;
    }
    void AddStream(Stream::Kind kind, Location place) {
        if (m_directory == 0) {
            m_directory = m_end;
            m_end += MostStreams * sizeof(Stream);
        }
        const Stream stream{kind, place};
        PutAt(m_directory + m_streamCount++ * sizeof stream, &stream, sizeof stream);
    }

    // Notes the module or the thread's stack that the mapping belongs to.
    void Survey(const Mapping& mapping) {
        const auto [begin, end] = mapping.range;
        if (mapping.file != 0 && mapping.file == m_lastFile) {
            auto& module = m_modules[m_moduleCount - 1];
            module.size = static_cast<std::uint32_t>(end - module.address);
            m_programs[m_moduleCount - 1].end = end;
        } else if (mapping.file != 0 && mapping.offset == 0 && m_moduleCount < MostModules &&
                   mapping.rights.starts_with("r") && IsProgram(begin)) {
            m_lastFile = mapping.file;
            m_programs[m_moduleCount] = mapping.range;
            auto& module = m_modules[m_moduleCount++];
            module.address = begin;
            module.size = static_cast<std::uint32_t>(end - begin);
            module.name = AppendName(mapping.name);
            module.buildId = WriteBuildId(mapping.range);
        } else if (mapping.file != 0) {
            m_lastFile = 0;
        }

        if (!mapping.rights.starts_with("rw")) return;
        for (std::size_t i = 0; i < m_threads.size(); ++i) {
            const auto sp = StackPointer(m_threads[i]);
            // When a stack has overflowed, its pointer lies below its memory.
            if (m_stacks[i].end == 0 && end > sp && begin < sp + LargestGap)
                m_stacks[i] = {sp, std::min(end, std::max(sp, begin) + LongestStack)},
                m_stackMemory[i] = begin;
        }
    }

    static bool IsProgram(std::uintptr_t at) {
        return static_cast<std::uint32_t>(WordAt(at)) == 0x464C457F; // "\x7F" "ELF"
    }

    // The build id tells a debugger exactly which program file was running.
    Location WriteBuildId(Range first) {
        const auto* file = reinterpret_cast<const ElfW(Ehdr)*>(first.begin);
        const auto* parts = reinterpret_cast<const ElfW(Phdr)*>(first.begin + file->e_phoff);
        for (const auto& part : std::span{parts, file->e_phnum}) {
            if (part.p_type != PT_NOTE) continue;
            const auto end = first.begin + part.p_offset + part.p_filesz;
            for (auto at = first.begin + part.p_offset; at + sizeof(ElfW(Nhdr)) < end && end <= first.end;) {
                const auto& note = *reinterpret_cast<const ElfW(Nhdr)*>(at);
                const auto content = at + sizeof note + (note.n_namesz + 3) / 4 * 4;
                if (note.n_type == NT_GNU_BUILD_ID && note.n_namesz == 4) {
                    std::array<char, 68> record{'L', 'E', 'p', 'B'};
                    const auto size = std::min<std::size_t>(note.n_descsz, record.size() - 4);
                    std::memcpy(record.data() + 4, reinterpret_cast<const char*>(content), size);
                    return Append(record.data(), size + 4);
                }
                at = content + (note.n_descsz + 3) / 4 * 4;
            }
        }
        return {};
    }

    static std::uintptr_t StackPointer([[maybe_unused]] const StoppedThread& thread) {
#ifdef __x86_64__
        return static_cast<std::uintptr_t>(thread.registers->uc_mcontext.gregs[REG_RSP]);
#else
        return 0; // the dump of registers is only written for x86-64
#endif
    }

    // Replaces a word by 0 unless it is needed to follow the calls.
    std::uint64_t Harmless(std::uint64_t word) const {
        if (m_content == DumpContent::Everything) return word;
        const auto ranges = std::span{m_programs}.first(m_moduleCount);
        const auto next = std::ranges::upper_bound(ranges, word, {}, &Range::begin);
        if (next != ranges.begin() && std::prev(next)->holds(word)) return word;
        const auto holds = [word](const Range& stack) { return stack.holds(word); };
        return std::ranges::any_of(std::span{m_stacks}.first(m_threads.size()), holds) ? word : 0;
    }

    void WriteThreads() {
        std::array<ThreadEntry, MostThreads> entries;
        std::array<MemoryBlock, MostThreads> blocks;
        for (std::size_t i = 0; i < m_threads.size(); ++i) {
            blocks[i] = WriteStack({std::max(m_stacks[i].begin, m_stackMemory[i]), m_stacks[i].end});
            entries[i].id = static_cast<std::uint32_t>(m_threads[i].id);
            entries[i].stack = blocks[i];
            entries[i].registers = m_registers[i] = WriteRegisters(m_threads[i]);
        }
        AddStream(Stream::Threads, AppendList(std::span{entries}.first(m_threads.size())));
        AddStream(Stream::Memory, AppendList(std::span{blocks}.first(m_threads.size())));
    }

    MemoryBlock WriteStack(Range stack) {
        MemoryBlock block{stack.begin / 8 * 8, {0, m_end}};
        std::array<std::uint64_t, 512> words;
        for (auto at = block.address; at + 8 <= stack.end;) {
            std::size_t count = 0;
            for (; count < words.size() && at + 8 <= stack.end; at += 8)
                words[count++] = Harmless(WordAt(at));
            block.place.size += Append(words.data(), count * 8).size;
        }
        return block;
    }

    Location WriteRegisters([[maybe_unused]] const StoppedThread& thread) {
        Registers out;
#ifdef __x86_64__
        const auto& all = thread.registers->uc_mcontext.gregs;
        const auto harmless = [&](int which) { return Harmless(static_cast<std::uint64_t>(all[which])); };
        out.segments[0] = static_cast<std::uint16_t>(all[REG_CSGSFS]);
        out.state = static_cast<std::uint32_t>(all[REG_EFL]);
        out.ax = harmless(REG_RAX), out.cx = harmless(REG_RCX), out.dx = harmless(REG_RDX);
        out.bx = harmless(REG_RBX), out.bp = harmless(REG_RBP);
        out.si = harmless(REG_RSI), out.di = harmless(REG_RDI);
        for (int i = 0; i < 8; ++i) out.numbered[static_cast<std::size_t>(i)] = harmless(REG_R8 + i);
        out.sp = static_cast<std::uint64_t>(all[REG_RSP]);
        out.ip = static_cast<std::uint64_t>(all[REG_RIP]);
#endif
        return Append(out);
    }

    void WriteFault(const Fault& fault) {
        ExceptionEntry entry;
        entry.thread = static_cast<std::uint32_t>(m_threads[0].id);
        // On Linux debuggers expect the signal's number
        entry.code = static_cast<std::uint32_t>(fault.signal);
        entry.parameters = {fault.writes, fault.address};
        entry.registers = m_registers[0];
#ifdef __x86_64__
        entry.instruction = static_cast<std::uint64_t>(m_threads[0].registers->uc_mcontext.gregs[REG_RIP]);
#endif
        AddStream(Stream::Exception, Append(entry));
    }

    // First the list of all memory blocks, then their contents.
    void WriteAllMemory() {
        const auto each = [](auto use) {
            EachMapping([&](const Mapping& mapping) {
                const auto size = mapping.range.end - mapping.range.begin;
                const bool device = mapping.name.starts_with("/dev/") || mapping.name.starts_with("[v");
                if (mapping.rights.starts_with("r") && !device && size < LargestBlock) use(mapping.range);
            });
        };
        struct {
            std::uint64_t count = 0;
            std::uint64_t bytes = 0;
        } list;
        each([&](Range) { ++list.count; });
        const std::uint64_t begin = m_end;
        const auto size = sizeof list + list.count * 16;
        list.bytes = begin + size;
        AddStream(Stream::AllMemory, {static_cast<std::uint32_t>(size), m_end});
        PutAt(begin, &list, sizeof list);

        std::uint64_t entry = begin + sizeof list, at = list.bytes;
        each([&](Range block) {
            if (entry == list.bytes) return; // a block was added since we counted
            const std::array<std::uint64_t, 2> described{block.begin, block.end - block.begin};
            PutAt(entry, described.data(), sizeof described);
            entry += sizeof described;
            // The kernel reports unreadable memory as an error. It is left out and stays a hole in the file.
            constexpr std::uintptr_t piece = 0x100000;
            for (auto from = block.begin; from < block.end; from += piece) {
                const auto length = std::min(piece, block.end - from);
                syscall(SYS_pwrite64, m_file, from, length, at);
                at += length;
            }
        });
        m_whole = ftruncate(m_file, static_cast<off_t>(at)) == 0 && m_whole;
    }

    static constexpr std::size_t MostStreams = 8;

    const int m_file;
    const std::span<const StoppedThread> m_threads;
    const DumpContent m_content;
    bool m_whole = true;
    std::uint32_t m_end = 0;
    std::uint32_t m_directory = 0;
    std::size_t m_streamCount = 0;

    std::size_t m_moduleCount = 0;
    std::uint64_t m_lastFile = 0;
    std::array<ModuleEntry, MostModules> m_modules; // sorted by address
    std::array<Range, MostModules> m_programs;      // address ranges of the modules' code
    std::array<Range, MostThreads> m_stacks;
    std::array<std::uintptr_t, MostThreads> m_stackMemory = {}; // where each thread's stack memory begins
    std::array<Location, MostThreads> m_registers;
};

} // namespace

bool WriteMinidump(int file, std::span<const StoppedThread> threads, const Fault* fault,
                   DumpContent content) {
    return Writer{file, threads, content}.Write(fault);
}
