/*
 * Draws the shop window and hands the player's clicks to Shopping, which supplies the goods and
 * the next mode. One window serves all shops: its mode selects a ShopKind and, within that, the
 * page, the list or the summary. The constructor lays out the controls of all modes at once, and
 * their options tell in which modes and under which conditions they appear. OnOpen prepares the
 * state for a new mode, Confirm moves on to the next one, and DrawContent adds the details of the
 * selected line.
 */
#include "Shop/Shop.h"

#include "Graphic/TextCodes.h"
#include "Play/Items/ItemDetail.h"
#include "Shop/ShopDetail.h"
#include "Shop/ShopPages.h"
#include "Support/At.h"

namespace {

constexpr TextId ArenaPoints{453, 48}, ArenaMoney{453, 65};
// The lists of the five shops that take tokens, and the names of their tokens.
constexpr std::pair<int, TextId> Tokens[] = {
    {37, {443, 0}}, {38, {443, 1}}, {39, {443, 2}}, {40, {443, 3}}, {41, {443, 4}}};

constexpr Point Row{0, 38}; // distance between two lines of goods

// Collects the modes that play one part in their own ShopKind. With &ShopKind::list, a mode is
// kept if the kind found for it names that same mode as its list. Modes without a kind are
// skipped.
std::vector<int> ModesOf(int ShopKind::*part) {
    std::vector<int> modes;
    for (int mode = 1; mode <= LastShopMode; ++mode)
        if (const ShopKind* kind = FindShopKind(mode); kind && kind->*part == mode) modes.push_back(mode);
    return modes;
}

// The modes in which the hero can buy. The hero's own stall isn't among them.
std::vector<int> Baskets() {
    auto modes = ModesOf(&ShopKind::list);
    std::erase(modes, OwnStall);
    return modes;
}

// A list has its own board, and a summary has one with points if its kind exchanges points. Pages,
// other summaries and modes without a kind share the plain one.
PictureId Board(int mode) {
    enum { Plain, WithList, WithPoints };
    const ShopKind* kind = FindShopKind(mode);
    if (kind && kind->list == mode) return {"Shop", 0, WithList};
    return {"Shop", 0, kind && kind->summary == mode && ExchangesPoints(*kind) ? WithPoints : Plain};
}

} // namespace

void ShopDoor::Show(int mode) {
    if (mode != 0) ui().windows.ShowWindow(id(), Shop::Id);
}

// Loading the sheet here gives the window the size of its picture 0. If that fails, it is 230 by
// 460.
Shop::Shop(Ui& ui, const GameTools& game, Shopping& shopping)
    : window{ui,
             {.id = Id,
              .images = {{"Shop", "data\\inter\\ShopUI.dat"},
                         {"quest", "data\\quest\\quest.dat", ImageFile::TextureList}},
              .size = ui.images.Load("Shop", ImageFile::Grouped, "data\\inter\\ShopUI.dat")
                          ? ui.Picture({"Shop", 0, 0}).size
                          : Size{230, 460}}},
      m_game{game}, m_shopping{shopping}, m_scroll{shopping.lines} {
    Pictures({{[this] { return Board(mode()); }, {0, 0}}});
    AddIntroductions(*this, shopping);
    AddList();
    AddIcons();
    AddNumbers();
    AddPurse();
    AddSummaries();
    AddButtons();
}

void Shop::AddList() {
    const RowOptions here{.modes = ModesOf(&ShopKind::list)};
    const auto isSelected = [this](int line) { return line == static_cast<int>(m_selected); };
    const auto price = [this](int line) {
        const std::string amount = "$1" + Money(Goods(line).price);
        return m_shopping.kind()->purse == Purse::Points ? amount + " $6P" : amount;
    };
    List({.scroll = m_scroll,
          .at = {54, 103},
          .step = Row.y,
          .columns = {{[this](int line) { return Goods(line).item.name; }, {66, 4}, Align::Centre, "$6"},
                      {price, {66, 21}, Align::Centre}},
          .row = {106, 37},
          .chosen = isSelected,
          .onClick = [this](int line) { Select(line); },
          .lights = {.chosen = Argb(0x4000E8A4)},
          .options = here});
    // Has no columns: it only lights up the 37 by 37 cell at the icon of the selected line, in
    // another colour than the text.
    List({.scroll = m_scroll, // drawn behind the icons
          .at = {16, 102},
          .step = Row.y,
          .columns = {},
          .row = {37, 37},
          .chosen = isSelected,
          .lights = {.chosen = Argb(0x6000FFFF)},
          .options = here});
    Scroll(m_scroll, {{"Up", "Down", "Thumb"}, {212, 94}, {212, 367}, {}, here});
}

