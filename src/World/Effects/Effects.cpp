/*
 * Runs the life of effects. Each running effect fills a slot of m_effects, where effect 0 means
 * free, and a character's eff_pos names its slots by index plus 9, while 1 to 8 stand for small
 * effects whose steps are shared by all characters. spawn_effect fills a slot and Hold enters it
 * in the owner's list; Move then takes each effect on through Step or Fly until End frees it.
 * Freed slots can still be named in a list, so places are read through Of, which checks the owner.
 * Effects of kind OnScreen are in no list.
 */
#include "World/Effects/Effects.h"

#include "Sound/SoundNumbers.h"
#include "Support/At.h"
#include "World/Effects/Blows.h"
#include "World/Effects/EffectNumbers.h"

#include <cmath>
#include <numbers>

using namespace EffectNumber;

namespace {

// In a character's list of effects, smaller numbers are small effects.
constexpr std::uint32_t FirstPlace = 9;

// The state that keeps this effect playing; -1: none.
int GateOf(int effect) {
    // Effect 146 gives state 2. As 0 is a state too, "none" has to be -1.
    const auto* shown = std::ranges::find(EffectsOfStates, effect, &OfState::effect);
    return shown != EffectsOfStates.end() ? shown->state : -1;
}

// All others below and over a character repeat until they are ended.
bool PlaysOnce(int standing) { return standing == 316 || standing == Shield; }

// Whether the hero keeps the effect in another zone.
bool Travels(int effect) {
    // Keep these in rising order, as the binary search depends on it.
    constexpr int numbers[] = {99,  256, 310, 311, 312, 326, 338, 354,  363,  364, 421,
                               422, 423, 427, 428, 429, 430, 431, 6003, 6038, 7002};
    return std::ranges::binary_search(numbers, effect);
}

// The effect whose pictures are shown. A burst has two looks, of which a raging boss only has the first.
int PictureOf(int effect, bool rages, Random& random) {
    // Changes just the picture, to 50 or 51; the effect itself keeps its number, by which it is
    // found and removed.
    if (effect == Burst && !rages) effect += random.Below(2);
    const auto* lent = std::ranges::find(BorrowedPictures, effect, &Borrowed::effect);
    return lent != BorrowedPictures.end() ? lent->picture : effect;
}

// Lets the effect fly from a place in the zone. When it arrives the next effect follows.
void Launch(ActiveEffect& effect, const EffectCall& call, PointF from) {
    constexpr int unseen = 5; // steps
    // Until now `at` was an offset from the caster; from here on it is a position in the zone.
    effect.at = effect.at + from;
    // Fly counts up from -5 in steps of 20 ms, and FrameOf shows nothing below 0, so the start is
    // hidden for about 100 ms.
    effect.frame = -unseen;
    // Depends on the numbering: what follows a flying effect must have the next number, so Shot,
    // 190, is followed by 191.
    effect.next = call.effect + 1;
    // Several of these fly behind each other; the later ones are fainter.
    if (call.effect == Swarm) effect.alpha = std::max(255 - static_cast<int>(call.delay * 2 / 5), 0);
}

// Puts a firework over a place in the zone. Without a size it has one by chance, and so it has a colour.
void PutInTheSky(ActiveEffect& effect, const EffectCall& call, PointF place, Random& random) {
    // White is listed twice and so comes up in two of five cases.
    constexpr Colour tints[] = {White, White, Argb(0xFFFF9060), Argb(0xFF80C0FF), Argb(0xFFB0FF80)};
    constexpr int smallest = 128, range = 96, largest = 480; // the height of the view
    const bool chosen = call.size > 0;
    const int size = chosen ? std::min(call.size, largest) : random.Below(range);
    // By chance the size is 128 to 223; a chosen one is used as sent, up to 480.
    effect.width = effect.height = static_cast<float>(chosen ? size : smallest + size);
    // A chosen size of 200 puts the middle 230 above the foot, so the lower edge is 130 above it.
    effect.at = place - PointF{0, 130 + static_cast<float>(size) / 2};
    effect.alpha = 255;
    effect.tint = chosen ? call.colour : tints[random.Below(std::size(tints))];
}

} // namespace

