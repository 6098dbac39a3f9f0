/*
 * Draws the hunt's contribution from two numbers that SetHuntPoints() stores: with 3 points the
 * first three places of the ring light up.
 */
#include "Quests/UxThirdSuninHuntPoint.h"

#include "Interface/Ui.h"

namespace {

constexpr float Full = 1000;
constexpr Point Ring[] = {{3, 43},  {10, 66}, {30, 80}, {55, 80}, {75, 66},
                          {82, 42}, {75, 18}, {55, 3},  {30, 3},  {10, 18}};

} // namespace

UxThirdSuninHuntPoint::UxThirdSuninHuntPoint(Ui& ui)
    : window{ui, {.id = Id, .background = {"gamein", 21, 0}, .at = {355, 0}}} {
    for (int i = 0; const Point at : Ring) {
        Pictures({{{"btn_game", 12, 0}, at, {.when = [this, i] { return i < m_points; }}}});
        ++i;
    }
    // A value of 250 fills a quarter. Negative values count as empty, and those above 1000 as
    // full.
    Pictures({{{"btn_game", 12, 1}, {25, 26}, {.filled = [this] {
                   return std::clamp(static_cast<float>(m_value) / Full, 0.f, 1.f);
               }}}});
}
