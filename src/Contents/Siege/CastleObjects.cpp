/*
 * Turns the server's packet about one siege object into a character in the world. The fields are
 * read in packet order, Recognise picks an id and a kind that fit the hero's side, the earlier
 * character for the object is removed, and a new one is built unless the object is gone. Place
 * numbers tie the result to the table of names and to the requests that name a gate or a weapon.
 */
#include "Siege/CastleObjects.h"

#include "Siege/CastleGates.h"
#include "Support/GameText.h"
#include "World/MapObjects.h"

namespace {

// The server numbers the places of all castles: first those of the gates, then the towers and the weapons.
constexpr std::uint32_t FirstPlace = 35'801;
// The order counts in both tables, because the index of a cell becomes part of its place number.
constexpr Cell Towers[] = {{27, 82}, {48, 61}, {91, 67}, {29, 129}, {136, 108}, {68, 174}};
constexpr Cell Weapons[] = {{146, 140}, {142, 145}, {124, 163}, {119, 168}, {101, 186}, {96, 191}};

std::optional<std::uint32_t> PlaceOf(int castle, Cell at) {
    std::uint32_t first = FirstPlace + Castles::Count * CastleGates::Count;
    // With three castles the towers start at 35801 + 9 = 35810 and the weapons at 35810 + 18 =
    // 35828. Tower 2 of castle 1 is then 35810 + 6 + 2 = 35818.
    for (const std::span<const Cell> places : {std::span{Towers}, std::span{Weapons}}) {
        const auto found = std::ranges::find(places, at);
        if (found != places.end())
            return first + static_cast<std::uint32_t>(castle * std::ssize(places) + (found - places.begin()));
        first += static_cast<std::uint32_t>(Castles::Count * std::size(places));
    }
    return {};
}

// The number of an object says what it is. Defenders of the castle attack its weapons, and all others use them.
void Recognise(SiegeObject& object, std::uint32_t number, bool heroDefends) {
    constexpr std::uint32_t firstGate = 1, lastGate = 9, firstWeapon = 11, lastWeapon = 22;
    constexpr int middleGate = 23, sideGate = 24, weapon = CastleObjects::WeaponPicture;
    // Numbers 2, 5 and 8 are middle gates. A number outside both ranges keeps the id and picture
    // it came with.
    if (number >= firstGate && number <= lastGate) {
        object.id = number | LocalObjectBit | MonsterBit;
        object.object_kind = number % 3 == 2 ? middleGate : sideGate;
    } else if (number >= firstWeapon && number <= lastWeapon) {
        object.id = number | LocalObjectBit | (heroDefends ? MonsterBit : 0);
        object.object_kind = weapon;
        if (!heroDefends) object.picture = weapon;
    }
}

} // namespace

std::uint32_t CastleObjects::PlaceOfGate(int castle, std::uint32_t gate) {
    return FirstPlace + static_cast<std::uint32_t>(castle * CastleGates::Count) + gate;
}

void CastleObjects::RecvCharBangpaObject(World& world, const War& war, PacketReader in) {
    constexpr int gone = 4, mostCells = 8;
    const std::uint32_t number = in.u8();
    SiegeObject object{.id = number | NpcBit, .picture = in.u8()};
    const int position = in.u16(), state = in.u8();
    object.state = static_cast<SiegeObject::State>(state);
    object.changes = in.u8() != 0;
    object.guild = in.u16();
    object.name = in.name();
    const int cells = std::min<int>(in.u8(), mostCells);
    for (PacketReader cell : in.entries(cells, 4)) {
        const int x = cell.u16();
        object.cells.push_back({x, cell.u16()});
    }
    war.openLog().Print(
        "RECV::P_CHAR_BANGPA_OBJECT Object >>ID %d, Type %d, name = %s, pos = %d, state = %d, "
        "stateflag = %d maskcount %d",
        number, object.picture, GameText{object.name}, position, state, object.changes, cells);

    Recognise(object, number, war.HeroHere().side == Standing::Defends);
    constexpr std::uint32_t withoutSide = 0x1FFFFFFF;
    // The id depends on the hero's side, so the object may still stand under another one. The
    // lookup therefore ignores the top three bits, and a player whose lower bits happen to match
    // is left alone.
    char_type* before = world.characters.find_char_index_mask29(object.id & withoutSide);
    if (before && !IsPlayer(before->id())) world.characters.reset_char(*before);
    // The old character has been removed by now, so a gone object ends here. A breached one is
    // built again.
    if (state >= gone && object.state != SiegeObject::State::Breached) return;

    // Towers and weapons have their names from a table.
    const auto castle = war.field();
    // The first cell identifies the place. Without a castle field, without cells or with an
    // unlisted cell, the server's name stays and proto falls back to the object's number.
    const auto place = castle && !object.cells.empty() ? PlaceOf(*castle, object.cells[0]) : std::nullopt;
    if (const auto* known = place ? world.data.npcs.FindNpcInfo(*place) : nullptr) object.name = known->name;
    if (char_type* built = create_siege_object(world, object)) built->identity.proto = place.value_or(number);
}
