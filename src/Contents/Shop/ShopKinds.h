#pragma once
// All kinds of shops, a row each. The numbers are modes of the shop's window: first somebody explains what he
// does, then he lays out his goods, and some sum up what the player has chosen.

#include "Play/NpcServices.h"

#include <string_view>

enum class Purse {
    Gold,
    Points,
    Merit,
    FightingSpirit,
    Medals,
    Item,
    OwnItem,
    GoldAndPoints,
    Arena,
    Premium
};

// What confirming the list does.
enum class Confirm {
    Buys,
    Reviews, // the summary comes first
    Asks     // so it does, if the server thinks that he can pay
};

struct ShopKind {
    int page, list, summary; // 0: none
    Purse purse;
    std::uint32_t item;  // that pays
    int currencyPicture; // in front of what he owns; 0: none
    int coin;            // what the server calls the purse
    Confirm confirm;
    int portrait; // below 0: see PortraitOf
};

constexpr int LastShopMode = 166;
const ShopKind* FindShopKind(int mode); // null for a mode that is no shop

// Where a guild sells what its members have earned together. The server is asked with packets of its own, and
// the modes are also the numbers of windows.
struct GuildMarket {
    int page;
    int ask, buy;
    bool oneOfEach; // licences
};
const GuildMarket* FindGuildMarket(const ShopKind* kind); // null for any other shop

// What players sell: the hero's own stall, and somebody else's.
constexpr int OwnStall = 44, OthersStall = 45;
inline bool IsOfPlayer(const ShopKind* kind) {
    return kind && (kind->list == OwnStall || kind->list == OthersStall);
}

// Each of the black blood balls costs money and one of four kinds of points. They are all bought at once.
constexpr int BallShop = 35;

constexpr int OfPicture = -1, OfType = -2;
// Whose face is above the window; 0 for nobody's.
int PortraitOf(const ShopKind& kind, const NpcCall& keeper);
// He only has goods of his own.
bool BuysNothing(const ShopKind& kind, const NpcCall& keeper);

// How the server is asked, by the coin.
struct Coin {
    int total;     // tells the sum; 0: it isn't told
    bool wholeSum; // or only its lower half
    int line;      // asks for one kind of goods
    bool numbered; // with its place in the list
};
const Coin& CoinOf(int coin);
