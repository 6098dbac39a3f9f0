/*
 * Follows one order from the server's announcement to its confirmation or cancellation.
 * RecvOrdered and RecvOrder start the clock through Begin. AskLines empties the list and requests
 * the lines, RecvOrderLine collects them and EndLines marks them complete; until then Confirm and
 * CancelLine do nothing. End clears the clock and the lines, whichever way the order finishes.
 */
#include "CashShop/OpenOrder.h"

#include "CashShop/CashItemFinalBuyIcon.h"
#include "CashShop/CashShopFront.h"
#include "Support/GameText.h"

OpenOrder::OpenOrder(const GameTools& game, CashShopData& shop)
    : m_game{game}, m_shop{shop}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {CashShopData::Main, 11, &OpenOrder::RecvOrder},
        {CashShopData::Main, 13, &OpenOrder::RecvOrderLine},
        {CashShopData::Main, 15, &OpenOrder::RecvOrdered},
    });
}

void OpenOrder::Begin() {
    m_since = m_game.world.now();
    m_game.ui.windows.ShowWindow(1, CashItemFinalBuyIcon::Id);
}

void OpenOrder::Update() {
    constexpr Milliseconds patience = 5 * 60'000;
    // Cancels 300,000 ms after Begin. End resets m_since, so this happens once per order, and a
    // new announcement starts the time afresh.
    if (m_since && m_game.world.now() >= *m_since + patience) Cancel();
}

void OpenOrder::End() {
    m_since.reset();
    m_answer.Forget();
    m_lines.Clear();
    m_complete = false;
    m_game.ui.windows.ShowWindow(0, CashItemFinalBuyIcon::Id);
}

void OpenOrder::Await() {
    m_lines.Clear();
    m_complete = false;
    m_answer.Ask(m_game.world.now());
}

void OpenOrder::AskLines() {
    Await();
    m_shop.Send({CashShopData::Main, 12}, "SEND::T_FINAL_BUY_POPUP_INFO");
}

bool OpenOrder::EndLines() {
    // Has to be asked before Forget drops the request.
    const bool opens = m_answer.WillOpen(m_game.world.now());
    m_answer.Forget();
    m_lines.End();
    m_complete = true;
    return opens;
}

std::uint64_t OpenOrder::Total() const {
    std::uint64_t total = 0;
    for (const Line& line : lines()) total += line.item.price * static_cast<unsigned>(line.amount);
    return total;
}

void OpenOrder::Confirm() {
    if (!IsComplete()) return;
    if (Total() > m_shop.points()) return m_shop.Say(ShopSays::NotEnough);
    m_shop.Send({CashShopData::Main, 16}, "SEND::T_BUY_OK");
    m_confirmed.clear();
    // The keys are copied before End clears the lines, and wait here for TakeConfirmed.
    for (const Line& line : lines()) m_confirmed.push_back(line.item.key);
    End();
    m_game.ui.windows.ShowWindow(0, CashShopFront::Id);
}

void OpenOrder::Cancel() {
    m_shop.Send({CashShopData::Main, 17}, "SEND::T_BUY_CANCEL");
    End();
    m_shop.Say(ShopSays::Cancelled);
}

// The server then sends the remaining order again.
void OpenOrder::CancelLine(std::size_t line) {
    if (line >= lines().size() || !IsComplete()) return;
    // Without its last line nothing is left to order, so the whole order is cancelled.
    if (lines().size() == 1) return Cancel();
    const auto number = lines()[line].number;
    m_shop.Send(PacketWriter{CashShopData::Main, 20}.u32(number),
                Sprintf("SEND::T_BUY_EACH_CANCEL SeqNum %d", number));
    // Drops the old lines at once, so nothing can be confirmed until the new list is complete.
    Await();
}

// Packets of the server.

void OpenOrder::RecvOrdered(PacketReader in) {
    const bool done = m_shop.Succeeded(in);
    const auto board = in.u32(), serial = in.u32();
    m_game.world.log.Print("RECV::F_TMP_BUY_OK %s ID %d Serial %d ", done ? "SUCCESS" : "FAILED", board,
                           serial);
    if (!done) return;
    m_shop.Say(ShopSays::Ordered);
    Begin();
}

void OpenOrder::RecvOrder(PacketReader in) {
    if (!m_shop.Succeeded(in)) return;
    const int open = in.u8();
    m_game.world.log.Print("RECV::F_FINAL_BUY_POPUP data %d", open);
    if (open != 0) return Begin();
    // The server reports that no order is open, so this ends it without sending a cancellation
    // back.
    End();
    m_shop.Say(ShopSays::Cancelled);
}

void OpenOrder::RecvOrderLine(PacketReader in) {
    if (!m_shop.Succeeded(in)) return;
    Line line{};
    line.number = in.u32();
    const int part = in.u8();
    // An amount of 0 or -3 becomes 1, because Total multiplies by it as an unsigned number.
    line.amount = std::max<int>(1, in.i16());
    line.item.key.board = in.u32();
    line.item.key.serial = in.u32();
    const auto price = in.u64();
    const std::string name = in.rest();
    m_game.world.log.Print("RECV::F_FINAL_BUY_POPUP_INFO Proto %d SubType %d BoardID %d Serial %d Name %s "
                           "Point %I64d Amount %d",
                           line.number, part, line.item.key.board, line.item.key.serial, GameText{name},
                           price, line.amount);
    if (const ShopItem* known = m_shop.shelves().Find(line.item.key)) {
        line.item = *known;
    } else {
        line.item.name = name;
        line.item.kind = part == 2 || part == 3 ? ShopList::Limited : ShopList::OfPart(part);
    }
    // Set after the copy from the shelves, so that the price sent with the order replaces the
    // shelf's price.
    line.item.price = price;
    m_lines.Add(std::move(line));
}
