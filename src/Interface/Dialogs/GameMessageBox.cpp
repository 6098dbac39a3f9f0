/*
 * Lays out one shared window and lets the kind it is shown with pick its buttons, keys and text
 * layout. Each button leads to a callback of the current question, and running out of time takes
 * the same path as Exit. Show sets the position, the hold on clicks and the title bar, and OnClose
 * moves the box back for the next use.
 */
#include "Interface/Dialogs/GameMessageBox.h"

#include "Interface/Ui.h"
#include "Support/Lines.h"
#include "Support/TextCode.h"

namespace {

constexpr Point Usual{285, 320};
constexpr int MostLines = 5;

bool TakesAllClicks(int kind) {
    return kind == GameMessageBox::Notice || kind == GameMessageBox::Gamble ||
           kind == GameMessageBox::Confirm;
}

} // namespace

GameMessageBox::GameMessageBox(Ui& ui)
    : Dialog{ui,
             {.id = Id,
              .background = {"gamein", 14, 1},
              .at = BottomMiddle(0, -141),
              .titleBar = {.height = 10}}} {
    Buttons({
        {"Yes",
         {63, 88},
         YesButton,
         Answers(&Question::yes),
         {.modes = {Quest, Gamble, Confirm}, .key = Key::Enter}},
        {"Ok", {99, 88}, YesButton, Answers(&Question::yes), {.modes = {Notice}, .key = Key::Enter}},
        {"No", {121, 88}, NoButton, Answers(&Question::no), {.modes = {Quest, Gamble, Confirm}}},
        {"Exit",
         {202, 1},
         Cross,
         Answers(&Question::close),
         {.modes = {Quest, Notice, Gamble, Confirm}, .key = Key::Escape}},
    });
    m_firstPlace = area().origin();
}

bool GameMessageBox::IsOpen() const { return mode() == Quest || mode() == Unseen; }

void GameMessageBox::Show(int kind) {
    // The exchange empties the optional, so only the first Show uses the layout's own position.
    // Later ones open where OnClose has put the box.
    if (m_firstPlace) SetPos(*std::exchange(m_firstPlace, {}));
    Dialog::Show(kind);
    // Quest and Unseen assign null, which also replaces a hook kept from an earlier kind.
    m_allClicks = TakesAllClicks(kind) ? ui().held.World() : nullptr;
    titleBar()->ShowBar(kind == Notice);
}

void GameMessageBox::OnClose() { SetPos(Usual); }

void GameMessageBox::OnTimeOut() { Give(&Question::close, Button("Exit")); }

void GameMessageBox::Draw(const Canvas& screen) {
    Dialog::Draw(mode() == Unseen ? screen.Clipped({}) : screen);
}

void GameMessageBox::DrawOver(const Canvas& canvas) {
    const bool quest = mode() == Quest && !question().lines.empty();
    const int left = quest ? 25 : 6;
    // A Quest has its whole text in the first entry, which is split here. For the other kinds each
    // entry is a line already.
    const auto lines = Fit(quest ? SplitLines(question().lines.front()) : question().lines, left);
    const int count = static_cast<int>(lines.size());
    if (quest) {
        canvas.text().DrawMultiline(canvas.OnScreen({left, 24}), JoinStrings(lines, "\n"));
    } else if (count <= MostLines) {
        Point at{area().width() / 2, 45 - 7 * count};
        for (auto& line : lines) canvas.Text(std::exchange(at, at + Point{0, 18}), line, Align::Centre);
    }
}
