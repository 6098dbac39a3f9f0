/*
 * Draws the shop's dialogs as modes of one window: buying one item or several, the open order, the
 * guide and the short messages. The constructor adds the controls for all modes at once, and each
 * control names the modes it belongs to. OnOpen picks the board and position for the mode, and
 * DrawContent passes on the lengths of the lists. Texts come from CashShopData through callbacks,
 * and the buttons act on it or on its OpenOrder, so the amount box is the one place here with its
 * own copy of an amount.
 */
#include "CashShop/CashShopFront.h"

#include "CashShop/ShopLook.h"
#include "Support/Lines.h"

namespace {

using namespace ShopLook;
using namespace ShopSays;

constexpr int AmountBox = 82, LineStep = 59;
constexpr auto Centre = Align::Centre, Left = Align::Left, Right = Align::Right;

// The looks of all dialogs, in the order of ShopSays. Only the short messages have a text here.
struct Kind {
    int board;
    Point at;
    int text = 0;
    // Height of the text's first line. InCart uses 100, which leaves room for the item's icon at
    // 55.
    int firstLine = 46;
};
constexpr Kind Message(int text, int firstLine = 46) { return {77, {300, 140}, text, firstLine}; }
constexpr Kind Kinds[] = {{},
                          {75, {250, 45}},
                          {76, {250, 45}},
                          Message(9, 100),
                          Message(8),
                          {73, {144, 40}},
                          {78, {144, 40}},
                          Message(67),
                          Message(66, 76),
                          Message(68),
                          Message(69),
                          Message(70),
                          Message(71),
                          Message(72),
                          Message(73),
                          Message(74),
                          Message(75),
                          Message(76)};
// OnOpen uses the mode as an index, so a number without a name, such as 8, still needs its entry.
// Last is 17, which makes 18 entries with the empty one for 0.
static_assert(std::size(Kinds) == Last + 1);
// The modes whose entries come from Message(). A new message must be added here too, or it gets no
// text, no OK and no close button.
const std::vector<int> Messages{3, 4, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17};

} // namespace

// The callbacks capture this, and world and shop are kept by reference. Both must outlive the
// window, and the window must stay at its address.
CashShopFront::CashShopFront(Ui& ui, const World& world, CashShopData& shop)
    : window{ui, {.id = Id, .background = Board(77)}}, m_world{world}, m_shop{shop}, m_portraits{world} {
    AddButtons();
    AddOneItem();
    AddSeveralItems();
    AddOrder();
    AddTexts();
}

// Escape closes each mode from 1 to 17. Enter answers messages, the guide and the order, but a
// purchase gets no key for its buy button.
void CashShopFront::AddButtons() {
    // Closing calls neither EndSaying nor Cancel, so an order that waits for confirmation goes on
    // waiting.
    const auto close = [this](const char* name, int x, std::vector<int> modes) {
        Buttons({{name,
                  {x, 0},
                  CloseButton,
                  [this] { Hide(); },
                  {.modes = std::move(modes), .key = Key::Escape}}});
    };
    close("CloseBuy", 280, {BuyOne, BuySeveral});
    close("CloseMessage", 180, Messages);
    close("CloseWide", 492, {Information, Order});
    // The same call answers a message, the guide and the order; the window passes no mode along.
    const auto confirm = [this](const char* name, Point at, std::vector<int> modes) {
        AddLabelled(
            *this,
            {name, at, Small, [this] { m_shop.EndSaying(); }, {.modes = std::move(modes), .key = Key::Enter}},
            OwnText("确定"));
    };
    confirm("Ok", {75, 162}, Messages);
    confirm("OkInformation", {231, 367}, {Information});
    confirm("OkOrder", {390, 368}, {Order});
    AddLabelled(*this, {695, {447, 368}, Small, [this] { m_shop.openOrder.Cancel(); }, {.modes = {Order}}},
                OwnText("取消"));
    AddLabelled(*this, {696, {99, 352}, Wide, [this] { m_shop.Buy(); }, {.modes = {BuyOne, BuySeveral}}},
                BuyWord());
}

ImgRecord CashShopFront::Icon(const ShopItem& item) const {
    return m_world.data.itemPictures.Icon(m_world.data.itemImages.IconOf(item.key.serial));
}

const CashShopData::Line* CashShopFront::LineAt(int row) const {
    const auto number = static_cast<std::size_t>(m_purchase.first + row);
    return number < m_shop.purchase().size() ? &m_shop.purchase()[number] : nullptr;
}
// Works like LineAt, but doesn't look at whether the order is complete; the rows in AddOrder check
// that themselves.
const OpenOrder::Line* CashShopFront::OrderAt(int row) const {
    const auto number = static_cast<std::size_t>(m_order.first + row);
    return number < m_shop.openOrder.lines().size() ? &m_shop.openOrder.lines()[number] : nullptr;
}

