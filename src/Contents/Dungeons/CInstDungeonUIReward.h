#pragma once
// The window with the reward cards after a dungeon. While it is open the main bar is disabled.

#include "Dungeons/DungeonRun.h"
#include "Interface/Window.h"

class CInstDungeonUIReward final : public window {
public:
    static constexpr int Id = WindowId::CInstDungeonUIReward;

    CInstDungeonUIReward(Ui& ui, World& world, DungeonRun& run);

private:
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void AddButtons();
    void AddTexts();
    void DrawCard(const Canvas& canvas, std::size_t card);
    const ImgRecord& PortraitOf(std::size_t card);

    World& m_world;
    DungeonRun& m_run;
    const RewardCards& m_cards;
    bool m_explains = false; // shows how to draw two cards
    struct Portrait {
        std::uint32_t item = 0;
        ImgRecord picture = {};
    };
    std::array<Portrait, RewardCards::Count> m_portraits;
    Hook m_held; // disables the main bar
};
