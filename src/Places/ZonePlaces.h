#pragma once
// What changes when the hero enters another zone.

#include "Places/PlaceList.h"

enum class ZonePlace {
    // Before the old zone is removed.
    Artifacts,
    MinimapMarks,
    Effects,
    // Once the new zone is there.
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
