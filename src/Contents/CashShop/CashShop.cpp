/*
 * Builds the controls of the shop's pages once, in the constructor, and ties them to the pages on
 * which they appear. The controls hold no goods themselves: their callbacks look up the item, cart
 * line or purchase record of a place at the moment they run. Clicks go to CashShopData, which
 * turns the page and shows this window again with the page as its mode. Shelves, cart and history
 * share one scroll model, so DrawContent has to set its counts for the current page, and new
 * contents have to bring it back to the top.
 */
#include "CashShop/CashShop.h"

#include "CashShop/CashShopFront.h"
#include "CashShop/ShopLook.h"

namespace {

using namespace ShopLook;
using namespace ShopPage;

constexpr int SearchBox = 72, FirstAmountBox = 73;
constexpr auto Centre = Align::Centre, Right = Align::Right;
// Pages that show goods in the same way; the numbers are the categories.
const std::vector<int> Listed{3, 4, 5, 6, Limited, Results};
// Waits is left out, so the points, which use this list, are not shown while the shop waits for
// the server.
const std::vector<int> AllPages{Main, 3, 4, 5, 6, Limited, Cart, History, Results};

// Rows visible at once. They must agree with the row counts that AddCart, AddHistory and AddShelf
// give their controls, or scrolling would end too early or too late.
constexpr int RowsOf(int page) { return page == Cart ? 8 : page == History ? 10 : 2; }

} // namespace

// The two AddShelf calls also fill m_shelves, which DrawContent reads later to find the limited
// offers on the screen.
CashShop::CashShop(Ui& ui, const World& world, CashShopData& shop)
    : window{ui, {.id = Id, .background = Board(68), .size = Screen}}, m_world{world}, m_shop{shop},
      m_portraits{world} {
    AddFrame();
    AddSorting();
    AddMainPage();
    AddShelf({{107, 62}, {151, 163}, 3, {Main}});
    // Four columns here and three on the main page; DrawContent uses the same two numbers to count
    // rows and must change with them.
    AddShelf({{117, 74}, {160, 173}, 4, Listed});
    AddCart();
    AddHistory();
    AddScroll("Main", {568, 52}, {568, 414}, {Main});
    AddScroll("Shelf", {762, 63}, {762, 403}, {3, 4, 5, 6, Limited, Results, Cart});
    AddScroll("History", {765, 50}, {765, 400}, {History});
    constexpr Milliseconds often = 50;
    // When the server stays silent, no message ends the waiting page, so the shop data has to be
    // polled.
    Every(often, [this] { m_shop.Update(); });
}

void CashShop::AddScroll(const char* name, Point from, Point to, const std::vector<int>& pages) {
    const std::string own = name;
    // The name "Main" gives the parts MainUp, MainDown and MainThumb. The three bars differ in
    // place and page but move the same m_scroll.
    Scroll(m_scroll, {{own + "Up", own + "Down", own + "Thumb"}, from, to, {}, {.modes = pages}});
}