bool IsAloft(const char_type& character) {
    const int action = character.animation.action;
    return action == Action::Rushing || action == Action::Dashing;
}

// With the camera this is a position in the zone, which stays valid when the view scrolls. With an
// empty point it is the position on the screen.
PointF FootOf(const char_type& character, Point camera) { return Exact(character.screen() + camera); }

void Effects::create_effect(const ImageSource& source) {
    // Comes first, because running effects keep picture numbers and frame counts that were taken
    // from the files loaded before.
    Clear();
    files.create_effect(source);
}

// Does nothing when the effect has no row or no slot is free. Callers aren't told.
void Effects::spawn_effect(const EffectCall& call) {
    const auto* row = FindEffectRow(call.effect);
    const auto free = std::ranges::find(m_effects, 0, &ActiveEffect::effect);
    if (!row || free == m_effects.end()) return;
    char_type& by = call.by ? *call.by : call.on;
    // This one effect belongs to the caster; the sparks that it starts below belong to the
    // character who is hit.
    char_type& owner = call.effect == FromTheHit ? by : call.on;
    // Built before anything is changed, so an effect without pictures leaves the slots and the
    // owner's list as they were.
    const ActiveEffect effect = Started(call, *row, owner, by);
    if (effect.frames == 0) {
        m_world.log.WriteOnce(call.effect, "effect %d has no pictures", effect.picture);
        return;
    }

    // The slot is filled after this block, not before: RemoveCharEffect clears every slot with
    // this effect and owner and would take the new one, too. It makes a standing effect start
    // afresh instead of running twice.
    if (row->kind != EffectKind::OnScreen) {
        if (row->kind == EffectKind::Under || row->kind == EffectKind::Over)
            RemoveCharEffect(call.effect, owner);
        const auto held = FirstPlace + static_cast<std::uint32_t>(free - m_effects.begin());
        std::ranges::replace(owner.effects.eff_pos, held, 0u); // forget an old effect that had the same slot
        Hold(owner, held);
    }
    *free = effect;
    PlayItsSound(call, *row, by);

    if (call.effect == FromTheHit)
        for (const int interval : {80, 130, 170}) {
            // A copy, so that level, delay and hits are the same for the sparks. The call ends
            // there, as Sparks doesn't start any more of them.
            auto spark = call;
            spark.effect = Sparks;
            spark.interval = interval;
            spawn_effect(spark);
        }
}

// Only works out the values and stores nothing; spawn_effect decides whether they are used.
ActiveEffect Effects::Started(const EffectCall& call, const EffectRow& row, const char_type& owner,
                              const char_type& by) const {
    constexpr int rage = 3;
    const auto boss = m_world.ask.boss();
    const bool rages = call.effect == Burst && boss && boss->phase == rage;
    const int picture = PictureOf(call.effect, rages, m_world.random);
    const auto* look = files.Find(picture);
    const int pictures = look ? static_cast<int>(look->frames.size()) : 0;
    // The height is that of the character who is hit, even if the caster owns the effect. A
    // measure of 10, 2 and 0.5 at level 3 and height 80 gives 10 + 6 + 40 = 56.
    const auto measure = [&](const Measure& of) {
        return of.Of(call.level, call.on.box.bottom - call.on.box.top);
    };
    // With a delay, `stepped` lies in the future, and neither drawing nor stepping begins before
    // it. The interval of the call counts only if the row has none. Zero frames in the row mean
    // all pictures of the file.
    ActiveEffect effect{
        .effect = call.effect,
        .owner = owner.id(),
        .row = &row,
        .picture = picture,
        .level = call.level,
        .hits = call.hits,
        .at = {measure(row.at.x) + (call.effect == Wave ? call.aside : 0), measure(row.at.y)},
        .width = measure(row.size.width),
        .height = measure(row.size.height),
        .frame = row.flags & EffectRow::Waits ? -1 : 0,
        .frames = row.frames != 0 ? row.frames : pictures,
        .interval = row.interval != 0 ? row.interval : call.interval,
        .stepped = m_world.now() + call.delay + (call.effect == Sign ? 1000 : 0),
        .alpha = std::clamp(static_cast<int>(measure(row.alpha)), 0, 255),
        .curve = !call.hits && row.flags & EffectRow::Missable ? Curve::Miss : row.curve,
        .next = call.effect == Shell ? Wave : 0,
        .gate = GateOf(call.effect),
        .repeats = call.repeats,
        .ends = m_world.now() + call.lasts,
    };
    // After measuring, so that it doubles whatever the level and height have given.
    if (rages) effect.width *= 2, effect.height *= 2;
    if (effect.gate >= 0 || call.effect == Stars) effect.curve = {}; // always fully visible while it repeats
    const Point camera = m_world.view.camera;
    // A flying effect starts at the caster's foot, while one in the sky hangs over the character
    // who is hit.
    if (row.kind == EffectKind::Flying) Launch(effect, call, FootOf(by, camera));
    if (row.kind == EffectKind::OnScreen) PutInTheSky(effect, call, FootOf(call.on, camera), m_world.random);
    return effect;
}

