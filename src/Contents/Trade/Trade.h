#pragma once
// A trade between two players. Both offer items and money, and when both have agreed the server exchanges
// them. The hero's offer is only borrowed from the bag: if the trade ends in any other way, it returns.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Deadline.h"

class Trade {
public:
    static constexpr int MoneyBox = 5;

    // What both players see. Any change cancels both agreements.
    struct Table {
        std::string partner;
        std::uint64_t partnersMoney = 0;
        bool partnerAgrees = false, heroAgrees = false;
        bool moneySent = false;
    };

    explicit Trade(const GameTools& game);
    Trade(const Trade&) = delete;

    const Table& table() const { return m_table; }
    void Agree();
    bool Close(); // true when a trade was open

private:
    friend class ItemTrade; // calls the next two
    void OnOpened();
    void OnClosed();

    std::vector<ItemWay> Ways();
    void Ask(const char_type& who);
    void Withdraw();   // cancels the hero's own invitation
    void OnHeroLeft(); // tells the server, and so the partner
    void OnStep();     // the hero walks away
    void OnExitMenu();
    void Reset();
    void Open(const std::string& partner);
    void Changed();
    void PartnerChanged();
    void LockMoney();

    void RecvWait();
    void RecvReady1(PacketReader in);
    void RecvReady2(PacketReader in);
    void RecvMoveToItem(PacketReader in);
    void RecvMoveFromItem(PacketReader in);
    void RecvMoveMoney(PacketReader in);
    void RecvOk();
    void RecvCancel(PacketReader in);
    void RecvComp();

    void Send(const char* what, const PacketWriter& packet);
    void SendCancel() { Send("CANCEL", {50, 7}); }
    void SendMoveToItem(std::int32_t id, int amount);
    void SendMoveFromItem(const equip_data& item);
    void TakeBack(const ItemTransfer& transfer);
    void SendMoveMoney();

    const GameTools& m_game;
    Invitation m_invitation;
    bool m_isAsked = false, m_waits = false; // an invitation has come; the hero has invited somebody
    // The server considers the trade open. If the window closes meanwhile, the hero has left, and the partner is
    // told. Whatever else ends the trade clears this before it calls Close().
    bool m_runs = false;
    // Until then the server may not know yet that the hero has left the last trade.
    Deadline m_left;
    std::optional<Milliseconds> m_changed; // when the partner has changed something
    Table m_table;
    // Items that were offered or taken back since the hero has agreed. The server may not know about them
    // yet.
    std::map<std::int32_t, int> m_since;

    CRecvRegistHandler<Trade> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Trade> m_places;
};
