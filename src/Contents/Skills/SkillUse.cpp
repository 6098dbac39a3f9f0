/*
 * Turns key presses, clicks and the server's answers into requests for the hero's skills, with one
 * state for each class. A skill is first appointed, and the server's consent stores it in chosen.
 * Handlers of packets don't send the next request themselves: they set due, and Act takes it up in
 * the hero's next step, when the target and the hero's condition are known. The end of a skill
 * sets due again, which repeats a skill that is switched on. Timers move the gauges between the
 * server's reports.
 */
#include "Skills/SkillUse.h"

#include "Play/PlayController.h"
#include "Skills/Stances.h"
#include "World/Effects/Blows.h"

namespace {

constexpr TextId NotUsableNow{571, 11};

constexpr bool IsOneOf(std::initializer_list<int> numbers, int number) {
    return std::ranges::find(numbers, number) != numbers.end();
}

// While an attack skill is charging it hums, and when it is full the hero shouts.
void SoundOfStrike(World& world, int skill, float before, float now) {
    // Both sounds start when a limit is crossed, not while the gauge is above it. From 20 to 40
    // starts the hum; a jump from 20 to 100 only gives the shout.
    constexpr float audible = 30, full = 100;
    if (before < audible && now >= audible && now < full) world.sound.triggers[0] = true;
    const bool silent = IsOneOf({22, 25, 32, 42, 45, 52, 65, 85, 113, 120}, skill);
    if (before < full && now >= full && !silent) world.sounds.play_char_sound(world.hero());
}
void SoundOfDefence(World& world, int skill, float before, float) {
    // A gauge at 0 before the change means that a new charge begins. Later reports leave the
    // trigger alone.
    if (before == 0) world.sound.triggers[1] = skill == 88;
}
void SoundOfOther(World& world, int skill, float before, float) {
    if (before == 0) world.sound.triggers[2] = skill == GlowSkill || skill == SameGlowSkill;
}

} // namespace

// RowOf uses the class as an index into Rows, so the rows must stay in the order of SkillClass.
struct SkillUse::Row {
    SkillClass number;
    // Only RecvSkillEnd reads these. Kind 10, for example, is an attack for ClassOf but isn't in
    // the list, so its end is ignored there.
    std::initializer_list<int> kinds; // kinds of skills that end by themselves
    Key key;
    bool forHonest; // not available with a bad reputation
    void (*sound)(World&, int skill, float before, float now);
    void (SkillUse::*use)(HeroFrame&, Due);
};
// clang-format off
const SkillUse::Row SkillUse::Rows[] = {
    {SkillClass::Attack,  {1, 2, 3, 6, 7, 8, 9, 11, 12}, Key::F2, true,  SoundOfStrike,  &SkillUse::Strike},
    {SkillClass::Defence, {4, 13},                       Key::F3, false, SoundOfDefence, &SkillUse::Defend},
    {SkillClass::Other,   {5},                           Key::F4, true,  SoundOfOther,   &SkillUse::UseOther},
};
// clang-format on

const SkillUse::Row& SkillUse::RowOf(SkillClass of) { return At(Rows, of); }

// Kinds run from 1 to 15: 13 is defence, 5 is other, 10 is an attack, and 16 gives nothing. A null
// skill also gives nothing, which callers rely on.
std::optional<SkillClass> ClassOf(const SkillInfo* skill) {
    constexpr int kinds = 15;
    if (!skill || skill->kind < 1 || skill->kind > kinds) return {};
    if (IsOneOf({4, 13}, skill->kind)) return SkillClass::Defence;
    return skill->kind == 5 ? SkillClass::Other : SkillClass::Attack;
}

SkillUse::SkillUse(const GameTools& game, const SkillBook& book)
    : m_game{game}, m_book{book}, m_steps{game.world.clock, 20,
                                          [this] {
                                              // ChargeGauge::Step counts on this interval of 20
                                              // milliseconds for its speed.
                                              for (auto& state : m_states) state.gauge.Step();
                                              return true;
                                          }},
      m_seconds{game.world.clock, 1000, [this] { return MoveGauges(), true; }},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {71, 32, &SkillUse::RecvSkillAppointOk},
        {71, 33, &SkillUse::RecvSkillAppointError},
        {71, 71, &SkillUse::RecvSkillError},
        {71, 81, &SkillUse::RecvSkillEnd},
        {71, 92, &SkillUse::RecvSkillEnforceEnd},
    });
    m_places.Attach({
        {KeyPlace::MainBar, &SkillUse::OnKey},
        {MovePlace::HeroDone,
         [](SkillUse& use) {
             use.m_steps.Update();
             use.m_seconds.Update();
         }},
        {ResetPlace::MainButtons, &SkillUse::SwitchAllOff},
    });
    auto& steps = game.controller.steps;
    m_hooks = {steps.Add(HeroStep::HoldMove, [this](HeroFrame&) { TellHero(); }),
               steps.Add(HeroStep::Skills, [this](HeroFrame& frame) { Act(frame); }),
               m_world.OnDeath.Add([this] {
                   // Death drops the charge and the waiting request, but chosen and on remain, so
                   // the skill needn't be switched on again.
                   EndCharge(SkillClass::Attack);
                   m_states[SkillClass::Attack].due = Due::No;
               })};
}

