/*
 * Plays the client's side of the protocol over real sockets, while the servers run in the same
 * loop. Say encrypts and sends; the Hear functions run the loop, collect what has arrived and take
 * out packets one by one. All of them pass each packet to NotePlace, which keeps the visitor's
 * position up to date. A connection's cipher and buffers live in one Line, so Call has to come
 * before anything is said or heard.
 */
#include "TestWorld/Visitor.h"

#include "Support/Direction.h"
#include "Support/Format.h"

#include <stdexcept>

using namespace std::chrono_literals;

// A new Line replaces the old one with its cipher and any packets not yet heard, so nothing
// carries over from the login server to the game server.
void Visitor::Call(NetType type) {
    m_line = std::make_unique<Line>(type);
    m_line->socket = OpenSocket("127.0.0.1", type == NetType::Login ? m_ports.login : m_ports.game);
}

void Visitor::Say(const PacketWriter& packet) {
    std::vector<std::byte> bytes{packet.packet().begin(), packet.packet().end()};
    m_line->cipher.Encrypt(bytes, m_line->type);
    m_line->socket->Send(bytes);
}

void Visitor::Listen() {
    std::vector<std::byte> arrived;
    m_line->state = m_line->socket->Receive(arrived);
    m_line->received.CutPacketData(arrived);
}

// Stops at the first wanted packet and leaves later ones in the buffer for the next call. Packets
// are looked at before the state, so one that came just before the server hung up is still heard.
template <typename F>
PacketReader Visitor::HearWhat(F wanted) {
    bool heard = false;
    m_loop.RunUntil([&] {
        Listen();
        while (!heard) {
            const auto packet = m_line->received.Pop();
            if (!packet) break;
            m_heard = *packet;
            NotePlace(PacketReader{m_heard});
            heard = wanted(m_heard.key());
        }
        return heard || m_line->state > Socket::State::Open;
    });
    if (!heard) throw std::runtime_error{"The server doesn't say what the visitor waits for"};
    return PacketReader{m_heard};
}

void Visitor::NotePlace(PacketReader in) {
    if (in.main() != 12) return;
    cell.x = in.u16();
    cell.y = in.u16();
    entry = in.skip(2).u16();
    Say({97, 3}); // the client is ready
}

std::vector<stPacket> Visitor::HearArrived() {
    m_loop.Run(1ms);
    Listen();
    std::vector<stPacket> arrived;
    while (auto packet = m_line->received.Pop()) {
        arrived.push_back(*packet);
        NotePlace(PacketReader{arrived.back()});
    }
    return arrived;
}

std::vector<stPacket> Visitor::HearAll() {
    m_loop.Run(0ms); // does what is due now
    Say({214, 1});   // is always answered, so that everything before the answer has arrived
    std::vector<stPacket> all;
    HearWhat([&](CPacketKey key) {
        // The answer itself only marks the end and isn't returned.
        const bool last = key == CPacketKey{214, 2};
        if (!last) all.push_back(m_heard);
        return last;
    });
    return all;
}

PacketReader Visitor::Hear(int main, int sub) {
    return HearWhat([&](CPacketKey key) { return key.main == main && key.sub == sub; });
}
PacketReader Visitor::Hear(int main) {
    return HearWhat([&](CPacketKey key) { return key.main == main; });
}
PacketReader Visitor::Hear() {
    return HearWhat([](CPacketKey) { return true; });
}

bool Visitor::HangsUp() {
    return m_loop.RunUntil([this] {
        Listen();
        return m_line->state > Socket::State::Open;
    });
}

void Visitor::LogIn(std::string_view name, std::string_view password) {
    Call(NetType::Login);
    auto in = Hear(220, 0).at(16);
    // Braces guarantee that the four bytes of the key are read from left to right.
    m_line->cipher.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_XOR);
    Say({221, 0});
    Say(PacketWriter{232, 0}.text(name, 20).text(password, 20).u32(1'000'000));
}

void Visitor::ChooseServer(std::uint8_t address) {
    auto in = Hear(231, 0);
    // These values are read now because the next Hear overwrites the packet. The game server gets
    // them back below.
    const auto serial = in.u32(), second = in.u32();
    const auto third = in.u8();
    const auto fourth = in.u32();
    const auto fifth = in.skip(4).u8();
    Say(PacketWriter{89, 0}.u8(127).u8(0).u8(0).u8(address));
    if (Hear(201).sub() != 201) return;

    Call(NetType::Game);
    in = Hear(201, 210);
    m_line->cipher.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_TABLE);
    const auto mark = in.skip(1).u8();
    Say(PacketWriter{231, 0}.u32(serial).u32(second).u8(third).u32(fourth).u8(mark).u8(fifth));
}

void Visitor::EnterWorld(std::string_view name) {
    LogIn(name, name);
    ChooseServer();
    id = Hear(233, 0).skip(17).u32();
    Say(PacketWriter{2, 0}.u16(100).u16(100).u32(id));
    Hear(212, 32);
    Say({212, 33});
    Hear(212, 34);
    Say({212, 35});
    Hear(12, 0);
}

// The new cell is noted at once, without waiting for the server's answer.
void Visitor::Walk(Point to, int direction) {
    Say(PacketWriter{11, 0}.u16(cell.x).u16(cell.y).u16(to.x).u16(to.y).u8(direction));
    cell = to;
}

bool Visitor::WalkToDuels() {
    constexpr Point corners[] = {{16, 32}, {16, 46}, {10, 54}, {7, 56}};
    if (m_passed == std::size(corners)) return false;
    const int direction = GetDirection8(cell, corners[m_passed]);
    if (direction != NoDirection) Walk(cell + GetDirectionOffset(direction), direction);
    // A visitor who already stands on the corner sends no step but still passes it. After the
    // fourth corner the function returns false.
    if (cell == corners[m_passed]) ++m_passed;
    return true;
}
