#pragma once
// The receive handlers of one feature: attached by a list, taken away when the feature ends.
//
//     CBowNetwork::CBowNetwork(CFenNetMngr& net) : m_packets{net.game(), *this} {
//         m_packets.Attach({
//             {75, 9, &CBowNetwork::RecvCharBangpaJoin},      // a packet that the client's table names
//             {75, {89, 90, 91}, &CBowNetwork::RecvMarkData}, // three; in.sub() tells which it is
//             {181, 6, "P_MINI_GAME", "P_MINI_GAME_BOW_INFO", 1, &CBowNetwork::RecvBowInfo}, // the feature's
//             own
//         });
//     }
//
// A handler is a member function, or any function that takes the owner first. It takes what it needs: a
// PacketReader, or that and the KtNetwork that the packet came from, or nothing.

#include "Network/KtNetwork.h"

#include <initializer_list>
#include <utility>

template <typename Owner>
class CRecvRegistHandler {
public:
    struct Row {
        template <typename F>
        Row(int main, int sub, F handler) : Row{main, {sub}, handler} {}
        template <typename F>
        Row(int main, std::initializer_list<int> subs, F handler) : bind{Binder(handler)} {
            for (int sub : subs) packets.push_back({std::uint8_t(main), std::uint8_t(sub)});
        }
        template <typename F>
        Row(int main, int sub, const char* mainName, const char* subName, int level, F handler)
            : packets{{std::uint8_t(main), std::uint8_t(sub), mainName, subName, level}}, bind{Binder(
                                                                                              handler)} {}

        std::vector<PacketRow> packets;
        std::function<KtMsgDispatch::Handler(Owner&)> bind;
    };

    // Both must outlive this, and the owner stays where it is in memory.
    CRecvRegistHandler(KtNetwork& connection, Owner& owner)
        : m_dispatch{connection.dispatch()}, m_owner{owner} {}
    CRecvRegistHandler(const CRecvRegistHandler&) = delete;
    ~CRecvRegistHandler() {
        for (auto [key, registration] : m_registrations) m_dispatch.Unregister(key, registration);
    }

    void Attach(std::initializer_list<Row> rows) {
        for (const auto& row : rows)
            for (const auto& packet : row.packets)
                m_registrations.emplace_back(packet.key(), m_dispatch.Register(packet, row.bind(m_owner)));
    }

private:
    template <typename F>
    static auto Binder(F f) {
        return [f](Owner& owner) -> KtMsgDispatch::Handler {
            return [f, &owner](PacketReader in, KtNetwork& connection) {
                if constexpr (std::is_invocable_v<F, Owner&, PacketReader, KtNetwork&>)
                    std::invoke(f, owner, in, connection);
                else if constexpr (std::is_invocable_v<F, Owner&, PacketReader>)
                    std::invoke(f, owner, in);
                else
                    std::invoke(f, owner);
            };
        };
    }

    KtMsgDispatch& m_dispatch;
    Owner& m_owner;
    std::vector<std::pair<CPacketKey, int>> m_registrations;
};
