/*
 * Builds the shop's main window from callbacks that ask ItemStore for its state, so turned pages,
 * searches and answers from the server show up without building anything anew. A shelf knows
 * nothing but its slot number and looks up the goods there each time. While one of the smaller
 * panes is open, nearly all controls are disabled, so the goods can't change beneath an order.
 * Show lets the window open only for a merchant with goods, OnOpen then starts the visit in the
 * store, and OnClose ends it.
 */
#include "ItemStore/New_Store_Window.h"

#include "ItemStore/StoreLook.h"
#include "ItemStore/StorePanes.h"

namespace {

using StoreLook::Faces, StoreLook::Words, StoreLook::Sheet;
constexpr TextId NameWord{Words, 6}, MoneyWord{Words, 15}, SearchWord{Words, 24}, PurseWord{Words, 8},
    BuyWord{Words, 9}, LeftWord{Words, 36}, SoldOutWord{Words, 42};

// The amount boxes take 104 to 107, one for each shelf, right behind the search box.
constexpr int SearchBox = 103, FirstAmountBox = 104;
constexpr auto Centre = Align::Centre;

// The shelves on the background aren't evenly spaced.
struct Shelf {
    // All of these are positions in the window, not offsets from at. Names and limits have no
    // field here; AddShelf places them relative to at.
    Point at, picture, less, more, amount, prices;
};
constexpr Shelf Shelves[ItemStore::InView] = {
    {{29, 80}, {40, 82}, {62, 221}, {113, 221}, {74, 218}, {161, 84}},
    {{406, 80}, {416, 82}, {440, 221}, {491, 221}, {452, 218}, {537, 84}},
    {{29, 248}, {40, 252}, {62, 389}, {113, 389}, {74, 386}, {160, 252}},
    {{406, 248}, {416, 252}, {440, 389}, {491, 389}, {452, 386}, {537, 252}},
};

} // namespace

New_Store_Window::New_Store_Window(Ui& ui, const World& world, ItemStore& store)
    : window{ui, {.id = Id, .images = StoreLook::Files(), .background = {Sheet, 0, 28}, .size = Screen}},
      m_world{world}, m_store{store}, m_portraits{world} {
    AddButtons();
    AddTexts();
    for (int slot = 0; slot < ItemStore::InView; ++slot) AddShelf(slot);
}

void New_Store_Window::AddButtons() {
    // Used by all buttons here except the one that closes the window. The order button also waits
    // until a purchase on its way is settled.
    const ByNumber<bool> isFree = [this] { return !StorePane::IsAnyOpen(m_ui); };
    Buttons({
        {1222,
         {27, 18},
         Faces(20, 21, 22),
         [this](int tab) {
             // Turning to the tab that is already open would throw away its cart, page and search
             // result.
             if (tab != m_store.current()) m_store.Turn(tab);
         },
         {.count = 6,
          .step = {123, 0},
          .when = [this](int tab) { return m_store.Sells(tab); },
          .enabled = isFree,
          .checked = [this](int tab) { return tab == m_store.current(); }}},
        {1232, {777, 1}, Faces(35, 36, 37), [this] { Hide(); }, {.key = Key::Escape}},
        {1233, {36, 54}, Area(15, 15), [this] { m_store.byMoney = false; }, {.enabled = isFree}},
        {1234, {120, 54}, Area(15, 15), [this] { m_store.byMoney = true; }, {.enabled = isFree}},
        {1235, {339, 49}, Faces(23, 24, 25), [this] { Search(m_ui.edits[SearchBox]); }, {.enabled = isFree}},
        {1236,
         {631, 49},
         Faces(12, 13, 14),
         [this] { m_ui.windows.ShowWindow(1, New_Store_Window_ResourceView::Id); },
         {.enabled = isFree}},
        {1245, {342, 420}, Faces(7, 6, 4), [this] { m_store.TurnPage(-1); }, {.enabled = isFree}},
        {1246, {439, 420}, Faces(3, 2, 0), [this] { m_store.TurnPage(1); }, {.enabled = isFree}},
        {1247,
         {631, 423},
         Faces(12, 13, 14),
         [this] { Order(); },
         {.enabled = [this, isFree](int n) { return isFree(n) && !m_store.IsBuying(); }}},
    });
    Edits({{.slot = SearchBox, .area = Rect::at({205, 53}, {130, 20}), .onEnter = [this](EditBox& box) {
                Search(box);
            }}});
    // The same mark is drawn at one of two places, so exactly one of the two ways to search looks
    // chosen.
    Pictures({{{Sheet, 0, 31}, {36, 54}, {.when = [this] { return !m_store.byMoney; }}},
              {{Sheet, 0, 31}, {120, 54}, {.when = [this] { return m_store.byMoney; }}}});
}

