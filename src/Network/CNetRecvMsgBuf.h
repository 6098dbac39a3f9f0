#pragma once
// Splits the byte stream from a server into packets.

#include "Network/CEncryptPacket.h"
#include "Network/Packet.h"
#include "Support/NetLog.h"

#include <deque>

// A game server sends two magic bytes before each packet. Where they are missing, everything up to the next
// pair is dropped.
class CMagicPacket {
public:
    explicit CMagicPacket(XLog& log) : m_log{log} {}

    // The number of bytes in the block before the next byte of a packet.
    std::size_t Filter(std::span<const std::byte> block);
    void PacketDone();
    void AssemblyError();

private:
    enum class DropReason { E_ET_None, E_ET_FirstOut, E_ET_MIddleCut, E_ET_ExternError };

    XLog& m_log;
    std::size_t m_matched = 0; // how many magic bytes were seen; the packet starts after two
    bool m_inStep = true;
    DropReason m_reason = DropReason::E_ET_None;
};

class CNetRecvMsgBuf {
public:
    // When data can't be a packet, the net log records them together with the bytes before them.
    CNetRecvMsgBuf(NetType type, CEncryptPacket& cipher, XLog& log, NetLogFile* netLog = nullptr);

    // Takes one block from the socket. Impossible packets are logged and dropped.
    void CutPacketData(std::span<const std::byte> block);

    void PushPacket(const stPacket& packet) { m_queue.push_back(packet); }
    std::optional<stPacket> Pop(); // the oldest packet
    std::size_t waiting() const { return m_queue.size(); }

private:
    void Store(std::span<const std::byte> part);
    void ReadLength(std::size_t position, std::size_t blockSize); // both only for the log
    void Finish();
    void StartOver();

    NetType m_type;
    CEncryptPacket& m_cipher;
    XLog& m_log;
    NetLogFile* m_netLog;
    CMagicPacket m_magic;
    std::deque<stPacket> m_queue;

    // The packet that is still arriving.
    std::array<std::byte, stPacket::Capacity> m_bytes{};
    std::size_t m_stored = 0;
    std::optional<std::size_t> m_length; // is known once the fifth byte has arrived
};
