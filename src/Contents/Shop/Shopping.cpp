/*
 * Fetches the goods of a shop from the server and keeps the player's basket. A request goes
 * through Begin, which empties the old list and starts the wait. Item packets then collect in
 * m_list, and LayOut moves them to m_goods, the list that the window shows. The basket has no
 * storage of its own: it is the unitsChosen of the lines in m_goods. Packets can arrive after the
 * player has moved on, so the handlers compare them with the window's mode, m_kind and m_sells
 * before they change anything.
 */
#include "Shop/Shopping.h"

#include "Play/ServerRefusals.h"
#include "Shop/Shop.h"
#include "Support/GameText.h"
#include "World/Items/ItemKinds.h"

Shopping::Shopping(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    // An entry names one sub-number or a group that shares a handler. Sub 30 is accepted and
    // dropped. Subs 40, 44 and 48 aren't in LogNote's group, because RecvShopAnswer handles them
    // and calls LogNote itself.
    m_packets.Attach({
        {140, {1, 6, 31, 35, 36, 39, 43, 47}, &Shopping::LogNote},
        {140, 30, [](Shopping&) {}},
        {140, {2, 22, 57}, &Shopping::RecvShopItem},
        {140, {3, 23}, &Shopping::RecvShopOpen},
        {140, 5, &Shopping::RecvShopSub5},
        {140, 49, &Shopping::RecvShopBlackBloodBallBuyInfo},
        {140, {40, 44, 48}, &Shopping::RecvShopAnswer},
        {85, 251, &Shopping::RecvCharQuestShop},
        {76, {106, 111}, &Shopping::RecvMarketCount},
        {76, {105, 110}, &Shopping::RecvMarketItem},
    });
    // The inner function copies id, since the parameter is gone once door has returned.
    const auto door = [&game](int id) {
        return game.ui.windows.Provide(
            id, [&game, id] { return std::make_shared<ShopDoor>(game.ui, WindowData{.id = id}); });
    };
    // Several of these callbacks use this object. m_hooks is declared last in the class and is
    // therefore destroyed first, while the members that the callbacks need still exist.
    m_hooks = {
        game.ui.windows.Provide<Shop>(game, *this),
        door(WindowId::GuildMarketInfomationUI),
        door(WindowId::GuildMarketItemListUI),
        door(WindowId::GuildLicenseMarketInfomationUI),
        door(WindowId::GuildLicenseMarketItemListUI),
        game.services.Provide(NpcService::Shop, [this](const NpcCall& call) { Open(call); }),
        game.services.Provide(NpcService::ServerShop,
                              [this](const NpcCall& call) { SendShopSub1(call.picture, call.choice); }),
        game.places.reset.Add(ResetPlace::Dialogue, [this] { Clear(); }),
        game.places.exitMenu.Add(ExitMenuPlace::Shop,
                                 [&game](int) { return game.ui.windows.ShowWindow(0, Shop::Id); }),
    };
}

void Shopping::Open(const NpcCall& call) { m_game.ui.windows.ShowWindow(call.argument, Shop::Id); }

// Looks up a kind only if the current one has no page, list or summary with this mode. A fresh
// lookup for a shared mode could return another kind than the one the player entered. The result
// replaces m_kind, even when it is null.
const ShopKind* Shopping::KindOf(int mode) {
    const auto has = [mode](const ShopKind* kind) {
        return kind && (kind->page == mode || kind->list == mode || kind->summary == mode);
    };
    if (!has(m_kind)) m_kind = FindShopKind(mode);
    return m_kind;
}

bool Shopping::waits() const { return m_asked.IsOnItsWay(m_game.world.now()); }

// Leaves m_kind, the wait and m_ballPoints alone. Callers rely on that: AskForBoxes sets the kind
// before it gets here.
void Shopping::Clear() {
    m_sells = false;
    m_list.Clear();
    m_goods.clear();
    lines.SetCount(0);
}

