#pragma once
// Travelling to a buddy: the player uses a scroll and chooses a buddy, who is asked for permission. The
// server then moves the hero there.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Listing.h"

class BuddyVisits {
public:
    static constexpr std::size_t Most = 15;

    explicit BuddyVisits(const GameTools& game);

    const std::vector<std::string>& buddies() const { return m_buddies.rows; }
    void GoTo(const std::string& name);

private:
    friend class BudyWarp; // reports when it closes
    void Leave();

    void Answer(bool yes);
    void SendCancel();
    void CloseRequest(); // sends no answer
    void Tell(int text);
    void Update();
    void Reset();

    void RecvBegin();
    void RecvList(PacketReader in);
    void RecvEnd();
    void RecvRequest(PacketReader in);
    void RecvOutcome(PacketReader in);
    void RecvCheck();
    void RecvLevellimit(PacketReader in);

    const GameTools& m_game;
    Invitation m_visit;
    Listing<std::string, Most> m_buddies;
    bool m_chooses = false;              // the player is choosing a buddy
    std::optional<int> m_requester;      // a player wants to come to the hero: the kind of request
    std::optional<Milliseconds> m_limit; // when the request expires

    CRecvRegistHandler<BuddyVisits> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<BuddyVisits> m_places;
};
