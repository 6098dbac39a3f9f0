/*
 * Opens the toolkit's dialogs from a grid of buttons and reports how they were answered. Asking
 * prepares a Question whose three handlers write to `said`, the openers adjust it and hand it to a
 * dialog, and the text at the bottom reads `said` back. The counter `asked` is shared by the
 * answers, the countdown, the list and the gauge, so using one of them moves the others on.
 */
#include "Gallery.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/CHPBar.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Interface/Ui.h"

namespace {

// Each button opens another dialog, and the answers are shown below.
struct Dialogs final : window {
    std::string said = "Nobody has asked yet";
    int asked = 0;

    explicit Dialogs(Ui& ui)
        : window{ui,
                 {.id = 1005,
                  .name = "Dialogs",
                  .background = {"CommonUIBack", 0, 3},
                  .at = {440, 10},
                  .titleBar = {.height = 20, .rightMargin = 20}}} {
        Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }}});
        int count = 0;
        // Fills rows of three from left to right. The fifth button has count 4, so it gets column
        // 1 and row 1, which is the point {115, 72}. Capturing the local count by reference works
        // because the opener is used only inside the constructor.
        auto opener = [&](const char* label, ButtonAction open) {
            Point at{20 + 95 * (count % 3), 32 + 40 * (count / 3)};
            Buttons({{label, at, {"CommonUIBtn", 10, {0, 1, 2, 3}}, std::move(open)}});
            Texts({{label, at + Point{43, 6}, Align::Centre}});
            ++count;
        };
        opener("Question", [this] { AskQuestion(); });
        opener("Notice", [this] { ShowNotice(); });
        opener("Twice", [this] { AskTwice(); });
        opener("Check", [this] { AskHere(); });
        opener("Agree", [this] { AskToAgree(); });
        opener("Name", [this] { AskName(); });
        opener("Gauge", [this] { ShowGauge(); });
        // The last argument runs through 1, 2, 3 and starts again, as `asked` grows.
        opener("Countdown", [this] { CTimerBox::ShowCountdown(m_ui, 5, 1 + asked++ % 3); });
        opener("List", [this] { CTextListBox::Open(m_ui)->AddLine("$5Line " + std::to_string(++asked)); });
        Texts({{"$6Dialogs", TopMiddle(0, 8), Align::Centre},
               {[this] { return said; }, {20, 160}, Align::Left, "$5"}});
    }

    // The handlers keep only a pointer to the answer, which is enough because the answers are
    // string literals.
    Question Asking(std::vector<std::string> lines) {
        auto say = [this](const char* answer) {
            return [this, answer] { said = answer + std::string{", answer "} + std::to_string(++asked); };
        };
        return {.lines = std::move(lines), .yes = say("Yes"), .no = say("No"), .close = say("Closed")};
    }
    void AskQuestion() { m_ui.windows.ShowMessageBox(GameMessageBox::Confirm, Asking({"Do you like it?"})); }
    void ShowNotice() {
        auto notice = Asking({"Drag me by my upper edge.", "I leave after five seconds."});
        // This has to agree with the five seconds promised in the text.
        notice.closeAfter = 5000;
        m_ui.windows.ShowMessageBox(GameMessageBox::Notice, notice);
    }
    void AskTwice() {
        auto first = Asking({"Shall I ask again?"});
        // Only the answer Yes leads to the second question; No and closing still report through
        // `said`.
        first.yes = [this] { AskQuestion(); };
        m_ui.windows.ShowMessageBox(GameMessageBox::Confirm, first);
    }
    void AskHere() {
        CMessageCheck::ShowMessage(m_ui, Asking({"$5In the middle of a window", "", "Do you see it?"}),
                                   {.buttons = MessageLook::OkAndCancel, .picture = 2, .owner = id()});
    }
    void AskToAgree() {
        // The result of Find is used at once, so a dialog with this id has to be added before the
        // button is pressed.
        m_ui.windows.Find<Dialog>(WindowId::BuddyAgree)
            ->Ask(Asking({"$6Li Wei", "wants to be your friend.", "Do you agree?"}));
    }
    void AskName() {
        auto question = Asking({"A new name?", "", "Name:"});
        // The typed name is read when the answer comes, not when the question is asked, and from
        // the same window that asked it.
        question.yes = [this] {
            said = "Called " + m_ui.windows.Find<AgreeDialog>(WindowId::GeneralMessageBox)->typed();
        };
        m_ui.windows.Find<Dialog>(WindowId::GeneralMessageBox)->Ask(question);
    }
    void ShowGauge() {
        CHPBar::SetTitle(m_ui, "$5Mountain King");
        // Successive values of `asked` from 0 give 0, 0.3, 0.6, 0.9, 0.2 and so on, through all
        // ten tenths but never a full bar. The cast keeps the division from being cut to whole
        // numbers.
        CHPBar::ShowRatio(m_ui, static_cast<float>(asked++ * 3 % 10) / 10);
        CHPBar::ShowTimer(m_ui, 600);
    }
};

} // namespace

std::shared_ptr<window> DialogsWindow(Ui& ui) { return std::make_shared<Dialogs>(ui); }