void Shop::AddIcons() {
    Slots({.at = {16, 103},
           .content = [this](int line) -> std::optional<SlotContent> {
               // There can be more visible rows than goods; those stay empty.
               if (line >= static_cast<int>(m_shopping.goods().size())) return {};
               const equip_data& item = Goods(line).item;
               return SlotContent{.id = item.serial,
                                  .icon = m_game.world.data.itemPictures.Icon(item.icon_index),
                                  .name = item.name,
                                  .amount = mode() == OthersStall ? item.amount : 1,
                                  .endurance = item.endurance};
           },
           .onClick = [this](int line) { Select(line); },
           .scroll = &m_scroll,
           .options = {.count = m_scroll.visible, .step = Row, .columns = 1, .modes = Baskets()}});
}

// How many of each line the player has chosen.
void Shop::AddNumbers() {
    // at() throws on a row without goods, so both uses below take their options from `rows`, whose
    // condition asks HasLine.
    const auto chosen = [this](int row) { return m_shopping.goods().at(LineAt(row)).unitsChosen; };
    // Splits the lines between two displays: a field to type into where any number can be chosen,
    // and plain text where the shop sells one of each.
    const auto rows = [this](const std::vector<int>& modes, bool oneOfEach) {
        return RowOptions{
            .count = m_scroll.visible, .step = Row, .modes = modes, .when = [this, oneOfEach](int row) {
                return HasLine(row) && m_shopping.sellsOneOfEach() == oneOfEach;
            }};
    };
    Numbers({{.slot = 10,
              .area = {165, 108, 193, 122},
              .value = [chosen](int row) { return static_cast<std::uint64_t>(chosen(row)); },
              .onTake = [this](int row, std::uint64_t units) { m_shopping.SetCount(LineAt(row), units); },
              .most = [] { return std::uint64_t{MostUnits}; },
              .align = Align::Centre,
              .style = "$6",
              .options = rows(Baskets(), false)}});
    Texts({{[chosen](int row) { return std::to_string(chosen(row)); },
            {179, 108},
            Align::Centre,
            "$6",
            rows(ModesOf(&ShopKind::list), true)}});
}

// Shows the money, points or items that pay for the goods, and how much the hero carries.
void Shop::AddPurse() {
    const auto lists = ModesOf(&ShopKind::list);
    for (int mode : lists)
        if (const int picture = FindShopKind(mode)->currencyPicture; picture > 0)
            Pictures({{{"Shop", 0, picture}, {14, 388}, {.modes = {mode}}}});
    constexpr Point currency{43, 390}; // names what pays
    // Mode 43 deals in money or points, depending on sells(). In mode 42 each line has a currency
    // of its own, so the name follows the selected line, and is empty without one.
    Texts({{[this] { return OwnedText(); }, {212, 391}, Align::Right, "", {.modes = lists}},
           {[this] { return WeightText(); }, {212, 409}, Align::Right, "", {.modes = lists}},
           {[this] { return Text(m_shopping.sells() ? ArenaMoney : ArenaPoints); },
            currency,
            Align::Centre,
            "$9$P",
            {.modes = {43}}},
           {[this] { return selected() ? selected()->currencyName : ""; },
            currency,
            Align::Centre,
            "$9$P",
            {.modes = {42}}}});
    for (const auto& [list, name] : Tokens)
        Texts({{name, currency, Align::Centre, "$9$P", {.modes = {list}}}});
}