void Effects::PlayItsSound(const EffectCall& call, const EffectRow& row, char_type& by) {
    // The position is that of the character who is hit, even when the caster made the sound.
    const Point at = row.flags & EffectRow::Flat ? C_Sound::Flat : call.on.screen();
    if (row.flags & EffectRow::CastersVoice) m_world.sounds.play_char_sound(by);
    if (row.flags & EffectRow::OwnerShouts) m_world.sounds.play_char_shout(call.on);
    // The cries must be numbered in the order of the sexes.
    if (row.flags & EffectRow::OwnerCries)
        m_world.sound.PlaySound(SoundNumber::FirstCry + call.on.identity.sex);
    // Voices come before this check, as a row can have them without a sound of its own.
    if (row.sound == 0) return;
    if (row.flags & EffectRow::Restarts)
        m_world.sound.RestartSound(row.sound, at);
    else
        m_world.sound.PlaySound(row.sound, at);
}

// Gives the size of the list when no place is free. A number left behind by an ended effect counts
// as free, because Of returns null for it; a small effect counts as taken.
std::size_t Effects::FreePlace(const char_type& character) const {
    const auto& places = character.effects.eff_pos;
    std::size_t place = 0;
    while (place < places.size() &&
           (Of(character, place) || (places[place] != 0 && places[place] < FirstPlace)))
        ++place;
    return place;
}

// A character has at most eight effects: a ninth replaces the first.
void Effects::Hold(char_type& character, std::uint32_t held) {
    auto& places = character.effects.eff_pos;
    std::size_t place = FreePlace(character);
    if (place == places.size()) {
        place = 0;
        // The slot is emptied too, or the effect would run on without being in a list. It surely
        // belongs to this character, as FreePlace would have offered a stale number. A small
        // effect is simply overwritten.
        if (places[0] >= FirstPlace) m_effects[places[0] - FirstPlace] = {};
    }
    places[place] = held;
}

// The pointer leads into the slot itself, so a change through it, such as a later end, takes hold
// at once.
ActiveEffect* Effects::FindEffect(int effect, const char_type& character) {
    const auto found = std::ranges::find_if(m_effects, [&](const ActiveEffect& other) {
        return other.effect == effect && other.owner == character.id();
    });
    return found != m_effects.end() ? &*found : nullptr;
}

const ActiveEffect* Effects::Of(const char_type& character, std::size_t place) const {
    const auto number = character.effects.eff_pos[place];
    if (number < FirstPlace) return nullptr;
    const auto& effect = m_effects[number - FirstPlace];
    // The owner is compared because the slot may have been given to another character while its
    // old number stayed in this list.
    const bool held =
        effect.effect != 0 && effect.owner == character.id() && effect.row->kind != EffectKind::OnScreen;
    return held ? &effect : nullptr;
}