void CashShop::AddFrame() {
    Pictures({{Board(84), {4, 425}},
              {Board(69), {100, 36}, {.modes = {Main}}},
              {Board(70), {100, 36}, {.modes = Listed}},
              {Board(71), {100, 36}, {.modes = {History}}},
              {Board(72), {100, 36}, {.modes = {Cart}}},
              {Board(85), {316, 58}, {.modes = {Cart}}}});
    Buttons({{603, {778, 0}, CloseButton, [this] { m_shop.Close(); }, {.key = Key::Escape}}});
    const auto add = [this](int number, Point at, const ButtonLook& look, TextSource caption,
                            ButtonAction action, ByNumber<bool> checked = {}) {
        AddLabelled(*this, {number, at, look, std::move(action), {.checked = std::move(checked)}},
                    std::move(caption));
    };
    add(604, {10, 86}, Tab, OwnText("刷新"), [this] { m_shop.Refresh(); });
    add(605, {272, 12}, Small, OwnText("搜索"), [this] { Search(); });
    add(606, {327, 12}, Wide, OwnText("商城网页"), [this] { m_shop.OpenWebPage(); });
    add(607, {674, 432}, Wide, OwnText("说明"), [this] { m_shop.Say(ShopSays::Information); });
    // A list has the number of its page less one, so page 3 takes the word ListName + 2.
    const auto nameOf = [this](int page) { return Word(m_shop, ListName + page - 1); };
    const struct {
        int number, page;
        TextSource caption;
    } tabs[] = {
        // From top to bottom.
        {608, Main, OwnText("首页")},
        {609, 3, nameOf(3)},
        {610, 4, nameOf(4)},
        {612, 6, nameOf(6)},
        {614, Cart, OwnText("购物车")},
        {615, History, OwnText("购买记录")},
        {616, Results, OwnText("搜索结果")},
        {611, 5, nameOf(5)},
        {613, Limited, nameOf(Limited)},
    };
    // The place in the table sets the height, not the button number: 608 stands at 116, 609 at 146
    // and the ninth, 613, at 356.
    for (int y = 116; const auto& [number, page, caption] : tabs) {
        // The page is captured by value because the table is gone by the time a tab is clicked.
        add(
            number, {10, y}, Tab, caption, [this, page] { m_shop.Turn(page); },
            [this, page] { return m_shop.page() == page; });
        y += 30;
    }
    // Enter in an empty box does nothing. The button 605 does pass an empty text on, and the shop
    // then turns to the results page with the last results.
    Edits({{.slot = SearchBox, .area = Rect::at({99, 15}, {168, 21}), .onEnter = [this](EditBox& box) {
                if (!box.empty()) Search();
            }}});
    Texts({{Word(m_shop, PointsWord), {463, 16}, Align::Left, "", {.modes = AllPages}},
           {[this] { return Money(m_shop.points()); }, {560, 15}, Right, "", {.modes = AllPages}}});
}

void CashShop::Search() {
    m_shop.Search(m_ui.edits[SearchBox].text());
    // A second search from the results page does not change the page, so OnOpen would leave the
    // list where it was scrolled.
    m_scroll.first = 0;
}

void CashShop::AddSorting() {
    Texts({{Word(m_shop, SortWord), {145, 50}, Align::Left, "", {.modes = Listed}}});
    // The three ways have the orders 1 to 3, the buttons 627 to 629 and the words from FirstOrder
    // on, in step with each other.
    for (int way = 0; const int left : {230, 335, 435}) {
        const auto order = static_cast<ShopOrder>(way + 1);
        const Point at{left, 50};
        // The clickable area begins a little outside the text: for the text at 230, 50 it starts
        // at 226, 47.
        Buttons({{627 + way,
                  at - Point{4, 3},
                  Area(94, 20),
                  [this, order] {
                      // Sorting refills the view without showing the window again, so the scroll
                      // position has to be reset here.
                      m_shop.SortBy(order);
                      m_scroll.first = 0;
                  },
                  {.modes = Listed}}});
        Texts({{[this, way, order] {
                    // The button under the text is asked for its state, since the text itself
                    // knows nothing of the mouse. The colour of the chosen order wins over the one
                    // for hovering.
                    const bool isNear = Button(627 + way).state == ButtonState::Hover;
                    return (m_shop.order() == order ? "$6"
                            : isNear                ? "$F"
                                                    : "") +
                           m_shop.Word(FirstOrder + way);
                },
                at,
                Align::Left,
                "",
                {.modes = Listed}}});
        ++way;
    }
}

// Finds the item at a visible place, counted row by row from the first row in sight. With 4
// columns, first row 2 and place 1 it is number 9 of the view. Places past the end give null,
// which is how the last row stays partly empty.
const ShopItem* CashShop::ItemAt(int place, int columns) const {
    const auto number = static_cast<std::size_t>(m_scroll.first * columns + place);
    return number < m_shop.view().size() ? m_shop.view()[number] : nullptr;
}

