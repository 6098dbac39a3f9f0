#pragma once
// All kinds of shops, one row each. The numbers are modes of the shop's window: an introduction, the list of
// goods, and in some shops a summary.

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

// What the button under the list does.
enum class Confirm {
    Buys,
    Reviews, // shows the summary first
    Asks     // shows the summary if the server confirms that the hero can pay
};

struct ShopKind {
    int page, list, summary; // 0: none
    Purse purse;
    std::uint32_t item;  // the item that pays
    int currencyPicture; // picture in front of the amount that the hero has; 0: none
    int coin;            // the server's number for the kind of money
    Confirm confirm;
    int portrait; // below 0: see PortraitOf
};

constexpr int LastShopMode = 166;
const ShopKind* FindShopKind(int mode); // null when the mode doesn't belong to a shop

// A shop where nobody is shown has nothing to explain: its list opens at once.
inline bool HasIntroduction(const ShopKind& kind) { return kind.portrait != 0; }
// The three shops that exchange points for goods.
inline bool ExchangesPoints(const ShopKind& kind) {
    return kind.purse == Purse::Points && kind.confirm == Confirm::Reviews;
}

// A shop in which a guild's merits are used. It has its own packets, and its modes are also window
// numbers.
struct GuildMarket {
    int page;
    int ask, buy;
    bool oneOfEach;  // for licences
    const char* log; // of the request
};
const GuildMarket* FindGuildMarket(const ShopKind* kind); // null for any other shop

// Stalls of players: the hero's own, and those of others.
constexpr int OwnStall = 44, OthersStall = 45;
inline bool IsOfPlayer(const ShopKind* kind) {
    return kind && (kind->list == OwnStall || kind->list == OthersStall);
}

// The shop for black blood balls. Each costs money and one of four kinds of points, and all are bought at
// once.
constexpr int BallShop = 35;

// The fair's sale of boxes. It has a screen of its own, so this isn't a mode of the shop's window.
constexpr int BoxShop = 200;

constexpr int OfPicture = -1, OfType = -2;
// The picture of the shopkeeper above the window; 0: none.
int PortraitOf(const ShopKind& kind, const NpcCall& keeper);
// Whether the shop only sells.
bool BuysNothing(const ShopKind& kind, const NpcCall& keeper);

// The three markets for members, each with a kind of money of its own.
constexpr int FirstMarketCoin = 13, MemberMarkets = 3;

// How the server is asked, for each kind of money.
struct Coin {
    int total;     // sub command that sends the total price; 0: none
    bool wholeSum; // false: only the lower half of the price is sent
    int line;      // sub command that buys one line
    bool numbered; // with the line's number in the list
};
const Coin& CoinOf(int coin);
