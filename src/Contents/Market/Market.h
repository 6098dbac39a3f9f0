#pragma once
// The market between players. A player opens a stall with a sign, and others come to buy. The shop's window
// shows the hero's own stall and those of others. Goods on the stall are only borrowed from the bag: the
// server says what is there, what was sold, and when the rest returns.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Shop/Shopping.h"
#include "Support/Awaited.h"

struct CPrivateMarket {
    enum Mode { Closed = 0, SettingUp = 1, Visiting = 10, Hidden = 20 };

    Mode mode = Closed;
    bool selling = false;      // others can buy, so the stall can't be changed
    bool opening = false;      // the server was asked to let others buy
    std::uint32_t visited = 0; // the player whose stall the hero is visiting
};

class Market {
public:
    static constexpr int MostGoods = 260;

    Market(const GameTools& game, Shopping& shopping);
    Market(const Market&) = delete;

    const CPrivateMarket& state() const { return m_state; }
    ItemContainer stall() const { return m_stall; }

private:
    bool stands() const {
        return m_state.mode == CPrivateMarket::SettingUp || m_state.mode == CPrivateMarket::Hidden;
    }
    void AddRows(Controls& rows);
    std::vector<ItemWay> Ways();

    // The hero's own stall.
    bool OnLine(std::string& line);
    bool OnKey(const KeyEvent& key);
    bool PrepareToOpen();
    bool CanOpenPrivateShopHere();
    bool IsPrivateShopAtCell(Cell cell) const;
    void MakeRoom();
    void Show();
    void Hide();
    bool MayChange() const; // the goods on the hero's stall
    bool IsAsking() const;  // a box asks for a price or the stall's name
    void Refresh();
    void AskToOpen();
    void Open(const std::string& board);
    bool Close();
    void GiveBack();
    void Stock(const MarketSlot& slot);

    // Stalls of other players.
    bool PressBoard(const MouseInput& press);
    void Buy();
    void SendBuy();
    void Offer(MarketSlot slot);
    void Leave();

    void OnShown(int mode); // when the shop's window opens in this mode
    void CloseBoth();
    void Forget();

    void RecvMake();
    void RecvSetName(PacketReader in);
    void RecvOpen(PacketReader in);
    void RecvDelete();
    void RecvJoin(PacketReader in);
    void RecvItem(PacketReader in);
    void RecvOut();
    void RecvSizeCheck(PacketReader in);

    void SendLeave(std::uint32_t whom);
    void SendMove(const equip_data& item, bool back);
    std::string Text(int index) const { return m_game.world.texts.GetGameText(321, index); }

    struct Pressed {
        std::uint32_t board;
        Milliseconds when;
    };

    const GameTools& m_game;
    Shopping& m_shopping;
    const ItemContainer m_stall;
    CPrivateMarket m_state;
    Awaited<> m_making;          // the request for a stall
    Awaited<> m_asks;            // the request to open the stall
    Awaited<> m_visits;          // the request to see another player's stall
    bool m_changed = false;      // goods were added or removed
    Awaited<> m_closing{13'000}; // the request for what is left on the stall, which may be answered late
    std::optional<Pressed> m_pressed;
    Hook m_still; // keeps a click beside the box from being a step, which would end the stall

    CRecvRegistHandler<Market> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Market> m_places;
};
