/*
 * Runs the fights against bosses: it loads the bosses of a zone, plays what the server tells them
 * to do and redirects the hero's attacks from a part to the whole boss. Enter fills m_bosses, Meet
 * ties an entry to the character that has appeared, and attack packets then start phases through
 * Begin. Begin and the blows only schedule a sound in the boss; Update plays it when it is due.
 * Characters and effects are kept by number and looked up again at each use, since they may be
 * gone by then.
 */
#include "Bosses/Bosses.h"

#include "Graphic/Quads.h"
#include "Interface/Dialogs/CHPBar.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Play/PlayController.h"
#include "World/Effects/Blows.h"
#include "World/Wounds.h"

#include <algorithm>

namespace {

constexpr TextId PointsWord{428, 0};

// In these phases the boss calls its helpers.
bool CallsBrood(int phase) { return phase == 2 || phase == 6 || phase == 71 || phase == 73; }

} // namespace

Bosses::Bosses(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {227, 1, &Bosses::RecvAttack},
        {226, 9, &Bosses::RecvGauge},
        {226, 10, &Bosses::RecvScore},
        {226, 11, &Bosses::RecvProgress},
    });
    // Both blow packets end in the same handler. The first has six more bytes in front, which are
    // skipped so that RecvBlow starts at the kind of the struck character.
    m_packets.ReadAlong({
        {26, 0, [](Bosses& bosses, PacketReader in) { bosses.RecvBlow(in.skip(6)); }},
        {27, 0, &Bosses::RecvBlow},
        {227, 3, [](Bosses& bosses, PacketReader in) { bosses.m_health = in.skip(8).u8(); }},
    });
    m_places.Attach({
        {ZonePlace::Weather, [](Bosses& bosses) { bosses.Enter(bosses.m_game.world.zones.number()); }},
        {MovePlace::Bosses, &Bosses::Update},
        {ScenePlace::BossGauge, &Bosses::DrawGauge},
        {ResetPlace::Zone, [](Bosses& bosses) { bosses.Enter(-1); }},
    });
    // The hooks keep a pointer to this object, so it must stay where it is. Bosses can be neither
    // copied nor moved.
    m_hooks = {
        game.world.OnBoss.Add([this](const char_type& boss) { Meet(boss); }),
        game.world.ask.boss.Add([this] {
            // Other code learns three things from this: no fight, a fight in a castle, which
            // reports phase 0, or a fight with its current phase.
            return m_bosses.empty() ? std::nullopt : std::optional{BossFight{isBossZone() ? m_phase : 0}};
        }),
        game.controller.attack.places.Add(AttackPlace::Boss,
                                          [this](AttackWish& wish) { return AttackBoss(wish); }),
        game.controller.attack.partOf.Add([this](const char_type& target) { return TakePart(target); }),
    };
}

