#pragma once
// Life skills: the hero works with a tool. Where something grows the player starts the work with a click; at
// water or on a field the server starts it. When the time is over the server says whether it was successful.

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

    const LifeTool* tool() const; // the tool that the hero holds
    bool TakeClick(const AttackWish& wish);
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
    Hook m_skills; // keeps skills from being used meanwhile
    CRecvRegistHandler<LifeSkills> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<LifeSkills> m_places;
};
