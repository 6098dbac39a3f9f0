#pragma once
// The shop's main window, which fills the screen. Its modes are the pages of ShopPage.

#include "CashShop/CashShopData.h"
#include "Interface/Window.h"
#include "Play/Items/ItemPortraits.h"

class CashShop final : public window {
public:
    static constexpr int Id = WindowId::CashShop;

    CashShop(Ui& ui, const World& world, CashShopData& shop);

private:
    // An area with rows of goods side by side, and the pages on which it is shown.
    struct Shelf {
        Point at, step;
        int columns;
        std::vector<int> pages;
    };
    void AddFrame();
    void AddSorting();
    void Search();
    void AddShelf(const Shelf& shelf);
    void AddMainPage();
    void AddCart();
    void AddHistory();
    void AddScroll(const char* name, Point from, Point to, const std::vector<int>& pages);
    void OnOpen(int page) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawWaitSign(const Canvas& canvas) const;
    void DrawOver(const Canvas& canvas) override;

    const ShopItem* ItemAt(int place, int columns) const;
    CartLine* CartAt(int row) const;
    ImgRecord Icon(std::uint32_t serial) const;

    const World& m_world;
    CashShopData& m_shop;
    ItemPortraits m_portraits;
    ScrollModel m_scroll; // counts rows, not goods
    int m_lastPage = 0;
    std::vector<Shelf> m_shelves;
    int m_notice = 564; // position of the moving announcement
    std::vector<Hook> m_held;
};
