/*
 * Turns the state of stopped threads into a minidump, using only fixed arrays and positioned
 * writes. A writer walks the memory map once, noting the loaded modules and the used part of each
 * thread's stack. It then writes one stream after another through a small file class, which hands
 * out places at the growing end and records each stream in a directory near the start. The order
 * matters: the filter for private words needs the modules and stacks, the fault reuses registers
 * already written, and the header comes last because it holds the number of streams.
 */
#include "Platform/Minidump.h"

#include "Platform/MemoryMap.h"
#include "Platform/MinidumpFormat.h"

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstring>
#include <ctime>
#include <elf.h>
#include <link.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

using namespace minidump;

// What exceeds these capacities is left out of the dump, which is otherwise written as usual.
constexpr std::size_t MostModules = 1024, MostThreads = 256, MostBlocks = 8192;
// A stack is saved for at most 512 KiB from its pointer upwards. A block still counts as the stack
// if it begins less than 1 MiB above the pointer.
constexpr std::uintptr_t LongestStack = 0x80000, LargestGap = 0x100000;
// Larger blocks are left out: a sanitizer reserves terabytes
constexpr std::uintptr_t LargestBlock = std::uintptr_t{1} << 32;

// The end is exclusive, so a default Range holds no address. NoteStacks takes an end of 0 to mean
// that no stack has been found yet.
struct Range {
    std::uintptr_t begin = 0, end = 0;
    bool holds(std::uintptr_t address) const { return address >= begin && address < end; }
};

// Without sanitizers, which would report that we read other threads' stacks.
__attribute__((no_sanitize("address", "thread"))) std::uint64_t WordAt(std::uintptr_t address) {
    // The address must lie in a readable block, because this is a plain read. The callers take it
    // from blocks whose rights they have checked.
    return *reinterpret_cast<const volatile std::uint64_t*>(address);
}

// The dump grows at its end. Only its header and the list of streams stand at fixed places.
class DumpFile {
public:
    explicit DumpFile(int file) : m_file{file} {}

    Location Append(const void* data, std::size_t size) {
        const auto place = Reserve(size);
        PutAt(place.at, data, size);
        return place;
    }
    template <typename Entry>
    Location Append(const Entry& entry) {
        return Append(&entry, sizeof entry);
    }
    // Also writes how many entries there are.
    template <typename Entry>
    Location AppendList(const Entry* entries, std::size_t size) {
        const auto count = static_cast<std::uint32_t>(size);
        // The entries follow the count without a gap. Two threads of 48 bytes take 4 + 96 = 100
        // bytes.
        const auto place = Reserve(sizeof count + size * sizeof(Entry));
        PutAt(place.at, &count, sizeof count);
        PutAt(place.at + sizeof count, entries, size * sizeof(Entry));
        return place;
    }
    // Writes UTF-8 as UTF-16, which never takes more units than bytes. A damaged or cut letter becomes another one.
    // Returns the name's location.
    std::uint32_t AppendName(std::string_view name) {
        struct {
            std::uint32_t size;
            std::array<char16_t, 512> letters;
        } text{};
        // Keeps the end of a long path, where the file's name is. At most 511 letters are used, so
        // the zeroed array still ends with a 0.
        name = name.substr(name.size() - std::min(name.size(), text.letters.size() - 1));
        const auto continues = [](char byte) { return (byte & 0xC0) == 0x80; };
        std::size_t size = 0;
        char32_t letter = 0;
        for (std::size_t i = 0; i < name.size(); ++i) {
            const auto byte = static_cast<std::uint8_t>(name[i]);
            // A first byte loses its leading ones, and each following byte adds six bits: C3 A9
            // gives 3, then 3 << 6 | 0x29 = 0xE9.
            letter =
                continues(name[i]) ? letter << 6 | (byte & 0x3F) : byte & (0xFF >> std::countl_one(byte));
            if (i + 1 < name.size() && continues(name[i + 1])) continue;
            // Letters above 0xFFFF need two units. 0x1F600 becomes 0xD7C0 + 0x7D = 0xD83D and
            // 0xDC00 + 0x200 = 0xDE00.
            if (letter > 0xFFFF) text.letters[size++] = static_cast<char16_t>(0xD7C0 + (letter >> 10));
            text.letters[size++] =
                static_cast<char16_t>(letter > 0xFFFF ? 0xDC00 + (letter & 0x3FF) : letter);
        }
        text.size = static_cast<std::uint32_t>(size * 2);
        // The stored size is in bytes and doesn't count the final 0, but that 0 is written, too.
        // "Linux" has size 10 and takes 4 + 10 + 2 = 16 bytes.
        return Append(&text, sizeof text.size + text.size + 2).at;
    }
    // Fills the next free slot of the directory. There are MostStreams slots and no check, so
    // count the calls before adding another kind of stream; a full dump uses seven.
    void AddStream(Stream::Kind kind, Location place) {
        const Stream stream{kind, place};
        PutAt(m_streams.at + m_streamCount++ * sizeof stream, &stream, sizeof stream);
    }

