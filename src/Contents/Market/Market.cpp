/*
 * Takes the hero's own stall from the chat command to its closing, and connects both sides of the
 * market to packets, windows and items. The mode in m_state decides what is allowed, and most
 * steps are a request followed by a packet. RecvMake shows the stall, RecvItem puts goods on it
 * through Stock, and RecvSetName asks for the sign that Open sends. RecvOpen then starts the sale.
 * Closing returns the goods at once, unless others may have bought some; then they stay until the
 * server has said what is left.
 */
#include "Market/Market.h"

#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/Items/ShopFrontWin.h"
#include "Play/PlayController.h"
#include "Play/QuestSteps.h"
#include "Shop/Shop.h"

namespace {

using Refusal::NoRoom, Refusal::Silently;
constexpr TextId WornThing{321, 2}, StallIsFull{321, 3}, BadWords{321, 9}, NotHere{321, 14}, Taken{321, 15};
// Texts of the same group. The first two are the commands that the server knows; players can also type the others.
enum Word { On = 0, Off = 1, UsualSign = 7, LeaveFirst, TypedOn = 11, TypedOff, TypedDelete };
constexpr TextId Unsaid{326, 0}; // three lines that the hero doesn't say while he is busy

} // namespace

// The packet handlers and hooks are declared last in the class, so they are destroyed before the
// state that they use.
Market::Market(const GameTools& game, Shopping& shopping)
    : m_game{game}, m_shopping{shopping}, m_stall{game.world.items.Lend(MostGoods)},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {23, 1, &Market::RecvMake},
        {23, 5, &Market::RecvSetName},
        {23, 7, &Market::RecvOpen},
        {23, 9, &Market::RecvDelete},
        {23, 31, &Market::RecvJoin},
        {23, 33, &Market::RecvItem},
        {23, 38, &Market::RecvOut},
        {23, 39, &Market::RecvSizeCheck},
        {23, {3, 34, 36}, [](Market&) {}}, // packets that the list of goods already covers
    });
    m_places.Attach({
        {KeyPlace::PrivateShop, &Market::OnKey},
        {LeftPressPlace::PrivateShop, &Market::PressBoard},
        {MovePlace::Items, &Market::Refresh},
        {ResetPlace::Invitations, &Market::CloseBoth},
        {ResetPlace::Trades, &Market::Forget},
    });
    // A change of items only sets a flag, and Refresh does the work later, so several changes in
    // between cost one layout. Arriving somewhere or dying closes a stall properly, while
    // OnIntroduced only forgets it.
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::TotalShopMoneyAgree}),
        game.invitations.isSelling.Add([this] { return m_state.mode != CPrivateMarket::Closed; }),
        game.invitations.stopSelling.Add([this] { CloseBoth(); }),
        game.moves.Add(Ways()),
        game.ui.windows.AddRows(Shop::Id, "Market", [this](Controls& rows) { AddRows(rows); }),
        game.chat.steps.Add(ChatStep::Market, [this](std::string& line) { return OnLine(line); }),
        shopping.OnShown.Add([this](int mode) { OnShown(mode); }),
        shopping.OnBuyFromPlayer.Add([this] { Buy(); }),
        game.world.items.OnChange.Add([this] { m_changed = true; }),
        game.world.OnIntroduced.Add([this] { Forget(); }),
        game.world.OnArrived.Add([this] { CloseBoth(); }),
        game.world.OnDeath.Add([this] { CloseBoth(); }),
        game.controller.steps.Add(HeroStep::CloseWindows,
                                  [this](const HeroFrame& frame) {
                                      // A step of the hero ends his stall, also when its window is
                                      // hidden.
                                      if (frame.steps && stands()) Close();
                                  }),
    };
}