// Small effects count as well. Fly and End ask this before they give back an object made for an
// effect.
bool Effects::HasAny(const char_type& character) const {
    const auto& places = character.effects.eff_pos;
    for (std::size_t i = 0; i < places.size(); ++i)
        if ((places[i] != 0 && places[i] < FirstPlace) || Of(character, i)) return true;
    return false;
}

int Effects::playing() const {
    return static_cast<int>(
        std::ranges::count_if(m_effects, [](const ActiveEffect& effect) { return effect.effect != 0; }));
}

void Effects::spawn_emoticon(const char_type& on, int emoticon) {
    struct Look {
        float width, height, top;
        int frames;
    };
    constexpr Look looks[] = {{52, 36, -148, 10},
                              {46, 30, -145, 10},
                              {46, 30, -145, 8},
                              {140, 140, -100, 11},
                              {140, 140, -185, 12}};
    // Static, because the effect keeps a pointer to its row long after this method has returned.
    static constexpr EffectRow row{.first = 0,
                                   .last = 0,
                                   .kind = EffectKind::OnScreen,
                                   .glow = EffectGlow::None,
                                   .at = {},
                                   .size = {},
                                   .frames = 0,
                                   .interval = 250,
                                   .alpha = 255,
                                   .curve = Curve::Edge};
    const int count = static_cast<int>(files.group(EffectFiles::Emoticons).size());
    // Emoticons count from 1 and need both a picture in the files and a row in `looks`, so the
    // shorter of the two sets the limit.
    if (emoticon < 1 || emoticon > std::min(count, static_cast<int>(std::size(looks)))) return;
    const int number = EffectFiles::Emoticons * 1000 + emoticon - 1;
    // The same emoticon starts again, while a different one can be seen beside it.
    RemoveCharEffect(number, on);
    const auto free = std::ranges::find(m_effects, 0, &ActiveEffect::effect);
    if (free == m_effects.end()) return;
    // `top` is measured from the foot: -148 with a height of 36 puts the middle 130 above it. The
    // place is fixed in the zone and doesn't follow the character.
    const auto& look = looks[emoticon - 1];
    *free = {.effect = number,
             .owner = on.id(),
             .row = &row,
             .picture = number,
             .at = FootOf(on, m_world.view.camera) + PointF{0, look.top + look.height / 2},
             .width = look.width,
             .height = look.height,
             .frames = look.frames,
             .interval = row.interval,
             .stepped = m_world.now(),
             .curve = Curve::Edge};
}

// The hero always gets the effect. Other characters only get it when they have a free place.
void Effects::AddCharEffect(char_type& character, Gain what) {
    if (!m_world.characters.IsHero(character) && FreePlace(character) == character.effects.eff_pos.size())
        return;
    Hold(character, static_cast<std::uint32_t>(what));
    // All characters with this small effect share its step, so one who gets it during a run joins
    // in the middle. A `stepped` of 0 means that it isn't running.
    auto& shared = At(m_small, what);
    if (shared.stepped == 0) shared = {.step = 0, .stepped = m_world.now()};
}

void Effects::Move() {
    // Step can start new effects during this loop. They go into free slots, and one that lands
    // further on is visited in the same pass.
    for (ActiveEffect& effect : m_effects) {
        if (effect.effect == 0) continue;
        // An effect whose owner has left the zone is dropped here without a call to End.
        if (auto* owner = m_world.characters.find_char_index(effect.owner))
            Step(effect, *owner);
        else
            effect = {};
    }
    std::erase_if(m_overlays, [this](const Overlay& overlay) { return IsOver(overlay); });
    MoveSmall();
    particles.Move(m_world);
}