// A line counts as the same if id, serial and price agree. Its chosen units are carried over, cut
// to what is on offer now: with 5 chosen and 3 left in a player's stall, 3 stay. After Clear there
// are no old lines, so the basket starts empty.
void Shopping::LayOut(std::vector<MarketSlot> goods) {
    for (MarketSlot& slot : goods) {
        const auto before = std::ranges::find_if(m_goods, [&slot](const MarketSlot& old) {
            return old.item.id == slot.item.id && old.item.serial == slot.item.serial &&
                   old.price == slot.price;
        });
        if (before != m_goods.end()) slot.unitsChosen = std::min(before->unitsChosen, Limit(slot));
    }
    // The old goods may go only now, as the loop above still reads the basket from them.
    m_goods = std::move(goods);
    lines.SetCount(static_cast<int>(m_goods.size()));
}

void Shopping::Begin(bool sells) {
    Clear();
    // Must follow Clear, which sets m_sells to false.
    m_sells = sells;
    m_asked.Ask(m_game.world.now());
}

// Depends on m_kind. A guild's market has its own request packet; other kinds use sub 1. Without a
// kind, the request goes out with image 0.
void Shopping::AskWhatThereIs() {
    Begin(false);
    if (const auto* market = FindGuildMarket(m_kind)) {
        m_game.world.log.Write(market->log);
        m_game.net.game().Send({76, market->ask});
        return;
    }
    const auto paysWith = [this](Purse purse) { return m_kind && m_kind->purse == purse; };
    // For the member markets the image field carries the number of the market, from 1.
    const auto market = paysWith(Purse::Premium) ? static_cast<std::uint32_t>(memberMarket()) : 0;
    // Where tokens pay, the server sends the goods without a request.
    if (!paysWith(Purse::Item)) SendShopSub1(market, 0);
}

void Shopping::AskWhatCanBeSold() {
    Begin(true);
    m_game.world.log.Print("SEND::P_SHOP_SUB_21 아이템 ID %d", keeper().npc);
    m_game.net.game().Send(PacketWriter{140, 21}.u16(keeper().npc));
}

void Shopping::AskForBoxes() {
    constexpr int menu = 9;
    m_kind = FindShopKind(BoxShop);
    Begin(false);
    SendShopSub1(0, menu);
}

// Doesn't touch the list or the wait. AskWhatThereIs and AskForBoxes call Begin first, whereas the
// ServerShop service sends the request directly.
void Shopping::SendShopSub1(std::uint32_t image, int menu) {
    m_game.world.log.Print("SEND::P_SHOP_SUB_1 NPC ID : %d npc image : %d 메뉴 번호 : %d", keeper().npc,
                           image, menu);
    m_game.net.game().Send(PacketWriter{140, 1}.u16(keeper().npc).u8(image).u8(static_cast<unsigned>(menu)));
}

// The window's message is forced into the range from 1 to MemberMarkets, so a message of 0 counts
// as market 1.
int Shopping::memberMarket() const {
    const auto message = static_cast<int>(m_game.ui.windows.GetWindow(Shop::Id)->message);
    return std::clamp(message, 1, MemberMarkets);
}
// Needs a kind; the callers have checked m_kind. Member markets have consecutive coins: market 1
// uses FirstMarketCoin, market 2 the one after it.
int Shopping::coinType() const {
    return m_kind->purse == Purse::Premium ? FirstMarketCoin + memberMarket() - 1 : m_kind->coin;
}

int Shopping::number() const { return m_game.ui.windows.GetWindow(Shop::Id)->mode(); }

// The server says whether the hero can pay. The player needn't be told, as the basket never costs more than that.
void Shopping::LogNote(PacketReader in) {
    // Each text takes the window's mode as its one number. Subs without an entry, such as 1, 6 and
    // 31, get the general line below.
    constexpr std::pair<int, const char*> notes[] = {{35, "RECV::P_SHOP_SUB_35 : %d 교환권이 모자름"},
                                                     {36, "RECV::P_SHOP_SUB_36 : %d 교환권이 충분함"},
                                                     {39, "RECV::P_SHOP_SUB_39 : %d 무림공적이 모자름"},
                                                     {40, "RECV::P_SHOP_SUB_40 : %d 무림공적이 충분함"},
                                                     {43, "RECV::P_SHOP_SUB_43 : %d 투혼이 모자름"},
                                                     {44, "RECV::P_SHOP_SUB_44 : %d 투혼이 충분함"},
                                                     {47, "RECV::P_SHOP_SUB_47: %d 훈장이 모자름"},
                                                     {48, "RECV::P_SHOP_SUB_48: %d 훈장이 충분함"}};
    const auto* note = std::ranges::find(notes, in.sub(), &std::pair<int, const char*>::first);
    if (note == std::end(notes))
        m_game.world.log.Print("RECV::P_SHOP_SUB_%d : %d", in.sub(), number());
    else
        m_game.world.log.Print(note->second, number());
}

