/*
 * Turns the server's announcement of an NPC or monster into a character in the table. RecvNpcInfo
 * reads the packet into NpcData, removes the character or ignores the packet where that applies,
 * and otherwise enters it under its number. Fill then sets place, look, names and role, and only
 * after that does the status choose the animation.
 */
#include "Support/GameText.h"
#include "World/Appearance.h"
#include "World/Arrivals.h"
#include "World/Effects/EffectNumbers.h"
#include "World/MapObjects.h"
#include "World/Movement.h"

using Animation = char_type::Animation;

struct Arrivals::NpcData {
    enum Status { Standing, Appearing, Dying, Gone };

    std::uint32_t id, proto;
    int type;
    Cell at;
    int direction, status;
    std::string name;
    int crown, material, boss, trainingBoss, zoneWide;

    // Members are initialised in the order of their declaration, and that is the order of the
    // fields in the packet. Moving a member above would therefore shift every read after it.
    explicit NpcData(PacketReader in)
        : id{in.u32()}, proto{in.u16()}, type{in.u8()}, at{in.u16(), in.u16()}, direction{in.u8()},
          status{in.u8()}, name{in.name()}, crown{in.u8()}, material{in.u8()}, boss{in.u8()},
          trainingBoss{in.u8()}, zoneWide{in.u8()} {}
};

namespace {

// Some NPCs are walls. These are the further cells that each of them covers.
const std::map<std::uint32_t, std::vector<Cell>> Walls = {
    {1557, {{0, 1}, {1, 0}, {-1, 0}, {-1, 1}, {-1, 2}, {-2, 1}, {-2, 2}}},
    {1558, {{0, 1}, {1, 1}, {2, 1}, {2, 2}, {-1, 0}}},
    {1571, {{0, 1}, {1, -1}, {1, 0}, {-1, 0}, {-1, 1}, {-1, 2}, {-2, 1}, {-2, 2}, {-2, 3}}},
    {1572, {{0, 1}, {1, 0}, {1, 1}, {-1, 1}, {-1, 2}, {-2, 2}}},
};

// Kinds of bosses.
constexpr bool HasSign(int boss) { return boss == 1 || boss == 2; }
constexpr int OfZone = 5; // the zone has loaded this boss's pictures and phases
constexpr bool IsTall(int boss) { return boss >= 6 && boss <= 10; }
constexpr int TrainsAllBelow = 11; // players up to its grade

} // namespace

void Arrivals::RecvNpcInfo(PacketReader in) {
    const NpcData data{in};
    m_world.log.Print(
        "RECV::P_NPC_INFO ID = %d, Name = %s, Proto No. = %d, Type = %d, X = %d, Y = %d, DIR = %d, "
        "Status = %d, bySinsu_crown_flag = %d, byMeterial = %d, byBoss_flag = %d, "
        "byTraining_boss_flag = %d, byZoneWideNpc = %d",
        data.id, GameText{data.name}, data.proto, data.type, data.at.x, data.at.y, data.direction,
        data.status, data.crown, data.material, data.boss, data.trainingBoss, data.zoneWide);

    // The low four bits of the type choose the kind: type 0x10 with id 5 gives 0x40000005, type 1
    // gives 0x80000005.
    const std::uint32_t id = data.id | ((data.type & 15) == 0 ? NpcBit : MonsterBit);
    // An id such as 0x7FFFFFFF with MonsterBit added would equal the number that stands for
    // nobody.
    if (id == NoCharacter) throw KtMsgDispatch::E_Error::BadField;
    char_type* old = m_world.characters.find_char_index(id);
    if (data.status == NpcData::Gone) {
        if (old) m_world.characters.reset_char(*old);
        return;
    }
    // Checked after Gone, so that a boss can be removed even while the zone has none loaded.
    if (data.boss == OfZone && !m_world.ask.boss()) return; // such a boss is only shown in zones with bosses
    // Copied before Enter and Fill touch the entry, because the Dying case may have to continue
    // this fade.
    const auto oldFade = old ? old->fade : char_type::Fade{};
    char_type* npc = m_world.characters.Enter(id);
    if (!npc) return;
    Fill(*npc, data);
    // Fill has set the cell by now, which the place on the screen depends on.
    m_world.characters.PlaceOnScreen(*npc, place_char_on_screen(*npc, m_world.view.camera));
    if (HasSign(data.boss)) m_world.effects.spawn_effect({.effect = EffectNumber::Sign, .on = *npc});

    auto& look = npc->animation;
    const auto now = m_world.now();
    switch (data.status) {
    case NpcData::Standing:
        if (m_world.view.get_disappear_fade(data.at, now)) npc->fade.In();
        break;
    case NpcData::Appearing:
        look.Begin(Action::Attacking, Animation::Attack, now);
        look.phase = Phase::Gesture;
        break;
    case NpcData::Dying:
        look.Begin(Action::Dying, Animation::Death, now);
        look.phase = Phase::Dead;
        look.frame = m_world.animator.find_ani_index(*npc);
        look.frame_flag = 1;
        // A fade already running goes on, so a repeated announcement of the same death doesn't
        // start it again.
        npc->fade = oldFade;
        if (!oldFade.running()) npc->fade.Out();
        break;
    }
}

