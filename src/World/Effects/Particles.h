#pragma once
// Small rising lights, and the numbers that show damage. They stay in place when the view moves.
//
//     particles.spawn_char_particles(world, hero, WhiteSparkles, 8);
//     particles.add_damage_text(world, DamageText::Red, 120, wolf, 500); // after half a second

#include "Platform/Geometry.h"
#include "Support/Beat.h"
#include "World/CharacterId.h"

#include <cstdint>
#include <span>
#include <vector>

class char_type;
class Random;
struct World;

inline constexpr int RedSparkles = 0, BlueSparkles = 1, WhiteSparkles = 10;

struct Particle {
    enum Use : std::uint8_t {
        Sparkle, // around a character
        Spark,   // from high above into a character
        State,   // while a character's equipment has power
        Glow,    // around some monsters
        Orbit,   // circles around a character for as long as that character has such lights
        Spiral,  // winds from the head down to the feet, in one of three groups
        Count = Spiral + 3
    };

    Use use;
    int kind = 0; // the colour of a sparkle, and for the others a picture
    std::uint32_t owner = NoCharacter;
    // In the zone; a spark's is relative to its owner. For what circles it is distance from the axis and height.
    PointF at;
    PointF speed;
    float size = 32, angle = 0;
    int life = 0, alpha = 0;
    Milliseconds starts = 0, stepped = 0; // it is invisible until it starts

    PointF OnSpiral(int stepsAgo) const; // relative to the owner's feet
};

struct DamageText {
    // Each further hit of a blow has the kind after the one before it.
    enum Kind {
        Plain = 0,
        Red = 1, // from the hero
        Indirect = 9,
        Poison = 10,
        Sum = 12, // of all hits
        Missed = 13,
        Falling = 1818,
        Drifting = 1919
    };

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
    void spawn_particles(World& world, const char_type& on, int group, int count); // starts spirals
    // The numbers rise from the middle of the character. Higher ones are drawn in front.
    void add_damage_text(World& world, int kind, int value, const char_type& over, Milliseconds delay = 0);

    void Move(World& world); // call it once a frame
    void ClearEffectPools() { m_particles.clear(), m_texts.clear(); }

    std::span<const Particle> all() const { return m_particles; }
    std::span<const DamageText> texts() const { return m_texts; }

private:
    void Start(World& world, Particle particle, Milliseconds latest);
    void StartStates(World& world);
    void StartCircling(World& world, Particle::Use use, int picture, const char_type& on,
                       Milliseconds latest);

    std::vector<Particle> m_particles;
    std::vector<DamageText> m_texts;
    Beat m_states{33}; // when the next ones of all characters start
};