void Market::AddRows(Controls& rows) {
    constexpr Point row{0, 38};
    const std::vector<int> own{OwnStall};
    const int lines = m_shopping.lines.visible;
    // Opening needs goods that may change and no open box, because the sign is asked for in the
    // same box as a price.
    const auto isFree = [this] { return MayChange() && !IsAsking(); };
    const auto select = [this](int line) {
        if (const auto shop = m_game.ui.windows.Find<Shop>(Shop::Id)) shop->Select(line);
    };
    // The icons and the list below share one scroll position and a step of 38, so that each icon
    // stays beside its name.
    auto icons =
        m_game.moves.SlotsOf(m_stall, {.at = {16, 103},
                                       .scroll = &m_shopping.lines,
                                       .options = {.count = lines, .step = row, .columns = 1, .modes = own}});
    icons.onClick = select;
    // The shop draws the names. This list accepts items that are dropped on it.
    rows.List({.scroll = m_shopping.lines,
               .at = {16, 103},
               .step = row.y,
               .columns = {},
               .row = {180, 37},
               .onClick = select,
               .lights = {.hovered = Argb(0)},
               .onDrop = [drop = icons.onDrop](const Carried& what) { drop(what, 0); },
               .options = {.modes = own}});
    // The list has already copied onDrop, so the icons can be moved away only now.
    rows.Slots(std::move(icons));
    rows.Buttons({{"Leave",
                   {209, 1},
                   CloseButton,
                   [this] {
                       // A selling stall goes on without its window, and OnShown marks it as
                       // hidden. One that isn't selling is closed. Escape does the same as the
                       // button.
                       if (m_state.selling)
                           Hide();
                       else
                           Close();
                   },
                   {.modes = own, .key = Key::Escape}}});
    rows.GameButtons({{50, [this] { AskToOpen(); }, {.modes = own, .enabled = isFree}},
                      {51, [this] { Close(); }, {.modes = own}}});
}

std::vector<ItemWay> Market::Ways() {
    Items& items = m_game.world.items;
    const auto setsUp = [this] { return MayChange(); };
    const auto shows = [this] {
        return m_state.mode == CPrivateMarket::SettingUp || m_state.mode == CPrivateMarket::Visiting;
    };
    // No value means that the move is allowed. A stall that can't be changed refuses silently; the
    // reason is given only when the stall could be changed. A full stall tells StallIsFull while
    // it is being set up, but says nothing while it is selling.
    const auto unless = [setsUp](bool right, TextId why) {
        return setsUp() && right ? std::nullopt : std::optional{setsUp() ? why : Silently};
    };
    return {
        {.from = ItemContainer::Inventory,
         .to = m_stall,
         .open = setsUp,
         .refuses = [this, &items, unless](
                        const ItemTransfer&) { return unless(items.CountFree(m_stall) > 0, StallIsFull); },
         .countBox = CountBox::Price,
         .move = [this](const ItemTransfer& t) { SendMove(t.item, false); }},
        {.from = ItemContainer::Worn, .to = m_stall, .closed = WornThing},
        {.from = m_stall,
         .to = ItemContainer::Inventory,
         .open = setsUp,
         .refuses =
             [&items, unless](const ItemTransfer& t) {
                 return unless(items.Fits(ItemContainer::Inventory, t.item), NoRoom);
             },
         .countBox = CountBox::Withdraw,
         .move = [this](const ItemTransfer& t) { SendMove(t.item, true); }},
        // Beside any stall, also when nothing can be moved, the hero can't change clothes or drop things.
        {.from = m_stall, .to = m_stall, .open = shows, .closed = Silently},
    };
}

// The item only moves when the server has answered.
void Market::SendMove(const equip_data& item, bool back) {
    // The last byte gives the direction: 0 onto the stall, 1 back into the bag. The price travels
    // in value64, where Stock and Refresh also expect it.
    m_game.net.game().Send(PacketWriter{23, 2}
                               .u32(static_cast<std::uint32_t>(item.id))
                               .u64(static_cast<std::uint64_t>(item.value64))
                               .u32(static_cast<std::uint32_t>(item.amount))
                               .u8(back));
}

// The hero's own stall. The commands for it are typed into the chat, or come from buttons.

