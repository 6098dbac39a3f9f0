/*
 * Looks up zones and areas in the loaded tables and swaps the current zone. Load_Map builds the
 * new zone completely before it replaces the old one, and only then do the portals follow, since
 * they are rebuilt from the current zone. If the map can't be read, the current zone stays as it
 * was.
 */
#include "World/Zones.h"

#include "Support/At.h"

bool Zones::CreateMap() { return m_areas.LoadMaskInfo(m_folder, m_table.zones.size()); }

void Zones::LoadObject() {
    constexpr int most = 1000;
    m_engine.PreReadObject("data\\zone\\OldestObject.zobj");
    m_engine.PreReadObject("data\\zone\\OldObject.zobj");
    // The numbers must follow each other without a gap from 000, because the first library that
    // can't be read ends the search.
    int number = 0;
    while (number < most && m_engine.PreReadObject(Sprintf("data\\zone\\Object%03d.zobj", number))) ++number;
}

const ZoneInfo* Zones::Find(int number) const {
    return number >= 0 && number < count() ? &At(m_table.zones, number) : nullptr;
}

bool Zones::Load_Map(int number) {
    const auto* info = Find(number);
    if (!info) return false;
    const auto file = ConvertExtension(info->mapFile, ".dat", ".zon");
    auto map = m_engine.ReadFEFile(file);
    if (!map) return m_folder.FileLoadFail("Load_Map", 1, file, Loss::Fatal);
    // Free the old zone last, so that objects in both zones aren't read again.
    Zone next{number, *info, std::move(*map), m_engine};
    m_current = std::move(next);
    portals.RebuildPortals(*m_current);
    return true;
}

const AreaInfo* Zones::AreaOf(Cell cell) const {
    return m_current ? m_areas.Find(static_cast<std::size_t>(number()), m_current->AreaOf(cell)) : nullptr;
}

bool Zones::AllowsDuels(Cell cell) const {
    constexpr std::uint8_t arena = 10; // an area that exists in every zone
    const auto* area = AreaOf(cell);
    return (area && area->duels) || (m_current && m_current->AreaOf(cell) == arena);
}
