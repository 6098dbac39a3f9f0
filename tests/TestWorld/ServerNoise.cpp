/*
 * Tests that the client's receive buffer yields the same packets however the stream is cut.
 * HearNoise takes its settings from the first six bytes and sends the rest through a fresh cipher
 * and buffer twice, first whole and then in pieces. ReadAll turns the packets into text, and the
 * two texts must be equal.
 */
#include "TestWorld/ServerNoise.h"

#include "Network/CNetRecvMsgBuf.h"
#include "Network/MarkedTexts.h"
#include "Network/PacketReader.h"

struct Deaf : XLog {
    bool WriteLevel(int, std::string_view) override { return true; }
    bool WriteOnceLevel(int, int, std::string_view) override { return true; }
};

// Reads every kind of field at every offset, and returns everything as text.
static std::string ReadAll(const stPacket& packet) {
    static const MarkedTexts texts;
    PacketReader in{packet};
    std::string all = Sprintf("%d/%d %d:", in.main(), in.sub(), in.length());
    // The entries are 1 to 7 bytes long, so some are shorter than the number read from them.
    for (auto entry : in.entries(in.u8(), 1 + in.length() % 7)) {
        all += Sprintf("%d,", entry.i16());
        all += entry.name();
    }
    // The offsets run up to 507 whatever the packet's length, so reads beyond its end are tried,
    // too.
    for (std::size_t offset = 0; offset < 520; offset += 13) {
        all += Sprintf("%d ", in.at(offset).u64());
        all += texts.DecodeMarkedText(in.at(offset).rest(offset % 50));
    }
    return all;
}

bool HearNoise(std::span<const std::byte> input) {
    if (input.size() < 6) return true;
    auto byte = [&](int i) { return std::to_integer<std::uint8_t>(input[i]); };
    auto type = byte(0) % 2 ? NetType::Game : NetType::Login;
    // For example, 7 is odd and picks the game server, and 7 / 2 % 5 picks mode 3.
    auto mode = static_cast<EncryptMode>(byte(0) / 2 % 5);
    const auto stream = input.subspan(6);

    auto heard = [&](std::size_t pieces) {
        Deaf log;
        CEncryptPacket cipher{CryptTables::Default()};
        CNetRecvMsgBuf buffer{type, cipher, log};
        if (mode != EncryptMode::EM_NONE) cipher.SetEncrypt({byte(1), byte(2), byte(3), byte(4)}, mode);
        for (std::size_t at = 0; at < stream.size(); at += pieces)
            buffer.CutPacketData(stream.subspan(at, std::min(pieces, stream.size() - at)));
        std::string all;
        while (auto packet = buffer.Pop()) all += ReadAll(*packet);
        return all;
    };
    // Adding 1 gives pieces of 1 to 256 bytes; with 0 the loop would never advance.
    return heard(stream.size() + 1) == heard(1 + byte(5));
}
