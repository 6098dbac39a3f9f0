#pragma once
// What flashes, flies, bursts and glows round those who are in the world. Fights, skills, items and quests
// start an effect by its number; the rest happens by itself:
//
//     world.effects.spawn_effect({.effect = 58, .on = wolf, .by = &hero, .level = 3}); // flies, then bursts
//     world.effects.RemoveCharEffect(92, wolf);
//
// Everything moves in each frame, seen or not: what nobody looks at ends as well.

#include "World/CharacterTable.h"
#include "World/Effects/EffectFiles.h"
#include "World/Effects/EffectTable.h"
#include "World/Effects/Particles.h"

struct World;

struct ActiveEffect {
    int effect = 0; // 0: none plays here
    std::uint32_t owner = NoCharacter;
    const EffectRow* row = nullptr;
    int picture = 0; // the effect whose pictures it shows
    int level = 0;
    bool hits = true;
    int glow = NoGlow;
    PointF at; // of its middle: from its owner, or in the zone for what flies and what stays there
    float width = 0, height = 0;
    float turned = 0; // in degrees
    int frame = 0;    // below 0 it isn't seen yet
    int frames = 0;
    int interval = 0;
    Milliseconds stepped = 0;
    int alpha = 255;
    std::string_view curve;
    Colour tint = White;
    int next = 0;          // begins when it ends or hits
    int gate = -1;         // the state that has to hold him
    bool toggled = false;  // some are only seen once in a while
    Milliseconds ends = 0; // of one that counts down

    float opacity() const { return static_cast<float>(alpha) / 255 * CurveAt(curve, frame, frames); }
};

struct EffectCall {
    int effect;
    char_type& on;
    char_type* by = nullptr; // whose skill it is; himself when nobody else
    int level = 0;
    bool hits = true;
    Milliseconds delay = 0;
    int interval = 0; // of those that have none of their own
    float aside = 0;
    Milliseconds lasts = 0; // of one that counts down
    int size = 0;           // of what bursts in the sky: as it comes
    Colour colour = White;
};

// A glow that goes round and round under somebody, for as long as his power lasts.
struct Overlay {
    std::uint32_t owner;
    int kind, level;
    Milliseconds since;
};

class Effects {
public:
    static constexpr int Most = 128;

    explicit Effects(World& world) : m_world{world} {}

    void create_effect(const ImageSource& source); // reads their files
    void spawn_effect(const EffectCall& call);
    void spawn_emoticon(const char_type& on, int emoticon); // from 1
    // One of the eight small ones, which all people show in step.
    void AddCharEffect(char_type& character, int small);
    void Move();

    void RemoveCharEffect(int effect, const char_type& character);
    void RemoveEffectsOfOwner(std::uint32_t owner);
    void ChangeOwner(std::uint32_t from, std::uint32_t to); // he has another number now
    void ClearEffectInstances(bool keepStanding);           // some stay with the hero wherever he goes
    void Clear();

    void add_overlay_effect(const char_type& on, int kind, int level);
    void remove_overlay_kind(std::uint32_t owner);

    // Plays it on him? Several of a number may.
    ActiveEffect* FindEffect(int effect, const char_type& character);
    // What he has in one of his eight places; nothing when it has ended.
    const ActiveEffect* Of(const char_type& character, std::size_t place) const;
    std::span<const ActiveEffect> all() const { return m_effects; }
    std::span<const Overlay> overlays() const { return m_overlays; }
    int smallStep(int small) const { return m_small[static_cast<std::size_t>(small)].step; }
    bool HasAny(const char_type& character) const;
    int playing() const;

    EffectFiles files;
    Particles particles;

private:
    struct Small {
        int step = 0;
        Milliseconds stepped = 0;
    };

    std::size_t FreePlace(const char_type& character) const; // behind the last when there is none
    void Hold(char_type& character, std::uint32_t held);
    void PlayItsSound(const EffectCall& call, const EffectRow& row, char_type& by);
    void Step(ActiveEffect& effect, char_type& owner);
    void Fly(ActiveEffect& effect, char_type& target);
    void End(ActiveEffect& effect, char_type& owner);
    void Forget(char_type& object);
    void MoveSmall();

    World& m_world;
    std::array<ActiveEffect, Most> m_effects;
    std::array<Small, 9> m_small{}; // from 1
    std::vector<Overlay> m_overlays;
};

// Who rushes or dashes flies over the ground, and what surrounds him with him.
bool IsAloft(const char_type& character);
// Where he stands, in the zone's pixels.
PointF FootOf(const char_type& character, Point camera);
