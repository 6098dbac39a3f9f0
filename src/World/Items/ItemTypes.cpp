/*
 * Holds one constant row for each known item type and finds it by binary search. The search relies
 * on the ascending order of the rows, which is checked when the program is built. A second, small
 * table translates the server's numbers for clothes into these types by their position. Nothing
 * here changes at run time, so a reference to a row stays valid and can be kept.
 */
#include "World/Items/ItemTypes.h"

#include "Sound/SoundNumbers.h"
#include "World/Items/ItemKinds.h"

#include <algorithm>
#include <array>

namespace {

using namespace ItemCategory;
using namespace SoundNumber;

// Several types can name one slot: 13, 18, 20, 23 and 24 all go to slot 10, so only one of them is
// worn at a time. Slots must stay below the 16 that Items gives this container.
constexpr ItemSpot Worn(int slot) { return {ItemContainer::Worn, slot}; }
// Types 100 to 109 fill slots 0 to 9 in order, which uses up all ten slots of the container.
constexpr ItemSpot Adorns(int slot) { return {ItemContainer::Accessories, slot}; }
// Differs from 0, which is a real slot in the columns `worn` and `viewed`.
constexpr std::nullopt_t No = std::nullopt;

// clang-format off
constexpr ItemTypeRow Rows[] = {
    // type category   counted worn        viewed wear takeOff pickUp sound
    {  0,   Clothes,   false,  Worn(0),    0,     3,   4,      9,     Coins},
    {  1,   Clothes,   false,  Worn(1),    1,     3,   4,      9,     Cloth},
    {  2,   Clothes,   false,  Worn(2),    2,     3,   4,      9,     Cloth},
    {  3,   Clothes,   false,  Worn(3),    3,     3,   4,      9,     Cloth},
    {  4,   Weapon,    false,  Worn(4),    4,     1,   2,      7,     Blade},
    {  5,   Clothes,   false,  Worn(5),    5,     3,   4,      9,     Cloth},
    {  6,   Clothes,   false,  Worn(6),    6,     3,   4,      9,     Cloth},
    {  7,   Clothes,   false,  Worn(7),    7,     3,   4,      9,     Cloth},
    {  8,   Supplies,  true,   Worn(8),    No,    5,   6,      11,    Pouch},
    {  9,   Supplies,  true,   Worn(9),    No,    5,   6,      11,    Pouch},
    { 11,   Clothes,   false,  Worn(11),   8,     3,   4,      9,     Coins},
    { 12,   Goods,     true,   No,         No,    No,  No,     13,    Pouch},
    { 13,   Goods,     true,   Worn(10),   No,    15,  16,     13,    Pouch},
    { 14,   Goods,     true,   No,         No,    No,  No,     0,     0},
    { 15,   Goods,     true,   No,         No,    No,  No,     0,     0},
    { 16,   Goods,     true,   No,         No,    No,  No,     0,     0},
    { 17,   Goods,     false,  No,         No,    15,  16,     13,    Pouch},
    { 18,   Goods,     false,  Worn(10),   No,    15,  16,     13,    Pouch},
    { 19,   Clothes,   false,  Worn(12),   9,     3,   4,      9,     Cloth},
    { 20,   Tool,      false,  Worn(10),   No,    15,  16,     0,     0},
    { 21,   Goods,     false,  No,         No,    No,  No,     13,    Pouch},
    { 22,   Special,   true,   No,         No,    No,  No,     0,     0},
    { 23,   Goods,     true,   Worn(10),   No,    15,  16,     0,     0},
    { 24,   Goods,     true,   Worn(10),   No,    15,  16,     0,     0},
    { 30,   Clothes,   false,  No,         No,    No,  No,     13,    Pouch},
    { 31,   Clothes,   false,  No,         No,    No,  No,     0,     0},
    { 32,   Clothes,   false,  Worn(13),   10,    3,   4,      9,     Cloth},
    { 91,   Charm,     false,  No,         No,    No,  No,     0,     0},
    { 92,   Charm,     false,  No,         No,    No,  No,     0,     0},
    { 93,   Charm,     false,  No,         No,    No,  No,     0,     0},
    { 94,   Charm,     false,  No,         No,    No,  No,     0,     0},
    {100,   Accessory, false,  Adorns(0),  No,    17,  18,     19,    0},
    {101,   Accessory, false,  Adorns(1),  No,    17,  18,     19,    0},
    {102,   Accessory, false,  Adorns(2),  No,    17,  18,     19,    0},
    {103,   Accessory, false,  Adorns(3),  No,    17,  18,     19,    0},
    {104,   Accessory, false,  Adorns(4),  No,    17,  18,     19,    0},
    {105,   Accessory, false,  Adorns(5),  No,    17,  18,     19,    0},
    {106,   Accessory, false,  Adorns(6),  No,    17,  18,     19,    0},
    {107,   Accessory, false,  Adorns(7),  No,    17,  18,     19,    0},
    {108,   Accessory, false,  Adorns(8),  No,    17,  18,     19,    0},
    {109,   Accessory, false,  Adorns(9),  No,    17,  18,     19,    0},
    {113,   Clothes,   false,  Worn(14),   14,    3,   4,      9,     Cloth},
    {114,   Clothes,   false,  Worn(15),   15,    3,   4,      9,     Cloth},
};
// clang-format on
static_assert(std::ranges::is_sorted(Rows, {}, &ItemTypeRow::type));

} // namespace

const ItemTypeRow& TypeOf(std::uint32_t type) {
    // Has the default type 12, so the result's type can differ from the one asked for. TypeOf(10)
    // gives type 12, not counted and without a worn spot, whereas the real row 12 is counted.
    static constexpr ItemTypeRow unknown;
    // Finds the first row that isn't below `type`, which needn't be an exact match: 10 ends at row
    // 11, and 200 at the end of the table. That's why the end is tested first and then the type.
    const auto* row = std::ranges::lower_bound(Rows, type, {}, &ItemTypeRow::type);
    return row != std::end(Rows) && row->type == type ? *row : unknown;
}

std::optional<std::uint32_t> TypeOfClothes(int subtype) {
    // The position is the server's number: 8 gives type 30, and 16 or -1 gives nothing. The way
    // back isn't unique, as 0 and 2 both give type 2, and 5 and 15 both give 6.
    constexpr std::uint32_t types[] = {2, 0, 2, 5, 1, 6, 7, 3, 30, 11, 19, 31, 32, 113, 114, 6};
    return subtype >= 0 && subtype < std::ssize(types) ? std::optional{types[subtype]} : std::nullopt;
}
