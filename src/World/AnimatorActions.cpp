/*
 * Starts and ends attacks, flinching and resting, and decides which blow's pictures an attack
 * shows. Two fields work together in this: attack_variant is a running counter, and
 * m_lSubAttackAction is the blow that is shown. start_char_attack goes through begin_char_attack
 * twice, the second time by way of set_char_sub_attack, after looking for a blow that has
 * pictures.
 */
#include "World/Animator.h"

#include "World/SpriteActions.h"

namespace {

// Chooses a blow that has pictures, if there is one.
bool ensure_variant_valid(char_type::Animation& look) {
    const auto& blows = BlowsOf(look.get_ani_object());
    const auto* blow = FindAt(blows, look.m_lSubAttackAction);
    // One return serves two cases: no such blow gives false, a blow with pictures gives true.
    if (!blow || HasPictures(*blow)) return blow;
    auto other = std::ranges::find_if(blows, HasPictures);
    if (other == blows.end()) return false;
    look.m_lSubAttackAction = static_cast<int>(other - blows.begin());
    return true;
}

} // namespace

// The counter is wrapped here but not advanced: with a count of 3, a counter of 4 becomes 1. The
// count must not exceed the number of blows, because the wrapped counter indexes them. For huge
// mobs, or when the counter's blow has no pictures, the shown blow stays as it was.
void Animator::TakeNextBlow(char_type& character, int count) const {
    auto& look = character.animation;
    const auto& blows = BlowsOf(look.get_ani_object());
    look.attack_variant = Modulo(look.attack_variant, count);
    if (!m_hugeMobs.IsHugeMob(character.identity.proto) && HasPictures(blows[look.attack_variant]))
        look.m_lSubAttackAction = look.attack_variant;
}

// The usable blows end before the first one with a single picture.
void Animator::ChooseBlow(char_type& character) const {
    const auto& blows = BlowsOf(character.animation.get_ani_object());
    const auto end = std::ranges::find(blows, 1, &SpriteAction::framesPerDirection);
    if (blows.size() > 2) TakeNextBlow(character, static_cast<int>(end - blows.begin()));
}

void Animator::ChooseOtherBlow(char_type& character) {
    auto& look = character.animation;
    const auto& blows = BlowsOf(look.get_ani_object());
    if (blows.empty()) return;
    const int count = static_cast<int>(blows.size()), next = m_random.Below(count);
    // A draw that hits the shown blow moves on by one: with three blows, drawing 2 while 2 is
    // shown gives (2 + 1) % 3 = 0.
    look.m_lSubAttackAction = next == look.m_lSubAttackAction ? (next + 1) % count : next;
    if (const int drawable = last_drawable_action(blows) + 1; drawable > 2) TakeNextBlow(character, drawable);
}

char_type::Animation::Timer AttackTimer(const char_type& character) {
    return AttacksAtOwnSpeed(character.identity.pos) ? char_type::Animation::SpecialAttack
                                                     : char_type::Animation::Attack;
}

bool Animator::begin_char_attack(char_type& character, bool force) {
    auto& look = character.animation;
    if (look.action == Action::Flinching && look.phase == Phase::Hurt && !force) return false;
    // This compares with the last step of the action still running, so it has to come before
    // Begin. If that step is 5, frame 5 starts afresh at 0, while frame 3, or a wait below 0, is
    // carried over.
    bool anew = force || look.frame >= find_ani_index(character);
    if (anew) ChooseBlow(character);
    int frame = anew ? 0 : look.frame;
    look.Begin(Action::Attacking, AttackTimer(character), m_clock.GetElapsedMs());
    look.frame = frame;
    look.phase = Phase::Fighting;
    return anew;
}

void Animator::start_char_attack(char_type& character, bool force, std::uint32_t target) {
    begin_char_attack(character, force);
    character.effect_target = target;
    bool drawn = ensure_variant_valid(character.animation);
    set_char_sub_attack(character, character.animation.m_lSubAttackAction, drawn);
}

bool Animator::set_char_sub_attack(char_type& character, int blow, bool flag) {
    auto& look = character.animation;
    if (!FindAt(BlowsOf(look.get_ani_object()), blow)) return false;
    look.variant_flag = flag;
    look.m_lSubAttackAction = blow;
    // The phase changes first, because begin_char_attack turns away a flinching character whose
    // phase is still Hurt.
    look.phase = Phase::Fighting;
    begin_char_attack(character, look.attack_kind == 2 || look.attack_kind == 3);
    return true;
}

void Animator::update_char_attack_count(char_type& character) const {
    auto& look = character.animation;
    const SpriteSet* set = look.get_ani_object();
    if (!set)
        look.attack_variant = 0;
    else if (set->attack)
        look.attack_variant = last_drawable_action(set->attack->actions);
}

void Animator::set_char_hit_action(char_type& character) const {
    auto& look = character.animation;
    // From frame 3 on a blow is not interrupted; in frames 0 to 2 a hit still breaks it off.
    bool strikes = look.phase == Phase::Fighting && look.frame > 2;
    if (character.effects.Has(State::Petrified) || look.hold || strikes) return;
    look.Begin(Action::Flinching, char_type::Animation::Hit, m_clock.GetElapsedMs());
    // Kinds 2 and 3 would make set_char_sub_attack force a fresh start.
    look.attack_kind = 0;
}

void Animator::Recover(char_type& character) {
    auto& look = character.animation;
    const int wait = find_ani_index_inverse(character);
    look.Begin(look.phase < Phase::AfterBlow ? look.phase : Action::Standing, char_type::Animation::Attack,
               m_clock.GetElapsedMs());
    // A wait of -2 runs through -1 to 0 in NextStep, and FrameOf shows the first step meanwhile.
    look.frame = wait;
    look.phase = Phase::AfterBlow;
}

void Animator::end_char_action7(char_type& character) const {
    if (character.animation.action == Action::Resting)
        character.animation.BeginToStand(m_clock.GetElapsedMs());
}

std::optional<int> WeaponEffect(const char_type& character) {
    const auto& who = character.identity;
    // Added to the effect where both sexes have one: flag 6 gives 2 or 3, flag 8 gives 4 or 5.
    const int woman = who.sex != 0;
    if (character.animation.alt_attack_mode || who.bSpecialChar) return {};
    switch (who.essen_flag) {
    case 0:
        return who.step == 11 ? std::optional{8} : std::nullopt;
    case 4:
        return woman ? std::nullopt : std::optional{1};
    case 5:
        return 0;
    case 6:
        return 2 + woman;
    case 8:
        return 4 + woman;
    case 15:
        return 6;
    case 16:
        return 7;
    default:
        return {};
    }
}