void CashShopFront::AddOneItem() {
    // The callbacks with these options dereference LineAt(0) unchecked, so they need this
    // condition.
    const RowOptions one{.modes = {BuyOne}, .when = [this] { return LineAt(0) != nullptr; }};
    Pictures({{Board(83), {75, 30}, one},
              {[this] { return m_portraits.Get(LineAt(0)->item->key.serial); }, {94, 57}, one}});
    // Makes the handler for one step up or down. The edit box has its own text, so the resulting
    // amount is read back from the shop and written into it.
    const auto step = [this](int by) {
        return [this, by] {
            m_shop.StepAmount(0, by);
            if (LineAt(0)) m_ui.edits[AmountBox].SetText(std::to_string(LineAt(0)->amount));
        };
    };
    Buttons({{700, {222, 262}, Less, step(-1), one}, {704, {222, 250}, More, step(1), one}});
    Edits({{.slot = AmountBox,
            .area = Rect::at({190, 255}, {28, 16}),
            .onChange =
                [this](EditBox& box) {
                    // The box has a mode but no condition like the other controls, so the line is
                    // checked here.
                    if (!LineAt(0)) return;
                    // Limited before the cast to int. Typing 5000 passes on 999, and if the shop
                    // settles on another amount, the box is rewritten to show that one.
                    const auto typed = std::min<std::uint64_t>(box.number(), 999);
                    m_shop.SetAmount(0, static_cast<int>(typed));
                    // An empty box counts as 1, but isn't filled in while the player types.
                    if (const int amount = LineAt(0)->amount;
                        typed != 0 && typed != static_cast<unsigned>(amount))
                        box.SetText(std::to_string(amount));
                },
            .modes = {BuyOne}}});
    Texts({{[this] { return LineAt(0)->item->name; }, {147, 36}, Centre, "", one},
           {[this] { return Points(LineAt(0)->item->price); }, {147, 172}, Centre, "", one},
           {Word(m_shop, AmountWord), {60, 255}, Left, "", one}});
    AddTotals({BuyOne}, {230, 280, 305});
}

void CashShopFront::AddSeveralItems() {
    // The three rows stay where they are, 59 apart. Scrolling changes the line that LineAt finds
    // for each of them.
    const RowOptions rows{.count = 3, .step = {0, LineStep}, .modes = {BuySeveral}, .when = [this](int row) {
                              return LineAt(row) != nullptr;
                          }};
    Pictures({{Board(80), {20, 30}, rows},
              {[this](int row) { return Icon(*LineAt(row)->item); }, {31, 41}, rows}});
    Texts({{[this](int row) { return LineAt(row)->item->name; }, {135, 45}, Centre, "", rows},
           {[this](int row) { return Points(LineAt(row)->item->price); }, {135, 58}, Centre, "", rows},
           {[this](int row) { return std::to_string(LineAt(row)->amount); }, {232, 52}, Centre, "", rows}});
    Scroll(m_purchase, {{697, 698, 699}, {274, 33}, {274, 198}, {}, {.modes = {BuySeveral}}});
    AddTotals({BuySeveral}, {240, 270, 305});
}

// What the player has, what the order costs, and what would be left.
void CashShopFront::AddTotals(std::vector<int> modes, std::array<int, 3> lines) {
    // The array holds the heights of the three rows from top to bottom, because the two purchase
    // boards place them differently.
    const RowOptions row{.modes = std::move(modes)};
    Texts({{Word(m_shop, OwnedWord), {60, lines[0]}, Left, "", row},
           {[this] { return Money(m_shop.points()); }, {222, lines[0]}, Right, "", row},
           {Word(m_shop, TotalWord), {60, lines[1]}, Left, "", row},
           {[this] { return Cost(m_shop.PurchaseTotal()); }, {222, lines[1]}, Right, "", row},
           {Word(m_shop, RestWord), {60, lines[2]}, Left, "", row},
           {[this] { return Money(Rest(m_shop.points(), m_shop.PurchaseTotal())); },
            {222, lines[2]},
            Right,
            "",
            row}});
}

