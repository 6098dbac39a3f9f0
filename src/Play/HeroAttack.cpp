/*
 * Lets the features judge an attack first, then sends it to the server unless one of them claims
 * it or the target is the hero.
 */
#include "Play/HeroAttack.h"

bool HeroAttack::Prepare(AttackWish& wish) { return !places.Offer(All<AttackPlace>, wish); }

void HeroAttack::SendCharAttackNpc(std::uint32_t target, AttackUse use) {
    AttackWish wish{.target = target, .use = use};
    if (!Prepare(wish) || wish.target == m_world.own.user_id) return;
    const int direction = m_world.hero().animation.dir;
    // The target is read from wish, as a feature may have replaced it.
    m_world.log.Print("SEND::P_CHAR_ATTACK_NPC id %d, dir %d, use %d", wish.target, direction,
                      static_cast<int>(use));
    m_net.game().Send(PacketWriter{22, 0}.u32(wish.target).u8(direction).u8(static_cast<int>(use)));
}
