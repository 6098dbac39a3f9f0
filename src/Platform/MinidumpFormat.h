#pragma once
// The file format of a dump, as far as we write it. A dump begins with its Header, which says where the list
// of streams is; each stream holds one kind of facts. Locations are offsets from the file's start.

#include <array>
#include <cstdint>

namespace minidump {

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
struct Memory {
    std::uint64_t address = 0;
    Location place = {};
};
struct Thread {
    std::uint32_t id = 0;
    std::uint32_t suspended = 0;
    std::uint32_t priorityClass = 0;
    std::uint32_t priority = 0;
    std::uint64_t environment = 0;
    Memory stack = {};
    Location registers = {};
};
struct Module {
    std::uint64_t address = 0;
    std::uint32_t size = 0;
    std::uint32_t checksum = 0;
    std::uint32_t time = 0;
    std::uint32_t name = 0;
    std::array<std::uint32_t, 13> version = {};
    Location buildId = {};
    Location miscellaneous = {};
    std::array<std::uint64_t, 2> reserved = {};
};
struct BuildId {
    std::array<char, 4> signature{'L', 'E', 'p', 'B'};
    std::array<char, 64> id = {}; // its length follows from that of the record
};
struct Exception {
    std::uint32_t thread = 0;
    std::uint32_t alignment = 0;
    std::uint32_t code = 0;
    std::uint32_t flags = 0;
    std::uint64_t next = 0;
    std::uint64_t instruction = 0;
    std::uint32_t parameterCount = 2;
    std::uint32_t alignment2 = 0;
    std::array<std::uint64_t, 15> parameters = {};
    Location registers = {};
};
struct System {
    std::uint16_t processor = 9; // x86-64
    std::array<std::uint16_t, 2> model = {};
    std::uint8_t processors = 0;
    std::uint8_t product = 0;
    std::array<std::uint32_t, 3> version = {};
    std::uint32_t platform = 0x8201; // Linux
    std::uint32_t name = 0;
    std::array<std::uint32_t, 7> features = {};
};
struct Process {
    std::uint32_t size = sizeof(Process);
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
// The stream of all memory: this head, then the blocks. Their contents lie elsewhere, one after the other.
struct AllMemory {
    std::uint64_t count = 0;
    std::uint64_t contents = 0;
};
struct Block {
    std::uint64_t address = 0;
    std::uint64_t size = 0;
};
#pragma pack(pop)
static_assert(sizeof(Header) == 32 && sizeof(Stream) == 12 && sizeof(Thread) == 48 && sizeof(Module) == 108 &&
              sizeof(Exception) == 168 && sizeof(System) == 56 && sizeof(Registers) == 1232);

} // namespace minidump
