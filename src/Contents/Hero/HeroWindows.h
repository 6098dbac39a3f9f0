#pragma once
// What the player can read of his own hero: his windows, his titles, and the signs of what helps him.

#include "Hero/Titles.h"

class HeroWindows {
public:
    explicit HeroWindows(const GameTools& game);

private:
    void AddToMainBar(Controls& bar);
    void ToggleProvideInfo();
    void RecvKiStrike(PacketReader in);
    void RecvCharInfoBuff(PacketReader in);

    const GameTools& m_game;
    Titles m_titles{m_game};
    std::vector<Hook> m_windows;
    CRecvRegistHandler<HeroWindows> m_packets;
};
