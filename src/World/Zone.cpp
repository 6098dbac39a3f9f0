/*
 * Keeps a zone's map, the objects placed on it and a table of which object hides a character on
 * each cell. The constructor turns the map's placements into objects and then fills the table with
 * FindCovers. Lookups by cell only read this table, so it is computed again when the hidden layer
 * changes; lookups by pixel go through the objects instead. Both rely on object_hides_point for
 * the shape. Obstacle marks are written straight into the map, and the marks they replace are kept
 * aside for restoring.
 */
#include "World/Zone.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

namespace {

// The rectangle in which a position can be behind the object; only there the base line matters.
std::optional<Rect> CoveredBy(const Zone::Object& object) {
    const Rect box = object.box;
    const auto widened = [&](int by, int top, int bottom) {
        return Rect{box.left - by, top, box.right + by + 1, bottom + 1};
    };
    // Above the ground layer the rectangle has no practical top, so it doesn't matter how far up a
    // position lies.
    if (object.layer() > 0) return widened(60, INT32_MIN / 2, box.bottom);

    constexpr int hideNobody[] = {798, 900}, areNarrow[] = {21, 23, 27};
    constexpr int hideAtTheirFoot[] = {133, 547, 551, 895, 910, 911, 912, 913, 914, 915, 1618};
    const auto isOneOf = [&](std::span<const int> objects) {
        return std::ranges::find(objects, object.object) != objects.end();
    };
    if (isOneOf(hideNobody)) return {};
    if (isOneOf(hideAtTheirFoot)) return widened(0, box.top, box.bottom);
    return widened(isOneOf(areNarrow) ? 0 : 30, box.top, box.bottom - 60);
}

// Corrects objects that the maps place wrongly.
void Correct(Placement& placement) {
    if (placement.object == 810) placement.box.right = 4340;
    // This key and the next give layer 1, as (104'640'000 + 1) / 100'000'000 is 1, so FindCovers
    // considers both objects whatever objectLayerError says.
    if (placement.object == 3127) placement.depthKey = 104'640'000;
    if (placement.object == 3138) placement.depthKey = 104'750'000;
}

} // namespace

Zone::Zone(int number, const ZoneInfo& info, FENewZone map, CFileEngineApp& engine)
    : m_number{number}, m_info{info}, m_map{std::move(map)} {
    m_objects.reserve(m_map.placements.size());
    for (Placement placement : m_map.placements) {
        Correct(placement);
        m_objects.push_back({placement, engine.LoadObject(placement.object)});
    }
    m_map.placements.clear();
    FindCovers();
}

void Zone::Object::Advance(Milliseconds now) {
    // After a long pause only one step is made, and the next interval counts from now. The divisor
    // below is at least 1, so a look without steps stays at step 0.
    if (interval <= 0 || !look || now < changed + static_cast<Milliseconds>(interval)) return;
    changed = now;
    step = (step + 1) % std::max(static_cast<int>(look->steps.size()), 1);
}

bool Zone::set_object_mask(std::uint32_t owner, Cell cell, std::uint8_t mark) {
    const Point right{2 * cell.x + 1, cell.y};
    if (!m_map.Holds(right)) return false;
    m_masks.push_back({owner, right, std::exchange(m_map.At(right).attribute, mark)});
    return true;
}

// Goes from the newest mask to the oldest, so that several masks of one owner on a cell unwind in
// order. Example: A replaces 0 by 1, then B replaces 1 by 2. If A leaves first, the map keeps 2
// and B's saved mark becomes 0, which B puts back later.
void Zone::restore_object_masks(std::uint32_t owner) {
    for (auto mask = m_masks.end(); mask != m_masks.begin();) {
        if ((--mask)->owner != owner) continue;
        // A newer obstacle stands here: it inherits the mark to restore.
        const auto later = std::ranges::find(mask + 1, m_masks.end(), mask->place, &ObjectMask::place);
        (later != m_masks.end() ? later->saved : m_map.At(mask->place).attribute) = mask->saved;
        mask = m_masks.erase(mask);
    }
}

