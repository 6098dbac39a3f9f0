#include "TestWorld/ServerHabits.h"

#include <algorithm>
#include <utility>

void HabitualSpeech::Mix() {
    constexpr int placeCount = 1000;
    if (m_habits.order == 0) return;
    std::map<std::uint8_t, int> places;
    for (const auto& packet : m_said) places.try_emplace(packet.key().main, m_chance.Below(placeCount));
    std::ranges::stable_sort(m_said, {}, [&](const auto& packet) { return places.at(packet.key().main); });
}

// The rest of a list holds back whatever else has its main number.
void HabitualSpeech::Pass(const PacketWriter& packet) {
    const auto rest = m_rests.find(packet.key().main);
    (rest == m_rests.end() ? m_due : rest->second.packets).push_back(packet);
}

void HabitualSpeech::HoldBack(std::uint8_t main, Milliseconds now) {
    m_rests.try_emplace(main, Rest{now + static_cast<Milliseconds>(m_habits.pause.count()), {}});
}

void HabitualSpeech::EndEvents() {
    for (const auto& packet : std::exchange(m_said, {})) Pass(packet);
}

void HabitualSpeech::EndAnswer(CPacketKey question, Milliseconds now) {
    constexpr std::ptrdiff_t shortest = 3; // fewer equal packets aren't a list
    constexpr CPacketKey menu{85, 2}, equipment{62, 3};
    Mix();
    const auto said = std::exchange(m_said, {});
    if (m_habits.pause.count() > 0 && (question == menu || question == equipment))
        for (const auto& packet : said) HoldBack(packet.key().main, now);
    for (auto from = said.begin(); from != said.end();) {
        const auto to =
            std::find_if(from, said.end(), [&](const auto& next) { return next.key() != from->key(); });
        const auto middle = from + (to - from + 1) / 2;
        const bool pauses = m_habits.pause.count() > 0 && to - from >= shortest;
        for (; from != to; ++from) {
            if (pauses && from == middle) HoldBack(from->key().main, now);
            Pass(*from);
        }
    }
}

std::vector<PacketWriter> HabitualSpeech::TakeDue(Milliseconds now) {
    std::erase_if(m_rests, [&](const auto& each) {
        const auto& [due, packets] = each.second;
        if (due > now) return false;
        m_due.insert(m_due.end(), packets.begin(), packets.end());
        return true;
    });
    return std::exchange(m_due, {});
}
