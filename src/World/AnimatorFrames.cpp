/*
 * Moves a character's action on by one step at a time and finds the picture for the step it has
 * reached. Advance checks the clock, asks NextStep where to go and then fits the answer to the
 * pictures at hand. FrameOf changes nothing, so drawing doesn't affect the pace.
 */
#include "World/Animator.h"

#include "World/SpriteActions.h"

namespace {

bool IsSiegeWeapon(const char_type& character) {
    // The picture number alone doesn't decide; the id must also be one of those that the client
    // gives out itself.
    return IsLocalObject(character.id()) && character.identity.pos == 26;
}

// The actions of siege weapons and of four creatures start again with the first step, whatever mark their pictures have.
bool IgnoresMarks(const char_type& character) {
    const auto picture = character.identity.pos;
    return (picture >= 354 && picture <= 357) || IsSiegeWeapon(character);
}

// The death of these two is shown again and again.
bool RepeatsDeath(std::uint32_t picture) { return picture == 355 || picture == 357; }

// The step with which an action starts again when the character has an animal's shape.
int RepeatOfShape(const char_type& character) {
    const auto& who = character.identity;
    const auto& look = character.animation;
    switch (look.action) {
    case Action::Walking:
    case Action::Running:
        return who.essen_flag < 5 && !look.wearsCostume() ? 3 : 0;
    case Action::Rushing:
    case Action::Dashing:
        return who.essen_flag < 5 && !look.wearsCostume() ? 3 : 5;
    case Action::Resting:
        // NextStep comes here with a flag of at least 1, so this means 1 to 5.
        if (who.essen_flag < 6 && !who.bSpecialChar) return 0;
        return who.sex == 0 ? 8 : who.sex == 1 ? 3 : look.frame;
    default:
        return 0;
    }
}

} // namespace

void Animator::Advance(char_type& character) {
    auto& look = character.animation;
    if (IsGroundItem(character.id())) look.action = Action::Standing;
    const Milliseconds now = m_clock.GetElapsedMs();
    if (IsEffectObject(character.id()) || now < look.began + look.intervals[look.action_timer]) return;
    // The interval counts from now and not from when the step was due, so a late call makes one
    // step: 350 ms at an interval of 100 still moves on by one.
    look.began = now;
    ++look.frame_tick;

    const auto* action = find_draw_ani_image(character);
    if (!action || action->sequence.empty()) return;
    look.frame = NextStep(character, *action);
    // Other pictures may have fewer steps. If the last step is to stay, their last step is shown.
    const int steps = static_cast<int>(action->sequence.size());
    if (look.frame >= steps) look.frame = look.frame_flag ? steps - 1 : 0;
    // A negative entry is a jump: -2 leads to step 2. Frames below 0 are waiting steps and can't
    // index the sequence.
    if (look.frame >= 0 && action->sequence[look.frame] < 0) look.frame = -action->sequence[look.frame];
}

int Animator::NextStep(char_type& character, const SpriteAction& action) {
    auto& look = character.animation;
    const int last = static_cast<int>(action.sequence.size()) - 1;
    const bool shifted = character.identity.essen_flag >= 1;
    const bool stays = look.frame_flag != 0;
    const bool marked = !IgnoresMarks(character);

    // Step 0 chooses one of two runs. With the mark at 5 and 8 as the last step, one run goes 0, 1
    // to 4, 8 and the other 0, 5 to 8; both stay on the last step.
    if (!shifted && marked && action.marker == SpriteAction::Branches && look.frame >= 0) {
        if (look.frame == 0) return m_random.Below(2) ? action.markerPosition : 1;
        return look.frame == action.markerPosition - 1 || look.frame >= last ? last : look.frame + 1;
    }
    if (look.frame < last) return look.frame + 1;

    // This comes before the test for staying, so a siege weapon returns to standing even if its
    // last step would otherwise be kept.
    if (IsSiegeWeapon(character) && look.action == Action::Attacking) {
        look.BeginToStand(m_clock.GetElapsedMs());
        return 0;
    }
    const bool repeats = RepeatsDeath(character.identity.pos) && look.action == Action::Dying;
    if (stays && !repeats) return look.frame;
    if (shifted && look.action == Action::Attacking) {
        ChooseBlow(character);
        look.Begin(Action::Attacking, AttackTimer(character), m_clock.GetElapsedMs());
        look.phase = Phase::Fighting;
        return 0;
    }
    if (shifted) return RepeatOfShape(character);
    // With six steps and the mark at 2, the action runs 0 to 5 and then 2 to 5 again and again.
    return marked && action.marker == SpriteAction::Repeats ? action.markerPosition : 0;
}

const ImgRecord* Animator::FrameOf(const char_type& character) const {
    const auto& look = character.animation;
    const bool seen = !IsEffectObject(character.id()) && look.get_ani_object();
    const auto* action = seen ? find_draw_ani_image(character) : nullptr;
    if (!action) return nullptr;
    const int last = static_cast<int>(action->sequence.size()) - 1;
    // An empty sequence makes last -1, and std::clamp needs an upper bound that isn't below the
    // lower one.
    const int step = std::clamp(look.frame, 0, std::max(last, 0));
    return &action->Frame(look.dir, last < 0 ? 0 : action->sequence[step]);
}
