/*
 * Connects the class window with the server and with the master who offers the change. The
 * master's service opens the window, the window sends the choice through this class, and the
 * server's answer changes the hero and closes the window.
 */
#include "Jobs/Jobs.h"

#include "Jobs/ChangeJobs.h"
#include "Play/NpcServices.h"
#include "World/CharacterChanges.h"
#include "World/Items/WornItems.h"

Jobs::Jobs(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{202, 0, &Jobs::RecvCharChangeClass}});
    m_hooks = {game.ui.windows.Provide<ChangeJobs>(game.world, *this),
               game.services.Provide(NpcService::ChangeJob, [this](const NpcCall&) {
                   auto& windows = m_game.ui.windows;
                   windows.close_all_windows(KeepInformation, ChangeJobs::Id);
                   windows.ShowWindow(ChangeJobs::Classes, ChangeJobs::Id);
               })};
}

void Jobs::SendCharChangeClass(int calling) { m_game.net.game().Send(PacketWriter{202, 0}.u8(calling)); }

void Jobs::SendCharRank(int ranking) { m_game.net.game().Send(PacketWriter{204, 0}.u8(ranking)); }

// The hero takes off the weapon of the old class.
void Jobs::RecvCharChangeClass(PacketReader in) {
    // Read into a variable first: C++ leaves the order of arguments open, so two reads in one call
    // could swap the bytes.
    const int calling = in.u8();
    ChangeCharClass(m_game.world, m_game.world.hero(), calling, in.u8());
    TakeOff(m_game.world, m_game.itemRequests, {ItemContainer::Worn, 4});
    m_game.ui.windows.ShowWindow(0, ChangeJobs::Id);
}
