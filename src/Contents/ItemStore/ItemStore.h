#pragma once
// A merchant who sells for things other than gold, such as jade or feathers. Some goods can only be bought a
// limited number of times. Tables have the goods and prices. The server knows what the hero can pay with and
// how much may still be bought, and it has the last word.

#include "ItemStore/StoreTables.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class ItemStore {
public:
    static constexpr int InView = 4; // on each page
    struct Line {
        StoreGoods* goods;
        int amount;
        bool taken = true; // false: the player has removed the line from the order
    };
    struct Sum { // as the server calculates it
        std::int64_t first = 0, second = 0;
    };
    using Sums = std::array<Sum, 6>; // for each kind of money on the tab

    explicit ItemStore(const GameTools& game);

    // The shop of the person to whom the hero has talked last.
    bool IsThere();
    void Open();
    void Close() { m_shop = nullptr; }

    const StoreTab& tab(int number) const;
    const StoreTab& tab() const { return tab(m_tab); }
    int current() const { return m_tab; }
    bool Sells(int tab) const;
    void Turn(int tab); // also empties the cart

    bool byMoney = false; // the player searches by payment instead of by name
    void Search(std::string_view text);

    int page() const { return m_page; } // from 0
    int pages() const;
    void TurnPage(int by) { m_page = std::clamp(m_page + by, 0, pages() - 1); }
    const StoreGoods* At(int slot) const; // on the current page; null for an empty slot
    void Choose(int slot, int pieces);
    void Inspect(int slot) { m_inspected = At(slot); }
    const StoreGoods* inspected() const { return m_inspected; }
    std::string Describe(const StoreGoods& goods) const;

    // Turns the chosen goods into an order. When that isn't possible, tells the player why and returns false.
    bool Order();
    const std::vector<Line>& lines() const { return m_lines; }
    void Toggle(std::size_t line);
    const std::optional<Sums>& sums() const { return m_sums; }
    bool CheckOrder() const; // false when it can't be bought; tells the player when nothing is left of it
    void Buy();
    void EndOrder() { m_price.GiveUp(m_game.world.now()); }
    bool IsBuying() const { return m_buying.IsOnItsWay(m_game.world.now()); }

    void AskMoney() const;

private:
    template <typename Wanted>
    void Show(const Wanted& wanted);
    void AskPrice();
    std::vector<Line> Taken() const;
    void SendLines(int sub) const;
    std::string Text(int index) const;
    void Tell(std::vector<std::string> lines) const;
    void Forget();

    void RecvLimits(PacketReader in);
    void RecvPrice(PacketReader in);
    void RecvResult(PacketReader in);
    void RecvMoney(PacketReader in);

    const GameTools& m_game;
    std::optional<StoreTables> m_tables; // read at the hero's first visit to a merchant
    std::uint32_t m_number = 0;
    StoreShop* m_shop = nullptr;
    int m_tab = 0, m_page = 0;
    std::vector<StoreGoods*> m_shown; // on all pages
    const StoreGoods* m_inspected = nullptr;

    std::vector<Line> m_lines;
    Awaited<> m_price; // the price of the order; each change asks again, and only the last answer counts
    std::optional<Sums> m_sums;
    bool m_tooPoor = false;
    struct Purchase {
        const StoreShop* shop;
        std::vector<Line> lines;
    };
    Awaited<Purchase> m_buying{10'000};

    CRecvRegistHandler<ItemStore> m_packets;
    std::vector<Hook> m_hooks;
};
