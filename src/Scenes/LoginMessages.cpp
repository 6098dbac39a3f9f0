/*
 * Describes the message box by the number of the message. FindLoginMessage looks up its buttons
 * and what they do, and LoginMessageText builds its lines from the current LoginData. The lines
 * first come from the table of texts; then a function for the particular message may add more,
 * with names, times or counts filled in. A Page collects them in the order in which they were
 * added.
 */
#include "Scenes/LoginMessages.h"

#include "Support/Format.h"
#include "Support/TextCode.h"

#include <span>

namespace {

using enum MessageButtons;

// Numbers without a name have texts in the game, but nothing shows them.
// clang-format off
constexpr LoginMessage Messages[] = {
    {LoginMsg::Connecting,       Cancel, MessageAct::None,       MessageAct::HangUp},
    {LoginMsg::ReallyDelete,     Both,   MessageAct::Delete,     MessageAct::ToHeroes, MessageKeys::Cancel},
    {LoginMsg::NameRefused,      Ok,     MessageAct::ToNewName},
    {LoginMsg::NameTaken,        Ok,     MessageAct::ToNewName},
    {LoginMsg::ServerFull,       Ok,     MessageAct::ToServers},
    {LoginMsg::ServerError,      Ok,     MessageAct::ToServers},
    {LoginMsg::ReallyRestore,    Both,   MessageAct::Restore,    MessageAct::ToHeroes, MessageKeys::Cancel},
    {LoginMsg::CannotDelete,     Ok,     MessageAct::ToHeroes},
    {LoginMsg::Punished,         Ok,     MessageAct::HangUp},
    {23,                         Both,   MessageAct::Leave,      MessageAct::HangUp},
    {LoginMsg::Agreement,        Third,  MessageAct::Leave},
    {LoginMsg::EntriesDiffer,    Ok,     MessageAct::PasswordOk},
    {LoginMsg::WrongEntry,       Ok,     MessageAct::PasswordOk},
    {LoginMsg::PasswordSet,      Ok,     MessageAct::PasswordOk},
    {LoginMsg::PasswordNotSet,   Ok,     MessageAct::PasswordOk},
    {LoginMsg::PasswordLocked,   Ok,     MessageAct::PasswordOk},
    {LoginMsg::ReallyNoPassword, Both,   MessageAct::PasswordOk, MessageAct::PasswordCancel},
};

// The first text in the group of each line. The groups of a message have consecutive numbers.
struct Text {
    int message;
    // Group of the first line; LoginMessageText adds one for each further line.
    int group;
    // Their number also decides how many groups are read: 94 with {256, 280, 296} takes groups 94,
    // 95 and 96.
    std::initializer_list<int> lines; // positions of the lines
};
// ReallyRestore has just its first line here, and Restore adds the others.
const Text Texts[] = {
    {LoginMsg::Connecting,       92, {276}},
    {LoginMsg::NothingTyped,     93, {276}},
    {LoginMsg::OldVersion,       94, {256, 280, 296}},
    {LoginMsg::WrongPassword,    97, {276}},
    {LoginMsg::LoginFailed,      98, {264, 288}},
    {LoginMsg::Occupied,         100, {276}},
    {7,                          101, {256, 280, 296}},
    {LoginMsg::ReallyDelete,     104, {246, 264, 278, 292, 306, 320}},
    {LoginMsg::Creating,         110, {250, 264, 292, 306}},
    {LoginMsg::NameRefused,      114, {250, 264, 292, 306}},
    {LoginMsg::NameTaken,        118, {276}},
    {LoginMsg::ServerFull,       119, {268, 284}},
    {LoginMsg::ServerError,      121, {268, 284}},
    {LoginMsg::Deleted,          123, {268, 284}},
    {LoginMsg::Suspended,        125, {268, 284}},
    {LoginMsg::ServiceEnded,     127, {268, 284}},
    {LoginMsg::ReallyRestore,    129, {242}},
    {LoginMsg::CannotDelete,     137, {244, 270, 284, 300, 314}},
};
// clang-format on

constexpr int Middle = 401;

// Groups of texts, for messages that aren't in the table.
enum Groups {
    // Its index is the number of whole days, 0 to 6.
    DaysLeft = 130,
    Penalty = 142,
    // This is 143, so reasons 1 to 11 use groups 144 to 154.
    BlockedForEver, // each reason for a penalty has one of the next groups
    Refusal = 420,
    AgreementText = 439,
    SecondPassword = 455
};

// Collects the lines of one message.
struct Page {
    const TextDeal& texts;
    std::vector<MessageLine> lines = {};

