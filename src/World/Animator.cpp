#include "World/Animator.h"

#include <algorithm>
#include <climits>

namespace {

bool HasPictures(const SpriteAction& action) {
    return !action.frames.empty() && !action.frames.front().empty();
}

const SpriteAction* At(const std::vector<SpriteAction>& actions, int index) {
    return index >= 0 && index < std::ssize(actions) ? &actions[static_cast<std::size_t>(index)] : nullptr;
}

const std::vector<SpriteAction>& BlowsOf(const SpriteSet& set) {
    static const std::vector<SpriteAction> none;
    return set.attack ? set.attack->actions : none;
}

int last_drawable_action(const std::vector<SpriteAction>& actions) {
    auto last = std::find_if(actions.rbegin(), actions.rend(), HasPictures);
    return last == actions.rend() ? 0 : static_cast<int>(actions.rend() - last) - 1;
}

int Modulo(int index, int count) { return count > 0 ? std::max(index % count, 0) : 0; }

// His blow is one of the attack set.
bool Varies(const char_type& character) {
    const auto& look = character.animation;
    if (look.action == Action::Attacking &&
        (character.identity.essen_flag >= 1 || look.alt_attack_mode || look.avatar))
        return true;
    return look.forced_variant && look.m_lSubAttackAction >= 0;
}

// Makes his blow one that has pictures, if any has.
bool ensure_variant_valid(char_type::Animation& look) {
    const SpriteSet* set = look.get_ani_object();
    if (!set) return false;
    const auto& blows = BlowsOf(*set);
    const auto* blow = At(blows, look.m_lSubAttackAction);
    if (!blow || HasPictures(*blow)) return blow;
    auto other = std::ranges::find_if(blows, HasPictures);
    if (other == blows.end()) return false;
    look.m_lSubAttackAction = static_cast<int>(other - blows.begin());
    return true;
}

} // namespace

const SpriteAction* Animator::FindSequence(const char_type& character, const char* who, int limit) const {
    const auto& look = character.animation;
    const SpriteSet* set = look.get_ani_object();
    if (!set || set->actions.empty()) return nullptr;

    if (set->attack && Varies(character)) {
        const auto& blows = set->attack->actions;
        const auto* blow = At(blows, look.m_lSubAttackAction);
        if (!blow && !blows.empty())
            m_log.WriteOnce(static_cast<int>(character.identity.pos),
                            "%s pos %d, action %d, m_lSubAttackAction %d, dir %d, maxSprite %d", who,
                            character.identity.pos, look.action, look.m_lSubAttackAction, look.dir,
                            blows.size());
        return blow;
    }
    return FindAction(character, who, set->attack ? INT_MAX : limit);
}

const SpriteAction* Animator::FindAction(const char_type& character, const char* who, int limit) const {
    const auto& look = character.animation;
    const auto& actions = look.get_ani_object()->actions;
    const auto* action = look.action < limit ? At(actions, look.action) : nullptr;
    if (!action && !actions.empty())
        m_log.WriteOnce(static_cast<int>(character.identity.pos),
                        "%s pos %d, action %d, dir %d, maxSprite %d", who, character.identity.pos,
                        look.action, look.dir, actions.size());
    return action;
}

int Animator::find_ani_index(const char_type& character) const {
    const auto* action = FindSequence(character, "find_ani_index", 10);
    return action ? static_cast<int>(action->sequence.size()) - 1 : 0;
}

int Animator::find_ani_index_X8(const char_type& character) const {
    const auto* action = FindSequence(character, "find_ani_index_X8", INT_MAX);
    if (!action) return 64;
    int steps = static_cast<int>(action->sequence.size()) * 8;
    bool whole = character.animation.forced_variant && character.animation.action == Action::Dying;
    return whole || Varies(character) ? steps : std::min(steps, 64);
}

