/*
 * Checks the layout that PacketWriter produces and that PacketReader gets the same values back. A
 * packet has six bytes of header, the length in four bytes and then main and sub command, followed
 * by its fields. The reader is also given packets that are shorter than their fields or lists
 * claim.
 */
#include "Network/PacketReader.h"
#include "Network/PacketWriter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

static std::vector<int> Bytes(const PacketWriter& packet) {
    std::vector<int> bytes;
    for (auto byte : packet.packet()) bytes.push_back(std::to_integer<int>(byte));
    return bytes;
}

static stPacket Received(const PacketWriter& packet) { return stPacket{packet.packet()}; }

TEST(PacketWriter, LengthFollowsFromTheFields) {
    EXPECT_THAT(Bytes(PacketWriter{241, 2}), ElementsAre(6, 0, 0, 0, 241, 2));
    EXPECT_THAT(Bytes(PacketWriter{10, 3}.u8(0x1FF).u32(7)),
                ElementsAre(11, 0, 0, 0, 10, 3, 255, 7, 0, 0, 0));
    // upTo fills with zeros up to a size that includes the header: 6 + 2 bytes become 10, and the
    // last field makes 11.
    EXPECT_THAT(Bytes(PacketWriter{7, 1}.u16(-2).upTo(10).u8(5)),
                ElementsAre(11, 0, 0, 0, 7, 1, 254, 255, 0, 0, 5));
}

TEST(PacketWriter, TextsAreCutBetweenCharacters) {
    EXPECT_THAT(Bytes(PacketWriter{1, 1}.text("abcd", 4)), ElementsAre(10, 0, 0, 0, 1, 1, 'a', 'b', 'c', 0));
    // The last of the five bytes is kept for a zero. The second two-byte character would need
    // bytes 4 and 5, so it is dropped whole.
    EXPECT_THAT(Bytes(PacketWriter{1, 1}.text("a\xB0\xA1\xB0\xA2", 5)),
                ElementsAre(11, 0, 0, 0, 1, 1, 'a', 0xB0, 0xA1, 0, 0));
    EXPECT_EQ(Bytes(PacketWriter{1, 1}.name("twelve bytes and more")).size(), 18u);
}

TEST(PacketWriter, TooMuchIsRefusedWhole) {
    PacketWriter packet{1, 1};
    packet.upTo(PacketWriter::Capacity);
    EXPECT_FALSE(packet.tooLong());
    EXPECT_TRUE(packet.u8(1).tooLong());
    EXPECT_EQ(packet.packet().size(), PacketWriter::Capacity);
}

TEST(PacketReader, ReadsWhatWasWrittenAndZerosBehindIt) {
    auto packet = Received(PacketWriter{4, 9}.u8(200).u16(40000).u64(1ull << 40).name("Mei").u8(1));
    PacketReader in{packet};
    EXPECT_EQ(in.main(), 4);
    EXPECT_EQ(in.sub(), 9);
    EXPECT_EQ(in.i8(), -56);
    EXPECT_EQ(in.i16(), -25536);
    EXPECT_EQ(in.u64(), 1ull << 40);
    EXPECT_EQ(in.name(), "Mei");
    // One byte is left, and the missing three count as zeros, so the value is 1.
    EXPECT_EQ(in.u32(), 1u);
    EXPECT_EQ(in.u32(), 0u);
    EXPECT_EQ(in.name(), "");
    // Positions for at() count from the start of the header: 6 + 1 for the u8 before this field.
    EXPECT_EQ(in.at(7).u16(), 40000);
    EXPECT_EQ(in.at(600).u8(), 0);
}

TEST(PacketReader, AListEndsWithThePacket) {
    auto packet = Received(PacketWriter{88, 0}.u8(4).u32(0xA).u8(1).u32(0xB).u8(2).u16(0xFFFF));
    PacketReader in{packet};
    std::vector<std::pair<unsigned, int>> entries;
    // The packet claims 4 entries of 5 bytes but has 5 + 5 + 2, so the incomplete third one isn't
    // visited.
    for (auto entry : in.entries(in.u8(), 5)) entries.push_back({entry.u32(), entry.at(4).u8()});
    EXPECT_THAT(entries, ElementsAre(std::pair{0xAu, 1}, std::pair{0xBu, 2}));
}

TEST(PacketReader, TheLastTextFillsThePacket) {
    auto packet = Received(PacketWriter{75, 2}.chars("a\xB0\xA1\xB0\xA2", 5));
    EXPECT_EQ(PacketReader{packet}.rest(), "a\xB0\xA1\xB0\xA2");
    EXPECT_EQ(PacketReader{packet}.rest(4), "a\xB0\xA1");
}

// The length in the packet can be wrong.
TEST(PacketReader, NeverLeavesThePacketsMemory) {
    // Lengths below the header's 6 bytes and far above the packet's memory are both tried;
    // whatever they claim, reads must give zeros.
    for (std::uint32_t length : {0u, 3u, 5u, 6u, 512u, 518u, 519u, 0xFFFFFFFFu}) {
        std::array<std::byte, stPacket::Capacity> bytes{};
        std::memcpy(bytes.data(), &length, sizeof length);
        stPacket packet{bytes};
        PacketReader in{packet};
        in.skip(500);
        EXPECT_EQ(in.u64(), 0u);
        EXPECT_EQ(in.at(514).u64(), 0u);
        EXPECT_EQ(in.rest(), "");
    }
}
