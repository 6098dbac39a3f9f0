#pragma once
// What the test world sounds like is made here: instruments and noises are written onto a tape.
//
//     Tape tape{2.0};
//     tape.Note(Zither, 0, 440, 1, 0.5f);
//     tape.Echo(0.3f);
//     return tape.Cut(1);

#include "Platform/SoundFile.h"

#include <array>
#include <vector>

namespace Sounds {

constexpr int Rate = 44100;

// A tone is made of partials: so many times its pitch, so loud, and so many seconds until little is left.
struct Partial {
    float pitch, level, life;
};
struct Instrument {
    std::vector<Partial> partials;
    float attack = 0.004f; // seconds
    bool held = false;     // for as long as the note lasts; others ring on
    float vibrato = 0;     // share of the pitch
    float breath = 0;      // share of noise
};
extern const Instrument Zither, Flute, Fiddle, Bell, Gong, Block;

// A noise around one pitch, or a voice that speaks at it. Both may slide from there to another.
struct Burst {
    float seconds;
    float from, to; // Hz
    float level;
    float narrow = 2;   // how clear its pitch is
    float swell = 0.1f; // share of its time until it is at its loudest
};

class Tape {
public:
    // What rings on past the end of a tape that repeats is heard at its beginning; others fade out.
    enum class End { Fades, Repeats };
    explicit Tape(double seconds, End end = End::Fades);

    void Note(const Instrument& instrument, double at, double pitch, double seconds, float level,
              float side = 0);
    void Noise(double at, const Burst& burst);
    void Voice(double at, const Burst& burst, float size = 1); // size of the throat
    void Echo(float share);

    Recording Cut(int channels, float loudest) const;

private:
    void Put(std::size_t at, float sample, float side);

    End m_end;
    std::array<std::vector<float>, 2> m_sides;
};

} // namespace Sounds