int Animator::find_ani_index_inverse(char_type& character) {
    auto& look = character.animation;
    const SpriteSet* set = look.get_ani_object();
    if (!set) return -1;
    bool shifted = character.identity.essen_flag >= 1 && look.action == Action::Attacking &&
                   look.phase != Phase::BlowBegun;
    if (!shifted) {
        const auto* action = FindAction(character, "find_ani_index_inverse", INT_MAX);
        return action ? -2 * static_cast<int>(action->sequence.size()) : -1;
    }

    // He goes on at once, with another blow.
    const auto& blows = BlowsOf(*set);
    if (blows.empty()) return -1;
    int count = static_cast<int>(blows.size());
    int next = m_random.Below(count);
    if (next == look.m_lSubAttackAction) next = (next + 1) % count;
    look.m_lSubAttackAction = next;
    if (int drawable = last_drawable_action(blows) + 1; drawable > 2) {
        look.attack_variant = Modulo(look.attack_variant, drawable);
        if (!m_hugeMobs.IsHugeMob(character.identity.proto) && HasPictures(blows[look.attack_variant]))
            look.m_lSubAttackAction = look.attack_variant;
    }
    return -1;
}

const SpriteAction* Animator::find_ani_image(const char_type& character) const {
    const auto& look = character.animation;
    const auto pos = character.identity.pos;
    const SpriteSet* set = look.get_ani_object();
    if (!set) m_log.WriteOnce(static_cast<int>(pos), char_debug_dump(character));
    if (!set || set->actions.empty()) return nullptr;

    const auto& actions = set->actions;
    const int count = static_cast<int>(actions.size());
    const auto fallBack = [&](int line, int action, const SpriteAction& instead) {
        m_log.WriteOnce(static_cast<int>(pos),
                        "line %d:find_ani_image pos %d, action %d, dir %d, maxSprite %d", line, pos, action,
                        look.dir, count);
        return &instead;
    };
    const auto& blows = BlowsOf(*set);
    const auto* blow = At(blows, look.m_lSubAttackAction);
    const auto* action = At(actions, look.action);

    if (blows.empty()) {
        if (action && HasPictures(*action)) return action;
        if (action) {
            bool second = (set->id == 381 || set->id == 382) && look.action == Action::Running && count > 1;
            return &actions[second ? 1 : 0];
        }
        if (look.action < 0 || count == 1 || count > 9) return &actions[0];
        return &actions[count < 6 ? 1 : count == 6 ? 5 : 6];
    }

    if (look.action == Action::Attacking && (Varies(character) || look.forced_variant || look.variant_flag)) {
        if (blow) return blow;
        m_log.WriteOnce(
            static_cast<int>(pos),
            "line %d:find_ani_image pos %d, action %d, m_lSubAttackAction %d, dir %d, maxSprite %d", 1075,
            pos, look.action, look.m_lSubAttackAction, look.dir, count);
        return &blows[0];
    }
    if (look.action == Action::Dashing) return count > 6 ? &actions[6] : fallBack(1089, 6, actions[0]);
    // A set's seventh action is for resting only when others follow it.
    if (look.action == Action::Resting &&
        (count <= 7 || last_drawable_action(actions) <= 6 || !HasPictures(actions[7])))
        return &actions[0];
    if (!action) return fallBack(1110, look.action, actions[0]);
    if (HasPictures(*action)) return action;
    const SpriteAction& other = blow ? *blow : blows[0];
    return HasPictures(other) ? &other : &actions[0];
}

const SpriteAction* Animator::find_draw_ani_image(const char_type& character) const {
    const auto& look = character.animation;
    const auto* image = find_ani_image(character);
    if (!image) return nullptr;

    const auto& actions = look.get_ani_object()->actions;
    const SpriteAction& second = actions[actions.size() > 1 && HasPictures(actions[1]) ? 1 : 0];
    const int shape = character.identity.essen_flag;
    if (look.action == Action::Running && shape >= 2 && shape < 6) image = &second;
    if (look.action != Action::Dashing && look.action >= std::ssize(actions)) return &second;
    // These are never a single picture.
    bool moves =
        look.action == Action::Running || look.action == Action::Rushing || look.action == Action::Dashing;
    return moves && image->framesPerDirection <= 1 ? &second : image;
}

