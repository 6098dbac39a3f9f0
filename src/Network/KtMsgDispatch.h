#pragma once
// Finds the function that handles a packet. Features attach theirs with a CRecvRegistHandler.
//
// A packet whose feature isn't built yet is known by the client's table: it is logged as such and counts as
// handled. A packet that nobody knows is refused.

#include "Network/PacketCounters.h"
#include "Network/PacketReader.h"
#include "Network/PacketTable.h"
#include "Support/Log.h"

#include <functional>
#include <memory>
#include <vector>

class KtNetwork;

class KtMsgDispatch {
public:
    // Thrown by a handler that can't take its packet: it makes no sense now, or a field is out of its range.
    enum class E_Error { WrongState = 1, BadField = 4 };

    // What became of a packet; all but Handled are the reason that the server is told.
    enum class Result { Handled = 0, NoHandler = 1, WrongState = 5, OtherError = 6, BadField = 7 };

    using Handler = std::function<void(PacketReader, KtNetwork&)>;

    KtMsgDispatch(std::span<const PacketRow> table, XLog& log, PacketCounters& counters);

    // The newest handler of a packet counts. A row without names keeps those that the packet has. Answers the
    // registration's number, so that a feature that ends doesn't take its successor's handler away.
    int Register(const PacketRow& row, Handler handler);
    void Unregister(CPacketKey key, int registration);

    Result Dispatch(const stPacket& packet, KtNetwork& connection);

    // For the check at start-up: registrations of a packet that had a handler already, or that has no name.
    int faults() const { return m_faults; }
    // What is still missing.
    std::vector<PacketRow> NotBuilt() const;

private:
    struct Entry {
        PacketRow row;
        std::shared_ptr<const Handler> handler; // shared: a handler may end the feature that it belongs to
        int registration = 0;                   // 0: nobody attached anything yet
    };

    void Fault(const PacketRow& row, const char* text);

    XLog& m_log;
    PacketCounters& m_counters;
    std::vector<std::uint16_t> m_index; // by main and sub: the entry, or 0
    std::vector<Entry> m_entries;
    int m_registrations = 0;
    int m_faults = 0;
};
