#pragma once
// Messages of the server outside of the chat: errors, countdowns, and boxes with a text.

#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"
#include "Play/Invitations.h"
#include "Support/NamedTimers.h"

class ServerNotes {
public:
    explicit ServerNotes(const GameTools& game);

private:
    static constexpr TextId CantReturnNow{40, 0}, CantGoThere{42, 0};
    void RecvErrorCodeFlag(PacketReader in);
    void RecvReturnError() { m_game.world.Tell(CantReturnNow, NoticeColour::Purple); }
    void RecvWarpError() { m_game.world.Tell(CantGoThere, NoticeColour::Purple); }
    void RecvNameCharm();
    void RecvTimeCountdown(PacketReader in);
    void RecvMessagePopup(PacketReader in);
    void RecvTimer(PacketReader in);

    const GameTools& m_game;
    NamedTimers m_timers; // invisible timers for the time left in the zone, bombs and poison
    CRecvRegistHandler<ServerNotes> m_packets;
    PlaceHooks<ServerNotes> m_places;
};