void Zone::ChangeOwner(std::uint32_t from, std::uint32_t to) {
    for (ObjectMask& mask : m_masks)
        if (mask.owner == from) mask.owner = to;
}

const Zone::Object* Zone::CoverOf(Cell cell) const {
    const auto [columns, rows] = size();
    if (!Holds(size(), cell)) return nullptr;
    const auto cover = m_covers[static_cast<std::size_t>(cell.y * columns + cell.x)];
    return cover ? &m_objects[cover - 1u] : nullptr;
}

// Of several hiding objects the one with the smallest depthKey wins; on a tie the earlier one in
// the list stays.
const Zone::Object* Zone::CoverOf(Point place, bool marked) const {
    const Object* cover = nullptr;
    for (const auto& object : m_objects) {
        const Rect box = object.box;
        const int beside = object.layer() > 0 ? 60 : 0;
        if (place.x < box.left - beside || place.x > box.right + beside || place.y > box.bottom) continue;
        if (object.layer() == 0 && place.y < box.top) continue;
        if ((marked && object.hidesNoPortal) || (cover && cover->depthKey <= object.depthKey)) continue;
        if (object.look && object_hides_point(*object.look, box.origin(), place)) cover = &object;
    }
    return cover;
}

void Zone::HideUpperLayer(bool hidden) {
    if (std::exchange(m_upperHidden, hidden) != hidden) FindCovers();
}

bool Zone::IsHidden(const Object& object) const {
    const bool onlyLowest =
        (m_number >= 25 && m_number <= 29) || m_number == 33; // buildings with several floors
    return m_upperHidden && object.layer() >= (onlyLowest ? 1 : 2);
}

// Computed for all cells at once, because there are many characters and they move all the time.
void Zone::FindCovers() {
    const auto [columns, rows] = size();
    m_covers.assign(static_cast<std::size_t>(columns) * rows, 0);
    for (std::size_t i = 0; i < m_objects.size(); ++i) {
        const Object& object = m_objects[i];
        const bool covers =
            object.look && !IsHidden(object) && (object.layer() > 0 || m_info.objectLayerError);
        const auto area = covers ? CoveredBy(object) : std::nullopt;
        if (!area) continue;
        for (int column = 0; column < columns; ++column) {
            const int x = column * CellSize.width + CellSize.width / 2;
            if (x < area->left || x >= area->right) continue;
            bool hidden = false; // then everything above is hidden, too
            // Starts at the last row whose y is still above the exclusive bottom: with a bottom of
            // two cell heights that is row 1.
            for (int row = std::min(rows - 1, (area->bottom - 1) / CellSize.height); row >= 0; --row) {
                const int y = row * CellSize.height;
                if (y < area->top) break;
                hidden = hidden || object_hides_point(*object.look, object.box.origin(), {x, y});
                auto& cover = m_covers[static_cast<std::size_t>(row * columns + column)];
                if (hidden && (!cover || object.depthKey < m_objects[cover - 1u].depthKey))
                    cover = static_cast<std::uint16_t>(i + 1);
            }
        }
    }
}

// The first stretch of the base line that leads rightwards or straight down and spans the
// position's x decides; without one nothing is hidden. The cross product is the distance from the
// line times the stretch's length, positive above it. For a stretch from (0, 0) to (10, 0), a
// position at (4, -3) gives 30 and is hidden, while (4, 1) gives -10, which isn't greater than
// -10, and stays visible.
bool object_hides_point(const FENewObject& object, Point corner, Point place) {
    const auto& line = object.baseLine;
    const Point at = place - corner;
    const auto from = std::adjacent_find(
        line.begin(), line.end(), [&](Point left, Point right) { return left.x <= at.x && at.x <= right.x; });
    if (from == line.end()) return false;
    const PointF way{static_cast<float>(from[1].x - from->x), static_cast<float>(from[1].y - from->y)};
    const PointF to{static_cast<float>(at.x - from->x), static_cast<float>(at.y - from->y)};
    // On the line, or less than a pixel below it.
    return way.y * to.x - way.x * to.y > -std::hypot(way.x, way.y);
}