void Effects::Step(ActiveEffect& effect, char_type& owner) {
    const auto kind = effect.row->kind;
    if (kind == EffectKind::Flying) return Fly(effect, owner);
    const auto now = m_world.now();
    // One step at most for each call. As `stepped` is set to now, time lost in a slow frame isn't
    // made up.
    if (now < effect.stepped + static_cast<Milliseconds>(effect.interval)) return;
    effect.stepped = now;
    ++effect.frame;

    const bool attached = kind == EffectKind::Attached;
    const bool over = effect.frame >= effect.frames;
    // Lasts as long as the owner's state, which is looked at once in each interval.
    if (effect.gate >= 0) {
        if (At(owner.effects.status, effect.gate) <= 0) return End(effect, owner);
        if (over) effect.frame = 0;
    } else if (effect.effect == Stars) {
        // Fly and spawning don't touch `ends`; a further blow moves it on in RecvCharEffect2Sturn.
        if (now >= effect.ends) return End(effect, owner);
        // Goes back to 1, so picture 0 is seen just once, at the start.
        if (over) effect.frame = 1;
        effect.at.y = IsAloft(owner) ? -120 : -96;
    } else if (attached && !effect.hits && effect.frame > 2) {
        // Holds for any attached effect that doesn't hit, however many pictures its row has.
        End(effect, owner);
    } else if (attached && effect.effect == Shell && effect.frame == effect.frames - 10) {
        // Ten steps before its end: a shell of 30 frames sends out its wave at step 20 and then
        // plays on.
        spawn_effect({.effect = effect.next, .on = owner, .level = 15, .hits = effect.hits});
    } else if (over && effect.repeats) {
        effect.frame = 0;
    } else if (over) {
        // What remains are standing effects that hit; they start over until somebody removes them.
        if (attached || kind == EffectKind::OnScreen || !effect.hits || PlaysOnce(effect.effect))
            return End(effect, owner);
        effect.frame = 0;
        // Hidden again after one full round, until it is next switched on.
        if (IsToggled(effect.effect)) effect.toggled = false;
    } else if (effect.effect == Sparks && effect.frame == 4) {
        // The first four pictures keep the interval from the call, so the three sparks drift
        // apart, and the rest go by quickly.
        effect.interval = 30;
    }
}

void Effects::Fly(ActiveEffect& effect, char_type& target) {
    const auto now = m_world.now();
    if (now < effect.stepped) return; // it hasn't started yet
    constexpr float moment = 50;      // in milliseconds
    // A frame of 25 ms moves half as far as one of 50 ms, so 15 instead of 30. Longer frames count
    // as 50 ms, which keeps it from jumping past its target.
    const float pace = (effect.effect == Swarm ? 20.f : 30.f) *
                       std::min(static_cast<float>(m_world.clock.delta()) / moment, 1.f);
    // Measured anew in each frame, so it follows a target that walks.
    const PointF way = FootOf(target, m_world.view.camera) - effect.at;
    const float distance = std::hypot(way.x, way.y);
    effect.turned = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    if (distance < 2 * pace) {
        // Copied first, because emptying the slot loses the values, and the next effect may get
        // this very slot. After that `effect` must not be used any more.
        const ActiveEffect hit = effect;
        effect = {};
        spawn_effect({.effect = hit.next, .on = target, .level = hit.level, .hits = hit.hits});
        // If no effect followed, an object that was made just as a target has no more use.
        if (!HasAny(target)) Forget(target);
        return;
    }
    // The map is seen at an angle, so distances up and down the screen count twice.
    const float far = std::hypot(way.x, 2 * way.y);
    // Straight to the side a pace of 30 moves 30; straight up, with 100 to go, `far` is 200 and it
    // moves 15.
    effect.at = effect.at + PointF{way.x, way.y} * (pace / far);
    // Interval of the first steps, in which it leaves the caster's hand invisibly.
    constexpr Milliseconds unseen = 20;
    // Only the pictures wait for this; the movement above happens in each frame.
    if (now < effect.stepped + (effect.frame < 0 ? unseen : static_cast<Milliseconds>(effect.interval)))
        return;
    effect.stepped = now;
    if (++effect.frame >= effect.frames) effect.frame = 0;
}

void Effects::End(ActiveEffect& effect, char_type& owner) {
    // Has to be read before the slot is emptied, as the row goes with it.
    const bool attached = effect.row->kind == EffectKind::Attached;
    effect = {};
    // With an attached effect the object goes at once; with others it stays while it still has
    // something to show.
    if (attached || !HasAny(owner)) Forget(owner);
}

