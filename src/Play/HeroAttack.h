#pragma once
// The hero's requests to the server to attack. Before one is sent, features can change it: they can forbid
// it, choose another target, or send a request of their own.
//
//     m_hook = controller.attack.places.Add(AttackPlace::Boss, [](AttackWish& wish) {
//         wish.target = GroupOf(wish.target);
//         return false; // true: the request is forbidden, or was already handled
//     });

#include "Network/CFenNetMngr.h"
#include "Places/Answer.h"
#include "World/World.h"

enum class AttackUse { Monster = 0, Player = 1, Stop = 2 };

struct AttackWish {
    std::uint32_t target; // without the bits for the kind
    AttackUse use = AttackUse::Monster;
    std::optional<int> skill = std::nullopt; // a kind of skill, instead of the weapon
};

enum class AttackPlace { Boss, LifeSkill, Siege, Count };
using AttackPlaces = PlaceList<AttackPlace, bool(AttackWish&)>;

class HeroAttack {
public:
    HeroAttack(World& world, CFenNetMngr& net) : m_world{world}, m_net{net} {}

    AttackPlaces places;
    // Some targets have parts, but the server only names the whole target. This is the part at which the hero aimed.
    Answer<char_type*(const char_type& target)> partOf;

    void SendCharAttackNpc(std::uint32_t target, AttackUse use);
    // Lets the features change or forbid a request. Call it before sending one yourself. False: don't send it.
    bool Prepare(AttackWish& wish);

private:
    World& m_world;
    CFenNetMngr& m_net;
};
