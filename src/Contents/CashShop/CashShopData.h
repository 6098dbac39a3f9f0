#pragma once
// The shop in which players pay with points. The server sends the goods page by page; the player can search and sort
// them. Buying takes two steps: the player orders something, and then confirms the order.

#include "CashShop/OpenOrder.h"
#include "CashShop/ShopCart.h"

// The questions and messages of CashShopFront. They are the modes of that window, with the game's own numbers.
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
    struct Line { // a line of the purchase that the player is about to order
        const ShopItem* item;
        int amount = 1;
    };
    struct Bought {          // an earlier purchase
        std::uint64_t price; // for the whole amount
        int status, amount;
        std::string who, date, name;
        ShopKey key;
    };

    explicit CashShopData(const GameTools& game);

    // A text from the game's library, which is read when the first one is needed.
    const std::string& Word(int number) const;
    const Shelves& shelves() const { return m_shelves; }
    std::uint64_t points() const { return m_points; }
    std::string Notice() const;

    // The pages.
    void ToggleShop(); // the main bar's button
    void Close();
    int page() const { return m_page; }
    bool Waits() const;
    void Update(); // shows the page when its lists have arrived, or when the server hasn't sent them in time
    void Turn(int page);
    void Refresh();
    void Search(const std::string& text);
    void OpenWebPage() const { m_game.openShopPage(); }
    void SortBy(ShopOrder order);
    ShopOrder order() const { return m_order; }
    const Shelves::View& view() const { return m_view; }        // the goods on the open page
    const Shelves::View& side() const { return m_side; }        // the list beside them on the main page
    const Shelves::View& specials() const { return m_special; } // special offers on the main page
    const std::vector<Bought>& history() const { return m_history.rows; }

    // The cart. Goods that the shop doesn't offer at the moment stay in it, but aren't listed.
    std::vector<CartLine*> cart();
    void SetCartAmount(CartLine& line, int amount);
    void StepCartAmount(CartLine& line, int by);
    std::uint64_t CartTotal();
    void RemoveFromCart(); // removes the ticked lines

    // The purchase.
    void Inspect(const ShopItem& item); // opens the window with all details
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
    OpenOrder openOrder;
    void AskOrder(); // shows it

    void Say(int what) const;
    void EndSaying(); // the player has read the message, so the shop continues

    static constexpr int Main = 7; // command of all packets
    void Send(const PacketWriter& packet, std::string_view logged);
    bool Succeeded(PacketReader& in) const;

private:
    bool IsLimited(const CartLine& line) const;
    bool TakeClick(); // false for a second click within a moment
    void Ask(int category, std::initializer_list<int> lists);
    bool IsKnown(int list) const { return (m_known >> list & 1) != 0; }
    void AskMainPage();
    void AskPoints();
    void AskHistory();
    void Await(int list);
    void Show();
    void FillPage();
    void AddToMainBar(Controls& bar);
    void Reset();

    void RecvOpen(PacketReader in);
    void RecvPoints(PacketReader in);
    void RecvItem(PacketReader in);
    void RecvNotice(PacketReader in);
    void RecvHistory(PacketReader in);
    void RecvListEnd(PacketReader in);
    void RecvBought(PacketReader in);
    void RecvMessage(PacketReader in) { Succeeded(in); }

    const GameTools& m_game;
    mutable std::optional<std::map<int, std::string>> m_words;
    Shelves m_shelves;
    ShopCart m_cart;
    std::uint64_t m_points = 0;
    std::vector<std::string> m_notice;
    Listing<Bought> m_history;

    Awaited<> m_opening;
    int m_page = ShopPage::Closed;
    struct {
        unsigned lists = 0; // a bit for each list that is still to come
        Milliseconds since = 0;
    } m_waits;
    unsigned m_known = 0; // a bit for each list that has arrived completely
    ShopOrder m_order = ShopOrder::Newest;
    Shelves::View m_view, m_side, m_special, m_results;
    std::optional<Milliseconds> m_clicked, m_refreshed;
    // When the player has entered the world: the shop's button then blinks for a while.
    std::optional<Milliseconds> m_enteredAt;

    const ShopItem* m_inspected = nullptr;
    std::vector<Line> m_purchase;

    CRecvRegistHandler<CashShopData> m_packets;
    std::vector<Hook> m_hooks;
};
