/*
 * Carries out what the server orders characters to do. Walking, turning, dying and vanishing are
 * not done here at once: they are appended as steps with QueueStep, so that they take their turn
 * after earlier ones. Logging out and the removal of ground items bypass that queue. The last
 * handler has nothing to do with steps and fills the gauge of the hero's target.
 */
#include "World/CharacterOrders.h"

#include "World/Movement.h"
#include "World/OtherCharacters.h"

#include <cstdlib>

using Step = MoveStep::Kind;

namespace {

// Packets about who leaves. The last two are for wars.
constexpr int PlayerLeaves = 161, NpcLeaves = 162, ItemLeaves = 163, PlayerLeavesWar = 166,
              NpcLeavesWar = 167;

} // namespace

CharacterOrders::CharacterOrders(World& world, CFenNetMngr& net)
    : m_world{world}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {3, 0, &CharacterOrders::RecvOcharLogout},
        {11, 0, &CharacterOrders::RecvOcharMove},
        {36, 0, &CharacterOrders::RecvNpcDead},
        {40, 0, &CharacterOrders::RecvOcharDir},
        {41, 0, &CharacterOrders::RecvNpcDir},
        {91, 0, &CharacterOrders::RecvNpcMove},
        {92, 1, &CharacterOrders::RecvNpcgageSend},
        {PlayerLeaves, 0, &CharacterOrders::RecvDisappear},
        {NpcLeaves, 0, &CharacterOrders::RecvDisappear},
        {ItemLeaves, 0, &CharacterOrders::RecvItemDisappear},
        {164, 0, [](CharacterOrders&) {}}, // this packet needs no reaction
        {PlayerLeavesWar, 0, &CharacterOrders::RecvWarsvrDisappear},
        {NpcLeavesWar, 0, &CharacterOrders::RecvWarsvrDisappear},
    });
}

void CharacterOrders::RecvOcharMove(PacketReader in) {
    // The cell comes before the id here, but after it in RecvNpcMove. Braces guarantee that x is
    // read before y.
    const Cell to{in.u16(), in.u16()};
    auto* character = m_world.characters.find_char_index(in.u32());
    Walk(character, to, in.u8());
}

void CharacterOrders::RecvNpcMove(PacketReader in) {
    auto* character = m_world.characters.FindNpc(in.u32());
    const Cell to{in.u16(), in.u16()};
    // A dying NPC gets no further walking steps, so a late order can't move it.
    if (character && character->animation.action != Action::Dying) Walk(character, to, in.u8());
}

void CharacterOrders::Walk(char_type* character, Cell to, int direction) {
    // Walk and Turn accept null, which lets the handlers pass on the result of a search unchecked.
    if (!character) return;
    QueueStep(*character, {Step::Move, to, direction & 7});
    m_world.characters.BreakLinks(*character);
}

void CharacterOrders::RecvOcharDir(PacketReader in) {
    auto* character = m_world.characters.find_char_index(in.u32());
    Turn(character, in.u8());
}

void CharacterOrders::RecvNpcDir(PacketReader in) {
    // The number arrives without its kind, so 7 is looked up as 0x40000007.
    auto* character = m_world.characters.find_char_index(in.u32() | NpcBit);
    Turn(character, in.u8());
}

void CharacterOrders::Turn(char_type* character, int direction) {
    if (!character) return;
    // Done at once, before the turn is queued.
    m_world.animator.end_char_action7(*character);
    QueueStep(*character, {.kind = Step::Turn, .argument = direction & 7});
}

void CharacterOrders::RecvNpcDead(PacketReader in) {
    auto* npc = m_world.characters.FindNpc(in.u32());
    if (!npc) return;
    // The death is dated LastBlow after the present time, whereas the links are broken right away.
    QueueStep(*npc, {.kind = Step::Death, .due = m_world.now() + LastBlow});
    m_world.characters.BreakLinks(*npc);
}

void CharacterOrders::RecvOcharLogout(PacketReader in) {
    const auto id = in.u32();
    m_world.log.Print("RECV::P_OCHAR_LOGOUT cmd %d", in.main());
    m_world.log.Print("캐릭터 ID :  %d", id);
    auto* character = m_world.characters.find_char_index(id);
    if (!character || m_world.characters.IsHero(*character)) return; // the hero leaves in another way
    m_world.characters.BreakLinks(*character);
    // Whether the character fades out or is removed at once depends on its cell and the time.
    if (m_world.view.get_disappear_fade(character->motion.at, m_world.now()))
        character->fade.Out();
    else
        m_world.characters.reset_char(*character);
}

char_type* CharacterOrders::FindDisappearing(int main, std::uint32_t id) {
    // Players bear no kind bits, so their id can be looked up as it is. The other packets go
    // through FindNpc.
    const bool player = main == PlayerLeaves || main == PlayerLeavesWar;
    return player ? m_world.characters.find_char_index(id) : m_world.characters.FindNpc(id);
}

void CharacterOrders::RecvDisappear(PacketReader in) {
    const auto id = in.u32();
    auto* character = FindDisappearing(in.main(), id);
    // Logged before the check for null, so that an NPC who isn't on the map leaves a trace too, as
    // index -1.
    if (in.main() == NpcLeaves) {
        if (character)
            m_world.log.Print("RECV::DISAPPEAR id:%d, proto:%d", id, character->identity.proto);
        else
            m_world.log.Print("RECV::DISAPPEAR index %d", -1);
    }
    if (!character) return;
    QueueStep(*character, {.kind = Step::Vanish});
    // The effects go immediately, though the character itself stays until its Vanish step is
    // reached.
    m_world.effects.RemoveEffectsOfOwner(character->id());
    m_world.characters.BreakLinks(*character);
}

// In a war this packet comes for everybody in the zone. Only characters near the hero are on the map.
void CharacterOrders::RecvWarsvrDisappear(PacketReader in) {
    const auto id = in.u32();
    const Cell at{in.u16(), in.u16()};
    // The packet carries the cell for this test, which spares the search for those who are too far
    // away.
    if (!is_near_own_char_sector(m_world.hero(), at)) return;
    if (auto* character = FindDisappearing(in.main(), id)) {
        QueueStep(*character, {.kind = Step::Vanish});
        m_world.effects.RemoveEffectsOfOwner(character->id());
    }
}

void CharacterOrders::RecvItemDisappear(PacketReader in) {
    // More than one entry can bear the same number, so the search is repeated until it finds none.
    // This relies on reset_char making the entry impossible to find under that number; otherwise
    // the loop wouldn't end.
    const auto id = in.u32() | GroundItemBit;
    while (auto* item = m_world.characters.find_char_index(id)) m_world.characters.reset_char(*item);
}

void CharacterOrders::RecvNpcgageSend(PacketReader in) {
    auto& gauge = m_world.gauge;
    // The packet has the plain number, so the kind bits of the selected target are removed before
    // comparing. On a mismatch the gauge keeps its values.
    if (in.u32() != PlainId(gauge.id)) return; // the hero has selected another target meanwhile
    gauge.hit = in.u32();
    gauge.max_hit = in.u32();
    gauge.known = true;
}
