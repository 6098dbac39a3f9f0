/*
 * Shows the bag in a grid with three rows in view and lets the player mark cards and sell them
 * together. A click passes the card's serial to Cards, and the mark is kept with the card. The
 * counts, the sum and the signs over the cells are therefore worked out anew from the book at each
 * drawing. Marks are taken off when the window opens and when it closes.
 */
#include "Cards/UxCardSellUI.h"

#include "Graphic/TextCodes.h"

#include <algorithm>

namespace {

constexpr Point Corner{10, 146};
constexpr int Columns = 5, Rows = 3;
constexpr TextId MarkHint{CardLook::Words, 46}, UnmarkHint{CardLook::Words, 47},
    SellWord{CardLook::Words, 23}, ClearWord{CardLook::Words, 24}, MarkedWord{CardLook::Words, 37},
    SumWord{CardLook::Words, 38}, SaleWarning{CardLook::Words, 6};
// The card places and the marks in DrawOver() both use this grid, which keeps each mark on its
// card.
const RowOptions Cells{.count = Rows * Columns, .step = {40, 59}, .columns = Columns};

} // namespace

UxCardSellUI::UxCardSellUI(Ui& ui, const GameTools& game, Cards& cards)
    : CardPageWindow{ui, game, cards, Id, 14} {
    AddCells();
    AddCounts();
    AddOrders(949, 6);
    Buttons({
        {971,
         {59, 397},
         CardLook::SmallButton,
         [this] { m_cards.Sell(); },
         {.enabled = [this] { return m_cards.canSell(); }}},
        {972, {124, 397}, CardLook::SmallButton, [this] { m_cards.UnmarkAll(); }},
    });
    Texts({
        {MarkHint, {115, 108}, Align::Centre},
        {UnmarkHint, {115, 123}, Align::Centre},
        {SellWord, {85, 401}, Align::Centre},
        {ClearWord, {150, 401}, Align::Centre},
        {[this] { return Money(m_ui.ask.shownMoney()); }, {180, 425}, Align::Right},
    });
}

void UxCardSellUI::AddCells() {
    const CardBook& book = m_cards.book();
    const auto mark = [this, &book](int number) {
        // The sound doesn't depend on the lookup, but only a place with a card leads to a mark.
        m_ui.playSound(CardSound::Chosen);
        if (const Card* card = book.InBag(number)) m_cards.MarkForSale(card->serial);
    };
    CardSlots(
        {.at = Corner, .options = Cells, .scroll = &m_rows, .onClick = mark},
        [&book](int number) { return book.InBag(number); }, Cards::InBag);
    Scroll(m_rows, {{946, 947, 948}, {210, 145}, {210, 315}});
}

int UxCardSellUI::Count(CardGrade grade) const {
    const auto cards = m_cards.book().ForSale();
    return static_cast<int>(
        std::ranges::count_if(cards, [grade](const Card* card) { return GradeOf(card->level()) == grade; }));
}

void UxCardSellUI::AddCounts() {
    using enum CardGrade;
    const auto count = [this](CardGrade grade, int name, const char* style) {
        // The number fills at least three characters, so 7 gets two spaces before it.
        return [this, grade, name, style] { return Word(name) + style + Sprintf("%3d", Count(grade)); };
    };
    Texts({
        {MarkedWord, {37, 342}, Align::Centre},
        {count(Low, 9, ""), {93, 342}, Align::Centre},
        {count(Middle, 10, "$8"), {143, 342}, Align::Centre},
        {count(High, 11, "$8"), {193, 342}, Align::Centre},
        {SumWord, {37, 361}, Align::Centre},
        {[this] {
             std::int64_t worth = 0;
             for (const Card* card : m_cards.book().ForSale()) worth += card->design->worth;
             return std::to_string(worth);
         },
         {210, 361},
         Align::Right},
        {SaleWarning,
         {215, 380},
         Align::Right,
         "",
         {.when = [this] { return Count(Middle) + Count(High) > 0; }}},
    });
}

void UxCardSellUI::OnOpen(int mode) {
    CardPageWindow::OnOpen(mode);
    m_cards.UnmarkAll();
    // The rows are counted before the move, so that the scroll model already fits the present bag.
    CountRows();
    m_rows.MoveTo(0);
}

// Rounds up: 11 cards take (11 + 4) / 5 = 3 rows, and an empty bag takes none. DrawContent() calls
// this too, so the rows follow when cards leave the bag.
void UxCardSellUI::CountRows() { m_rows.SetCount((m_cards.book().CountInBag() + Columns - 1) / Columns); }

void UxCardSellUI::DrawOver(const Canvas& canvas) {
    constexpr int mark = 31;
    // With top row 2, cell 3 is number 13 in the bag. Cells without a card are skipped.
    for (int cell = 0; cell < Cells.count; ++cell)
        if (const Card* card = m_cards.book().InBag(cell + m_rows.first * Columns); card && card->forSale)
            canvas.Picture(Corner + Cells.Steps(cell), m_ui.Picture(CardLook::Sign(mark)));
}
