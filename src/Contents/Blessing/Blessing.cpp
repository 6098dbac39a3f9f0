/*
 * Keeps the hero's blessing level, experience and points in step with the server. Open sends a
 * request, and RecvInfoAck reads the answer, loads the tables the first time, counts the points
 * and shows the window. The player's choices gather in m_entry until Confirm starts the requests,
 * while AskReset asks for the points back. Meanwhile m_spending locks AddPoint, Confirm, Leave and
 * AskReset, so that the points don't change under an answer.
 */
#include "Blessing/Blessing.h"

#include "Blessing/CDivineProtectionMainUI.h"
#include "Data/Tables/ReadTable.h"
#include "Graphic/TextCodes.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Play/Chat/Chat.h"
#include "Support/TextCode.h"

#include <algorithm>

namespace {

constexpr int Words = 618;
constexpr int EffectClosed = 13, EffectFull = 14, NoPoint = 15;
constexpr int FirstOfEffect = 1000; // index in the table of values

} // namespace

Blessing::Blessing(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{18, 2, &Blessing::RecvInfoAck}});
    // The tables stay, because LoadTables doesn't read them twice.
    m_places.Attach({{ResetPlace::Collections, [](Blessing& blessing) {
                          blessing.m_entry = {};
                          blessing.m_asked.Forget();
                          blessing.m_spending.Forget();
                      }}});
    m_hooks = {m_requests.OnAllAnswered.Add([this] { m_spending.Forget(); }),
               game.ui.windows.Provide<CDivineProtectionMainUI>(game, *this),
               game.ui.windows.AddRows(WindowId::CharStatus, "CharStatus", [this](Controls& rows) {
                   AddStatusTabs(rows, StatusTab::Status, [this] { Open(); });
               })};
}

void Blessing::LoadTables() {
    // Filled rules mean that the tables are loaded. A second pass would append every rule again.
    if (!m_rules.empty()) return;
    const DataFolder& folder = m_game.world.files.folder;
    // Each row overwrites m_most, so the last row read sets the limit for all effects.
    ReadTable(folder, "providence_set", [this](int key, int, int points, int value) {
        m_values[key] = value;
        m_most = points;
    });
    ReadTable(folder, "providence_open_effect",
              [this](int effect, int level, int open, std::uint32_t message) {
                  m_rules.push_back({effect, level, open != 0, message});
                  // An effect gets into the list once, and only if some row opens it.
                  if (open == 1 && std::ranges::count(m_effects, effect) == 0) m_effects.push_back(effect);
              });
    ReadTable(folder, "providence_exp",
              [this](int level, int experience) { m_experiences[level] = experience; });
    std::ranges::sort(m_effects);
}

float Blessing::progress() const {
    // The table must have the very next level: at level 5 this needs the row of level 6, and 30 of
    // its 120 experience give 0.25. A gap, the highest level or a need of 0 gives 0, which also
    // avoids a division by zero.
    const auto next = m_experiences.upper_bound(m_level);
    if (next == m_experiences.end() || next->first - 1 != m_level || next->second <= 0) return 0;
    return std::clamp(static_cast<float>(m_experience) / static_cast<float>(next->second), 0.f, 1.f);
}

// The last rule for a level that the hero has reached decides.
bool Blessing::IsOpen(int effect) const {
    bool open = false;
    for (const Rule& rule : m_rules) {
        // Stopping here relies on rules in ascending order of level.
        if (rule.level > m_level) break;
        if (rule.effect == effect) open = rule.open;
    }
    return open;
}

int Blessing::ValueOf(int effect) const {
    // Effect 2 with 3 points is row 2003. Without such a row the value is 0.
    const auto found = m_values.find(effect * FirstOfEffect + PointsOf(effect));
    return found == m_values.end() ? 0 : found->second;
}

std::vector<std::uint32_t> Blessing::Rules() const {
    std::vector<std::uint32_t> messages;
    for (const Rule& rule : m_rules)
        if (rule.open) messages.push_back(rule.message);
    return messages;
}

void Blessing::Open() {
    const auto level = static_cast<std::uint32_t>(m_game.world.own.level);
    const auto& data = m_game.world.data;
    // A result here is the number of a message that says why the window stays closed, and nothing
    // is sent.
    if (const auto why = data.providence.GetProvidenceFameValue(level)) {
        const MsgData* message = data.messages.GetMsgData(*why);
        if (message) m_game.world.notices.add_notice_line(message->text, NoticeColour::Red);
        return;
    }
    // Without this note RecvInfoAck would take the answer as a mere update and not show the
    // window.
    m_asked.Ask(m_game.world.now());
    m_game.net.game().Send({18, 1});
}

