#pragma once
// The window of a reward that the server has drawn: three reels say how much of what it is. It closes itself.

#include "Interface/Window.h"
#include "ServerReward/PrizeReels.h"
#include "World/World.h"

class CServerRewardWindow final : public window {
public:
    static constexpr int Id = WindowId::CServerRewardWindow;
    enum class For { Server, Player }; // who gets the reward: everybody, or this player
    struct Draw {
        std::array<int, PrizeReels::Count> symbols{}; // 1 to 9; any other value counts as 1
        Milliseconds turns = 0, stays = 0;            // how long
        bool announced = false;                       // in the end a notice says what it was
    };

    CServerRewardWindow(Ui& ui, World& world);

    void Open(For whom);
    void Turn(const Draw& draw);
    void TurnTo(int reel, int picture); // for the makers

private:
    void Update();
    void Announce() const;
    void DrawContent(const Canvas& canvas) override;

    World& m_world;
    For m_whom{};
    Draw m_draw;
    PrizeReels m_reels;
    std::optional<Milliseconds>
        m_stopped; // when the last reel was still turning; nothing before the first turn
};
