#pragma once
// The store for coins in the hall of games. They cost gold and one of two currencies, and are sold in
// hundreds.

#include "MiniGames/HallWindow.h"

class UxBuyMCStore final : public HallWindow {
public:
    static constexpr int Id = WindowId::UxBuyMCStore;

    UxBuyMCStore(Ui& ui, MiniGames& hall);

    void Reset(); // nothing is chosen afterwards

private:
    static constexpr std::uint64_t Unit = 100;
    struct Cost {
        std::uint64_t currency, gold;
    };

    void OnOpen(int mode) override;
    void AddTexts();
    EditBox& Box() const;
    std::uint64_t Most() const; // how many hundreds the player can pay for
    std::uint64_t Coins() const { return std::min(Box().number(), Most()) * Unit; }
    Cost CostOf(std::uint64_t coins) const;
    void Choose(std::size_t currency);
    void Step(int hundreds);
    void Write(std::uint64_t hundreds);
    void Buy();

    std::size_t m_currency = 0;
};
