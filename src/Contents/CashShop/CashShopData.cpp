/*
 * Keeps the shop's state and exchanges its packets with the server. A request marks the lists it
 * will bring as awaited, one bit per list; items then arrive singly, and the packet that ends a
 * list clears its bit and marks it known. Show presents the waiting page while something is
 * awaited and the chosen page otherwise, and Update takes over when an answer fails to come. A
 * purchase is collected by Choose or ChooseCart, confirmed in a message window and sent by Buy.
 * Views, purchase and inspected item point into the shelves, so they must be dropped before the
 * shelves are cleared.
 */
#include "CashShop/CashShopData.h"

#include "CashShop/CashItemDetailView.h"
#include "CashShop/CashItemFinalBuyIcon.h"
#include "CashShop/CashShop.h"
#include "CashShop/CashShopFront.h"
#include "CashShop/StringTable.h"
#include "Play/ServerRefusals.h"
#include "Support/GameText.h"

namespace {

constexpr int MostAmount = 100;
constexpr int PopupSound = 296;
constexpr TextId ShopName{323, 16};

// The server's categories. The answer for the main page has three lists, among them the limited offers.
constexpr int MainCategory = 0, LimitedCategory = 5, SpecialsCategory = 6;
// The first category page gives the server's category 1, the next one 2.
constexpr int CategoryOf(int page) { return page - ShopPage::FirstCategory + 1; }
// RecvListEnd goes the other way with list + 1; the two must stay in step.
constexpr int ListOf(int page) { return page - 1; }
constexpr bool IsCategory(int page) {
    return page >= ShopPage::FirstCategory && page <= ShopPage::LastCategory;
}

// Adds in 64 bits whatever price gives for each line; no lines give 0.
template <typename Lines, typename Price>
std::uint64_t Sum(const Lines& lines, const Price& price) {
    std::uint64_t sum = 0;
    for (const auto& line : lines) sum += price(line);
    return sum;
}

} // namespace

CashShopData::CashShopData(const GameTools& game)
    : openOrder{game, *this}, m_game{game}, m_cart{game.world.files.folder}, m_packets{game.net.game(),
                                                                                       *this} {
    // Items come under two numbers, 6 and 7, and share one handler, which tells them apart by the
    // number.
    m_packets.Attach({
        {Main, 2, &CashShopData::RecvOpen},
        {Main, 4, &CashShopData::RecvPoints},
        {Main, {6, 7}, &CashShopData::RecvItem},
        {Main, 8, &CashShopData::RecvNotice},
        {Main, 10, &CashShopData::RecvHistory},
        {Main, 18, &CashShopData::RecvListEnd},
        {Main, 19, &CashShopData::RecvBought},
        {Main, 21, &CashShopData::RecvMessage},
    });
    auto& windows = game.ui.windows;
    // The page is checked first, so that a hit with the shop closed does not touch the windows.
    const auto leave = [this] {
        if (m_page != ShopPage::Closed) Close();
    };
    // These callbacks hold this object, so their registrations are kept as its member.
    m_hooks = {
        windows.Provide<CashShop>(game.world, *this),
        windows.Provide<CashShopFront>(game.world, *this),
        windows.Provide<CashItemDetailView>(game.world, *this),
        windows.Provide<CashItemFinalBuyIcon>(*this),
        windows.AddRows(WindowId::WellPaper, "CashShop", [this](Controls& bar) { AddToMainBar(bar); }),
        game.world.OnEntered.Add([this] { m_enteredAt = m_game.world.now(); }),
        game.world.OnStruck.Add(leave),
        game.world.OnMatch.Add(leave),
        game.places.reset.Add(ResetPlace::CashShop, [this] { Reset(); }),
    };
}

void CashShopData::AddToMainBar(Controls& bar) {
    constexpr Milliseconds shown = 60'000, blink = 500;
    bar.onEdge = true;
    bar.Buttons({{BarButtonId::CashShop,
                  ByPicture(),
                  {"btn_game", 10, {246, 247, 248, 246}},
                  [this] { ToggleShop(); },
                  {.lit =
                       [this] {
                           const Milliseconds now = m_game.world.now();
                           // Blinks for a minute after entering the world or until ToggleShop
                           // clears the time. At 1200 ms the phase is 1200 / 500 = 2, even, so the
                           // button is lit.
                           return m_enteredAt && now < *m_enteredAt + shown && now / blink % 2 == 0;
                       },
                   .hoverText = ShopName}}});
}

