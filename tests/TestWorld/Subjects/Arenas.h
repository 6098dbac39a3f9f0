#pragma once
// Functions of the arenas that several files use.

#include "TestWorld/Servers/Game.h"

void GoToHerald(Game& game, Character& hero); // where heroes return to after a match
void ShowBattle(Game& game, Player& player);  // opens the choice of a battle
void ShowBattleRanking(Game& game, Player& player);
void JoinWar(Game& game, Player& player);
