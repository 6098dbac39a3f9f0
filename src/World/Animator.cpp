/*
 * Chooses which SpriteAction of a character's set is counted and drawn. Sets with blows show an
 * attack by one of these, picked by m_lSubAttackAction; the rest comes from the set's actions.
 * FindSequence and FindAction serve the step counts and give nothing when the action is missing,
 * for which their callers have fixed numbers. find_ani_image falls back to another action instead,
 * and find_draw_ani_image may then put walking in its place.
 */
#include "World/Animator.h"

#include "World/SpriteActions.h"

namespace {

// Whether an attack is shown as one of the set's blows.
bool ShowsBlow(const char_type& character) {
    const auto& look = character.animation;
    return look.action == Action::Attacking &&
           (character.identity.essen_flag >= 1 || look.alt_attack_mode || look.wearsCostume());
}

} // namespace

const SpriteAction* Animator::FindSequence(const char_type& character, const char* who, int limit) const {
    const auto& look = character.animation;
    const SpriteSet* set = look.get_ani_object();
    if (!set || set->actions.empty()) return nullptr;
    // The caller's limit holds only for sets without blows.
    if (!set->attack) return FindAction(character, who, limit);
    if (!ShowsBlow(character)) return FindAction(character, who);

    const auto& blows = BlowsOf(set);
    const auto* blow = FindAt(blows, look.m_lSubAttackAction);
    if (!blow && !blows.empty())
        m_log.WriteOnce(static_cast<int>(character.identity.pos),
                        "%s pos %d, action %d, m_lSubAttackAction %d, dir %d, maxSprite %d", who,
                        character.identity.pos, look.action, look.m_lSubAttackAction, look.dir, blows.size());
    return blow;
}

const SpriteAction* Animator::FindAction(const char_type& character, const char* who, int limit) const {
    const auto& look = character.animation;
    // Callers must have made sure that there is a set.
    const auto& actions = look.get_ani_object()->actions;
    // An action at the limit counts as missing: with limit 10, action 9 is the last.
    const auto* action = look.action < limit ? FindAt(actions, look.action) : nullptr;
    if (!action && !actions.empty())
        m_log.WriteOnce(static_cast<int>(character.identity.pos),
                        "%s pos %d, action %d, dir %d, maxSprite %d", who, character.identity.pos,
                        look.action, look.dir, actions.size());
    return action;
}

// Gives the last index of the sequence, so 7 for eight steps, and 0 when there is no action.
int Animator::find_ani_index(const char_type& character) const {
    constexpr int actions = 10; // of a set without blows
    const auto* action = FindSequence(character, "find_ani_index", actions);
    return action ? static_cast<int>(action->sequence.size()) - 1 : 0;
}

// Each step counts eight: 6 steps give 48. Ten would give 80, which is cut to 64 unless a blow is
// shown.
int Animator::find_ani_index_X8(const char_type& character) const {
    constexpr int usual = 64;
    const auto* action = FindSequence(character, "find_ani_index_X8");
    if (!action) return usual;
    const int steps = static_cast<int>(action->sequence.size()) * 8;
    return ShowsBlow(character) ? steps : std::min(steps, usual);
}

// Gives twice the number of steps as a negative number: 6 steps give -12. Without a set or an
// action it is -1.
int Animator::find_ani_index_inverse(char_type& character) {
    constexpr int atOnce = -1;
    const auto& look = character.animation;
    if (!look.get_ani_object()) return atOnce;
    // Here the character itself changes: outside the BlowBegun phase it gets another blow, and
    // nothing is counted.
    if (character.identity.essen_flag >= 1 && look.action == Action::Attacking &&
        look.phase != Phase::BlowBegun) {
        ChooseOtherBlow(character);
        return atOnce;
    }
    const auto* action = FindAction(character, "find_ani_index_inverse");
    return action ? -2 * static_cast<int>(action->sequence.size()) : atOnce;
}

