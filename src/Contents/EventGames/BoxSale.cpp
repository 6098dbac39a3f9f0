/*
 * Sells the shop's boxes in two modes of one window. An NPC opens the introduction, its Ask button
 * requests the goods, and ShowGoods turns to the choice once they arrive. There typing and the
 * Less and More buttons meet in Choose, which stores each number in Shopping and writes the
 * accepted one back into the field. Rows and texts read the goods through Box whenever they need
 * them, so the window keeps no copy that could grow old.
 */
#include "EventGames/BoxSale.h"

#include "Play/NpcServices.h"
#include "Shop/Shopping.h"
#include "Support/At.h"

namespace {

// Numbers of the pictures. Each button has four.
constexpr std::string_view Set = "event_box_main";
// A button's number is that of its first picture: the cross has 2 to 5, Ask 6 to 9, Buy 10 to 13
// and Back 14 to 17.
enum Picture { IntroductionBoard, ChoiceBoard, CrossButton, AskButton = 6, BuyButton = 10, BackButton = 14 };

constexpr int Words = 296;          // group of texts
constexpr int Boxes = 3;            // kinds of boxes
constexpr std::uint64_t Most = 999; // largest number of each kind
constexpr int Counter = 11;         // the first field for typing how many
constexpr Point FirstRow{266, 172};
constexpr int Row = 49;

} // namespace

BoxSale::BoxSale(const GameTools& game, Shopping& shopping)
    : EventScreen{game,
                  {.id = Id,
                   .images = {{std::string{Set}, "data\\Event\\event_box_main.dat", ImageFile::List}},
                   .size = Screen}},
      m_shopping{shopping}, m_boxes{.visible = Boxes}, m_packets{game.net.game(), *this},
      m_service{game.services.Provide(
          NpcService::BoxEvent, [this](const NpcCall&) { m_ui.windows.ShowWindow(Introduction, Id); })} {
    m_packets.ReadAlong({{140, 3, &BoxSale::ShowGoods}});
    AddIntroduction();
    AddBoxes();
}

void BoxSale::AddIntroduction() {
    AddRules({.mode = Introduction,
              .board = {Set, 0, IntroductionBoard},
              .cross = Look(Set, CrossButton),
              .texts = Words,
              .heading = 10,
              .paragraphs = {{2, 3, 150}, {5, 5, 210}}});
    Buttons({{"Ask",
              {471, 343},
              Look(Set, AskButton),
              [this] {
                  // Marks the request as this window's own. Without it, ShowGoods would ignore the
                  // goods when they come.
                  m_asked = true;
                  m_shopping.AskForBoxes();
              },
              {.modes = {Introduction}, .enabled = [this] { return !m_shopping.waits(); }}}});
}

