/*
 * Lets the player mark numbers on a board and then asks whether to buy the ticket. Both windows
 * work on the same Lotto, which holds the choice and the price. The board's button opens the
 * question either as a confirmation or as a hint that numbers are missing. After a purchase the
 * question closes the board, and closing the board clears the choice.
 */
#include "Lottery/Lottery.h"

#include "Graphic/TextCodes.h"
#include "Interface/Ui.h"

namespace {

constexpr TextId BuyWord{391, 0}, PriceWord{391, 1}, SureWord{391, 2}, ChooseFour{391, 3}, YesWord{471, 0},
    NoWord{471, 1};
constexpr int Click = 296; // sound

// Each number has a normal and a pressed picture.
constexpr ButtonLook NumberLook(int number) {
    // Number 1 uses picture 138 and, when pressed, 139; number 2 uses 140 and 141. The other two
    // states share the normal picture.
    const int first = 136 + 2 * number;
    return {"btn_game", 10, {first, first, first + 1, first}};
}

} // namespace

Lottery::Lottery(Ui& ui, Lotto& lotto)
    : window{ui,
             {.id = Id,
              .images = {{"Lotto", "data\\inter\\LottoUI.dat"}},
              .background = {"Lotto"},
              .at = {{0, -60}, 1, 1}}},
      m_lotto{lotto} {
    Buttons({{"ok",
              {149, 242},
              OkButton,
              [this] {
                  m_ui.windows.ShowWindow(m_lotto.IsComplete() ? LotteryFront::Confirm
                                                               : LotteryFront::Incomplete,
                                          LotteryFront::Id);
              }},
             {"cancel", {209, 242}, CancelButton, [this] { Hide(); }, {.key = Key::Escape}}});
    constexpr Point first{26, 28};
    constexpr int columns = 6, column = 60, row = 45;
    for (int number = 1; number <= Lotto::MostNumbers; ++number) {
        // Places count from 0 and fill rows of six. Number 8 has place 7, so column 1 and row 1,
        // and stands at (86, 73).
        const int place = number - 1;
        Buttons({{"Slot" + std::to_string(place),
                  first + Point{place % columns * column, place / columns * row},
                  NumberLook(number),
                  [this, number] {
                      m_lotto.Choose(number);
                      m_ui.playSound(Click);
                  },
                  {.checked = [this, number] { return m_lotto.IsChosen(number); }}}});
    }
}

// The question is named here too, as it would otherwise be locked together with the rest and
// couldn't be answered.
void Lottery::OnOpen(int) { m_held = m_ui.held.Hud({.windows = {Id, LotteryFront::Id}}); }

void Lottery::OnClose() {
    m_held.reset();
    m_lotto.Clear();
    // A question left open without its board would ask about a choice that has just been cleared.
    m_ui.windows.ShowWindow(0, LotteryFront::Id);
}

LotteryFront::LotteryFront(Ui& ui, Lotto& lotto)
    : window{ui, {.id = Id, .background = {"CommonUIBack", 0, 1}, .at = {285, 326}}} {
    constexpr ButtonLook look{"CommonUIBtn", 9, {0, 1, 2, 3}};
    constexpr int between = 5, below = 12;
    const Size button = ui.Pictures(look).size();
    // The buttons are placed by the size of their picture, 5 to each side of the middle and 12
    // above the lower edge. At a width of 285 the middle is 142, so the right one starts at 147.
    const int middle = area().width() / 2, top = area().height() - button.height - below;
    const Point yes{middle - button.width - between, top}, no{middle + between, top};
    const Point word{button.width / 2, button.height / 2 - 6};
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"ok",
              yes,
              look,
              [this, &lotto] {
                  // Read before the window is hidden, so that the decision rests on the question
                  // the player saw.
                  const bool buys = mode() == Confirm;
                  Hide();
                  if (!buys) return;
                  // Buying has to come before the board is hidden, because its OnClose clears the
                  // chosen numbers.
                  lotto.Buy();
                  m_ui.windows.ShowWindow(0, Lottery::Id);
              },
              {.key = Key::Enter}},
             {"cancel", no, look, [this] { Hide(); }}});
    // The price and the hint about missing numbers stand at the same place, so each is bound to
    // its own mode.
    const RowOptions buying{.modes = {Confirm}};
    Texts({{BuyWord, {middle, 24}, Align::Centre, "", buying},
           {[this, &lotto] { return Text(PriceWord, Money(lotto.price())); },
            {middle, 44},
            Align::Centre,
            "",
            buying},
           {SureWord, {middle, 64}, Align::Centre, "", buying},
           {ChooseFour, {middle, 44}, Align::Centre, "", {.modes = {Incomplete}}},
           {YesWord, yes + word, Align::Centre},
           {NoWord, no + word, Align::Centre}});
}
