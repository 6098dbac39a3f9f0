/*
 * Synthesizes sounds sample by sample and mixes them on a tape with two sides. Notes are sums of
 * fading sine waves, noises are filtered hiss, and voices are a buzz sent through the resonances
 * of a throat. All three add their samples through Put(), which handles the end of the tape, so
 * they can overlap in any order. Echo() then changes what has been written so far, and Cut()
 * scales the result to 16-bit samples without changing the tape.
 */
#include "TestWorld/SoundsTape.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace Sounds {

// clang-format off
const Instrument Zither{.partials = {{1, 1, 1.6f}, {2, 0.6f, 1.1f}, {3, 0.4f, 0.7f}, {4, 0.25f, 0.5f}, {5, 0.2f, 0.35f},
                                     {6, 0.12f, 0.25f}, {8, 0.08f, 0.18f}, {11, 0.06f, 0.1f}, {15, 0.04f, 0.06f}}};
// Held instruments have a life of 9 seconds, so their partials hardly fade during a note; the
// release in Note() ends them.
const Instrument Flute{.partials = {{1, 1, 9}, {2, 0.25f, 9}, {3, 0.12f, 9}, {4, 0.04f, 9}, {5, 0.02f, 9}},
                       .attack = 0.07f, .held = true, .vibrato = 0.005f, .breath = 0.1f};
const Instrument Fiddle{.partials = {{1, 1, 9}, {2, 0.6f, 9}, {3, 0.5f, 9}, {4, 0.25f, 9}, {5, 0.2f, 9}, {6, 0.12f, 9},
                                     {7, 0.08f, 9}, {9, 0.05f, 9}, {11, 0.03f, 9}},
                        .attack = 0.15f, .held = true, .vibrato = 0.007f, .breath = 0.03f};
// Partials that aren't whole multiples of the pitch give bell, gong and block their metallic or
// wooden sound.
const Instrument Bell{.partials = {{1, 1, 0.9f}, {2.76f, 0.4f, 0.5f}, {5.4f, 0.2f, 0.25f}}};
const Instrument Gong{.partials = {{1, 1, 2.5f}, {1.48f, 0.7f, 2}, {2.11f, 0.6f, 1.5f}, {2.9f, 0.4f, 1}, {3.74f, 0.25f, 0.6f}},
                      .attack = 0.03f};
const Instrument Block{.partials = {{1, 1, 0.03f}, {2.6f, 0.4f, 0.015f}}, .attack = 0.001f};
// clang-format on

namespace {

constexpr double Circle = 2 * std::numbers::pi;

// Rounds to the nearest sample. Times must not be negative, as the result is unsigned.
std::size_t Frames(double seconds) { return static_cast<std::size_t>(std::lround(seconds * Rate)); }

// Noise that is the same in each run.
class Hiss {
public:
    // Maps the engine's 32 bits to -1 to 1.
    float operator()() { return static_cast<float>(m_engine()) / 2147483648.0f - 1; }

private:
    // Each note, noise or voice creates its own Hiss and so starts with the same numbers.
    std::mt19937 m_engine{7};
};

// A filter that lets frequencies near one pitch through.
class Resonance {
public:
    float operator()(float in, double pitch, double narrow) {
        // The limit, about 6785 Hz, keeps the factor below 1, as this kind of filter becomes
        // unstable at high pitches.
        auto f = 2 * std::sin(std::numbers::pi * std::min(pitch, Rate / 6.5) / Rate);
        m_low += f * m_band;
        // Uses the low part just updated. A larger `narrow` damps less, so the filter rings longer
        // and lets a smaller range through.
        m_band += f * (in - m_low - m_band / narrow);
        return static_cast<float>(m_band);
    }

private:
    double m_low = 0, m_band = 0;
};

// The volume of a burst after a fraction of its time.
float Loudness(const Burst& burst, double share) {
    // Rises in a line to the swell and falls in a line to the end, then is squared: with a swell
    // of 0.1, a share of 0.55 gives 0.5 and thus a quarter of the level.
    auto up = share < burst.swell ? share / burst.swell : (1 - share) / (1 - burst.swell);
    return burst.level * static_cast<float>(up * up);
}

// Slides by equal intervals rather than equal steps in Hz: halfway from 100 to 400 is 200. Both
// pitches must be above 0.
double Slide(const Burst& burst, double share) { return burst.from * std::pow(burst.to / burst.from, share); }

} // namespace

Tape::Tape(double seconds, End end) : m_end{end} {
    for (auto& side : m_sides) side.resize(Frames(seconds));
}

void Tape::Put(std::size_t at, float sample, float side) {
    const auto length = m_sides[0].size();
    if (at >= length && m_end == End::Fades) return;
    while (at >= length) at -= length;
    // A side of 0.3 gives 0.7 and 1.3 of the sample, so the sum of both sides stays the same.
    m_sides[0][at] += sample * (1 - side);
    m_sides[1][at] += sample * (1 + side);
}

