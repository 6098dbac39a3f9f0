/*
 * Shows the box for the password and hands what was typed to StorageLock, which does the checking
 * and sending. The dialog keeps no state of its own, and the text is removed from the box on
 * submitting and on closing.
 */
#include "Storage/StoragePassword.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Ui.h"
#include "Storage/StorageLock.h"

namespace {

constexpr int PasswordBox = 66, Words = 374;

} // namespace

StoragePassword::StoragePassword(Ui& ui, StorageLock& lock)
    : window{ui, {.id = Id, .background = RequestFrame.picture, .at = {RequestFrame.at}}}, m_lock{lock} {
    Buttons({{473, {203, 2}, Cross, [this] { m_lock.Cancel(); }, {.key = Key::Escape}},
             {474, {63, 88}, YesButton, [this] { Submit(); }},
             {475, {121, 88}, NoButton, [this] { m_lock.Cancel(); }}});
    // Read through a function, so the title follows when the lock goes from the old password to
    // the new one.
    Texts({{[this] { return Text(Words, static_cast<int>(m_lock.step())); }, {115, 24}, Align::Centre}});
    Edits({{.slot = PasswordBox, .onEnter = [this](EditBox&) { Submit(); }}});
}

void StoragePassword::OnOpen(int) {
    ui().collapse_main_hud();
    ui().windows.close_all_windows();
    ui().edits[PasswordBox].SetText("");
    ui().edits.focus_edit(PasswordBox);
}

void StoragePassword::OnClose() { Empty(); }

// Removes the password from the box.
void StoragePassword::Empty() {
    EditBox& box = ui().edits[PasswordBox];
    box.SetText(std::string(box.text().size(), '*'));
    box.SetText("");
}

void StoragePassword::Submit() {
    std::string typed = ui().edits[PasswordBox].text();
    // The text has been copied out first, as this empties the box. Answer then wipes the copy.
    Empty();
    m_lock.Answer(typed);
}
