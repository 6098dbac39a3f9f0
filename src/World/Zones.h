#pragma once
// All zones of the game, and the current one.
//
//     zones.CreateMap();                      // while the game loads, after the table of zones
//     zones.LoadObject();
//     zones.Load_Map(1);                      // usually called by Landscape
//     if (auto* zone = zones.current()) ...

#include "Data/Tables/AreaTable.h"
#include "World/PortalManager.h"
#include "World/Zone.h"

class Zones {
public:
    Zones(const ImageSource& files, const ZoneProfile& table, const FrameClock& clock)
        : portals{table, clock}, m_folder{files.folder}, m_engine{files}, m_table{table} {}

    bool CreateMap(); // loads what the marks on maps mean
    void LoadObject();

    int count() const { return static_cast<int>(m_table.zones.size()); }
    const ZoneInfo* Find(int number) const; // null when there is no such zone
    bool Load_Map(int number);              // false when the map can't be read, which ends the client
    void Leave() { m_current.reset(); }

    Zone* current() { return m_current ? &*m_current : nullptr; }
    const Zone* current() const { return m_current ? &*m_current : nullptr; }
    int number() const { return m_current ? m_current->number() : -1; }
    const AreaInfo* AreaOf(Cell cell) const; // null for obstacles and unknown areas

    bool AllowsDuels(Cell cell) const; // whether players may attack each other there

    PortalManager portals;

private:
    const DataFolder& m_folder;
    CFileEngineApp m_engine;
    const ZoneProfile& m_table;
    AreaTable m_areas;
    std::optional<Zone> m_current;
};