// From level 2 the attack and other classes are locked. Defence never is, since its row isn't
// marked forHonest.
bool SkillUse::IsLocked(SkillClass of) const {
    constexpr int outlaw = 2;
    return RowOf(of).forHonest && m_world.hero().identity.pk_level >= outlaw;
}

// The key is blocked when the skill's button is.
bool SkillUse::IsButtonHeld(SkillClass of) const {
    // The classes 0 to 2 belong to the buttons MainF2 to MainF4. A button that doesn't exist
    // doesn't block its key.
    const auto& buttons = m_game.ui.buttons;
    const auto name = "WellPaper::MainF" + std::to_string(2 + static_cast<int>(of));
    return buttons.Exists(name) && buttons.GetButton(name)->IsLocked();
}

// A skill is toggled when its key is released, and only if it was pressed without Alt. The release
// clears pressed even while the button is held, so nothing is toggled later.
bool SkillUse::OnKey(const KeyEvent& key) {
    for (const Row& row : Rows) {
        if (row.key != key.key) continue;
        bool& pressed = m_states[row.number].pressed;
        if (key.pressed)
            pressed = !key.modifiers.alt;
        else if (std::exchange(pressed, false) && !IsButtonHeld(row.number))
            Toggle(row.number);
    }
    return false;
}

// Switching off sends nothing: the skill stays chosen, and Strike, Defend and UseOther stop
// repeating it because on is false. An empty place can't be switched on.
void SkillUse::Toggle(SkillClass of) {
    auto& state = m_states[of];
    const int skill = m_book.current()[of];
    if (IsLocked(of)) return;
    state.on = !state.on && skill != 0;
    if (state.on) SendSkillAppoint(skill, of);
}

// A class that has been neither switched on, allowed nor asked for sends nothing. For the others
// an empty place is sent as skill 0, and the server's answer to it clears chosen.
void SkillUse::FollowSet() {
    for (const SkillClass of : SkillClasses) {
        auto& state = m_states[of];
        const int skill = m_book.current()[of];
        if (skill == state.chosen) continue;
        if (state.on || state.chosen != 0 || state.asked != 0) SendSkillAppoint(skill, of);
        if (skill == 0) state.on = false;
    }
}

void SkillUse::Lose(int skill) {
    for (const SkillClass of : SkillClasses) {
        auto& state = m_states[of];
        if (state.chosen != skill) continue;
        state = {};
        // The lost skill may have changed the hero's pace, and its state, which would have led to
        // the end of that, is gone.
        if (of == SkillClass::Other) SetPace(m_world.hero(), UsualPace);
    }
}

// Resets only what the client knows; no request is sent.
void SkillUse::SwitchAllOff() {
    m_states = {};
    m_aimed = NoCharacter;
    m_world.sound.triggers = {};
}

// Tells the hero's controller how far the skills reach.
void SkillUse::TellHero() {
    const auto reach = [this](SkillClass of) {
        // Before the server has allowed a skill, the one in the set stands in, so that its reach
        // is known for the first click.
        const int skill = chosen(of) != 0 ? chosen(of) : m_book.current()[of];
        const auto* learned = m_book.Find(skill);
        return HeroSkills::Skill{.ready = skill != 0 && !IsLocked(of), .range = learned ? learned->range : 0};
    };
    m_game.controller.skills = {.attack = reach(SkillClass::Attack),
                                .support = IsOn(SkillClass::Defence) ? reach(SkillClass::Defence)
                                                                     : HeroSkills::Skill{},
                                .charging = gauge(SkillClass::Attack).charging()};
}

// The server only sends the first charge of a skill that isn't an attack. The client continues the gauge.
void SkillUse::MoveGauges() {
    const auto& effects = m_world.hero().effects;
    // While the hero is rooted or petrified, no gauge moves on.
    if (effects.Has(State::Rooted) || effects.Has(State::Petrified)) return;
    for (auto& state : m_states) {
        const auto* learned = m_book.Find(state.chosen);
        const auto* info = m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(state.chosen));
        // The test for a charge of 0 also prevents a division by zero below.
        if (!state.gauge.charging() || !learned || learned->charge == 0 || !info ||
            !IsOneOf({4, 5, 13, 14, 15}, info->kind))
            continue;
        // A charge of 5 seconds adds 20 percent each second, and Set stops at 100. As this
        // bypasses Charge, no sound is started.
        state.gauge.Set(state.gauge.percent() + 100.f / static_cast<float>(learned->charge));
    }
}

