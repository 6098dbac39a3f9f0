#include "World/Items/ItemTypes.h"

#include <algorithm>
#include <array>

namespace {

constexpr ItemSpot Worn(int slot) { return {ItemContainer::Worn, slot}; }
constexpr ItemSpot Accessory(int slot) { return {ItemContainer::Accessories, slot}; }
constexpr std::nullopt_t No = std::nullopt;

// clang-format off
constexpr ItemTypeRow Rows[] = {
    // type category counted worn          viewed wear takeOff pickUp sound
    {  0,   2,       false,  Worn(0),      0,     3,   4,      9,     316},
    {  1,   2,       false,  Worn(1),      1,     3,   4,      9,     312},
    {  2,   2,       false,  Worn(2),      2,     3,   4,      9,     312},
    {  3,   2,       false,  Worn(3),      3,     3,   4,      9,     312},
    {  4,   1,       false,  Worn(4),      4,     1,   2,      7,     314},
    {  5,   2,       false,  Worn(5),      5,     3,   4,      9,     312},
    {  6,   2,       false,  Worn(6),      6,     3,   4,      9,     312},
    {  7,   2,       false,  Worn(7),      7,     3,   4,      9,     312},
    {  8,   0,       true,   Worn(8),      No,    5,   6,      11,    313},
    {  9,   0,       true,   Worn(9),      No,    5,   6,      11,    313},
    { 11,   2,       false,  Worn(11),     8,     3,   4,      9,     316},
    { 12,   3,       true,   No,           No,    No,  No,     13,    313},
    { 13,   3,       true,   Worn(10),     No,    15,  16,     13,    313},
    { 14,   3,       true,   No,           No,    No,  No,     0,     0},
    { 15,   3,       true,   No,           No,    No,  No,     0,     0},
    { 16,   3,       true,   No,           No,    No,  No,     0,     0},
    { 17,   3,       false,  No,           No,    15,  16,     13,    313},
    { 18,   3,       false,  Worn(10),     No,    15,  16,     13,    313},
    { 19,   2,       false,  Worn(12),     9,     3,   4,      9,     312},
    { 20,   7,       false,  Worn(10),     No,    15,  16,     0,     0},
    { 21,   3,       false,  No,           No,    No,  No,     13,    313},
    { 22,   24,      true,   No,           No,    No,  No,     0,     0},
    { 23,   3,       true,   Worn(10),     No,    15,  16,     0,     0},
    { 24,   3,       true,   Worn(10),     No,    15,  16,     0,     0},
    { 30,   2,       false,  No,           No,    No,  No,     13,    313},
    { 31,   2,       false,  No,           No,    No,  No,     0,     0},
    { 32,   2,       false,  Worn(13),     10,    3,   4,      9,     312},
    { 91,   9,       false,  No,           No,    No,  No,     0,     0},
    { 92,   9,       false,  No,           No,    No,  No,     0,     0},
    { 93,   9,       false,  No,           No,    No,  No,     0,     0},
    { 94,   9,       false,  No,           No,    No,  No,     0,     0},
    {100,   6,       false,  Accessory(0), No,    17,  18,     19,    0},
    {101,   6,       false,  Accessory(1), No,    17,  18,     19,    0},
    {102,   6,       false,  Accessory(2), No,    17,  18,     19,    0},
    {103,   6,       false,  Accessory(3), No,    17,  18,     19,    0},
    {104,   6,       false,  Accessory(4), No,    17,  18,     19,    0},
    {105,   6,       false,  Accessory(5), No,    17,  18,     19,    0},
    {106,   6,       false,  Accessory(6), No,    17,  18,     19,    0},
    {107,   6,       false,  Accessory(7), No,    17,  18,     19,    0},
    {108,   6,       false,  Accessory(8), No,    17,  18,     19,    0},
    {109,   6,       false,  Accessory(9), No,    17,  18,     19,    0},
    {113,   2,       false,  Worn(14),     14,    3,   4,      9,     312},
    {114,   2,       false,  Worn(15),     15,    3,   4,      9,     312},
};
// clang-format on
static_assert(std::ranges::is_sorted(Rows, {}, &ItemTypeRow::type));

} // namespace

const ItemTypeRow& TypeOf(std::uint32_t type) {
    static constexpr ItemTypeRow Unknown;
    const auto* row = std::ranges::lower_bound(Rows, type, {}, &ItemTypeRow::type);
    return row != std::end(Rows) && row->type == type ? *row : Unknown;
}

std::optional<std::uint32_t> TypeOfClothes(int subtype) {
    constexpr std::uint32_t Types[] = {2, 0, 2, 5, 1, 6, 7, 3, 30, 11, 19, 31, 32, 113, 114, 6};
    return subtype >= 0 && subtype < std::ssize(Types) ? std::optional{Types[subtype]} : std::nullopt;
}