namespace {

// The pictures of an action in a set without blows. When the set doesn't have the action, another one stands in for
// it, which depends on how many actions there are.
const SpriteAction& ImageWithoutBlows(const SpriteSet& set, int number) {
    const auto& actions = set.actions;
    const int count = static_cast<int>(actions.size());
    if (const auto* action = FindAt(actions, number)) {
        if (HasPictures(*action)) return *action;
        const bool walks = AttacksAtOwnSpeed(set.id) && number == Action::Running && count > 1;
        return actions[walks ? Action::Walking : Action::Standing];
    }
    // Two to five actions give walking, six running, seven to nine rushing. Action 12 in a set of
    // eight is thus shown as rushing.
    if (number < 0 || count == 1 || count > 9) return actions[Action::Standing];
    return actions[count < 6 ? Action::Walking : count == 6 ? Action::Running : Action::Rushing];
}

} // namespace

const SpriteAction* Animator::find_ani_image(const char_type& character) const {
    const auto& look = character.animation;
    const auto pos = character.identity.pos;
    const SpriteSet* set = look.get_ani_object();
    if (!set) m_log.WriteOnce(static_cast<int>(pos), char_debug_dump(character));
    // The only case without a result; below, each path ends at some action.
    if (!set || set->actions.empty()) return nullptr;

    const auto& blows = BlowsOf(set);
    if (blows.empty()) return &ImageWithoutBlows(*set, look.action);

    const auto& actions = set->actions;
    const SpriteAction& standing = actions[Action::Standing];
    const int count = static_cast<int>(actions.size());
    // `line` is a fixed number by which the log tells these cases apart.
    const auto standInstead = [&](int line, int action) {
        m_log.WriteOnce(static_cast<int>(pos),
                        "line %d:find_ani_image pos %d, action %d, dir %d, maxSprite %d", line, pos, action,
                        look.dir, count);
        return &standing;
    };
    // Needed twice: for an attack, and at the end to stand in for an action without pictures.
    const auto* blow = FindAt(blows, look.m_lSubAttackAction);
    if (ShowsBlow(character) || (look.action == Action::Attacking && look.variant_flag)) {
        if (blow) return blow;
        m_log.WriteOnce(
            static_cast<int>(pos),
            "line %d:find_ani_image pos %d, action %d, m_lSubAttackAction %d, dir %d, maxSprite %d", 1075,
            pos, look.action, look.m_lSubAttackAction, look.dir, count);
        return &blows[0];
    }
    // Must come before the general search, which would look under dashing's own number.
    if (look.action == Action::Dashing) // looks like rushing
        return count > Action::Rushing ? &actions[Action::Rushing] : standInstead(1089, Action::Rushing);
    const auto* action = FindAt(actions, look.action);
    if (action && HasPictures(*action)) return action;
    // Comes before the test for a missing action, so that resting becomes standing without a log
    // entry.
    if (look.action == Action::Resting) return &standing;
    if (!action) return standInstead(1110, look.action);
    // The action exists but has no pictures. The chosen blow, or else the first, takes its place
    // if it has some.
    const SpriteAction& other = blow ? *blow : blows[0];
    return HasPictures(other) ? &other : &standing;
}

const SpriteAction* Animator::find_draw_ani_image(const char_type& character) const {
    const auto* image = find_ani_image(character);
    // An image also proves that there is a set with actions, which the lines below rely on.
    if (!image) return nullptr;

    const auto& look = character.animation;
    const auto& actions = look.get_ani_object()->actions;
    const bool walks = actions.size() > 1 && HasPictures(actions[Action::Walking]);
    const SpriteAction& walking = actions[walks ? Action::Walking : Action::Standing];
    // Dashing may lie beyond the set's actions, as find_ani_image has its own answer for it.
    if (look.action != Action::Dashing && look.action >= std::ssize(actions)) return &walking;

    // Some animals run as they walk. Whoever has only a single picture of running or rushing walks, too.
    const int shape = character.identity.essen_flag;
    if (look.action == Action::Running && shape >= 2 && shape < 6) return &walking;
    const bool hurries =
        look.action == Action::Running || look.action == Action::Rushing || look.action == Action::Dashing;
    // Looks at the chosen image, which may be a substitute: rushing with one frame per direction
    // becomes walking, with two it stays.
    return hurries && image->framesPerDirection <= 1 ? &walking : image;
}
