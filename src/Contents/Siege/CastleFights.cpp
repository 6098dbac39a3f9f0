#include "Siege/CastleFights.h"

#include "Play/PlayController.h"
#include "Support/GameText.h"
#include "World/Effects/Blows.h"
#include "World/Effects/EffectNumbers.h"
#include "World/MapObjects.h"
#include "World/OtherCharacters.h"

namespace {

constexpr std::uint32_t Totem = 755; // number of its picture

// The gates are the same in each field: their own cell, and the cells of the passage.
struct Gate {
    Cell at;
    std::initializer_list<Cell> way;
};
const std::array<Gate, 3> Gates{{
    {{131, 126}, {{131, 125}, {131, 126}}},
    {{108, 149}, {{109, 148}, {108, 148}, {108, 149}, {107, 149}, {107, 150}}},
    {{85, 171}, {{85, 171}, {85, 170}}},
}};
constexpr int Shut = 2;                                          // the mark for a shut gate on the minimap
constexpr std::uint32_t GateOwner = LocalObjectBit | 0x0F000000; // owner of the cells that a shut gate blocks

// Other places for objects. The server numbers them after the gates.
constexpr std::uint32_t FirstGate = 35'801;
constexpr Cell Towers[] = {{27, 82}, {48, 61}, {91, 67}, {29, 129}, {136, 108}, {68, 174}};
constexpr Cell Weapons[] = {{146, 140}, {142, 145}, {124, 163}, {119, 168}, {101, 186}, {96, 191}};
std::optional<std::uint32_t> PointAt(int castle, Cell at) {
    std::uint32_t first = FirstGate + Castles::Count * std::size(Gates);
    for (std::span<const Cell> places : {std::span{Towers}, std::span{Weapons}}) {
        const auto found = std::ranges::find(places, at);
        if (found != places.end())
            return first + static_cast<std::uint32_t>(castle * std::ssize(places) + (found - places.begin()));
        first += static_cast<std::uint32_t>(Castles::Count * std::size(places));
    }
    return {};
}

// Gates and weapons of a castle have fixed numbers. Its defenders attack the weapons, and all others use them.
void Recognise(SiegeObject& object, std::uint32_t number, bool heroDefends) {
    constexpr std::uint32_t firstGate = 1, lastGate = 9, firstWeapon = 11, lastWeapon = 22;
    constexpr int middleGate = 23, sideGate = 24, weapon = CastleFights::Weapon;
    if (number >= firstGate && number <= lastGate) {
        object.id = number | LocalObjectBit | MonsterBit;
        object.object_kind = number % 3 == 2 ? middleGate : sideGate;
    } else if (number >= firstWeapon && number <= lastWeapon) {
        object.id = number | LocalObjectBit | (heroDefends ? MonsterBit : 0);
        object.object_kind = weapon;
        if (!heroDefends) object.picture = weapon;
    }
}

using Look = char_type::Animation;

} // namespace

