#pragma once
// Who fights with whom: how much everybody can take, how he strikes, and what heroes learn from it. A subject
// that lets one hurt another asks here who is meant; all that follows from a blow happens by itself.
//
//     if (Being* wolf = FindMeant(player, Meant::Npc, id); wolf && TakeMana(player, 12)) {
//         TellFight(game, *player.character, *wolf, packet);
//         Hurt(game, *player.character, *wolf, 40);
//     }

#include "TestWorld/Servers/Game.h"

// What somebody can take, and what he does to others.
struct Fighter {
    enum class Bite { Plain, Poisons, Stuns };

    int hit = 180, mostHit = 200;
    int mana = 90, mostMana = 100;
    int strength = 24; // of a blow, about
    int pause = 1000;  // milliseconds from one to the next
    Bite bite = Bite::Plain;
    int worth = 0; // to whom defeats him: per cent of his way to the next level

    Being* enemy = nullptr;              // whom he is after
    Milliseconds strikes = 0, wakes = 0; // not before
    std::function<void()> falls{};

    bool dead() const { return hit <= 0; }
};

// How somebody fights whom the server plays. The wild ones don't wait until somebody hits them.
struct Nature {
    int hit, strength, pause, worth;
    Fighter::Bite bite = Fighter::Bite::Plain;
    bool wild = false;
};

// As packets about fights name somebody.
enum class Meant { Player = 0, Npc = 1 };

// Whom the player sees and can hit.
Being* FindMeant(const Player& player, Meant kind, std::uint32_t id);
// Players only fight each other on the duelling ground.
bool MayFight(const Game& game, const Being& by, const Being& whom);

void Hurt(Game& game, Being& by, Being& whom, int damage);
void Train(Game& game, Player& player, int strength); // he gets stronger, and some levels higher
bool TakeMana(Player& player, int mana);              // false when he hasn't as much

// A blow with what he has in his hands or between his teeth, when it is time for one.
void Strike(Game& game, Being& by, Being& whom);

// Both of them, and all who see either.
void TellFight(const Game& game, const Being& by, const Being& whom, const PacketWriter& news);
