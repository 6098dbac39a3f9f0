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
#include <optional>
#include <source_location>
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

    // A handler is called for as long as somebody holds it.
    using Hold = std::shared_ptr<const void>;

    // Each packet has one handler, and the newest counts. A row without names keeps those that the packet has.
    [[nodiscard]] Hold Register(const PacketRow& row, Handler handler, std::source_location where);
    // Other features may read the packet along, once its handler has taken it.
    [[nodiscard]] Hold ReadAlong(CPacketKey packet, Handler handler, std::source_location where);

    Result Dispatch(const stPacket& packet, KtNetwork& connection);

    // For the check at start-up: a packet with two handlers, or one that is read and has no name.
    int faults() const;
    // What is still missing.
    std::vector<PacketRow> NotBuilt() const;

    // Where the code says who reads which packet, by the packets' numbers.
    struct Reader {
        CPacketKey packet;
        std::source_location where;
    };
    std::vector<Reader> Readers() const;

private:
    struct Registered {
        std::weak_ptr<const Handler> handler = {};
        std::source_location where = {};
    };
    struct Entry {
        PacketRow row;
        std::optional<Registered> handler = {}; // nothing: nobody has built it yet
        std::vector<Registered> along = {};
    };

    Entry& EntryOf(CPacketKey packet);
    void Fault(const PacketRow& row, const char* text);

    XLog& m_log;
    PacketCounters& m_counters;
    std::vector<std::uint16_t> m_index; // by main and sub: the entry, or 0
    std::vector<Entry> m_entries;
    int m_faults = 0;
};
