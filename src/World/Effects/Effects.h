#pragma once
// All effects that are shown around characters. Fights, skills, items and quests start an effect by its
// number; it then plays and ends by itself:
//
//     world.effects.spawn_effect({.effect = 58, .on = wolf, .by = &hero, .level = 3}); // flies, then bursts
//     world.effects.RemoveCharEffect(EffectNumber::HeavyBlow, wolf);
//
// Effects also move on, and end, while they aren't visible.

#include "Support/At.h"
#include "World/CharacterTable.h"
#include "World/Effects/EffectFiles.h"
#include "World/Effects/EffectTable.h"
#include "World/Effects/Particles.h"
#include "World/Gain.h"

struct World;

struct ActiveEffect {
    int effect = 0; // 0: the slot is free
    std::uint32_t owner = NoCharacter;
    const EffectRow* row = nullptr;
    int picture = 0; // number of the effect whose pictures are shown
    int level = 0;
    bool hits = true;
    PointF at; // its middle: relative to the owner, or in the zone if it flies or stays in place
    float width = 0, height = 0;
    float turned = 0; // in degrees
    int frame = 0;    // below 0 it isn't visible yet
    int frames = 0;
    int interval = 0;
    Milliseconds stepped = 0;
    int alpha = 255;
    std::string_view curve;
    Colour tint = White;
    int next = 0;          // the effect that follows when this one hits
    int gate = -1;         // it repeats while the owner is in this state; -1: none
    bool repeats = false;  // plays again and again until it is removed
    bool toggled = false;  // two effects are only visible for one round after a packet
    Milliseconds ends = 0; // for effects that last a given time

    float opacity() const { return static_cast<float>(alpha) / 255 * CurveAt(curve, frame, frames); }
};

struct EffectCall {
    int effect;
    char_type& on;
    char_type* by = nullptr; // who casts the skill; null: `on` itself
    int level = 0;
    bool hits = true;
    Milliseconds delay = 0;
    int interval = 0;       // for effects without an interval of their own
    float aside = 0;        // moves EffectNumber::Wave to the side, in pixels
    Milliseconds lasts = 0; // for effects that last a given time
    bool repeats = false;   // plays again and again until it is removed
    int size = 0;           // of a firework; 0: by chance
    Colour colour = White;
};

// A glow that circles below a character as long as that character's power lasts. The second kind grows with its
// level. If it doesn't repeat, it plays once in the corner of the view.
struct Overlay {
    std::uint32_t owner;
    int kind, level;
    Milliseconds since;
    bool repeats = true;

    static constexpr int Growing = 2;
    std::size_t StepAt(Milliseconds now) const { return (now - since) / 100; }
};

class Effects {
public:
    static constexpr int Most = 128;

    explicit Effects(World& world) : m_world{world} {}

    void create_effect(const ImageSource& source); // reads the pictures
    void spawn_effect(const EffectCall& call);
    void spawn_emoticon(const char_type& on, int emoticon); // from 1
    // Shows the small effect of this growth. All characters show the same frame of it.
    void AddCharEffect(char_type& character, Gain what);
    void Move();

    void RemoveCharEffect(int effect, const char_type& character);
    void RemoveEffectsOfOwner(std::uint32_t owner);
    void ChangeOwner(std::uint32_t from, std::uint32_t to); // the owner has a new id
    void ClearEffectInstances(bool keepStanding);           // keepStanding: some of the hero's stay
    void Clear();

    void add_overlay_effect(const char_type& on, int kind, int level, int value = 1);
    void remove_overlay_kind(std::uint32_t owner, int kind);

    // Finds an effect that is playing on the character; there can be several with the same number.
    ActiveEffect* FindEffect(int effect, const char_type& character);
    // The effect in one of the character's eight places; null when it has ended.
    const ActiveEffect* Of(const char_type& character, std::size_t place) const;
    std::span<const ActiveEffect> all() const { return m_effects; }
    std::span<const Overlay> overlays() const { return m_overlays; }
    int smallStep(int small) const { return At(m_small, small).step; }
    bool HasAny(const char_type& character) const;
    int playing() const;

    EffectFiles files;
    Particles particles;

private:
    struct Small {
        int step = 0;
        Milliseconds stepped = 0;
    };

    std::size_t FreePlace(const char_type& character) const; // the number of places when none is free
    void Hold(char_type& character, std::uint32_t held);
    // The effect as it begins. One without pictures has no frames.
    ActiveEffect Started(const EffectCall& call, const EffectRow& row, const char_type& owner,
                         const char_type& by) const;
    void PlayItsSound(const EffectCall& call, const EffectRow& row, char_type& by);
    void Step(ActiveEffect& effect, char_type& owner);
    void Fly(ActiveEffect& effect, char_type& target);
    void End(ActiveEffect& effect, char_type& owner);
    bool IsOver(const Overlay& overlay) const;
    void Forget(char_type& object);
    void MoveSmall();

    World& m_world;
    std::array<ActiveEffect, Most> m_effects;
    std::array<Small, 9> m_small{}; // by Gain
    std::vector<Overlay> m_overlays;
};

// A character who rushes or dashes flies above the ground, together with the effects around it.
bool IsAloft(const char_type& character);
// Where the character stands in the zone, in pixels.
PointF FootOf(const char_type& character, Point camera);