// True for a list that the player has left meanwhile: for the other direction, or for a stall, a guild's market or the
// shop for balls, which get their goods in other packets.
bool Shopping::IsLate(int sub) const {
    const ShopKind* shown = FindShopKind(number());
    // Subs 22 and 23 belong to selling, the others to buying. While the hero buys, sub 22 is late;
    // while the hero sells, sub 2 is. The kind comes from the window's present mode and not from
    // m_kind, which may still be that of an earlier page.
    return m_sells != (sub == 22 || sub == 23) || (shown && shown->page == 0) || FindGuildMarket(shown);
}

void Shopping::RecvShopItem(PacketReader in) {
    constexpr int sale = 2, exchange = 57;
    if (IsLate(in.sub())) return;
    XLog& log = m_game.world.log;
    if (in.sub() == sale) {
        // Reads ahead on a copy, for the log only. ReadShopSub2 needs the packet from its start.
        PacketReader kind = in;
        const int type = kind.skip(4).u8(), subtype = kind.u8();
        log.Print("RECV::P_SHOP_SUB_2: %d, %d (type : %d, sub : %d)", number(), m_list.arriving.size(), type,
                  subtype);
        Add(ReadShopSub2(in));
    } else if (in.sub() == exchange) {
        log.Print("Recv:P_SHOP_EXCHANGE_ITEM_LIST : 상점 번호 : %d, 아이템 리스트 갯수 %d", number(),
                  m_list.arriving.size());
        // The slot is read before the log line, which prints its name and price, and is moved into
        // the list only after that.
        MarketSlot slot = ReadShopExchangeItem(in);
        log.Print("name : %s, price %lld exitemName %s", GameText{slot.item.name}, slot.price,
                  GameText{slot.currencyName});
        Add(std::move(slot));
    } else {
        log.Print("RECV::P_SHOP_SUB_22 : %d, %d", number(), m_list.arriving.size());
        Add(ReadShopSub22(in));
    }
}

void Shopping::Add(MarketSlot slot) {
    // The icon comes from the client's own data, looked up by serial, and has to be set before the
    // slot is moved away.
    slot.item.icon_index = m_game.world.data.itemImages.IconOf(slot.item.serial);
    m_list.Add(std::move(slot));
}

// The list opens before its goods have arrived, unless the player has already gone on.
void Shopping::RecvMarketCount() {
    if (!FindGuildMarket(m_kind)) return;
    // Clear also ends selling, without which RecvMarketItem would ignore the goods that follow.
    Clear();
    m_asked.Forget();
    if (number() == m_kind->page) m_game.ui.windows.ShowWindow(m_kind->list, Shop::Id);
}

void Shopping::RecvMarketItem(PacketReader in) {
    if (!FindGuildMarket(m_kind) || m_sells) return;
    Add(ReadGuildMarketItem(in));
    // Lays out the goods after every item instead of waiting for an end. The argument is a copy,
    // so m_list goes on collecting, and LayOut keeps what the player has chosen in between.
    LayOut(m_list.arriving);
}

void Shopping::RecvShopOpen(PacketReader in) {
    if (IsLate(in.sub())) return;
    const int page = number();
    // In mode 0 KindOf isn't called, so the current kind survives.
    const ShopKind* known = page == 0 ? nullptr : KindOf(page);
    // The window changes only from the kind's first page to its list. If the player already sees
    // the list, mode is -1 and the goods are just replaced.
    const int mode = known && known->page == page ? known->list : -1;
    m_game.world.log.Print("RECV::P_SHOP_SUB_%d : %d %d", in.sub(), page, mode);
    m_asked.Forget();
    LayOut(m_list.End());
    if (mode > 0) m_game.ui.windows.ShowWindow(mode, Shop::Id);
}

