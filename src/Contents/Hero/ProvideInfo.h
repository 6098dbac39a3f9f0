#pragma once
// The small panel at the lower left: the hero's values with their bonuses, trades and titles.

#include "Hero/Titles.h"
#include "Interface/Window.h"

class ProvideInfo final : public window {
public:
    static constexpr int Id = WindowId::ProvideInfo;
    enum Tab { Values = 1, Trades, MoreTrades, TitleList };

    ProvideInfo(Ui& ui, const GameTools& game, Titles& titles);

private:
    void AddValues();
    void AddTrades();
    void AddTitles();

    void OnOpen(int mode) override;

    const World& m_world;
    Titles& m_titles;
    ScrollModel m_rows;
};
