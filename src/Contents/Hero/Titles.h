#pragma once
// Titles that the hero has earned with merit. The chosen one is shown over the hero's head.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/At.h"
#include "Support/Awaited.h"

class Titles {
public:
    static constexpr std::array Merits{3000,  5000,  8000,  12000, 15000, 20000, 23000,
                                       27000, 30000, 33000, 36000, 40000, 43000, 46000};

    explicit Titles(const GameTools& game);

    std::string TextOf(int title) const;
    bool IsEarned(int title) const { return m_game.world.own.merit >= At(Merits, title); }
    bool IsWorn(int title) const { return m_worn == title; }
    void Choose(int title); // puts the title on, or takes it off

private:
    void Wear(std::optional<int> title);
    void TakeOff();
    void Check(); // the hero may have lost the merit for the title
    void RecvCharDegreeTitleSelect(PacketReader in);

    const GameTools& m_game;
    std::optional<int> m_worn;
    Awaited<> m_asked{5000}; // the request for another title
    CRecvRegistHandler<Titles> m_packets;
    PlaceHooks<Titles> m_places;
    std::vector<Hook> m_hooks;
};
