#pragma once
// The count box: how many of them? In some modes it asks for a price or a text. What happens with the answer
// is its caller's affair.
//
//     box->Ask(CountBox::Drop, {.most = [&] { return items[spot].amount; }, .onAnswer = Drop});

#include "Interface/Window.h"

// The modes choose the picture and the boxes to type into.
namespace CountBox {
enum Mode { Drop = 1, Trade, Deposit, Withdraw, Craft, Price = 10, Text, Letter = 13, Bag };
}

struct CountAnswer {
    int count = 0;
    std::uint64_t price = 0;
    std::string text = {};
};

struct CountQuestion {
    std::function<int()> most = [] { return 0; }; // may change until he answers
    std::function<void(const CountAnswer&)> onAnswer = [](const CountAnswer&) {};
    std::function<void()> onClose = [] {}; // with an answer or without one
    std::string text = {};                 // at first, and what all of it is worth
    std::uint64_t worth = 0;
};

class ShopFrontWin final : public window {
public:
    static constexpr int Id = WindowId::ShopFrontWin;

    explicit ShopFrontWin(Ui& ui);

    void Ask(int mode, CountQuestion question);

private:
    void count_box_ok();
    void SuggestAll();
    void OnOpen(int mode) override;
    void OnClose() override;

    CountQuestion m_question;
};