// Close comes first, so that the shop's windows are down before their data goes. The views, the
// purchase and the inspected item are cleared before the shelves they point into. With m_known at
// 0, the lists count as not yet received. The cart is not touched.
void CashShopData::Reset() {
    Close();
    m_opening.Forget();
    openOrder.End();
    for (Shelves::View* view : {&m_view, &m_side, &m_special, &m_results}) view->clear();
    m_purchase.clear();
    m_inspected = nullptr;
    m_shelves.Clear();
    m_history.Clear();
    m_notice.clear();
    m_known = 0;
    m_points = 0;
}

// A refusal, or an order from the last visit, can come before the player has ever opened the shop.
const std::string& CashShopData::Word(int number) const {
    static const std::string none;
    // The table is read at first use. A file that cannot be read leaves an empty table, so it is
    // not tried again and each word is then empty.
    if (!m_words) {
        const auto library = m_game.world.files.folder.Read("CashShopRes.dll");
        m_words = library ? ReadStringTable(*library) : std::map<int, std::string>{};
    }
    const auto word = m_words->find(number);
    return word == m_words->end() ? none : word->second;
}

std::string CashShopData::Notice() const {
    std::string text;
    for (const std::string& line : m_notice) text += line + "  ";
    return text;
}

// Allows one click in 800 ms across the methods that call it: after one at 1000 the next counts
// from 1800 on. A refused click does not lengthen the pause. A call that returns true uses up the
// click, so its place in a condition matters.
bool CashShopData::TakeClick() {
    constexpr Milliseconds moment = 800;
    const Milliseconds now = m_game.world.now();
    if (m_clicked && now < *m_clicked + moment) return false;
    m_clicked = now;
    return true;
}

void CashShopData::ToggleShop() {
    if (!TakeClick()) return;
    m_game.ui.collapse_main_hud();
    m_enteredAt.reset();
    if (m_page != ShopPage::Closed) return Close();
    // The window does not open here but in RecvOpen, which asks m_opening whether the answer
    // belongs to this request.
    m_opening.Ask(m_game.world.now());
    Send({Main, 1}, "SEND::T_OPEN");
}

// With the page set to Closed, Show does nothing, so a late answer cannot bring the window back.
// CashShop::OnClose calls this as well, so it must also work when the shop is already closed.
void CashShopData::Close() {
    m_waits.lists = 0;
    m_page = ShopPage::Closed;
    for (const int id : {CashShopFront::Id, CashItemDetailView::Id, CashShop::Id})
        m_game.ui.windows.ShowWindow(0, id);
}

// After 20 seconds without an end the lists no longer count as awaited, though their bits stay set
// until Update clears them. Each further request starts the time anew.
bool CashShopData::Waits() const {
    constexpr Milliseconds patience = 20'000;
    return openOrder.IsAwaited() || (m_waits.lists != 0 && m_game.world.now() < m_waits.since + patience);
}

void CashShopData::Send(const PacketWriter& packet, std::string_view logged) {
    m_game.world.log.Write(logged);
    m_game.net.game().Send(packet);
}

// List 2, for example, has the bit 1 << 2 = 4. The list stops being known until its end arrives,
// so one whose answer was lost is asked for again.
void CashShopData::Await(int list) {
    m_waits.lists |= 1U << list;
    m_waits.since = m_game.world.now();
    m_known &= ~(1U << list);
}

// The lists must be those whose ends the server will report for this category: a missing one is
// not waited for, and one too many holds the waiting page until time runs out.
void CashShopData::Ask(int category, std::initializer_list<int> lists) {
    for (const int list : lists) Await(list);
    Send(PacketWriter{Main, 5}.u8(static_cast<unsigned>(category)), Sprintf("SEND::T_ITEM %d", category));
}

// Only the special offers change while the player is in the game.
void CashShopData::AskMainPage() {
    if (IsKnown(ShopList::Main) && IsKnown(ShopList::Side))
        Ask(SpecialsCategory, {ShopList::Limited});
    else
        Ask(MainCategory, {ShopList::Main, ShopList::Side, ShopList::Limited});
}

void CashShopData::AskPoints() { Send({Main, 3}, "SEND::T_POINT_COIN"); }

void CashShopData::AskHistory() {
    // The records are added one by one as they arrive, so the old ones have to go first or they
    // would appear twice.
    m_history.Clear();
    Await(ShopList::History);
    Send({Main, 9}, "SEND::T_BUY_HISTORY");
}

