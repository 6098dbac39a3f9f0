#pragma once
// The warlords' war between a blue and a red army. The server sends the army of each player, and the score.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/Teams.h"
#include "Support/Deadline.h"

class Warlords {
public:
    enum Army { Blue, Red };

    explicit Warlords(const GameTools& game);

private:
    static constexpr int Field = 412; // number of a zone
    enum State { Fights = 2, Counts };

    bool runs() const { return m_state == Fights && m_game.world.zones.number() == Field; }
    void Forget();
    void DrawFigures(const RenderTarget& screen) const;

    void RecvTeamPoint(PacketReader in);
    void RecvTop5Name(PacketReader in);
    void RecvTime(PacketReader in);

    const GameTools& m_game;
    int m_state = 0;
    std::array<std::uint32_t, 2> m_points{};
    std::array<std::string, 5> m_best;
    Deadline m_ends;
    Teams m_armies;

    CRecvRegistHandler<Warlords> m_packets;
    Hook m_contest;
    PlaceHooks<Warlords> m_places;
};
