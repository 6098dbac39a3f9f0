/*
 * Shows the blows and work at a castle as the server reports them. The hero's animation starts at
 * once, while other players get a step in their queue. Objects are found by a small number from
 * the packet, combined with bits that mark their kind. An object or player that isn't found is
 * left out, and the rest of the packet still takes effect.
 */
#include "Siege/CastleBlows.h"

#include "World/Effects/Blows.h"
#include "World/Effects/EffectNumbers.h"
#include "World/MapObjects.h"
#include "World/OtherCharacters.h"

using Look = char_type::Animation;

CastleBlows::CastleBlows(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {75, 131, &CastleBlows::RecvDev1},
        {75, 133, &CastleBlows::RecvDev3},
        {75, 171, &CastleBlows::RecvAttack1},
        {75, 172, &CastleBlows::RecvAttack3},
        {75, 174, &CastleBlows::RecvAttackS},
        {75, 175, &CastleBlows::RecvAttackF},
    });
}

void CastleBlows::ShowHit(const char_type& object, int damage) {
    constexpr int first = 1;
    constexpr Milliseconds delay = 250;
    // A blow without damage shows no number.
    if (damage != 0)
        m_game.world.effects.particles.add_damage_text(m_game.world, first, damage, object, delay);
}

// The hero works on an object or strikes it.
void CastleBlows::RecvDev1(PacketReader in) {
    World& world = m_game.world;
    auto& look = world.hero().animation;
    if (look.phase == Phase::Dead) return;
    const bool strikes = in.u8() != 0;
    // The fields must be read in this order, with the object's number last, although it is needed
    // only further down.
    const int damage = in.skip(1).u8();
    look.Begin(strikes ? Action::Attacking : Action::Working, strikes ? Look::Attack : Look::Stand,
               world.now());
    look.phase = strikes ? Phase::Gesture : Phase::AtWork;
    char_type* object = world.characters.find_char_index(LocalObjectBit | in.u8());
    // The hero has already begun to move by now, whether or not the object is known here.
    if (!object) return;
    ShowHit(*object, damage);
    // An object that is still flinching isn't made to start again.
    if (object->animation.action != Action::Flinching) world.animator.set_char_hit_action(*object);
}

// Another player works on an object or strikes it.
void CastleBlows::RecvDev3(PacketReader in) {
    const bool strikes = in.u8() != 0;
    const int argument = in.u8();
    auto& characters = m_game.world.characters;
    // Has to be read before the player's id, which follows it in the packet.
    char_type* object = characters.find_char_index(LocalObjectBit | in.skip(1).u8());
    if (char_type* who = characters.find_char_index(in.u32()))
        QueueStep(*who,
                  {.kind = strikes ? MoveStep::Kind::Gesture : MoveStep::Kind::Work, .argument = argument});
    if (object && object->animation.action != Action::Flinching)
        QueueStep(*object, {.kind = MoveStep::Kind::Hit});
}

// The hero strikes a gate, or a weapon of the enemy.
void CastleBlows::RecvAttack1(PacketReader in) {
    World& world = m_game.world;
    char_type& hero = world.hero();
    if (hero.animation.phase == Phase::Dead) return;
    const int damage = in.skip(1).u8();
    const char_type* object = world.characters.find_char_index(LocalObjectBit | MonsterBit | in.u8());
    // A new blow is chosen only when the frame has reached the value from find_ani_index; until
    // then the current one is kept. AttackTimer is asked afterwards, so it sees the new choice.
    if (hero.animation.frame >= world.animator.find_ani_index(hero)) world.animator.ChooseBlow(hero);
    hero.animation.Begin(Action::Attacking, AttackTimer(hero), world.now());
    hero.animation.phase = Phase::Fighting;
    if (object) ShowHit(*object, damage);
}

// Another player strikes a gate or a weapon.
void CastleBlows::RecvAttack3(PacketReader in) {
    const int argument = in.u8();
    if (char_type* who = m_game.world.characters.find_char_index(in.skip(2).u32()))
        QueueStep(*who, {.kind = MoveStep::Kind::Attack, .argument = argument});
}

// Somebody has thrown an item to this place.
void CastleBlows::RecvAttackS(PacketReader in) {
    const int x = in.u16(), y = in.u16();
    const auto item = in.u32();
    const auto show = [&](Cell at, int effect) {
        create_big_object(m_game.world, {.owner = m_game.world.hero().id(), .at = at, .effect = effect});
    };
    // The item's number decides the effect: 42101 and 42186 to 42188 burn, 42103 and 42183 to
    // 42185 burst. Other items show nothing.
    const bool burns = item == 42'101 || (item >= 42'186 && item <= 42'188);
    const bool bursts = item == 42'103 || (item >= 42'183 && item <= 42'185);
    if (burns)
        for (int direction = 0; direction < 8; ++direction) {
            // Places eight fires around the target, 3 cells away in x and 2 in y. From (100, 50) a
            // way of (1, -1) gives (103, 48).
            const Cell way = StepTowards(direction);
            show({x + 3 * way.x, y + 2 * way.y}, EffectNumber::RingOfFire);
        }
    if (bursts) show({x, y}, EffectNumber::Shell);
}

// A weapon turns and shoots, and what stands in front of it shakes.
void CastleBlows::RecvAttackF(PacketReader in) {
    constexpr std::uint32_t offset = 35'809; // from the weapon's number to the id of what shakes with it
    constexpr int down = 3;
    auto& characters = m_game.world.characters;
    const std::uint32_t number = in.u8();
    const int direction = in.u8();
    m_game.world.log.Print("[BangpaCastleAttackF] ID:%d,DIR:%d", number, direction);
    // The weapon and what shakes with it are looked up separately, so one of them can be missing
    // without stopping the other.
    const auto shake = [&](char_type* who, int towards) {
        if (!who) return;
        who->animation.dir = towards;
        who->animation.Begin(Action::Attacking, Look::Attack, m_game.world.now());
    };
    // The remainder keeps the direction within 0 to 7: 10 becomes 2.
    shake(characters.find_char_index_mask29(number | LocalObjectBit), direction % 8);
    // Weapon 5 shakes the character with the id 35814, which faces direction 3 wherever the weapon
    // points.
    shake(characters.find_char_index_mask28(number + offset), down);
}
