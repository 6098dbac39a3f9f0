/*
 * Builds yes-or-no dialogs from rows of data, so that another one needs a row and not a class. The
 * constructor turns a row into buttons and an optional edit box, Show prepares the main bar and
 * the edit box, and DrawOver writes the lines of the current question. Answers run through
 * Dialog::Give.
 */
#include "Interface/Dialogs/AgreeDialog.h"

#include "Interface/Dialogs/CMessageCheck.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Interface/Ui.h"

#include <array>

namespace {

constexpr PictureId EditFrame{"gamein", 14, 0};

// clang-format off
const AgreeData Dialogs[] = {
    {WindowId::Miscellaneous,        NpcFrame},
    {WindowId::ArrestReport,         RequestFrame, {.edit = 23}},
    {WindowId::TutorialStart,        RequestFrame, {.noCross = true, .middle = 112}},
    {WindowId::GeneralMessageBox,    MessageFrame, {.edit = 58, .editFrame = {115, 58},
                                          .lines = {{45, 24}, {45, 40}, {45, 60}}}},
    {WindowId::GeneralConfirmWindow, MessageFrame, {.lines = {{25, 31}, {45, 55}}}},
    {WindowId::GuildFrontWin,        NpcFrame},
};
// clang-format on

// The distance of centred lines from the top, depending on how many there are.
constexpr std::array<std::array<int, 5>, 5> Spread{
    {{40}, {24, 44}, {20, 38, 56}, {18, 38, 53, 68}, {11, 29, 43, 57, 71}}};

} // namespace

AgreeDialog::AgreeDialog(Ui& ui, const AgreeData& data)
    : Dialog{
          ui,
          {.id = data.id, .background = data.frame.picture, .at = data.frame.at, .list = WindowList::Popup}} {
    m_special = data.special;
    m_foldsMainBar = data.frame.foldsMainBar;
    auto edit = m_special.edit;
    auto yes = [this, edit](button_type& button) {
        // The text is read before Give, since the function for a yes runs inside it and may call
        // typed().
        if (edit >= 0) m_typed = m_ui.edits[edit].text();
        Give(&Question::yes, button);
    };
    auto& frame = data.frame;
    auto sized = [&](ButtonLook look) {
        look.size = frame.button;
        return look;
    };
    Buttons({{"Yes", frame.yes, sized(YesButton), yes, {.key = Key::Enter}},
             {"No", frame.no, sized(NoButton), Answers(&Question::no), {.key = Key::Escape}}});
    for (auto* name : {"Yes", "No"}) {
        auto& button = Button(name);
        // A picture 45 wide in a button 65 wide starts at (65 - 45) / 2 = 10.
        button.imageOffset.x = (button.size.width - button.images.size().width) / 2;
    }
    if (!m_special.noCross) Buttons({{"Exit", frame.cross, frame.crossLook, Answers(&Question::close)}});
    if (edit < 0) return;
    Edits({{edit}});
    if (m_special.editFrame != Point{}) Pictures({{EditFrame, m_special.editFrame}});
}

void AgreeDialog::Show(int mode) {
    if (mode != 0 && m_foldsMainBar) m_ui.collapse_main_hud();
    Dialog::Show(mode);
    if (mode != 0 && m_special.edit >= 0) {
        // Each opening starts with an empty box, so an earlier answer isn't offered again.
        // Closing, which is mode 0, leaves the text alone.
        m_ui.edits[m_special.edit].SetText("");
        m_ui.edits.focus_edit(m_special.edit);
    }
}

void AgreeDialog::DrawOver(const Canvas& canvas) {
    auto& lines = question().lines;
    auto& places = m_special.lines;
    // Lines beyond the available places are dropped. Two centred lines use {24, 44}; with no lines
    // the loop doesn't run, so Spread isn't indexed with count - 1.
    auto count = std::min(lines.size(), places.empty() ? Spread.size() : places.size());
    constexpr int rim = 5;
    // A centred text gets as much room left of the middle as there is up to the right rim: with an
    // area 230 wide and the middle at 114, end is 225 and the width is 2 * 111 = 222.
    const int end = area().width() - rim;
    for (std::size_t i = 0; i < count; ++i)
        if (places.empty())
            canvas.Text({m_special.middle, Spread[count - 1][i] + m_special.lower}, lines[i],
                        TextStyle{.align = Align::Centre, .width = 2 * (end - m_special.middle)});
        else
            canvas.Text(places[i], lines[i], TextStyle{.width = end - places[i].x});
}

Hook ProvideDialog(Ui& ui, AgreeData data) {
    // The function keeps its own copy of the data but only a reference to ui, which must outlive
    // the hook.
    const int id = data.id;
    return ui.windows.Provide(
        id, [&ui, data = std::move(data)] { return std::make_shared<AgreeDialog>(ui, data); });
}

void CloseDialogs(Ui& ui) {
    // CMessageCheck isn't an AgreeDialog, so the cast below wouldn't find it.
    for (int box : {GameMessageBox::Id, CMessageCheck::Id}) ui.windows.ShowWindow(0, box);
    for (auto& any : ui.windows.All())
        if (std::dynamic_pointer_cast<AgreeDialog>(any)) ui.windows.ShowWindow(0, any->id());
}

void AddDialogs(Ui& ui) {
    ui.edits.Create(
        {.slot = 23, .at = {300, 350}, .size = {200, 56}, .maxBytes = 200, .kind = {.lines = true}});
    ui.windows.AddWindow(std::make_shared<GameMessageBox>(ui));
    for (auto& data : Dialogs) ui.windows.AddWindow(std::make_shared<AgreeDialog>(ui, data));
}