void CashShopData::RecvOpen(PacketReader in) {
    // Called before the result is checked, so that a refusal also counts as the answer to the
    // request.
    const bool opens = m_opening.Arrives(m_game.world.now());
    if (!Succeeded(in) || !opens) return;
    if (m_shelves.empty()) m_shelves.Load(m_game.world.files.folder);
    m_game.ui.windows.ShowWindow(0, WindowId::CBOTW_UIEnter);
    m_game.world.log.Write("RECV::F_OPEN");
    m_page = ShopPage::Main;
    AskPoints();
    // Still empty after loading means the files gave nothing, so each category has to come from
    // the server.
    if (m_shelves.empty()) {
        m_known = 0;
        for (int page = ShopPage::FirstCategory; page <= ShopPage::LastCategory; ++page)
            Ask(CategoryOf(page), {ListOf(page)});
    }
    // Asked for last on purpose of order: the end of an awaited category list turns the page to
    // that category, and the end of the side list turns it back to the main page.
    AskMainPage();
    Show();
}

void CashShopData::Turn(int page) {
    if (Waits() || !TakeClick()) return;
    // Set before the requests are sent, so that Show knows which page to present; it shows the
    // waiting page instead if one of them is open.
    m_page = page;
    // A category is asked for once and then taken from the shelves, while limited offers and
    // history are asked for at each visit.
    if (IsCategory(page) && !IsKnown(ListOf(page))) Ask(CategoryOf(page), {ListOf(page)});
    if (page == ShopPage::Limited) Ask(LimitedCategory, {ShopList::Limited});
    if (page == ShopPage::History) AskHistory();
    // Each visit starts with the whole cart ticked, whatever was ticked before.
    if (page == ShopPage::Cart)
        for (CartLine& line : m_cart.lines()) line.ticked = true;
    Show();
}

void CashShopData::Refresh() {
    constexpr Milliseconds pause = 10'000;
    const Milliseconds now = m_game.world.now();
    // Has a pause of its own, 10 seconds, and does not use up a click. A refresh refused while the
    // shop waits does not start the pause.
    if (Waits() || (m_refreshed && now < *m_refreshed + pause)) return;
    m_refreshed = now;
    AskPoints();
    if (m_page == ShopPage::Main) AskMainPage();
    if (IsCategory(m_page) && !IsKnown(ListOf(m_page))) Ask(CategoryOf(m_page), {ListOf(m_page)});
    if (m_page == ShopPage::Limited) Ask(LimitedCategory, {ShopList::Limited});
    if (m_page == ShopPage::History) AskHistory();
    Show();
}

// For a text that is too short or too long, the last results stay.
void CashShopData::Search(const std::string& text) {
    constexpr std::size_t shortest = 2, longest = 24;
    if (Waits() || !TakeClick()) return;
    // The limits count bytes, so a character that takes several bytes counts as several.
    if (text.size() >= shortest && text.size() <= longest) m_results = m_shelves.Search(text);
    m_page = ShopPage::Results;
    Show();
}

void CashShopData::SortBy(ShopOrder order) {
    // Choosing the active order a second time switches it off and returns to Newest.
    m_order = order == m_order ? ShopOrder::Newest : order;
    FillPage();
}

// Copies the lists for the current page out of the shelves. The main page returns before the
// sorting and so keeps the order of its list. Cart and history get an empty view, as they have
// data of their own. The search results are copied too, so sorting leaves m_results as it was.
void CashShopData::FillPage() {
    m_side = m_shelves.On(ShopList::Side);
    m_special = m_shelves.On(ShopList::Limited);
    if (m_page == ShopPage::Main) {
        m_view = m_shelves.On(ShopList::Main);
        return;
    }
    m_view = m_page == ShopPage::Results   ? m_results
             : m_page == ShopPage::Limited ? m_special
             : IsCategory(m_page)          ? m_shelves.On(ListOf(m_page))
                                           : Shelves::View{};
    Shelves::Sort(m_view, m_order);
}

void CashShopData::Show() {
    if (m_page == ShopPage::Closed) return;
    FillPage();
    m_game.ui.windows.ShowWindow(Waits() ? ShopPage::Waits : m_page, CashShop::Id);
}

