/*
 * Holds the fixed tables that describe the shops and answers questions about them. A mode leads to
 * a row of Kinds, and that row leads on to the rest: its page finds the guild market, its coin is
 * an index into Coins, and its portrait is either a number or a rule that needs the shopkeeper.
 * The lookups return pointers or references into these constant tables, so callers own nothing and
 * the results stay valid.
 */
#include "Shop/ShopKinds.h"

#include <algorithm>
#include <iterator>

namespace {

using enum Purse;
using enum Confirm;

// The columns are modes: a shop goes from its page to its list, and from there to its summary.
// clang-format off
constexpr ShopKind Kinds[] = {
//  page list summary purse    item  picture coin confirm portrait
    { 1, 24,  0, Gold,              0,  0,  0, Buys,    OfPicture},
    { 2, 25,  0, Gold,              0,  0,  0, Buys,    OfPicture},
    {15, 26,  0, Gold,              0,  0,  0, Buys,    0},
    { 3, 27, 47, Points,            0,  3,  1, Reviews, 71},
    { 4, 28, 48, Points,            0,  3,  1, Reviews, 7},
    { 5, 29, 49, Points,            0,  3,  1, Reviews, OfType},
    {17, 30,  0, Purse::Item,   45186,  8,  5, Buys,    0},
    { 6, 31, 50, Merit,             0,  5,  2, Asks,    10},
    { 7, 32, 51, FightingSpirit,    0,  6,  3, Asks,    18},
    { 8, 33, 52, Points,            0,  3,  0, Buys,    94},
    { 9, 34, 53, Medals,            0,  7,  4, Asks,    3},
    { 0, BallShop, 54, GoldAndPoints, 0, 0, 0, Reviews, 3},
    {18, 36,  0, Purse::Item,   46124,  9,  6, Buys,    0},
    {19, 37,  0, Purse::Item,   46147, 10,  7, Buys,    0},
    {20, 38,  0, Purse::Item,   46148, 10,  8, Buys,    0},
    {21, 39,  0, Purse::Item,   46149, 10,  9, Buys,    0},
    {22, 40,  0, Purse::Item,   46150, 10, 10, Buys,    0},
    {23, 41,  0, Purse::Item,   46151, 10, 11, Buys,    0},
    {10, 42,  0, OwnItem,           0, 10, 12, Buys,    21},
    {58, 42,  0, OwnItem,           0, 10, 12, Buys,    21},
    {57, 42,  0, OwnItem,           0, 10, 12, Buys,    202},
    {11, 25,  0, Gold,              0,  0,  0, Buys,    OfPicture},
    {12, 25,  0, Gold,              0,  0,  0, Buys,    162},
    {13, 43,  0, Arena,             0, 10,  0, Buys,    3},
    {14, 24,  0, Gold,              0,  0,  0, Buys,    OfType},
    {55, 56,  0, Premium,           0,  3,  0, Buys,    7},
    { 0, OwnStall,    0, Gold,      0,  0,  0, Buys,    0},
    { 0, OthersStall, 0, Gold,      0,  0,  0, Buys,    0},
    {163, 164, 0, Gold,             0,  0,  0, Buys,    28},
    {165, 166, 0, Gold,             0,  0,  0, Buys,    28},
    { 0, BoxShop, 0, Gold,          0,  0,  0, Buys,    0},
};

// Rows are matched to Kinds by page, so the first numbers must agree with those there. BuysNothing
// relies on the first row being the market that also buys.
constexpr GuildMarket Markets[] = {
    {163, 104, 107, false, "SEND::P_CHAR_BANGPA_MERIT_ITEM_INFO_REQ"},
    {165, 109, 100, true,  "SEND::P_CHAR_BANGPA_MERIT_ITEM_LICENSE_REQ"},
};

// The position is the coin number in Kinds, so rows can't be reordered or removed alone. Coin 2,
// for example, sends its total with 37 and a line with 38. The last three, 13 to 15, are the
// members' markets that start at FirstMarketCoin.
constexpr Coin Coins[] = {
    { 4, true,   7, false}, {28, true,  29, false},
    {37, false, 38, false}, {41, false, 42, false}, {45, false, 46, false},
    { 0, false, 33, true},  { 0, false, 51, true},  { 0, false, 52, true},  { 0, false, 53, true},
    { 0, false, 54, true},  { 0, false, 55, true},  { 0, false, 56, true},  { 0, false, 58, true},
    { 0, false, 64, true},  { 0, false, 65, true},  { 0, false, 66, true},
};

// Shopkeepers who share an introduction. They are identified by their pictures.
struct Keeper {
    // Both ends are included: pictures 714 to 723 all get portrait 20.
    std::uint32_t first, last;
    int portrait;
};
// This portrait doubles as a mark. Any picture that is given it in Keepers also makes its
// shopkeeper stop buying.
constexpr int TakesNothing = 10;
constexpr Keeper Keepers[] = {
    {  8,   8, 7},  {635, 635, 11}, {636, 636, 12}, {659, 659, 14}, {714, 723, 20}, {733, 733, 19},
    {765, 766, 19}, {851, 851, 81}, {1000, 1000, TakesNothing}, {1003, 1003, TakesNothing},
    {  9,   9, 8},  {416, 416, 8},  {634, 634, 13}, {663, 663, 14}, {731, 731, 8},  {797, 797, 8},  {1001, 1001, 8},
};
// clang-format on

int PortraitByPicture(std::uint32_t picture) {
    constexpr int another = 7;
    const auto keeper = std::ranges::find_if(
        Keepers, [picture](const Keeper& of) { return of.first <= picture && picture <= of.last; });
    return keeper == std::end(Keepers) ? another : keeper->portrait;
}

} // namespace

const ShopKind* FindShopKind(int mode) {
    // Zero stands for a missing mode in the table, so without this test it would match the first
    // row that lacks one.
    if (mode == 0) return nullptr;
    // The first row wins where modes are shared. List 25 belongs to pages 2, 11 and 12 but finds
    // the row of page 2; to get one of the others, search by its page.
    const auto found = std::ranges::find_if(Kinds, [mode](const ShopKind& kind) {
        return kind.page == mode || kind.list == mode || kind.summary == mode;
    });
    return found == std::end(Kinds) ? nullptr : found;
}

const GuildMarket* FindGuildMarket(const ShopKind* kind) {
    // The search goes by the kind's page, so a kind that was found through list 164 still leads to
    // market 163. A null kind gives null.
    const auto found = kind ? std::ranges::find(Markets, kind->page, &GuildMarket::page) : std::end(Markets);
    return found == std::end(Markets) ? nullptr : found;
}

int PortraitOf(const ShopKind& kind, const NpcCall& keeper) {
    constexpr std::uint32_t original = 44, twin = 1044; // two shopkeepers with the same face
    if (kind.portrait == OfPicture) return PortraitByPicture(keeper.picture);
    // Type 1044 is shown with portrait 44; for other types the type is the portrait's number.
    if (kind.portrait == OfType) return static_cast<int>(keeper.type == twin ? original : keeper.type);
    return kind.portrait;
}

bool BuysNothing(const ShopKind& kind, const NpcCall& keeper) {
    // Shops without a page have 0 here and so count as buying. Page 165 doesn't, unlike page 163.
    const bool buys = kind.page <= 2 || (kind.page >= 11 && kind.page <= 13) || kind.page == Markets[0].page;
    return !buys || (kind.portrait == OfPicture && PortraitByPicture(keeper.picture) == TakesNothing);
}

// The number isn't checked: it must be from 0 to 15.
const Coin& CoinOf(int coin) { return Coins[coin]; }