void CashShop::AddShelf(const Shelf& shelf) {
    m_shelves.push_back(shelf);
    const int columns = shelf.columns;
    // Columns is copied into the callbacks, which live on after this method has returned.
    const auto item = [this, columns](int place) { return ItemAt(place, columns); };
    // Picture, button and texts of one place share these options and so appear and vanish
    // together. The callbacks below dereference item(place) without a check and rely on this rule
    // being asked first.
    const RowOptions each{.count = 2 * columns,
                          .step = shelf.step,
                          .columns = columns,
                          .modes = shelf.pages,
                          .when = [item](int place) { return item(place) != nullptr; }};
    // Copies the common options and replaces one field, named by a pointer to member, so that the
    // original stays as it is for the other controls.
    const auto with = [&each](auto member, auto value) {
        RowOptions own = each;
        own.*member = value;
        return own;
    };
    // The new rule replaces the common one, so it has to repeat the check for an empty place
    // before it looks at the item.
    const auto when = [&](auto rule) {
        return with(&RowOptions::when,
                    ByNumber<bool>{[item, rule](int place) { return item(place) && rule(*item(place)); }});
    };
    // The main shelf is the one with a single page. The prefix keeps the names of the two shelves
    // apart: MainBuy%d and ShelfBuy%d.
    const std::string name = shelf.pages.size() == 1 ? "Main" : "Shelf";
    Pictures({{Board(83), shelf.at, each},
              {[this, item](int place) { return m_portraits.Get(item(place)->key.serial); },
               shelf.at + Point{20, 26}, each}});
    Buttons({{name + "Detail%d", shelf.at + Point{20, 26}, Area(107, 107),
              [this, item](int place) { m_shop.Inspect(*item(place)); }, each}});
    // The rule goes into enabled and not into when, so goods that are not for sale keep their
    // button but it cannot be used.
    AddLabelled(*this,
                {name + "Buy%d", shelf.at + Point{85, 138}, Small,
                 [this, item](int place) { m_shop.Choose(item(place)); },
                 with(&RowOptions::enabled,
                      ByNumber<bool>{[item](int place) { return item(place) && item(place)->IsForSale(); }})},
                BuyWord());
    const auto limited = when([](const ShopItem& one) { return one.limited(); });
    // Only the period runs over several lines, so it alone gets a line height.
    RowOptions period = limited;
    period.line = 16;
    Texts({{[item](int place) { return item(place)->name; }, shelf.at + Point{74, 6}, Centre, "", each},
           {[this, item](int place) {
                // The price gives way to the sold-out word as soon as nothing is left.
                return item(place)->HasSome() ? Points(item(place)->price) : m_shop.Word(SoldOutWord);
            },
            shelf.at + Point{42, 142}, Centre, "", each},
           {[item](int place) {
                const ShopItem& one = *item(place);
                return one.HasSome() ? Sprintf("$A%d/%d", one.left, one.most) : "$A0";
            },
            shelf.at + Point{25, 31}, Align::Left, "", limited},
           {[item](int place) {
                // The period reads "start~ end", and each space becomes a line break, so a space
                // inside the start or the end adds a further line. The copy keeps the item's own
                // text unchanged.
                std::string words = item(place)->period;
                std::ranges::replace(words, ' ', '\n');
                return words;
            },
            shelf.at + Point{74, 51}, Centre, "$8", period}});
}