bool Market::OnLine(std::string& line) {
    // Returning true keeps the line from being said. The words of the game's own texts are first
    // turned into the English commands, so the checks below need one spelling.
    constexpr std::pair<int, const char*> words[] = {
        {TypedOn, "/market on"}, {TypedOff, "/market off"}, {TypedDelete, "/market del"}};
    for (const auto& [text, word] : words)
        if (line == Text(text)) line = word;
    const auto mode = m_state.mode;
    // False from PrepareToOpen means either a refusal or a hidden stall that is now shown again.
    // In both cases the server must not be asked for a new one.
    if (line == "/market on" && !PrepareToOpen()) return true;
    // Close submits the server's own word for this, so the typed line ends here.
    if (line == "/market off" && mode == CPrivateMarket::SettingUp) return Close(), true;
    if (line == Text(On) && mode == CPrivateMarket::Visiting)
        m_game.world.notices.add_notice_line(Text(LeaveFirst), NoticeColour::Green);
    if (line == Text(On) && mode != CPrivateMarket::Closed) return true;
    // RecvMake accepts the stall only if this wait has begun, so it starts before the line goes
    // on.
    if (line == "/market on" || line == Text(On)) m_making.Ask(m_game.world.now());
    const bool isBusy = mode == CPrivateMarket::Visiting || mode == CPrivateMarket::Hidden ||
                        m_game.ui.ask.gameOnScreen() == WindowId::BeastWar ||
                        m_game.ui.windows.IsShown(WindowId::MatchAgree);
    return isBusy && std::ranges::count(GameLines(m_game.ui, Unsaid, 3), line) > 0;
}

bool Market::OnKey(const KeyEvent& key) {
    auto& windows = m_game.ui.windows;
    if (!key.pressed) return false;
    // The key isn't used up: the next check returns false for it.
    if (key.key == Key::PageDown && m_state.mode == CPrivateMarket::SettingUp) Close();
    if (key.key != Key::PageUp || windows.IsShown(WindowId::StoragePassword) ||
        windows.IsShown(WindowId::Challenge))
        return false;
    // A hidden stall already exists and only needs its window. Otherwise the word for a new stall
    // goes through the chat.
    if (m_state.mode == CPrivateMarket::Hidden)
        Show();
    else
        m_game.chat.SubmitChatLine(Text(On));
    return true;
}

bool Market::PrepareToOpen() {
    const char_type& hero = m_game.world.hero();
    // The check of the place comes last because it tells the player why it fails, and the others
    // fail without a text.
    if (m_game.world.ask.isBoundForExpertDungeon() || m_game.ui.ask.gameOnScreen() != 0 ||
        hero.animation.action != Action::Standing || !CanOpenPrivateShopHere())
        return false;
    for (const int game : {WindowId::MiniGameCenter, WindowId::TreasureChest})
        if (m_game.ui.windows.IsShown(game)) return false;
    m_game.invitations.cancel_pending_requests();
    m_game.ui.windows.ShowWindow(0, WindowId::ItemTrade);
    if (IsPrivateShopAtCell(hero.motion.at)) return m_game.world.Tell(Taken), false;
    // With a hidden stall nothing new is to be opened, so it is shown and the command stops.
    if (m_state.mode != CPrivateMarket::Hidden) return true;
    Show();
    return false;
}

bool Market::CanOpenPrivateShopHere() {
    struct Range {
        int first, last;
    };
    // Both ends belong to a range, so zone 710 and zone 769 are refused. The areas count only in
    // zone 0: area 15 is refused there, but area 15 of another zone is not.
    constexpr Range zones[] = {{264, 266}, {412, 412}, {710, 769}}, areas[] = {{11, 20}, {102, 108}};
    const auto isIn = [](int number, std::span<const Range> ranges) {
        return std::ranges::any_of(ranges, [=](auto& r) { return r.first <= number && number <= r.last; });
    };
    const World& world = m_game.world;
    const Zone* zone = world.zones.current();
    // Without a current zone the answer is no. AskToOpen relies on this when it uses the zone
    // after a yes.
    const bool here = zone && !isIn(zone->number(), zones) &&
                      !(zone->number() == 0 && isIn(zone->AreaOf(world.hero().motion.at), areas));
    if (!here) m_game.world.Tell(NotHere);
    return here;
}