void SkillUse::Charge(SkillClass of, int skill, int percent) {
    auto& bar = m_states[of].gauge;
    // Read before Set, because the sounds depend on the step from the old value to the new one.
    const float before = bar.percent();
    bar.Set(static_cast<float>(percent));
    RowOf(of).sound(m_world, skill, before, bar.percent());
}

void SkillUse::EndCharge(SkillClass of) {
    m_states[of].gauge.Finish();
    At(m_world.sound.triggers, of) = false;
}

// The mana must suffice for one more use; otherwise RecvSkillEnd returns the hero to the usual
// pace.
bool SkillUse::KeepsPace(int skill) const {
    const auto* learned = m_book.Find(skill);
    return IsOn(SkillClass::Other) && !IsLocked(SkillClass::Other) && learned &&
           m_world.own.mana >= static_cast<std::uint32_t>(learned->mana) &&
           IsOneOf({109, 110, 141, 258}, skill);
}

// For a right click the attack skill in the set needn't be switched on; a skill that helps others must be. Neither
// waits until the server has allowed it.
bool SkillUse::TakeToHand(SkillClass of) {
    const auto& state = m_states[of];
    if (IsLocked(of)) return false;
    const int skill = m_book.current()[of];
    // Asks only when nothing is allowed or awaited, so repeated clicks don't repeat the request.
    // It sets asked, which the return below sees through the reference.
    if (state.chosen == 0 && state.asked == 0 && skill != 0) SendSkillAppoint(skill, of);
    return state.chosen != 0 || state.asked != 0;
}

void SkillUse::Act(HeroFrame& frame) {
    const auto& look = frame.hero.animation;
    // Returning here leaves due as it is, so a waiting request survives until a later step.
    if (look.action == Action::Dying || look.phase == Phase::Dead)
        return;                                            // a shield has to wait until the hero has stood up
    if (frame.hero.motion.moving()) m_aimed = NoCharacter; // the player has given up the target
    const char_type* target = frame.target;
    // An ordinary blow brings the attack skill along only if that is switched on and already
    // allowed.
    const bool joins =
        frame.attacks == HeroPlan::Means::Blow && IsOn(SkillClass::Attack) && chosen(SkillClass::Attack) != 0;
    if (target && frame.skill == HeroFrame::Strikes) {
        if (frame.hostile && TakeToHand(SkillClass::Attack)) StrikeAt(*target);
        // The targets are reset even when nothing was sent, so one click doesn't go on striking.
        m_game.controller.play_reset_targets();
    } else if (target && frame.skill == HeroFrame::Supports) {
        const bool self = PlainId(target->id()) == m_world.own.user_id;
        if (!self && frame.hero.animation.action != Action::Resting && TakeToHand(SkillClass::Defence))
            SendSkillCommandSub42(PlainId(target->id()));
    } else if (target && (joins || frame.attacks == HeroPlan::Means::Skill) &&
               TakeToHand(SkillClass::Attack)) {
        StrikeAt(*target);
    }
    // due is cleared before the lock is tested, so a request that comes up while the class is
    // locked is dropped, not postponed.
    for (const Row& row : Rows)
        if (const Due due = std::exchange(m_states[row.number].due, Due::No);
            due != Due::No && !IsLocked(row.number))
            (this->*row.use)(frame, due);
}

// An answer goes to the target remembered in m_aimed, even if the skill is switched off. A
// repetition takes the present target and needs the skill switched on.
void SkillUse::Strike(HeroFrame& frame, Due due) {
    const bool again = due == Due::Again;
    // After a skill from afar the hero doesn't fight, and waits for another click.
    if (again && !(IsOn(SkillClass::Attack) && frame.plan.fights)) return;
    const char_type* target = again ? frame.target : m_world.characters.find_char_index(m_aimed);
    if (!target) return;
    const auto* learned = m_book.Find(chosen(SkillClass::Attack));
    // A skill with a range of 5 sends one request; one with a range of 1, or one not in the book,
    // sends two.
    for (int times = learned && learned->range > 1 ? 1 : 2; times > 0; --times) StrikeAt(*target);
}

void SkillUse::Defend(HeroFrame&, Due) {
    // This value takes the place of a character's number when the skill is meant for the hero.
    constexpr std::uint32_t onHero = ~0u;
    if (IsOn(SkillClass::Defence)) SendSkillCommandSub42(onHero);
}

void SkillUse::UseOther(HeroFrame&, Due) {
    if (IsOn(SkillClass::Other)) m_game.net.game().Send({71, 43});
}

