#pragma once
// The game server. Each subject of its packets has a file, either in this folder or together with everything
// else about it (Subject.h). The file declares the data that the server stores for the subject (Owner.h), and
// has a function that registers the answers:
//
//     struct Kindness { int deeds = 0; };
//
//     void ServeKindness(Game& game) {
//         game.InWorld(150, 1, [](Player& player, PacketReader in) {
//             player.Send(PacketWriter{150, 2}.u32(++player.character->Its<Kindness>().deeds));
//         });
//     }
//
// Subjects.h lists the subjects in this folder.

#include "TestWorld/Server.h"
#include "TestWorld/Servers/Accounts.h"
#include "TestWorld/Servers/Ground.h"

#include <set>

struct Player : ServerClient, Owner {
    Account* account = nullptr;     // null until a ticket was accepted
    Character* character = nullptr; // null while the player isn't in the world
    std::set<Being*> sees;          // all other characters nearby
    // Journeys whose end the client hasn't confirmed yet; until then it sees nobody.
    int travels = 0;
};

struct Ware;

class Game : public Server<Player>, public Owner {
public:
    using Handler = std::function<void(Player&, PacketReader)>;

    Game(ServerLoop& loop, std::uint16_t port, Accounts& accounts, const std::filesystem::path& folder);

    ServerLoop& loop;
    Accounts& accounts;
    const Ground ground;
    Random chance{1};

    // Registers packets that need a known account, or a hero in the world.
    void Known(int main, int sub, Handler handler);
    void InWorld(int main, int sub, Handler handler);

    // Called when a hero has entered the world, has moved (by a step or a journey), has defeated somebody, and
    // before he leaves. Use `loop` for everything that happens by itself.
    std::vector<std::function<void(Player&)>> entered, moved, leaves;
    std::vector<std::function<void(Player&, const Being&)>> defeated;
    // Called after a journey, also the first one, as soon as the client shows the new place.
    std::vector<std::function<void(Player&)>> arrived;
    // Called when a player begins to see somebody.
    std::vector<std::function<void(Player&, Being&)>> met;
    // Asked before an item falls on the ground. True: it is a weapon, and whoever was asked has dealt with it.
    std::vector<std::function<bool(Player&, std::uint32_t item, Point at)>> laid;
    // Called when a hero has used up an item that the player keeps ready for use.
    std::vector<std::function<void(Player&, const Ware&)>> used;

    // The characters in the world. Players are told when characters nearby appear, what they do, and when
    // they leave.
    void Enter(Being& being);
    void Leave(Being& being, const PacketWriter& farewell);
    void Step(Being& being, Point cell, int direction);
    void Turn(Being& being, int direction);
    // To everybody who sees the character, but not to the character's own player.
    void Tell(const Being& about, const PacketWriter& news) const;
    std::vector<Player*> players() const; // all players who are in the world
    const std::vector<Being*>& beings() const { return m_beings; }
    bool IsTaken(const Spot& place) const;
    // The nearest free place where a character can stand, or the given one when there is none.
    Spot RoomNear(Spot place) const;
    // Updates who sees whom. Call it after moving characters.
    void LookAround();

private:
    std::vector<Being*> m_beings;
};
