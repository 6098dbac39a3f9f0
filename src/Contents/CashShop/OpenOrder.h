#pragma once
// An order that waits for the player's confirmation, which has to come within five minutes. The server may also
// announce one from the last visit. A sign at the edge of the screen reminds the player, also while the shop is closed.

#include "CashShop/Shelves.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

class CashShopData;

class OpenOrder {
public:
    struct Line { // as the server has confirmed it
        ShopItem item;
        std::uint32_t number;
        int amount;
    };

    OpenOrder(const GameTools& game, CashShopData& shop);

    bool exists() const { return m_since.has_value(); }
    void Update();
    void End();

    void AskLines();
    bool EndLines(); // false when the player no longer waits for them
    bool IsAwaited() const { return m_answer.IsOnItsWay(m_game.world.now()); }
    bool IsComplete() const { return m_complete; } // all lines are there
    const std::vector<Line>& lines() const { return m_lines.rows; }
    std::uint64_t Total() const;

    void Confirm();
    std::vector<ShopKey> TakeConfirmed() { return std::exchange(m_confirmed, {}); }
    void Cancel();
    void CancelLine(std::size_t line);

private:
    void Begin();
    void Await();

    void RecvOrder(PacketReader in);
    void RecvOrderLine(PacketReader in);
    void RecvOrdered(PacketReader in);

    const GameTools& m_game;
    CashShopData& m_shop;
    std::optional<Milliseconds> m_since;
    Awaited<> m_answer{20'000};
    Listing<Line> m_lines;
    bool m_complete = false;
    std::vector<ShopKey> m_confirmed;

    CRecvRegistHandler<OpenOrder> m_packets;
};
