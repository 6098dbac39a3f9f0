#pragma once
// Connects a feature's functions to the packets that they handle, for as long as the feature lives.
//
//     CBowNetwork::CBowNetwork(CFenNetMngr& net) : m_packets{net.game(), *this} {
//         m_packets.Attach({
//             {75, 9, &CBowNetwork::RecvCharBangpaJoin},      // a packet with a name in PacketTable
//             {75, {89, 90, 91}, &CBowNetwork::RecvMarkData}, // three packets; in.sub() says which one
//             {181, 6, "P_MINI_GAME", "P_MINI_GAME_BOW_INFO", 1, &CBowNetwork::RecvBowInfo}, // adds a name
//         });
//         m_packets.ReadAlong({{9, 3, &CBowNetwork::Stop}}); // a packet that another feature handles
//     }
//
//     void CBowNetwork::RecvBowInfo(PacketReader in) {
//         int bow = in.u8();
//         if (bow > 2) throw KtMsgDispatch::E_Error::BadField;
//         ...
//
// A handler is a member function, or a function whose first parameter is the owner. Its other parameters are
// a PacketReader, or a PacketReader and the packet's KtNetwork, or none.

#include "Network/KtNetwork.h"

#include <initializer_list>
#include <utility>

template <typename Owner>
class CRecvRegistHandler {
    using Call = std::function<void(Owner&, PacketReader, KtNetwork&)>;
    using Location = std::source_location;

public:
    struct Row {
        template <typename F>
        Row(int main, int sub, F handler, Location here = Location::current())
            : Row{main, {sub}, handler, here} {}

        template <typename F>
        Row(int main, std::initializer_list<int> subs, F handler, Location here = Location::current())
            : call{Adapted(handler)}, where{here} {
            for (int sub : subs) packets.push_back({std::uint8_t(main), std::uint8_t(sub)});
        }

        template <typename F>
        Row(int main, int sub, const char* mainName, const char* subName, int level, F handler,
            Location here = Location::current())
            : Row{main, {sub}, handler, here} {
            packets[0] = {std::uint8_t(main), std::uint8_t(sub), mainName, subName, level};
        }

        std::vector<PacketRow> packets;
        Call call;
        Location where;
    };

    // Both must outlive this object, and the owner must not move in memory.
    CRecvRegistHandler(KtNetwork& connection, Owner& owner)
        : m_dispatch{connection.dispatch()}, m_owner{owner} {}
    CRecvRegistHandler(const CRecvRegistHandler&) = delete;

    void Attach(std::initializer_list<Row> rows) {
        for (const auto& row : rows)
            for (const auto& packet : row.packets)
                m_handlers.push_back(m_dispatch.Register(packet, Bound(row.call), row.where));
    }
    void ReadAlong(std::initializer_list<Row> rows) {
        for (const auto& row : rows)
            for (const auto& packet : row.packets)
                m_handlers.push_back(m_dispatch.ReadAlong(packet.key(), Bound(row.call), row.where));
    }

private:
    auto Bound(Call call) {
        return [call, &owner = m_owner](PacketReader in, KtNetwork& from) { call(owner, in, from); };
    }

    template <typename F>
    static Call Adapted(F f) {
        return [f](Owner& owner, PacketReader in, KtNetwork& from) {
            if constexpr (std::is_invocable_v<F, Owner&, PacketReader, KtNetwork&>)
                std::invoke(f, owner, in, from);
            else if constexpr (std::is_invocable_v<F, Owner&, PacketReader>)
                std::invoke(f, owner, in);
            else
                std::invoke(f, owner);
        };
    }

    KtMsgDispatch& m_dispatch;
    Owner& m_owner;
    std::vector<KtMsgDispatch::Hold> m_handlers;
};