bool Market::IsPrivateShopAtCell(Cell cell) const {
    // A stall is recognised by the sign above another character in the same cell. The hero's own
    // sign doesn't count.
    const auto& characters = m_game.world.characters;
    for (const char_type& other : characters.all())
        if (!characters.IsHero(other) && other.motion.at == cell && m_game.overheads.boards.Find(other))
            return true;
    return false;
}

// Ends conversations and invitations, and closes the storage.
void Market::MakeRoom() {
    m_game.invitations.OnReceived();
    m_game.places.transients.Run(TransientPlace::Storage);
}

void Market::Show() {
    MakeRoom();
    // The mode must be set before the window opens, because OnShown hides an own stall that isn't
    // being set up. The flag makes Refresh lay out the goods even if nothing has changed since.
    m_state.mode = CPrivateMarket::SettingUp;
    m_changed = true;
    Refresh();
    auto& windows = m_game.ui.windows;
    if (!windows.ShowWindow(OwnStall, Shop::Id)) {
        // The stall still stands and can be shown later.
        m_state.mode = CPrivateMarket::Hidden;
    } else if (!windows.IsShown(WindowId::Inventory)) {
        windows.close_window_kind(Panel::Any); // another panel would stay open below the bag
        windows.ShowWindow(1, WindowId::Inventory);
        windows.RaiseWindow(Shop::Id); // Escape then closes this window first
    }
}

// This leaves m_state alone. What a closed window means for a visit or a stall is decided in
// OnShown.
void Market::Hide() {
    for (const int id : {ShopFrontWin::Id, Shop::Id}) m_game.ui.windows.ShowWindow(0, id);
}

// Nothing moves while the server is asked to open the stall: the box for a price and the one for the name are the same.
bool Market::MayChange() const {
    return m_state.mode == CPrivateMarket::SettingUp && !m_state.selling &&
           !m_asks.IsOnItsWay(m_game.world.now());
}

bool Market::IsAsking() const {
    return m_state.mode == CPrivateMarket::SettingUp && m_game.ui.windows.IsShown(ShopFrontWin::Id);
}

// Shows the goods without gaps.
void Market::Refresh() {
    // When the answer to a closing stays out too long, the goods return without it. GiveBack
    // forgets the wait, so this happens once.
    if (m_closing.IsMissing(m_game.world.now())) GiveBack();
    // The hold is taken when the box appears and released when it goes. While both sides agree
    // nothing happens, so it isn't taken again on every run.
    if (IsAsking() != (m_still != nullptr)) m_still = m_still ? nullptr : m_game.ui.held.World();
    // The flag is cleared even when the stall isn't being set up. Nothing is lost, as Show sets it
    // again.
    if (!std::exchange(m_changed, false) || m_state.mode != CPrivateMarket::SettingUp) return;
    Items& items = m_game.world.items;
    // The comparison ranks no item before another, so sorting brings in no order by kind or price.
    items.Sort(m_stall, [](auto&, auto&) { return false; });
    // If sorting reports a change through OnChange, the flag is set again, and without this line
    // the next run would lay out everything once more.
    m_changed = false;
    std::vector<MarketSlot> goods;
    for (const equip_data& item : items[m_stall])
        if (!item.empty()) goods.push_back({.item = item, .price = static_cast<std::uint64_t>(item.value64)});
    m_shopping.LayOut(std::move(goods));
}