// Special offers fill the lower row while the main list leaves it free.
void CashShop::AddMainPage() {
    // Gives null as soon as the main list has more than three goods, because the fourth needs the
    // lower row. Scrolling plays no part, so place 0 is the first special offer.
    const auto special = [this](int place) -> const ShopItem* {
        const auto& all = m_shop.specials();
        const auto number = static_cast<std::size_t>(place);
        return m_shop.view().size() <= 3 && number < all.size() ? all[number] : nullptr;
    };
    const RowOptions specials{.count = 3, .step = {151, 0}, .modes = {Main}, .when = [special](int place) {
                                  return special(place) != nullptr;
                              }};
    Pictures({{[this, special](int place) { return m_portraits.Get(special(place)->key.serial); },
               {127, 285},
               specials}});
    Buttons({{"Special%d",
              {127, 285},
              Area(107, 107),
              [this, special](int place) { m_shop.Inspect(*special(place)); },
              specials}});
    // The side list does not scroll either: its first six goods are shown and further ones are
    // left out.
    const auto side = [this](int place) -> const ShopItem* {
        const auto number = static_cast<std::size_t>(place);
        return number < m_shop.side().size() ? m_shop.side()[number] : nullptr;
    };
    const RowOptions rows{.count = 6, .step = {0, 59}, .modes = {Main}, .when = [side](int place) {
                              return side(place) != nullptr;
                          }};
    Pictures({{[this, side](int place) { return Icon(side(place)->key.serial); }, {606, 72}, rows}});
    // The areas are 59 high, just like the step, so they meet without a gap and a click anywhere
    // in a row counts.
    Buttons({{"Side%d",
              {590, 60},
              Area(194, 59),
              [this, side](int place) { m_shop.Inspect(*side(place)); },
              rows}});
    Texts({{[side](int place) { return side(place)->name; }, {704, 75}, Centre, "", rows},
           {[side](int place) { return Points(side(place)->price); }, {704, 88}, Centre, "", rows},
           {Word(m_shop, SpecialsTitle), {180, 44}, Align::Left, "", {.modes = {Main}}},
           {Word(m_shop, BestSellersTitle), {685, 44}, Centre, "", {.modes = {Main}}}});
}

// Rows count the lines that CashShopData::cart lets through. That list is built anew at each call,
// so the result is for immediate use; a row can hold another line, or none, at the next call.
CartLine* CashShop::CartAt(int row) const {
    const auto cart = m_shop.cart();
    const auto number = static_cast<std::size_t>(m_scroll.first + row);
    return number < cart.size() ? cart[number] : nullptr;
}

void CashShop::AddCart() {
    const RowOptions inCart{.modes = {Cart}};
    const RowOptions rows{.count = 8, .step = {0, 44}, .modes = {Cart}, .when = [this](int row) {
                              return CartAt(row) != nullptr;
                          }};
    // Find cannot fail for a line in sight, because cart() leaves out the lines whose goods are
    // not on the shelves.
    const auto item = [this](int row) { return m_shop.shelves().Find(CartAt(row)->key); };
    // For an empty cart this is true, so the box in the title row is then ticked.
    const auto isWholeTicked = [this] { return std::ranges::all_of(m_shop.cart(), &CartLine::ticked); };
    // The server may have taken the line away since the last frame.
    const auto on = [this](auto does) {
        return [this, does](int row) {
            if (CartLine* line = CartAt(row)) does(*line);
        };
    };
    // Both are copies because their checked rules differ: one for the whole cart, one for each
    // row. The latter checks the line itself and does not lean on the when rule.
    RowOptions all = inCart, boxes = rows;
    all.checked = isWholeTicked;
    boxes.checked = [this](int row) { return CartAt(row) && CartAt(row)->ticked; };
    // The numbers 630, 638 and 646 lie eight apart, one for each visible row, so a ninth row would
    // need new numbers.
    Buttons({
        {626,
         {322, 57},
         Box,
         [this, isWholeTicked] {
             // Decided once before the loop, while the ticks are still unchanged. With two of
             // three lines ticked this is true and the third is ticked too; with three of three it
             // is false and they are all cleared.
             const bool ticked = !isWholeTicked();
             for (CartLine* line : m_shop.cart()) line->ticked = ticked;
         },
         all},
        {630, {322, 86}, Box, on([](CartLine& line) { line.ticked = !line.ticked; }), boxes},
        {638, {605, 100}, Less, on([this](CartLine& line) { m_shop.StepCartAmount(line, -1); }), rows},
        {646, {619, 100}, More, on([this](CartLine& line) { m_shop.StepCartAmount(line, 1); }), rows},
    });
    AddLabelled(*this, {617, {147, 250}, Wide, [this] { m_shop.ChooseCart(); }, inCart}, BuyWord());
    AddLabelled(*this, {618, {147, 282}, Wide, [this] { m_shop.RemoveFromCart(); }, inCart}, OwnText("移除"));
    Pictures({{[this, item](int row) { return Icon(item(row)->key.serial); }, {408, 77}, rows}});
    Numbers({{.slot = FirstAmountBox,
              .area = Rect::at({604, 80}, {28, 16}),
              .value = [this](int row) { return static_cast<std::uint64_t>(CartAt(row)->amount); },
              .onTake =
                  [this](int row, std::uint64_t amount) {
                      // The typed number has 64 bits and is cut to 100 before the cast, so that a
                      // huge one does not turn negative. SetCartAmount then raises 0 to 1.
                      if (CartLine* line = CartAt(row))
                          m_shop.SetCartAmount(*line, static_cast<int>(std::min<std::uint64_t>(amount, 100)));
                  },
              .align = Centre,
              .options = rows}});
    // The row number follows the scrolling: with first row 3, the top line shows 4.
    Texts(
        {{[this](int row) { return std::to_string(m_scroll.first + row + 1); }, {359, 86}, Centre, "", rows},
         {[item](int row) { return item(row)->name; }, {511, 86}, Centre, "", rows},
         {[item](int row) { return Points(item(row)->price); }, {697, 86}, Centre, "", rows},
         {Word(m_shop, RowTitle), {360, 58}, Centre, "", inCart},
         {Word(m_shop, ItemTitle), {484, 58}, Centre, "", inCart},
         {Word(m_shop, AmountTitle), {617, 58}, Centre, "", inCart},
         {Word(m_shop, PriceTitle), {700, 58}, Centre, "", inCart},
         {Word(m_shop, OwnedWord), {115, 110}, Align::Left, "", inCart},
         {[this] { return Money(m_shop.points()); }, {280, 110}, Right, "", inCart},
         {Word(m_shop, TotalWord), {115, 170}, Align::Left, "", inCart},
         {[this] {
              const auto total = m_shop.CartTotal();
              // Nothing ticked, or nothing in the cart, gives 0, which has a fixed text of its
              // own.
              return total == 0 ? "$A 0$0" : Cost(total);
          },
          {280, 170},
          Right,
          "",
          inCart}});
}

