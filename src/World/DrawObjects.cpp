/*
 * Collects what a frame shows into a list and sorts it by depth. build_draw_list empties the list,
 * adds characters, map objects and portals, and sorts last, since reading by place goes through
 * the sorted order. Characters get their depth from their row, their kind and the map object that
 * covers them, if there is one. Animations advance during this collecting, so the list has to be
 * built once for each frame.
 */
#include "World/DrawObjects.h"

#include "Graphic/RenderTarget.h"

#include <algorithm>

void DrawObjectBuffer::Clear() {
    m_objects.clear();
    m_order.clear();
}

void DrawObjectBuffer::Add(std::uint32_t zorder, DrawObject object) {
    if (count() == Most) return;
    // The depth fills the upper 32 bits, and the lower ones decide between equal depths. Map
    // objects get their place there, 0 to 4094, and characters get 4095 more, so a character added
    // fourth has 4098 and comes after all map objects of its depth. No two keys are equal, so an
    // unstable sort is enough.
    const std::uint64_t last = object.character ? Most : 0;
    const auto place = static_cast<std::uint32_t>(count());
    m_order.push_back({std::uint64_t{zorder} << 32 | (last + place), place});
    m_objects.push_back(std::move(object));
}

const DrawObject* DrawObjectBuffer::Find(const char_type* character) const {
    const auto found = std::ranges::find(m_objects, character, &DrawObject::character);
    // Map objects have a null character, so a search for null would otherwise find one of them.
    return character && found != m_objects.end() ? &*found : nullptr;
}

void DrawObjectBuffer::Sort() { std::ranges::sort(m_order, {}, &Entry::depth); }

namespace {

// The order within a row of cells: objects on the ground, the dead, monsters, people to talk to, players.
int RankOf(const char_type& character) {
    if (IsGroundItem(character.id())) return -4;
    // Tested before the kind, so that a dying monster ranks as dead.
    if (character.animation.action == Action::Dying) return -3;
    if (IsMonster(character.id())) return -2;
    return IsNpc(character.id()) ? -1 : 0;
}

std::uint32_t DepthOf(const char_type& character, const Zone& zone) {
    const Cell cell = character.motion.cur;
    // In front of the map objects a row is 8 apart: in row 10 a player of size 1 gets 80 and an
    // item 76, both above a player's 72 in row 9. Behind a cover, rank 0 in row 100 gives 1600 -
    // 10008, so the depth is 8408 below the cover's. The unsigned sum wraps round to just that.
    const int rank = RankOf(character) + 8 * (character.identity.size - 1); // large ones cover further rows
    // The depths between this object and the previous one leave room for all rows of a map.
    if (const auto* cover = zone.CoverOf(cell))
        return cover->depthKey + static_cast<std::uint32_t>(rank + 16 * cell.y - 10008);
    return DrawObjectBuffer::InFront + static_cast<std::uint32_t>(8 * cell.y + rank);
}

bool IsSeen(Point at, const ImgRecord& picture) {
    const Point offset = picture.sprite ? picture.sprite->offset() : picture.offset;
    return !Intersection(GameView, Rect::at(at + offset, picture.size)).empty();
}

void AddCharacters(DrawObjectBuffer& list, World& world, const Zone& zone) {
    const auto add = [&](char_type& character, std::shared_ptr<const ImgRecord> picture, Point at) {
        if (IsSeen(at, *picture)) list.Add(DepthOf(character, zone), {std::move(picture), at, &character});
    };
    // An invisible character is still needed when effects are shown around it.
    static const auto nothing = std::make_shared<const ImgRecord>();
    const auto addEffects = [&](char_type& character) {
        if (world.effects.HasAny(character))
            list.Add(DepthOf(character, zone), {nothing, character.screen(), &character});
    };
    for (char_type& character : world.characters.all()) {
        if (!character.placed()) continue;
        if (character.icon) {
            add(character, character.icon, character.screen() - Point{16, 16});
            continue;
        }
        world.animator.Advance(character); // deaths and attacks end even when nobody sees them
        const auto* frame = world.animator.FrameOf(character);
        // The frame's pointer shares ownership of the whole look, so the picture outlives a change
        // of look.
        if (frame && IsSeen(character.screen(), *frame))
            add(character, {character.animation.look(), frame}, character.screen());
        else
            addEffects(character);
    }
}

void AddObjects(DrawObjectBuffer& list, Zone& zone, Point camera, Milliseconds now) {
    const Rect view = GameView + camera;
    for (auto& object : zone.objects()) {
        // Objects outside the view are skipped before Advance, so their animation isn't advanced
        // here.
        if (Intersection(object.box, view).empty() || !object.look || zone.IsHidden(object)) continue;
        object.Advance(now);
        const auto* frame = object.look->Frame(object.step);
        const Point at = object.at - camera;
        if (frame && at.x >= -459 && at.x <= 1139) list.Add(object.depthKey, {{object.look, frame}, at});
    }
}

} // namespace

void build_draw_list(DrawObjectBuffer& list, World& world) {
    list.Clear();
    Zone* zone = world.zones.current();
    if (!zone) return;
    // Characters come first, so when the list is full, map objects and portals are the ones
    // dropped. While they are hidden, their animations aren't advanced here either.
    if (!world.ask.hidesCharacters()) AddCharacters(list, world, *zone);
    AddObjects(list, *zone, world.view.camera, world.now());
    const bool marked = zone->AreaOf(world.hero().motion.at) != 0;
    world.zones.portals.QueuePortalDrawEntries(list, *zone, world.view.camera, marked);
    list.Sort();
}

bool IsHeroHidden(const DrawObjectBuffer& list, const char_type& hero) {
    int place = 0;
    while (place < list.count() && list[place].character != &hero) ++place;
    if (place == list.count()) return false;
    const auto depth = list.zorder(place);
    const Point at = hero.screen() + hero.anchor;
    // Looks only at what is drawn after the hero, so the list must be sorted. An object 40 to the
    // right of his anchor and 20 above it hides him, while one 30 below it doesn't.
    while (++place < list.count()) {
        const Point way = list[place].at - at;
        if (list.zorder(place) > depth && !list[place].character && std::abs(way.x) < 60 && way.y > -90 &&
            way.y < 30)
            return true;
    }
    return false;
}
