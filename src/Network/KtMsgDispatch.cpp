#include "Network/KtMsgDispatch.h"

static std::size_t IndexOf(CPacketKey key) { return std::size_t{key.main} << 8 | key.sub; }

KtMsgDispatch::KtMsgDispatch(std::span<const PacketRow> table, XLog& log, PacketCounters& counters)
    : m_log{log}, m_counters{counters}, m_index(0x10000), m_entries(1) {
    for (const auto& row : table) {
        auto& index = m_index[IndexOf(row.key())];
        if (index != 0) Fault(row, "is in the table twice");
        index = static_cast<std::uint16_t>(m_entries.size());
        m_entries.push_back({row, nullptr});
    }
}

int KtMsgDispatch::Register(const PacketRow& row, Handler handler) {
    auto& index = m_index[IndexOf(row.key())];
    if (index == 0) {
        if (!row.mainName) Fault(row, "has no name");
        index = static_cast<std::uint16_t>(m_entries.size());
        m_entries.push_back({row, nullptr});
    }
    auto& entry = m_entries[index];
    if (entry.handler) Fault(row, "is registered twice");
    if (row.mainName) entry.row = row;
    entry.handler = std::make_shared<const Handler>(std::move(handler));
    return entry.registration = ++m_registrations;
}

void KtMsgDispatch::Unregister(CPacketKey key, int registration) {
    auto& entry = m_entries[m_index[IndexOf(key)]];
    if (entry.registration == registration) entry.handler.reset();
}

KtMsgDispatch::Result KtMsgDispatch::Dispatch(const stPacket& packet, KtNetwork& connection) {
    ++m_counters.received[packet.key()];
    const auto& entry = m_entries[m_index[IndexOf(packet.key())]];
    auto handler = entry.handler;
    const auto& row = entry.row;
    if (!handler && (!row.mainName || entry.registration != 0)) return Result::NoHandler;

    m_log.PrintLevel(row.level, "[N] [RECV] [ %s / %s ]", row.mainName, row.subName);
    if (!handler) {
        m_log.Print("%s / %s is not built", row.mainName, row.subName);
        return Result::Handled;
    }
    try {
        (*handler)(PacketReader{packet}, connection);
        return Result::Handled;
    } catch (E_Error error) {
        return error == E_Error::WrongState ? Result::WrongState
               : error == E_Error::BadField ? Result::BadField
                                            : Result::OtherError;
    }
}

std::vector<PacketRow> KtMsgDispatch::NotBuilt() const {
    std::vector<PacketRow> rows;
    for (const auto& entry : m_entries)
        if (entry.row.mainName && entry.registration == 0) rows.push_back(entry.row);
    return rows;
}

void KtMsgDispatch::Fault(const PacketRow& row, const char* text) {
    m_log.PrintLevel(0, "Packet %d / %d %s", row.main, row.sub, text);
    ++m_faults;
}