// The set's blows end before the first that is a single picture.
void Animator::ChooseBlow(char_type& character) const {
    auto& look = character.animation;
    const SpriteSet* set = look.get_ani_object();
    if (!set) return;
    const auto& blows = BlowsOf(*set);
    if (blows.size() <= 2) return;
    auto end = std::ranges::find(blows, 1, &SpriteAction::framesPerDirection);
    look.attack_variant = Modulo(look.attack_variant, static_cast<int>(end - blows.begin()));
    if (!m_hugeMobs.IsHugeMob(character.identity.proto) && HasPictures(blows[look.attack_variant]))
        look.m_lSubAttackAction = look.attack_variant;
}

char_type::Animation::Timer AttackTimer(const char_type& character) {
    const auto pos = character.identity.pos;
    return pos == 381 || pos == 382 ? char_type::Animation::SpecialAttack : char_type::Animation::Attack;
}

bool Animator::begin_char_attack(char_type& character, bool force) {
    auto& look = character.animation;
    if (look.action == Action::Flinching && look.phase == Phase::Hurt && !force) return false;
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
    const SpriteSet* set = look.get_ani_object();
    if (!set || !At(BlowsOf(*set), blow)) return false;
    look.variant_flag = flag;
    look.m_lSubAttackAction = blow;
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
    bool strikes = look.phase == Phase::Fighting && look.frame > 2;
    if (character.effects.status[12] > 0 || look.hold || strikes) return;
    look.Begin(Action::Flinching, char_type::Animation::Hit, m_clock.GetElapsedMs());
    look.attack_kind = 0;
}

void Animator::end_char_action7(char_type& character) const {
    if (character.animation.action == Action::Resting)
        character.animation.BeginToStand(m_clock.GetElapsedMs());
}

std::optional<int> WeaponEffect(const char_type& character) {
    const auto& who = character.identity;
    const int weapon = character.animation.weapon_kind;
    const int shape = who.essen_flag;
    const int woman = who.sex != 0;
    if (character.animation.alt_attack_mode || who.bSpecialChar) return {};
    if (shape < 1) return who.step == 11 ? std::optional{8} : std::nullopt;
    if ((weapon >= 1 && weapon <= 4) || shape == 5) return 0;
    if (shape == 4 && !woman) return 1;
    if (weapon == 5 || shape == 6) return 2 + woman;
    if (weapon == 7 || shape == 8) return 4 + woman;
    if (weapon == 14 || shape == 15) return 6;
    if (weapon == 15 || shape == 16) return 7;
    return {};
}

std::string char_debug_dump(const char_type& character) {
    const auto& who = character.identity;
    const auto& look = character.animation;
    std::string dump =
        Sprintf("id:%#08x dir:%d action:%d x:%d y:%d serial:%u pos:%u proto:%u\n", character.id(), look.dir,
                look.action, character.motion.at.x, character.motion.at.y, who.serial, who.pos, who.proto);
    dump += Sprintf("name:%s sex:%d agi:%d cls:%d step:%d live:%d ScreenX:%d ScreenY:%d essen_flag:%d "
                    "m_lSubAttackAction:%d bSpecialChar:%d\n",
                    who.name, who.sex, who.agi, who.cls, who.step, character.live(), character.screen().x,
                    character.screen().y, who.essen_flag, look.m_lSubAttackAction, who.bSpecialChar);
    const auto list = [&](std::string_view pattern, const auto& places, const auto& numbers) {
        for (std::size_t i = 0; i < places.size(); ++i) dump += Sprintf(pattern, i, places[i], i, numbers[i]);
    };
    const auto& effects = character.effects;
    list("eff_pos[%d] = %u eff_mid[%d] = %u\n", effects.eff_pos, effects.eff_mid);
    list("emoticon_pos[%d] = %u emoticon_mid[%d] = %u\n", effects.emoticon_pos, effects.emoticon_mid);
    const auto& set = look.sprite;
    dump +=
        Sprintf("sprite:%d sprite_sub:%d \n", set ? set->id : 0, set && set->attack ? set->attack->id : 0);
    return dump;
}
