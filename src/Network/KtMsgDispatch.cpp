/*
 * Maps main and sub command through m_index to an entry with the packet's names, its handler and
 * its additional readers. The table fills the entries at the start, and registering adds those
 * that it lacks. Entries hold only weak pointers: the caller's Hold owns the function, and
 * dropping it detaches the function without a call to this class.
 */
#include "Network/KtMsgDispatch.h"

// Gives 0 to 65535, one place for each pair: 75 / 9 becomes 75 * 256 + 9 = 19209.
static std::size_t IndexOf(CPacketKey key) { return std::size_t{key.main} << 8 | key.sub; }

static std::string Told(const PacketRow& row, const char* fault) {
    return Sprintf("Packet %d / %d %s", row.main, row.sub, fault);
}

// Entry 0 is an empty placeholder, so index 0 can mean "none" and still be looked up. Of two rows
// for one packet, the later wins.
KtMsgDispatch::KtMsgDispatch(std::span<const PacketRow> table, XLog& log, PacketCounters& counters)
    : m_log{log}, m_counters{counters}, m_index(0x10000), m_entries(1) {
    for (const auto& row : table) {
        auto& index = m_index[IndexOf(row.key())];
        if (index != 0) Fault(row, "is in the table twice");
        index = static_cast<std::uint16_t>(m_entries.size());
        m_entries.push_back({row});
    }
}

// The reference is valid only until the next entry is added, which may move the vector's contents.
KtMsgDispatch::Entry& KtMsgDispatch::EntryOf(CPacketKey packet) {
    auto& index = m_index[IndexOf(packet)];
    if (index == 0) {
        index = static_cast<std::uint16_t>(m_entries.size());
        m_entries.push_back({{packet.main, packet.sub}});
    }
    return m_entries[index];
}

KtMsgDispatch::Hold KtMsgDispatch::Register(const PacketRow& row, Handler handler,
                                            std::source_location where) {
    auto& entry = EntryOf(row.key());
    if (!row.mainName && !entry.row.mainName) Fault(row, "has no name");
    // An expired handler is no fault: its feature is gone, and a new one may take the packet over.
    if (entry.handler && !entry.handler->handler.expired()) Fault(row, "is registered twice");
    if (row.mainName) entry.row = row;
    auto hold = std::make_shared<const Handler>(std::move(handler));
    entry.handler = {hold, where};
    return hold;
}

KtMsgDispatch::Hold KtMsgDispatch::ReadAlong(CPacketKey packet, Handler handler, std::source_location where) {
    auto& along = EntryOf(packet).along;
    auto hold = std::make_shared<const Handler>(std::move(handler));
    std::erase_if(along, [](const Registered& old) { return old.handler.expired(); });
    along.push_back({hold, where});
    return hold;
}

// A handler may destroy features, even its own, and create others.
KtMsgDispatch::Result KtMsgDispatch::Dispatch(const stPacket& packet, KtNetwork& connection) {
    ++m_counters.received[packet.key()];
    // A copy, because a handler may register packets and so move or change the entries. Locking
    // keeps the running function alive even if its Hold is destroyed meanwhile.
    const auto [row, registered, along] = m_entries[m_index[IndexOf(packet.key())]];
    const auto handler = registered ? registered->handler.lock() : nullptr;
    // Refuses a packet without a name, and also a named one whose handler has been detached. A
    // named packet that never had a handler goes on to its readers.
    if (!handler && (!row.mainName || registered)) return Result::NoHandler;

    m_log.PrintLevel(row.level, "[N] [RECV] [ %s / %s ]", row.mainName, row.subName);
    if (!handler) m_log.Print("%s / %s is not read", row.mainName, row.subName);
    try {
        if (handler) (*handler)(PacketReader{packet}, connection);
        // Each reader is locked at its turn, so one that was detached by an earlier function is
        // skipped. If the handler throws, no reader runs.
        for (const auto& other : along)
            if (const auto reads = other.handler.lock()) (*reads)(PacketReader{packet}, connection);
        return Result::Handled;
    } catch (E_Error error) {
        return error == E_Error::WrongState ? Result::WrongState
               : error == E_Error::BadField ? Result::BadField
                                            : Result::OtherError;
    }
}

// Checked only after start-up: a feature may read along before the packet's own feature has named it.
std::vector<std::string> KtMsgDispatch::faults() const {
    auto all = m_faults;
    for (const auto& [row, handler, along] : m_entries)
        if (!row.mainName && !along.empty()) all.push_back(Told(row, "has no name"));
    return all;
}

std::vector<KtMsgDispatch::Reader> KtMsgDispatch::Readers() const {
    std::vector<Reader> readers;
    // Walking the index instead of the entries gives the order by number. Unused places lead to
    // entry 0, which adds nothing.
    for (const auto index : m_index) {
        const auto& [row, handler, along] = m_entries[index];
        if (handler) readers.push_back({row.key(), handler->where});
        for (const auto& other : along) readers.push_back({row.key(), other.where});
    }
    return readers;
}

void KtMsgDispatch::Fault(const PacketRow& row, const char* text) {
    m_faults.push_back(Told(row, text));
    m_log.WriteLevel(0, m_faults.back());
}
