#pragma once
// Where somebody explains what he sells, lays it out, and sums up what the player has chosen. The modes are
// those of ShopKinds.h.

#include "Interface/Window.h"
#include "Shop/Shopping.h"

// A shop that is known by a window's number of its own.
class ShopDoor final : public window {
public:
    using window::window;
    void Show(int mode) override;
};

class Shop final : public window {
public:
    static constexpr int Id = WindowId::Shop;

    Shop(Ui& ui, const GameTools& game, Shopping& shopping);

private:
    void AddPages();
    void AddList();
    void AddSummaries();
    void AddButtons();
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    bool IsOver(int visible) const { return m_scroll.first + visible < m_scroll.count; } // a line of the list
    std::size_t LineAt(int visible) const { return static_cast<std::size_t>(m_scroll.first + visible); }
    const MarketSlot* selected() const;
    std::string OwnedText() const;
    std::string WeightText() const;
    void Confirm();
    void SumUp();

    const GameTools& m_game;
    Shopping& m_shopping;
    ScrollModel& m_scroll;
    std::size_t m_selected = 0;
    Hook m_allClicks;

    struct SummaryLine {
        std::string whole, count, price;
    };
    std::vector<SummaryLine> m_summary;
    ScrollModel m_summaryScroll{.visible = 19};
};