void CashShop::AddHistory() {
    constexpr int states = 13;
    // Points into the history, whose records come from the server; null stands for a row past its
    // end.
    const auto bought = [this](int row) -> const CashShopData::Bought* {
        const auto number = static_cast<std::size_t>(m_scroll.first + row);
        return number < m_shop.history().size() ? &m_shop.history()[number] : nullptr;
    };
    // Null also when the goods are no longer on the shelves. The row still shows then, since name,
    // price and date come from the purchase record; it just has no button to buy again.
    const auto item = [this, bought](int row) {
        return bought(row) ? m_shop.shelves().Find(bought(row)->key) : nullptr;
    };
    const RowOptions rows{.count = 10, .step = {0, 33}, .modes = {History}, .when = [bought](int row) {
                              return bought(row) != nullptr;
                          }};
    RowOptions again = rows;
    // This replaces the rule of the rows, which is fine because item() checks the record first.
    again.when = [item](int row) { return item(row) && item(row)->IsForSale(); };
    Buttons({{"Again%d", {672, 71}, Small, [this, item](int row) { m_shop.Choose(item(row)); }, again}});
    Texts({{[this, bought](int row) {
                // Status 1 takes the word FirstStatus and 13 the word FirstStatus + 12. Other
                // numbers leave the column empty and never reach the word table.
                const int number = bought(row)->status;
                return number >= 1 && number <= states ? m_shop.Word(FirstStatus + number - 1) : "";
            },
            {147, 76},
            Centre,
            "",
            rows},
           {[bought](int row) { return bought(row)->who; }, {227, 76}, Centre, "", rows},
           {[this, bought](int row) { return Sprintf(m_shop.Word(Pieces), bought(row)->amount); },
            {317, 76},
            Right,
            "",
            rows},
           {[bought](int row) { return bought(row)->name; }, {397, 76}, Centre, "", rows},
           {[bought](int row) { return Money(bought(row)->price); }, {509, 76}, Centre, "", rows},
           {[bought](int row) { return bought(row)->date; }, {607, 76}, Centre, "", rows},
           {BuyWord(), {700, 76}, Centre, "", again}});
    // Pairs of a word and the x on which it is centred; these are set by hand and do not follow
    // from the columns above.
    constexpr std::pair<int, int> titles[] = {{StatusTitle, 145}, {HeroWord, 220},   {AmountTitle, 305},
                                              {GoodsWord, 415},   {PointsWord, 535}, {DateTitle, 635}};
    for (const auto& [word, x] : titles)
        Texts({{Word(m_shop, word), {x, 48}, Centre, "", {.modes = {History}}}});
}

