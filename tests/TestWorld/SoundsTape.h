#pragma once
// Makes the test world's sounds: instruments and noises are written onto a tape.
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

// A part of a tone: a multiple of its pitch, its volume, and the seconds until it has nearly faded.
struct Partial {
    float pitch, level, life;
};
struct Instrument {
    std::vector<Partial> partials;
    float attack = 0.004f; // in seconds
    bool held = false;     // sounds for the whole length of the note; otherwise it fades by itself
    float vibrato = 0;     // as a fraction of the pitch
    float breath = 0;      // the amount of noise, from 0 to 1
};
extern const Instrument Zither, Flute, Fiddle, Bell, Gong, Block;

// A noise around a pitch, or a voice at that pitch. Both can slide to another pitch.
struct Burst {
    float seconds;
    float from, to; // in Hz
    float level;
    float narrow = 2;   // how clear the pitch is
    float swell = 0.1f; // fraction of the time until it is at its loudest
};

class Tape {
public:
    // What goes on after the end of a tape is added to its beginning when it repeats, and fades out
    // otherwise.
    enum class End { Fades, Repeats };
    explicit Tape(double seconds, End end = End::Fades);

    void Note(const Instrument& instrument, double at, double pitch, double seconds, float level,
              float side = 0);
    void Noise(double at, const Burst& burst);
    void Voice(double at, const Burst& burst, float size = 1); // `size` is that of the throat
    void Echo(float share);

    Recording Cut(int channels, float loudest) const;

private:
    void Put(std::size_t at, float sample, float side);

    End m_end;
    std::array<std::vector<float>, 2> m_sides;
};

} // namespace Sounds
