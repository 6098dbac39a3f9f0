#pragma once
// All that the game server talks about, a file each; and what one subject asks of another.

#include "TestWorld/Servers/Game.h"

void ServeCharacters(Game& game);
void ServeArrival(Game& game);

void ShowCharacters(Player& player);
// Lets a character into the world.
void Arrive(Player& player, Character& character);
PacketWriter Describe(const Character& character);
