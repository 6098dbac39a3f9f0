#pragma once
// The lottery's results: who has won, and the numbers of each draw.

#include "Interface/Window.h"
#include "Lottery/Lotto.h"
#include "Support/At.h"

class LotteryInfo final : public window {
public:
    static constexpr int Id = WindowId::LotteryInfo;
    enum Mode { Winners = 1, Draws = 2 };

    LotteryInfo(Ui& ui, Lotto& lotto);

private:
    struct View {
        int rows;     // on a page
        int page = 0; // from 0
    };
    View& view() { return At(m_views, m_tab - Winners); }
    const std::vector<Lotto::Row>& rows(int tab) const {
        return tab == Winners ? m_lotto.winners() : m_lotto.draws();
    }
    void OnOpen(int mode) override;
    void Turn(int by);
    void AddSummary();
    void AddRows(int tab, int top, int numbersAt);

    Lotto& m_lotto;
    int m_tab = Winners;
    std::array<View, 2> m_views{{{14}, {16}}};
};
