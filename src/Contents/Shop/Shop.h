#pragma once
// The window of a shop: an introduction, the list of goods, and the summary of what the player has chosen.
// ShopKinds.h lists the modes.

#include "Interface/Window.h"
#include "Shop/ShopSummary.h"
#include "Shop/Shopping.h"

// A kind of shop that has its own window number.
class ShopDoor final : public window {
public:
    using window::window;
    void Show(int mode) override;
};

class Shop final : public window {
public:
    static constexpr int Id = WindowId::Shop;

    Shop(Ui& ui, const GameTools& game, Shopping& shopping);

    void Select(int line); // also describes what a player offers
    // Call it when a line is sold out at a player's stall, before the next ones move up.
    void OnGone(std::size_t line);

private:
    void AddList();
    void AddIcons();
    void AddNumbers();
    void AddPurse();
    void AddSummaries();
    void AddButtons();
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    // The last visible lines can be empty.
    bool HasLine(int visible) const { return m_scroll.first + visible < m_scroll.count; }
    std::size_t LineAt(int visible) const { return static_cast<std::size_t>(m_scroll.first + visible); }
    const MarketSlot& Goods(int line) const;
    const MarketSlot* selected() const;
    std::string OwnedText() const;
    std::string WeightText() const;
    void Confirm();

    const GameTools& m_game;
    Shopping& m_shopping;
    ScrollModel& m_scroll;
    std::size_t m_selected = 0;
    Hook m_allClicks;

    std::vector<SummaryLine> m_summary;
    ScrollModel m_summaryScroll{.visible = 19};
};
