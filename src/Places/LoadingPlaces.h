#pragma once
// What the loading screen waits for, piece by piece. It runs on a thread of its own: until it is done, nobody
// else may touch what it fills. A file that can't be read is reported where it is read; loading then stops by
// itself before its next step.

#include "Places/PlaceList.h"

enum class LoadingPlace {
    BlendTables,
    Characters,
    Messages7, // tables of texts; the main one is there from the start
    Challenges,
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
    ButtonSets, // their pictures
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
