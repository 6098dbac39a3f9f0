#pragma once
// Buying from people and selling to them. The server sends the goods. The player fills a basket, which
// is limited to what the hero can pay for, carry and store (see Basket.h). The server has the last
// word.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Shop/Basket.h"
#include "Shop/ShopKinds.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

class Shopping {
public:
    static constexpr std::size_t MostGoods = 260;

    explicit Shopping(const GameTools& game);

    // The amount in a purse. Features answer for the purses that belong to them.
    Answer<std::uint64_t(Purse)> purses;

    // The kind of shop for a mode of the window. Some kinds share a mode: then the current kind
    // stays.
    const ShopKind* KindOf(int mode);
    const ShopKind* kind() const { return m_kind; }
    const NpcCall& keeper() const { return m_game.services.partner; }

    const std::vector<MarketSlot>& goods() const { return m_goods; }
    ScrollModel lines{.visible = 7};       // the scrolled list; the window shows seven lines
    bool sells() const { return m_sells; } // the hero is selling
    bool waits() const;                    // for the server's list of goods

    void AskWhatThereIs();
    void AskWhatCanBeSold();
    void AskForBoxes();

    void EmptyBasket();
    // Sets how many items of a line are chosen, limited to what fits.
    void SetCount(std::size_t line, std::uint64_t units);
    bool sellsOneOfEach() const; // each line can only be chosen once
    void Toggle(std::size_t line);
    void Add(std::size_t line);
    void Remove(std::size_t line); // when nothing is chosen, chooses as many as possible
    // How much the hero has of what pays for this line; null: for most lines.
    std::uint64_t Owned(const MarketSlot* line) const;
    std::uint64_t PointsFor(std::size_t line) const; // the additional price of a black blood ball, in points

    // Replaces the goods, also for the feature Market. Chosen items stay chosen if they are still there at the
    // same price.
    void LayOut(std::vector<MarketSlot> goods);
    // The hero now buys, and the goods are still to come.
    void Clear();
    Event<void()> OnBuyFromPlayer; // the player has confirmed the purchase
    Event<void(int mode)> OnShown; // the window has opened in this mode; 0: it was closed

    // Confirms the basket and returns the mode that the window shows next; 0 closes it.
    int ConfirmBasket(int mode);

private:
    void Open(const NpcCall& call);
    void Begin(bool sells);
    BasketLimits LimitsFor(std::size_t line) const;
    int Limit(const MarketSlot& slot) const;
    bool RefuseOverload(std::size_t line) const;

    void LogNote(PacketReader in);
    bool IsLate(int sub) const;
    void RecvShopItem(PacketReader in);
    void RecvMarketCount();
    void RecvMarketItem(PacketReader in);
    void Add(MarketSlot slot);
    void RecvShopOpen(PacketReader in);
    void RecvShopBlackBloodBallBuyInfo(PacketReader in);
    void RecvShopAnswer(PacketReader in);
    void RecvCharQuestShop();
    void RecvShopSub5();
    int number() const;       // the mode of the shop's window
    int memberMarket() const; // which of the three it is, from 1: the server says so with the window
    int coinType() const;

    void SendShopSub1(std::uint32_t image, int menu);
    void SendTotal(const BasketTotal& total);
    void SendLines();
    void SendBuyBlackBloodBall();
    void SendMarketLines(const GuildMarket& market);
    void Sell();

    const GameTools& m_game;
    const ShopKind* m_kind = nullptr;
    std::vector<MarketSlot> m_goods;
    Listing<MarketSlot, MostGoods> m_list; // the server's list of goods
    bool m_sells = false;
    std::uint64_t m_ballPoints = 0; // points of the fourth kind, which only the server knows
    Awaited<> m_asked;              // the request for the goods

    CRecvRegistHandler<Shopping> m_packets;
    std::vector<Hook> m_hooks;
};
