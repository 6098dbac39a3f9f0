#pragma once
// Two players lay things and money before each other, and once both agree the server exchanges them. What the
// hero has laid down is only borrowed: however else a trade ends, it comes back to him.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Deadline.h"

class Trade {
public:
    static constexpr int MoneyBox = 5;

    // What both see. Whoever changes something on it takes back both words.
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
    bool Close(); // true when it was open

private:
    friend class ItemTrade; // which tells when it opens and closes
    void Begin();
    void End();

    std::vector<ItemWay> Ways();
    void Ask(const char_type& who);
    void AskForMatch(const char_type& who);
    void RefuseMatch();
    void Withdraw(); // what he has asked
    void Quit();
    void WalkAway();
    void Leave();
    void Open(const std::string& partner);
    void Changed();
    void PartnerChanged();
    void LockMoney();

    void RecvWait() { m_waits = true; }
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
    void SendMoveMoney();

    const GameTools& m_game;
    Invitation m_invitation;
    bool m_isAsked = false, m_waits = false; // by somebody; for somebody
    bool m_runs = false;                     // as far as the server knows
    Deadline m_left;                         // by then the server has heard that he left the last one
    std::optional<Milliseconds> m_changed;   // by the partner
    Table m_table;
    // What he has laid down since he gave his word, or taken back: the server may not know of it yet.
    std::map<std::int32_t, int> m_since;

    CRecvRegistHandler<Trade> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Trade> m_places;
};
