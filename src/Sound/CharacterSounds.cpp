/*
 * Turns what a character is doing in the current frame into calls on the sound engine.
 * play_char_action_sounds compares action and frame with the caller's Heard, lets IsHeard decide
 * whether a deed sounds now, and passes it to PlayDeed, which picks a table by the kind of
 * character. Steps, rushes and work follow only when withMoves is set. Since m_rushing and
 * m_workedObject exist once per object and not per character, withMoves suits a single hero. The
 * tables at the top give the sound numbers for heroes, by shape and sex.
 */
#include "Sound/CharacterSounds.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

// Attack, Hit and Die must stay consecutive, since PlayDeed subtracts Attack to get an index from
// 0 to 2.
enum Action { Walk = 1, Attack = 2, Hit = 3, Die = 4, Run = 5, Rush = 6, Work = 8, Soar = 9 };

// Npc covers two bits, and either of them is enough in the tests below.
constexpr std::uint32_t Thing = 0x10000000, Item = 0x20000000, Npc = 0xC0000000;
constexpr Milliseconds BetweenAttacks = 400;

// A hero's column in the tables below. Some animals sound alike.
std::size_t Shape(int essen_flag) {
    // clang-format off
    constexpr std::size_t Columns[] = {0,  1, 2, 3, 4, 5, 6,  7, 7, 7, 7, 7, 7,  0, 0,  7, 7};
    // clang-format on
    return essen_flag > 0 && essen_flag < 17 ? Columns[essen_flag] : 0;
}

// An entry left as {} holds -1 for both, which EffectOf takes as a sign that the shape has no such
// sound.
struct Effects {
    int man = -1, woman = -1;

    int Of(const ActingCharacter& hero) const { return hero.sex == 0 ? man : woman; }
};

// clang-format off
enum Cry { Voice, Shout, Pain, LastCry, Step, RunningStep, RushBegins, RushEnds };
// The rows follow the order of Cry, which is used as the index, so a new Cry needs its row in the
// same place.
constexpr Effects Cries[][8] = {
    // himself    1         2         3         4         5           6           7 and more
    {{154, 158}, {53, 54}, {61, 62}, {69, 70}, {87, 88}, {108, 109}, {108, 109}, {}},         // Voice
    {{122, 126}, {55, 56}, {63, 64}, {71, 72}, {},       {110, 111}, {110, 111}, {}},         // Shout
    {{146, 150}, {59, 60}, {67, 68}, {75, 76}, {93, 94}, {114, 115}, {114, 115}, {114, 115}}, // Pain
    {{138, 142}, {57, 58}, {65, 66}, {73, 74}, {91, 92}, {112, 113}, {112, 113}, {112, 113}}, // LastCry
    {{  0,   0}, {18, 18}, {18, 18}, {18, 18}, {18, 18}, { 95,  95}, { 95,  95}, { 95,  95}}, // Step
    {{  1,   1}, {18, 18}, {18, 18}, {18, 18}, {18, 18}, { 95,  95}, { 95,  95}, { 95,  95}}, // RunningStep
    {{188, 188}, {18, 18}, {18, 18}, {18, 18}, {18, 18}, { 96,  97}, { 96,  97}, { 96,  96}}, // RushBegins
    {{189, 189}, {20, 20}, {20, 20}, {20, 20}, {20, 20}, { 96,  97}, { 96,  97}, {189, 189}}, // RushEnds
};

// Each of an animal's blows.
constexpr Effects Blows[][7] = {
    {},
    {{ 22,  27}, { 23,  28}, { 22,  27}, { 23,  28}, { 21,  26}, {},         { 24,  29}}, // 1
    {{ 32,  37}, { 33,  38}, { 32,  37}, { 33,  38}, { 31,  36}, {},         { 34,  39}}, // 2
    {{ 42,  48}, { 46,  52}, { 43,  49}, { 43,  49}, { 41,  47}, {},         { 44,  50}}, // 3
    {{ 77,  82}, { 78,  83}, { 79,  84}, { 80,  85}, { 81,  86}, { 77,  83}, {}},         // 4
    {{ 98,  99}, { 98,  99}, { 98,  99}, { 98,  99}, { 98,  99}, {},         { 98,  99}}, // 5
    {{117, 120}, {116, 120}, {117, 119}, {117, 120}, { -1, 120}, {117, 119}, {118, 121}}, // 6
    {{116, 119}, {117, 120}, {118, 121}, {116, 119}, {117, 120}, {118, 121}, { 34,  39}}, // 7 and more
};
// clang-format on

int EffectOf(const ActingCharacter& hero, Cry cry) {
    // A shape without a cry of its own falls back to the human column. In shape 4 a man's Shout is
    // missing, so it becomes 122 + cls; in shape 1 it is 53, whatever his cls.
    auto shape = Shape(hero.essen_flag);
    if (Cries[cry][shape].man < 0) shape = 0;
    const bool speaks = shape == 0 && cry <= LastCry; // each calling has a voice of its own
    return Cries[cry][shape].Of(hero) + (speaks ? hero.cls : 0);
}

int BlowOf(const ActingCharacter& hero) {
    // Blows has seven columns, so other numbers must be turned away before they are used as an
    // index.
    const int blow = hero.m_lSubAttackAction;
    if (blow < 0 || blow > 6) return -1;
    if (auto shape = Shape(hero.essen_flag); shape > 0) return Blows[shape][blow].Of(hero);
    // A weapon sounds in one way when he looks along the map's rows and columns, in another when across.
    const bool across = hero.dir < 0 || hero.dir > 6 || hero.dir % 2 != 0;
    // For a man with cls 1 this gives 4 when dir is 2, and 5 when dir is 3. A woman's numbers
    // begin at 10, so the two ranges stay apart as long as cls is 0 to 3.
    return (hero.sex == 0 ? 2 : 10) + 2 * hero.cls + across;
}

