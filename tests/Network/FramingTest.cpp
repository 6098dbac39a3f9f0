// Tests that streams of bytes become the same packets again, however they are cut.

#include "Network/CNetRecvMsgBuf.h"
#include "Network/PacketReader.h"
#include "TestWorld/ServerWire.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

#include <random>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// The buffer is built from cipher and log, so both must be declared before it. It keeps using this
// cipher: a key set later, as in the first test, applies to the bytes taken after that.
struct Receiver {
    explicit Receiver(NetType type) : buffer{type, cipher, log} {}

    void Take(std::string_view bytes) { buffer.CutPacketData(std::as_bytes(std::span{bytes})); }
    std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        while (auto packet = buffer.Pop()) texts.push_back(PacketReader{*packet}.rest());
        return texts;
    }

    RecordedLog log;
    CEncryptPacket cipher{CryptTables::Default()};
    CNetRecvMsgBuf buffer;
};

static PacketWriter Text(std::string_view text) { return PacketWriter{1, 1}.chars(text, text.size()); }

// Keys whose lower half-bytes are above the ten rows, and positions that overflow.
static const CryptKey keys[] = {{1, 2, 3, 4}, {0x1F, 250, 0x1A, 255}, {9, 9, 9, 9}, {255, 0, 16, 128}};

