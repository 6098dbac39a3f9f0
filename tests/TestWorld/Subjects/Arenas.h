#pragma once
// Where the herald of the arenas leads.

#include "TestWorld/Servers/Game.h"

void GoToHerald(Game& game, Character& hero); // whoever comes out of an arena stands before him
void ShowBattle(Game& game, Player& player);  // which one he enters
void ShowBattleRanking(Game& game, Player& player);
void JoinWar(Game& game, Player& player);
