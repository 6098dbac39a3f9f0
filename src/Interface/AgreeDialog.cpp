/*
 * Builds the dialogs that are answered with yes or no from a table, one AgreeDialog for each row.
 * AddDialogs creates the windows and CloseDialogs hides them. A row decides on the frame, the edit
 * field and the places of the lines, while the current question supplies the lines and receives
 * the answer.
 */
#include "Interface/AgreeDialog.h"

#include "Interface/CMessageCheck.h"
#include "Interface/GameMessageBox.h"
#include "Interface/Ui.h"

#include <array>

namespace {

constexpr PictureId RequestFrame{"gamein", 6, 0};
constexpr PictureId MessageFrame{"gamein", 14, 1};

// clang-format off
const AgreeData Dialogs[] = {
    {Miscellaneous,        MessageFrame, {285, 326}},
    {BuddyAgree,           RequestFrame, {285, 326}, {.foldsMainBar = true}},
    {ArrestReport,         RequestFrame, {285, 326}, {.foldsMainBar = true, .edit = 23}},
    {MatchAgree,           RequestFrame, {285, 326}, {.foldsMainBar = true}},
    {TutorialStart,        RequestFrame, {285, 326}, {.foldsMainBar = true, .noCross = true}},
    {GeneralMessageBox,    MessageFrame, {285, 320}, {.edit = 58, .editFrame = {"gamein", 14, 0},
                                                      .lines = {{45, 24}, {45, 40}, {45, 60}}}},
    {GeneralConfirmWindow, MessageFrame, {285, 320}, {.lines = {{25, 31}, {45, 55}}}},
    {SiegeSupportAgree,    MessageFrame, {285, 320}},
};
// clang-format on

// How far from the top centred lines stand when there are so many.
constexpr std::array<std::array<int, 5>, 5> Spread{
    {{40}, {24, 44}, {20, 38, 56}, {18, 38, 53, 68}, {11, 29, 43, 57, 71}}};

} // namespace

AgreeDialog::AgreeDialog(Ui& of, const AgreeData& data)
    : Dialog{of, {.id = data.id, .background = data.frame, .at = data.at}}, m_special{data.special} {
    auto edit = m_special.edit;
    auto yes = [this, edit](button_type& button) {
        // The typed text is stored before the answer is given, so that it is there for whatever
        // the answer sets off.
        if (edit >= 0) m_typed = ui().edits[edit].text();
        Give(&Question::yes, button);
    };
    Buttons({{"Yes", {63, 88}, YesButton, yes},
             {"No", {121, 88}, NoButton, Answers(&Question::no), {.key = Key::Escape}}});
    if (!m_special.noCross) Buttons({{"Exit", {202, 1}, Cross, Answers(&Question::close)}});
    if (edit < 0) return;
    Edits({{edit}});
    // The field's position is made relative to the dialog: a field 15 pixels right of the dialog's
    // corner and 30 below it has its frame at {15, 28}.
    if (auto& frame = m_special.editFrame; !frame.set.empty())
        Pictures({{frame, ui().edits[edit].area().origin() - area().origin() - Point{0, 2}}});
}

void AgreeDialog::Show(int mode) {
    if (mode != 0 && m_special.foldsMainBar) ui().collapse_main_hud();
    Dialog::Show(mode);
    // The field is emptied at each opening, so the previous answer doesn't show up again.
    if (mode != 0 && m_special.edit >= 0) {
        ui().edits[m_special.edit].SetText("");
        ui().edits.focus_edit(m_special.edit);
    }
}

void AgreeDialog::DrawOver(const Canvas& canvas) {
    auto& lines = question().lines;
    auto& places = m_special.lines;
    // Without places of its own a dialog shows five lines at most: three stand at 20, 38 and 56,
    // and a sixth is left out. With no lines the loop doesn't run, so Spread[count - 1] is never
    // read with a count of 0.
    auto count = std::min(lines.size(), places.empty() ? Spread.size() : places.size());
    for (std::size_t i = 0; i < count; ++i)
        if (places.empty())
            canvas.Text({area().width() / 2, Spread[count - 1][i]}, lines[i], Align::Centre);
        else
            canvas.Text(places[i], lines[i]);
}

void CloseDialogs(Ui& ui) {
    for (int box : {GameMessageBox::Id, CMessageCheck::Id}) ui.windows.ShowWindow(0, box);
    for (auto& data : Dialogs) ui.windows.ShowWindow(0, data.id);
}

void AddDialogs(Ui& ui) {
    // The ArrestReport row uses this field, so it is created before the dialogs. Field 58 has to
    // exist by then, too, because the constructor reads its area to place the frame.
    ui.edits.Create(
        {.slot = 23, .at = {300, 350}, .size = {200, 56}, .maxBytes = 200, .kind = {.lines = true}});
    ui.windows.AddWindow(std::make_shared<GameMessageBox>(ui));
    for (auto& data : Dialogs) ui.windows.AddWindow(std::make_shared<AgreeDialog>(ui, data));
}
