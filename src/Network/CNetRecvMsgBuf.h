#pragma once
// Cuts the stream of bytes from a server back into packets.

#include "Network/CEncryptPacket.h"
#include "Network/Packet.h"
#include "Support/NetLog.h"

#include <deque>

// A game server puts two magic bytes before each packet. Where they are missing the stream is out of step,
// and everything up to the next pair is thrown away.
class CMagicPacket {
public:
    explicit CMagicPacket(XLog& log) : m_log{log} {}

    // How many bytes of the block stand before the next byte of a packet.
    std::size_t Filter(std::span<const std::byte> block);
    void PacketDone();
    void AssemblyError();

private:
    enum class DropReason { E_ET_None, E_ET_FirstOut, E_ET_MIddleCut, E_ET_ExternError };

    XLog& m_log;
    std::size_t m_matched = 0; // magic bytes seen; after both the packet begins
    bool m_inStep = true;
    DropReason m_reason = DropReason::E_ET_None;
};

class CNetRecvMsgBuf {
public:
    // The net log, for whoever hunts a fault, gets the bytes of what can't be a packet and those before it.
    CNetRecvMsgBuf(NetType type, CEncryptPacket& cipher, XLog& log, NetLogFile* netLog = nullptr);

    // Takes one block as it came from the socket. Packets that can't be are logged and left out.
    void CutPacketData(std::span<const std::byte> block);

    void PushPacket(const stPacket& packet) { m_queue.push_back(packet); }
    std::optional<stPacket> Pop(); // the oldest
    std::size_t waiting() const { return m_queue.size(); }

private:
    void Store(std::span<const std::byte> part);
    void ReadLength();
    void Finish();
    void StartOver();

    NetType m_type;
    CEncryptPacket& m_cipher;
    XLog& m_log;
    NetLogFile* m_netLog;
    CMagicPacket m_magic;
    std::deque<stPacket> m_queue;

    // The packet that is arriving.
    std::array<std::byte, stPacket::Capacity> m_bytes{};
    std::size_t m_stored = 0;
    std::optional<std::size_t> m_length; // known with the fifth byte
};
