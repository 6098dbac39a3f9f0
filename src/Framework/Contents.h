/*
 * Builds the features and keeps them for as long as the client lives. Each gets the shared bundle
 * of game tools, and some also get references to features declared before them. There is no
 * central call that runs them: the bundle contains the places, and through these a feature can
 * take part in frames, input and loading.
 */
#pragma once
// All features of the game, in the order in which they are created. When a feature needs another one, it gets
// a reference to it, and src/CMakeLists.txt says so.

#include "Attendance/Attendance.h"
#include "BattleOfTheWarrior/BattleOfTheWarrior.h"
#include "BattleTower/BattleTower.h"
#include "BeastWar/BeastWar.h"
#include "Blessing/Blessing.h"
#include "Bosses/BossGauge.h"
#include "Bosses/Bosses.h"
#include "Cards/Cards.h"
#include "CashShop/CashShopData.h"
#include "Challenges/Challenges.h"
#include "Charms/CharmPages.h"
#include "ChatMacros/ChatMacros.h"
#include "ChatRooms/ChatRooms.h"
#include "Crafting/Crafting.h"
#include "DragonBoard/DragonBoard.h"
#include "Dungeons/Dungeons.h"
#include "EventGames/EventGames.h"
#include "Evolution/Evolution.h"
#include "ExpertDungeon/ExpertDungeon.h"
#include "FightItems/FightItems.h"
#include "Guild/Guild.h"
#include "Help/Help.h"
#include "Hero/HeroWindows.h"
#include "HeroDeath/HeroDeath.h"
#include "HunterClub/HunterClub.h"
#include "InfinityGym/InfinityGym.h"
#include "Inventory/Possessions.h"
#include "ItemStore/ItemStore.h"
#include "Jobs/Jobs.h"
#include "Letters/BuddyVisits.h"
#include "Letters/Letters.h"
#include "Letters/PostBox.h"
#include "LifeSkills/LifeSkills.h"
#include "Lottery/Lotto.h"
#include "Market/Market.h"
#include "Meridians/Meridians.h"
#include "MiniGames/MiniGames.h"
#include "Minimap/Minimap.h"
#include "Options/Options.h"
#include "OthersEquipment/OthersEquipment.h"
#include "Party/Party.h"
#include "Play/MainBar/MainBar.h"
#include "PlayTime/PlayTime.h"
#include "PointReward/PointReward.h"
#include "Premium/Premium.h"
#include "Quests/Quests.h"
#include "ScreenshotReports/ScreenshotReports.h"
#include "SecretGarden/CSecretGarden.h"
#include "ServerNotes/ServerNotes.h"
#include "ServerReward/ServerReward.h"
#include "Shop/Shopping.h"
#include "Siege/Siege.h"
#include "Skills/Skills.h"
#include "SlotMachine/Gamble.h"
#include "Storage/Storage.h"
#include "Talk/Talk.h"
#include "Trade/Trade.h"
#include "TrainingCentre/TrainingCentre.h"
#include "TreasureChest/TreasureChest.h"
#include "UnionHouse/UnionHouse.h"
#include "Unions/LeaderVote.h"
#include "Unions/Training.h"
#include "Unions/UnionEvents.h"
#include "Warlords/Warlords.h"
#include "WeekBuffs/WeekBuffReminder.h"
#include "WindowOrders/WindowOrders.h"

// An aggregate without a constructor: Contents{game} sets the first member, and the initialisers
// below build the others from it. A constructor isn't needed as long as game stays first.
struct Contents {
    // Must remain the first member, since the initialisers below read it. The bundle belongs to
    // the client, which declares it before its contents and so destroys it after them.
    const GameTools& game;

    MainBar mainBar{game};
    HeroDeath heroDeath{game};
    WindowOrders windowOrders{game};
    // Quests and siege get references to it, so it can't move below them.
    Minimap minimap{game};
    Possessions possessions{game};
    Skills skills{game};
    HeroWindows heroWindows{game};
    Jobs jobs{game};
    Meridians meridians{game};
    LifeSkills lifeSkills{game};
    Storage storage{game};
    Evolution evolution{game};
    Crafting crafting{game};
    Cards cards{game};
    CharmWindows charms{game};
    Blessing blessing{game};
    ServerNotes serverNotes{game};
    ChatRooms chatRooms{game};
    // Needed further down by battleOfTheWarrior.
    Party party{game};
    Letters letters{game};
    PostBox postBox{game};
    BuddyVisits buddyVisits{game};
    ChatMacros chatMacros{game};
    ScreenshotReports screenshotReports{game};
    PlayTime playTime{game};
    WeekBuffReminder weekBuffs{game};
    Attendance attendance{game};
    Challenges challenges{game};
    PointReward pointReward{game};
    ServerReward serverReward{game};
    Options options{game};
    OthersEquipment othersEquipment{game};
    Guild guild{game};
    Talk talk{game};
    Lotto lottery{game};
    Gamble slotMachine{game};
    BeastWar beastWar{game};
    // Besides its use by quests, the client's constructor writes the version into it.
    Help help{game};
    // Minimap, help and talk must be declared above. A reference to a later member would compile,
    // but a constructor that used it would touch an object that doesn't exist yet.
    Quests quests{game, minimap, help, talk};
    FightItems fightItems{game};
    // In the in-house network, the client's constructor gives it two functions that open its logs.
    Siege siege{game, minimap, talk, fightItems};
    // Event games, market, premium and battleOfTheWarrior refer to it. It is destroyed after them,
    // so their destructors may still use it.
    Shopping shopping{game};
    EventGames eventGames{game, shopping};
    Market market{game, shopping};
    ItemStore itemStore{game};
    Premium premium{game, shopping};
    CashShopData cashShop{game};
    Trade trade{game};
    InfinityGym infinityGym{game, fightItems};
    // Has the most dependencies here; fightItems, party and shopping must all stay above it.
    BattleOfTheWarrior battleOfTheWarrior{game, fightItems, party, shopping};
    Warlords warlords{game};
    // The two kinds of dungeons below share this one object.
    HunterClub hunterClub{game};
    BossGauge bossGauge{game};
    Bosses bosses{game};
    Dungeons dungeons{game, hunterClub};
    ExpertDungeon expertDungeon{game, hunterClub};
    BattleTower battleTower{game};
    DragonBoard dragonBoard{game};
    LeaderVote leaderVote{game};
    Training training{game};
    UnionEvents unionEvents{game};
    UnionHouse unionHouse{game};
    MiniGames miniGames{game};
    TreasureChest treasureChest{game};
    TrainingCentre trainingCentre{game};
    // A new feature can go at the end, where the others already exist, unless one of them needs
    // it; then it has to stand before that one.
    CSecretGarden secretGarden{game};
};
