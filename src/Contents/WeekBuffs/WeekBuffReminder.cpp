/*
 * Stores the flags of seven days and today's index from packet 253/2, then checks them each time
 * the Reminder place runs. Both methods share m_told: a new packet restarts the wait, so the first
 * reminder comes only after more than ten minutes.
 */
#include "WeekBuffs/WeekBuffReminder.h"

#include <algorithm>

WeekBuffReminder::WeekBuffReminder(const GameTools& game)
    : m_world{game.world}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {253, 2, &WeekBuffReminder::StoreReminderFlags},
        {253, 3, [](WeekBuffReminder&) {}}, // the week's number, which isn't used
    });
    m_places.Attach({{MovePlace::Reminder, &WeekBuffReminder::UpdateReminderNotice}});
}

void WeekBuffReminder::StoreReminderFlags(PacketReader in) {
    m_today = in.u8();
    for (auto& flag : m_flags) flag = in.u8();
    m_told = m_world.now();
}

void WeekBuffReminder::UpdateReminderNotice() {
    constexpr Milliseconds tenMinutes = 600000;
    constexpr TextId firstDay{580, 0};
    const bool on = std::ranges::any_of(m_flags, [](auto flag) { return flag != 0; });
    if (!on || m_world.now() <= m_told + tenMinutes) return;
    // Set even when today's flag is 0, so the next check of the day also waits ten minutes.
    m_told = m_world.now();
    // The index comes from the server and may be beyond the seven flags.
    if (m_today < m_flags.size() && m_flags[m_today] != 0)
        m_world.Tell(firstDay + static_cast<int>(m_today), Argb(0xFF00FF00));
}
