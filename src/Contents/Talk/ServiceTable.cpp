/*
 * Finds the service behind a person or an object, and the argument it is started with, in fixed
 * tables. Persons are looked up by type first and by picture only if that finds nothing; objects
 * have a table of their own. For some services FindOffer then replaces the argument from the table
 * with one taken from the call. An empty result means that there is nothing to serve.
 */
#include "Talk/ServiceTable.h"

#include <span>

namespace {

// Menu rows count from 1, and Talk passes 0 when there was no menu. A call with 0 therefore fits
// only the rows marked Any.
constexpr int Any = 0;
constexpr std::uint32_t WithoutService = 2439; // whatever the picture offers elsewhere

// The tables fill these fields by position, so their order matters.
struct Row {
    std::initializer_list<std::uint32_t> who;
    int choice; // row in the person's menu
    NpcService service;
    int argument = 0;
};

using enum NpcService;

// The first row that fits counts. A few persons are identified by their type, ...
// clang-format off
constexpr Row ByType[] = {
    {{744},               Any, UnionVote, 0},
    {{745},               Any, UnionVote, 1},
    {{762, 938, 2071},    Any, UnionTraining, 1},
    {{763, 937, 2072},    Any, UnionTraining, 0},
    {{3406, 3407, 3408, 3409}, Any, Shop, 2},
};

// ... all others by their picture.
constexpr Row OfPicture[] = {
    {{1},                 Any, Travel},
    {{2},                 1,   Guild},
    {{3},                 1,   Storage, 1},
    {{3},                 2,   Storage, 4},
    {{4},                 Any, ChangeJob},
    {{7},                 Any, Medicine},
    {{8, 635, 636, 659, 714, 715, 716, 717, 718, 719, 720, 721, 722, 723, 733, 765, 766, 1000, 1003},
                          Any, Shop, 2},
    {{9, 416, 634, 663, 731, 797, 1001},
                          2,   Crafting},
    {{9, 416, 634, 663, 731, 797, 1001},
                          Any, Shop, 1},
    {{34},                Any, Ask, static_cast<int>(NpcQuestion::Teleport)},
    {{174},               Any, Siege},
    {{267},               2,   ChangeName},
    {{267},               Any, Shop, 15},
    {{316},               1,   Lottery},
    {{317},               Any, EventGame, 1},
    {{318},               Any, BoxEvent},
    {{319},               Any, EventGame, 0},
    {{332},               1,   Archives},
    {{347},               2,   UnionPledge},
    {{347},               Any, UnionCandidates},
    {{349},               Any, BeastFight},
    {{350},               Any, Shop, 3},
    {{387},               Any, UnionSide, 0},
    {{388},               Any, UnionSide, 1},
    {{393},               Any, Shop, 4},
    {{394},               Any, Shop, 5},
    {{404},               Any, BattleTower},
    {{406, 415},          Any, UnionHouseStorage},
    {{407, 414},          Any, UnionHouse},
    {{491},               Any, Shop, 9},
    {{509},               Any, GuildRecruits},
    {{520},               Any, Shop, 14},
    {{560},               Any, Shop, 6},
    {{588},               Any, Shop, 7},
    {{649},               Any, ServerShop},
    {{656},               Any, PostBox},
    {{755},               1,   SiegeObject},
    {{850, 907},          Any, Shop, 10},
    {{851},               1,   Shop, 11},
    {{864},               Any, Shop, 13},
    {{865},               Any, Shop, 12},
    {{883},               Any, TrainingCentre, 0},
    {{884},               Any, TrainingCentre, 1},
    {{894},               Any, SecretGarden, 0},
    {{895},               Any, SecretGarden, 1},
    {{917},               Any, Shop, 58},
    {{930},               Any, Shop, 57},
};

// Pictures of objects are numbered apart from those of persons: 7 is Medicine above, but a
// question about guilds here. The argument of Ask counts from 1, as Talk::Ask subtracts 1 for its
// index.
constexpr Row Objects[] = {
    {{7, 8},              Any, Ask, static_cast<int>(NpcQuestion::Guild)},
    {{26},                Any, SiegeObject},
};
// clang-format on

std::optional<Offer> Find(std::span<const Row> rows, std::uint32_t who, int choice) {
    // Rows for one choice must stand before the Any row of the same picture. Picture 9 with choice
    // 2 finds Crafting, and with another choice goes on to Shop 1; in the reverse order Crafting
    // would never be found. Picture 3 has no Any row, so choice 0 finds nothing there.
    for (const Row& row : rows)
        if ((row.choice == Any || row.choice == choice) && std::ranges::find(row.who, who) != row.who.end())
            return Offer{row.service, row.argument};
    return {};
}

// The unions' houses have the same order as their keepers.
int HouseOf(const NpcCall& call, NpcService service) {
    // Each service has its own first keeper: type 806 gives house 2 for UnionHouse, and type 820
    // gives house 2 for UnionHouseStorage. The numbers only fit if the types of the keepers follow
    // one another without gaps.
    return static_cast<int>(call.type) - (service == UnionHouse ? 804 : 818);
}

} // namespace

std::optional<Offer> FindOffer(const NpcCall& call) {
    // Comes before both tables, since the picture alone could still find a row.
    if (call.type == WithoutService) return {};
    auto offer = Find(ByType, call.type, call.choice);
    if (!offer) offer = Find(OfPicture, call.picture, call.choice);
    // The tables leave the argument of these two at 0, because one row stands for several houses
    // and only the type tells them apart.
    if (offer && (offer->service == UnionHouse || offer->service == UnionHouseStorage))
        offer->argument = HouseOf(call, offer->service);
    // Medicine gets the chosen menu row itself, so choice 2 becomes argument 2.
    if (offer && offer->service == Medicine) offer->argument = call.choice;
    return offer;
}

// Objects are found by picture alone; their type isn't looked at, and the argument stays as in the
// table.
std::optional<Offer> FindOfferOfObject(const NpcCall& call) {
    return Find(Objects, call.picture, call.choice);
}
