/*
 * Shows one item of the shop, the one that inspected() returns, with buttons to buy it or put it
 * into the cart. The portrait, name and price ask for the item whenever they are drawn, while the
 * lines of the scrolling list are built once in OnOpen(). The item therefore has to be set before
 * the window opens.
 */
#include "CashShop/CashItemDetailView.h"

#include "CashShop/CashShopFront.h"
#include "CashShop/ShopLook.h"

using namespace ShopLook;

CashItemDetailView::CashItemDetailView(Ui& ui, const World& world, CashShopData& shop)
    : window{ui, {.id = Id, .background = Board(74), .at = {60, 58}}}, m_shop{shop}, m_portraits{world} {
    constexpr auto centre = Align::Centre;
    const ByNumber<bool> isThere = [&shop] { return shop.inspected() != nullptr; };
    // Limited items don't go through the cart, so both cart buttons are hidden for them.
    const ByNumber<bool> fitsCart = [&shop] { return shop.inspected() && !shop.inspected()->limited(); };
    Buttons({{720, {660, 0}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    AddLabelled(*this,
                {721,
                 {42, 233},
                 Wide,
                 [&shop] { shop.Choose(shop.inspected()); },
                 {.enabled = [&shop] { return shop.inspected() && shop.inspected()->IsForSale(); }}},
                BuyWord());
    AddLabelled(*this, {722, {42, 265}, Wide, [&shop] { shop.PutIntoCart(); }, {.when = fitsCart}},
                OwnText("放入购物车"));
    AddLabelled(*this,
                {723,
                 {42, 298},
                 Wide,
                 [this] {
                     m_ui.windows.ShowWindow(0, CashShopFront::Id);
                     Hide();
                     // Turned last, so that the cart stays in view even if opening the front picks
                     // another page.
                     m_shop.Turn(ShopPage::Cart);
                 },
                 {.when = fitsCart}},
                OwnText("去购物车"));
    // The getters here and in the texts use inspected() directly and rely on isThere to keep them
    // from running without an item.
    Pictures(
        {{Board(83), {20, 32}},
         {[this] { return m_portraits.Get(m_shop.inspected()->key.serial); }, {40, 58}, {.when = isThere}}});
    Texts({{[&shop] { return shop.inspected()->name; }, {92, 38}, centre, "", {.when = isThere}},
           {[&shop] { return Points(shop.inspected()->price); }, {92, 172}, centre, "", {.when = isThere}},
           {[&shop] { return shop.inspected()->name; }, {202, 38}, Align::Left, "$C", {.when = isThere}}});
    List({.scroll = m_scroll,
          .at = {202, 70},
          .step = 20,
          .columns = {{[this](int i) { return LineAt(i).label; }, {0, 0}},
                      {[this](int i) { return LineAt(i).text; }, {70, 0}}}});
    Scroll(m_scroll, {{724, 725, 726}, {657, 48}, {657, 331}});
}

void CashItemDetailView::OnOpen(int) {
    m_lines.clear();
    m_scroll.first = 0;
    if (const ShopItem* item = m_shop.inspected()) {
        // The label stands only beside the first line of its text, because exchange() hands it
        // over and leaves it empty. A text of two lines gives the label with the first, then the
        // second alone.
        const auto add = [this](int label, const std::string& text, std::string style = "") {
            std::string title = m_shop.Word(label);
            for (const std::string& line : SplitString(text, "<br>", true))
                m_lines.push_back({std::exchange(title, {}), style + line});
        };
        const auto& [kind, effect, term, description] = m_shop.shelves().Describe(item->key.serial);
        add(PriceLabel, Points(item->price));
        add(KindLabel, kind);
        // A limited item whose left is -1 gets no line for it, while 0 is still shown.
        if (item->limited() && item->left != -1) add(LeftLabel, std::to_string(item->left), "$5");
        if (item->limited()) add(SaleLabel, item->period, "$5");
        add(EffectLabel, effect);
        add(TermLabel, term);
        add(DescriptionLabel, description);
    }
    m_scroll.SetCount(static_cast<int>(m_lines.size()));
}