void SkillUse::StrikeAt(const char_type& target) {
    constexpr int untouchable = 6;
    const auto& look = target.animation;
    // Cleared first, so that a dead or untouchable target isn't remembered. It is set again before
    // the request, and so stays set even if SendSkillAttackRequest sends nothing.
    m_aimed = NoCharacter;
    if (look.action == Action::Dying || look.phase == Phase::Dead)
        return m_game.controller.play_reset_targets();
    if (target.role.special_state == untouchable) return;
    m_aimed = target.id();
    SendSkillAttackRequest(target);
}

void SkillUse::SendSkillAttackRequest(const char_type& target) {
    // 0 for a monster and 1 for anyone else; the same number goes into the wish and the packet.
    const int type = !IsMonster(target.id());
    AttackWish wish{
        .target = PlainId(target.id()), .use = type ? AttackUse::Player : AttackUse::Monster, .skill = type};
    if (m_game.world.ask.worksAtTrade() || !m_game.controller.attack.Prepare(wish) ||
        wish.target == m_world.own.user_id)
        return;
    m_world.log.WriteOnce(static_cast<int>(wish.target),
                          "[::SEND::] [P_SKILL_COMMAND - P_SKILL_ATTACK] type %d id %d", type, wish.target);
    m_game.net.game().Send(PacketWriter{71, 41}.u8(type).u32(wish.target));
}

void SkillUse::SendSkillCommandSub42(std::uint32_t target) {
    m_game.net.game().Send(PacketWriter{71, 42}.u32(target));
}

void SkillUse::SendSkillAppoint(int skill, SkillClass of) {
    m_world.log.Print("SEND::P_SKILL_APPOINT 무공 시리얼 %d ", skill);
    // Noted at once, so that TakeToHand doesn't ask again before the answer comes.
    m_states[of].asked = skill;
    // Set and class count from 1 in the packet: the first set and the class Other are sent as 1
    // and 3.
    m_game.net.game().Send(PacketWriter{71, 31}.u16(skill).u8(m_book.set + 1).u8(static_cast<int>(of) + 1));
}

void SkillUse::RecvSkillAppointOk(PacketReader in) {
    const int skill = in.u16();
    const int number = in.skip(1).u8(); // 1 to 3
    // Skill 0 confirms an emptied place. It has no data to derive a class from, so the packet's
    // number is used, after a check because it becomes an index.
    if (skill == 0) {
        if (number < 1 || number > std::ssize(SkillClasses)) return;
        const auto of = static_cast<SkillClass>(number - 1);
        m_states[of].chosen = 0;
        return EndCharge(of);
    }
    const auto of = ClassOf(m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill)));
    if (!of) return;
    m_states[*of].chosen = skill;
    m_states[*of].asked = 0;
    EndCharge(*of);
    // Lets the next Act send the first request, provided the skill is switched on.
    m_states[*of].due = Due::Again;
}

// The server has refused to make the skill ready.
void SkillUse::RecvSkillAppointError() {
    m_world.Tell(NotUsableNow, NoticeColour::BrightRed);
    // The handler gets no packet to read the class from, so it ends the waiting of all three. A
    // class stays on only if its allowed skill is the one in the set.
    for (const SkillClass of : SkillClasses) {
        auto& state = m_states[of];
        state.asked = 0;
        if (state.chosen != m_book.current()[of]) state.on = false;
    }
}

void SkillUse::RecvSkillError(PacketReader in) {
    // Only an error for class number 3 matters here: it cancels the waiting repetition but leaves
    // the skill switched on.
    if (in.u8() == static_cast<int>(SkillClass::Other) + 1) m_states[SkillClass::Other].due = Due::No;
}

void SkillUse::RecvSkillEnd(PacketReader in) {
    const int skill = in.u16();
    const auto* info = m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill));
    const auto of = ClassOf(info);
    // The test of the class comes first because info can be null, and ClassOf gives nothing for
    // null.
    if (!of || !IsOneOf(RowOf(*of).kinds, info->kind)) return;
    m_states[*of].due = Due::Again;
    EndCharge(*of);
    if (*of != SkillClass::Other) return;
    char_type& hero = m_world.hero();
    // A skill that is about to be repeated keeps its pace, so the hero doesn't slow down between
    // two uses.
    if (!KeepsPace(skill)) SetPace(hero, UsualPace);
    // Skills listed in Glows have an effect under their own number; for the rest the one of
    // GlowSkill is stopped.
    stop_char_effect(m_world, std::ranges::count(Glows, skill) > 0 ? skill : GlowSkill, hero);
}

void SkillUse::RecvSkillEnforceEnd(PacketReader in) {
    const auto* info = m_world.data.skills.FindSkillInfo(in.u16());
    if (info && info->kind == Assault) m_game.controller.play_reset_targets();
}
