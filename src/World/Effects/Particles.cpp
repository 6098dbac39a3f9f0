/*
 * Keeps two pools, lights and damage numbers, and moves both by the clock. New lights pass through
 * Start, which gives them a random start time and drops them when their use has reached its limit.
 * Move first adds the lights that characters give off by themselves, then steps whatever is due
 * until its move function ends it. Sparks and circling lights also end when their owner is gone,
 * because their positions are relative to it.
 */
#include "World/Effects/Particles.h"

#include "World/World.h"

#include <cmath>
#include <numbers>

namespace {

// These functions return whether the particle lives on. Here it brightens up fully and then fades.
bool Shine(Particle& particle, int steps) {
    // Life 31 gives alpha 248, life 32 gives 255 and life 63 gives 7; life 64 ends it. A sparkle,
    // with one life per step of 20 ms, thus lasts 64 steps or 1.28 seconds.
    particle.life += steps;
    const int light = 8 * particle.life;
    particle.alpha = light < 256 ? light : 511 - light;
    return light < 505;
}

bool MoveSparkle(Particle& particle, const char_type*) {
    particle.at = particle.at + particle.speed;
    particle.angle += 0.001f;
    return Shine(particle, 1);
}

// Falls ever more slowly while drifting towards the owner's axis. The speed drops from 4 to 2.8 in
// about 24 steps, in which alpha reaches 255; then it fades by 8 a step and ends about 30 steps
// later, still above the foot.
bool MoveSpark(Particle& particle, const char_type*) {
    particle.at = {particle.at.x * 0.97f, particle.at.y + particle.speed.y};
    particle.speed.y -= 0.05f;
    particle.size *= 0.99f;
    ++particle.life;
    const bool grows = particle.speed.y > 2.8f;
    particle.alpha = std::min(particle.alpha + (grows ? 16 : -8), 255);
    return grows || particle.alpha >= 16;
}

// It ends sooner when its owner walks.
bool MoveState(Particle& particle, const char_type* owner) {
    // A missing owner counts as standing. The light then lasts 32 steps, against 13 while the
    // owner walks.
    const bool walks = owner && owner->motion.moving();
    particle.at.y += 0.5f;
    return Shine(particle, walks ? 5 : 2);
}

// The distance in at.x also serves as the timer. From 60 it takes 24 steps to reach 36, while
// alpha climbs from 8 to 104; then 23 fading steps bring it to 12, which ends it. OnSpiral undoes
// these same changes of angle, distance and height, so both must be altered together.
bool MoveSpiral(Particle& particle, const char_type*) {
    particle.angle += 10;
    particle.at.x -= 1;
    particle.at.y *= 0.95f;
    const bool grows = particle.at.x > 35;
    particle.alpha += grows ? 4 : -4;
    if (!grows) particle.size -= 0.1f;
    return grows || particle.alpha >= 16;
}

struct Rule {
    int most;
    Milliseconds interval;
    bool (*move)(Particle&, const char_type* owner);
    bool follows; // moves with its owner
};
// Indexed by Particle::Use, so the rows must keep the order of that enum. The limits hold for all
// characters together: no more than five Orbit lights exist at once.
constexpr std::array<Rule, Particle::Count> Rules = {{
    {32, 20, MoveSparkle, false},
    {32, 20, MoveSpark, true},
    {128, 20, MoveState, false},
    {128, 20, MoveState, false},
    {5, 40, MoveSpiral, true},
    {32, 40, MoveSpiral, true},
    {32, 40, MoveSpiral, true},
    {32, 40, MoveSpiral, true},
}};

PointF Scattered(Random& random, int width, int height) {
    return {static_cast<float>(random.Below(width) - width / 2),
            static_cast<float>(random.Below(height) - height / 2)};
}

// Alpha climbs from 16 to 176 in 20 steps, holds for 6 and then loses 32 a step. The 32nd step
// takes it below 16 and ends the text, after nearly a second at 30 ms a step.
bool Rise(DamageText& text) {
    constexpr PointF up{0, -2}, down{0, 2}, left{-3, 0};
    if (text.life < 20) text.alpha = std::min(text.alpha + 8, 255);
    if (text.life > 25) text.alpha -= 32;
    ++text.life;
    text.at = text.at + (text.kind == DamageText::Falling    ? down
                         : text.kind == DamageText::Drifting ? left
                                                             : up);
    text.scale += 0.2f;
    return text.alpha >= 16;
}

// False when the next step isn't due yet. Steps follow the clock, however long a frame takes, so several can be due
// at once. After a pause they go on from there.
template <typename T>
bool BeginStep(T& one, Milliseconds now, Milliseconds interval) {
    // With interval 30, last step 1000 and now 1100, three steps run and 10 ms carry over. At 1500
    // only one runs and the rest is dropped. The same rule brings a new entry, whose `stepped` is
    // 0, up to the present at its first step.
    constexpr Milliseconds pause = 200;
    if (now < one.starts || now < one.stepped + interval) return false;
    one.stepped += interval;
    if (now >= one.stepped + pause) one.stepped = now;
    return true;
}

} // namespace

