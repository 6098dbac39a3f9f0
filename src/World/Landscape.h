#pragma once
// The zone around the hero: loads it, changes it and draws it.

#include "Graphic/Bands.h"
#include "Places/Places.h"
#include "World/DrawObjects.h"

class Landscape {
public:
    Landscape(World& world, CFontMng& fonts, Places& places);

    // Makes a zone the current one; with `force` also when it already is. False when there is no such zone or
    // its map can't be read.
    bool ChangeZone(int number, bool force = false);
    const DrawObjectBuffer& drawn() const { return m_list; } // what the current frame shows

private:
    // Frees pictures and sounds that aren't used any more. Loads the sounds of characters who stay.
    void ReleaseUnused();

    World& m_world;
    ZonePlaces& m_changes;
    DrawObjectBuffer m_list;
    Bands m_bands;
    std::vector<Hook> m_hooks;
};
