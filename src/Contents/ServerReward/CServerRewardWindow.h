#pragma once
// The window for a reward that the server has drawn. Three reels show its kind and amount. It closes by itself.

#include "Interface/Window.h"
#include "ServerReward/PrizeReels.h"
#include "World/World.h"

class CServerRewardWindow final : public window {
public:
    static constexpr int Id = WindowId::CServerRewardWindow;
    enum class For { Server, Player }; // who gets the reward: everybody, or this player
    struct Draw {
        std::array<int, PrizeReels::Count> symbols{}; // 1 to 9; any other value counts as 1
        Milliseconds turns = 0, stays = 0; // how long the reels turn, and how long the result is shown
        bool announced = false;            // a notice names the reward at the end
    };

    CServerRewardWindow(Ui& ui, World& world);

    void Open(For whom);
    void Turn(const Draw& draw);
    void TurnTo(int reel, int picture); // for developers

private:
    void Update();
    void Announce() const;
    void DrawContent(const Canvas& canvas) override;

    World& m_world;
    For m_whom{};
    Draw m_draw;
    PrizeReels m_reels;
    // The last moment at which a reel was turning; nothing before the first turn.
    std::optional<Milliseconds> m_stopped;
};
