#pragma once
// The way to a friend: a scroll lists the hero's buddies, he chooses one, and that one is asked whether he may
// come. The server carries him there.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class BuddyWarp {
public:
    static constexpr std::size_t Most = 15;

    explicit BuddyWarp(const GameTools& game);

    const std::vector<std::string>& buddies() const { return m_buddies; }
    void GoTo(const std::string& name);

private:
    friend class BudyWarp; // which tells when it closes
    void Leave();

    void Answer(bool yes);
    void SendCancel();
    void CloseRequest(); // without an answer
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
    std::vector<std::string> m_buddies;
    bool m_chooses = false;              // a buddy
    std::optional<int> m_requester;      // who asks for the hero, by his kind
    std::optional<Milliseconds> m_limit; // then nothing comes of it

    CRecvRegistHandler<BuddyWarp> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<BuddyWarp> m_places;
};
