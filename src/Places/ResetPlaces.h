#pragma once
// The steps by which the client leaves the world: windows close, characters and the zone are forgotten, every
// feature is as it was at the start.

#include "Places/PlaceList.h"

enum class ResetPlace {
    // Only when the player goes back to his characters: what he had begun ends.
    Invitations, // of others: they hear a no
    StorageData,
    QuestLists,
    // Whenever the world is left.
    Questions, // popups that wait for an answer
    Guilds,
    QuestFrame,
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
    Hero, // his controller, what he has selected and aims at
    PartyWindows,
    Characters,
    Notices, // with particles and effects
    GuildChat,
    Siege,
    QuestMessage,
    Zone, // its cells, its objects and their pictures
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
    // Only when the player goes back to his characters: the next one knows nothing of this one.
    CashShop,
    Arenas,
    Quests,
    Count
};
using ResetPlaces = PlaceList<ResetPlace, void()>;

namespace ResetStretch {
constexpr Stretch PlayersWork{ResetPlace::Invitations, ResetPlace::QuestLists};
constexpr Stretch World{ResetPlace::Questions, ResetPlace::ExpertDungeon};
constexpr Stretch PlayersKnowledge{ResetPlace::CashShop, ResetPlace::Quests};
} // namespace ResetStretch
static_assert(HoldAll({ResetStretch::PlayersWork, ResetStretch::World, ResetStretch::PlayersKnowledge}));

inline void reset_game_state(ResetPlaces& places) { places.Run(ResetStretch::World); }
