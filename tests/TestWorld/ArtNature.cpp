#include "TestWorld/ArtNature.h"

namespace Art {

Picture DrawPlant(Plant plant) {
    Solid solid;
    BuildPlant(solid, plant);
    return solid.draw({.scale = 1.5f});
}

Picture DrawBuilding(Building building) {
    auto scale = [=] {
        switch (building) {
        case Building::House:
        case Building::Cottage:
        case Building::Hall:
            return 2.f;
        case Building::Gate:
            return 1.7f;
        case Building::Bridge:
        case Building::Stall:
            return 1.5f;
        default:
            return 1.25f;
        }
    }();
    Solid solid;
    BuildBuilding(solid, building);
    return solid.draw({.scale = scale});
}

} // namespace Art