// Whether this is the moment at which an attack, a hit or a death is heard.
bool IsHeard(const ActingCharacter& character, bool begins, Milliseconds now, Milliseconds& lastAttack) {
    // An attack sounds at frame 3 and not at its start. The time since the last one, rather than
    // begins, keeps it from sounding again while that frame stays on the screen.
    if (character.action == Attack && character.frame == 3 && now - lastAttack >= BetweenAttacks) {
        lastAttack = now;
        return true;
    }
    return (character.action == Hit || character.action == Die) && character.frame == 0 && begins;
}

// Looks up without inserting, so it works on the constant game data. The pointer leads into the
// map itself, and is null for an unknown key.
template <typename Map>
const typename Map::mapped_type* Find(const Map& map, std::uint32_t key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

void CharacterSounds::play_char_action_sounds(const ActingCharacter& character, Heard& heard,
                                              bool withMoves) {
    const auto [x, y] = character.screen;
    // Leaving here keeps Heard as it was, so a character who comes back into range is compared
    // with the last picture he had inside it.
    if (x <= -400 || x >= 1200 || y <= -240 || y >= 720 || character.id & Item) return;

    // A picture is shown for many frames, but heard when it comes.
    const bool begins = heard.action != character.action || heard.frame != character.frame;
    // These are stored only after begins has been worked out; the other way round, nothing would
    // ever begin.
    heard.action = character.action;
    heard.frame = character.frame;
    if (IsHeard(character, begins, m_clock.GetElapsedMs(), heard.attack)) PlayDeed(character);

    if (!withMoves) return;
    if ((character.id & (Thing | Npc)) == 0) PlayMoves(character, begins);
    if (character.action == Work) PlayWork(character.screen);
}

void CharacterSounds::play_char_sound(const ActingCharacter& hero) {
    m_sound.PlaySound(EffectOf(hero, Voice));
}
void CharacterSounds::play_char_shout(const ActingCharacter& hero) {
    m_sound.PlaySound(EffectOf(hero, Shout), hero.screen);
}

void CharacterSounds::PlayDeed(const ActingCharacter& character) {
    const auto [action, at] = std::pair{character.action, character.screen};
    // IsHeard lets only Attack, Hit and Die through, so the index is 0, 1 or 2.
    const auto deed = static_cast<std::size_t>(action - Attack); // the order of the game's tables
    // The order of the branches matters: a thing comes first, then an NPC or someone who looks
    // like one. A monster that dies skips the NPC sounds and is heard as an avatar or a hero
    // instead.
    if (character.id & Thing) {
        if (auto* thing = Find(m_data.profile.objectSounds, character.pos))
            m_sound.PlayObjectSound((*thing)[deed], at);
    } else if (character.id & Npc || (character.monster && action != Die)) {
        if (auto* npc = Find(m_data.npcs.sounds, character.pos))
            m_sound.PlayNpcSound(std::array{npc->attack, npc->damage, npc->death}[deed], at);
    } else if (character.avatar) {
        auto* avatar = Find(m_data.avatars.avatars, character.pos);
        if (!avatar) return;
        // Avatars have sounds for three blows, so a higher number takes the last one: blow 5
        // becomes 2.
        const auto blow = static_cast<std::size_t>(std::clamp(character.m_lSubAttackAction, 0, 2));
        if (action == Attack) m_sound.Play(SoundBank::AvatarAttack, avatar->attacks[blow] - 1, at);
        if (action == Hit) m_sound.Play(SoundBank::AvatarDamage, avatar->damage - 1, at);
        if (action == Die) m_sound.Play(SoundBank::AvatarDeath, avatar->death - 1, at);
    } else {
        m_sound.PlaySound(
            action == Attack ? BlowOf(character) : EffectOf(character, action == Hit ? Pain : LastCry), at);
    }
}

void CharacterSounds::PlayMoves(const ActingCharacter& hero, bool begins) {
    const bool runs = hero.action == Run;
    // Only odd frames give a step, and begins limits each to one sound, however long the picture
    // is shown.
    if ((runs || hero.action == Walk) && begins && hero.frame % 2 != 0) {
        if (!hero.avatar)
            m_sound.PlaySound(EffectOf(hero, runs ? RunningStep : Step), hero.screen);
        else if (auto* avatar = Find(m_data.avatars.avatars, hero.pos))
            m_sound.Play(runs ? SoundBank::AvatarRun : SoundBank::AvatarMove,
                         (runs ? avatar->run : avatar->move) - 1, hero.screen);
    }

    const bool rushes = hero.action == Rush || hero.action == Soar;
    // The exchange stores the new state and returns the old one, so a sound comes only when a rush
    // starts or ends. Going straight from Rush to Soar is silent.
    if (std::exchange(m_rushing, rushes) != rushes)
        m_sound.PlaySound(EffectOf(hero, rushes ? RushBegins : RushEnds), hero.screen);
}

void CharacterSounds::PlayWork(Point at) {
    // Four things of each kind.
    auto among = [&](std::uint32_t first) { return m_workedObject >= first && m_workedObject < first + 4; };
    auto play = [&](std::initializer_list<int> sounds) {
        for (int sound : sounds) m_sound.PlayObjectSound(sound, at);
    };
    // The groups are 5 to 8, 9 to 12 and 13 to 16, so they never overlap. Object 10 plays sounds 1
    // and 2; a number outside them, such as the initial 0, plays nothing.
    if (among(5)) play({4, 5});
    if (among(9)) play({1, 2});
    if (among(13)) play({7});
}