TEST(Framing, ServerAndClientUnderstandEachOther) {
    std::mt19937 chance{1};
    for (auto type : {NetType::Login, NetType::Game})
        for (auto key : keys) {
            Receiver client{type};
            ServerWire server{type};
            client.cipher.SetEncrypt(key,
                                     type == NetType::Login ? EncryptMode::EM_XOR : EncryptMode::EM_TABLE);
            server.SetKey(key);

            // The server only encrypts after the client's first packet.
            for (std::size_t size = 0; size < 600; size += 37) {
                auto said = Text(std::string(size, 'c'));
                std::vector<std::byte> bytes{said.packet().begin(), said.packet().end()};
                client.cipher.Encrypt(bytes, type);
                server.Feed({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
                auto heard = server.Next();
                ASSERT_TRUE(heard) << size;
                // The length stays the true one, but at most 512 bytes of text are kept: for the
                // last size, 592, len() is 598 and the text has 512 characters.
                EXPECT_EQ(heard->len(), size + 6);
                EXPECT_EQ(PacketReader{*heard}.rest(), std::string(std::min<std::size_t>(size, 512), 'c'));
            }

            std::vector<std::string> said;
            std::string wire;
            // Up to 506 characters and 6 bytes of header stay within the 512 bytes that a received
            // packet may have. Only the game's stream gets stray bytes between packets, up to 8
            // after every third one.
            for (int i = 0; i < 200; ++i) {
                said.emplace_back(chance() % 507, static_cast<char>('a' + i % 26));
                wire += server.Encode(Text(said.back()));
                if (type == NetType::Game && i % 3 == 0)
                    wire += server.Noise(std::string(chance() % 9, '\x12'));
            }
            // Pieces of 1 to 700 bytes end anywhere, even inside a header, or hold several
            // packets. The buffer must keep an unfinished packet until its rest arrives.
            for (std::size_t at = 0, size; at < wire.size(); at += size) {
                size = 1 + chance() % 700;
                client.Take(std::string_view{wire}.substr(at, size));
            }
            EXPECT_EQ(client.Texts(), said);
        }
}

TEST(Framing, LengthsThatCantBeCostOnlyTheirPacket) {
    struct Case {
        std::uint32_t length;
        const char* log;
    };
    // In the fifth case, 722 is all that was taken: 14 bytes for "before" (2 in front, 6 of
    // header, 6 of text) and 8 + 700 for the bad packet. 20 is the position behind the bad length,
    // 14 + 2 + 4.
    for (auto [length, line] : {
             Case{513, "MAX_RECVPACKET_LENGTH < packetRight.m_hdr.len = 513"},
             Case{518, "MAX_RECVPACKET_LENGTH < packetRight.m_hdr.len = 518"},
             Case{519, "wrong_pos : 518"},
             Case{0x8000, "wrong_pos : 518"},
             Case{0x8001, "MAX_LEN OVER [DataLen [32769], loopi/max[  20/ 722] cmd =   1, sub =   0]"},
             Case{0, "wrong_pos : 518"},
             Case{0xFFFFFFFF, "MAX_LEN OVER [DataLen [4294967295]"},
         }) {
        Receiver client{NetType::Game};
        ServerWire server{NetType::Game};
        auto bad = server.Encode(Text({})) + std::string(700, 'x');
        // The game's length field follows two leading bytes and holds 2 more than the packet's
        // length, lowest byte first. 0xFFFFFFFF wraps to 1 on the wire, and taking 2 off again
        // gives the 4294967295 in the log.
        for (int i = 0; i < 4; ++i) bad[2 + i] = static_cast<char>((length + 2) >> 8 * i);
        client.Take(server.Encode(Text("before")) + bad);
        client.Take(server.Encode(Text("after")));
        EXPECT_THAT(client.Texts(), ElementsAre("before", "after")) << length;
        EXPECT_THAT(client.log.lines, Contains(HasSubstr(line)));
    }
}

TEST(Framing, TheShortestAndTheLongestPacketsCount) {
    Receiver client{NetType::Login};
    ServerWire server{NetType::Login};
    // The count of 5 is needed because the text contains zeros. Without a byte for the sub
    // command, key() must give 0 for it, and left() must give 0 instead of wrapping below zero.
    client.Take(std::string_view{"\x03\0\0\0\x09", 5}); // the packet ends before its sub command
    auto packet = client.buffer.Pop();
    ASSERT_TRUE(packet);
    EXPECT_EQ(packet->key(), (CPacketKey{9, 0}));
    EXPECT_EQ(PacketReader{*packet}.left(), 0u);

    // 506 + 6 = 512 bytes, the most that is accepted. The empty packet right behind it shows that
    // the next one is still found at its first byte.
    std::string longest(506, 'x');
    client.Take(server.Encode(Text(longest)) + server.Encode(Text("")));
    EXPECT_THAT(client.Texts(), ElementsAre(longest, ""));
}

TEST(Framing, GarbageIsLoggedWithItsReason) {
    Receiver client{NetType::Game};
    ServerWire server{NetType::Game};
    // A packet with one character takes 2 + 6 + 1 = 9 bytes here. Behind "ab" remain 9 + 2 + 9 =
    // 20 bytes, behind the second garbage 9, as the log says.
    client.Take("ab" + server.Encode(Text("1")) + "\x12?" + server.Encode(Text("2")));
    EXPECT_THAT(client.Texts(), ElementsAre("1", "2"));
    EXPECT_THAT(client.log.lines,
                ElementsAre("CMagicPacket::DropPacket : DropPacket(00002) / Remain(00020) : E_ET_FirstOut",
                            "CMagicPacket::DropPacket : DropPacket(00002) / Remain(00009) : E_ET_MIddleCut"));
}

TEST(Framing, TheNetLogTellsWhatCameBeforeAFault) {
    TestFolder files;
    ManualClock clock;
    NetLogFile netLog{clock, files.place.path()};
    netLog.SwitchOn(true);
    RecordedLog log;
    CEncryptPacket cipher{CryptTables::Default()};
    CNetRecvMsgBuf buffer{NetType::Login, cipher, log, &netLog};
    ServerWire server{NetType::Login};
    const auto wire = server.Encode(Text("sound")) + "\xFF\xFF\xFF\xFF\x07";
    buffer.CutPacketData(std::as_bytes(std::span{wire}));

    const auto folder = files.place.path() / "Log";
    // netLog still exists at this point, so its lines must reach the file without waiting for its
    // destructor.
    const auto bytes = ReadWholeFile(std::filesystem::directory_iterator { folder } -> path()).value();
    const std::string told{reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    EXPECT_THAT(told, HasSubstr("length = 11 Main = 1 Sub = 1"));
    EXPECT_THAT(told, HasSubstr("maxlength = 5 : 255 255 255 255 7"));
}

TEST(Cipher, ModesOfReceiving) {
    auto received = [](EncryptMode mode, std::size_t index) {
        std::array<std::byte, 6> bytes{};
        // The bytes to decrypt are zeros, so the XOR result is the key stream itself.
        CEncryptPacket cipher{CryptTables::Default()};
        cipher.SetEncrypt({5, 254, 0, 0}, mode);
        cipher.Decrypt(bytes, index);
        std::vector<int> values;
        for (auto byte : bytes) values.push_back(std::to_integer<int>(byte));
        return values;
    };
    const int key = 5 ^ 254;
    // The position counts down from 255 and wraps: 254 gives 1, 255 gives 0, 256 gives 255 again.
    // With the key 5 ^ 254 = 251 the bytes are 250, 251, 4, 5, 6, 7.
    EXPECT_EQ(received(EncryptMode::EM_XOR, 254),
              (std::vector{key ^ 1, key, key ^ 255, key ^ 254, key ^ 253, key ^ 252}));
    EXPECT_EQ(received(EncryptMode::EM_NONE, 254), received(EncryptMode::EM_XOR, 254));
    const auto& row = CryptTables::Default().RecvCryptTable[5];
    // The first key byte, 5, picks the row; the second, 254, is the column for position 0. Columns
    // wrap from 255 to 0.
    EXPECT_THAT(received(EncryptMode::EM_TABLE, 0),
                ElementsAre(row[254], row[255], row[0], row[1], row[2], row[3]));
    // This mode leaves a packet's first four bytes alone and counts columns from the fifth.
    // Starting at index 3, one byte stays and the next uses column 254.
    EXPECT_THAT(received(EncryptMode::EM_TABLE_EX, 0), ElementsAre(0, 0, 0, 0, row[254], row[255]));
    EXPECT_THAT(received(EncryptMode::EM_TABLE_EX, 3),
                ElementsAre(0, row[254], row[255], row[0], row[1], row[2]));
}

TEST(Cipher, TablesComeFromAFile) {
    const auto& tables = CryptTables::Default();
    auto file = std::as_bytes(std::span{&tables, 1});
    ASSERT_EQ(file.size(), 5120u);
    EXPECT_EQ(CryptTables::Read(file)->RecvCryptTable, tables.RecvCryptTable);
    // The file is the struct byte for byte; with one byte missing, nothing is read.
    EXPECT_FALSE(CryptTables::Read(file.first(5119)));
}
