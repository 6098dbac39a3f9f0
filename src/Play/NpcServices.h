#pragma once
// Services that people in the world offer. A conversation finds out which one the player wants, and the
// feature to which it belongs carries it out:
//
//     m_service = game.services.Provide(NpcService::Storage, [this](const NpcCall& call) {
//         Open(call.argument);
//     });
//
// Contents/Talk/ServiceTable.cpp lists who offers what.

#include "Places/Event.h"
#include "Support/At.h"
#include "World/World.h"

enum class NpcService {
    // Travelling.
    Travel, // to one of the places in the world's tables
    Ask,    // asks the player a question; the argument is an NpcQuestion
    // Things and money.
    Shop,              // the argument is the kind of shop
    ServerShop,        // the server decides which shop it is
    Storage,           // the argument is the window's mode: 1 the hero's own storage, 4 the paid one
    UnionHouseStorage, // the argument is the number of the house
    PostBox,
    Crafting,
    Medicine, // the argument is the kind of medicine
    Lottery,
    // The hero's development.
    ChangeJob,
    ChangeName,
    // Guilds and unions.
    Guild,
    GuildRecruits,
    UnionVote,       // the election of the leader; the argument is 0 or 1
    UnionCandidates, // the candidates in the hero's own union
    UnionPledge,     // the hero becomes a candidate
    UnionTraining,   // the argument: 1 enter, 0 leave
    UnionSide,       // the argument is 0 or 1
    UnionHouse,      // the argument is the number of the house, the choice what the player wants there
    // Fights and games.
    Siege,       // the choice: 0 the list, 1 the current state, 2 the castle's condition
    SiegeObject, // a person who operates a siege object
    BattleTower,
    EventGame, // the argument is the number of the game
    BoxEvent,
    BeastFight, // the choice: watch, bet, ...
    Archives,
    TrainingCentre, // the argument: 0 the auction, 1 the board with fees
    SecretGarden,   // the argument is the number of the garden, 0 or 1
    Count
};

enum class NpcQuestion { Teleport = 1, Guild, JoinUnion, LeaveUnion };

// The person who is asked for a service, and what the player has chosen.
struct NpcCall {
    std::uint32_t npc = 0;     // the person's number in packets
    std::uint32_t picture = 0; // most services depend on the person's picture, ...
    std::uint32_t type = 0;    // ... and a few on the person's type
    int choice = 0;            // the chosen row of the menu, from 1; 0: there is no menu
    int argument = 0;          // argument of the service
};

class NpcServices {
public:
    using Function = std::function<void(const NpcCall&)>;

    explicit NpcServices(World& world) : m_world{world} {}

    NpcCall partner;       // the person to whom the hero has talked last, for the packets of shops
    Event<void()> OnLeave; // the player turns to something else, which ends the conversation

    [[nodiscard]] Hook Provide(NpcService service, Function does) {
        auto function = std::make_shared<const Function>(std::move(does));
        At(service) = function;
        return function;
    }
    void Serve(NpcService service, const NpcCall& call) {
        const World::Offer offer{m_world};
        if (const auto function = At(service).lock()) (*function)(call);
    }

private:
    std::weak_ptr<const Function>& At(NpcService service) { return ::At(m_functions, service); }

    World& m_world;
    std::array<std::weak_ptr<const Function>, static_cast<std::size_t>(NpcService::Count)> m_functions;
};