void New_Store_Window::AddTexts() {
    // The names use the same step and condition as the tab buttons, so they stay on them: tab 2
    // has its button at 27 + 246 = 273 and its name at 90 + 246 = 336. Change both together.
    Texts({
        {[this](int tab) { return m_store.tab(tab).name; },
         {90, 25},
         Centre,
         "",
         {.count = 6, .step = {123, 0}, .when = [this](int tab) { return m_store.Sells(tab); }}},
        {NameWord, {54, 55}},
        {MoneyWord, {138, 55}},
        {SearchWord, {365, 55}, Centre},
        {PurseWord, {700, 54}, Centre},
        {BuyWord, {700, 429}, Centre},
        {[this] { return Sprintf("%d / %d", m_store.page() + 1, m_store.pages()); }, {400, 428}, Centre},
    });
}

void New_Store_Window::AddShelf(int slot) {
    const Shelf& shelf = Shelves[slot];
    // The sources below use At(slot) without testing for null. They rely on a condition that is
    // false for an empty slot, so any new one needs it too.
    const ByNumber<bool> isFilled = [this, slot] { return m_store.At(slot) != nullptr; };
    const ByNumber<bool> isFree = [this, isFilled](int n) {
        return isFilled(n) && !StorePane::IsAnyOpen(m_ui);
    };
    // Makes the click handler for one button. The limits are left to Choose: a step below 0 stays
    // at 0, and one above the limit is taken back with a message.
    const auto step = [this, slot](int by) {
        return [this, slot, by] {
            if (const auto* goods = m_store.At(slot)) m_store.Choose(slot, goods->chosen + by);
        };
    };
    Pictures({{{Sheet, 0, 33}, shelf.at},
              {[this, slot] { return m_portraits.Get(m_store.At(slot)->item); },
               shelf.at + Point{11, 3},
               {.when = isFilled, .fit = {ItemPortraits::Side, ItemPortraits::Side}}}});
    // The ids fill gaps between those in AddButtons: slot 3 gets 1231 for the picture and 1243 and
    // 1244 for the amount. A fifth shelf would collide with 1232 and 1245.
    Buttons({
        {1228 + slot,
         shelf.picture,
         Area(106, 106),
         [this, slot] {
             m_store.Inspect(slot);
             m_ui.windows.ShowWindow(1, New_Store_Window_StuffDetailView::Id);
         },
         {.enabled = isFree}},
        {1237 + 2 * slot, shelf.less, Faces(38, 38, 39), step(-1), {.when = isFilled, .enabled = isFree}},
        {1238 + 2 * slot, shelf.more, Faces(40, 40, 41), step(1), {.when = isFilled, .enabled = isFree}},
    });
    Numbers({{.slot = FirstAmountBox + slot,
              .area = Rect::at(shelf.amount, {36, 16}),
              .value = [this, slot] { return static_cast<std::uint64_t>(m_store.At(slot)->chosen); },
              .onTake =
                  [this, slot](int, std::uint64_t pieces) {
                      // The number is cut down while it still has 64 bits, because a huge one
                      // could turn negative as an int. Choose then applies the stricter limits of
                      // the goods.
                      m_store.Choose(slot, static_cast<int>(std::min<std::uint64_t>(pieces, 999)));
                  },
              .align = Centre,
              .options = {.when = isFilled, .enabled = isFree}}});
    // Goods without a limit show neither text. With 3 left the number appears, with 0 left the
    // sold-out text.
    const auto isLimited = [this, slot](bool soldOut) {
        return ByNumber<bool>{[this, slot, soldOut] {
            const StoreGoods* goods = m_store.At(slot);
            return goods && goods->left && (*goods->left == 0) == soldOut;
        }};
    };
    Texts({{[this, slot] { return Sprintf("%s %d", Text(LeftWord), *m_store.At(slot)->left); },
            shelf.at + Point{80, 95},
            Centre,
            "",
            {.when = isLimited(false)}},
           {SoldOutWord, shelf.at + Point{65, 95}, Centre, "", {.when = isLimited(true)}},
           {[this, slot] { return m_store.At(slot)->name; },
            shelf.at + Point{65, 120},
            Centre,
            "",
            {.when = isFilled}}});
    AddPrices(slot, shelf.prices);
}

