/*
 * Builds the smaller panes in front of the shop window: the order with its price, the last
 * question before buying, the purse, and the details of one item. An order passes from the confirm
 * pane through CheckOrder to the notice, whose answer closes both. The panes take what they show
 * from ItemStore through callbacks, so an answer from the server that arrives late appears while
 * they are open. Base class functions treat them as one group, which the shop window uses to lock
 * its controls and to clear up.
 */
#include "ItemStore/StorePanes.h"

#include "ItemStore/StoreLook.h"

namespace {

using StoreLook::Faces, StoreLook::Words, StoreLook::Sheet;
constexpr TextId ListTitle{Words, 13}, ItemHeading{Words, 14}, NeededHeading{Words, 16},
    OwnedHeading{Words, 20}, ListQuestion{Words, 12}, SureQuestion{Words, 10}, CheckAdvice{Words, 11},
    ConfirmWord{Words, 18}, CancelWord{Words, 19}, PurseTitle{Words, 8}, IconHeading{Words, 21},
    AmountHeading{Words, 22}, MoneyHeading{Words, 15}, DetailTitle{Words, 23};

constexpr auto Centre = Align::Centre;
constexpr ButtonLook AnswerLook = Faces(8, 9, 10);

} // namespace

// Goes through all ids from the confirm pane to the notice, and CloseAll uses the same two ends. A
// new pane belongs to the group only if its id lies between them.
bool StorePane::IsAnyOpen(const Ui& ui) {
    for (int id = New_Store_Window_Buy_Confirm::Id; id <= New_Store_Window_Buy_Notice::Id; ++id)
        if (ui.windows.IsShown(id)) return true;
    return false;
}

void StorePane::CloseAll(Ui& ui) {
    ui.windows.CloseAllOf(New_Store_Window_Buy_Confirm::Id, New_Store_Window_Buy_Notice::Id);
}

void StorePane::Show(int mode) {
    if (mode != 0) m_ui.edits.focus_edit(EditControlTable::Chat); // so that Enter answers, and doesn't search
    window::Show(mode);
}

New_Store_Window_Buy_Confirm::New_Store_Window_Buy_Confirm(Ui& ui, const World& world, ItemStore& store)
    : StorePane{ui,
                world,
                store,
                {.id = Id, .images = StoreLook::Files(), .background = {Sheet, 0, 29}, .at = {135, 97}}} {
    // The notice uses Enter and Escape as well. While it is open, this pane's buttons are disabled
    // and leave the keys to it, and the lines can't be changed while the question stands.
    const ByNumber<bool> isUnasked = [this] {
        return !m_ui.windows.IsShown(New_Store_Window_Buy_Notice::Id);
    };
    Buttons({
        {1257,
         {163, 250},
         AnswerLook,
         [this] {
             // The price may not have arrived yet. CheckOrder stops the player only if the hero is
             // known to have too little or no line is taken.
             if (m_store.CheckOrder()) m_ui.windows.ShowWindow(1, New_Store_Window_Buy_Notice::Id);
         },
         {.enabled = isUnasked, .key = Key::Enter}},
        {1258, {275, 250}, AnswerLook, [this] { Hide(); }, {.enabled = isUnasked, .key = Key::Escape}},
    });
    const auto line = [this](int i) -> const ItemStore::Line& { return At(m_store.lines(), i); };
    // Shows all lines of the order. A line that the player has removed keeps its row and gets
    // picture 32 instead of 31, so another click can put it back.
    List({.scroll = m_scroll,
          .at = {18, 75},
          .step = 22,
          .columns = {{PictureSource{[line](int i) {
                           return PictureId{Sheet, 0, line(i).taken ? 31 : 32};
                       }},
                       {0, 0}},
                      {[line](int i) { return line(i).goods->name; }, {23, 2}},
                      {[line](int i) { return Sprintf("x %d", line(i).amount); }, {138, 2}}},
          .row = {175, 17},
          .onClick = [this](int i) { m_store.Toggle(static_cast<std::size_t>(i)); },
          .options = {.enabled = isUnasked}});
    Scroll(m_scroll, {{1254, 1255, 1256}, {198, 73}, {198, 189}});
    Texts({
        {ListTitle, {254, 19}},
        {ItemHeading, {76, 51}},
        {MoneyHeading, {248, 51}},
        {NeededHeading, {355, 51}},
        {OwnedHeading, {465, 51}},
        {SureQuestion, {270, 219}, Centre},
        {ListQuestion, {270, 234}, Centre},
        {ConfirmWord, {200, 260}},
        {CancelWord, {315, 260}},
    });
    AddSums();
}

void New_Store_Window_Buy_Confirm::AddSums() {
    const auto money = [this](int i) -> const StoreMoney& { return At(m_store.tab().moneys, i); };
    // Reads the optional without a test, so it may run only where the condition of the rows holds.
    const auto sum = [this](int i) { return At(*m_store.sums(), i); };
    // Money i of the tab and sum i of the answer belong together. After each change of the order
    // the rows vanish until the new sums are there, and unused kinds of money get no row.
    const RowOptions rows{.count = 6, .step = {0, 22}, .when = [this, money](int i) {
                              return m_store.sums() && money(i).kind != StoreMoney::None;
                          }};
    // The first number of a sum stands below NeededHeading, the second below OwnedHeading.
    Texts({{[money](int i) { return money(i).name; }, {275, 77}, Centre, "", rows},
           {[sum](int i) { return std::to_string(sum(i).first); }, {387, 77}, Centre, "", rows},
           {[sum](int i) { return std::to_string(sum(i).second); }, {489, 77}, Centre, "", rows}});
}

