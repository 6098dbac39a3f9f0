#pragma once
// The common parts of the windows for cards: slots with cards, and tabs for the windows that share the right
// side of the screen.

#include "Cards/CardLook.h"
#include "Cards/Cards.h"
#include "Interface/Window.h"

class CardWindow : public window {
protected:
    CardWindow(Ui& ui, const GameTools& game, Cards& cards, int id, int frame, Position at);

    using Finds = std::function<const Card*(int number)>;
    // Slots with cards. A right click shows the details. A double click uses the card, unless a single click already
    // does something.
    struct SlotGrid {
        Point at; // of the first slot
        RowOptions options = {};
        const ScrollModel* scroll = nullptr;
        ByNumber<void> onClick = {};
        bool large = false; // drawn as panels
    };
    void CardSlots(const SlotGrid& grid, const Finds& find, Cards::Source source);
    // The cards' buttons don't click by themselves.
    ButtonAction Heard(int sound, ButtonAction does);
    void TakeCards(Cards::Source source); // accepts cards that are dropped between the slots
    std::string Word(int index) const { return Text(CardLook::Words, index); }

    bool OnMouse(const MousePress& press) override;

    const GameTools& m_game;
    Cards& m_cards;

private:
    MouseButton m_pressed = MouseButton::Left;
};

inline constexpr int CardPages[] = {WindowId::UxCardInvenUI, WindowId::UxCardIllustUI,
                                    WindowId::UxCardSellUI};

// The windows for the bag, the book and selling.
class CardPageWindow : public CardWindow {
protected:
    CardPageWindow(Ui& ui, const GameTools& game, Cards& cards, int id, int frame);

    // Adds the buttons that sort the bag.
    void AddOrders(int button, int count);
    void OnOpen(int mode) override;

private:
    int m_orders = 0; // number of the first button
};

// Adds tabs to the inventory and to the bag of cards, which lead to each other.
std::vector<Hook> AddCardTabs(const GameTools& game, Cards& cards);
