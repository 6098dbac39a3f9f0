#pragma once
// What the hero asks of the server when he attacks. Features that know better are asked before: some refuse,
// some mean somebody else, some have a request of their own.
//
//     m_hook = controller.attack.places.Add(AttackPlace::Boss, [](AttackWish& wish) {
//         wish.target = GroupOf(wish.target);
//         return false; // true: it is refused, or has been seen to
//     });

#include "Network/CFenNetMngr.h"
#include "Places/PlaceList.h"
#include "World/World.h"

enum class AttackUse { Monster = 0, Player = 1, Stop = 2 };

struct AttackWish {
    std::uint32_t target;                    // without his kind
    AttackUse use = AttackUse::Monster;      //
    std::optional<int> skill = std::nullopt; // the kind of skill, instead of his weapon
};

enum class AttackPlace { Boss, LifeSkill, Siege, Count };
using AttackPlaces = PlaceList<AttackPlace, bool(AttackWish&)>;

class HeroAttack {
public:
    HeroAttack(World& world, CFenNetMngr& net) : m_world{world}, m_net{net} {}

    AttackPlaces places;

    void SendCharAttackNpc(std::uint32_t target, AttackUse use);
    // Before any other request to attack: false when it isn't to be sent.
    bool Allows(AttackWish& wish);

private:
    World& m_world;
    CFenNetMngr& m_net;
};
