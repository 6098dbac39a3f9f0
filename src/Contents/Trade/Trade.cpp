#include "Trade/Trade.h"

#include "Network/ErrorReports.h"
#include "Play/CharacterMenu.h"
#include "Play/Invitations.h"
#include "Play/Items/ShopFrontWin.h"
#include "Play/PlayController.h"
#include "Support/GameText.h"
#include "Trade/ItemTrade.h"
#include "World/Items/ItemData.h"
#include "World/Items/ItemKinds.h"

namespace {

constexpr TextId WantsToTrade{56, 0}, DoYouAccept{57, 0};

using enum ItemContainer;

using namespace Refusal;
constexpr int Words = 260;
constexpr TextId PartnersName{Words, 0}, TooMuchMoney{Words, 10};
constexpr std::uint64_t MostMoney = 9'999'999'999; // the most money that a player can have
constexpr int LongestWay = 13;                     // seconds for a packet to the server and its answer

} // namespace

Trade::Trade(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {50, 0, &Trade::RecvWait},
        {50, 1, &Trade::RecvReady1},
        {50, 2, &Trade::RecvReady2},
        {50, 3, &Trade::RecvMoveToItem},
        {50, 4, &Trade::RecvMoveFromItem},
        {50, 5, &Trade::RecvMoveMoney},
        {50, 6, &Trade::RecvOk},
        {50, {7, 10}, &Trade::RecvCancel},
        {50, 8, &Trade::RecvComp},
    });
    m_places.Attach({
        {ExitMenuPlace::Trade, &Trade::OnExitMenu},
        {ResetPlace::Invitations, &Trade::Close},
        {ResetPlace::Trades, &Trade::Reset},
    });
    m_invitation = game.invitations.Add(
        {.box = WindowId::ItemTradeAgree, .windows = {WindowId::Lottery}, .closes = Closes::Windows});
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::ItemTradeAgree, RequestFrame, {.lower = 11}}),
        game.ui.windows.Provide<ItemTrade>(game, *this),
        game.moves.Add(Ways()),
        game.characterMenu.Add(CharacterMenu::Trade, [this](const char_type& who) { Ask(who); }),
        game.invitations.OnCancelled.Add([this] { Withdraw(); }),
        game.world.OnArrived.Add([this] { Close(); }),
        // The server reports used items of the offer itself.
        game.world.items.OnSpent.Add([this](std::int32_t id) { m_since.erase(id); }),
        game.controller.steps.Add(HeroStep::CancelTrades,
                                  [this](const HeroFrame& frame) {
                                      if (frame.steps) OnStep();
                                  }),
    };
}

std::vector<ItemWay> Trade::Ways() {
    Items& items = m_game.world.items;
    const auto runs = [this] { return m_runs; };
    const auto unless = [](bool right, TextId why) { return right ? std::nullopt : std::optional{why}; };
    const auto fits = [this, &items, unless](const ItemTransfer& t) {
        if (!m_runs) return std::optional{Silently};
        return unless(items.Fits(t.to.container, t.item), t.to.container == TradeOffer ? Taken : NoRoom);
    };
    return {
        {.from = Inventory,
         .to = TradeOffer,
         .open = runs,
         .refuses = fits,
         .countBox = CountBox::Trade,
         .send = [this](const ItemTransfer& t) { SendMoveToItem(t.item.id, t.item.amount); }},
        {.from = Worn, .to = TradeOffer, .closed = WornThing},
        {.from = TradeOffer,
         .to = Inventory,
         .open = runs,
         .refuses = fits,
         .countBox = CountBox::Trade,
         .send = [this](const ItemTransfer& t) { TakeBack(t); }},
        {.from = TradeOffer,
         .to = TradeOffer,
         .move = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); }},
    };
}

void Trade::Send(const char* what, const PacketWriter& packet) {
    m_game.world.log.Print("SEND::P_CHAR_TRADE_%s", what);
    m_game.net.game().Send(packet);
}

void Trade::SendMoveToItem(std::int32_t id, int amount) {
    m_game.world.log.Print("SEND::P_CHAR_TRADE_MOVE_TO_ITEM id %d amount %d", id, amount);
    m_game.net.game().Send(
        PacketWriter{50, 3}.u32(static_cast<std::uint32_t>(id)).u32(static_cast<std::uint32_t>(amount)));
    m_since[id] += amount;
    Changed();
}

void Trade::SendMoveFromItem(const equip_data& item) {
    m_game.world.log.Print("SEND::P_CHAR_TRADE_MOVE_FROM_ITEM id %d", item.id);
    m_game.net.game().Send(PacketWriter{50, 4}.u32(static_cast<std::uint32_t>(item.id)));
    m_since[item.id] -= item.amount;
    Changed();
}

