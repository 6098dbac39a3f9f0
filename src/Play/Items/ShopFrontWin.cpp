/*
 * Asks one question at a time in a window whose mode selects the picture and the boxes for typing.
 * Ask stores the question and opens the window, OnOpen arranges buttons and suggestions, and
 * count_box_ok checks what was typed. The question stays in m_question until an answer or the
 * closing of the window moves it out.
 */
#include "Play/Items/ShopFrontWin.h"

#include "Graphic/TextCodes.h"
#include "Interface/Ui.h"
#include "Play/Items/ItemPanels.h"

#include <utility>

namespace {

using ItemPanel::SmallCross;

// Numbers in the shared table of edit boxes. TradeMoney is 5 and isn't among the boxes that this
// window adds.
enum Edit { CountEdit = 4, TradeMoney, PriceEdit = 20, TextEdit = 21 };
enum Answer { Ok = 316, Cancel, Close };

// The buttons are lower when there is more to type.
constexpr int Answers = 79, LowAnswers = 83;

} // namespace

ShopFrontWin::ShopFrontWin(Ui& ui)
    : window{ui, {.id = Id, .background = {"gamein", 10, 0}, .at = {297, 350}, .size = {201, 109}}} {
    using enum CountBox::Mode;
    Pictures({{{"gamein", 10, 1}, {0, 0}, {.modes = {Price}}},
              {{"gamein", 10, 2}, {0, 0}, {.modes = {CountBox::Text}}}});
    Buttons({{Ok, {46, Answers}, OkButton, [this] { count_box_ok(); }},
             {Cancel, {106, Answers}, CancelButton, [this] { Hide(); }, {.key = Key::Escape}},
             {Close, {181, 1}, SmallCross, [this] { Hide(); }}});
    Texts({{[this] { return Money(m_question.worth); },
            {48, 62},
            Align::Centre,
            "",
            {.modes = {CountBox::Text}}}});
    // Price mode is in two rows, as it asks for a count and a price. Text mode has no count.
    Edits({{.slot = CountEdit, .modes = {Drop, Trade, Deposit, Withdraw, Craft, Price, Letter, Bag}},
           {.slot = PriceEdit, .area = Rect::at({104, 33}, {80, 14}), .modes = {Price}},
           {.slot = TextEdit, .modes = {CountBox::Text}}});
}

void ShopFrontWin::Ask(int mode, CountQuestion question) {
    Hide(); // closes an earlier question
    // Must follow Hide, as OnClose empties m_question.
    m_question = std::move(question);
    ui().windows.ShowWindow(mode, Id);
}

void ShopFrontWin::OnOpen(int mode) {
    ui().collapse_main_hud();
    const bool typesMore = mode == CountBox::Price || mode == CountBox::Text;
    for (int answer : {Ok, Cancel}) {
        button_type& button = Button(answer);
        // Set at each opening, since the same buttons serve all modes.
        button.SetPosition({button.at.x, area().top + (typesMore ? LowAnswers : Answers)});
    }
    if (mode == CountBox::Text)
        ui().edits[TextEdit].SetText(m_question.text);
    else
        SuggestAll();
    if (!typesMore) return;
    // In Price mode this moves the focus on from the count, which SuggestAll has just filled in.
    const int first = mode == CountBox::Price ? PriceEdit : TextEdit;
    ui().edits.focus_edit(first);
    ui().edits[first].SelectAll();
}

// After the box closes, a trade continues with the box for money.
void ShopFrontWin::OnClose() {
    if (ui().edits[TradeMoney].state() == EditState::Active) ui().edits.focus_edit(TradeMoney);
    // After count_box_ok the question is already empty here, so its onClose does nothing.
    std::exchange(m_question, {}).onClose();
}

void ShopFrontWin::SuggestAll() {
    EditBox& box = ui().edits[CountEdit];
    box.SetText(std::to_string(m_question.most()));
    ui().edits.focus_edit(CountEdit);
    box.SelectAll();
}

void ShopFrontWin::count_box_ok() {
    EditControlTable& edits = ui().edits;
    CountAnswer answer{.price = edits[PriceEdit].number(), .text = edits[TextEdit].text()};
    if (mode() != CountBox::Text) {
        const auto typed = edits[CountEdit].number();
        // With 5 available, 1 to 5 pass; otherwise the box stays open and suggests 5 again. The
        // limit is asked anew, as it can have changed, and max keeps a negative one from turning
        // into a huge unsigned number.
        if (typed == 0 || typed > static_cast<std::uint64_t>(std::max(0, m_question.most())))
            return SuggestAll();
        answer.count = static_cast<int>(typed);
    }
    // Moved out first, since the answer may ask the next question.
    const CountQuestion question = std::exchange(m_question, {});
    // Hiding comes before the answer, or it would close a question that onAnswer has just asked.
    Hide();
    question.onAnswer(answer);
    question.onClose();
}
