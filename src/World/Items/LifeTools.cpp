/*
 * Answers two questions from one constant table of item ranges: which skill an item number serves,
 * and which tool an NPC in a zone demands.
 */
#include "World/Items/LifeTools.h"

#include <algorithm>
#include <iterator>

namespace {

using enum LifeSkill;
// clang-format off
constexpr LifeTool Tools[] = {
    {24001, 25000, Fishing},
    {25001, 26000, Farming},
    {26001, 26300, Gathering, 221, 1568, 13},
    {26301, 26600, Gathering, 221, 1569, 15},
    {26601, 27000, Gathering, 221, 1570, 11},
    {27001, 28000, Herbs},
    {28001, 28500, Mining,    685, 1924},
    {28501, 29000, Felling},
};
// clang-format on

template <typename Fits>
const LifeTool* Find(Fits fits) {
    const auto* tool = std::ranges::find_if(Tools, fits);
    return tool == std::end(Tools) ? nullptr : tool;
}

} // namespace

// Both ends of a range count: 26300 still belongs to the first gathering row, 26301 to the second.
const LifeTool* FindLifeTool(std::uint32_t item) {
    return Find([item](const LifeTool& tool) { return tool.first <= item && item <= tool.last; });
}

// Rows without a target are passed over, so target 0 finds nothing.
const LifeTool* FindToolFor(int zone, std::uint32_t target) {
    return Find(
        [=](const LifeTool& tool) { return tool.target != 0 && tool.target == target && tool.zone == zone; });
}
