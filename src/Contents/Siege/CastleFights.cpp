/*
 * Decides who can be attacked while a castle war runs, and turns the hero's attack wishes into
 * packets. Marks and object packets from the server update the characters, and the movement hook
 * sets how totems respond. The target step and the attack hook then read that state together with
 * the shared War, which nothing here changes. Strike finds gates and weapons by the ids that
 * CastleObjects gave them when it built them.
 */
#include "Siege/CastleFights.h"

#include "Play/PlayController.h"
#include "Siege/CastleGates.h"
#include "Siege/CastleObjects.h"

namespace {

constexpr std::uint32_t Totem = 755; // number of its picture

enum Request { StrikeObject = 170, StrikeGate = 189 };
// Ends is 111 and OfCastle 112 by counting on from OfGuilds, so a name put between them would
// shift the packet numbers.
enum Mark { OfGuilds = 110, Ends, OfCastle, OnlyGuild = 114 };

} // namespace

CastleFights::CastleFights(const GameTools& game, const War& war, CastleWeapon& weapon)
    : m_game{game}, m_war{war}, m_weapon{weapon}, m_packets{game.net.game(), *this}, m_places{game.places,
                                                                                              *this} {
    m_packets.Attach({
        {75, {OfGuilds, Ends, OfCastle, OnlyGuild}, &CastleFights::RecvMark},
        {75, 140,
         [](CastleFights& fights, PacketReader in) {
             CastleObjects::RecvCharBangpaObject(fights.m_game.world, fights.m_war, in);
         }},
    });
    m_places.Attach({
        {MovePlace::Siege, &CastleFights::JudgeTotems},
        {ReachedPlace::Monster, &CastleFights::TalkToTotem},
    });
    m_hooks = {
        game.controller.steps.Add(HeroStep::ActionTarget, [this](HeroFrame& frame) { JudgeTarget(frame); }),
        game.controller.attack.places.Add(AttackPlace::Siege,
                                          [this](AttackWish& wish) { return Strike(wish); }),
    };
}

// Enemies in the siege can be attacked without holding a key.
void CastleFights::JudgeTarget(HeroFrame& frame) const {
    if (!m_war.runs || !frame.target || !IsPlayer(frame.target->id())) return;
    // Sets the flag but never clears it, so a target that another step found hostile stays
    // hostile.
    if (m_war.AreEnemies(m_war.guild(), frame.target->identity.guild, frame.zone.number()))
        frame.hostile = true;
}

// The hero attacks a gate or an enemy's weapon, and uses any other weapon.
bool CastleFights::Strike(const AttackWish& wish) {
    constexpr int blow = 0, skill = 3;
    const char_type* object =
        m_game.world.characters.find_char_index(wish.target | LocalObjectBit | MonsterBit);
    if (wish.use != AttackUse::Monster || !object) return false;
    const int how = wish.skill ? skill : blow;
    auto& server = m_game.net.game();
    // A skill skips this branch, so a plain blow asks to operate the weapon. Its proto is the
    // place number that CastleObjects stored, or the plain object number where no place was found.
    if (!wish.skill && object->identity.pos == CastleObjects::WeaponPicture) {
        m_weapon.SendCharBangpaSub186(object->identity.proto);
    } else if (const auto castle = m_war.field()) {
        // Targets count the gates from 1, PlaceOfGate counts from 0: target 2 in castle 1 becomes
        // 35801 + 3 + 1 = 35805.
        if (wish.target >= 1 && wish.target <= CastleGates::Count)
            server.Send(PacketWriter{75, StrikeGate}
                            .u32(CastleObjects::PlaceOfGate(*castle, wish.target - 1))
                            .u8(how));
    } else {
        server.Send(PacketWriter{75, StrikeObject}.u8(wish.target).u8(how));
        m_game.world.log.Print("SEND::P_CHAR_BANGPA_CASTLE_ATTACK TargetID : %d TargetType : %d ",
                               wish.target, how);
    }
    return true;
}

// Only attackers of the castle can strike totems. For all others they are people to talk to.
void CastleFights::JudgeTotems() {
    constexpr int untouchable = 6;
    if (!m_war.runs || !m_war.here()) return;
    const bool defends = m_war.HeroHere().side == Standing::Defends;
    for (char_type& other : m_game.world.characters.others())
        if (auto& state = other.role.special_state; other.identity.pos == Totem) {
            // Defenders get the untouchable state. For everybody else just that value is taken
            // back, so a totem in some other special state keeps it.
            if (defends)
                state = untouchable;
            else if (state == untouchable)
                state = 0;
        }
}

void CastleFights::TalkToTotem(char_type& totem) {
    if (totem.identity.pos == Totem) m_game.places.reached.Run(ReachedPlace::Npc, totem);
}

// The server marks the enemies in a war. Which guild somebody fights for can be seen anyway.
void CastleFights::RecvMark(PacketReader in) {
    constexpr std::uint32_t duels = 0xC0000000;
    m_war.Log(in);
    const auto id = in.u32();
    auto& characters = m_game.world.characters;
    // NoCharacter stands for the hero himself. An id that the world doesn't know is dropped.
    char_type* who = id == NoCharacter ? &characters.hero() : characters.find_char_index(id);
    if (!who || in.sub() == OnlyGuild) return;
    auto& mark = who->identity.attack_mode;
    // The end of a mark keeps the top two bits and clears the rest: 0x80000001 becomes 0x80000000,
    // and 2 becomes 0.
    mark = in.sub() == Ends ? mark & duels : in.sub() == OfGuilds ? 1 : 2;
}
