#pragma once
// What else changes when the hero comes into another zone.

#include "Places/PlaceList.h"

enum class ZonePlace {
    // The old one is about to go.
    Artifacts,
    MinimapMarks,
    Effects,
    // The new one is there.
    Weather,
    Minimap,
    Items,
    Count
};
using ZonePlaces = PlaceList<ZonePlace, void()>;
namespace ZoneStretch {
constexpr Stretch Leaving{ZonePlace::Artifacts, ZonePlace::Effects};
constexpr Stretch Entering{ZonePlace::Weather, ZonePlace::Items};
} // namespace ZoneStretch
static_assert(HoldAll({ZoneStretch::Leaving, ZoneStretch::Entering}));
