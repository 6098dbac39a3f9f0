#pragma once
// Everything that the player can read about the hero: windows, titles, and the icons of effects.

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
