/*
 * Checks that a packet is logged by the pattern listed for its key, and that a packet without a
 * pattern logs nothing.
 */
#include "Network/PacketLine.h"
#include "Network/PacketWriter.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// %4 reads four bytes as a signed number, and %@14 first moves to byte 14 of the packet, header
// included. Letters such as x and i are left to the caller's function.
constexpr PacketLine Lines[] = {
    {{76, 102}, "T %4 L %@14%1 C %@10%4 own %x"},
    {{75, 199}, "count %2", "%i: %n %2"},
};

std::vector<std::string> Logged(const PacketWriter& written) {
    RecordedLog log;
    const stPacket packet{written.packet()};
    WritePacketLine(log, PacketReader{packet}, Lines, [](char what, PacketReader& in, int entry) {
        return std::to_string(what == 'i' ? entry : in.at(6).u8());
    });
    return log.lines;
}

TEST(PacketLine, ReadsTheFieldsThatItNames) {
    EXPECT_THAT(Logged(PacketWriter{76, 102}.u32(7).u32(-1).u8(3)), ElementsAre("T 7 L 3 C -1 own 7"));
    EXPECT_THAT(Logged(PacketWriter{75, 199}.u16(2).name("Azure").u16(5).name("Jade").u16(6)),
                ElementsAre("count 2", "0: Azure 5", "1: Jade 6"));
    EXPECT_THAT(Logged(PacketWriter{75, 102}.u32(7)), ElementsAre());
}

} // namespace
