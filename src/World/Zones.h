#pragma once
// The game's zones, and the one that the hero is in.
//
//     zones.CreateMap();                      // while the game loads, after the zones' table
//     zones.LoadObject();
//     zones.Load_Map(1);                      // Landscape does it, and all that comes with it
//     if (auto* zone = zones.current()) ...

#include "Data/Tables/AreaTable.h"
#include "World/PortalManager.h"
#include "World/Zone.h"

class Zones {
public:
    Zones(const ImageSource& files, const ZoneProfile& table, const FrameClock& clock)
        : portals{table, clock}, m_folder{files.folder}, m_engine{files}, m_table{table} {}

    bool CreateMap(); // what the marks on the maps mean
    void LoadObject();

    int count() const { return static_cast<int>(m_table.zones.size()); }
    const ZoneInfo* Find(int number) const; // nothing for a number that no zone has
    bool Load_Map(int number);              // false when its map can't be read, which ends the client
    void Leave() { m_current.reset(); }

    Zone* current() { return m_current ? &*m_current : nullptr; }
    const Zone* current() const { return m_current ? &*m_current : nullptr; }
    int number() const { return m_current ? m_current->number() : -1; }
    const AreaInfo* AreaOf(Cell cell) const; // nothing for obstacles and where nothing is known

    bool AllowsDuels(Cell cell) const; // players may attack each other there

    PortalManager portals;

private:
    const DataFolder& m_folder;
    CFileEngineApp m_engine;
    const ZoneProfile& m_table;
    AreaTable m_areas;
    std::optional<Zone> m_current;
};
