#pragma once
// Fights: everybody's health and strength, and the heroes' progress. A subject that lets one character hurt
// another finds the target here; the consequences of a blow are handled automatically.
//
//     if (Being* wolf = FindMeant(player, Meant::Npc, id); wolf && TakeMana(player, 12)) {
//         TellFight(game, *player.character, *wolf, packet);
//         Hurt(game, *player.character, *wolf, 40);
//     }

#include "TestWorld/Servers/Game.h"

// The health and strength of a character.
struct Fighter {
    enum class Bite { Plain, Poisons, Stuns };

    int hit = 180, mostHit = 200;
    int mana = 90, mostMana = 100;
    int strength = 24; // average damage
    int pause = 1000;  // milliseconds between two blows
    Bite bite = Bite::Plain;
    int worth = 0; // for whoever defeats this fighter: per cent of the progress to the next level
    int reach = 1; // cells between large fighters and their enemies

    Being* enemy = nullptr;              // the character that this fighter is attacking
    Milliseconds strikes = 0, wakes = 0; // not before these times
    Milliseconds safeUntil = 0;          // a hero who was just revived can't be hit before this time
    std::function<void()> falls{};

    bool dead() const { return hit <= 0; }
};

// How characters that the server controls fight. Wild ones attack first.
struct Nature {
    int hit, strength, pause, worth;
    Fighter::Bite bite = Fighter::Bite::Plain;
    bool wild = false;
};

// The kinds with which packets about fights identify characters.
enum class Meant { Player = 0, Npc = 1 };

// Finds a character that the player can see and attack.
Being* FindMeant(const Player& player, Meant kind, std::uint32_t id);
// Players can only fight each other on the duelling ground.
bool MayFight(const Game& game, const Being& by, const Being& whom);

void Hurt(Game& game, Being& by, Being& whom, int damage);
void Train(Game& game, Player& player, int strength); // improves the hero's values, and sometimes the level
bool TakeMana(Player& player, int mana);              // false when there isn't enough

// Strikes with the current weapon, when the next blow is due.
void Strike(Game& game, Being& by, Being& whom);
// The same for characters that the server controls, who take a step towards a target that is too far away. Returns
// whether it was near.
bool StrikeOrStep(Game& game, Being& by, Being& whom);

// Somebody has put a weapon on the ground. The client knows the effects by number.
PacketWriter WeaponOnGround(const Being& whose, std::uint32_t ware, unsigned effect, Point at);

// Sends the packet to both, and to everybody who sees one of them.
void TellFight(const Game& game, const Being& by, const Being& whom, const PacketWriter& news);