// The hero can pay, so the summary is shown.
void Shopping::RecvShopAnswer(PacketReader in) {
    // An answer counts only if the window still shows the list from which the total was sent, and
    // only for the same coin: its sub is that of the total plus 3. So 40 answers 37, and 44
    // answers 41.
    if (!m_kind || m_kind->confirm != Confirm::Asks || number() != m_kind->list ||
        CoinOf(coinType()).total + 3 != in.sub())
        return;
    m_game.ui.windows.ShowWindow(m_kind->summary, Shop::Id);
    LogNote(in);
}

void Shopping::RecvShopBlackBloodBallBuyInfo(PacketReader in) {
    constexpr int names = 430, balls = 4, goods = 3;
    if (!CashShopResultCheck(m_game.ui, in.i8())) return;
    m_game.world.log.Write("RECV::F_BLACK_BLOOD_BALL_BUY_INFO: ");
    // The window must be closed and the player's choice still awaited; otherwise the current goods
    // stay untouched.
    if (number() != 0 || !m_game.world.choice.Arrives()) return;
    Clear();
    // One weight is sent for all four balls, ahead of their prices.
    const auto weight = in.u16();
    for (int ball = 0; ball < balls; ++ball) {
        MarketSlot slot;
        slot.item.category = goods;
        slot.item.weight = weight;
        slot.item.name = m_game.world.texts.GetGameText(names, ball);
        slot.pointPrice = in.skip(1).u32();
        slot.price = in.u64();
        Add(std::move(slot));
    }
    LayOut(m_list.End());
    // The order of the two names is the order in the packet: spent comes first.
    const std::uint64_t spent = in.u32(), earned = in.u32();
    // Stops at zero instead of wrapping around: 5 earned and 8 spent give 0.
    m_ballPoints = earned - std::min(earned, spent);
    m_game.ui.windows.ShowWindow(BallShop, Shop::Id);
}

void Shopping::RecvShopSub5() { m_game.exit.PostQuitRequest(12058, "KtMsgProcGame::ShopSub5"); }

void Shopping::RecvCharQuestShop() {
    if (!m_game.world.choice.Arrives()) return;
    m_game.ui.windows.ShowWindow(0, WindowId::Fabrication);
    m_game.ui.windows.ShowWindow(2, Shop::Id);
}

// Without a kind, gold pays. Negative merit counts as 0, since the conversion to unsigned would
// make it a huge amount. With OwnItem the line names its own currency; a null line, or one with
// currency 0, is paid in points.
std::uint64_t Shopping::Owned(const MarketSlot* line) const {
    const auto& own = m_game.world.own;
    const auto count = [this](std::uint32_t serial) {
        return static_cast<std::uint64_t>(m_game.world.items.CountSerial(ItemContainer::Inventory, serial));
    };
    switch (m_kind ? m_kind->purse : Purse::Gold) {
    case Purse::Gold:
    case Purse::GoldAndPoints:
        return own.gold;
    case Purse::Points:
        return own.points;
    case Purse::Merit:
        return static_cast<std::uint64_t>(std::max(own.merit, 0));
    case Purse::FightingSpirit:
        return own.fighting_spirit;
    case Purse::Medals:
        return own.medal_points;
    case Purse::Item:
        return count(m_kind->item);
    case Purse::OwnItem:
        return line && line->currencyId != 0 ? count(line->currencyId) : own.points;
    default:
        break;
    }
    // m_kind can't be null here, because a missing kind was treated as Gold above.
    return purses(m_kind->purse);
}

// The position of the line selects the kind of points, so the balls must stay in the order in
// which the server sent them. Lines from 4 on get 0.
std::uint64_t Shopping::PointsFor(std::size_t line) const {
    const auto& own = m_game.world.own;
    const std::uint64_t points[] = {own.ki_strike, own.fighting_spirit,
                                    static_cast<std::uint64_t>(std::max(own.merit, 0)), m_ballPoints};
    return line < std::size(points) ? points[line] : 0;
}

