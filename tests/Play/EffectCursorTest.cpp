/*
 * Checks how EffectCursor chooses the cursor for the thing under the mouse. Each row of the table
 * gives the clicked object, the hero, the rules of fighting and the expected cursor, and the call
 * needs neither a game nor a screen.
 */
#include "Play/EffectCursor.h"

#include "Interface/Cursors.h"

#include <gtest/gtest.h>

namespace {

TEST(EffectCursorTest, TellsWhatAClickWouldDo) {
    // A bit in the id tells what was clicked, such as a monster or an item. A bare number is a
    // player, and the hero's own id means himself, who is never attacked, even in battle.
    constexpr std::uint32_t heroId = 7;
    // Handed in as the cursor shown so far, so a row that expects it says that the cursor stays as
    // it is. An object with LocalObjectBit but no Record does this, while an empty Record is
    // enough for Use.
    constexpr int current = -1;
    using Record = ClickedObject::Record;
    const ClickingHero idle{.id = heroId, .side = 1, .team = 1};
    // The same dealer is refused at war 1 but leaves the cursor alone at war 2, unless his type is
    // 213.
    const ClickingHero guildWar{.id = heroId, .war = 1}, castleFight{.id = heroId, .war = 2};
    const FightingRules peace{};
    // One difference is enough to make an enemy here: the traitor shares the hero's team 1, but
    // his side is 2.
    const FightingRules battle{.mode = 2, .bySide = true, .byTeam = true};
    // clang-format off
    const struct { const char* what; ClickedObject clicked; ClickingHero hero; FightingRules rules; int kind; } cases[] = {
        {"the ground",            {},                                      idle,    peace,       CursorKind::Walk},
        {"himself",               {heroId},                                  idle,    battle,      CursorKind::Walk},
        {"a turn on the spot",    {MonsterBit | 1},                        {.turns = true}, peace, CursorKind::Walk},
        {"a tree",                {LocalObjectBit | 1, Record{}},          idle,    peace,       CursorKind::Use},
        {"a felled tree",         {LocalObjectBit | 1, Record{.action = 4}}, idle,  peace,       CursorKind::Refused},
        {"something vague",       {LocalObjectBit | 1},                    idle,    peace,       current},
        {"an item",               {GroundItemBit | 1},                     idle,    peace,       CursorKind::Take},
        {"a monster",             {MonsterBit | 1, Record{.kind = 1}},     idle,    peace,       CursorKind::Attack},
        {"a peaceful monster",    {MonsterBit | 1, Record{.kind = 6}},     idle,    peace,       CursorKind::Talk},
        {"a dealer",              {NpcBit | 1, Record{}},                  idle,    peace,       CursorKind::Talk},
        {"a dealer in a war",     {NpcBit | 1, Record{}},                  guildWar, peace,      CursorKind::Refused},
        {"one at a castle",       {NpcBit | 1, Record{}},                  castleFight, peace,   current},
        {"one who is silent",     {NpcBit | 1, Record{.type = 213}},       castleFight, peace,   CursorKind::Refused},
        {"a player",              {1, Record{}},                           idle,    peace,       CursorKind::Person},
        {"a player who fights",   {1, Record{.fights = true}},             idle,    peace,       CursorKind::Refused},
        {"anybody in the arena",  {1, Record{}},                           idle,    {.mode = 1}, CursorKind::Attack},
        {"an enemy",              {1, Record{.side = 2, .team = 2}},       idle,    battle,      CursorKind::Attack},
        {"a friend",              {1, Record{.side = 1, .team = 1}},       idle,    battle,      current},
        {"a traitor",             {1, Record{.side = 2, .team = 1}},       idle,    battle,      CursorKind::Attack},
    };
    // clang-format on
    for (auto& c : cases) EXPECT_EQ(EffectCursor(c.clicked, c.hero, c.rules, current), c.kind) << c.what;
}

} // namespace
