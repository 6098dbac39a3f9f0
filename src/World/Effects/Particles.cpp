#include "World/Effects/Particles.h"

#include "World/World.h"

namespace {

constexpr Milliseconds StepTime = 20;

// Says whether it goes on.
bool Sparkle(Particle& particle) {
    particle.at = particle.at + particle.speed;
    particle.angle += 0.001f;
    const int light = 8 * ++particle.life;
    particle.alpha = light < 256 ? light : 511 - light;
    return light < 505;
}

bool Spark(Particle& particle) {
    particle.at.y -= particle.speed.y;
    particle.speed.y -= 0.05f;
    particle.size *= 0.99f;
    ++particle.life;
    const bool grows = particle.speed.y > 2.8f;
    particle.alpha = std::min(particle.alpha + (grows ? 16 : -8), 255);
    return grows || particle.alpha >= 16;
}

bool Rise(DamageText& text) {
    constexpr PointF Up{0, -2}, Down{0, 2}, Left{-3, 0};
    if (text.life < 20) text.alpha = std::min(text.alpha + 8, 255);
    if (text.life > 25) text.alpha -= 32;
    ++text.life;
    text.at = text.at + (text.kind == DamageText::Falling    ? Down
                         : text.kind == DamageText::Drifting ? Left
                                                             : Up);
    text.scale += 0.2f;
    return text.alpha >= 16;
}

// One step when it is time. Says whether it goes on.
template <typename T>
bool IsOver(T& one, Milliseconds now, Milliseconds interval, bool (*step)(T&)) {
    if (now < one.starts || now < one.stepped + interval) return false;
    one.stepped = now;
    return !step(one);
}

} // namespace

void Particles::Start(World& world, Particle particle, int count, PointF (*scatter)(Random&)) {
    const auto playing = static_cast<int>(std::ranges::count(m_particles, particle.use, &Particle::use));
    const PointF at = particle.at;
    const int latest = particle.use == Particle::Sparkle ? 1000 : count > 1 ? 500 : 0;
    for (int left = std::min(count, Particle::Most - playing); left > 0; --left) {
        particle.at = at + scatter(world.random);
        particle.starts = world.now() + static_cast<Milliseconds>(world.random.Below(latest));
        m_particles.push_back(particle);
    }
}

void Particles::spawn_char_particles(World& world, const char_type& on, int kind, int count) {
    const Particle sparkle{.use = Particle::Sparkle,
                           .kind = kind,
                           .owner = on.id(),
                           .at = FootOf(on, world.view.camera) - PointF{0, 48},
                           .speed = {0, -1}};
    Start(world, sparkle, count, [](Random& random) {
        return PointF{static_cast<float>(random.Below(16) - 8), static_cast<float>(random.Below(63) - 31)};
    });
}

void Particles::spawn_sparks(World& world, const char_type& on, int count) {
    const Particle spark{.use = Particle::Spark, .owner = on.id(), .at = {}, .speed = {0, 4}, .size = 16};
    Start(world, spark, count, [](Random& random) {
        return PointF{static_cast<float>(random.Below(90) - 45), 0};
    });
}

void Particles::add_damage_text(World& world, int kind, int value, const char_type& over,
                                Milliseconds delay) {
    if (m_texts.size() == MostTexts) return;
    m_texts.push_back({.kind = kind,
                       .value = value,
                       .at = FootOf(over, world.view.camera) +
                             PointF{0, static_cast<float>(std::min(over.box.top - over.anchor.y, -40))},
                       .starts = world.now() + delay});
    std::ranges::stable_sort(m_texts, std::greater{}, [](const DamageText& text) { return text.at.y; });
}

void Particles::Move(World& world) {
    const auto now = world.now();
    std::erase_if(m_particles, [&](Particle& particle) {
        if (particle.use == Particle::Spark && !world.characters.find_char_index(particle.owner)) return true;
        return IsOver(particle, now, StepTime, particle.use == Particle::Spark ? Spark : Sparkle);
    });
    std::erase_if(m_texts, [&](DamageText& text) { return IsOver(text, now, 30, Rise); });
}