void Arrivals::Fill(char_type& npc, const NpcData& data) {
    const NpcProfile& npcs = m_world.data.npcs;
    npc.motion.StandOn(data.at);
    // Keeps the direction within 0 to 7.
    npc.animation.dir = data.direction & 7;
    npc.animation.zoneWide = data.zoneWide != 0;
    auto look = AppearanceOf(data.proto, m_world.sprites, npcs);
    // Any number but 0 replaces the picture of each NPC filled from now on; the rest of its look
    // stays.
    if (const int wished = m_world.view.npcImage) look.sprite = m_world.sprites.get_npc_image(wished);
    Wear(npc, std::move(look));

    auto& who = npc.identity;
    const NpcInfo* info = npcs.FindNpcInfo(data.proto);
    who.label = info ? info->name : data.name;
    // Must follow Wear, which hands the sprite to the character. Without one, the label shows the
    // picture's number instead, so 7 gives "error:007".
    if (!npc.animation.sprite) who.label = Sprintf("error:%03d", who.pos);
    who.plain_name = data.name;
    who.proto = data.proto;
    who.agi = data.type >> 4 != 0;

    // These pictures are shown faster.
    for (auto picture : {31u, 59u, 61u, 101u, 109u, 121u})
        if (who.pos == picture) npc.animation.intervals[Animation::Stand] = 150;
    if (auto blend = npcs.blends.find(data.proto); blend != npcs.blends.end()) {
        npc.tint.kind = Argb(blend->second.colour);
        // Clamped before the cast, since a level of 300 would otherwise wrap round to 44.
        npc.tint.kind.alpha = static_cast<std::uint8_t>(std::clamp(blend->second.level, 0, 255));
    }

    if (data.crown) npc.box = char_type{}.box; // the pointer can't hit it
    if (IsTall(data.boss)) npc.box.top -= 300;
    npc.role.no_target = data.material == 1;
    // Gives 11 for kind 11, 1 for kind 5 and 0 for the others.
    npc.role.boss_kind = data.boss == TrainsAllBelow ? TrainsAllBelow : data.boss == OfZone;
    npc.role.training_grade = data.trainingBoss;
    if (auto giant = npcs.bigMonsters.find(data.proto); giant != npcs.bigMonsters.end()) {
        constexpr int largest = 100;
        who.size = std::clamp(giant->second.size, 1, largest);
        npc.animation.hold = giant->second.hold;
        m_world.OnBoss(npc);
    }

    // The cells are offsets from the NPC's own cell: 1558 at {10, 10} also covers {12, 12} and {9,
    // 10}. Both the place and the offsets must be set before BlockCells gets the character.
    if (auto wall = Walls.find(data.proto); wall != Walls.end()) {
        npc.motion.covers = wall->second;
        BlockCells(m_world, npc);
    }
}
