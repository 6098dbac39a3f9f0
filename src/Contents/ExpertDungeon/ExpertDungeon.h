#pragma once
// The expert dungeon, in which teams fight each other and beasts. The player registers for one of its entries, waits
// until the server calls, and enters. A countdown shows how long it is until the fight begins, and then until it ends.

#include "ExpertDungeon/EntrySign.h"
#include "HunterClub/HunterClub.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/Teams.h"
#include "Support/Awaited.h"

class ExpertDungeon {
public:
    static constexpr int Entries = 6;

    ExpertDungeon(const GameTools& game, const HunterClub& club);

    void Choose(int entry) { m_chosen = entry; }
    std::optional<int> chosen() const { return m_chosen; }
    std::optional<int> registered() const { return m_registered; }
    void Register(); // for the chosen entry
    void Cancel();

private:
    enum class State { Closed, Soon, Runs };
    struct Wish {
        bool registers;
        std::optional<int> entry;
    };

    bool isInside() const;
    EntrySign::Shows Sign() const;
    void Enter();
    bool PointsAtRival();
    void Send(int sub, bool registers);
    void Forget();
    void End(); // the player's registration for another round stays
    void DrawCountdown(const RenderTarget& screen) const;

    void RecvTime(PacketReader in);
    void RecvRegistered(PacketReader in);
    void RecvCancelled(PacketReader in);
    void RecvCall();
    void RecvNotice(PacketReader in);

    const GameTools& m_game;
    const HunterClub& m_club;
    std::optional<int> m_chosen = 0;
    std::optional<int> m_registered;
    bool m_called = false; // the player can enter
    State m_state = State::Closed;
    Deadline m_ends;
    Awaited<Wish> m_wish;
    Awaited<> m_entry{10'000};
    Teams m_teams;
    EntrySign m_sign;

    CRecvRegistHandler<ExpertDungeon> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<ExpertDungeon> m_places;
};
