#pragma once
// What the windows of cards share: how cards lie in them, and the tabs of those that share the right side of the
// screen.

#include "Cards/CardLook.h"
#include "Cards/Cards.h"
#include "Interface/Window.h"

class CardWindow : public window {
protected:
    CardWindow(Ui& ui, const GameTools& game, Cards& cards, int id, int frame, Position at);

    using Finds = std::function<const Card*(int number)>;
    // A right click shows the card, a double click uses it.
    struct Places {
        Point at; // the first
        RowOptions options = {};
        const ScrollModel* scroll = nullptr;
        ByNumber<void> onClick = {};
        bool large = false; // each is a panel
    };
    void CardSlots(const Places& places, const Finds& find, Cards::Source source);
    void TakeCards(Cards::Source source); // anywhere between its buttons and slots
    std::string Word(int index) const { return Text(CardLook::Words, index); }

    bool OnMouse(const MousePress& press) override;

    const GameTools& m_game;
    Cards& m_cards;

private:
    MouseButton m_pressed = MouseButton::Left;
};

inline constexpr int CardPages[] = {WindowId::UxCardInvenUI, WindowId::UxCardIllustUI,
                                    WindowId::UxCardSellUI};

// The bag, the book and the sale.
class CardPageWindow : public CardWindow {
protected:
    CardPageWindow(Ui& ui, const GameTools& game, Cards& cards, int id, int frame);

    // How the bag is sorted.
    void AddOrders(int button, int count);
    void OnOpen(int mode) override;

private:
    int m_orders = 0; // the button
};

// Beside the bag of things and that of cards: each leads to the other one.
std::vector<Hook> AddCardTabs(const GameTools& game, Cards& cards);