// The server takes back the whole stack, and tells the partner only which kind of thing is gone. What stays of this
// kind is laid down anew, or the partner could see the wrong one.
void Trade::TakeBack(const ItemTransfer& transfer) {
    std::vector<equip_data> stay;
    for (equip_data item : m_game.world.items[TradeOffer]) {
        if (item.empty() || item.serial != transfer.item.serial) continue;
        SendMoveFromItem(item);
        if (item.id == transfer.item.id) item.amount -= transfer.item.amount;
        if (!item.empty()) stay.push_back(item);
    }
    for (const equip_data& item : stay) SendMoveToItem(item.id, item.amount);
}

void Trade::SendMoveMoney() {
    const auto money = m_game.ui.edits[MoneyBox].number();
    m_game.world.log.Print("SEND::P_CHAR_TRADE_MOVE_MONEY use %I64u", money);
    m_game.net.game().Send(PacketWriter{50, 5}.u64(money));
    m_table.moneySent = true;
    Changed();
}

void Trade::Changed() { m_table.partnerAgrees = m_table.heroAgrees = false; }

// The hero's agreement may reach the server after the partner's change, and would then count for an offer that the
// player hasn't seen. Sending the money again cancels the agreement on the server, too.
void Trade::PartnerChanged() {
    m_changed = m_game.world.now();
    if (m_table.heroAgrees) SendMoveMoney();
    Changed();
}

// The hero can't trade and fight with the same player.
void Trade::Ask(const char_type& who) {
    if (m_runs || m_game.invitations.isSelling()) return;
    m_game.places.transients.Run(TransientPlace::Match);
    Send("REQUEST", PacketWriter{50, 9}.u32(who.id()));
}

void Trade::Withdraw() {
    if (std::exchange(m_waits, false)) OnHeroLeft();
}

void Trade::OnHeroLeft() {
    m_left = Deadline::In(LongestWay, m_game.world.now());
    SendCancel();
}

void Trade::Open(const std::string& partner) {
    m_table = {.partner = partner};
    m_runs = true;
    m_waits = false;
    if (m_game.ui.windows.ShowWindow(1, ItemTrade::Id)) return;
    m_runs = false; // the trade can't begin, because something prevents it
    SendCancel();
}

void Trade::OnStep() {
    if (m_game.ui.windows.IsShown(WindowId::ItemTradeAgree)) m_game.invitations.cancel_pending_requests();
    Withdraw();
    Close();
}

void Trade::OnExitMenu() {
    m_game.invitations.cancel_pending_requests();
    Close();
}

bool Trade::Close() { return m_game.ui.windows.ShowWindow(0, ItemTrade::Id); }

void Trade::Reset() {
    Close();
    m_isAsked = m_waits = false;
}

void Trade::OnOpened() {
    auto& windows = m_game.ui.windows;
    m_game.world.BeginTurn();
    m_since.clear();
    m_game.invitations.OnReceived();
    m_game.places.transients.Run(TransientPlace::Storage);
    m_game.places.transients.Run(TransientPlace::CharacterMenu);
    windows.close_window_kind(Panel::Any);
    windows.close_all_windows(0, ItemTrade::Id);
    windows.ShowWindow(1, WindowId::Inventory);
    windows.RaiseWindow(ItemTrade::Id); // Escape then closes this window first
}

void Trade::OnClosed() {
    Items& items = m_game.world.items;
    const auto& asked = m_game.moves.asked();
    if (asked && asked->to.container == TradeOffer) m_game.ui.windows.ShowWindow(0, ShopFrontWin::Id);
    if (std::exchange(m_runs, false)) OnHeroLeft();
    for (const equip_data& item : items[TradeOffer])
        if (!item.empty()) m_since[item.id] -= item.amount;
    items.GiveBackAll(TradeOffer);
    items.Clear(PartnerOffer);
    m_table = {};
}

// The money is sent together with the first agreement, unless the partner has already agreed: a change would
// cancel both agreements. A last change of the partner is never accepted unseen.
void Trade::Agree() {
    constexpr Milliseconds glance = 600;
    const bool unseen = m_changed && m_game.world.now() < *m_changed + glance;
    if (!m_runs || m_table.heroAgrees || unseen) return;
    if (!m_table.moneySent && !m_table.partnerAgrees) SendMoveMoney();
    const auto gold = std::min(m_game.world.own.gold, MostMoney);
    if (m_table.partnersMoney > MostMoney - gold) {
        m_runs = false;
        Send("OVER_CANCEL", {50, 10});
        Close();
        return m_game.world.Tell(TooMuchMoney);
    }
    Send("OK", {50, 6});
    m_table.heroAgrees = true;
    m_since.clear();
    LockMoney();
}

void Trade::LockMoney() { m_game.ui.edits.set_edit_state(MoneyBox, EditState::Disabled); }

// Packets of the server.

// The server has heard of the hero's invitation, and before it that he had left the last trade.
void Trade::RecvWait() {
    m_waits = true;
    m_left = {};
}

