#pragma once
// Everything the player does with the hero's items: the windows with items, the keys that use them, and
// dropping and picking up.

#include "Inventory/FieldItems.h"
#include "Inventory/HudItems.h"
#include "Inventory/QuickItems.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class Possessions {
public:
    explicit Possessions(const GameTools& game);

private:
    void RecvCharInfoTimedBag(PacketReader in);
    void RecvCharInfoNewTimedBag(PacketReader in);

    const GameTools& m_game;
    QuickItems m_quickItems{m_game};
    FieldItems m_fieldItems{m_game};
    HudItems m_hudItems{m_game};
    CRecvRegistHandler<Possessions> m_packets;
    std::vector<Hook> m_windows;
};