void CashShopData::Update() {
    // Goes on only when the waiting is over but the window still shows the waiting page, as after
    // the 20 seconds.
    if (Waits() || m_game.ui.windows.GetWindow(CashShop::Id)->mode() != ShopPage::Waits) return;
    // Drops the bits of lists that never ended; otherwise RecvListEnd would hold back Show for
    // them later.
    m_waits = {};
    Show();
}

void CashShopData::RecvPoints(PacketReader in) {
    if (!Succeeded(in)) return;
    const auto points = in.i64(), bonus = in.i64();
    m_game.world.log.Print("RECV::F_POINT_COIN Point %I64d Bonus %I64d", points, bonus);
    // The sum is kept unsigned: a negative one would turn into a huge credit, so the last value
    // stays instead.
    if (points >= 0) m_points = static_cast<std::uint64_t>(points);
}

void CashShopData::RecvItem(PacketReader in) {
    constexpr int limited = 7;
    if (!Succeeded(in)) return;
    const int main = in.u8(), part = in.u8();
    ShopItem item;
    item.key.board = in.u32();
    item.key.serial = in.u32();
    item.name = in.text(18);
    // Fields lie at fixed offsets, so the price is read from 36 however long the name is. The
    // reads move the reader on and must keep their order.
    item.price = in.at(36).u64();
    item.kind = ShopList::OfPart(part);
    if (in.sub() == limited) {
        // A limited item can be on two lists at once: among the limited offers and on the main or
        // side list.
        item.lists = 1U << ShopList::Limited;
        // Needs the kind as the server sent it, so it has to come before the next line overwrites
        // it.
        if (item.kind == ShopList::Main || item.kind == ShopList::Side) item.lists |= 1U << item.kind;
        item.kind = ShopList::Limited;
        item.open = in.u8();
        const std::string from = in.text(21), to = in.at(67).text(21);
        item.period = from + "~ " + to;
        item.left = in.at(89).i16();
        item.most = in.i16();
        m_game.world.log.Print(
            "RECV::F_LIMIT_SPECIAL_ITEM MainType %d SubType %d BoardID %d Serial %d Name %s "
            "Point %I64d Start %s end %s Open %d Cur/Max %d/%d",
            main, part, item.key.board, item.key.serial, GameText{item.name}, item.price, GameText{from},
            GameText{to}, item.open, item.left, item.most);
    } else {
        item.lists = 1U << item.kind;
        m_game.world.log.Print(
            "RECV::F_NORMAL_ITEM MainType %d SubType %d BoardID %d Serial %d Name %s Point %I64d", main, part,
            item.key.board, item.key.serial, GameText{item.name}, item.price);
    }
    m_shelves.Add(item);
}

void CashShopData::RecvNotice(PacketReader in) {
    constexpr std::size_t most = 5;
    if (!Succeeded(in)) return;
    const std::string news = in.rest();
    m_game.world.log.Print("RECV::F_NOTICE data %s", GameText{news});
    for (const std::string& line : SplitString(news, "\n", true)) {
        // Removing the line before counting lets a repeated one move to the end without pushing
        // another out: with five lines and one of them repeated, there are still five.
        std::erase(m_notice, line); // the server repeats it at each visit
        if (m_notice.size() == most) m_notice.erase(m_notice.begin());
        m_notice.push_back(line);
    }
}

void CashShopData::RecvHistory(PacketReader in) {
    if (!Succeeded(in)) return;
    Bought bought{};
    bought.status = in.u8();
    bought.who = in.text(12);
    // An amount of 0 or less counts as one piece.
    bought.amount = std::max<int>(1, in.at(21).i16());
    bought.key.board = in.u32();
    bought.key.serial = in.u32();
    bought.price = in.u64();
    bought.date = in.text(19);
    bought.name = in.at(59).rest();
    m_game.world.log.Print("RECV::F_BUY_HISTORY %d %d %s %I64d %d %d %s %s", bought.key.board,
                           bought.key.serial, GameText{bought.who}, bought.price, bought.status,
                           bought.amount, GameText{bought.date}, GameText{bought.name});
    m_history.Add(std::move(bought));
}

