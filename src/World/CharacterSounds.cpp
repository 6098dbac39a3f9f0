/*
 * Chooses and plays the sound that fits what a character's animation shows.
 * play_char_action_sounds is called again and again with the same picture, and compares it with
 * what it remembers for the character's slot to decide whether a sound is due. PlayDeed then
 * handles attacks, hits and deaths for everybody, while PlayMoves and PlayWork serve the hero
 * alone. The tables give the numbers of the sounds by shape, sex and kind of cry or blow.
 */
#include "World/CharacterSounds.h"

#include "Support/At.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace {

constexpr Milliseconds BetweenAttacks = 400;

// The column for an animal's shape in the tables below. Some animals sound alike.
std::size_t Shape(int essen_flag) {
    // clang-format off
    constexpr std::size_t columns[] = {0,  1, 2, 3, 4, 5, 6,  7, 7, 7, 7, 7, 7,  0, 0,  7, 7};
    // clang-format on
    return essen_flag > 0 && essen_flag < 17 ? columns[essen_flag] : 0;
}

struct Effects {
    // -1 stands for no sound, so an empty {} in the tables is a gap.
    int man = -1, woman = -1;

    int Of(const char_type& hero) const { return hero.identity.sex == 0 ? man : woman; }
};

// clang-format off
enum Cry { Voice, Shout, Pain, LastCry, Step, RunningStep, RushBegins, RushEnds };
// Rows follow the order of Cry and columns the result of Shape. In the first column, the first
// four rows hold the sound of class 0, and the class is added to it: the voices of men are 154 to
// 157, those of women start at 158. EffectOf tests for these rows with cry <= LastCry, so a new
// cry that depends on the class must stand before LastCry.
constexpr Effects Cries[][8] = {
    // own shape  1         2         3         4         5           6           7 and more
    {{154, 158}, {53, 54}, {61, 62}, {69, 70}, {87, 88}, {108, 109}, {108, 109}, {}},         // Voice
    {{122, 126}, {55, 56}, {63, 64}, {71, 72}, {},       {110, 111}, {110, 111}, {}},         // Shout
    {{146, 150}, {59, 60}, {67, 68}, {75, 76}, {93, 94}, {114, 115}, {114, 115}, {114, 115}}, // Pain
    {{138, 142}, {57, 58}, {65, 66}, {73, 74}, {91, 92}, {112, 113}, {112, 113}, {112, 113}}, // LastCry
    {{  0,   0}, {18, 18}, {18, 18}, {18, 18}, {18, 18}, { 95,  95}, { 95,  95}, { 95,  95}}, // Step
    {{  1,   1}, {18, 18}, {18, 18}, {18, 18}, {18, 18}, { 95,  95}, { 95,  95}, { 95,  95}}, // RunningStep
    {{188, 188}, {18, 18}, {18, 18}, {18, 18}, {18, 18}, { 96,  97}, { 96,  97}, { 96,  96}}, // RushBegins
    {{189, 189}, {20, 20}, {20, 20}, {20, 20}, {20, 20}, { 96,  97}, { 96,  97}, {189, 189}}, // RushEnds
};

// For each animal, the sounds of its attacks.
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

int EffectOf(const char_type& hero, Cry cry) {
    auto shape = Shape(hero.identity.essen_flag);
    // A shape without this cry falls back to the human one. A man of class 2 in shape 4 has no
    // Shout of his own, so he gets 122 + 2 = 124.
    if (Cries[cry][shape].man < 0) shape = 0;
    const bool speaks = shape == 0 && cry <= LastCry; // each class has its own voice
    return Cries[cry][shape].Of(hero) + (speaks ? hero.identity.cls : 0);
}

int BlowOf(const char_type& hero) {
    const int blow = hero.animation.m_lSubAttackAction;
    // The tables have seven blows for each shape, so this check also guards the index below.
    if (blow < 0 || blow > 6) return -1;
    if (auto shape = Shape(hero.identity.essen_flag); shape > 0) return Blows[shape][blow].Of(hero);
    // The sound of a weapon depends on whether the hero strikes along the map's axes or diagonally.
    const int dir = hero.animation.dir;
    const bool across = dir < 0 || dir > 6 || dir % 2 != 0;
    // Men have the sounds 2 to 9 and women 10 to 17, two for each class. A man of class 3 with
    // direction 1 gets 2 + 6 + 1 = 9.
    return (hero.identity.sex == 0 ? 2 : 10) + 2 * hero.identity.cls + across;
}

