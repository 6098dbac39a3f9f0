#pragma once
// The hero buys from people and sells to them. The server lays out the goods; the player fills his basket,
// which never promises more than purse, back and bag can carry (see Basket.h), and the server has the last
// word.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Shop/Basket.h"
#include "Shop/ShopKinds.h"
#include "Support/Awaited.h"

class Shopping {
public:
    static constexpr std::size_t MostGoods = 260;

    explicit Shopping(const GameTools& game);

    // How much is in it. Features answer for those that they know.
    Answer<std::uint64_t(Purse)> purses;

    // The kind of the window's mode. Several people share a list, so the kind stays while the mode is one of
    // its own.
    const ShopKind* KindOf(int mode);
    const ShopKind* kind() const { return m_kind; }
    const NpcCall& keeper() const { return m_game.services.partner; }

    const std::vector<MarketSlot>& goods() const { return m_goods; }
    ScrollModel lines{.visible = 7};       // of them, in the window
    bool sells() const { return m_sells; } // the hero, to him
    bool waits() const;                    // for the goods

    void AskWhatThereIs();
    void AskWhatHeTakes();

    void EmptyBasket();
    // As many of a line as fit.
    void SetCount(std::size_t line, std::uint64_t units);
    bool sellsOneOfEach() const; // which the player only marks
    void Toggle(std::size_t line);
    void Add(std::size_t line);
    void Remove(std::size_t line); // from none on he takes as many as he can
    // What pays for a line, or for most lines.
    std::uint64_t Owned(const MarketSlot* line) const;
    std::uint64_t PointsFor(std::size_t line) const; // that a black blood ball costs besides

    // Players sell to each other in the same window: see Market. What is chosen stays so while it is there at its
    // price.
    void LayOut(std::vector<MarketSlot> goods);
    Event<void()> OnBuyFromPlayer; // the player has confirmed what he has chosen
    Event<void(int mode)> OnShown; // by the window; 0: it has closed

    // What the basket comes to. The window shows the mode that follows; 0 closes it.
    int ConfirmBasket(int mode);

private:
    void Open(const NpcCall& call);
    void Begin(bool sells);
    void Clear();
    BasketLimits LimitsFor(std::size_t line) const;
    bool HasNoRoom(std::size_t line) const;

    void RecvShopNote(PacketReader in);
    void RecvShopItem(PacketReader in);
    void RecvMarketCount();
    void RecvMarketItem(PacketReader in);
    void Take(MarketSlot slot);
    void RecvShopOpen(PacketReader in);
    void RecvShopBlackBloodBallBuyInfo(PacketReader in);
    void RecvShopAnswer(PacketReader in);
    void RecvCharQuestShop();
    void RecvShopSub5();
    int number() const; // of the shop: its window's mode

    void SendShopSub1(std::uint32_t image, int menu);
    void SendTotal(const BasketTotal& total);
    void SendLines();
    void SendBuyBlackBloodBall();
    void SendMarketLines(const GuildMarket& market);
    void Sell();

    const GameTools& m_game;
    const ShopKind* m_kind = nullptr;
    std::vector<MarketSlot> m_goods;
    bool m_sells = false;
    std::uint64_t m_ballPoints = 0; // of the last kind, which only the server counts
    Awaited<> m_asked;              // for the goods

    CRecvRegistHandler<Shopping> m_packets;
    std::vector<Hook> m_hooks;
};