void Shop::AddSummaries() {
    const auto summaries = ModesOf(&ShopKind::summary);
    const auto column = [this](std::string SummaryLine::*part) {
        return [this, part](int line) { return At(m_summary, line).*part; };
    };
    List({.scroll = m_summaryScroll,
          .at = {0, 112},
          .step = 16,
          .columns = {{column(&SummaryLine::whole), {115, 0}, Align::Centre},
                      {column(&SummaryLine::count), {88, 0}, Align::Centre},
                      {column(&SummaryLine::price), {142, 0}, Align::Centre}},
          .options = {.modes = summaries}});
    Scroll(m_summaryScroll,
           {{"SummaryUp", "SummaryDown", "SummaryThumb"}, {215, 96}, {215, 407}, {}, {.modes = summaries}});
}

void Shop::AddButtons() {
    const auto baskets = Baskets(), summaries = ModesOf(&ShopKind::summary);
    auto pages = ModesOf(&ShopKind::page);
    // OnOpen asks for the goods at once when a kind has no introduction, so those pages need no
    // buttons.
    std::erase_if(pages, [](int mode) { return !HasIntroduction(*FindShopKind(mode)); });
    // While m_shopping waits, neither of the two questions can be asked.
    const auto isFree = [this] { return !m_shopping.waits(); };
    // Decides between two buttons: number 11 if the keeper also buys, otherwise Back.
    const auto buys = [this] {
        const ShopKind* kind = m_shopping.kind();
        return kind && !BuysNothing(*kind, m_shopping.keeper());
    };
    const auto hide = [this] { Hide(); };
    const auto confirm = [this] { Confirm(); };
    const auto there = [this](int row) { return HasLine(row) && !m_shopping.sellsOneOfEach(); };
    const RowOptions rows{.count = m_scroll.visible, .modes = baskets, .when = there};
    GameButtons({
        {10, [this] { m_shopping.AskWhatThereIs(); }, {.modes = pages, .enabled = isFree}},
        {11, [this] { m_shopping.AskWhatCanBeSold(); }, {.modes = pages, .when = buys, .enabled = isFree}},
        {12, hide, {.modes = baskets}},
        {13, [this](int row) { m_shopping.Remove(LineAt(row)); }, rows},
        {20, [this](int row) { m_shopping.Add(LineAt(row)); }, rows},
        {52, confirm, {.modes = baskets}},
    });
    Buttons({
        {"Close",
         {209, 1},
         CloseButton,
         hide,
         {.when = [this] { return mode() != OwnStall; }, .key = Key::Escape}},
        {"Back", {173, 428}, CancelButton, hide, {.modes = pages, .when = [buys] { return !buys(); }}},
        {"ConfirmAll", {117, 428}, OkButton, confirm, {.modes = summaries}},
        {"CancelAll", {173, 428}, CancelButton, hide, {.modes = summaries}},
    });
}

// The kind is looked up from `mode`, because OnShown tells m_shopping of the new mode only at the
// end. An unknown mode is logged and hides the window again.
void Shop::OnOpen(int mode) {
    constexpr int smith = 1, merchant = 2; // while they explain, a click doesn't reach the world
    const ShopKind* kind = m_shopping.KindOf(mode);
    m_allClicks = mode == smith || mode == merchant ? m_ui.held.World() : nullptr;
    if (!kind) {
        m_ui.log.Print("There is no shop %d", mode);
        return Hide();
    }
    m_ui.windows.ShowWindow(0, WindowId::ItemTrade);
    m_ui.windows.close_all_windows(0, Id);
    m_selected = 0;
    m_scroll.MoveTo(0);
    if (mode == kind->list) m_shopping.EmptyBasket(); // the old basket may have been for another purse
    // The summary is a snapshot of the basket, made on each opening in this mode. The list in
    // AddSummaries reads only m_summary.
    if (mode == kind->summary) {
        m_summary = SumUp(*kind, m_shopping.goods(), m_ui.texts);
        m_summaryScroll.SetCount(static_cast<int>(m_summary.size()));
        m_summaryScroll.MoveTo(0);
    }
    if (mode == kind->page && !HasIntroduction(*kind)) m_shopping.AskWhatThereIs();
    m_shopping.OnShown(mode);
}

// Mode 0 tells m_shopping that nothing is shown any more. The hold on clicks ends here too.
void Shop::OnClose() {
    m_allClicks.reset();
    m_shopping.OnShown(0);
}

const MarketSlot& Shop::Goods(int line) const { return At(m_shopping.goods(), line); }

