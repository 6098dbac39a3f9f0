#pragma once
// The list beside the season's board: who has won each grade, or which prizes the player has taken.

#include "Interface/Window.h"
#include "PointReward/PointReward.h"

class CTotalPointReward_UIList final : public window {
public:
    static constexpr int Id = WindowId::CTotalPointReward_UIList;

    CTotalPointReward_UIList(Ui& ui, PointReward& board);

private:
    void OnOpen(int mode) override;
    void OnClose() override { m_board.CloseList(); }
    void DrawContent(const Canvas& canvas) override;
    void AddWinners();
    void AddHistory();

    PointReward& m_board;
    ScrollModel m_rows{.visible = 16};
};