void Market::AskToOpen() {
    constexpr int marketCell = 101;
    const Zone* zone = m_game.world.zones.current();
    const auto now = m_game.world.now();
    if (!CanOpenPrivateShopHere() || m_asks.IsOnItsWay(now)) return;
    // In zone 0 opening is stricter than setting up. Area 50 passes CanOpenPrivateShopHere, but
    // only area 101 passes here.
    if (zone->number() == 0 && zone->AreaOf(m_game.world.hero().motion.at) != marketCell)
        return m_game.world.Tell(NotHere);
    // From here until RecvSetName the goods can't be changed, see MayChange.
    m_asks.Ask(now);
    m_game.net.game().Send({23, 4});
}

void Market::Open(const std::string& board) {
    constexpr std::size_t longest = 40;
    // The filter works on a copy; what is sent is the text as it was typed.
    std::string filtered = board;
    if (m_game.world.data.words.FilterText(filtered)) return m_game.world.Tell(BadWords);
    m_game.net.game().Send(PacketWriter{23, 6}.chars(board, longest).u8(0));
    // From now on somebody could buy before the answer is here, so Close must wait for the
    // server's count.
    m_state.opening = true;
}

// False when the player is muted at the moment; then the stall stays open. If somebody has bought something
// at this moment, the server says what is left.
bool Market::Close() {
    // The state is cleared before the chat and the windows are called, so that OnLine and OnShown
    // see no stall and don't close it a second time. A refusal puts the old state back.
    const CPrivateMarket before = std::exchange(m_state, {});
    if (!m_game.chat.SubmitChatLine(Text(Off))) {
        m_state = before;
        return false;
    }
    // If others could buy, the goods stay until RecvItem has corrected the amounts and RecvDelete
    // returns the rest. Otherwise all of them are still there.
    if (before.selling || before.opening)
        m_closing.Ask(m_game.world.now());
    else
        GiveBack();
    if (before.mode == CPrivateMarket::SettingUp) Hide();
    return true;
}

// Both waits end here too, so a late answer to them no longer touches the goods.
void Market::GiveBack() {
    m_closing.Forget();
    m_asks.Forget();
    m_game.world.items.GiveBackAll(m_stall);
}

// Sets how many of an item are on the stall. The stack may have got a new id in the bag.
void Market::Stock(const MarketSlot& slot) {
    Items& items = m_game.world.items;
    const auto there = items.Find(m_stall, slot.item.id);
    // The packet gives the total, not the difference. With 5 on the stall and 3 in the packet,
    // more is -2 and two are taken off.
    const int more = slot.item.amount - (there ? items[*there].amount : 0);
    // RecvItem never passes a negative amount, so a negative difference means that the item was
    // found and can be dereferenced.
    if (more < 0) {
        const equip_data gone = items.Take(*there, -more);
        // While selling or closing, what is missing was sold. Otherwise the player has taken it
        // back and it returns to the bag.
        if (!m_state.selling && !m_closing.question()) items.GiveBack(gone);
    } else if (more > 0) {
        auto from = items.Find(ItemContainer::Inventory, slot.item.id);
        if (!from) from = items.FindSerial(ItemContainer::Inventory, slot.item.serial);
        const auto to = there ? there : items.FindFree(m_stall);
        if (!from || !to) return;
        equip_data added = items.Take(*from, more);
        // With the server's id on it, the next packet finds the item on the stall.
        added.id = slot.item.id;
        // With 2 on the stall and 5 in the packet, 3 come from the bag and the sum is 5 again.
        added.amount += items[*to].amount;
        added.value64 = static_cast<std::int64_t>(slot.price);
        (void)items.Put(*to, added);
    } else if (there) {
        // The amount is the same, so only the price can differ.
        items.Edit(*there, [&](equip_data& item) { item.value64 = static_cast<std::int64_t>(slot.price); });
    }
}

// Closing the window ends a visit. The hero's own stall stays when it is selling, or can't be closed now.
void Market::OnShown(int mode) {
    // Both are read before Leave, which clears the state.
    const bool visits = m_state.mode == CPrivateMarket::Visiting,
               setsUp = m_state.mode == CPrivateMarket::SettingUp;
    if (visits && mode != OthersStall) Leave();
    // There is no such stall any more.
    if ((mode == OthersStall && !visits) || (mode == OwnStall && !setsUp)) return Hide();
    if (!setsUp || mode == OwnStall) return;
    m_game.ui.windows.ShowWindow(0, ShopFrontWin::Id);
    // The mode changes before Close, which then doesn't hide the window again. If Close is
    // refused, the stall remains as a hidden one.
    m_state.mode = CPrivateMarket::Hidden;
    if (!m_state.selling) Close();
}