void Shop::Select(int line) {
    m_selected = static_cast<std::size_t>(line);
    // A click also toggles the line here, since such shops have no field for a number.
    if (m_shopping.sellsOneOfEach()) m_shopping.Toggle(m_selected);
    const MarketSlot* slot = selected(); // a stall shows new goods before this list has them
    if (slot && mode() == OwnStall) m_game.itemDetail.Toggle(slot->item, ItemDetail::Own);
    if (slot && mode() == OthersStall) m_game.itemDetail.Toggle(slot->item, ItemDetail::Shop);
}

void Shop::OnGone(std::size_t line) {
    if (line < m_selected) --m_selected;
    m_ui.presses.OnRows(Id, Rect::at({0, 103}, {area().width(), Row.y * m_scroll.visible}));
}

// Null when the list is empty or has become shorter than the selection, so callers check it before
// use.
const MarketSlot* Shop::selected() const {
    const auto& goods = m_shopping.goods();
    return m_selected < goods.size() ? &goods[m_selected] : nullptr;
}

// The amount that pays for the goods, now and after the purchase.
std::string Shop::OwnedText() const {
    const auto& goods = m_shopping.goods();
    const ShopKind& kind = *m_shopping.kind();
    const MarketSlot* line = selected();
    const bool ownCurrency = kind.purse == Purse::OwnItem && line;
    // Where lines have currencies of their own, only those with the selected currency are added,
    // because the others take nothing from this amount.
    const auto total = ownCurrency ? TotalIn(goods, line->currencyId).price : Total(goods).price;
    const bool sells = m_shopping.sells();
    const auto owned = sells ? m_game.world.own.gold : m_shopping.Owned(line);
    // The numbers are unsigned, so a total above what is owned is cut and leaves 0. With 500 owned
    // and goods for 120, buying leaves 380 and selling makes 620.
    const auto after = sells ? owned + total : owned - std::min(owned, total);
    const char sign = sells ? '+' : '-';
    if (kind.purse == Purse::Gold || kind.purse == Purse::GoldAndPoints)
        return total == 0 ? Money(owned) : Sprintf("($0%c%s) %s", sign, Money(total), Money(after));
    return total == 0 ? "$6" + std::to_string(owned) : Sprintf("$2($6%c%I64u$2) $8%I64u", sign, total, after);
}

std::string Shop::WeightText() const {
    const auto& own = m_game.world.own;
    // Shows the load as it would be after the deal: 80 carried of 100, with 30 chosen, reads
    // 110/100 when buying and 50/100 when selling.
    const auto chosen = Total(m_shopping.goods()).weight;
    const auto carried = std::int64_t{own.own_weight};
    return Sprintf("$1%d$2/$3%d",
                   m_shopping.sells() ? std::max<std::int64_t>(carried - chosen, 0) : carried + chosen,
                   own.own_max_weight);
}

void Shop::Confirm() {
    // ConfirmBasket returns the mode to show next. The same mode again leaves the window as it is;
    // another one goes to the same window id, so the page changes without a second window.
    if (const int next = m_shopping.ConfirmBasket(mode()); next != mode()) m_ui.windows.ShowWindow(next, Id);
}

void Shop::DrawContent(const Canvas& canvas) {
    const ShopKind* kind = m_shopping.kind();
    const MarketSlot* slot = selected();
    // The details belong to the list alone, and need a line to describe.
    if (!kind || mode() != kind->list || !slot) return;
    DrawSlotIcon(canvas, {13, 30},
                 {.id = slot->item.serial,
                  .icon = m_game.world.data.itemPictures.Icon(slot->item.icon_index),
                  .endurance = slot->item.endurance});
    constexpr int middle = 129;
    // The width is twice the distance from the centre to the right edge, less 4: 2 * (230 - 129) -
    // 4 = 198 in a window 230 wide.
    const TextStyle inWindow{.align = Align::Centre, .width = 2 * (area().width() - middle) - 4};
    const auto lines = mode() == BallShop ? DescribeBall(*slot, m_shopping.PointsFor(m_selected), ui().texts)
                                          : DescribeGoods(*slot, ExchangesPoints(*kind), ui().texts);
    for (const auto& [y, text] : lines) canvas.Text({middle, y}, text, inWindow);
}
