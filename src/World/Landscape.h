#pragma once
// The zone around the hero, from the first map to the last: it is loaded, changes and is seen.

#include "Graphic/Bands.h"
#include "Places/Places.h"
#include "World/DrawObjects.h"

class Landscape {
public:
    Landscape(World& world, CFontMng& fonts, Places& places);

    // Makes a zone the current one, also again when it is forced. False when there is no such zone or its map
    // can't be read.
    bool ChangeZone(int number, bool force = false);
    const DrawObjectBuffer& drawn() const { return m_list; } // in this frame

private:
    // Pictures and sounds of those who are gone. Those who stay get their sounds again.
    void ReleaseUnused();

    World& m_world;
    ZonePlaces& m_changes;
    DrawObjectBuffer m_list;
    Bands m_bands;
    std::vector<Hook> m_hooks;
};
