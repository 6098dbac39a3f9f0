#pragma once
// The steps by which the client leaves the world: windows close, characters and the zone are forgotten, every
// feature is as it was at the start.

#include "Places/PlaceList.h"

enum class ResetPlace {
    SkillRegistration,
    ScreenNotice,
    Questions, // popups that wait for an answer
    Guilds,
    QuestFrame,
    GuildWindows,
    Letters,
    Trades,
    Storage,
    HunterClub,
    BattleTower,
    MessageBoxes,
    UnionHouse,
    SiegeSupport,
    Dialogue,
    InterfaceFlags,
    AutoHunt,
    MainButtons,
    Skills,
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
    DisplaySwitches,
    QuestDialogue,
    PetWar,
    SkillSets,
    SkillWindows,
    Bags,
    Collections,
    MiniGames,
    Challenges,
    LifeSkills,
    ExpertDungeon,
    CurrentZone,
    Count
};
using ResetPlaces = PlaceList<ResetPlace, void()>;

inline void reset_game_state(ResetPlaces& places) {
    places.Run(ResetPlace::SkillRegistration, ResetPlace::CurrentZone);
}