PointF Particle::OnSpiral(int stepsAgo) const {
    const auto back = static_cast<float>(stepsAgo);
    const float turned = (angle - 10 * back) * std::numbers::pi_v<float> / 180;
    const float far = at.x + back, height = at.y / std::pow(0.95f, back);
    // Halving the sine flattens the circle into an ellipse seen from above. Height is subtracted
    // because y grows downwards.
    return {far * std::cos(turned), far * std::sin(turned) / 2 - height};
}

void Particles::Start(World& world, Particle particle, Milliseconds latest) {
    // Particles that still wait for their start count towards the limit too.
    if (std::ranges::count(m_particles, particle.use, &Particle::use) >= Rules[particle.use].most) return;
    particle.starts = world.now() + static_cast<Milliseconds>(world.random.Below(static_cast<int>(latest)));
    m_particles.push_back(particle);
}

void Particles::spawn_char_particles(World& world, const char_type& on, int kind, int count) {
    const PointF middle = FootOf(on, world.view.camera) - PointF{0, 48};
    for (int left = std::min(count, Rules[Particle::Sparkle].most); left > 0; --left)
        Start(world,
              {.use = Particle::Sparkle,
               .kind = kind,
               .owner = on.id(),
               .at = middle + Scattered(world.random, 16, 63),
               .speed = {0, -1}},
              1000);
}

void Particles::spawn_sparks(World& world, const char_type& on, int count) {
    for (int left = std::min(count, Rules[Particle::Spark].most); left > 0; --left)
        Start(world,
              {.use = Particle::Spark,
               .owner = on.id(),
               .at = Scattered(world.random, 90, 1) - PointF{0, 200},
               .speed = {0, 4},
               .size = 16},
              count > 1 ? 500 : 0);
}

void Particles::spawn_particles(World& world, const char_type& on, int group, int count) {
    // Each of the three groups has its own use, and so its own limit, and its number is also its
    // picture.
    if (group < 0 || group >= Particle::Count - Particle::Spiral) return;
    const auto use = static_cast<Particle::Use>(Particle::Spiral + group);
    for (int left = std::min(count, Rules[use].most); left > 0; --left)
        StartCircling(world, use, group, on, count > 1 ? 500 : 0);
}

void Particles::StartCircling(World& world, Particle::Use use, int picture, const char_type& on,
                              Milliseconds latest) {
    Start(world,
          {.use = use,
           .kind = picture,
           .owner = on.id(),
           .at = {60, static_cast<float>(100 + world.random.Below(32))},
           .speed = {},
           .size = 24,
           .angle = static_cast<float>(10 * world.random.Below(36)),
           .alpha = 8},
          latest);
}

// These start without being asked for, on every visible character.
void Particles::StartStates(World& world) {
    if (!m_states.Tick(world.now())) return;
    for (const char_type& character : world.characters.all()) {
        const auto picture = character.identity.pos;
        // For such monsters the glow takes the place of the equipment light, even if `equip` is
        // set.
        const bool glows = IsMonster(character.id()) && picture >= 80 && picture <= 83;
        const bool sparkles = character.effects.equip != 0 || glows;
        if ((!sparkles && character.effects.orbit == 0) || !character.placed() || character.fade.gone())
            continue;
        const Point at = character.screen() + character.anchor;
        if (!GameView.contains(at)) continue;
        // Orbit counts from 1 and pictures from 0. Once the limit is reached, further requests
        // have no effect until an older light ends.
        if (character.effects.orbit > 0)
            StartCircling(world, Particle::Orbit, character.effects.orbit - 1, character, 500);
        if (!sparkles) continue;
        Start(world,
              {.use = glows ? Particle::Glow : Particle::State,
               .kind = glows ? static_cast<int>(picture) : character.effects.equip,
               .owner = character.id(),
               .at = FootOf(character, world.view.camera) - PointF{0, 32} + Scattered(world.random, 80, 16),
               .speed = {}},
              1000);
    }
}

void Particles::add_damage_text(World& world, int kind, int value, const char_type& over,
                                Milliseconds delay) {
    if (m_texts.size() == MostTexts) return;
    // Half of this is the distance above the middle of the box: 20 pixels, or 40 for a sum, which
    // keeps the sum clear of the single hits.
    const int above = kind == DamageText::Sum ? 80 : 40;
    m_texts.push_back({.kind = kind,
                       .value = value,
                       .at = FootOf(over, world.view.camera) +
                             PointF{0, static_cast<float>(over.box.top + over.box.bottom - above) / 2},
                       .starts = world.now() + delay});
    // The painter draws in list order, so the largest y, which is lowest in the view, comes first.
    // Texts at equal height keep the order in which they were added.
    std::ranges::stable_sort(m_texts, std::greater{}, [](const DamageText& text) { return text.at.y; });
}

void Particles::Move(World& world) {
    const auto now = world.now();
    StartStates(world);
    std::erase_if(m_particles, [&](Particle& particle) {
        const Rule& rule = Rules[particle.use];
        while (BeginStep(particle, now, rule.interval)) {
            // The owner is looked up again for each step, as it can vanish during a particle's
            // life; uses that don't follow it go on with null.
            const auto* owner = world.characters.find_char_index(particle.owner);
            if ((rule.follows && !owner) || !rule.move(particle, owner)) return true;
        }
        return false;
    });
    std::erase_if(m_texts, [&](DamageText& text) {
        while (BeginStep(text, now, 30))
            if (!Rise(text)) return true;
        return false;
    });
}
