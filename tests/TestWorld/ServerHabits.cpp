/*
 * Changes the order and timing of what a server says to one client. Say only collects packets;
 * EndEvents or EndAnswer must close the batch before TakeDue can return any of it. Closing a batch
 * puts each packet among the due ones, or behind the held back rest of its conversation, so that
 * no packet overtakes an earlier one of the same conversation.
 */
#include "TestWorld/ServerHabits.h"

#include <algorithm>
#include <utility>

namespace {

enum : std::uint8_t { Things = 70, Storage = 125, Removals = 130, OwnStorage = 251 };

// A correction of the hero's things removes them and then sends what is really there.
std::uint8_t ConversationOf(const PacketWriter& packet) {
    const auto main = packet.key().main;
    return main == Storage || main == Removals || main == OwnStorage ? std::uint8_t{Things} : main;
}

} // namespace

// Gives each conversation a random place and sorts by it. The sort is stable, so packets of one
// conversation keep their order: if 70 draws 600 and 10 draws 200, then 70, 10, 130 becomes 10,
// 70, 130.
void HabitualSpeech::Mix() {
    constexpr int placeCount = 1000;
    if (m_habits.order == 0) return;
    std::map<std::uint8_t, int> places;
    for (const auto& packet : m_said) places.try_emplace(ConversationOf(packet), m_chance.Below(placeCount));
    std::ranges::stable_sort(m_said, {},
                             [&](const auto& packet) { return places.at(ConversationOf(packet)); });
}

// The rest of a list holds back whatever else belongs to its conversation.
void HabitualSpeech::Pass(const PacketWriter& packet) {
    const auto rest = m_rests.find(ConversationOf(packet));
    (rest == m_rests.end() ? m_due : rest->second.packets).push_back(packet);
}

// If the conversation already has a rest, its time stays as it is, so further lists don't prolong
// the pause.
void HabitualSpeech::HoldBack(const PacketWriter& packet, Milliseconds now) {
    m_rests.try_emplace(ConversationOf(packet),
                        Rest{now + static_cast<Milliseconds>(m_habits.pause.count()), {}});
}

void HabitualSpeech::EndEvents() {
    for (const auto& packet : std::exchange(m_said, {})) Pass(packet);
}

void HabitualSpeech::EndAnswer(CPacketKey question, Milliseconds now) {
    constexpr std::ptrdiff_t shortest = 3; // fewer equal packets aren't a list
    constexpr CPacketKey menu{85, 2}, equipment{62, 3};
    Mix();
    const auto said = std::exchange(m_said, {});
    // All conversations of this answer are held back before the first packet passes, so the whole
    // answer comes late.
    if (m_habits.pause.count() > 0 && (question == menu || question == equipment))
        for (const auto& packet : said) HoldBack(packet, now);
    for (auto from = said.begin(); from != said.end();) {
        const auto to =
            std::find_if(from, said.end(), [&](const auto& next) { return next.key() != from->key(); });
        // Rounds up: of five equal packets three pass at once, and the fourth and fifth wait.
        const auto middle = from + (to - from + 1) / 2;
        const bool isList = to - from >= shortest && from->key().main != Removals;
        const bool pauses = m_habits.pause.count() > 0 && isList;
        for (; from != to; ++from) {
            if (pauses && from == middle) HoldBack(*from, now);
            Pass(*from);
        }
    }
}

// Rests that are due follow the packets that never waited.
std::vector<PacketWriter> HabitualSpeech::TakeDue(Milliseconds now) {
    std::erase_if(m_rests, [&](const auto& each) {
        const auto& [due, packets] = each.second;
        if (due > now) return false;
        m_due.insert(m_due.end(), packets.begin(), packets.end());
        return true;
    });
    return std::exchange(m_due, {});
}
