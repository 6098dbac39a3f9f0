/*
 * Connects the current zone to the stages of a frame and of loading, and switches between zones.
 * The constructor only registers functions: loading creates the map and its objects, the move
 * stage collects what is visible in m_list, and the draw stage paints from that list. ChangeZone
 * runs the leaving functions, loads the new map and then runs the entering ones.
 */
#include "World/Landscape.h"

#include "World/WorldPainter.h"

Landscape::Landscape(World& world, CFontMng& fonts, Places& places) : m_world{world}, m_changes{places.zone} {
    // The functions outlive this constructor. What they capture by reference are references
    // themselves, so `world`, `fonts` and `places` must exist for as long as the hooks can be
    // called.
    const auto add = [&](auto& list, auto place, auto function) {
        m_hooks.push_back(list.Add(place, function));
    };
    Zones& zones = world.zones;
    add(places.loading, LoadingPlace::Map, [&] { zones.CreateMap(); });
    add(places.loading, LoadingPlace::ZoneObjects, [&] { zones.LoadObject(); });
    add(places.loading, LoadingPlace::Portals, [&] { zones.portals.LoadPortalSprite(world.sprites); });
    add(places.reset, ResetPlace::Zone, [&] {
        zones.Leave();
        ReleaseUnused();
    });

    add(places.move, MovePlace::Portals, [&] { zones.portals.UpdatePortals(); });
    // The draw functions below don't collect anything themselves; they show what this step put
    // into the list.
    add(places.move, MovePlace::DrawList, [&] { build_draw_list(m_list, world); });
    add(places.draw, DrawPlace::Ground, [&](const RenderTarget& view) {
        if (const auto* zone = zones.current()) draw_zone_ground(view, zone->ground(), world.view.camera);
    });
    add(places.draw, DrawPlace::Characters, [&](const RenderTarget& screen) {
        m_bands.Draw(
            screen, [&](const RenderTarget& view) { DrawSortObject(view, m_list, world, places.character); });
    });
    add(places.draw, DrawPlace::Objects3D, [&](const RenderTarget& screen) {
        m_bands.Draw(screen, [&](const RenderTarget& view) {
            DrawObjectPass3D(view, m_list, world, places.scene);
            DrawOverheads(view, m_list, places.character);
        });
    });
    add(places.draw, DrawPlace::InterfaceOverlays, [&](const RenderTarget& screen) {
        const TextPainter text{fonts, screen};
        world.notices.Draw(text);
    });
    add(places.reset, ResetPlace::Notices, [&] { world.notices.Clear(); });
    add(places.keys, KeyPlace::Notices, [&](const KeyEvent& key) {
        if (key.key == Key::Delete && key.pressed) world.notices.clear_notice_lines();
        return false;
    });
}

void Landscape::ReleaseUnused() {
    m_list.Clear(); // the list refers to objects of the old zone
    m_world.sound.ReleaseNpcSounds();
    m_world.sound.ReleaseAvatarSounds();
    m_world.sprites.ReleaseUnused();
}

// An unknown number returns before anything has changed. Without `force`, asking for the current
// zone still resets other characters and releases what is unused, but loads nothing. With `force`
// that cleaning is skipped and the map is loaded in any case.
bool Landscape::ChangeZone(int number, bool force) {
    Zones& zones = m_world.zones;
    const int old = zones.number();
    m_world.log.Print("ChangeZone(존번호: %d->%d)호출", old, number);
    const auto* next = zones.Find(number);
    if (!next || next->mapFile.empty()) { // some numbers in the table have no zone
        m_world.log.Print("error::zone number over!: %d/%d", number, zones.count());
        return false;
    }
    const bool changes = number != old;
    if (!force) {
        m_world.characters.reset_other_chars(changes && old != -1);
        ReleaseUnused();
    }
    if (!changes && !force) return true;

    // This has to run before Load_Map, while the old zone is still the current one. If loading
    // fails, the Entering functions don't run, although the Leaving ones already have.
    m_changes.Run(ZoneStretch::Leaving);
    if (!zones.Load_Map(number)) {
        m_world.log.Print("LoadMap(존 = %d) failed 함수 위치:file ChangeZone()", number);
        return false;
    }
    m_changes.Run(ZoneStretch::Entering);
    return true;
}