CastleFights::CastleFights(const GameTools& game, War& war, Minimap& minimap)
    : m_game{game}, m_war{war}, m_minimap{minimap}, m_packets{game.net.game(), *this}, m_places{game.places,
                                                                                                *this} {
    m_packets.Attach({
        {75, {110, 111, 112}, &CastleFights::RecvMark},
        {75, 114,
         // The character's mark already shows this.
         [](CastleFights& fights, PacketReader in) { fights.m_war.Log(in); }},
        {75, 131, &CastleFights::RecvDev1},
        {75, 133, &CastleFights::RecvDev3},
        {75, 140, &CastleFights::RecvObject},
        {75, 171, &CastleFights::RecvAttack1},
        {75, 172, &CastleFights::RecvAttack3},
        {75, 174, &CastleFights::RecvAttackS},
        {75, 175, &CastleFights::RecvAttackF},
    });
    m_places.Attach({
        {MovePlace::Siege, &CastleFights::Update},
        {ReachedPlace::Monster, &CastleFights::TalkToTotem},
        {ZonePlace::MinimapMarks,
         [](CastleFights& fights) { fights.m_shut = {}; }}, // on a new map all gates are open
        {ResetPlace::Zone, [](CastleFights& fights) { fights.m_shut = {}; }},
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
    if (m_war.AreEnemies(m_war.guild(), frame.target->identity.guild, frame.zone.number()))
        frame.hostile = true;
}

void CastleFights::SendCharBangpaSub186(std::uint32_t weapon) {
    m_war.weapon = weapon;
    m_game.net.game().Send(PacketWriter{75, 186}.u32(weapon));
}

// In a castle's field the server identifies gates by their places.
bool CastleFights::Strike(const AttackWish& wish) {
    constexpr int blow = 0, skill = 3;
    const char_type* object =
        m_game.world.characters.find_char_index(wish.target | LocalObjectBit | MonsterBit);
    if (wish.use != AttackUse::Monster || !object) return false;
    const int how = wish.skill ? skill : blow;
    if (!wish.skill && object->identity.pos == Weapon) {
        SendCharBangpaSub186(object->identity.proto);
    } else if (const auto castle = m_war.field()) {
        if (wish.target >= 1 && wish.target <= std::size(Gates))
            m_game.net.game().Send(
                PacketWriter{75, 189}
                    .u32(FirstGate + static_cast<std::uint32_t>(*castle) * std::size(Gates) + wish.target - 1)
                    .u8(how));
    } else {
        m_game.net.game().Send(PacketWriter{75, 170}.u8(wish.target).u8(how));
        m_game.world.log.Print("SEND::P_CHAR_BANGPA_CASTLE_ATTACK TargetID : %d TargetType : %d ",
                               wish.target, how);
    }
    return true;
}

// Only attackers of the castle can strike totems. For all others they are people to talk to.
void CastleFights::Update() {
    constexpr int untouchable = 6;
    BlockGates();
    if (!m_war.runs || !m_war.here()) return;
    const bool defends = m_war.HeroHere().side == Standing::Defends;
    for (char_type& other : m_game.world.characters.others())
        if (auto& state = other.target.special_state; other.identity.pos == Totem) {
            if (defends)
                state = untouchable;
            else if (state == untouchable)
                state = 0;
        }
}

void CastleFights::TalkToTotem(char_type& totem) {
    if (totem.identity.pos == Totem) m_game.places.reached.Run(ReachedPlace::Npc, totem);
}

// Blocks the gates that are shut according to the map, even when they are out of sight.
void CastleFights::BlockGates() {
    Zone* zone = m_game.world.zones.current();
    if (!zone || !m_war.field()) return;
    for (std::uint32_t number = 0; number < std::size(Gates); ++number) {
        const auto& [at, way] = Gates[number];
        const auto owner = GateOwner | number;
        const bool isShut = m_minimap.StateAt(zone->number(), at) == Shut;
        if (std::exchange(m_shut[number], isShut) == isShut) continue;
        zone->restore_object_masks(owner);
        if (isShut)
            for (const Cell cell : way) zone->set_object_mask(owner, cell, 1);
    }
}

void CastleFights::ShutGates(int castle) {
    for (const auto& gate : Gates) m_minimap.SetState(Castles::FieldOf(castle), gate.at, Shut);
}

bool CastleFights::StandsGate(int castle, int gate) const {
    return m_minimap.StateAt(Castles::FieldOf(castle), Gates[static_cast<std::size_t>(gate)].at) == Shut;
}

// In wars between two guilds the server marks the enemies.
void CastleFights::RecvMark(PacketReader in) {
    constexpr int ofGuilds = 110, end = 111;
    constexpr std::uint32_t duels = 0xC0000000;
    m_war.Log(in);
    const auto id = in.u32();
    auto& characters = m_game.world.characters;
    char_type* who = id == NoCharacter ? &characters.hero() : characters.find_char_index(id);
    if (!who) return;
    auto& mark = who->identity.attack_mode;
    mark = in.sub() == end ? mark & duels : in.sub() == ofGuilds ? 1 : 2;
}

void CastleFights::RecvObject(PacketReader in) {
    constexpr int gone = 4, most = 8;
    World& world = m_game.world;
    const std::uint32_t number = in.u8();
    SiegeObject object{.id = number | NpcBit, .picture = in.u8()};
    const int place = in.u16(), state = in.u8();
    object.state = static_cast<SiegeObject::State>(state);
    object.changes = in.u8() != 0;
    object.guild = in.u16();
    object.name = in.name();
    const int covers = std::min<int>(in.u8(), most);
    for (PacketReader cell : in.entries(covers, 4)) {
        const int x = cell.u16();
        object.cells.push_back({x, cell.u16()});
    }
    m_war.openLog().Print(
        "RECV::P_CHAR_BANGPA_OBJECT Object >>ID %d, Type %d, name = %s, pos = %d, state = %d, "
        "stateflag = %d maskcount %d",
        number, object.picture, GameText{object.name}, place, state, object.changes, covers);

    Recognise(object, number, m_war.HeroHere().side == Standing::Defends);
    constexpr std::uint32_t withoutSide = 0x1FFFFFFF;
    char_type* before = world.characters.find_char_index_mask29(object.id & withoutSide);
    if (before && !IsPlayer(before->id())) world.characters.reset_char(*before);
    if (state >= gone && state != static_cast<int>(SiegeObject::State::Breached)) return;

    const auto castle = m_war.field();
    const auto point = castle && !object.cells.empty() ? PointAt(*castle, object.cells[0]) : std::nullopt;
    if (point)
        if (const auto* known = world.data.npcs.FindNpcInfo(*point)) object.name = known->name;
    if (char_type* built = create_siege_object(world, object)) built->identity.proto = point.value_or(number);
}

void CastleFights::ShowHit(const char_type& object, int damage) {
    constexpr int first = 1;
    constexpr Milliseconds delay = 250;
    if (damage != 0)
        m_game.world.effects.particles.add_damage_text(m_game.world, first, damage, object, delay);
}

// The hero works on an object or attacks it.
void CastleFights::RecvDev1(PacketReader in) {
    World& world = m_game.world;
    auto& look = world.hero().animation;
    if (look.phase == Phase::Dead) return;
    const bool strikes = in.u8() != 0;
    const int damage = in.skip(1).u8();
    look.Begin(strikes ? Action::Attacking : Action::Working, strikes ? Look::Attack : Look::Stand,
               world.now());
    look.phase = strikes ? Phase::Gesture : Phase::AtWork;
    char_type* object = world.characters.find_char_index(LocalObjectBit | in.u8());
    if (!object) return;
    ShowHit(*object, damage);
    if (object->animation.action != Action::Flinching) world.animator.set_char_hit_action(*object);
}

// Another player works on an object or attacks it.
void CastleFights::RecvDev3(PacketReader in) {
    const bool strikes = in.u8() != 0;
    const int argument = in.u8();
    auto& characters = m_game.world.characters;
    char_type* object = characters.find_char_index(LocalObjectBit | in.skip(1).u8());
    if (char_type* who = characters.find_char_index(in.u32()))
        QueueStep(*who,
                  {.kind = strikes ? MoveStep::Kind::Gesture : MoveStep::Kind::Work, .argument = argument});
    if (object && object->animation.action != Action::Flinching)
        QueueStep(*object, {.kind = MoveStep::Kind::Hit});
}

void CastleFights::RecvAttack1(PacketReader in) {
    World& world = m_game.world;
    char_type& hero = world.hero();
    if (hero.animation.phase == Phase::Dead) return;
    const int damage = in.skip(1).u8();
    const char_type* object = world.characters.find_char_index(LocalObjectBit | MonsterBit | in.u8());
    if (hero.animation.frame >= world.animator.find_ani_index(hero)) world.animator.ChooseBlow(hero);
    hero.animation.Begin(Action::Attacking, AttackTimer(hero), world.now());
    hero.animation.phase = Phase::Fighting;
    if (object) ShowHit(*object, damage);
}

void CastleFights::RecvAttack3(PacketReader in) {
    const int argument = in.u8();
    if (char_type* who = m_game.world.characters.find_char_index(in.skip(2).u32()))
        QueueStep(*who, {.kind = MoveStep::Kind::Attack, .argument = argument});
}

// Something has been thrown to this place.
void CastleFights::RecvAttackS(PacketReader in) {
    const int x = in.u16(), y = in.u16();
    const auto item = in.u32();
    const auto show = [&](Cell at, int effect) {
        create_big_object(m_game.world, {.owner = m_game.world.hero().id(), .at = at, .effect = effect});
    };
    const bool burns = item == 42'101 || (item >= 42'186 && item <= 42'188);
    const bool bursts = item == 42'103 || (item >= 42'183 && item <= 42'185);
    if (burns)
        for (int direction = 0; direction < 8; ++direction) {
            const Cell way = StepTowards(direction);
            show({x + 3 * way.x, y + 2 * way.y}, EffectNumber::RingOfFire);
        }
    if (bursts) show({x, y}, EffectNumber::Shell);
}

// A weapon turns and shoots, and the gate in front of it shakes.
void CastleFights::RecvAttackF(PacketReader in) {
    constexpr std::uint32_t firstPoint = 35'809;
    constexpr int down = 3;
    auto& characters = m_game.world.characters;
    const std::uint32_t number = in.u8();
    const int direction = in.u8();
    m_game.world.log.Print("[BangpaCastleAttackF] ID:%d,DIR:%d", number, direction);
    const auto shoot = [&](char_type* who, int dir) {
        if (!who) return;
        who->animation.dir = dir;
        who->animation.Begin(Action::Attacking, Look::Attack, m_game.world.now());
    };
    shoot(characters.find_char_index_mask29(number | LocalObjectBit), direction % 8);
    shoot(characters.find_char_index_mask28(number + firstPoint), down);
}
