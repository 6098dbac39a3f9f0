#pragma once
// The count box, which asks how many. In some modes it asks for a price or a text. The caller says what
// happens with the answer.
//
//     box->Ask(CountBox::Drop, {.most = [&] { return items[spot].amount; }, .onAnswer = Drop});

#include "Interface/Window.h"

// The mode decides the picture and the boxes for typing.
namespace CountBox {
enum Mode { Drop = 1, Trade, Deposit, Withdraw, Craft, Price = 10, Text, Letter = 13, Bag };
}

struct CountAnswer {
    int count = 0;
    std::uint64_t price = 0;
    std::string text = {};
};

struct CountQuestion {
    std::function<int()> most = [] { return 0; }; // can change while the box is open
    std::function<void(const CountAnswer&)> onAnswer = [](const CountAnswer&) {};
    std::function<void()> onClose = [] {}; // called with or without an answer
    std::string text = {};                 // the text at the start, and the total value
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
