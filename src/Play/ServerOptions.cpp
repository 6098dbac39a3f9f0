/*
 * Mirrors the server's options and passes music and effects on to the sounds. Changes made here
 * are applied first and then sent as a whole set; a set from the server is applied without being
 * sent back.
 */
#include "Play/ServerOptions.h"

#include "Support/At.h"

ServerOptions::ServerOptions(CFenNetMngr& net, GameOption& option, GameOptionSwitches& heard)
    : m_net{net}, m_option{option}, m_heard{heard}, m_packets{net.game(), *this} {
    m_on.fill(true);
    m_packets.Attach({{165, 0, &ServerOptions::RecvChangeOption}});
}

void ServerOptions::Set(ServerOption option, bool on) {
    At(m_on, option) = on;
    Changed();
    SendChangeOption();
}

void ServerOptions::SetStorageLock(bool on) {
    m_storageLock = on;
    SendChangeOption();
}

bool ServerOptions::Refuses(RequestKind what) const {
    if (what == RequestKind::Whispers) return !Has(ServerOption::Whispers);
    if (what == RequestKind::Buddies) return m_option.RejectFriendInvite;
    return At(m_refused, what);
}

void ServerOptions::Refuse(RequestKind what, bool refused) {
    // Without a change nothing is sent. Whispers are stored the other way round, as an option that
    // is on while they are allowed.
    if (Refuses(what) == refused) return;
    if (what == RequestKind::Whispers) return Set(ServerOption::Whispers, !refused);
    if (what == RequestKind::Buddies) m_option.RejectFriendInvite = refused;
    At(m_refused, what) = refused;
}

void ServerOptions::RecvChangeOption(PacketReader in) {
    // The eleven options come first, then the storage lock, the order that SendChangeOption
    // writes. Only 1 counts as on.
    for (bool& on : m_on) on = in.u8() == 1;
    m_storageLock = in.u8() == 1;
    Changed();
}

void ServerOptions::SendChangeOption() {
    PacketWriter packet{165, 0};
    for (const bool on : m_on) packet.u8(on);
    m_net.game().Send(packet.u8(m_storageLock));
}

void ServerOptions::Changed() {
    m_heard.music = Has(ServerOption::Music);
    m_heard.effects = Has(ServerOption::Effects);
}