void Tape::Note(const Instrument& instrument, double at, double pitch, double seconds, float level,
                float side) {
    constexpr double release = 0.12;
    std::vector<float> note;
    for (auto& partial : instrument.partials) {
        const double hertz = pitch * partial.pitch;
        // Leaves out partials above 17640 Hz, close to the highest frequency the rate can hold. A
        // bell at 3322 Hz loses its third partial at 17939 Hz.
        if (hertz > Rate / 2.5) continue;
        // Only held instruments use `seconds`. Others sound for five lives, after which less than
        // 1% of a partial is left.
        const auto length = Frames(instrument.held ? seconds + release : 5 * partial.life);
        note.resize(std::max(note.size(), length));
        // Rotating a vector for each sample is faster than computing a sine.
        const double fade = std::exp(-1 / (partial.life * Rate));
        // The sine is read from y, which starts at 0, so that the note begins without a click.
        double x = partial.level, y = 0, turnX = 0, turnY = 0;
        for (std::size_t i = 0; i < length; ++i) {
            // Without vibrato the step is computed once. With it, every 64 samples are enough for
            // a slow tremble that grows during the first half second.
            if (i == 0 || (instrument.vibrato > 0 && i % 64 == 0)) {
                const double t = static_cast<double>(i) / Rate;
                const double tremble = instrument.vibrato * std::min(t * 2, 1.0) * std::sin(Circle * 5.2 * t);
                const double angle = Circle * hertz * (1 + tremble) / Rate;
                // The rotation also shrinks the vector, which makes the partial fade.
                turnX = fade * std::cos(angle);
                turnY = fade * std::sin(angle);
            }
            note[i] += static_cast<float>(y);
            // Kept aside, because the next line still needs the old y.
            const double turned = x * turnY + y * turnX;
            x = x * turnX - y * turnY;
            y = turned;
        }
    }

    Hiss hiss;
    Resonance breath;
    const auto first = Frames(at);
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double t = static_cast<double>(i) / Rate;
        double loudness = level * std::min(t / instrument.attack, 1.0);
        if (instrument.held) loudness *= std::clamp(1 - (t - seconds) / release, 0.0, 1.0);
        // Added before the loudness is applied, so the breath swells and ends with the note.
        if (instrument.breath > 0) note[i] += instrument.breath * breath(hiss(), pitch * 2, 3);
        Put(first + i, static_cast<float>(loudness) * note[i], side);
    }
}

void Tape::Noise(double at, const Burst& burst) {
    Hiss hiss;
    Resonance resonance;
    const auto first = Frames(at), length = Frames(burst.seconds);
    for (std::size_t i = 0; i < length; ++i) {
        auto share = static_cast<double>(i) / static_cast<double>(length);
        Put(first + i, Loudness(burst, share) * resonance(hiss(), Slide(burst, share), burst.narrow), 0);
    }
}

void Tape::Voice(double at, const Burst& burst, float size) {
    // The resonances of an open "a".
    constexpr std::array<std::pair<double, float>, 3> vowel{{{750, 1.0f}, {1200, 0.6f}, {2600, 0.25f}}};
    Hiss hiss;
    // Each resonance keeps its own state and hears the same buzz; their outputs are added.
    std::array<Resonance, vowel.size()> throat;
    const auto first = Frames(at), length = Frames(burst.seconds);
    double phase = 0;
    for (std::size_t i = 0; i < length; ++i) {
        auto share = static_cast<double>(i) / static_cast<double>(length);
        // Adds up the pitch sample by sample, because it slides. Only the fraction of a cycle is
        // kept.
        phase += Slide(burst, share) / Rate;
        phase -= std::floor(phase);
        // A sawtooth falling from 1 to -1, plus noise. Here `narrow` only weakens the noise.
        auto buzz = static_cast<float>(1 - 2 * phase) + hiss() / burst.narrow;
        float sample = 0;
        for (std::size_t n = 0; n < throat.size(); ++n)
            sample += vowel[n].second * throat[n](buzz, vowel[n].first / size, 6);
        Put(first + i, Loudness(burst, share) * sample, 0);
    }
}

void Tape::Echo(float share) {
    // An echo made of four delays with feedback for each side. The tape is processed twice, so that its end
    // also echoes at the beginning.
    constexpr std::size_t delays[2][4] = {{1557, 1617, 1491, 1422}, {1580, 1640, 1514, 1445}};
    for (std::size_t side = 0; side < 2; ++side) {
        auto& samples = m_sides[side];
        std::vector<float> wet(samples.size());
        // Each delay reads the unchanged samples, as the echo is collected in `wet` and added at
        // the end.
        for (auto delay : delays[side]) {
            std::vector<float> line(delay);
            std::size_t at = 0;
            float dull = 0;
            // The first pass only fills the delay line with the end of the tape; the second is the
            // one that is heard.
            for (bool heard : {false, true})
                for (std::size_t i = 0; i < samples.size(); ++i) {
                    auto& kept = line[at];
                    if (++at == delay) at = 0;
                    if (heard) wet[i] += kept;
                    dull += 0.4f * (kept - dull);
                    // Each round keeps at most 0.8 of the last, so the echo dies away, and `dull`
                    // takes high tones out of it a little more every time.
                    kept = samples[i] + 0.8f * dull;
                }
        }
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] += share / 4 * wet[i];
    }
}

Recording Tape::Cut(int channels, float loudest) const {
    // Not 0, so that a silent tape doesn't lead to a division by zero.
    float peak = 1e-6f;
    for (auto& side : m_sides)
        for (float sample : side) peak = std::max(peak, std::abs(sample));

    Recording recording{.rate = Rate, .channels = channels, .samples = {}};
    const auto length = static_cast<float>(m_sides[0].size());
    for (std::size_t i = 0; i < m_sides[0].size(); ++i) {
        const float left = 1 - static_cast<float>(i) / length;
        // The peak of both sides becomes `loudest`, which must not exceed 1 to fit into 16 bits.
        // It is measured before the fade, which covers the last quarter.
        const float level = 32767 * loudest / peak * (m_end == End::Fades ? std::min(1.0f, 4 * left) : 1.0f);
        // Samples of the channels alternate. One channel takes only the first side, which is
        // enough for sounds placed in the middle.
        for (int channel = 0; channel < channels; ++channel)
            recording.samples.push_back(
                static_cast<std::int16_t>(level * m_sides[static_cast<std::size_t>(channel)][i]));
    }
    return recording;
}

} // namespace Sounds
