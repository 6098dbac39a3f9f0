#pragma once
// The steps by which the client leaves the world: windows close, characters and the zone are forgotten, and
// every feature returns to its first state.

#include "Places/PlaceList.h"

enum class ResetPlace {
    // Only when the player returns to the choice of characters: what the hero had begun ends.
    Invitations, // invitations of other players are refused
    StorageData,
    // Whenever the world is left.
    Questions, // open boxes that wait for the player's answer
    Guilds,
    GuildWindows,
    Letters,
    Trades,
    Storage,
    HunterClub,
    BattleTower,
    UnionHouse,
    Dialogue,
    InterfaceFlags,
    MainButtons,
    Hero, // the hero's controller, selection and target
    PartyWindows,
    Characters,
    Notices, // and particles and effects
    GuildChat,
    Siege,
    Zone, // the zone's cells, objects and pictures
    WindowRects,
    ScreenTexts,
    QuestDialogue,
    PetWar,
    SkillSets,
    Collections,
    MiniGames,
    Challenges,
    LifeSkills,
    ExpertDungeon,
    // Only when the player returns to the choice of characters: the next hero starts afresh.
    CashShop,
    Arenas,
    Quests,
    // Only when another account logs in: somebody else may sit at the machine.
    Conversations,
    PlayTime,
    Count
};
using ResetPlaces = PlaceList<ResetPlace, void()>;

namespace ResetStretch {
constexpr Stretch PlayersWork{ResetPlace::Invitations, ResetPlace::StorageData};
constexpr Stretch World{ResetPlace::Questions, ResetPlace::ExpertDungeon};
constexpr Stretch PlayersKnowledge{ResetPlace::CashShop, ResetPlace::Quests};
constexpr Stretch Player{ResetPlace::Conversations, ResetPlace::PlayTime};
} // namespace ResetStretch
static_assert(HoldAll({ResetStretch::PlayersWork, ResetStretch::World, ResetStretch::PlayersKnowledge,
                       ResetStretch::Player}));

inline void reset_game_state(ResetPlaces& places) { places.Run(ResetStretch::World); }