    // The contents of memory follow the list of its blocks. Nothing can be appended afterwards, because the
    // contents can be longer than other locations can express.
    void AddAllMemory(std::span<const Block> blocks) {
        const auto place = Reserve(sizeof(AllMemory) + blocks.size_bytes());
        // Must come after Reserve: only then is m_end the place right behind the list, where the
        // contents begin.
        const AllMemory head{blocks.size(), m_end};
        PutAt(place.at, &head, sizeof head);
        PutAt(place.at + sizeof head, blocks.data(), blocks.size_bytes());
        AddStream(Stream::AllMemory, place);
        std::uint64_t at = head.contents;
        for (const Block& block : blocks) {
            CopyMemory(block, at);
            // Advances by the full size even if some of the block was unreadable, since a block's
            // contents are found by adding up the sizes before it.
            at += block.size;
        }
        // Holes at the very end were never written, so the file gets its full length here.
        m_whole = ftruncate(m_file, static_cast<off_t>(at)) == 0 && m_whole;
    }

    // False when a part of the dump couldn't be written.
    bool Finish() {
        Header header;
        header.streams = static_cast<std::uint32_t>(m_streamCount);
        header.directory = m_streams.at;
        header.time = static_cast<std::uint32_t>(time(nullptr));
        PutAt(m_header.at, &header, sizeof header);
        return m_whole;
    }

private:
    static constexpr std::size_t MostStreams = 8;

    // The location keeps the exact size, while the end moves on to a multiple of 8: after 100
    // bytes it has advanced by 104.
    Location Reserve(std::size_t size) {
        const Location place{static_cast<std::uint32_t>(size), m_end};
        m_end += static_cast<std::uint32_t>((size + 7) / 8 * 8);
        return place;
    }
    void PutAt(std::uint64_t at, const void* data, std::size_t size) {
        const auto put = pwrite(m_file, data, size, static_cast<off_t>(at));
        m_whole = m_whole && put == static_cast<ssize_t>(size);
    }
    // The system reports unreadable memory as an error. It is left out and stays a hole in the file.
    void CopyMemory(const Block& block, std::uint64_t at) const {
        // Copying in pieces of 1 MiB limits the loss: an unreadable page costs at most the rest of
        // its piece, not the rest of the block.
        constexpr std::uint64_t piece = 0x100000;
        for (std::uint64_t done = 0; done < block.size; done += piece)
            syscall(SYS_pwrite64, m_file, block.address + done, std::min(piece, block.size - done),
                    at + done);
    }

    const int m_file;
    bool m_whole = true;
    std::uint32_t m_end = 0;
    // These initializers run in the order of declaration, so m_end must stay above them. The
    // header gets place 0, the directory place 32, and the first data follows at 128.
    const Location m_header = Reserve(sizeof(Header));
    const Location m_streams = Reserve(MostStreams * sizeof(Stream));
    std::size_t m_streamCount = 0;
};

// The build id tells a debugger exactly which program file was running. `first` is the beginning of that
// file.
Location WriteBuildId(DumpFile& dump, const MappedBlock& first) {
    // The block maps the file from its first byte, so an offset in the file is also an offset from
    // first.begin, as long as it stays within the block.
    const auto* file = reinterpret_cast<const ElfW(Ehdr)*>(first.begin);
    const auto* parts = reinterpret_cast<const ElfW(Phdr)*>(first.begin + file->e_phoff);
    for (const auto& part : std::span{parts, file->e_phnum}) {
        const auto end = first.begin + part.p_offset + part.p_filesz;
        if (part.p_type != PT_NOTE || end > first.end) continue;
        for (auto at = first.begin + part.p_offset; at + sizeof(ElfW(Nhdr)) < end;) {
            const auto& note = *reinterpret_cast<const ElfW(Nhdr)*>(at);
            // Name and content are each padded to a multiple of 4 bytes.
            const auto content = at + sizeof note + (note.n_namesz + 3) / 4 * 4;
            if (note.n_type == NT_GNU_BUILD_ID && note.n_namesz == sizeof "GNU") {
                BuildId record;
                const auto size = std::min<std::size_t>(note.n_descsz, record.id.size());
                std::memcpy(record.id.data(), reinterpret_cast<const char*>(content), size);
                return dump.Append(&record, sizeof record.signature + size);
            }
            at = content + (note.n_descsz + 3) / 4 * 4;
        }
    }
    // An empty location means that the module has no build id.
    return {};
}

