/*
 * The window keeps a scroll position but no rows: it reads them from the DragonBoard, which must
 * outlive it.
 */
#pragma once
// The board's window. It shows eight dungeons at a time.

#include "DragonBoard/DragonBoard.h"
#include "Interface/Window.h"

class CLegendOfDragon final : public window {
public:
    static constexpr int Id = WindowId::CLegendOfDragon;

    CLegendOfDragon(Ui& ui, DragonBoard& board);

private:
    using Row = DragonBoard::Row;

    void OnOpen(int) override { m_list.MoveTo(0); }
    void DrawContent(const Canvas&) override { m_list.SetCount(static_cast<int>(m_board.rows().size())); }
    std::string PriceOf(const Row& row) const;
    std::string AmountOf(const Row& row) const;
    std::string EntryOf(const Row& row) const;

    DragonBoard& m_board;
    // This eight and the number of lines in the constructor must change together.
    ScrollModel m_list{.visible = 8};
};