ImgRecord CashShop::Icon(std::uint32_t serial) const {
    return m_world.data.itemPictures.Icon(m_world.data.itemImages.IconOf(serial));
}

void CashShop::OnClose() {
    // OnOpen fills this list only when it is empty, so it has to be emptied for the next opening
    // to take the holds again.
    m_held.clear();
    // Makes the next opening count as a change of page, whichever page comes first.
    m_lastPage = ShopPage::Closed;
    m_shop.Close(); // a journey knows only the window
}

// Runs at a change of page as well as at the first opening, so the holds are taken just once per
// visit.
void CashShop::OnOpen(int page) {
    if (m_held.empty()) m_held = {m_ui.held.Window(WindowId::WellPaper), m_ui.held.World()};
    // Stores the new page and compares the old one in one step. Waits counts as a page too: going
    // from 3 to Waits and back to 3 puts the list at the top again.
    if (std::exchange(m_lastPage, page) == page) return;
    m_scroll.first = 0;
    m_ui.edits.focus_edit(SearchBox);
}

void CashShop::DrawContent(const Canvas& canvas) {
    const int page = mode(), columns = page == Main ? 3 : 4;
    // Has to come before the count, because the shared model may still carry the rows of the last
    // page.
    m_scroll.visible = RowsOf(page);
    const auto things = static_cast<int>(m_shop.view().size());
    // Goods are rounded up to whole rows: 9 goods in 4 columns give (9 + 3) / 4 = 3 rows. Cart and
    // history have one entry per row.
    m_scroll.SetCount(page == Cart      ? static_cast<int>(m_shop.cart().size())
                      : page == History ? static_cast<int>(m_shop.history().size())
                                        : (things + columns - 1) / columns);
    // The period of a limited offer needs a dark background to be legible.
    for (const Shelf& shelf : m_shelves)
        for (int place = 0; place < 2 * shelf.columns && std::ranges::count(shelf.pages, page) > 0; ++place)
            if (const ShopItem* item = ItemAt(place, shelf.columns); item && item->limited())
                canvas.Fill(Rect::at(shelf.at + Point{21 + shelf.step.x * (place % shelf.columns),
                                                      48 + shelf.step.y * (place / shelf.columns)},
                                     {105, 36}),
                            Argb(0xA0000000));
    if (page == Waits) DrawWaitSign(canvas);
}

// A light runs along a row of squares in the middle of the empty page.
void CashShop::DrawWaitSign(const Canvas& canvas) const {
    constexpr int squares = 5, size = 8, step = 16;
    const Colour dark = Argb(0x50FFD070), bright = Argb(0xFFFFD070);
    // The light moves on each 200 ms and comes round once a second: at 1300 ms the step is 6, and
    // 6 % 5 lights the second square.
    const auto lit = static_cast<int>(m_ui.clock.GetElapsedMs() / 200 % squares);
    for (int i = 0; i < squares; ++i)
        canvas.Fill(Rect::at({364 + step * i, 236}, {size, size}), i == lit ? bright : dark);
}

// The shop's announcements move through a gap at the bottom.
void CashShop::DrawOver(const Canvas& canvas) {
    constexpr int begin = 560;
    const std::string notice = m_shop.Notice();
    // Returns before the position is changed, so the text goes on from the same place after a
    // wait.
    if (mode() == Waits || notice.empty()) return;
    // Moves one pixel to the left per drawing. A text 200 wide starts again once the position is
    // -201, when it has wholly left the gap. It then begins at 560, the width of the gap from 100
    // to 660, and so comes in from the right edge.
    if (--m_notice < -canvas.Width(notice)) m_notice = begin;
    canvas.Clipped({100, 433, 660, 452}).Text({100 + m_notice, 435}, notice);
}
