#pragma once
// The hero works at a trade. With a tool in his hand he begins it where things grow, or the server does
// wherever there is water or a field; when the time is over the server says whether he has got anything.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/HeroAttack.h"
#include "Play/HeroSteps.h"
#include "World/Items/LifeTools.h"

class LifeSkills {
public:
    explicit LifeSkills(const GameTools& game);

private:
    struct Work {
        int type;
        Milliseconds since, checkTime;
        std::int32_t tool;
        bool checked = false;
    };

    const LifeTool* tool() const; // in his hand
    bool TakesClick(const AttackWish& wish);
    void LeaveAlone(HeroFrame& frame) const;
    void Update();
    void Rest();
    void Stop();

    void SendLifeReady(int type, std::uint32_t target);
    void SendLifeResult(int type);
    void RecvLifeReady(PacketReader in);
    void RecvLifeEnd(PacketReader in);

    const GameTools& m_game;
    std::optional<Work> m_work;
    Hook m_skills; // are out of reach meanwhile
    CRecvRegistHandler<LifeSkills> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<LifeSkills> m_places;
};
