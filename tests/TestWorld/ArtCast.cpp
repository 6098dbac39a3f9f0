// The test world's characters and their clothes.

#include "TestWorld/ArtBeasts.h"
#include "TestWorld/ArtMotions.h"
#include "TestWorld/ArtNature.h"

namespace Art {

// Each case names only what differs; the fields left out keep the defaults of Costume. The names
// must follow the order in which Costume declares them, or the initialiser doesn't compile. Hem,
// sleeve, beard, bulk and height are plain factors, so one figure can be tuned without touching
// the rest.
Costume DwellerCostume(Dweller dweller) {
    switch (dweller) {
    case Dweller::Villageress:
        return {.woman = true,
                .robe = Rgb(0xC98A5A),
                .trim = Rgb(0xF2E2C0),
                .sash = Rgb(0x7A9A5A),
                .hair = Hair::Buns,
                .hem = 0.85f,
                .sleeve = 0.4f};
    case Dweller::Elder:
        return {.hairColour = Rgb(0xE5E1D8),
                .robe = Rgb(0x8A7A9A),
                .trim = Rgb(0xE0CFA0),
                .weapon = Weapon::Staff,
                .hem = 0.93f,
                .sleeve = 1,
                .beard = 1,
                .height = 0.95f};
    case Dweller::Merchant:
        return {.robe = Rgb(0xB9822F),
                .trim = Rgb(0x6A2A20),
                .sash = Rgb(0x6A2A20),
                .hat = Hat::Scholar,
                .hem = 0.88f,
                .sleeve = 0.8f,
                .beard = 0.35f,
                .bulk = 1.16f};
    case Dweller::Guard:
        return {.robe = Rgb(0x7C2A24),
                .trim = Rgb(0xC9A05A),
                .hat = Hat::Helmet,
                .weapon = Weapon::Spear,
                .sleeve = 0.1f,
                .armour = true,
                .bulk = 1.05f};
    case Dweller::Smith:
        return {.skin = Rgb(0xD9A277),
                .robe = Rgb(0x6A4B38),
                .trim = Rgb(0x3B2A22),
                .sash = Rgb(0x2B211F),
                .hair = Hair::Short,
                .hat = Hat::Band,
                .weapon = Weapon::Hammer,
                .hem = 0.5f,
                .sleeve = 0,
                .beard = 0.5f,
                .bulk = 1.18f};
    case Dweller::Herbalist:
        return {.woman = true,
                .robe = Rgb(0x6E9A5C),
                .trim = Rgb(0xE9E2B4),
                .sash = Rgb(0x8A5A34),
                .hair = Hair::Ponytail,
                .hat = Hat::Straw,
                .hem = 0.8f,
                .sleeve = 0.5f};
    case Dweller::Monk:
        return {.robe = Rgb(0xD08A34),
                .trim = Rgb(0x9C3A28),
                .sash = Rgb(0x9C3A28),
                .hair = Hair::Bald,
                .weapon = Weapon::Staff,
                .hem = 0.9f,
                .sleeve = 0.8f};
    case Dweller::Lady:
        return {.woman = true,
                .skin = Rgb(0xF3D3B4),
                .robe = Rgb(0xD8788A),
                .trim = Rgb(0xFBE6C8),
                .under = Rgb(0xFFF4E8),
                .sash = Rgb(0x8A3A68),
                .hair = Hair::Long,
                .hat = Hat::Pin,
                .weapon = Weapon::Fan,
                .hem = 0.95f,
                .sleeve = 1};
    case Dweller::Child:
        return {.robe = Rgb(0xE0A23A),
                .trim = Rgb(0xB8322A),
                .sash = Rgb(0xB8322A),
                .hair = Hair::Buns,
                .hem = 0.4f,
                .sleeve = 0.2f,
                .height = 0.66f};
    case Dweller::Bandit:
        return {.skin = Rgb(0xD9A277),
                .robe = Rgb(0x5A4A3A),
                .trim = Rgb(0x8A7A5A),
                .sash = Rgb(0xA83428),
                .hat = Hat::Scarf,
                .weapon = Weapon::Sabre,
                .sleeve = 0,
                .beard = 0.25f};
    case Dweller::BanditChief:
        return {.skin = Rgb(0xCB9068),
                .robe = Rgb(0x3C2A34),
                .trim = Rgb(0xC9A05A),
                .sash = Rgb(0xA83428),
                .hair = Hair::Topknot,
                .hat = Hat::Band,
                .weapon = Weapon::Sabre,
                .sleeve = 0,
                .armour = true,
                .cape = true,
                .beard = 0.8f,
                .bulk = 1.25f,
                .height = 1.1f};
    case Dweller::Walker:
        return {.skin = Rgb(0x9DB8A4),
                .robe = Rgb(0x34406A),
                .trim = Rgb(0xC9B05A),
                .under = Rgb(0x5A6A7A),
                .sash = Rgb(0x2A2438),
                .hat = Hat::Scholar,
                .hem = 0.9f,
                .sleeve = 0.7f};
    // Any dweller without its own case lands here, so a newly added person still gets a full
    // costume.
    default:
        return {.robe = Rgb(0x6F8A9A),
                .trim = Rgb(0xE6DCC4),
                .sash = Rgb(0x5A4030),
                .hat = Hat::Straw,
                .hem = 0.42f,
                .sleeve = 0.2f};
    }
}

// Works in two layers: first the changes for a woman, then those of the calling, which may replace
// them. The order matters, because a calling that sets the same field has to win.
Costume HeroCostume(int calling, bool woman) {
    Costume c{.woman = woman};
    if (woman) {
        c.hair = Hair::Long;
        c.hat = Hat::Pin;
        c.hem = 0.7f;
    }
    switch (calling) {
    // Leaves hat and hem alone, so the woman keeps the pin and the hem of 0.7 from above; only her
    // hair changes.
    case 0: // sword
        c.robe = Rgb(0xA33A2A), c.trim = Rgb(0xE8BC62), c.sash = Rgb(0x35283F), c.weapon = Weapon::Sword;
        if (woman) c.hair = Hair::Ponytail;
        break;
    case 1: // sabre
        c.robe = Rgb(0x35548A), c.trim = Rgb(0xD9AA55), c.sash = Rgb(0x8A2F26), c.weapon = Weapon::Sabre,
        c.armour = true;
        // Replaces all three of the woman's settings: long hair becomes a ponytail, the pin a
        // band, and the hem 0.45.
        c.hair = Hair::Ponytail, c.hat = woman ? Hat::Band : Hat::Helmet, c.hem = 0.45f, c.sleeve = 0.1f;
        break;
    case 2: // spear
        c.robe = Rgb(0xEDE6D6), c.trim = Rgb(0x4C8FA3), c.sash = Rgb(0x3C6F8C), c.under = Rgb(0xB9D5DA),
        c.weapon = Weapon::Spear;
        // Hair isn't set here, so the woman keeps it long and the man keeps the default.
        c.hem = 0.93f, c.sleeve = 1, c.hat = woman ? Hat::Pin : Hat::Scholar;
        break;
    // Takes 3 and every other number, including negative ones. No weapon is set, so the default of
    // Costume stays.
    default: // fists
        c.robe = Rgb(0x3D3A4A), c.trim = Rgb(0x6FA07A), c.sash = Rgb(0x3F7A58), c.trousers = Rgb(0x2C2A35);
        c.hat = Hat::Band, c.sleeve = 0.05f, c.hem = 0.36f, c.hair = woman ? Hair::Buns : Hair::Ponytail;
        break;
    }
    return c;
}

Figure DrawHero(int calling, bool woman) { return DrawPerson(HeroCostume(calling, woman)); }

// Starts from the sword hero, so weapon, hair and hat carry over; colours, hem, sleeves and cape
// are then replaced. A change to calling 0 in those kept fields therefore shows up here too.
Costume FestiveCostume(bool woman) {
    auto costume = HeroCostume(0, woman);
    costume.robe = woman ? Rgb(0xB5204A) : Rgb(0x1F2A5A);
    costume.trim = Rgb(0xF4D67A);
    costume.sash = woman ? Rgb(0xF4D67A) : Rgb(0xB5203A);
    costume.under = Rgb(0xFFF3DC);
    costume.hem = 0.95f;
    costume.sleeve = 1;
    // Only the man wears a cape; the robe and sash colours differ between the two as well.
    costume.cape = !woman;
    return costume;
}

Figure DrawFestiveHero(bool woman) { return DrawPerson(FestiveCostume(woman)); }

// Sends growths and beasts to their own drawing functions and dresses the rest as people. `trade`
// recolours people only, since the other two return before it is used.
Figure DrawDweller(Dweller dweller, int trade) {
    // Relies on the order of the enum: people first, then beasts from Wolf on, then growths from
    // Rock on. Rock has to be tested first, because it would also pass the test for Wolf.
    if (dweller >= Dweller::Rock) return DrawGrowth(dweller);
    if (dweller >= Dweller::Wolf) return DrawBeast(dweller);
    constexpr std::uint32_t robes[] = {0x2F5F9A, 0xB8A23A, 0x7A3F7E, 0x2F8A7C, 0xB0502A, 0xE8DEC8, 0x44464F,
                                       0x6F8F3A, 0xC85A78, 0x7FB0D0, 0x8A2A2A, 0x4A3A8A, 0x9A7A5A};
    Costume costume = DwellerCostume(dweller);
    // Zero or less keeps the costume's own colours. Otherwise the trade and the dweller's number
    // pick a robe: trade 1 for dweller 2 gives 1 + 6 = 7, and trade 8 gives 14, which wraps to
    // entry 1 of the 13.
    if (trade > 0) {
        const auto robe = static_cast<std::size_t>(trade + 3 * static_cast<int>(dweller));
        costume.robe = Rgb(robes[robe % std::size(robes)]);
        // Five entries further on, so with 13 colours the sash never takes the same entry as the
        // robe.
        costume.sash = Rgb(robes[(robe + 5) % std::size(robes)]);
    }
    // All others are peaceful and have no attacks.
    bool fights = dweller >= Dweller::Bandit || dweller == Dweller::Guard;
    return DrawPerson(costume, fights ? Die + 1 : Run + 1);
}

} // namespace Art
