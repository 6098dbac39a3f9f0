#pragma once
// The server blesses its players for a week at a time. Every ten minutes the client reminds them of it.

#include "Play/GameTools.h"

class WeekBuffReminder {
public:
    explicit WeekBuffReminder(const GameTools& game);

private:
    void StoreReminderFlags(PacketReader in);
    void UpdateReminderNotice();

    World& m_world;
    const TextDeal& m_texts;
    std::size_t m_today = 0;               // which of the flags counts now
    std::array<std::uint8_t, 7> m_flags{}; // all 0: there is nothing to tell
    Milliseconds m_told = 0;
    CRecvRegistHandler<WeekBuffReminder> m_packets;
    PlaceHooks<WeekBuffReminder> m_places;
};