bool Blessing::waits() const { return m_spending.IsOnItsWay(m_game.world.now()); }

void Blessing::AddPoint(int effect) {
    if (waits()) return;
    const auto say = [this](int text) {
        m_game.chat.lines.Add(m_game.ui.texts.GetGameText(Words, text), LineKind::System);
    };
    if (!IsOpen(effect)) return say(EffectClosed);
    if (PointsOf(effect) >= m_most) return say(EffectFull);
    // The point stays local until Confirm. CountPoints passes false instead, for points that the
    // server has already counted.
    if (!m_entry.AddProvidenceSelection(static_cast<std::uint32_t>(effect), true)) say(NoPoint);
}

void Blessing::Confirm() {
    // The wait starts only if something was sent, or else the buttons would be locked with no
    // answer to come.
    if (!waits() && m_requests.StartProvidenceRequests() != ProvidenceEntry::Start::NothingToSend)
        m_spending.Ask(m_game.world.now());
}

void Blessing::Leave() {
    // Drops the unsent choices. Points on their way must stay until their answers come.
    if (!waits()) m_entry.ClearProvidenceRequests();
}

void Blessing::AskReset() {
    constexpr int tooFewItems = 2274;
    const auto& data = m_game.world.data;
    const auto cost = data.providence.resetCost();
    const auto points = static_cast<std::uint64_t>(spentPoints());
    if (waits() || points == 0) return;
    // With 5 points at 2 items and 100 money each, this is 10 items and 500 money.
    const auto items = points * cost.itemsPerPoint, money = points * cost.moneyPerPoint;
    const auto held = m_game.world.items.CountSerial(ItemContainer::Inventory, cost.item);
    // Anything but 0 is the number of the message to show. Message 2274 is filled with the items,
    // the others with the money.
    if (const int why = data.providence.CheckProvidenceResetCost(
            spentPoints(), static_cast<std::uint64_t>(held), m_game.world.own.gold)) {
        const MsgData* message = data.messages.GetMsgData(static_cast<std::uint32_t>(why));
        const std::string text = message ? Sprintf(message->text, why == tooFewItems ? items : money) : "";
        return CMessageCheck::ShowMessage(m_game.ui, {.lines = SplitString(text, "\n")});
    }
    const std::string name = data.items.GetItemName(cost.item);
    const auto text = [this](int index, const auto&... values) {
        return Sprintf(m_game.ui.texts.GetGameText(Words, index), values...);
    };
    const std::string question = items == 0   ? text(12, Money(money))
                                 : money == 0 ? text(11, items, name)
                                              : text(10, items, name, Money(money));
    CMessageCheck::ShowMessage(m_game.ui,
                               {.lines = SplitString(question, "\n"),
                                .yes =
                                    [this] {
                                        // The wait begins with the player's consent, so cancelling
                                        // locks nothing.
                                        m_spending.Ask(m_game.world.now());
                                        m_game.net.game().Send(PacketWriter{18, 5}.u32(1));
                                    }},
                               {.buttons = MessageLook::OkAndCancel});
}

// The server answers in order, so its numbers don't have the points that are still on their way.
void Blessing::RecvInfoAck(PacketReader in) {
    LoadTables();
    m_level = in.i32();
    m_experience = in.i32();
    // Skipped only while spent points are unanswered. After AskReset nothing in m_entry waits, so
    // the new numbers count.
    if (!waits() || !m_entry.waiting()) CountPoints(in);
    if (!m_asked.Arrives(m_game.world.now())) return;
    m_game.ui.windows.ShowWindow(0, WindowId::CharStatus); // both have the same place
    m_game.ui.windows.ShowWindow(CDivineProtectionMainUI::Main, CDivineProtectionMainUI::Id);
}

// Rebuilds m_entry from nothing, so choices that weren't sent are lost.
void Blessing::CountPoints(PacketReader in) {
    constexpr int most = 10'000; // limits the points from the server; nobody can have that many
    const int free = std::clamp(in.i32(), 0, most);
    std::array<int, 4> spent{};
    for (int& points : spent) points = std::clamp(in.i32(), 0, most);
    m_entry = {};
    m_entry.SetProvidenceSlots(free);
    for (std::uint32_t effect = 1; const int points : spent) {
        // The slots must come before the selections that fill them. With 3 free and 2, 0, 1, 0
        // spent there are 6 slots in the end, 3 of them selected.
        m_entry.AddProvidenceSlots(points);
        for (int i = 0; i < points; ++i) m_entry.AddProvidenceSelection(effect, false);
        ++effect;
    }
    m_spending.Forget();
}