void Trade::RecvReady1(PacketReader in) {
    constexpr std::size_t nameLength = 13;
    const TextDeal& texts = m_game.world.texts;
    const std::string name = in.rest(nameLength);
    if (m_runs || m_game.ui.windows.IsShown(WindowId::ItemTradeAgree)) return SendCancel();
    m_isAsked = true;
    m_game.invitations.Receive(m_invitation,
                               {Sprintf(texts.GetGameText(PartnersName), name),
                                texts.GetGameText(WantsToTrade), texts.GetGameText(DoYouAccept)},
                               [this, name](bool yes) {
                                   if (!std::exchange(m_isAsked, false)) return;
                                   if (!yes) return SendCancel();
                                   Send("READY_2", {50, 2});
                                   Open(name);
                               });
}

void Trade::RecvReady2(PacketReader in) {
    constexpr std::size_t nameLength = 13;
    const std::string name = in.rest(nameLength);
    // The hero had left before the partner's yes arrived.
    const bool hasLeft = !m_left.IsOver(m_game.world.now());
    // A trade would end the game, which the hero may have paid for.
    const bool plays = m_game.ui.ask.gameOnScreen() != 0;
    m_waits = false;
    if (m_runs)
        m_table.partner = name;
    else if (hasLeft || plays || m_game.ui.windows.IsShown(WindowId::StoragePassword))
        SendCancel();
    else
        Open(name);
}

// Stackable items join their stack, as they do on the partner's side.
void Trade::RecvMoveToItem(PacketReader in) {
    constexpr int food = 3, goods = 4, accessory = 6; // kinds; only food and goods lie in stacks
    constexpr std::uint32_t single = 0;
    equip_data item;
    item.serial = in.u32();
    item.id = in.i32();
    const int kind = in.u8();
    item.weight = in.u16();
    item.amount = in.i32();
    item.name = in.text(24);
    item.endurance = std::min<std::uint8_t>(in.skip(1).u8(), 4);
    m_game.world.log.Print("RECV::P_CHAR_TRADE_MOVE_TO_ITEM");
    if (item.weight > ItemData::MostWeight) return SendPacketSerial(m_game.net, 50, 3);
    if (!m_runs || item.amount <= 0) return;
    item.category = CategoryOfKind(kind, kind == accessory ? ItemCategory::Accessory : ItemCategory::Goods);
    item.icon_index = m_game.world.data.itemImages.IconOf(item.serial);
    if (kind != food && kind != goods) item.type = single;
    m_game.world.log.Print("TRADE MOVE TO ITEM : %s serial %d id %d type %d weight %d amount %d endu %d",
                           GameText{item.name}, item.serial, item.id, kind, item.weight, item.amount,
                           item.endurance);
    if (m_game.world.items.Add(PartnerOffer, item))
        PartnerChanged();
    else
        Close();
}

void Trade::RecvMoveFromItem(PacketReader in) {
    Items& items = m_game.world.items;
    const auto serial = in.u32();
    m_game.world.log.Print("TRADE MOVE FROM ITEM : %d \r\n", serial);
    // Of several swords of one kind, the good one could be gone. The partner's client shows anew which ones stay.
    while (const auto spot = items.FindSerial(PartnerOffer, serial)) items.Take(*spot);
    PartnerChanged();
}

void Trade::RecvMoveMoney(PacketReader in) {
    const auto money = in.u64();
    m_game.world.log.Print("RECV::P_CHAR_TRADE_MOVE_MONEY : %I64u ", money);
    m_table.partnersMoney = money;
    PartnerChanged();
}

void Trade::RecvOk() {
    if (!m_runs) return;
    m_table.partnerAgrees = true;
    if (!m_table.moneySent) m_game.ui.edits[MoneyBox].SetText("0");
    LockMoney();
}

void Trade::RecvCancel(PacketReader in) {
    constexpr int overCancel = 10;
    // This may be the end of an earlier trade. The server then opens the new one only now, so items that were
    // already offered are returned.
    if (std::exchange(m_runs, false)) m_left = Deadline::In(LongestWay, m_game.world.now());
    m_waits = false;
    if (std::exchange(m_isAsked, false)) m_game.ui.windows.ShowWindow(0, WindowId::ItemTradeAgree);
    if (in.sub() == overCancel) m_game.world.Tell(TooMuchMoney);
    Close();
    m_since.clear();
}

// If the hero has changed something at the last moment, the server has learned of it too late.
void Trade::RecvComp() {
    Items& items = m_game.world.items;
    for (const auto& [id, change] : std::exchange(m_since, {}))
        for (const ItemContainer place : {TradeOffer, Inventory, Waiting}) {
            const auto spot = items.Find(place, id);
            if (!spot || change == 0 || (change > 0) != (place == TradeOffer)) continue;
            const equip_data moved = items.Take(*spot, std::abs(change));
            if (change > 0) items.GiveBack(moved);
            break;
        }
    items.Clear(TradeOffer);
    m_runs = false;
    Close();
}
