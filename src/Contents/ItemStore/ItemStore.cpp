/*
 * Keeps the state of a visit to a merchant and talks to the server about it. Open picks the shop
 * from the tables, Show collects the goods of one tab, Choose writes the wanted number into the
 * goods themselves, and Order copies these numbers into m_lines, from which the requests for a
 * price and for the purchase are built. The server's answers are written back into the same tables
 * or into m_sums. m_shown, m_lines, m_inspected and a purchase on its way all point into m_tables,
 * so they must not outlive it.
 */
#include "ItemStore/ItemStore.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "ItemStore/New_Store_Window.h"
#include "ItemStore/StorePanes.h"
#include "Play/NpcServices.h"

namespace {

constexpr int Words = 556; // group of texts
// Entries without a number count on from the one before: TooManyKinds is 41 and MostAtOnceToo 44.
// A new entry in between would shift the texts after it.
enum Said {
    NothingChosen = 37,
    NoMoreLeft,
    TooPoor,
    TooPoorToo,
    TooManyKinds,
    MostAtOnce = 43,
    MostAtOnceToo
};

constexpr int MostPieces = 999;
constexpr std::size_t MostLines = 10; // limit of the packet

} // namespace

ItemStore::ItemStore(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    // The odd numbers come in. The even ones go out: 70 from Open, 72 from AskPrice, 74 from Buy
    // and 76 from AskMoney.
    m_packets.Attach({
        {140, 71, &ItemStore::RecvLimits},
        {140, 73, &ItemStore::RecvPrice},
        {140, 75, &ItemStore::RecvResult},
        {140, 77, &ItemStore::RecvMoney},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<New_Store_Window>(game.world, *this),
        windows.Provide<New_Store_Window_Buy_Confirm>(game.world, *this),
        windows.Provide<New_Store_Window_ResourceView>(game.world, *this),
        windows.Provide<New_Store_Window_StuffDetailView>(game.world, *this),
        windows.Provide<New_Store_Window_Buy_Notice>(game.world, *this),
        game.places.reset.Add(ResetPlace::Dialogue, [this] { Forget(); }),
    };
}

// Loads the tables on the first call, and again after Forget has dropped them. A shop without
// goods counts as not there.
bool ItemStore::IsThere() {
    if (!m_tables) m_tables.emplace().Load(m_game.world.files.folder, m_game.world.data.items);
    const auto shop = m_tables->shops.find(m_game.services.partner.type);
    return shop != m_tables->shops.end() && !shop->second.goods.empty();
}

void ItemStore::Open() {
    if (!IsThere()) return;
    m_number = m_game.services.partner.type;
    m_shop = &m_tables->shops.at(m_number);
    byMoney = false;
    // Needs m_shop, because Show lists nothing without it. It also clears the choices left from an
    // earlier visit.
    Turn(0);
    m_game.net.game().Send(PacketWriter{140, 70}.u32(m_number).u8(0));
}

// Without a shop, the reference goes to a static empty tab, so callers get something valid even
// after Close.
const StoreTab& ItemStore::tab(int number) const {
    static const StoreTab none;
    return m_shop ? ::At(m_shop->tabs, number) : none;
}

bool ItemStore::Sells(int tab) const {
    return m_shop && std::ranges::count(m_shop->goods, tab, &StoreGoods::tab) > 0;
}

template <typename Wanted>
void ItemStore::Show(const Wanted& wanted) {
    m_shown.clear();
    m_page = 0;
    if (!m_shop) return;
    // This resets the choice in all tabs, not just the shown one. So an order holds goods of a
    // single tab, and SendLines can take the tab from the first line.
    for (StoreGoods& goods : m_shop->goods) {
        goods.chosen = 0;
        if (goods.tab == m_tab && wanted(goods)) m_shown.push_back(&goods);
    }
}

void ItemStore::Turn(int tab) {
    m_tab = tab;
    Show([](const StoreGoods&) { return true; });
}

void ItemStore::Search(std::string_view text) {
    constexpr std::size_t shortest = 4; // two characters
    // A text that is too short leaves the list and the cart alone. A longer one searches the whole
    // tab again, not the last results, and empties the cart through Show.
    if (text.size() < shortest) return;
    const auto has = [text](const std::string& name) { return name.find(text) != name.npos; };
    Show([&](const StoreGoods& goods) {
        return byMoney ? std::ranges::any_of(goods.prices,
                                             [&](auto& price) { return has(tab().moneys[price.money].name); })
                       : has(goods.name);
    });
}

// Rounds up: 9 goods give (9 + 3) / 4 = 3 pages. An empty list still has one page, which keeps the
// range for the clamp in TurnPage valid.
int ItemStore::pages() const { return std::max(1, (static_cast<int>(m_shown.size()) + InView - 1) / InView); }

const StoreGoods* ItemStore::At(int slot) const {
    const auto place = static_cast<std::size_t>(m_page * InView + slot);
    return place < m_shown.size() ? m_shown[place] : nullptr;
}

// The limits apply one after the other, so the smallest wins: 50 pieces with most 20 and 5 left
// become 20, then 5, with a message for each step. An empty slot is ignored.
void ItemStore::Choose(int slot, int pieces) {
    if (!At(slot)) return;
    StoreGoods& goods = *::At(m_shown, m_page * InView + slot);
    goods.chosen = std::clamp(pieces, 0, MostPieces);
    if (goods.chosen > goods.most) {
        goods.chosen = goods.most;
        Tell({Sprintf(Text(MostAtOnce), goods.most), Text(MostAtOnceToo)});
    }
    if (goods.left && goods.chosen > *goods.left) {
        goods.chosen = *goods.left;
        Tell({Text(NoMoreLeft)});
    }
}

// Needs loaded tables, which is the case as long as the goods come from them.
std::string ItemStore::Describe(const StoreGoods& goods) const {
    const auto text = m_tables->descriptions.find(goods.item);
    if (text == m_tables->descriptions.end()) return "empty";
    return JoinStrings(SplitStringMulti(text->second, {"<br>", "<BR>", "\n"}, true), "\n");
}

// Takes the chosen goods from all pages of the current list, not just from the visible one.
bool ItemStore::Order() {
    m_lines.clear();
    for (StoreGoods* goods : m_shown)
        if (goods->chosen > 0) m_lines.push_back({goods, goods->chosen});
    if (m_lines.empty()) return Tell({Text(NothingChosen)}), false;
    if (m_lines.size() > MostLines) return Tell({Text(TooManyKinds)}), false;
    AskPrice();
    return true;
}

// The line stays in the order and only changes its mark, so a second call brings it back. Either
// way the old price no longer fits.
void ItemStore::Toggle(std::size_t line) {
    if (line >= m_lines.size()) return;
    m_lines[line].taken = !m_lines[line].taken;
    AskPrice();
}

std::vector<ItemStore::Line> ItemStore::Taken() const {
    std::vector<Line> taken;
    std::ranges::copy_if(m_lines, std::back_inserter(taken), &Line::taken);
    return taken;
}

// The price request and the purchase share this layout. The tab goes out counted from 1, and only
// taken lines follow. at(0) throws for an empty order, so callers must make sure that there is a
// line, even if none is taken.
void ItemStore::SendLines(int sub) const {
    constexpr std::size_t length = 72;
    const auto lines = Taken();
    PacketWriter packet{140, sub};
    packet.u32(m_number).u8(static_cast<unsigned>(m_lines.at(0).goods->tab + 1)).u8(lines.size());
    for (const Line& line : lines) packet.u32(line.goods->item).u16(static_cast<unsigned>(line.amount));
    m_game.net.game().Send(packet.upTo(length));
}

void ItemStore::AskPrice() {
    // Without sums the confirm window hides its rows until the new answer is there, instead of
    // showing the price of the order before the change.
    m_sums.reset();
    m_tooPoor = false;
    m_price.Ask(m_game.world.now());
    SendLines(72);
}

// If the server hasn't answered, the player can still try, because the server decides anyway.
bool ItemStore::CheckOrder() const {
    if (m_tooPoor) return false;
    if (Taken().empty()) return Tell({Text(NothingChosen)}), false;
    return true;
}

void ItemStore::Buy() {
    if (!m_shop || m_lines.empty() || IsBuying()) return;
    SendLines(74);
    // Keeps its own copy of the lines and the shop, so the result can still be booked if the
    // player changes the order or leaves the merchant in the meantime.
    m_buying.Ask(m_game.world.now(), {m_shop, Taken()});
}

void ItemStore::AskMoney() const {
    m_game.net.game().Send(PacketWriter{140, 76}.u32(m_number).u8(static_cast<unsigned>(m_tab + 1)));
}

std::string ItemStore::Text(int index) const { return m_game.world.texts.GetGameText(Words, index); }

void ItemStore::Tell(std::vector<std::string> lines) const {
    m_game.ui.windows.ShowMessageBox(GameMessageBox::Notice, {.lines = std::move(lines), .x = 300, .y = 200});
}

// The tables go, too: they hold what this hero has bought and can pay with.
void ItemStore::Forget() {
    m_shop = nullptr;
    m_shown.clear();
    m_lines.clear();
    m_inspected = nullptr;
    m_tooPoor = false;
    m_price.Forget();
    // The purchase holds pointers to goods in the tables. A late result would otherwise write
    // through them after the reset below.
    m_buying.Forget();
    m_tables.reset();
}

// The limits may arrive after the player has chosen something. The choice stays, as far as the limits allow
// it.
void ItemStore::RecvLimits(PacketReader in) {
    const auto number = in.u32();
    const int tab = in.u8() - 1;
    if (in.u8() != 0) return Tell({Text(NoMoreLeft)});
    if (!m_tables) return;
    const auto shop = m_tables->shops.find(number);
    if (shop == m_tables->shops.end()) return;
    for (auto entry : in.entries(in.u8(), 6)) {
        const auto item = entry.u32();
        const int left = entry.u16();
        // Only goods that already have a limit in the tables match, so an entry for unlimited
        // goods changes nothing.
        const auto goods = std::ranges::find_if(shop->second.goods, [&](const StoreGoods& one) {
            return one.tab == tab && one.item == item && one.left;
        });
        if (goods == shop->second.goods.end()) continue;
        goods->left = left;
        goods->chosen = std::min(goods->chosen, left);
    }
}

void ItemStore::RecvPrice(PacketReader in) {
    const unsigned missing = in.at(11).u8();
    // Read before Arrives, while this answer still counts as outstanding. After three quick
    // changes the first two answers are dropped and the third fills the sums.
    const bool isLast = m_price.count() <= 1;
    if (!m_price.Arrives(m_game.world.now()) || !isLast) return;
    m_sums = Sums{};
    // Values in braces are evaluated from left to right, so first is read before second.
    for (Sum& sum : *m_sums) sum = {in.i64(), in.i64()};
    m_tooPoor = missing != 0;
    if (!m_tooPoor) return;
    std::string names;
    // Bit i stands for the tab's money i: a value of 5 names the moneys 0 and 2.
    for (std::size_t i = 0; i < m_sums->size(); ++i)
        if ((missing >> i & 1) != 0) names += " " + tab().moneys[i].name;
    Tell({Sprintf(Text(TooPoor), names), Text(TooPoorToo)});
}

// A new order that the player has begun meanwhile ends, as the goods of the first one are there.
void ItemStore::RecvResult(PacketReader in) {
    // Taken before the result is checked, so a refusal ends the waiting too. If no purchase was
    // waiting, the empty one lowers no limits.
    const Purchase bought = m_buying.Take().value_or(Purchase{m_shop, {}});
    if (in.at(11).u8() != 0) return Tell({Text(NoMoreLeft)});
    // Lowers the limits here without asking the server again: 5 left and 3 bought give 2.
    // Unlimited goods are skipped.
    for (const Line& line : bought.lines)
        if (auto& left = line.goods->left) *left = std::max(0, *left - line.amount);
    if (bought.shop != m_shop) return; // the player is at another merchant by now
    StorePane::CloseAll(m_game.ui);
    Turn(0);
}

void ItemStore::RecvMoney(PacketReader in) {
    const auto number = in.u32();
    const int tab = in.u8() - 1;
    if (in.u8() != 0 || !m_tables) return;
    const auto shop = m_tables->shops.find(number);
    // A tab byte of 0 becomes -1 above, so both ends of the range are tested.
    if (shop == m_tables->shops.end() || tab < 0 || tab >= std::ssize(shop->second.tabs)) return;
    StoreTab& its = ::At(shop->second.tabs, tab);
    for (StoreMoney& money : its.moneys) money.owned = in.i64();
    its.counted = true;
}
