#include "Scenes/LoginMessages.h"

#include "Support/Format.h"
#include "Support/TextCode.h"

#include <span>

namespace {

using enum MessageButtons;

// clang-format off
constexpr LoginMessage Messages[] = {
    { 1, Cancel, MessageAct::None,       MessageAct::HangUp},
    { 8, Both,   MessageAct::Delete,     MessageAct::ToHeroes, MessageKeys::Cancel},
    {10, Ok,     MessageAct::ToNewName},
    {11, Ok,     MessageAct::ToNewName},
    {12, Ok,     MessageAct::ToServers},
    {13, Ok,     MessageAct::ToServers},
    {17, Both,   MessageAct::Restore,    MessageAct::ToHeroes, MessageKeys::Cancel},
    {18, Ok,     MessageAct::Restored},
    {19, Ok,     MessageAct::HangUp},
    {23, Both,   MessageAct::Leave,      MessageAct::HangUp},
    {29, Third,  MessageAct::Leave},
    {30, Ok,     MessageAct::PasswordOk},
    {31, Ok,     MessageAct::PasswordOk},
    {32, Ok,     MessageAct::PasswordOk},
    {33, Ok,     MessageAct::PasswordOk},
    {34, Ok,     MessageAct::PasswordOk},
    {35, Both,   MessageAct::PasswordOk, MessageAct::PasswordCancel},
};

// The first text in the group of each line. The groups of a message have consecutive numbers.
struct Text {
    int message;
    int group;
    std::initializer_list<int> lines; // positions of the lines
};
const Text Texts[] = {
    { 1,  92, {276}},
    { 2,  93, {276}},
    { 3,  94, {256, 280, 296}},
    { 4,  97, {276}},
    { 5,  98, {264, 288}},
    { 6, 100, {276}},
    { 7, 101, {256, 280, 296}},
    { 8, 104, {246, 264, 278, 292, 306, 320}},
    { 9, 110, {250, 264, 292, 306}},
    {10, 114, {250, 264, 292, 306}},
    {11, 118, {276}},
    {12, 119, {268, 284}},
    {13, 121, {268, 284}},
    {14, 123, {268, 284}},
    {15, 125, {268, 284}},
    {16, 127, {268, 284}},
    {17, 129, {242}},
    {18, 137, {244, 270, 284, 300, 314}},
};
// clang-format on

constexpr int Middle = 401;

// Collects the lines of one message.
struct Page {
    const TextDeal& texts;
    std::vector<MessageLine> lines = {};

    void Add(int y, std::string text) { lines.push_back({std::move(text), {Middle, y}}); }
    void Add(int y, int group, int index) { Add(y, texts.GetGameText(group, index)); }
    void AddAll(int top, int step, std::span<const std::string> all) {
        for (const auto& line : all) {
            Add(top, line);
            top += step;
        }
    }
};

void Restore(Page& page, const CharacterSlot& hero) {
    const int days = std::min(hero.deletion_wait, 144) / 24;
    page.Add(274, 133, 0);
    page.Add(288, Sprintf(page.texts.GetGameText(134, 1), page.texts.GetGameText(130, days)));
    page.Add(302, 135, 0);
    page.Add(316, 136, 0);
}

void Punished(Page& page, const AccountPenalty& penalty) {
    const auto& texts = page.texts;
    const auto part = [&](int value, int text) {
        return value == 0 ? std::string{} : Sprintf(texts.GetGameText(142, text), value);
    };
    if (penalty.reason >= 1 && penalty.reason <= 11) {
        const int group = 143 + penalty.reason;
        page.Add(251, group, 0);
        page.Add(266, group, 1);
        page.Add(281, Sprintf(texts.GetGameText(group, 2), part(penalty.seconds / 60, 2),
                              part(penalty.seconds % 60, 3)));
    }
    if (penalty.times == AccountPenalty::ForEver) {
        page.Add(326, 143, 0);
    } else {
        page.Add(296, 142, 0);
        page.Add(311, Sprintf(texts.GetGameText(142, 1), penalty.times));
    }
}

void Agreement(Page& page) {
    constexpr Point places[] = {{280, 185}, {280, 210}, {230, 260}, {230, 285},
                                {230, 310}, {230, 360}, {230, 385}};
    for (int i = 0; i < 7; ++i)
        page.lines.push_back({page.texts.GetGameText(439, i), places[i], Align::Left});
}

// Messages about the second password. Each text has several lines.
void Password(Page& page, const LoginData& data) {
    constexpr std::array<int, 6> indices = {0, 0, 3, 4, 2, 5}; // from EntriesDiffer on
    auto text = page.texts.GetGameText(
        455, indices.at(static_cast<std::size_t>(data.message - LoginMsg::EntriesDiffer)));
    const auto seconds = data.passwordLock / 1000;
    if (data.message == LoginMsg::PasswordLocked)
        text = Sprintf(text, data.passwordTries, seconds / 60, seconds % 60);
    auto lines = SplitString(text, "\n", true);
    const int top = std::max(250, 276 - 10 * static_cast<int>(lines.size()));
    if (data.message == LoginMsg::WrongEntry)
        lines.push_back(Sprintf(page.texts.GetGameText(455, 1), data.passwordTries));
    page.AddAll(top, 13, lines);
}

} // namespace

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
    if (asksByName) page.lines[0].text = Sprintf(page.lines[0].text, hero.name);

    switch (data.message) {
    case LoginMsg::ReallyRestore:
        Restore(page, hero);
        break;
    case LoginMsg::Punished:
        Punished(page, data.penalty);
        break;
    case 28:
        page.Add(256, 420, 0);
        page.Add(280, 420, 1);
        page.Add(296, 420, 2);
        break;
    case 29:
        Agreement(page);
        break;
    case 36: {
        const auto lines = SplitString(texts.GetGameText(420, 4), "\n");
        page.AddAll(std::max(276 - 6 * static_cast<int>(lines.size()), 12), 14, lines);
        break;
    }
    default:
        if (data.message >= LoginMsg::EntriesDiffer && data.message <= LoginMsg::ReallyNoPassword)
            Password(page, data);
    }
    return std::move(page.lines);
}
