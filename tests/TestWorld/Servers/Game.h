#pragma once
// The game server. Each subject that clients talk about has a file of its own, in this folder or with all else
// that belongs to it (Subject.h). There stand what the server remembers of it (Owner.h), and a function that hangs
// in its answers:
//
//     struct Kindness { int deeds = 0; };
//
//     void ServeKindness(Game& game) {
//         game.InWorld(150, 1, [](Player& player, PacketReader in) {
//             player.Send(PacketWriter{150, 2}.u32(++player.character->Its<Kindness>().deeds));
//         });
//     }
//
// Subjects.h lists those of this folder.

#include "TestWorld/Server.h"
#include "TestWorld/Servers/Accounts.h"
#include "TestWorld/Servers/Ground.h"

#include <set>

struct Player : ServerClient, Owner {
    Account* account = nullptr;     // since his ticket was accepted
    Character* character = nullptr; // while he is in the world
    std::set<Being*> sees;          // the others who are near
    int travels = 0;                // places he was taken to and hasn't reached; there he sees nobody
};

class Game : public Server<Player>, public Owner {
public:
    using Handler = std::function<void(Player&, PacketReader)>;

    Game(ServerLoop& loop, std::uint16_t port, Accounts& accounts, const std::filesystem::path& folder);

    ServerLoop& loop;
    Accounts& accounts;
    const Ground ground;
    Random chance{1};

    // What only somebody may say whose account is known, and what only somebody who is in the world.
    void Known(int main, int sub, Handler handler);
    void InWorld(int main, int sub, Handler handler);

    // What else follows when a hero has come into the world, has taken a step or reached the place where he was
    // brought, has defeated somebody who is no hero, and before he is gone. What happens by itself is due in `loop`.
    std::vector<std::function<void(Player&)>> entered, moved, leaves;
    std::vector<std::function<void(Player&, const Being&)>> defeated;

    // The beings of the world. Players hear of those near them: that they come, what they do and that they
    // are gone.
    void Enter(Being& being);
    void Leave(Being& being, const PacketWriter& farewell);
    void Step(Being& being, Point cell, int direction);
    void Turn(Being& being, int direction);
    void Tell(const Being& about, const PacketWriter& news) const; // not himself
    std::vector<Player*> players() const;                          // who are in the world
    bool IsTaken(const Spot& place) const;
    // The nearest place where somebody can stand and nobody does; the same when there is none.
    Spot RoomNear(Spot place) const;
    // Tells everybody who came into his sight and who left it. Whatever moves beings here does it.
    void LookAround();

private:
    std::vector<Being*> m_beings;
};