void BoxSale::AddBoxes() {
    const auto box = [this](int number) -> const MarketSlot& { return Box(number); };
    const auto hasBox = [this](int number) { return number < m_boxes.count; };
    const RowOptions here{.modes = {Choice}};
    const RowOptions rows{.count = Boxes, .step = {0, Row}, .modes = {Choice}, .when = hasBox};
    const auto close = [this] { Hide(); };

    Pictures({{{Set, 0, ChoiceBoard}, {258, 36}, here}});
    List({.scroll = m_boxes,
          .at = FirstRow,
          .step = Row,
          .columns =
              {{PictureSource{[this, box](int number) {
                    return m_game.world.data.itemPictures.Icon(box(number).item.icon_index);
                }},
                {9, 6}},
               {[box](int number) { return box(number).item.name; },
                {142, 9},
                Align::Centre,
                "$8",
                {.width = 120}}, // it ends beside the box for the number
               {[box](int number) { return Money(box(number).price); }, {142, 27}, Align::Centre, "$1"}},
          .row = {244, 46},
          .chosen = [this](int number) { return number == m_selected; },
          .onClick = [this](int number) { m_ui.edits.focus_edit(Counter + number); },
          .options = here});
    for (int number = 0; number < Boxes; ++number)
        Edits({{.slot = Counter + number,
                .onChange = [this, number](EditBox& typed) { Choose(number, typed.number()); },
                .modes = {Choice}}});
    Buttons({{"Less%d",
              {474, 200},
              {"btn_game", 3, {9, 9, 10, 9}},
              [this](int number) { Change(number, -1); },
              rows},
             {"More%d",
              {491, 200},
              {"btn_game", 3, {11, 11, 12, 11}},
              [this](int number) { Change(number, 1); },
              rows},
             {"Close", {513, 43}, Look(Set, CrossButton), close, {.modes = {Choice}, .key = Key::Escape}},
             {"Buy",
              {414, 378},
              Look(Set, BuyButton),
              [this] {
                  // Choose has already stored the numbers with each change, so nothing is
                  // collected from the fields here.
                  m_shopping.ConfirmBasket(BoxShop);
                  Hide();
              },
              here},
             {"Back", {466, 378}, Look(Set, BackButton), close, here}});
    // The kind whose number is being typed is selected.
    Every(1, [this] {
        // With the focus elsewhere m_selected keeps its value, so the price and number of the last
        // kind stay in view. A click on a row also selects it this way, as it only moves the
        // focus.
        for (int number = 0; number < Boxes; ++number)
            if (m_ui.edits.focused() == &m_ui.edits[Counter + number]) m_selected = number;
    });
    Texts({{[this, box] { return Money(box(m_selected).price); }, {384, 153}, Align::Centre, "$1", here},
           {[this, box] { return std::to_string(box(m_selected).unitsChosen); },
            {478, 153},
            Align::Centre,
            "$1",
            here}});
}

void BoxSale::OnOpen(int mode) {
    EventScreen::OnOpen(mode);
    // Each opening forgets an earlier request, so goods that were asked for elsewhere don't turn
    // the introduction into the choice.
    m_asked = false;
    if (mode != Choice) return;
    // With five goods only three rows are used; with two, the third row's field is hidden below.
    m_boxes.SetCount(std::min(static_cast<int>(m_shopping.goods().size()), Boxes));
    for (int box = 0; box < Boxes; ++box)
        if (box < m_boxes.count)
            Choose(box, 0);
        else
            m_ui.edits.set_edit_state(Counter + box, EditState::Hidden);
    m_ui.edits.focus_edit(Counter);
}

void BoxSale::ShowGoods() {
    if (m_asked && mode() == Introduction) m_ui.windows.ShowWindow(Choice, Id);
}

// The server can withdraw the goods at any time, so this may be an empty slot.
const MarketSlot& BoxSale::Box(int number) const {
    // Static, because the function returns a reference to it. A negative number becomes huge in
    // the cast and also ends here.
    static const MarketSlot none;
    const auto& goods = m_shopping.goods();
    return static_cast<std::size_t>(number) < goods.size() ? At(goods, number) : none;
}

// Reads the number back from Shopping and shows that one: for a typed 1200, SetCount gets 999, and
// the field is rewritten because its text differs from what was stored. A text that already agrees
// is left alone.
void BoxSale::Choose(int box, std::uint64_t units) {
    m_shopping.SetCount(static_cast<std::size_t>(box), std::min(units, Most));
    const std::string chosen = std::to_string(Box(box).unitsChosen);
    if (EditBox& field = m_ui.edits[Counter + box]; field.text() != chosen) field.SetText(chosen);
}

void BoxSale::Change(int box, int by) {
    m_ui.edits.focus_edit(Counter + box);
    // The floor of 0 has to come before the cast: 0 - 1 would turn into a huge unsigned number,
    // which Choose would cut to 999. The upper limit is left to Choose.
    Choose(box, static_cast<std::uint64_t>(std::max(Box(box).unitsChosen + by, 0)));
}
