#pragma once
// The game server. Each subject that clients talk about has a file of its own in this folder: what the server
// remembers of it (Owner.h), and a function that hangs in its answers:
//
//     void ServeKindness(Game& game) {
//         game.InWorld(150, 1, [](Player& player, PacketReader in) {
//             auto& giver = player.character->Its<Kindness>();
//             player.Send(PacketWriter{150, 2}.u32(++giver.deeds));
//         });
//     }
//
// The list of them is in Servers.cpp.

#include "TestWorld/Server.h"
#include "TestWorld/Servers/Accounts.h"

struct Player : ServerClient, Owner {
    Account* account = nullptr;     // since his ticket was accepted
    Character* character = nullptr; // while he is in the world
};

class Game : public Server<Player> {
public:
    using Handler = std::function<void(Player&, PacketReader)>;

    Game(ServerLoop& clock, std::uint16_t port, Accounts& people)
        : Server{clock, NetType::Game, port}, loop{clock}, accounts{people} {}

    ServerLoop& loop;
    Accounts& accounts;

    // What only somebody whose account is known may say, and what only somebody who is in the world.
    void Known(int main, int sub, Handler handler) {
        On(main, sub, [handler](Player& player, PacketReader in) {
            if (player.account) handler(player, in);
        });
    }
    void InWorld(int main, int sub, Handler handler) {
        On(main, sub, [handler](Player& player, PacketReader in) {
            if (player.character) handler(player, in);
        });
    }
};
