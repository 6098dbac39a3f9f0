#pragma once
// All tables with the game's rules and content that the client knows without asking the server. There is one
// object, filled while the game loads.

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
    // The client ends when one of these files is missing. The loading screen reads them one by one.
    Profile profile;
    NpcProfile npcs;
    SkillProfile skills; // must be read after skillData
    ZoneProfile zones;
    AvatarTable avatars;
    ItemImageTable itemImages;
    ItemPictures itemPictures;

    // Tables in data\ext\sdata. When one is missing it stays empty.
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

    c_refword words; // forbidden words
};
