#pragma once
// The season's board: a page for each group of points, with the way through its grades and their prizes.

#include "Interface/Window.h"
#include "Play/Items/ItemPortraits.h"
#include "PointReward/PointReward.h"
#include "Support/Easing.h"

class CTotalPointReward_UIView final : public window {
public:
    static constexpr int Id = WindowId::CTotalPointReward_UIView;

    CTotalPointReward_UIView(Ui& ui, const World& world, PointReward& board);

private:
    void OnOpen(int mode) override;
    void OnClose() override { m_board.ClosePage(); }
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;

    void AddTabs();
    void AddGauge();
    void AddGrades();
    void AddPrizes();
    bool IsFree() const { return m_board.list() == PointReward::List::None; } // whether its buttons work
    std::string Title() const;
    Size PictureSize(int number) const;
    int MarkAt(int grade) const;   // the x of the gauge's mark for a grade
    int GradeUnderPointer() const; // by the marks; 0: none

    ItemPortraits m_portraits;
    PointReward& m_board;
    ScrollModel m_text{.visible = 4};
    std::uint32_t m_described = 0; // the prize to which the text belongs
    Rect m_gauge;
    CMovingLerpToggle<PointF> m_take; // the button that takes a prize is raised when there is one
};