// The line must exist; SetCount, Add and Remove check that first. The weight is calculated in 64
// bits and may be negative: a hero who can carry 100 and carries 120 gets -20, which
// RefuseOverload recognises as overburdened.
BasketLimits Shopping::LimitsFor(std::size_t line) const {
    constexpr int eachInItsSlot = 24, mostBalls = 99;
    const World& world = m_game.world;
    return {.money = Owned(&m_goods[line]),
            .weight = std::int64_t{world.own.own_max_weight} - world.own.own_weight,
            .freeSlots = world.items.CountFree(ItemContainer::Inventory),
            .slotForEach = m_kind && m_kind->list == eachInItsSlot,
            .ownCurrencies = m_kind && m_kind->purse == Purse::OwnItem,
            .joins =
                [&world](const equip_data& item) {
                    return world.items.FindSerial(ItemContainer::Inventory, item.serial).has_value();
                },
            .points = PointsFor(line),
            .mostUnits = m_kind && m_kind->list == BallShop ? mostBalls : MostUnits};
}

void Shopping::EmptyBasket() {
    for (MarketSlot& slot : m_goods) slot.unitsChosen = 0;
}

bool Shopping::sellsOneOfEach() const {
    const auto* market = FindGuildMarket(m_kind);
    return market && market->oneOfEach;
}

// A shop never runs out of its goods, but players do.
int Shopping::Limit(const MarketSlot& slot) const {
    return m_sells || IsOfPlayer(m_kind) ? slot.item.amount : MostUnits;
}

// Switches between 0 and 1 without asking for limits. It suits lists with one of each; a count of
// 2 would become 3.
void Shopping::Toggle(std::size_t line) {
    if (line < m_goods.size()) m_goods[line].unitsChosen ^= 1;
}

void Shopping::SetCount(std::size_t line, std::uint64_t units) {
    if (line >= m_goods.size()) return;
    MarketSlot& slot = m_goods[line];
    // The screen with the boxes couldn't explain a limit, so there only the server has one.
    const bool isLimited = !m_sells && !(m_kind && m_kind->list == BoxShop);
    // The amount on offer applies in any case, the basket's limits only where isLimited holds. If
    // 10 are wanted, 5 are offered and 3 fit, 3 are chosen.
    const int most =
        std::min(Limit(slot), isLimited ? CountThatFits(m_goods, line, LimitsFor(line)) : MostUnits);
    // Compares in 64 bits before the cast, so that a huge number typed by the player becomes the
    // limit and isn't cut to some other value.
    slot.unitsChosen = static_cast<int>(std::min(units, static_cast<std::uint64_t>(most)));
}

// Tells the player when there isn't room for even one item.
bool Shopping::RefuseOverload(std::size_t line) const {
    constexpr TextId overburdened{396, 0}, noRoom{396, 1};
    if (m_sells) return false;
    const BasketLimits limits = LimitsFor(line);
    if (limits.weight >= 0 && HasRoomFor(m_goods, line, limits)) return false;
    m_game.world.Tell(limits.weight < 0 ? overburdened : noRoom);
    return true;
}

void Shopping::Add(std::size_t line) {
    if (line >= m_goods.size()) return;
    // At the limit SetCount leaves the number as it is. Only a line that is still at 0 gives a
    // reason to tell the player why.
    SetCount(line, static_cast<std::uint64_t>(m_goods[line].unitsChosen) + 1);
    if (m_goods[line].unitsChosen == 0) RefuseOverload(line);
}

void Shopping::Remove(std::size_t line) {
    if (line >= m_goods.size()) return;
    if (m_goods[line].unitsChosen > 0) {
        --m_goods[line].unitsChosen;
        return;
    }
    constexpr int oneByOne[] = {24, 30, 36}; // lists in which a click never chooses everything
    // Comes before the look at the list, so the player hears about missing room even where a click
    // doesn't fill the line.
    if (RefuseOverload(line)) return;
    const int list = m_kind ? m_kind->list : 0;
    // MostUnits is just an upper bound, which SetCount lowers to what is possible.
    if (m_sells || std::ranges::count(oneByOne, list) == 0) SetCount(line, MostUnits);
}