// Removes an object that was only created to show an effect.
void Effects::Forget(char_type& object) {
    // For real characters this does nothing, so callers can pass any owner.
    if (IsEffectObject(object.id())) m_world.characters.reset_char(object);
}

void Effects::MoveSmall() {
    constexpr int lastStep = 17;
    const auto now = m_world.now();
    // Starts at 1, since 0 in a character's list means an empty place.
    for (std::size_t small = 1; small < m_small.size(); ++small) {
        auto& shared = m_small[small];
        const auto* look = files.FindEffectGroup(static_cast<int>(small) - 1);
        const auto interval = static_cast<Milliseconds>(look ? look->interval : 50);
        if (shared.stepped == 0 || now < shared.stepped + interval) continue;
        shared.stepped = now;
        const auto number = static_cast<std::uint32_t>(small);
        // True for one tick in each run, so the sound is heard once however many characters share
        // the effect.
        if (shared.step == 1) {
            m_world.sound.PlaySound(SoundNumber::Risen);
            const bool shouts = static_cast<Gain>(small) == Gain::Level;
            for (const char_type& character : m_world.characters.all())
                if (shouts && std::ranges::count(character.effects.eff_pos, number) > 0)
                    m_world.sounds.play_char_shout(character);
        }
        // Steps 0 to 17 are shown; at 18 the run is over.
        if (++shared.step <= lastStep) continue;
        // The shared state and the numbers in the lists must go together. A number left behind
        // would keep its place taken and be drawn as step 0.
        shared = {};
        for (char_type& character : m_world.characters.all())
            std::ranges::replace(character.effects.eff_pos, number, 0u);
    }
}

// Leaves the number in the character's list, where Of sees it as empty, and doesn't give back an
// object made for the effect.
void Effects::RemoveCharEffect(int effect, const char_type& character) {
    for (ActiveEffect& other : m_effects)
        if (other.effect == effect && other.owner == character.id()) other = {};
}

void Effects::RemoveEffectsOfOwner(std::uint32_t owner) {
    for (ActiveEffect& effect : m_effects)
        if (effect.owner == owner) effect = {};
    std::erase_if(m_overlays, [owner](const Overlay& overlay) { return overlay.owner == owner; });
    remove_big_objects(m_world, owner);
}

// Changes the owners alone. The new owner's eff_pos must name the same slots, or Of won't find the
// effects for drawing.
void Effects::ChangeOwner(std::uint32_t from, std::uint32_t to) {
    for (ActiveEffect& effect : m_effects)
        if (effect.owner == from) effect.owner = to;
    for (Overlay& overlay : m_overlays)
        if (overlay.owner == from) overlay.owner = to;
}

// What is kept depends on the effect's number and not on its owner; Move drops those whose owner
// is no longer there.
void Effects::ClearEffectInstances(bool keepStanding) {
    for (ActiveEffect& effect : m_effects)
        if (!keepStanding || !Travels(effect.effect)) effect = {};
}

void Effects::Clear() {
    ClearEffectInstances(false);
    m_overlays.clear();
    m_small = {};
    particles.ClearEffectPools();
}

void Effects::add_overlay_effect(const char_type& on, int kind, int level, int value) {
    // Growing with value 0 plays once and is removed by Move. Others stay until they are taken
    // away.
    const bool repeats = kind != Overlay::Growing || value != 0;
    if (m_overlays.size() < Most) m_overlays.push_back({on.id(), kind, level, m_world.now(), repeats});
}

bool Effects::IsOver(const Overlay& overlay) const {
    if (overlay.repeats) return false;
    // Without pictures it counts as over, so it can't stay in the list for good.
    const auto* look = files.FindEffectGroup(1000 * EffectFiles::Overlays + overlay.kind - 1);
    return !look || overlay.StepAt(m_world.now()) >= look->frames.size();
}

void Effects::remove_overlay_kind(std::uint32_t owner, int kind) {
    std::erase_if(m_overlays, [=](const Overlay& its) { return its.owner == owner && its.kind == kind; });
}