void CashShopData::RecvListEnd(PacketReader in) {
    if (!Succeeded(in)) return;
    const int part = in.u8(), category = in.u8();
    m_game.world.log.Print("RECV::F_LIST_END MainCmd %d SubCmd %d", category, part);
    constexpr int orderLines = 13;
    // This end belongs to the lines of an open order, not to a list, so the bits of the awaited
    // lists stay as they are.
    if (part == orderLines) {
        const bool opens = openOrder.EndLines();
        if (m_waits.lists == 0) Show();
        if (opens) Say(ShopSays::Order);
        return;
    }
    constexpr std::pair<int, int> lists[] = {
        {1, ShopList::Main},    {3, ShopList::Limited}, {4, ShopList::Side}, {5, 2}, {6, 3}, {7, 4}, {8, 5},
        {10, ShopList::History}};
    const auto ended = std::ranges::find(lists, part, &std::pair<int, int>::first);
    // Parts without an entry in the table are ignored.
    if (ended == std::end(lists)) return;
    const int list = ended->second;
    // Has to be read before the bit is cleared below. It is false for a list that ends after the
    // patience has run out; such a list becomes known but does not turn the page.
    const bool wasAwaited = Waits() && (m_waits.lists >> list & 1) != 0;
    m_known |= 1U << list;
    m_waits.lists &= ~(1U << list);
    if (m_page != ShopPage::Closed && wasAwaited) {
        // The limited list comes with three categories: 6 leads to the main page, 5 to the page of
        // limited offers, and 0 leaves the page as it is.
        if (list == ShopList::Side || (list == ShopList::Limited && category == SpecialsCategory))
            m_page = ShopPage::Main;
        else if (list >= ShopList::FirstCategory &&
                 (list != ShopList::Limited || category == LimitedCategory))
            m_page = list + 1;
    }
    // The dates are compared as text, the greatest first. Sorting waits for the end of the list,
    // when the records are complete.
    if (list == ShopList::History) std::ranges::sort(m_history.End(), std::greater{}, &Bought::date);
    // With several lists open, the page appears once the last of them has ended.
    if (m_waits.lists == 0) Show();
}

// Leaves out lines whose goods are not on the shelves, though they stay in m_cart. Callers can
// thus use Find without a check. The pointers lead into the cart and must not be kept across a
// change to it.
std::vector<CartLine*> CashShopData::cart() {
    std::vector<CartLine*> lines;
    for (CartLine& line : m_cart.lines())
        if (m_shelves.Find(line.key)) lines.push_back(&line);
    return lines;
}

// Counts ticked lines only: three pieces at 500 and an unticked line give 1500.
std::uint64_t CashShopData::CartTotal() {
    return Sum(cart(), [this](const CartLine* line) {
        return line->ticked ? m_shelves.Find(line->key)->price * static_cast<unsigned>(line->amount) : 0;
    });
}

// Something can become limited while it lies in the cart.
bool CashShopData::IsLimited(const CartLine& line) const {
    const ShopItem* item = m_shelves.Find(line.key);
    return item && item->limited();
}

void CashShopData::SetCartAmount(CartLine& line, int amount) {
    // Limited goods keep their amount; for others 0 becomes 1 and 250 becomes 100.
    if (!IsLimited(line)) line.amount = std::clamp(amount, 1, MostAmount);
}

void CashShopData::StepCartAmount(CartLine& line, int by) {
    if (IsLimited(line)) return;
    const int before = line.amount;
    // Adding 100 keeps the dividend from going negative: from 1 a step down gives (0 - 1 + 100) %
    // 100 + 1 = 100, and from 100 a step up gives 1.
    line.amount = (before - 1 + by + MostAmount) % MostAmount + 1; // after the largest amount follows 1
    // The total includes this line if it is ticked, so the step is made first and taken back if
    // the points do not suffice.
    if (by > 0 && CartTotal() > m_points) line.amount = before;
}

void CashShopData::RemoveFromCart() {
    // The keys are copied out first, because Remove changes the lines to which the pointers from
    // cart() lead.
    std::vector<ShopKey> keys;
    for (const CartLine* line : cart())
        if (line->ticked) keys.push_back(line->key);
    m_cart.Remove(keys);
}

void CashShopData::Inspect(const ShopItem& item) {
    if (!TakeClick() || !item.HasSome()) return;
    // Keeps a pointer into the shelves for PutIntoCart; Reset clears it.
    m_inspected = &item;
    m_game.ui.playSound(PopupSound);
    m_game.ui.windows.ShowWindow(1, CashItemDetailView::Id);
}

void CashShopData::PutIntoCart() {
    if (!m_inspected || m_inspected->limited()) return;
    Say(m_cart.Add(m_inspected->key) ? ShopSays::InCart : ShopSays::CartFull);
}

