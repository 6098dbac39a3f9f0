/*
 * Asks the player for the storage's password, checks it, sends it and acts on the server's
 * answers. The step links the parts: it chooses the dialog's title, the checks in Answer and the
 * sub command in Send. A change starts at Step::Old, goes on to Step::New when RecvNext gets a 1,
 * and ends when RecvChanged does. For opening, RecvAnswer notes the acceptance, which lasts until
 * Forget.
 */
#include "Storage/StorageLock.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "Play/Chat/Chat.h"
#include "Storage/Storage.h"
#include "Storage/StoragePassword.h"
#include "Support/Lines.h"

#include <cstring>

namespace {

constexpr int Words = 374; // group of texts about passwords
// The dialog uses texts 0 to 2 of this group as titles, one per step, so these start at 3.
enum { BadCharacter = 3, TooShort, Lock, Unlock };

bool IsPlain(char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }

constexpr const char* Character = "P_CHAR_STO";
constexpr const char* Belonging = "P_BELONGING_STORAGE";

} // namespace

StorageLock::StorageLock(const GameTools& game, Storage& storage)
    : m_game{game}, m_storage{storage}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {125, 8, Character, "P_CHAR_STORE_PASSWD_REQ", 0, &StorageLock::RecvAnswer},
        {125, 9, Character, "P_CHAR_STORE_PASSWD_CHANGE", 0, &StorageLock::RecvNext},
        {125, 10, Character, "P_CHAR_STORE_PASSWD_NEW", 0, &StorageLock::RecvChanged},
        {251, 8, Belonging, "P_BELONGING_STORAGE_PASSWD_REQ", 0, &StorageLock::RecvAnswer},
        {251, 9, Belonging, "P_BELONGING_STORAGE_PASSWD_CHANGE_REQ", 0, &StorageLock::RecvNext},
        {251, 10, Belonging, "P_BELONGING_STORAGE_PASSWD_CHANGE", 0, &StorageLock::RecvChanged},
    });
    m_hooks = {game.ui.windows.Provide<StoragePassword>(*this),
               game.chat.steps.Add(ChatStep::StoragePassword,
                                   [this](const std::string& line) { return OnCommand(line); })};
}

bool StorageLock::OnCommand(const std::string& line) {
    if (line != "/bpass") return false;
    Ask(Step::Old);
    return true;
}

void StorageLock::Ask(Step next) {
    m_step = next;
    m_game.ui.windows.ShowWindow(1, StoragePassword::Id);
}

void StorageLock::Answer(std::string& typed) {
    constexpr std::size_t shortest = 4;
    const auto refuse = [this](int why) { m_game.world.Tell({Words, why}); };
    if (typed.empty()) return;
    // Only a new password has a shortest length, so an old one of three characters can still be
    // typed. After a refusal the dialog stays open at the same step.
    if (m_step == Step::New && typed.size() < shortest)
        refuse(TooShort);
    else if (!std::ranges::all_of(typed, IsPlain))
        refuse(BadCharacter);
    else
        Send(typed);
    // clear() alone would leave the characters in the string's buffer.
    explicit_bzero(typed.data(), typed.capacity());
    typed.clear();
}

void StorageLock::Send(const std::string& password) {
    // The steps are 0, 1 and 2, which gives the sub commands 8, 9 and 10.
    const int main = m_step == Step::Open ? m_storage.kind().main : 125;
    if (m_step == Step::Open && main == 125) m_game.world.log.Write("SEND::P_CHAR_STORE_PASSWD_REQ");
    m_game.net.game().Send(PacketWriter{main, 8 + static_cast<int>(m_step)}.text(password, 9));
}

void StorageLock::Cancel() {
    m_step = Step::Open;
    m_game.ui.windows.ShowWindow(0, StoragePassword::Id);
}

void StorageLock::AskToTurn() {
    const bool locked = IsLocked();
    // `locked` is copied, so a yes does what the box has offered, even if the option changes
    // meanwhile.
    m_game.ui.windows.ShowMessageBox(
        GameMessageBox::Confirm,
        {.lines = SplitLines(m_game.world.texts.GetGameText(Words, locked ? Unlock : Lock)),
         .yes = [this, locked] { m_game.options.SetStorageLock(!locked); }});
}

void StorageLock::RecvAnswer(PacketReader in) {
    const int answer = in.u8();
    m_game.world.log.Print("RECV::%s_PASSWD_REQ ans %d", in.main() == 125 ? "P_CHAR_STORE" : Belonging,
                           answer);
    if (answer != 1) return;
    m_accepted = true;
    // Has to be read before Cancel, which hides the dialog.
    const bool waits = m_game.ui.windows.IsShown(StoragePassword::Id);
    Cancel();
    if (waits && in.main() == 125) m_storage.AskForList();
}

void StorageLock::RecvNext(PacketReader in) {
    // After Cancel the step is Open, so a late answer doesn't start the second half of a change.
    if (in.u8() == 1 && m_step == Step::Old) m_step = Step::New;
}

void StorageLock::RecvChanged(PacketReader in) {
    if (in.u8() == 1) Cancel();
}
