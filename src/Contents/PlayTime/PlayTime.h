#pragma once
// Some countries limit how long people may play. The server sends the time played, and the client regularly
// reminds the player.

#include "Play/GameTools.h"

class PlayTime {
public:
    explicit PlayTime(const GameTools& game);

private:
    enum Level { Unlimited, Fresh, Tired, Exhausted };

    void RecvPlaytimeLevel(PacketReader in);
    void UpdatePeriodicNotice();
    void Forget();
    void Warn(Milliseconds shown);
    void Tell(std::vector<std::string> lines, Milliseconds shown = 0);

    Ui& m_ui;
    int m_level = Unlimited;
    bool m_welcomed = false; // the rules were already shown
    int m_hours = 1;
    Milliseconds m_told = 0;
    CRecvRegistHandler<PlayTime> m_packets;
    PlaceHooks<PlayTime> m_places;
};