// Also serves as the reset: zone -1 is in no row of the table, so everything is cleared and
// nothing is loaded.
void Bosses::Enter(int zone) {
    m_bosses.clear();
    m_brood.clear();
    m_scattered.clear();
    m_phase = 0;
    m_health = 100;
    const ImageSource& files = m_game.world.files;
    for (const int kind : BossKindsOf(zone)) {
        const auto [normal, attacks] = FilesOfBoss(kind);
        Boss boss{.kind = kind, .looks = {}, .phases = ReadBossPhases(files.folder, kind)};
        // Each kind takes two object numbers, an even one for the normal pictures and the next for
        // the attacks. Kind 3 gets 50006 and 50007.
        if (files.folder.Exists(normal)) boss.looks = load_object(files, normal, 50'000 + 2 * kind);
        if (boss.looks && files.folder.Exists(attacks))
            boss.looks->attack = load_object(files, attacks, 50'001 + 2 * kind);
        // A boss without pictures is kept too, because its phases and sounds still work. The order
        // matters: the first boss decides whether this is a castle.
        m_bosses.push_back(std::move(boss));
    }
}

// A boss that the zone has loaded has its own pictures, most of which are shown slowly.
void Bosses::Meet(const char_type& met) {
    if (met.role.boss_kind != 1 || m_bosses.empty()) return;
    const auto kind = static_cast<int>(m_game.world.data.hugeMobs.SetOf(met.identity.proto));
    auto boss = std::ranges::find(m_bosses, kind, &Boss::kind);
    // A kind that the zone hasn't loaded is treated as the zone's first boss. The list isn't empty
    // here, as checked above.
    if (boss == m_bosses.end()) boss = m_bosses.begin();
    // The number is set before the pictures are checked, so that phases, sounds and the gauge find
    // a boss that has no pictures of its own.
    boss->id = met.id();
    boss->fallen = false;
    boss->phase = {};
    char_type* body = m_game.world.characters.find_char_index(met.id());
    if (!body || !boss->looks) return;
    auto& look = body->animation;
    look.sprite = boss->looks;
    look.intervals[char_type::Animation::Attack] = boss->kind >= 20 && boss->kind < 30 ? 110 : 300;
    look.intervals[char_type::Animation::Death] = 400;
}

// Packets about what the boss does.

void Bosses::RecvAttack(PacketReader in) {
    if (m_bosses.empty()) return;
    const int number = in.u16(), count = in.u8();
    // The helpers must be there before the phases begin, since Begin puts effects on them.
    if (CallsBrood(number)) CallBrood(in, count);
    m_game.world.log.Print("RECV::P_NPC_BOSS_ATTACK skill %d, dummy %d", number, count);
    for (Boss& boss : m_bosses) {
        char_type* body = m_game.world.characters.find_char_index(boss.id);
        if (!body || body->animation.phase == Phase::Dead) continue;
        // Number 0 ends the attack: the boss stands again and no phase begins.
        if (number == 0) body->animation.BeginToStand(m_game.world.now());
        for (const BossPhase& phase : boss.phases)
            if (number != 0 && phase.number == number) Begin(boss, *body, phase);
    }
}

void Bosses::Begin(Boss& boss, char_type& body, const BossPhase& phase) {
    constexpr int onBoss[] = {20, 21, 22}, everywhere[] = {51, 52, 58, 61, 64, 67, 68, 69, 70};
    constexpr int quake = 1, quakeEffect = 75;
    constexpr Rect quaking{54, 0, 110, 17};
    World& world = m_game.world;
    // The zone has one current phase for all its bosses, so the phase that began last counts.
    m_phase = phase.number;
    world.animator.set_char_sub_attack(body, phase.blow, true);
    if (phase.number == quake)
        for (char_type& who : world.characters.all())
            if (IsPlayer(who.id()) && quaking.contains({who.motion.at.x, who.motion.at.y}))
                world.effects.spawn_effect({.effect = quakeEffect, .on = who, .by = &body});
    // CallBrood has just replaced the list for this phase. Helpers that are gone by now are
    // skipped.
    if (CallsBrood(phase.number))
        for (const std::uint32_t id : m_brood)
            if (char_type* child = world.characters.find_char_index(id))
                world.effects.spawn_effect({.effect = phase.effect, .on = *child, .by = &body});
    if (std::ranges::count(onBoss, phase.number) > 0)
        world.effects.spawn_effect({.effect = phase.effect, .on = body});
    if (std::ranges::count(everywhere, phase.number) > 0) Scatter(body, phase);
    // Cry reads the phase from the boss, so it has to be stored first. RecvBlow uses it again
    // later.
    boss.phase = phase;
    Cry(boss);
}

void Bosses::Cry(Boss& boss) const {
    const int sound = SoundOf(boss.kind, boss.phase);
    // A silent phase returns here and leaves a sound that is still waiting untouched. Any other
    // phase replaces it.
    if (sound == 0) return;
    boss.sound = sound;
    // A delay outside 0 to 60000 is clamped, so -5 means at once and a wrong large value waits a
    // minute at most.
    boss.due = m_game.world.now() + static_cast<Milliseconds>(std::clamp(boss.phase.delay, 0, 60'000));
}

// Bosses don't flinch when they are hit, but they cry again.
void Bosses::RecvBlow(PacketReader struck) {
    // The kind is read in a statement of its own, because the order in which arguments are
    // evaluated isn't fixed and the number follows the kind in the packet.
    const int kind = struck.u8();
    const char_type* body = find_attack_party(m_game.world.characters, kind, struck.u32());
    if (!body) return;
    for (Boss& boss : m_bosses) {
        const bool strikes = boss.phase.number != 0 || body->animation.action == Action::Attacking;
        // A blow gives no new cry while a sound is waiting. Otherwise quick blows would push the
        // due time back again and again, and the sound might not be heard.
        if (boss.id == body->id() && strikes && !boss.fallen && boss.sound == 0) Cry(boss);
    }
}

void Bosses::CallBrood(PacketReader& cells, int count) {
    auto& characters = m_game.world.characters;
    // The helpers exist only on this side, so they are removed here. The exchange empties the list
    // before the new ones are added.
    for (const std::uint32_t id : std::exchange(m_brood, {}))
        if (char_type* child = characters.find_char_index(id)) characters.reset_char(*child);
    // Each entry is two bytes, x and then y. A helper that can't be created is left out of the
    // list.
    for (PacketReader cell : cells.entries(count, 2)) {
        const Cell at{cell.u8(), cell.u8()};
        if (const char_type* child = characters.alloc_local_char(at)) m_brood.push_back(child->id());
    }
}

// Shows the effects one after the other around the boss, or once in front of it.
void Bosses::Scatter(const char_type& body, const BossPhase& phase) {
    constexpr int patient[] = {51, 52}; // they wait until their last effects are over
    World& world = m_game.world;
    auto& last = m_scattered[phase.number];
    const auto isThere = [&](std::uint32_t id) { return world.characters.find_char_index(id) != nullptr; };
    // Only the new effects are skipped here; Begin still stores the phase and schedules its sound.
    if (std::ranges::count(patient, phase.number) > 0 && std::ranges::any_of(last, isThere)) return;
    // This forgets the earlier effects but doesn't remove them. They run out by themselves or with
    // their own rules.
    last.clear();
    constexpr int turned[] = {6012, 6020, 6028}; // each is followed by an effect for every direction
    const int ahead = body.animation.dir;
    const auto put = [&](Cell way, int effect, Milliseconds delay) {
        const BigObject object{
            .owner = body.id(), .at = body.motion.at + way, .effect = effect, .delay = delay};
        if (const char_type* made = create_big_object(world, object)) last.push_back(made->id());
    };
    // Effect 6012 with direction 3 becomes 6015, one step ahead of the boss and without a delay.
    if (std::ranges::count(turned, phase.effect) > 0) return put(StepTowards(ahead), phase.effect + ahead, 0);
    // Ten effects go through the eight directions, so the first two directions get a second one.
    for (int i = 0; i < 10; ++i) {
        const Cell way = StepTowards(i % 8);
        const int x = world.random.Below(8) + 1, y = world.random.Below(6) + 1;
        // The direction gives the signs and the random numbers the distance: a step of {1, -1}
        // with x 3 and y 2 lands at {3, -2} from the boss.
        put({way.x * x, way.y * y}, phase.effect, static_cast<Milliseconds>(10 * world.random.Below(15)));
    }
}

void Bosses::CryLast(Boss& boss) const {
    constexpr int borrows = 2; // this kind dies with an NPC's voice
    constexpr std::uint32_t lender = 460;
    World& world = m_game.world;
    const auto& voices = world.data.npcs.sounds;
    // If the lender has no sounds, kind 2 falls through to its own voice, whose dying sound is -1,
    // and nothing is scheduled.
    if (const auto lent = voices.find(lender); boss.kind == borrows && lent != voices.end()) {
        // Drops a cry that is still waiting, so that it isn't heard after the death.
        boss.sound = 0;
        world.sound.LoadNpcSounds(world.data.npcs, lender);
        world.sound.PlayNpcSound(lent->second.death);
    } else if (const BossVoice* voice = FindBossVoice(boss.kind); voice && voice->dying >= 0) {
        boss.sound = voice->dying;
        // Due at once: Update goes on to play it in the same pass.
        boss.due = world.now();
    }
}

void Bosses::Update() {
    World& world = m_game.world;
    for (Boss& boss : m_bosses) {
        const char_type* body = world.characters.find_char_index(boss.id);
        // The exchange runs only while the boss is dying and returns false just the first time, so
        // the last cry comes once. From then on the boss no longer cries at blows or counts for
        // the gauge.
        if (body && body->animation.action == Action::Dying && !std::exchange(boss.fallen, true))
            CryLast(boss);
        if (boss.sound == 0 || world.now() < boss.due) continue;
        // Taking the sound out marks it as played, which also allows the next blow to schedule a
        // cry.
        world.sound.PlaySound(std::exchange(boss.sound, 0));
    }
}

// The less health is left, the redder the gauge. At the end it blinks. The large gauge (CHPBar) shows the same and
// lies in the same place, so there is only one of them at a time.
void Bosses::DrawGauge(const RenderTarget& view) const {
    constexpr int frame = 55, firstBar = 57; // pictures; the next three bars are for less health
    constexpr int critical = 10;
    const bool isThere = std::ranges::any_of(m_bosses, [this](const Boss& boss) {
        return !boss.fallen && m_game.world.characters.find_char_index(boss.id);
    });
    if (!isBossZone() || !isThere || m_game.ui.windows.IsShown(CHPBar::Id)) return;
    draw_texture_quad(view, {356, 27, 106, 13}, m_game.textures.Getdata(frame));
    // With 65 per cent the bar is picture 58, with 15 per cent it is 60.
    const int bar = firstBar + (m_health >= 80 ? 0 : m_health >= 50 ? 1 : m_health >= 20 ? 2 : 3);
    // Below 10 per cent the bar changes every quarter of a second: at 1000 ms the quotient 4 hides
    // it, at 1250 ms the 5 shows it. Frame and number stay.
    if (m_health >= critical || m_game.world.now() / 250 % 2 == 1)
        draw_texture_quad(view, {359, 30, static_cast<float>(std::min(m_health, 100)), 7},
                          m_game.textures.Getdata(bar));
    TextPainter{m_game.fonts, view}.DrawMultiline({390, 28}, Sprintf(" %d%%", m_health));
}

// The server only knows the whole boss, not its parts.
bool Bosses::AttackBoss(AttackWish& wish) {
    if (m_bosses.empty() || wish.use == AttackUse::Player) return false;
    World& world = m_game.world;
    const auto boss = WholeBossOf(wish.target, world.zones.number(), world.data.bossTargets);
    const char_type* struck = world.characters.FindNpc(wish.target);
    if (!boss || !struck) return false;
    // Remembers the part that was really aimed at, as the target is about to become the whole
    // boss. TakePart hands it out later.
    m_aimedAt = struck->id();
    // A plain attack only gets a new target and goes on its usual way, hence false. In zone 224 an
    // attack on 12580 becomes one on 12254.
    if (!wish.skill) {
        wish.target = *boss;
        return false;
    }
    // A skill is sent here with both numbers and the cell of the part, and true tells the caller
    // not to send it again. The mask drops the top four bits of the part's number.
    m_game.net.game().Send(PacketWriter{227, 4}
                               .u8(static_cast<std::uint64_t>(*wish.skill))
                               .u32(*boss)
                               .u32(wish.target & 0x0FFFFFFF)
                               .u16(static_cast<std::uint64_t>(struck->motion.at.x))
                               .u16(static_cast<std::uint64_t>(struck->motion.at.y)));
    return true;
}

char_type* Bosses::TakePart(const char_type& target) {
    // A target that isn't a boss leaves the remembered part alone.
    if (std::ranges::count(m_bosses, target.id(), &Boss::id) == 0) return nullptr;
    return m_game.world.characters.find_char_index(std::exchange(m_aimedAt, NoCharacter));
}

// Messages to the player about the fight.

const std::string& Bosses::NameOf(const Boss& boss) const {
    // The name is returned by reference, so the fallback has to outlive the call.
    static const std::string nobody;
    const auto& data = m_game.world.data;
    const auto* named = data.hugeMobs.FindHugeMobOfSet(static_cast<std::uint32_t>(boss.kind), data.npcs);
    return named ? named->name : nobody;
}

void Bosses::RecvGauge(PacketReader in) {
    const int health = in.u8(), kind = in.u8();
    if (kind < 1 || kind > 2) return;
    // A value above 100 is no health but the order to close the gauge.
    if (health > 100) return CHPBar::Close(m_game.ui);
    CHPBar::ShowRatio(m_game.ui, static_cast<float>(health) / 100);
    if (const auto bar = m_game.ui.windows.Find<CHPBar>(CHPBar::Id);
        bar && m_game.world.ask.contest() == Contest::BattleOfTheWarrior)
        bar->ResetPosition();
    // The first boss that has appeared gives the title. Before that it is the first of the zone,
    // and in a zone without bosses the title isn't touched.
    const auto here = std::ranges::find_if(m_bosses, [](const Boss& boss) { return boss.id != NoCharacter; });
    if (!m_bosses.empty())
        CHPBar::SetTitle(m_game.ui, NameOf(here == m_bosses.end() ? m_bosses.front() : *here));
}

void Bosses::RecvScore(PacketReader in) {
    const auto kind = in.u32(), score = in.u32();
    if (kind != 1) return;
    // The list is closed each time so that it holds one line. A score of 0 thus just removes it.
    CTextListBox::Close(m_game.ui);
    if (score != 0)
        CTextListBox::Open(m_game.ui)->AddLine(
            Sprintf("%s : %10d", m_game.ui.texts.GetGameText(PointsWord), score));
}

void Bosses::RecvProgress(PacketReader in) {
    constexpr TextId messages[] = {{419, 2}, {429, 0}, {429, 1}};
    const int kind = in.u8();
    const bool on = in.u8() != 0;
    // The kind is an index into the messages after subtracting 1, so other values must stop here.
    if (kind >= 1 && kind <= 3)
        m_game.world.notices.ShowTimedNotice(m_game.ui.texts.GetGameText(messages[kind - 1]), on);
}
