/*
 * Shows a notice again and again while the server's flag for today is set. A message stores the
 * flags, and the hook in the move place checks them against the world's clock.
 */
#include "World/WeekBuffReminder.h"

#include <algorithm>

WeekBuffReminder::WeekBuffReminder(World& world, CFenNetMngr& net, const TextDeal& texts, Places& places)
    : m_world{world}, m_texts{texts}, m_packets{net.game(), *this}, m_move{places.move.Add(
                                                                        MovePlace::Reminder,
                                                                        [this] { UpdateReminderNotice(); })} {
    m_packets.Attach({{253, 2, &WeekBuffReminder::StoreReminderFlags}});
}

void WeekBuffReminder::StoreReminderFlags(PacketReader in) {
    m_today = in.u8();
    for (auto& flag : m_flags) flag = in.u8();
    // The wait starts anew here, so the first notice comes more than ten minutes after the
    // message.
    m_told = m_world.now();
}

void WeekBuffReminder::UpdateReminderNotice() {
    constexpr Milliseconds TenMinutes = 600000;
    constexpr int Texts = 580;
    const bool on = std::ranges::any_of(m_flags, [](auto flag) { return flag != 0; });
    if (!on || m_world.now() <= m_told + TenMinutes) return;
    m_told = m_world.now();
    // The day is a byte from the server, so its range is checked before it serves as an index.
    if (m_today < m_flags.size() && m_flags[m_today] != 0)
        m_world.notices.add_notice_line(m_texts.GetGameText(Texts, static_cast<int>(m_today)),
                                        Argb(0xFF00FF00));
}
