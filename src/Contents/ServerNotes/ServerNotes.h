#pragma once
// What the server has to say beside the chat: errors, countdowns, boxes with a text.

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
    NamedTimers m_timers; // how long he may stay in the zone, a bomb, a poison: they run unseen
    CRecvRegistHandler<ServerNotes> m_packets;
    PlaceHooks<ServerNotes> m_places;
};