class Writer {
public:
    // Surplus threads are cut from the end, so the one with the fault, which comes first, is kept.
    Writer(int file, std::span<const StoppedThread> threads, DumpContent content)
        : m_dump{file}, m_threads{threads.first(std::min(threads.size(), MostThreads))}, m_content{content} {}

    bool Write(const Fault* fault) {
        for (MemoryMap map; const auto block = map.Next();) {
            NoteModule(*block);
            NoteStacks(*block);
        }
        m_dump.AddStream(Stream::Modules, m_dump.AppendList(m_modules.data(), m_moduleCount));
        WriteThreads();
        // Needs WriteThreads to have run, because the exception points to the registers saved
        // there for the first thread.
        if (fault && !m_threads.empty()) WriteFault(*fault);
        WriteSystem();
        if (m_content == DumpContent::Everything) WriteAllMemory();
        return m_dump.Finish();
    }

private:
    // The program and each library lie in memory in several blocks, beginning with the start of their file.
    void NoteModule(const MappedBlock& block) {
        // m_lastFile is kept here, so a later block of the same file still extends its module
        // after a block without a file.
        if (block.file == 0) return;
        if (block.file != m_lastFile) {
            m_lastFile = 0;
            constexpr std::uint32_t program = 0x464C457F; // "\x7F" "ELF"
            // The rights are tested before WordAt reads the block. After a return here m_lastFile
            // is 0, so the file's other blocks aren't added to the previous module.
            if (block.offset != 0 || !block.rights.starts_with("r") || m_moduleCount == MostModules ||
                static_cast<std::uint32_t>(WordAt(block.begin)) != program)
                return;
            m_lastFile = block.file;
            m_modules[m_moduleCount++] = {.address = block.begin,
                                          .name = m_dump.AppendName(block.name),
                                          .buildId = WriteBuildId(m_dump, block)};
        }
        auto& module = m_modules[m_moduleCount - 1];
        // The size reaches to the end of the latest block, gaps included: blocks 0x1000-0x3000 and
        // 0x5000-0x6000 give 0x5000.
        module.size = static_cast<std::uint32_t>(block.end - module.address);
    }

    void NoteStacks(const MappedBlock& block) {
        if (!block.rights.starts_with("rw")) return;
        for (std::size_t i = 0; i < m_threads.size(); ++i) {
            const auto sp = StackPointer(m_threads[i]);
            // When a stack has overflowed, its pointer lies below its memory.
            if (m_stacks[i].end != 0 || block.end <= sp || block.begin >= sp + LargestGap) continue;
            // Stacks grow downwards, so the used part runs from the pointer up to the block's end.
            // After an overflow it starts with the block instead.
            const auto begin = std::max(sp, block.begin);
            m_stacks[i] = {begin, std::min(block.end, begin + LongestStack)};
        }
    }

    static std::uintptr_t StackPointer([[maybe_unused]] const StoppedThread& thread) {
#ifdef __x86_64__
        return static_cast<std::uintptr_t>(thread.registers->uc_mcontext.gregs[REG_RSP]);
#else
        return 0; // the dump of registers is only written for x86-64
#endif
    }

    bool IsInModule(std::uint64_t address) const {
        const auto modules = std::span{m_modules}.first(m_moduleCount);
        // Finds the first module beyond the address, so only the one before it can contain the
        // address. This needs m_modules sorted, and thus a memory map in ascending order.
        const auto next = std::ranges::upper_bound(modules, address, {},
                                                   [](const Module& module) { return module.address; });
        return next != modules.begin() && address - std::prev(next)->address < std::prev(next)->size;
    }
    bool IsInStack(std::uint64_t address) const {
        // Looks at the stacks of all threads, not just the word's own.
        return std::ranges::any_of(std::span{m_stacks}.first(m_threads.size()),
                                   [address](const Range& stack) { return stack.holds(address); });
    }
    // Replaces a word by 0 unless it is needed to follow the calls.
    std::uint64_t Harmless(std::uint64_t word) const {
        const bool kept = m_content == DumpContent::Everything || IsInModule(word) || IsInStack(word);
        return kept ? word : 0;
    }