void CashShopFront::AddOrder() {
    const RowOptions order{.modes = {Order}};
    // Rows appear only when the order is complete, and their cross buttons with them. CancelLine
    // makes the same check.
    const RowOptions rows{.count = 11, .step = {0, 26}, .modes = {Order}, .when = [this](int row) {
                              return m_shop.openOrder.IsComplete() && OrderAt(row) != nullptr;
                          }};
    Buttons({{708,
              {440, 70},
              Cross,
              [this](int row) { m_shop.openOrder.CancelLine(static_cast<std::size_t>(m_order.first + row)); },
              rows}});
    Scroll(m_order, {{"OrderUp", "OrderDown", "OrderThumb"}, {489, 53}, {489, 341}, {}, order});
    constexpr std::pair<int, int> titles[] = {{OrderKindTitle, 35},
                                              {AmountTitle, 130},
                                              {OrderItemTitle, 200},
                                              {OrderPriceTitle, 310},
                                              {OrderSumTitle, 405}};
    for (const auto& [word, x] : titles) Texts({{Word(m_shop, word), {x, 44}, Left, "", order}});
    Texts({{[this](int row) {
                // The clamp keeps the number within the list names from Main to Limited, whatever
                // kind the item has.
                return m_shop.Word(
                    ListName + std::clamp<int>(OrderAt(row)->item.kind, ShopList::Main, ShopList::Limited));
            },
            {35, 70},
            Left,
            "",
            rows},
           {[this](int row) { return Sprintf(m_shop.Word(Pieces), OrderAt(row)->amount); },
            {140, 70},
            Centre,
            "",
            rows},
           {[this](int row) { return OrderAt(row)->item.name; }, {210, 70}, Centre, "", rows},
           {[this](int row) { return Money(OrderAt(row)->item.price); }, {320, 70}, Centre, "", rows},
           {[this](int row) {
                // RecvOrderLine makes the amount at least 1, so the cast can't turn a negative
                // number into a huge one.
                return Money(OrderAt(row)->item.price * static_cast<unsigned>(OrderAt(row)->amount));
            },
            {415, 70},
            Centre,
            "",
            rows},
           {Word(m_shop, TotalWord), {30, 370}, Left, "", order},
           {[this] {
                const auto total = m_shop.openOrder.Total();
                return total == 0 ? "$A 0$0" : Cost(total);
            },
            {192, 370},
            Right,
            "",
            order},
           {Word(m_shop, RestWord), {200, 370}, Left, "", order},
           {[this] { return Money(Rest(m_shop.points(), m_shop.openOrder.Total())); },
            {362, 370},
            Right,
            "",
            order}});
}

void CashShopFront::AddTexts() {
    // There may be no inspected item, and the condition guards the dereference.
    Pictures({{[this] { return Icon(*m_shop.inspected()); },
               {83, 55},
               {.modes = {InCart}, .when = [this] { return m_shop.inspected() != nullptr; }}}});
    for (const int says : Messages)
        Texts({{Word(m_shop, Kinds[says].text),
                {100, Kinds[says].firstLine},
                Centre,
                "",
                {.modes = {says}, .line = 20}}});
    Texts({{Word(m_shop, GuideTitle), {252, 44}, Centre, "", {.modes = {Information}}},
           {[this] {
                // Each paragraph is split at its line breaks and every piece gets one again, so
                // the next paragraph starts on a new line even when the text doesn't end with a
                // break.
                std::string page;
                for (int paragraph = FirstGuide; paragraph <= LastGuide; ++paragraph)
                    for (const std::string& line : SplitString(m_shop.Word(paragraph), "\n", true))
                        page += line + "\n";
                return page;
            },
            {28, 80},
            Left,
            "",
            {.modes = {Information}, .line = 20}}});
}

// The cast makes a negative mode huge, so it takes the last entry, as does a mode above 17,
// instead of reading outside Kinds.
void CashShopFront::OnOpen(int says) {
    const Kind& kind = Kinds[std::min<std::size_t>(static_cast<std::size_t>(says), std::size(Kinds) - 1)];
    SetBackground(Board(kind.board));
    SetPos(kind.at);
    m_purchase.first = m_order.first = 0;
    if (says != BuyOne || !LineAt(0))
        return m_ui.edits.focus_edit(
            EditControlTable::Chat); // so that Enter answers, and doesn't search again
    m_ui.edits[AmountBox].SetText(std::to_string(LineAt(0)->amount));
    m_ui.edits.focus_edit(AmountBox);
}

void CashShopFront::DrawContent(const Canvas& canvas) {
    // Set on each draw, so that scrolling follows lines that were added or cancelled since the
    // last one.
    m_purchase.SetCount(static_cast<int>(m_shop.purchase().size()));
    m_order.SetCount(static_cast<int>(m_shop.openOrder.lines().size()));
    // The amounts have dark boxes with a light edge on the right and below.
    const auto box = [&canvas](Rect area, Colour edge, Colour inside) {
        // The edge fills the whole area first, and the inside then leaves one pixel free: 76 by 22
        // gets an inside of 75 by 21.
        canvas.Fill(area, edge);
        canvas.Fill({area.left, area.top, area.right - 1, area.bottom - 1}, inside);
    };
    if (mode() == BuyOne) box(Rect::at({145, 250}, {76, 22}), Argb(0xBEC8C8C8), Argb(0xFA000000));
    // The boxes lie at heights 50, 109 and 168, with the same step as the rows in AddSeveralItems.
    // The first missing line ends the loop, since none can follow it.
    for (int row = 0; mode() == BuySeveral && row < m_purchase.visible && LineAt(row); ++row)
        box(Rect::at({220, 50 + LineStep * row}, {29, 16}), Argb(0xFF828282), Argb(0xFF000000));
}
