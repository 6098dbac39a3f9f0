#pragma once
// The server gives all players a bonus for a week. The client reminds them of it every ten minutes.

#include "Play/GameTools.h"

class WeekBuffReminder {
public:
    explicit WeekBuffReminder(const GameTools& game);

private:
    void StoreReminderFlags(PacketReader in);
    void UpdateReminderNotice();

    World& m_world;
    std::size_t m_today = 0;               // index of today's flag
    std::array<std::uint8_t, 7> m_flags{}; // when all are 0, there is no reminder
    Milliseconds m_told = 0;
    CRecvRegistHandler<WeekBuffReminder> m_packets;
    PlaceHooks<WeekBuffReminder> m_places;
};
