#pragma once
// Functions of the arenas that several files use.

#include "TestWorld/Servers/Game.h"

void GoToHerald(Game& game, Character& hero); // where heroes return to after a match
// Brings the hero to his match. A server that pauses lets the match begin first.
void BringToMatch(Game& game, Character& hero, const Spot& to, bool (*stillFights)(Character&));
void ShowBattle(Game& game, Player& player); // opens the choice of a battle
void ShowBattleRanking(Game& game, Player& player);
void JoinWar(Game& game, Player& player);
