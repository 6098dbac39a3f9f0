#pragma once
// The shop that takes points. The server tells page by page what there is, which the player looks through, searches
// and sorts. Buying takes two steps: the player orders what is in the cart, and then has five minutes to confirm the
// order. A sign at the edge of the screen reminds the player of it, also when the shop has closed.

#include "CashShop/ShopCart.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

// What window 71 says; the numbers are the game's own.
namespace ShopSays {
enum : int {
    BuyOne = 1,
    BuySeveral,
    InCart,
    TooPoor,
    Information,
    Order,
    ServerGone,
    Ordered = 9,
    NotEnough = 12,
    Bought = 14,
    Cancelled,
    CartFull,
    Last
};
}

class CashShopData {
public:
    struct Line { // of a purchase
        const ShopItem* item;
        int amount = 1;
    };
    struct OrderLine { // as the server has it
        ShopItem item;
        std::uint32_t number;
        int amount;
    };
    struct Bought {
        std::uint64_t price; // of all
        int status, amount;
        std::string who, date, name;
        ShopKey key;
    };

    explicit CashShopData(const GameTools& game);

    const std::string& Word(int number) const;
    const Shelves& shelves() const { return m_shelves; }
    std::uint64_t points() const { return m_points; }
    std::string Notice() const;

    // The pages.
    void ToggleShop(); // the main bar's button
    void Close();
    int page() const { return m_page; }
    bool Waits() const;
    void Update(); // shows the page when what it waited for is there, or won't come
    void Turn(int page);
    void Refresh();
    void Search(const std::string& text);
    void OpenWebPage() const { m_game.openShopPage(); }
    void SortBy(ShopOrder order);
    ShopOrder order() const { return m_order; }
    const Shelves::View& view() const { return m_view; }        // of the page
    const Shelves::View& side() const { return m_side; }        // of the main page
    const Shelves::View& specials() const { return m_special; } // there, too
    const std::vector<Bought>& history() const { return m_history; }

    // The cart: only what is on offer can be seen.
    std::vector<CartLine*> cart();
    void SetCartAmount(CartLine& line, int amount);
    void StepCartAmount(CartLine& line, int by);
    std::uint64_t CartTotal();
    void RemoveFromCart(); // what is ticked

    // The purchase.
    void Inspect(const ShopItem& item); // in full
    const ShopItem* inspected() const { return m_inspected; }
    void PutIntoCart();
    void Choose(const ShopItem* item);
    void ChooseCart();
    const std::vector<Line>& purchase() const { return m_purchase; }
    std::uint64_t PurchaseTotal() const;
    void SetAmount(std::size_t line, int amount);
    void StepAmount(std::size_t line, int by);
    void Buy();

    // The order.
    bool HasOrder() const { return m_orderedAt.has_value(); }
    void UpdateOrder();
    bool IsOrderKnown() const { return (m_known >> ShopList::Order & 1) != 0; } // all of it
    void AskOrder();
    const std::vector<OrderLine>& lines() const { return m_lines; }
    std::uint64_t OrderTotal() const;
    void Confirm();
    void CancelOrder();
    void CancelLine(std::size_t line);

    void Say(int what) const;
    void EndSaying(); // what follows when the player has read it

private:
    bool MayClick(); // not twice within a moment
    void Ask(int category, std::initializer_list<int> lists);
    void AskHistory();
    void Await(int list);
    void Show();
    void FillPage();
    void AddToMainBar(Controls& bar);
    void BeginOrder();
    void EndOrder();
    void Reset();

    void RecvOpen(PacketReader in);
    void RecvPoints(PacketReader in);
    void RecvItem(PacketReader in);
    void RecvNotice(PacketReader in);
    void RecvHistory(PacketReader in);
    void RecvOrder(PacketReader in);
    void RecvOrderLine(PacketReader in);
    void RecvOrdered(PacketReader in);
    void RecvListEnd(PacketReader in);
    void RecvBought(PacketReader in);
    void RecvMessage(PacketReader in) { Succeeded(in); }
    bool Succeeded(PacketReader& in) const;

    const GameTools& m_game;
    std::optional<std::map<int, std::string>> m_words;
    Shelves m_shelves;
    ShopCart m_cart;
    std::uint64_t m_points = 0;
    std::vector<std::string> m_notice;
    std::vector<Bought> m_history;

    int m_page = ShopPage::Closed;
    struct {
        unsigned lists = 0; // a bit for each
        Milliseconds since = 0;
    } m_waits;
    unsigned m_known = 0; // lists that have come
    ShopOrder m_order = ShopOrder::Newest;
    Shelves::View m_view, m_side, m_special, m_results;
    std::optional<Milliseconds> m_clicked, m_refreshed;
    std::optional<Milliseconds> m_enteredAt; // until the player knows that there is a shop

    const ShopItem* m_inspected = nullptr;
    std::vector<Line> m_purchase;
    std::vector<OrderLine> m_lines;
    std::vector<ShopKey> m_confirmed;
    std::optional<Milliseconds> m_orderedAt;

    CRecvRegistHandler<CashShopData> m_packets;
    std::vector<Hook> m_hooks;
};
