#pragma once
// What people in the world do for the player. Talking to them finds out which service he wants; the feature
// that it belongs to does it:
//
//     m_service = game.services.Provide(NpcService::Storage, [this](const NpcCall& call) {
//         Open(call.argument);
//     });
//
// Contents/Talk/ServiceTable.cpp says who offers what. Until a feature is there, the log says so.

#include "Places/PlaceList.h"
#include "Support/Log.h"

enum class NpcService {
    // Where he goes.
    Travel, // to one of the places that the world's profile lists
    Ask,    // a question to the player; the argument is an NpcQuestion
    // What he owns.
    Shop,              // the argument is the shop's kind
    ServerShop,        // the server knows which
    Storage,           // the argument is the mode of its window: 1 his own, 4 for what he paid for
    UnionHouseStorage, // the argument is the house
    PostBox,
    Crafting,
    Medicine, // the argument is its kind
    Lottery,
    // What he is.
    ChangeJob,
    ChangeName,
    // Whom he belongs to.
    Guild,
    GuildRecruits,
    UnionVote,       // for its leader; the argument: 0 or 1
    UnionCandidates, // of his own one
    UnionPledge,     // he stands himself
    UnionTraining,   // the argument: 1 in, 0 out
    UnionSide,       // the argument: 0 or 1
    UnionHouse,      // the argument is the house; the choice says what he wants there
    // Fights and games.
    Siege,       // the choice: 0 the list, 1 how it stands, 2 the castle's state
    SiegeObject, // he works with it
    BattleTower,
    EventGame, // the argument is the game
    BoxEvent,
    BeastFight, // the choice: watch, bet, ...
    Archives,
    TrainingCentre, // the argument: 0 their auction, 1 the board with their fees
    SecretGarden,   // the argument is the garden: 0 or 1
    Count
};

enum class NpcQuestion { Teleport = 1, Guild, JoinUnion, LeaveUnion };

// Who is asked, and for what.
struct NpcCall {
    std::uint32_t npc = 0;     // his number in packets
    std::uint32_t picture = 0; // he offers his services by how he looks,
    std::uint32_t type = 0;    // and a few by who he is
    int choice = 0;            // the row of his menu, from 1; 0 when he has none
    int argument = 0;          // of the service
};

class NpcServices {
public:
    using Function = std::function<void(const NpcCall&)>;

    explicit NpcServices(XLog& log) : m_log{log} {}

    NpcCall partner; // to whom the hero has talked last; packets of his shop call him by his number

    [[nodiscard]] Hook Provide(NpcService service, Function does) {
        auto function = std::make_shared<const Function>(std::move(does));
        At(service) = function;
        return function;
    }
    // False when nobody provides it yet.
    bool Serve(NpcService service, const NpcCall& call) {
        if (const auto function = At(service).lock()) return (*function)(call), true;
        m_log.Print("What NPC %d of picture %d offers as number %d isn't built yet", call.npc, call.picture,
                    call.choice);
        return false;
    }

private:
    std::weak_ptr<const Function>& At(NpcService service) {
        return m_functions.at(static_cast<std::size_t>(service));
    }

    XLog& m_log;
    std::array<std::weak_ptr<const Function>, static_cast<std::size_t>(NpcService::Count)> m_functions;
};
