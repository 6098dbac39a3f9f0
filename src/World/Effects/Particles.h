#pragma once
// Small lights that rise, and the numbers of hits. They keep their place in the zone.
//
//     particles.spawn_char_particles(world, hero, 10, 8);                   // eight white ones
//     particles.add_damage_text(world, DamageText::Red, 120, wolf, 500); // half a second from now

#include "Platform/Geometry.h"
#include "Support/Clock.h"
#include "World/CharacterId.h"

#include <cstdint>
#include <span>
#include <vector>

class char_type;
class Random;
struct World;

struct Particle {
    enum Use : std::uint8_t {
        Sparkle, // round somebody
        Spark,   // from high over his head into him
        State,   // while what he wears has power
        Glow,    // of some monsters
        Spiral,  // from over his head down to his feet, in one of three groups
        Count = Spiral + 3
    };

    Use use;
    int kind = 0; // of a sparkle: 0 red, 10 white, else blue; else a picture
    std::uint32_t owner = NoCharacter;
    // In the zone; of sparks from their owner; of a spiral how far from his middle, and how far over his feet.
    PointF at;
    PointF speed;
    float size = 32, angle = 0;
    int life = 0, alpha = 0;
    Milliseconds starts = 0, stepped = 0; // before it starts it isn't seen

    PointF OnSpiral(int stepsAgo) const; // from his feet
};

struct DamageText {
    enum Kind { Plain = 0, Red = 1, Healed = 10, Sum = 12, Missed = 13, Falling = 1818, Drifting = 1919 };

    int kind, value;
    PointF at; // in the zone
    int alpha = 16;
    float scale = 7;
    int life = 0;
    Milliseconds starts = 0, stepped = 0;
};

class Particles {
public:
    static constexpr std::size_t MostTexts = 32;

    void spawn_char_particles(World& world, const char_type& on, int kind, int count);
    void spawn_sparks(World& world, const char_type& on, int count);
    void spawn_particles(World& world, const char_type& on, int group, int count); // spirals
    // From his middle upwards. The lower ones are drawn over those behind them.
    void add_damage_text(World& world, int kind, int value, const char_type& over, Milliseconds delay = 0);

    void Move(World& world); // with each frame
    void ClearEffectPools() { m_particles.clear(), m_texts.clear(); }

    std::span<const Particle> all() const { return m_particles; }
    std::span<const DamageText> texts() const { return m_texts; }

private:
    void Start(World& world, Particle particle, Milliseconds latest);
    void StartStates(World& world);

    std::vector<Particle> m_particles;
    std::vector<DamageText> m_texts;
    Milliseconds m_statesStarted = 0;
};
