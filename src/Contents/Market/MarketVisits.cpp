// Visits to the stalls of other players.

#include "Graphic/TextCodes.h"
#include "Interface/Dialog.h"
#include "Market/Market.h"
#include "Network/ErrorReports.h"
#include "Shop/Shop.h"
#include "Support/GameText.h"
#include "World/Overheads.h"

// Another player's stall opens with a double click on its sign.
bool Market::PressBoard(const MouseInput& press) {
    // Returning true uses up the press, even if it is only the first of two. The limit is
    // included: after a press at 1000, one at 1500 opens the stall, and one at 1501 counts as a
    // new first press.
    constexpr Milliseconds pause = 500;
    const auto board = m_game.overheads.boardUnderPointer();
    if (board == NoCharacter || m_game.ui.windows.IsPopupActive() || m_game.ui.hit_window_rects(press.at))
        return false;
    const Milliseconds now = m_game.world.now();
    const auto before = std::exchange(m_pressed, Pressed{board, now});
    if (!before || before->board != board || now > before->when + pause) return true;
    // Without this a third quick press would count as another double click.
    m_pressed.reset();
    if (m_state.mode != CPrivateMarket::Closed) return true;
    m_visits.Ask(m_game.world.now());
    m_game.net.game().Send(PacketWriter{23, 30}.u32(board));
    return true;
}

void Market::Buy() {
    constexpr std::uint64_t much = 1'000'000;
    constexpr int reallyBuy = 10;
    const auto price = Total(m_shopping.goods()).price;
    // 999,999 is bought at once, 1,000,000 asks first.
    if (price < much) return SendBuy();
    if (const auto box = m_game.ui.windows.Find<Dialog>(WindowId::TotalShopMoneyAgree))
        box->Ask({.lines = {Money(price), Text(reallyBuy)}, .yes = [this, price] {
                      // Only when the price is still the one that the player has read.
                      if (Total(m_shopping.goods()).price <= price) SendBuy();
                  }});
}

void Market::SendBuy() {
    // Each chosen line is a packet of its own. Emptying the basket afterwards keeps a second press
    // from buying the same again.
    for (const MarketSlot& slot : m_shopping.goods())
        if (slot.unitsChosen > 0)
            m_game.net.game().Send(PacketWriter{23, 35}
                                       .u32(m_state.visited)
                                       .u32(static_cast<std::uint32_t>(slot.item.id))
                                       .u32(static_cast<unsigned>(slot.unitsChosen)));
    m_shopping.EmptyBasket();
}

void Market::SendLeave(std::uint32_t whom) { m_game.net.game().Send(PacketWriter{23, 37}.u32(whom)); }

void Market::Leave() {
    // Clearing the state first makes a second Leave impossible from OnShown. The question about
    // the price closes as well, since a later yes would have no stall to buy from.
    const auto whom = std::exchange(m_state, {}).visited;
    SendLeave(whom);
    m_game.ui.windows.ShowWindow(0, WindowId::TotalShopMoneyAgree);
}

void Market::RecvJoin(PacketReader in) {
    auto& windows = m_game.ui.windows;
    const auto whom = in.u32();
    const bool opens = m_visits.Arrives(m_game.world.now());
    if (in.u8() != 0) return;
    // The server already counts the hero as a visitor here, so it must be told that he leaves. The
    // id comes from the packet because m_state has no visit yet.
    if (!opens || m_state.mode != CPrivateMarket::Closed || windows.IsShown(WindowId::StoragePassword) ||
        windows.IsShown(WindowId::cAttendance_UI))
        return SendLeave(whom);
    MakeRoom();
    // The hero's own stall uses the same list of goods, so old lines must go.
    m_shopping.Clear();
    // OnShown hides another player's stall unless the mode is Visiting, so it is set before the
    // window opens.
    m_state = {.mode = CPrivateMarket::Visiting, .visited = whom};
    if (windows.ShowWindow(OthersStall, Shop::Id))
        m_game.net.game().Send(PacketWriter{23, 32}.u32(whom));
    else
        Leave();
}

// An item of the visited stall. None are left of it when its amount is 0.
void Market::Offer(MarketSlot slot) {
    // The changes are made to a copy, which LayOut then puts in place as a whole.
    auto goods = m_shopping.goods();
    const auto known =
        std::ranges::find(goods, slot.item.id, [](const MarketSlot& old) { return old.item.id; });
    const bool isGone = slot.item.amount == 0;
    // A change of the amount alone leaves the box open, so the player can go on typing.
    if (known != goods.end() && (isGone || known->price != slot.price)) {
        constexpr int numberBox = 10; // what was typed there was meant for the old line or price
        m_game.ui.edits.set_edit_state(numberBox, EditState::Hidden);
    }
    if (known != goods.end() && isGone) {
        // The window gets the index of the line while it is still in the list; after erase the
        // iterator is no longer valid.
        if (const auto shop = m_game.ui.windows.Find<Shop>(Shop::Id))
            shop->OnGone(static_cast<std::size_t>(known - goods.begin()));
        goods.erase(known);
    } else if (known != goods.end()) {
        *known = std::move(slot);
    } else if (!isGone && goods.size() < MostGoods) {
        goods.push_back(std::move(slot));
    }
    m_shopping.LayOut(std::move(goods));
}

void Market::RecvOut() {
    if (m_state.mode != CPrivateMarket::Visiting) return;
    m_state = {}; // the stall was closed by its owner, so no packet is needed
    m_game.ui.windows.ShowWindow(0, WindowId::TotalShopMoneyAgree);
    Hide();
}

// Another player offers an item that only looks like the one that the hero sees.
void Market::RecvSizeCheck(PacketReader in) {
    constexpr int disconnected = 2;
    const auto serial = in.u32();
    const auto id = in.i32();
    // The name is whatever remains of the packet, so it is read last.
    const std::string name = in.rest();
    const auto& goods = m_shopping.goods();
    const auto isLike = [serial](const MarketSlot& slot) { return slot.item.serial == serial; };
    const auto isIt = [&](const MarketSlot& slot) { return isLike(slot) && slot.item.id == id; };
    // Goes on only if a visible item has this serial and none has both serial and id. With serial
    // 7 and id 100 on the stall, a packet with 7 and 100 changes nothing, and one with 7 and 101
    // is reported.
    if (m_state.mode != CPrivateMarket::Visiting || std::ranges::none_of(goods, isLike) ||
        std::ranges::any_of(goods, isIt))
        return;
    SendUserShopLog(m_game.net, name);
    m_game.world.log.Print("[ShopSizeCheck] %s", GameText{name});
    m_game.places.exitMenu.Run(ExitMenuPlace::Menu, disconnected);
}