    void Add(int y, std::string text) { lines.push_back({std::move(text), {Middle, y}}); }
    void Add(int y, int group, int index) { Add(y, texts.GetGameText(group, index)); }
    // The first line stands at `top` and the following ones `step` lower each time.
    void AddAll(int top, int step, std::span<const std::string> all) {
        for (const auto& line : all) {
            Add(top, line);
            top += step;
        }
    }
};

void Restore(Page& page, const CharacterSlot& hero) {
    // Hours become whole days, at most 6, because the result is an index into the DaysLeft group:
    // 100 hours give 4, and the 169 of a fresh deletion give 6.
    const int days = std::min(hero.deletion_wait, 144) / 24;
    page.Add(274, 133, 0);
    page.Add(288, Sprintf(page.texts.GetGameText(134, 1), page.texts.GetGameText(DaysLeft, days)));
    page.Add(302, 135, 0);
    page.Add(316, 136, 0);
}

void Punished(Page& page, const AccountPenalty& penalty) {
    const auto& texts = page.texts;
    // A part that is zero vanishes together with its unit: 125 seconds give texts for 2 and for 5,
    // while 120 give just the one for 2.
    const auto part = [&](int value, int text) {
        return value == 0 ? std::string{} : Sprintf(texts.GetGameText(Penalty, text), value);
    };
    // Other reasons have no group of texts, so these three lines are left out.
    if (penalty.reason >= 1 && penalty.reason <= 11) {
        const int group = BlockedForEver + penalty.reason;
        page.Add(251, group, 0);
        page.Add(266, group, 1);
        page.Add(281, Sprintf(texts.GetGameText(group, 2), part(penalty.seconds / 60, 2),
                              part(penalty.seconds % 60, 3)));
    }
    // ForEver is a marker and not a count, so it gets a line of its own instead of being printed
    // as 255.
    if (penalty.times == AccountPenalty::ForEver) {
        page.Add(326, BlockedForEver, 0);
    } else {
        page.Add(296, Penalty, 0);
        page.Add(311, Sprintf(texts.GetGameText(Penalty, 1), penalty.times));
    }
}

void Agreement(Page& page) {
    constexpr Point places[] = {{280, 185}, {280, 210}, {230, 260}, {230, 285},
                                {230, 310}, {230, 360}, {230, 385}};
    // The bound must match the number of places, and the order of the places is that of the texts
    // in the group.
    for (int i = 0; i < 7; ++i)
        page.lines.push_back({page.texts.GetGameText(AgreementText, i), places[i], Align::Left});
}

// Messages about the second password. Each text has several lines.
void Password(Page& page, const LoginData& data) {
    // Indexed by the distance from EntriesDiffer, so it depends on the order of the message
    // numbers: the first two share text 0, and the third takes text 3.
    constexpr std::array<int, 6> indices = {0, 0, 3, 4, 2, 5}; // from EntriesDiffer on
    auto text = page.texts.GetGameText(SecondPassword, At(indices, data.message - LoginMsg::EntriesDiffer));
    // The lock is in milliseconds: 125000 become 125 seconds, printed as 2 and 5.
    const auto seconds = data.passwordLock / 1000;
    if (data.message == LoginMsg::PasswordLocked)
        text = Sprintf(text, data.passwordTries, seconds / 60, seconds % 60);
    auto lines = SplitString(text, "\n", true);
    // More lines start higher, but not above 250: one line starts at 266, two at 256, three or
    // more at 250.
    const int top = std::max(250, 276 - 10 * static_cast<int>(lines.size()));
    // Added after `top` is computed, so the count of tries goes below the text without moving it
    // up.
    if (data.message == LoginMsg::WrongEntry)
        lines.push_back(Sprintf(page.texts.GetGameText(SecondPassword, 1), data.passwordTries));
    page.AddAll(top, 13, lines);
}

} // namespace

// Messages missing from the table, such as OldVersion, share the default entry. It is static
// because a reference to it is returned.
const LoginMessage& FindLoginMessage(int number) {
    static constexpr LoginMessage usual;
    const auto* found = std::ranges::find(Messages, number, &LoginMessage::number);
    return found == std::end(Messages) ? usual : *found;
}

std::vector<MessageLine> LoginMessageText(const LoginData& data, const TextDeal& texts) {
    Page page{texts};
    const auto& hero = data.hero();
    for (const auto& text : Texts) {
        if (text.message != data.message) continue;
        int group = text.group;
        for (int y : text.lines) page.Add(y, group++, 0);
    }
    const bool asksByName = data.message == LoginMsg::ReallyDelete || data.message == LoginMsg::ReallyRestore;
    // Relies on both messages having a row in Texts; without one there would be no first line to
    // fill in. The name replaces the placeholder in that line.
    if (asksByName) page.lines[0].text = Sprintf(page.lines[0].text, hero.name);

    switch (data.message) {
    case LoginMsg::ReallyRestore:
        Restore(page, hero);
        break;
    case LoginMsg::Punished:
        Punished(page, data.penalty);
        break;
    case LoginMsg::Refused:
        page.Add(256, Refusal, 0);
        page.Add(280, Refusal, 1);
        page.Add(296, Refusal, 2);
        break;
    case LoginMsg::Agreement:
        Agreement(page);
        break;
    case LoginMsg::RefusedAtLength: {
        const auto lines = SplitString(texts.GetGameText(Refusal, 4), "\n");
        // Long texts start higher, but not above 12: 10 lines start at 216, and from 44 lines on
        // the top stays at 12.
        page.AddAll(std::max(276 - 6 * static_cast<int>(lines.size()), 12), 14, lines);
        break;
    }
    default:
        // These numbers must stay consecutive, six in all, to match the indices in Password.
        if (data.message >= LoginMsg::EntriesDiffer && data.message <= LoginMsg::ReallyNoPassword)
            Password(page, data);
    }
    // A member of a local object isn't moved implicitly on return, so without std::move the lines
    // would be copied.
    return std::move(page.lines);
}
