#pragma once
// Finds the function that handles a packet. Features attach their functions with a CRecvRegistHandler.
//
// A packet that is listed in PacketTable but has no handler yet is logged and counts as handled. A packet
// that isn't listed is refused.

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
    // Thrown by a handler that can't use its packet: it came at the wrong moment, or a field is out of range.
    enum class E_Error { WrongState = 1, BadField = 4 };

    // The result of handling a packet. Any but Handled is reported to the server.
    enum class Result { Handled = 0, NoHandler = 1, WrongState = 5, OtherError = 6, BadField = 7 };

    using Handler = std::function<void(PacketReader, KtNetwork&)>;

    KtMsgDispatch(std::span<const PacketRow> table, XLog& log, PacketCounters& counters);

    // Keeps a handler attached: it is detached when this is destroyed.
    using Hold = std::shared_ptr<const void>;

    // Each packet has one handler: the newest. A row without names keeps those that the packet has.
    [[nodiscard]] Hold Register(const PacketRow& row, Handler handler, std::source_location where);
    // Calls another feature's function with the same packet after its handler has run.
    [[nodiscard]] Hold ReadAlong(CPacketKey packet, Handler handler, std::source_location where);

    Result Dispatch(const stPacket& packet, KtNetwork& connection);

    // For the check at start-up: packets with two handlers, and those that are read but have no name.
    std::vector<std::string> faults() const;

    // Where the code reads a packet. Sorted by the packets' numbers.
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
        std::optional<Registered> handler = {}; // empty when the client ignores the packet
        std::vector<Registered> along = {};
    };

    Entry& EntryOf(CPacketKey packet);
    void Fault(const PacketRow& row, const char* text);

    XLog& m_log;
    PacketCounters& m_counters;
    std::vector<std::uint16_t> m_index; // index of the entry by main and sub command; 0: none
    std::vector<Entry> m_entries;
    std::vector<std::string> m_faults;
};
