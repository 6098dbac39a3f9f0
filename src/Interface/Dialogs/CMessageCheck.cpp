/*
 * Shows one reusable message box whose frame, buttons and place are chosen anew for each message.
 * ShowMessage lays the box out, works out its position and passes both question and button set to
 * Ask, where the button set serves as the window's mode. That mode decides whether Ok and Cancel
 * take part.
 */
#include "Interface/Dialogs/CMessageCheck.h"

#include "Interface/Tables/WindowId.h"
#include "Interface/Ui.h"

namespace {

constexpr ButtonLook Labelled{"CommonUIBtn", 9, {0, 1, 2, 3}};
constexpr ButtonLook SmallCross{"btn_game", 5, {0, 1, 2, 0}};
constexpr int Labels = 471;
constexpr Rect AboveMainBar{0, 0, 800, 480};

Point Middle(Size size) { return {size.width / 2, size.height / 2}; }

} // namespace

CMessageCheck::CMessageCheck(Ui& ui) : Dialog{ui, {.id = Id, .background = {"CommonUIBack", 0, 1}}} {
    Buttons({
        {"Exit", {0, 0}, SmallCross, Answers(&Question::close), {.key = Key::Escape}},
        {"Ok",
         {0, 0},
         Labelled,
         Answers(&Question::yes),
         {.modes = {MessageLook::Ok, MessageLook::OkAndCancel}, .key = Key::Enter}},
        {"Cancel", {0, 0}, Labelled, Answers(&Question::no), {.modes = {MessageLook::OkAndCancel}}},
    });
}

void CMessageCheck::ShowMessage(Ui& ui, Question question, const MessageLook& look) {
    auto box = ui.windows.Demand<CMessageCheck>();
    // The layout changes the frame and with it the size, by which PlaceIn centres the box, so it
    // has to come first.
    box->LayOut(look);
    auto place = box->PlaceIn(look.owner, question);
    question.x = place.x;
    question.y = place.y;
    box->Ask(std::move(question), look.buttons);
}

void CMessageCheck::LayOut(const MessageLook& look) {
    SetBackground({"CommonUIBack", 0, look.picture});
    auto& exit = Button("Exit");
    auto& ok = Button("Ok");
    int middle = area().width() / 2;
    int row = area().height() - ok.size.height - 12;
    auto put = [this](button_type& button, int x, int y) {
        button.SetPosition(area().origin() + Point{x, y});
    };
    put(exit, area().width() - exit.size.width, 1);
    // In a box 260 wide with an Ok button 100 wide, Ok starts at 25 and Cancel at 135, which
    // leaves a gap of 10. Without Cancel, Ok starts at 130 - 50 = 80.
    put(ok,
        look.buttons == MessageLook::OkAndCancel ? middle - ok.size.width - 5 : middle - ok.size.width / 2,
        row);
    put(Button("Cancel"), middle + 5, row);
}

Point CMessageCheck::PlaceIn(std::optional<int> owner, const Question& question) const {
    // An owner that isn't found is treated like none, and then the box is centred above the main
    // bar.
    auto around = owner ? ui().windows.GetWindow(*owner) : nullptr;
    auto outside = around ? around->area() : AboveMainBar;
    auto place = outside.origin() + Middle(outside.size()) - Middle(area().size());
    // The main bar is at the bottom, so its messages appear in the middle of the rest of the screen.
    if (around && *owner == WindowId::WellPaper)
        place.y = (Screen.height - outside.height()) / 2 - area().height() / 2;
    // The two coordinates are independent: a given one counts from the corner of the surrounding
    // area, a missing one is centred.
    return {question.x ? outside.left + *question.x : place.x,
            question.y ? outside.top + *question.y : place.y};
}

void CMessageCheck::DrawOver(const Canvas& canvas) {
    const auto lines = Fit(question().lines, 6);
    int row = Button("Ok").at.y - area().top;
    // The text is centred above the Ok button's row, whose position is set even when the button is
    // hidden. With the row at 100, two lines start at 50 - 12 = 38 and 52; the minimum of 12 keeps
    // many lines from starting too high.
    Point at{area().width() / 2, std::max(12, row / 2 - 6 * static_cast<int>(lines.size()))};
    for (auto& line : lines) canvas.Text(std::exchange(at, at + Point{0, 14}), line, Align::Centre);

    auto label = [&](std::string_view name, int text) {
        // The button's position counts from the screen's corner but the canvas from the box's, so
        // the origin is subtracted.
        if (auto& button = Button(std::string{name}); button.shown)
            canvas.Text(button.at - area().origin() + Point{51, 11}, Text(Labels, text), Align::Centre);
    };
    label("Ok", 0);
    label("Cancel", 1);
}