void Market::CloseBoth() {
    // Hiding is enough for a visit, because OnShown then leaves the stall and tells the server.
    if (m_state.mode == CPrivateMarket::Visiting) Hide();
    if (stands()) Close();
}

// Sends nothing and moves no goods, unlike Close.
void Market::Forget() {
    m_state = {};
    for (auto* asked : {&m_making, &m_asks, &m_visits, &m_closing}) asked->Forget();
}

// Packets of the server.

void Market::RecvMake() {
    const auto& windows = m_game.ui.windows;
    if (stands()) return;
    // A stall that nobody waits for, or that can't be shown now, is given up at once with the
    // closing word.
    if (!m_making.Arrives(m_game.world.now()) || windows.IsShown(WindowId::StoragePassword) ||
        windows.IsShown(WindowId::cAttendance_UI))
        return (void)m_game.chat.SubmitChatLine(Text(Off));
    // The visit must end before Show overwrites the mode, or its owner's stall would never be
    // left.
    if (m_state.mode == CPrivateMarket::Visiting) Hide();
    // Goods of an earlier stall may still be waiting for their count. They return first, so the
    // new stall starts empty.
    GiveBack();
    Show();
}

void Market::RecvSetName(PacketReader in) {
    const auto number = in.u32();
    const int result = in.u8();
    // The wait ends whatever the result is, so that the goods can be changed again after a
    // refusal.
    m_asks.Take();
    const auto box = m_game.ui.windows.Find<ShopFrontWin>(ShopFrontWin::Id);
    if (result != 0 || m_state.mode != CPrivateMarket::SettingUp || !box || box->IsOpenFlag()) return;
    // The worth is price times amount over all goods: 2 at 300 and 1 at 500 give 1100.
    std::uint64_t worth = 0;
    for (const MarketSlot& slot : m_shopping.goods())
        worth += slot.price * static_cast<std::uint64_t>(slot.item.amount);
    box->Ask(CountBox::Text, {.onAnswer = [this](const CountAnswer& answer) { Open(answer.text); },
                              .text = Sprintf(Text(UsualSign), number),
                              .worth = worth});
}

void Market::RecvOpen(PacketReader in) {
    if (!stands()) return;
    // Cleared before Close below, which therefore returns the goods at once when the server has
    // refused the sale.
    m_state.opening = false;
    m_state.selling = in.at(47).u8() == 0;
    if (!m_state.selling) Close();
}

void Market::RecvDelete() {
    // Both are read before the state is cleared. Clearing it before Hide keeps OnShown from
    // closing the stall again and sending another packet.
    const bool stood = stands();
    const bool shown = m_state.mode == CPrivateMarket::SettingUp;
    if (stood) m_state = {};
    // Goods return if a stall stood or its closing was awaited. A packet that fits neither leaves
    // them alone.
    if (stood || m_closing.question()) GiveBack();
    if (shown) Hide();
    m_game.quests.Answer(37, "개인상점을 패점함");
}

void Market::RecvItem(PacketReader in) {
    MarketSlot slot = ReadShopSub22(in);
    // A negative amount counts as 0, on which Stock relies.
    slot.item.amount = std::max(in.at(24).i32(), 0); // this packet has an amount for single items, too
    slot.item.icon_index = m_game.world.data.itemImages.IconOf(slot.item.serial);
    // The same packet serves both sides: during a visit it is an offer of the other player,
    // otherwise it corrects the hero's own goods.
    if (m_state.mode == CPrivateMarket::Visiting)
        Offer(std::move(slot));
    else if (stands() || m_closing.question())
        Stock(slot);
}
