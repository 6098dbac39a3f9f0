/*
 * Lays out the bag as a scrolling grid of card places, with orders, a menu for a single card and
 * buttons to two other windows. m_rows.first is the top row in view. The locks, the row numbers
 * and the menu add it, times the number of columns, to turn a cell on the screen into a number in
 * the bag. The menu remembers the serial of the card it was opened on, and its entries work with
 * that serial.
 */
#include "Cards/UxCardInvenUI.h"

#include "Cards/UxCardEquipmentUI.h"
#include "Cards/UxCardMixUI.h"

namespace {

constexpr TextId UseHint{CardLook::Words, 17}, DetailHint{CardLook::Words, 45}, SetWord{CardLook::Words, 20},
    MixWord{CardLook::Words, 21};

} // namespace

UxCardInvenUI::UxCardInvenUI(Ui& ui, const GameTools& game, Cards& cards)
    : CardPageWindow{ui, game, cards, Id, 12} {
    constexpr int lock = 190;
    const CardBook& book = cards.book();
    const RowOptions cells{.count = Rows * Columns, .step = Step, .columns = Columns};
    auto locked = cells;
    // Places from room onward are locked. With room 30 and top row 3, cell 15 is number 30 and the
    // first one locked.
    locked.when = [this, &book](int cell) { return cell + m_rows.first * Columns >= book.room; };
    Pictures({{CardLook::Sign(lock), Corner, locked}});
    TakeCards(Cards::InBag);
    CardSlots(
        {.at = Corner, .options = cells, .scroll = &m_rows},
        [&book](int number) { return book.InBag(number); }, Cards::InBag);
    Scroll(m_rows, {{883, 884, 885}, {210, 145}, {210, 378}});
    AddOrders(886, 7);
    const auto open = [this](int wanted) {
        return [this, wanted] {
            // The closing comes first, so that it can't take away the window asked for.
            m_ui.windows.close_all_windows();
            m_cards.Open(wanted);
        };
    };
    Buttons({{898, {24, 410}, CardLook::Button(21, 22, 23), open(UxCardEquipmentUI::Id)},
             {899, {121, 410}, CardLook::Button(21, 22, 23), open(UxCardMixUI::Id)}});
    Texts({
        {UseHint, {115, 108}, Align::Centre},
        {DetailHint, {115, 123}, Align::Centre},
        {SetWord, {65, 420}, Align::Centre},
        {MixWord, {162, 420}, Align::Centre},
        {[&book] { return Sprintf("$P$9%d / $P$9%d", book.CountInBag(), book.room); },
         {182, 394},
         Align::Centre},
        {[this](int row) { return std::to_string((row + m_rows.first) * Columns); },
         {188, 164},
         Align::Centre,
         "",
         {.count = Rows,
          .step = {0, 64},
          .first = 1,
          .when = // hidden when a card covers it
          [this, &book](int row) {
              // Row 2 of an unscrolled bag ends at number 9 and is labelled 10. With 7 cards that
              // place is empty, so the label shows if room is above 9.
              const int last = (row + m_rows.first) * Columns - 1;
              return last >= book.CountInBag() && last < book.room;
          },
          .font = FontSlot::Title}},
    });
    AddMenu();
}

void UxCardInvenUI::AddMenu() {
    // Only the server knows what the last three entries do.
    const auto use = [this](int sub) { return [this, sub] { m_cards.SendUse(sub, m_menuOf); }; };
    Menu({{894, Word(22), [this] { m_cards.Select(m_menuOf); }},
          {895, Word(23), use(14)},
          {896, Word(50), use(16)},
          {897, Word(52), use(17)}},
         [this](Point at) {
             const Point cell = at - area().origin() - Corner;
             // Negative values must be turned away before the division, which rounds toward zero
             // and would put -5 in column 0.
             if (cell.x < 0 || cell.y < 0 || cell.x >= Step.x * Columns || cell.y >= Step.y * Rows)
                 return false;
             const Card* card =
                 m_cards.book().InBag((cell.y / Step.y + m_rows.first) * Columns + cell.x / Step.x);
             m_menuOf = card ? card->serial : 0;
             return card != nullptr;
         });
}

void UxCardInvenUI::OnOpen(int mode) {
    CardPageWindow::OnOpen(mode);
    m_rows.MoveTo(0);
}
