/*
 * Turns each reported blow into a timeline that can be asked for any moment. Take stores the
 * fighters' health before and after the blow and the time it was struck; the other methods only
 * compute from these, so poses, bars and effects agree. Nothing has to be advanced from frame to
 * frame. A blow between other beasts begins a new battle.
 */
#include "BeastWar/Battle.h"

#include <algorithm>

namespace {

// A blow's steps, counted from its beginning.
constexpr Milliseconds Arrives = 350, Hits = 600, TurnsBack = 900, IsBack = 1250, EffectEnds = 1000;
constexpr Milliseconds FlinchEnds = 950, FallEnds = 1300, Breath = 1200;
// The game counts fades in frames.
constexpr Milliseconds Frame = 33;
constexpr int FadeInStep = 5, LossStep = 20;

constexpr int LeftPlace = 240, RightPlace = 560, Ground = 320, FlyingHeight = 20;
constexpr int Distance = 95; // between two beasts when one strikes the other

// The share of a span that has passed, from 0 to 1. The two early returns also cover an empty
// span, so there is no division by zero.
float Part(Milliseconds now, Milliseconds from, Milliseconds to) {
    if (now <= from) return 0;
    return now >= to ? 1 : static_cast<float>(now - from) / static_cast<float>(to - from);
}
// After 330 ms, 10 frames have passed, which makes 200 with a step of 20. The limit of 255 keeps
// the result usable as an alpha value.
int Steps(Milliseconds age, int step) {
    return static_cast<int>(std::min<Milliseconds>(age / Frame * static_cast<Milliseconds>(step), 255));
}

} // namespace

BeastBlow BeastBlow::Read(PacketReader in) {
    BeastBlow blow;
    // The fields are read in the order in which they are written here, which must be that of the
    // packet.
    blow.attacker = {.beast = ReadBeast(in), .most = in.i16(), .health = in.i16(), .move = in.u16()};
    in.skip(2); // the damage, which the target's health tells, too
    blow.mighty = in.u16() == 1;
    blow.target = {.beast = ReadBeast(in), .most = in.i16(), .health = in.i16(), .move = in.u16()};
    blow.seconds = in.i32();
    return blow;
}

bool Battle::IsBetween(int attacker, int target) const {
    const int left = beast(Left), right = beast(Right);
    return hasBegun() && ((left == attacker && right == target) || (left == target && right == attacker));
}

// Two beasts of the same number can only be told apart by their turns.
void Battle::Take(const BeastBlow& blow, Milliseconds now) {
    const auto& [attacker, target, mighty, seconds] = blow;
    if (!IsBetween(attacker.beast, target.beast)) {
        // The first report comes with the blow already counted. The target therefore starts with
        // its full health, so that its bar can drop: from 300 to 240, for example.
        m_attacker = Left;
        m_fighters = {Fighter{.beast = attacker.beast, .health = attacker.health},
                      Fighter{.beast = target.beast, .health = target.most}};
        m_began = now;
    } else if (attacker.beast == target.beast)
        m_attacker = m_attacker == Left ? Right : Left;
    else
        m_attacker = beast(Left) == attacker.beast ? Left : Right;

    const auto update = [](Fighter& fighter, const BeastBlow::Fighter& told) {
        // Must come first, as the old health is overwritten below.
        fighter.before = fighter.health;
        fighter.most = told.most;
        fighter.health = told.health;
    };
    update(m_fighters[m_attacker], attacker);
    update(m_fighters[m_attacker == Left ? Right : Left], target);
    // An ordinary move is limited to the last act before the mighty one, so a high number can't
    // look like a mighty blow.
    m_act = mighty ? MightyBlow : Strike + std::min(attacker.move, MightyBlow - Strike - 1);
    m_struck = now;
    m_turnEnds = Deadline::In(seconds, now);
}

Battle::Pose Battle::PoseOf(Side side, Milliseconds now) const {
    const auto place = [this](Side of) {
        const bool flies = BreedOf(beast(of)) == Breed::Phoenix;
        return Point{of == Left ? LeftPlace : RightPlace, Ground - (flies ? FlyingHeight : 0)};
    };
    // The resting pose repeats every 1200 ms. It also serves for the times before and after a
    // blow.
    Pose pose{.progress = Part(now % Breath, 0, Breath), .at = place(side)};
    if (!hasBegun()) return pose;
    const Milliseconds age = now > m_struck ? now - m_struck : 0;
    if (side == m_attacker) {
        if (age >= IsBack) return pose;
        const int to = side == Left ? RightPlace - Distance : LeftPlace + Distance;
        // Rises to 1 in 350 ms, stays there until 900 and is back at 0 after 1250. The next step
        // smooths it, so the beast starts and stops gently: after 175 ms the left one has gone 112
        // of its 225 pixels.
        const float near = age < TurnsBack ? Part(age, 0, Arrives) : 1 - Part(age, TurnsBack, IsBack);
        pose.at.x += static_cast<int>(static_cast<float>(to - pose.at.x) * near * near * (3 - 2 * near));
        if (age >= Arrives && age < TurnsBack)
            pose.act = m_act, pose.progress = Part(age, Arrives, TurnsBack);
        return pose;
    }
    if (age < Hits) return pose;
    // Comes before the flinch, which a defeated beast would otherwise show first. Its progress
    // stays at 1, so the beast remains down.
    if (IsDefeated(side)) return {Fall, Part(age, Hits, FallEnds), pose.at};
    if (age < FlinchEnds && m_fighters[side].health < m_fighters[side].before)
        return {Flinch, Part(age, Hits, FlinchEnds), pose.at};
    return pose;
}

// A beast that never had any health has an empty bar.
Battle::Health Battle::HealthOf(Side side, Milliseconds now) const {
    const Fighter& fighter = m_fighters[side];
    if (fighter.most <= 0) return {};
    const auto share = [&](int health) {
        return std::clamp(static_cast<float>(health) / static_cast<float>(fighter.most), 0.f, 1.f);
    };
    const Milliseconds hit = m_struck + Hits;
    // Until the blow hits, the bar shows the old health. Then 240 of 300, after 300, gives 0.8
    // left and 0.2 that fades; health that has risen gives no lost part.
    if (now < hit) return {.left = share(fighter.before)};
    const float left = share(fighter.health);
    return {left, std::max(share(fighter.before) - left, 0.f), 255 - Steps(now - hit, LossStep)};
}

int Battle::FadeIn(Milliseconds now) const {
    return m_began && now > *m_began ? Steps(now - *m_began, FadeInStep) : 0;
}

std::optional<float> Battle::Impact(Milliseconds now) const {
    if (!hasBegun() || now < m_struck + Hits || now >= m_struck + EffectEnds) return {};
    const Fighter& target = m_fighters[m_attacker == Left ? Right : Left];
    if (target.health >= target.before) return {}; // the blow has missed
    return Part(now - m_struck, Hits, EffectEnds);
}

// Lasts until the attacker is back in its place, not just until the blow hits.
bool Battle::IsCharging(Milliseconds now) const {
    return hasBegun() && now >= m_struck && now < m_struck + IsBack;
}

std::optional<int> Battle::Countdown(Milliseconds now) const {
    const int left = SecondsLeft(now);
    return left >= 2 && left <= 5 ? std::optional{left} : std::nullopt;
}

// Narrower than the countdown: at 5 the figure is already shown, but a choice counts only from 4
// to 2.
bool Battle::MayChoose(Milliseconds now) const {
    const int left = SecondsLeft(now);
    return left >= 2 && left <= 4;
}
