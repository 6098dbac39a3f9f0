/*
 * Picks the cell beside the hero that lies towards the pointer, and judges whether a cell can take
 * an item.
 */
#include "Play/Items/FallingPlace.h"

std::optional<Cell> FindFallingPlace(const World& world, Point pointer) {
    constexpr float reach = 120;
    const Cell at = world.hero().motion.cur;
    // The middle of the hero's cell, moved by the camera into the pointer's coordinates.
    const Point feet = CellOrigin(at) + Point{CellSize.width / 2, CellSize.height / 2} - world.view.camera;
    const Point way = pointer - feet;
    if (DistanceF(static_cast<float>(way.x), static_cast<float>(way.y)) > reach) return {};
    return at + StepTowards(GetDirectionToPoint(feet, pointer));
}

Footing FootingAt(const World& world, Cell cell) {
    constexpr int poorArea = 5, lastForbidden = 10;
    const Zone* zone = world.zones.current();
    if (!zone) return Footing::None;
    const auto [width, height] = zone->size();
    if (cell.x < 0 || cell.y < 0 || cell.x >= width - 1 || cell.y >= height - 3) return Footing::None;
    const int area = zone->AreaOf(cell);
    // Tested first, as area 5 would otherwise count among the forbidden ones up to 10; 11 is good
    // again.
    if (area == poorArea) return Footing::Poor;
    return area > lastForbidden ? Footing::Good : Footing::None;
}