void New_Store_Window_Buy_Confirm::OnOpen(int) {
    m_scroll.first = 0;
    // Counting once is enough: Order has filled the lines before this pane opens, and Toggle only
    // marks lines without removing them.
    m_scroll.SetCount(static_cast<int>(m_store.lines().size()));
}

New_Store_Window_Buy_Notice::New_Store_Window_Buy_Notice(Ui& ui, const World& world, ItemStore& store)
    : StorePane{ui,
                world,
                store,
                {.id = Id, .images = StoreLook::Files(), .background = {Sheet, 0, 30}, .at = {268, 177}}} {
    Buttons({{1264, {24, 80}, AnswerLook, [this] { Answer(true); }, {.key = Key::Enter}},
             {1265, {136, 80}, AnswerLook, [this] { Answer(false); }, {.key = Key::Escape}}});
    Texts({{SureQuestion, {33, 28}},
           {CheckAdvice, {42, 48}},
           {ConfirmWord, {62, 90}},
           {CancelWord, {176, 90}}});
}

// Either answer closes the confirm pane too, so a refusal ends the whole order and not just the
// question. The numbers chosen on the shelves stay, since only a new list resets them.
void New_Store_Window_Buy_Notice::Answer(bool buys) {
    // Buy copies the taken lines and sends them before the windows close, so closing them can't
    // affect what is bought.
    if (buys) m_store.Buy();
    Hide();
    m_ui.windows.ShowWindow(0, New_Store_Window_Buy_Confirm::Id);
}

New_Store_Window_ResourceView::New_Store_Window_ResourceView(Ui& ui, const World& world, ItemStore& store)
    : StorePane{ui,
                world,
                store,
                {.id = Id, .images = StoreLook::Files(), .background = {Sheet, 0, 26}, .at = {481, 44}}} {
    constexpr int otherNames = 24; // the texts from here on are the names of the kinds of money
    Buttons({{1259, {279, 1}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    List({.scroll = m_scroll,
          .at = {35, 88},
          .step = 44,
          .columns = {
              {PictureSource{[this](int i) { return StoreLook::Icon(m_ui, m_world, Row(i)); }}, {0, 0}},
              {[this](int i) { return std::to_string(Row(i).owned); }, {79, 10}, Centre},
              {[this](int i) {
                   // An item that serves as payment has its own name. The other kinds get theirs
                   // from the texts: kind 2 uses text 24 + 2 = 26.
                   const StoreMoney& money = Row(i);
                   return money.kind == StoreMoney::Thing ? money.name : Text(Words, otherNames + money.kind);
               },
               {169, 10},
               Centre}}});
    Scroll(m_scroll, {{1260, 1261, 1262}, {278, 84}, {278, 337}});
    Texts({{PurseTitle, {155, 22}, Centre},
           {IconHeading, {50, 63}, Centre},
           {AmountHeading, {114, 63}, Centre},
           {MoneyHeading, {210, 63}, Centre}});
}

void New_Store_Window_ResourceView::OnOpen(int) {
    // The row count isn't set here, because DrawContent does that each time.
    m_scroll.first = 0;
    // Asks anew on each opening. Until the answer comes, a tab that was counted before shows its
    // old amounts, and one that wasn't shows an empty list.
    m_store.AskMoney();
}

// The server's answer can come at any time.
void New_Store_Window_ResourceView::DrawContent(const Canvas&) {
    // The rows are copied anew for each drawing, without unused kinds of money. Three entries with
    // an unused one in the middle give two rows without a gap, so a row number isn't an index into
    // the tab's moneys.
    m_rows.clear();
    if (m_store.tab().counted)
        for (const StoreMoney& money : m_store.tab().moneys)
            if (money.kind != StoreMoney::None) m_rows.push_back(money);
    m_scroll.SetCount(static_cast<int>(m_rows.size()));
}

New_Store_Window_StuffDetailView::New_Store_Window_StuffDetailView(Ui& ui, const World& world,
                                                                   ItemStore& store)
    : StorePane{ui,
                world,
                store,
                {.id = Id, .images = StoreLook::Files(), .background = {Sheet, 0, 27}, .at = {162, 102}}},
      m_portraits{world} {
    // Nothing is inspected after a click on an empty slot or after the store has forgotten the
    // visit. The sources below use the pointer directly and rely on this condition.
    const ByNumber<bool> isThere = [this] { return m_store.inspected() != nullptr; };
    Buttons({{1263, {441, 1}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    Pictures({{[this] { return m_portraits.Get(m_store.inspected()->item); }, {37, 91}, {.when = isThere}}});
    Texts({{DetailTitle, {233, 26}, Centre},
           {[this] { return m_store.inspected()->name; }, {91, 210}, Centre, "", {.when = isThere}},
           {[this] { return m_store.Describe(*m_store.inspected()); },
            {175, 90},
            Align::Left,
            "",
            {.when = isThere, .line = 24}}});
}
