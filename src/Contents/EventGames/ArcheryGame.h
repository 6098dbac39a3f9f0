#pragma once
// Archery at the fair: one arrow at a turning wheel. The server decides which ring it hits.

#include "EventGames/FairGame.h"
#include "EventGames/WheelShot.h"

class ArcheryGame final : public FairGame {
public:
    static constexpr int Id = WindowId::ArcheryGame;

    ArcheryGame(const GameTools& game);

    const WheelShot& shot() const { return m_shot; }

private:
    using Phase = WheelShot::Phase;
    void Enter();
    void Say(int words);

    void OnOpen(int mode) override;
    bool OnMouse(const MousePress& press) override;
    void Decide(const Result& result) override;
    void Step() override;
    void DrawContent(const Canvas& screen) override;

    WheelShot m_shot;
};