void New_Store_Window::AddPrices(int slot, Point at) {
    // Null for a cell without a price as well as for an empty slot, so this one test covers both.
    const auto price = [this, slot](int number) -> const StoreGoods::Price* {
        const StoreGoods* goods = m_store.At(slot);
        const auto place = static_cast<std::size_t>(number);
        return goods && place < goods->prices.size() ? &goods->prices[place] : nullptr;
    };
    // A price names its money by the index in the current tab. Valid only where price isn't null,
    // which the condition of the grid ensures.
    const auto money = [this, price](int number) -> const StoreMoney& {
        return m_store.tab().moneys[price(number)->money];
    };
    RowOptions grid{.count = 6, .step = {120, 50}, .columns = 2};
    // Drawn before the condition is set, so all six frames appear even where there is no price.
    // What follows fills only the cells that have one.
    Pictures({{{Sheet, 0, 34}, at, grid}});
    grid.when = [price](int number) { return price(number) != nullptr; };
    Pictures({{[this, money](int number) { return StoreLook::Icon(m_ui, m_world, money(number)); },
               at + Point{8, 6}, grid}});
    Texts({{[money](int number) { return money(number).name; }, at + Point{77, 9}, Centre, "", grid},
           {[price](int number) { return Sprintf("x %lld", price(number)->amount); }, at + Point{77, 29},
            Centre, "", grid}});
}

// A request to open becomes one to close when the merchant has nothing to sell, so OnOpen can
// count on a shop.
void New_Store_Window::Show(int mode) { window::Show(m_store.IsThere() ? mode : 0); }

void New_Store_Window::OnOpen(int) {
    m_ui.windows.close_window_kind(Panel::Any);
    m_ui.windows.close_all_windows(0, Id);
    // The hooks stay in m_held until OnClose clears them.
    m_held = {m_ui.held.Window(WindowId::WellPaper), m_ui.held.World()};
    m_store.Open();
}

void New_Store_Window::OnClose() {
    // The message box and the panes belong to this visit and would otherwise stay on the screen
    // without a shop behind them. A purchase on its way isn't dropped by Close, so its result
    // still counts.
    m_ui.windows.ShowWindow(0, WindowId::GameMessageBox);
    StorePane::CloseAll(m_ui);
    m_held.clear();
    m_store.Close();
}

void New_Store_Window::Search(EditBox& box) {
    m_store.Search(box.text());
    // The box is emptied even if the text was too short to search for.
    box.SetText("");
}

void New_Store_Window::Order() {
    // If Order fails, it has already told the player why, so nothing else opens.
    if (m_store.Order()) m_ui.windows.ShowWindow(1, New_Store_Window_Buy_Confirm::Id);
}