void CashShopData::Choose(const ShopItem* item) {
    if (!item || !item->IsForSale() || !TakeClick()) return;
    m_purchase = {{item}};
    // A total equal to the points is still affordable.
    Say(PurchaseTotal() > m_points ? ShopSays::TooPoor : ShopSays::BuyOne);
}

void CashShopData::ChooseCart() {
    if (!TakeClick()) return;
    m_purchase.clear();
    // Ticked goods that are not for sale are passed over, and the rest can still be bought.
    for (const CartLine* line : cart())
        if (const ShopItem* item = m_shelves.Find(line->key); line->ticked && item->IsForSale())
            m_purchase.push_back({item, line->amount});
    if (m_purchase.empty()) return;
    Say(PurchaseTotal() > m_points ? ShopSays::TooPoor
        : m_purchase.size() > 1    ? ShopSays::BuySeveral
                                   : ShopSays::BuyOne);
}

std::uint64_t CashShopData::PurchaseTotal() const {
    return Sum(m_purchase,
               [](const Line& line) { return line.item->price * static_cast<unsigned>(line.amount); });
}

void CashShopData::SetAmount(std::size_t line, int amount) {
    if (line >= m_purchase.size() || m_purchase[line].item->limited()) return;
    // Amounts above 100 keep the remainder, unlike in the cart: 250 becomes 50, and 200 leaves 0,
    // which is raised to 1.
    m_purchase[line].amount = std::max(1, amount <= MostAmount ? amount : amount % MostAmount);
}

void CashShopData::StepAmount(std::size_t line, int by) {
    if (line >= m_purchase.size() || PurchaseTotal() > m_points) return;
    // Wraps within 1 to 100 as in StepCartAmount, so SetAmount takes the result unchanged.
    SetAmount(line, (m_purchase[line].amount - 1 + by + MostAmount) % MostAmount + 1);
}

void CashShopData::Buy() {
    if (m_purchase.empty()) return;
    // Checked again, since amounts and points can change while the message is open.
    if (PurchaseTotal() > m_points) return Say(ShopSays::TooPoor);
    // Empties the purchase before anything is sent, so a second call finds nothing to buy. Each
    // line goes out as a packet of its own, and the cart keeps its lines until RecvBought.
    for (const auto& [item, amount] : std::exchange(m_purchase, {})) {
        const auto [board, serial] = item->key;
        Send(PacketWriter{Main, 14}.u32(board).u32(serial).u16(static_cast<unsigned>(amount)),
             Sprintf("SEND::T_TMP_BUY_OK ID %d Serial %d Amount %d", board, serial, amount));
    }
    m_game.ui.windows.ShowWindow(0, CashShopFront::Id);
    m_game.ui.windows.ShowWindow(0, CashItemDetailView::Id);
}

void CashShopData::AskOrder() {
    if (!TakeClick() || Waits()) return;
    AskPoints(); // the shop may never have been open
    openOrder.AskLines();
}

void CashShopData::RecvBought(PacketReader in) {
    if (!Succeeded(in)) return;
    m_game.world.log.Write("RECV::F_BUY_OK");
    // Only the goods of the confirmed order leave the cart; other lines stay.
    m_cart.Remove(openOrder.TakeConfirmed());
    Say(ShopSays::Bought);
    if (m_page == ShopPage::Cart) Show();
}

void CashShopData::Say(int what) const {
    if (what <= ShopSays::TooPoor) m_game.ui.playSound(PopupSound);
    // Closing first makes the window open anew even if it already shows a message.
    m_game.ui.windows.ShowWindow(0, CashShopFront::Id);
    m_game.ui.windows.ShowWindow(what, CashShopFront::Id);
}

void CashShopData::EndSaying() {
    // The mode tells which message is being answered, so it is read before the window closes.
    const int said = m_game.ui.windows.GetWindow(CashShopFront::Id)->mode();
    // An order leaves before the window is closed here; what follows is up to Confirm.
    if (said == ShopSays::Order) return openOrder.Confirm();
    m_game.ui.windows.ShowWindow(0, CashShopFront::Id);
    if (said != ShopSays::ServerGone) return;
    openOrder.End();
    Close();
}

// Takes the result from the front of the packet. The reader is passed by reference, so a handler
// must call this once, before it reads its own fields.
bool CashShopData::Succeeded(PacketReader& in) const { return CashShopResultCheck(m_game.ui, in.i8()); }
