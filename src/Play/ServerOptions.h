#pragma once
// Options that the game server stores, and the kinds of requests that the player refuses. All options are on
// until the server sends them.
//
//     if (options.Has(ServerOption::Room)) ...
//     options.Set(ServerOption::Whispers, false); // also tells the server
//     if (options.Refuses(RequestKind::Groups)) return;

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Support/At.h"
#include "Support/GameOption.h"

#include <array>

enum class ServerOption { Music, Effects, Near = 5, Guild, Room, Whispers, Equipment, Count = 11 };
enum class RequestKind { Whispers, Buddies, Groups, Clubs, Matches, Count };

class ServerOptions {
public:
    ServerOptions(CFenNetMngr& net, GameOption& option, GameOptionSwitches& heard);
    ServerOptions(const ServerOptions&) = delete;

    bool Has(ServerOption option) const { return At(m_on, option); }
    void Set(ServerOption option, bool on);
    bool storageLock() const { return m_storageLock; }
    void SetStorageLock(bool on);

    // Whispers are refused while their option is off. Refusing buddies is stored for later sessions.
    bool Refuses(RequestKind what) const;
    void Refuse(RequestKind what, bool refused);

private:
    void RecvChangeOption(PacketReader in);
    void SendChangeOption();
    void Changed();

    CFenNetMngr& m_net;
    GameOption& m_option;
    GameOptionSwitches& m_heard; // the copy that the sounds use
    std::array<bool, static_cast<std::size_t>(ServerOption::Count)> m_on;
    bool m_storageLock = false;
    std::array<bool, static_cast<std::size_t>(RequestKind::Count)> m_refused{};
    CRecvRegistHandler<ServerOptions> m_packets;
};
