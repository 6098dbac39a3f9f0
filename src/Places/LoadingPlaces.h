#pragma once
// What the loading screen loads, piece by piece, on its own thread. Until loading is done, no other thread
// may touch this data. A file that can't be read is reported where it is read; loading then stops before its
// next step.

#include "Places/PlaceList.h"

enum class LoadingPlace {
    BlendTables,
    Characters,
    Messages7, // the texts of the challenges
    Messages8,
    Profile,
    ArmorJewels,
    BossTargets,
    NpcProfile,
    SkillData,
    SkillProfile,
    ZoneProfile,
    Fames,
    Avatars,
    ItemNames,
    Quests,
    ItemFiles,
    ButtonSets, // the pictures of the buttons
    Buttons,
    WordFilter,
    Login,
    Effects,
    ItemIcons,
    HudLayout,
    CellDivisors,
    Map,
    ZoneObjects,
    GameInterface,
    MarkedTexts,
    Portals,
    WorldEntryScreen,
    Count
};
using LoadingPlaces = PlaceList<LoadingPlace, void()>;