    void WriteThreads() {
        std::array<Thread, MostThreads> entries;
        std::array<Memory, MostThreads> stacks;
        for (std::size_t i = 0; i < m_threads.size(); ++i) {
            // Contents go first, since the lists below store their locations. The thread list and
            // the memory list share one copy of each stack.
            stacks[i] = WriteStack(m_stacks[i]);
            m_registers[i] = WriteRegisters(m_threads[i]);
            entries[i] = {.id = static_cast<std::uint32_t>(m_threads[i].id),
                          .stack = stacks[i],
                          .registers = m_registers[i]};
        }
        m_dump.AddStream(Stream::Threads, m_dump.AppendList(entries.data(), m_threads.size()));
        m_dump.AddStream(Stream::Memory, m_dump.AppendList(stacks.data(), m_threads.size()));
    }

    Memory WriteStack(Range stack) {
        std::array<std::uint64_t, LongestStack / 8> words;
        // Rounds down to whole words: a stack from 0x1003 to 0x1020 is read from 0x1000 as 4
        // words. A stack that wasn't found gives none.
        const auto begin = stack.begin / 8 * 8;
        const auto count = (stack.end - begin) / 8;
        for (std::size_t i = 0; i < count; ++i) words[i] = Harmless(WordAt(begin + 8 * i));
        return {begin, m_dump.Append(words.data(), count * 8)};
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
        // The stack and instruction pointers are written unfiltered, as following the calls starts
        // from them.
        out.sp = static_cast<std::uint64_t>(all[REG_RSP]);
        out.ip = static_cast<std::uint64_t>(all[REG_RIP]);
#endif
        return m_dump.Append(out);
    }

    void WriteFault(const Fault& fault) {
        Exception entry;
        entry.thread = static_cast<std::uint32_t>(m_threads[0].id);
        // On Linux debuggers expect the signal's number
        entry.code = static_cast<std::uint32_t>(fault.signal);
        // The first parameter is 1 for a write and 0 otherwise, the second is the address;
        // parameterCount is already 2.
        entry.parameters = {fault.writes, fault.address};
        entry.registers = m_registers[0];
#ifdef __x86_64__
        entry.instruction = static_cast<std::uint64_t>(m_threads[0].registers->uc_mcontext.gregs[REG_RIP]);
#endif
        m_dump.AddStream(Stream::Exception, m_dump.Append(entry));
    }

    void WriteSystem() {
        System system;
        system.processors = static_cast<std::uint8_t>(sysconf(_SC_NPROCESSORS_ONLN));
        system.name = m_dump.AppendName("Linux");
        m_dump.AddStream(Stream::System, m_dump.Append(system));
        Process process;
        process.id = static_cast<std::uint32_t>(getpid());
        m_dump.AddStream(Stream::Process, m_dump.Append(process));
    }

    void WriteAllMemory() {
        std::array<Block, MostBlocks> blocks;
        std::size_t count = 0;
        for (MemoryMap map; const auto block = map.Next();) {
            const auto size = block->end - block->begin;
            // Skips mapped devices and the kernel's own areas, such as [vvar] and [vdso].
            const bool device = block->name.starts_with("/dev/") || block->name.starts_with("[v");
            if (block->rights.starts_with("r") && !device && size < LargestBlock && count < MostBlocks)
                blocks[count++] = {block->begin, size};
        }
        m_dump.AddAllMemory(std::span{blocks}.first(count));
    }

    DumpFile m_dump;
    const std::span<const StoppedThread> m_threads;
    const DumpContent m_content;

    std::size_t m_moduleCount = 0;
    std::uint64_t m_lastFile = 0;
    std::array<Module, MostModules> m_modules; // sorted by address
    // Entry i here and in m_registers belongs to m_threads[i].
    std::array<Range, MostThreads> m_stacks;
    std::array<Location, MostThreads> m_registers;
};

} // namespace

// The file must allow writing at any position. It isn't closed here.
bool WriteMinidump(int file, std::span<const StoppedThread> threads, const Fault* fault,
                   DumpContent content) {
    return Writer{file, threads, content}.Write(fault);
}