// Returns a pointer into the map, or null if the key is missing, so that callers need just one
// search.
template <typename Map>
const typename Map::mapped_type* Find(const Map& map, std::uint32_t key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

void CharacterSounds::play_char_action_sounds(const char_type& character) {
    const auto [x, y] = character.screen();
    // Whoever is unplaced or too far outside the screen is silent. Their memory in m_seen isn't
    // updated either, so the picture they come back with is compared with the last one seen in
    // range.
    if (!character.placed() || x <= -400 || x >= 1200 || y <= -240 || y >= 720) return;
    if (IsGroundItem(character.id())) return;

    // A picture is shown for many frames, but its sound is played only once.
    const auto [action, frame] = std::pair{character.animation.action, character.animation.frame};
    auto& seen = At(m_seen, m_characters.SlotOf(character));
    // Stores the new picture and compares the old one with it in one go, so begins is true only
    // for the first call with a changed action or frame.
    const bool begins = std::exchange(seen.picture, {action, frame}) != std::pair{action, frame};

    const auto now = m_clock.GetElapsedMs();
    // Attacks go by time and not by begins: after one heard at 1000, frame 3 is silent at 1390 and
    // heard again from 1400 on.
    if (action == Action::Attacking && frame == 3 && now - seen.attack >= BetweenAttacks) {
        seen.attack = now;
        PlayDeed(character);
    }
    if ((action == Action::Flinching || action == Action::Dying) && frame == 0 && begins) PlayDeed(character);

    if (!m_characters.IsHero(character)) return;
    PlayMoves(character, begins);
    if (action == Action::Working) PlayWork(character.screen());
}

// The voice is played without a place, the shout from where the hero stands on the screen.
void CharacterSounds::play_char_sound(const char_type& hero) { m_sound.PlaySound(EffectOf(hero, Voice)); }
void CharacterSounds::play_char_shout(const char_type& hero) {
    m_sound.PlaySound(EffectOf(hero, Shout), hero.screen());
}

void CharacterSounds::PlayDeed(const char_type& character) {
    const auto [id, pos, at] = std::tuple{character.id(), character.identity.pos, character.screen()};
    const auto& animation = character.animation;
    const bool attacks = animation.action == Action::Attacking, dies = animation.action == Action::Dying;
    // The only caller passes characters who attack, flinch or die, so 2 means a hit. The array of
    // NPC sounds below must keep the order attack, death, hit.
    const std::size_t deed = attacks ? 0 : dies ? 1 : 2; // index into the game's tables of sounds

    // The order of these cases matters. A player shown as a monster sounds like an NPC when
    // attacking or hit, but a death goes on to the player's cases below.
    if (IsLocalObject(id)) {
        if (auto* thing = Find(m_data.profile.objectSounds, pos)) m_sound.PlayObjectSound((*thing)[deed], at);
    } else if (!IsPlayer(id) || (animation.monster && !dies)) {
        if (auto* npc = Find(m_data.npcs.sounds, pos))
            m_sound.PlayNpcSound(std::array{npc->attack, npc->death, npc->hit}[deed], at);
    } else if (animation.alt_attack_mode) {
        auto* avatar = Find(m_data.avatars.avatars, pos);
        if (!avatar) return;
        // An avatar has three attack sounds, so blow 5 uses the last and -1 the first.
        const auto blow = static_cast<std::size_t>(std::clamp(animation.m_lSubAttackAction, 0, 2));
        if (attacks)
            m_sound.Play(SoundBank::AvatarAttack, avatar->attacks[blow], at);
        else if (dies)
            m_sound.Play(SoundBank::AvatarDeath, avatar->death, at);
        else
            m_sound.Play(SoundBank::AvatarDamage, avatar->damage, at);
    } else {
        m_sound.PlaySound(attacks ? BlowOf(character) : EffectOf(character, dies ? LastCry : Pain), at);
    }
}

void CharacterSounds::PlayMoves(const char_type& hero, bool begins) {
    const auto& animation = hero.animation;
    const bool runs = animation.action == Action::Running;
    // A foot is heard on each odd frame, once when the frame appears.
    if ((runs || animation.action == Action::Walking) && begins && animation.frame % 2 != 0) {
        if (!animation.alt_attack_mode)
            m_sound.PlaySound(EffectOf(hero, runs ? RunningStep : Step), hero.screen());
        else if (auto* avatar = Find(m_data.avatars.avatars, hero.identity.pos))
            m_sound.Play(runs ? SoundBank::AvatarRun : SoundBank::AvatarMove,
                         runs ? avatar->run : avatar->move, hero.screen());
    }

    const bool rushes = animation.action == Action::Rushing || animation.action == Action::Dashing;
    // Plays only when the state changes; going from Rushing to Dashing is no change. The end of a
    // rush shows in the action that follows, so this must run for the hero's other actions too.
    if (std::exchange(m_rushing, rushes) != rushes)
        m_sound.PlaySound(EffectOf(hero, rushes ? RushBegins : RushEnds), hero.screen());
}

void CharacterSounds::PlayWork(Point at) {
    // There are four objects of each kind.
    auto among = [&](std::uint32_t first) { return m_workedObject >= first && m_workedObject < first + 4; };
    auto play = [&](std::initializer_list<int> sounds) {
        for (int sound : sounds) m_sound.PlayObjectSound(sound, at);
    };
    // The groups are 5 to 8, 9 to 12 and 13 to 16, compared with the plain number that
    // SetWorkedObject stored. Object 6 plays sounds 4 and 5; numbers outside the groups are
    // silent.
    if (among(5)) play({4, 5});
    if (among(9)) play({1, 2});
    if (among(13)) play({7});
}
