#pragma once
// The game's rules: everything that the client looks up instead of asking the server. One object for the
// whole run, filled while the game loads and handed to whoever needs it.

#include "Data/ItemImages.h"
#include "Data/Tables/AvatarTable.h"
#include "Data/Tables/HugeMobTable.h"
#include "Data/Tables/ItemNameTable.h"
#include "Data/Tables/ProfileTables.h"
#include "Data/Tables/ProvidenceTable.h"
#include "Data/Tables/QuestUITable.h"
#include "Data/Tables/SmallTables.h"
#include "Data/c_refword.h"

struct GameData {
    // Each ends the client when its file is missing; the loading screen reads them one by one.
    Profile profile;
    NpcProfile npcs;
    SkillProfile skills; // after skillData
    ZoneProfile zones;
    AvatarTable avatars;
    ItemImageTable itemImages;
    ItemPictures itemPictures;

    // The tables of data\ext\sdata. A missing one is an empty one.
    ItemNameTable items;
    QuestUITable quests;
    HugeMobTable hugeMobs;
    BossDummyTargets bossTargets;
    ZoneDataTable zoneData;
    EtcConfigTable etcConfig;
    SkillDataTable skillData;
    ArmorJewelTable jewels;
    FameIndexTable fames;
    MsgDataTable messages;
    ProvidenceTable providence;

    c_refword words; // that nobody may write
};
