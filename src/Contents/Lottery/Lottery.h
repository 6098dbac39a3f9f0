#pragma once
// The board on which the player chooses the numbers of a ticket, and the question about its price.

#include "Interface/Window.h"
#include "Lottery/Lotto.h"

class Lottery final : public window {
public:
    static constexpr int Id = WindowId::Lottery;

    Lottery(Ui& ui, Lotto& lotto);

private:
    void OnOpen(int) override;
    void OnClose() override;

    Lotto& m_lotto;
    Hook m_held; // only the board works while it is open
};

class LotteryFront final : public window {
public:
    static constexpr int Id = WindowId::LotteryFront;
    enum Mode { Confirm = 1, Incomplete = 2 };

    LotteryFront(Ui& ui, Lotto& lotto);
};
