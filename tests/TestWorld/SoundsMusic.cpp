/*
 * Composes four looping stereo pieces. Three are written as text: each part is parsed into notes
 * on a shared tape, then the tape gets its echo and is cut. The rain is computed directly from
 * noise bursts and a few zither notes. All of them use a repeating tape, so that sounds still
 * fading at the end continue at the beginning and the loop has no seam. The echo comes after the
 * last note and before the cut, because it only works on what is already on the tape.
 */
#include "TestWorld/Sounds.h"
#include "TestWorld/SoundsTape.h"

#include <cmath>
#include <stdexcept>
#include <string>
#include <string_view>

namespace {

using namespace Sounds;

// Music is written in numbered notation: 1 is the first tone of the key, ' and , raise and lower it by an
// octave, 0 is a rest, _ halves the length, - adds one beat, and | only makes it easier to read.
struct Part {
    // Only a reference and a view are kept, so the instrument and the text must outlive the part.
    // Here they are global instruments and string literals.
    const Instrument& instrument;
    // The side goes from -1 to 1, with 0 in the middle; positive values make the second channel
    // louder.
    float level, side;
    std::string_view notes;
};

struct Piece {
    double key;  // frequency of 1 in Hz
    double beat; // in seconds
    // The length that the notes and rests of every part must add up to.
    double beats;
    std::vector<Part> parts;
};

void Play(Tape& tape, const Piece& piece, const Part& part) {
    // Semitones above the key for the digits 1 to 7, a major scale. The entry for 0 is only a
    // placeholder, as rests are never played.
    constexpr int steps[] = {0, 0, 2, 4, 5, 7, 9, 11};
    const auto notes = part.notes;
    double at = 0;
    for (std::size_t i = 0; i < notes.size();) {
        // Skips what stands before the first digit. Later separators are consumed by the loop over
        // the signs after a note.
        if (notes[i] < '0' || notes[i] > '7') {
            ++i;
            continue;
        }
        const bool rest = notes[i] == '0';
        int tone = steps[notes[i] - '0'];
        double length = 1;
        // Reads signs up to the next digit, ignoring spaces and bars, so a note can be held across
        // a bar. Signs apply from left to right: "6,,_" is 9 - 24 = -15 semitones for half a beat,
        // and "1_-" lasts 1.5 beats, but "1-_" only one.
        for (++i; i < notes.size() && (notes[i] < '0' || notes[i] > '7'); ++i) {
            if (notes[i] == '\'') tone += 12;
            if (notes[i] == ',') tone -= 12;
            if (notes[i] == '_') length /= 2;
            if (notes[i] == '-') ++length;
        }
        if (!rest)
            tape.Note(part.instrument, at * piece.beat, piece.key * std::exp2(tone / 12.0),
                      length * piece.beat, part.level, part.side);
        // Rests advance the time as well.
        at += length;
    }
    // Comparing exactly works because lengths are sums of ones and halves, which a double holds
    // without rounding. A forgotten beat would otherwise shift the part against the others.
    if (at != piece.beats) throw std::logic_error{"A part is as long as its piece: " + std::string{notes}};
}

Recording Play(const Piece& piece, float echo) {
    // Notes of the last beat run over the end, such as the release of a held flute, and are added
    // to the start.
    Tape tape{piece.beats * piece.beat, Tape::End::Repeats};
    for (auto& part : piece.parts) Play(tape, piece, part);
    tape.Echo(echo);
    return tape.Cut(2, 0.6f);
}

} // namespace

// A calm piece for flute and zither.
Recording VillageMusic() {
    // 80 beats of 0.8 seconds make 64 seconds. The flute rests in bars 9 and 10, where the zither
    // has a run, and in the last bar, where the zither leads back to the start.
    return Play(
        {.key = 293.66,
         .beat = 0.8,
         .beats = 80,
         .parts =
             {
                 {Flute, 0.30f, 0.3f,
                  "3 5 6 1' | 5 - 3 2 | 1 2 3 5 | 2 - - 0 |"
                  "3 5 6 1' | 6 5 3 5 | 2 3 1 6, | 1 - - 0 |"
                  "0 0 0 0 | 0 0 0 0 |"
                  "6 1' 2' 1' | 6 5 6 - | 5 6 5 3 | 2 3 5 - |"
                  "3' 2' 1' 6 | 5 6 1' 5 | 3 2_ 3_ 5 3 | 2 1 6, 2 | 1 - - 0 | 0 0 0 0"},
                 {Zither, 0.35f, -0.08f,
                  "1,_ 5,_ 1_ 3_ 5 3 | 1,_ 5,_ 1_ 5_ 3 1 | 6,,_ 3,_ 6,_ 1_ 3 1 | 5,,_ 2,_ 5,_ 6,_ 2 5, |"
                  "1,_ 5,_ 1_ 3_ 5 3 | 6,,_ 3,_ 6,_ 1_ 3 6, | 5,,_ 2,_ 5,_ 6,_ 2 6, | 1,_ 5,_ 1_ 3_ 1 5, |"
                  "1_ 2_ 3_ 5_ 6_ 5_ 3_ 5_ | 1'_ 6_ 5_ 3_ 2 5, |"
                  "6,,_ 3,_ 6,_ 1_ 3 1 | 6,,_ 3,_ 6,_ 1_ 3 6, | 1,_ 5,_ 1_ 3_ 5 3 | 5,,_ 2,_ 5,_ 6,_ 2 5, |"
                  "6,,_ 3,_ 6,_ 1_ 3 1 | 1,_ 5,_ 1_ 3_ 5 3 | 6,,_ 3,_ 6,_ 1_ 3 1 | 5,,_ 2,_ 5,_ 6,_ 2 5, |"
                  "1,_ 5,_ 1_ 3_ 5 3 | 1' 5 3 1"},
             }},
        0.25f);
}

// A slightly threatening piece for the wilderness.
Recording FieldMusic() {
    // The gong fades by itself, so the dashes after its notes only count beats. Its longest
    // partial takes 12.5 seconds, less than the 16 until the next stroke.
    return Play({.key = 261.63,
                 .beat = 1.0,
                 .beats = 64,
                 .parts =
                     {
                         {Fiddle, 0.16f, 0.25f,
                          "6, - - 1 | 2 - 1 6, | 5, - 6, - | 6, - - 0 |"
                          "3 - - 5 | 6 - 5 3 | 2 - 3 - | 3 - - 0 |"
                          "6 - 5 3 | 5 - 3 2 | 1 2 3 1 | 2 - - 0 |"
                          "3 - 2 1 | 6, - 5, - | 6, - - - | 0 0 0 0"},
                         {Fiddle, 0.10f, -0.2f,
                          "6,, - - - | 6,, - - - | 3,, - - - | 6,, - - - | 6,, - - - | 2,, - - - | 5,, - - - "
                          "| 6,, - - - |"
                          "6,, - - - | 3,, - - - | 6,, - - - | 5,, - - - | 6,, - - - | 3,, - - - | 6,, - - - "
                          "| 6,, - - -"},
                         {Zither, 0.25f, -0.1f,
                          "6,, 3, 6, - | 0 0 3_ 2_ 1 | 5,, 2, 5, - | 6,, 3, 6,_ 1_ 3 |"
                          "6,, 3, 6, - | 0 0 6_ 5_ 3 | 2,, 6,, 2, - | 6,, 3, 6,_ 1_ 3 |"
                          "6,, 3, 6, - | 0 0 3_ 2_ 1 | 6,, 3, 6, - | 5,, 2, 5,_ 6,_ 2 |"
                          "6,, 3, 6, - | 3,, 6,, 3, - | 6,, 3, 6,_ 1_ 3 | 6 3 1 6,"},
                         {Gong, 0.10f, 0,
                          "6,,, - - - - - - - - - - - - - - - | 6,,, - - - - - - - - - - - - - - - |"
                          "6,,, - - - - - - - - - - - - - - - | 6,,, - - - - - - - - - - - - - - -"},
                     }},
                0.4f);
}

// A festive piece for the login screen.
Recording LoginMusic() {
    // With the key an octave down at 196 Hz, the low parts need fewer commas, and the flute plays
    // mostly in the raised octave, where 1' is 392 Hz.
    return Play(
        {.key = 392.00 / 2,
         .beat = 0.7,
         .beats = 64,
         .parts =
             {
                 {Flute, 0.22f, 0.3f,
                  "0 0 0 0 | 0 0 0 0 | 5 1' 2' 3' | 5' - - 3' | 6' 5' 3' 2' | 3' - - 0 |"
                  "2' 3' 5' 3' | 2' 1' 6 - | 1' 2' 3' 2' | 1' - - 0 |"
                  "6 1' 2' 3' | 5' 3' 2' 1' | 6 5 6 1' | 2' - - 0 | 3' 5' 2' 3' | 1' - - -"},
                 {Fiddle, 0.12f, -0.1f,
                  "1 - - - | 5, - - - | 1 - - - | 1 - - - | 6, - - - | 3 - - - |"
                  "5, - - - | 6, - - - | 5, - - - | 1 - - - |"
                  "6, - - - | 1 - - - | 2 - - - | 5, - - - | 5, - - - | 1 - - -"},
                 {Zither, 0.32f, -0.08f,
                  "1,_ 2,_ 3,_ 5,_ 6,_ 1_ 2_ 3_ | 5_ 6_ 1'_ 2'_ 3' 5 |"
                  "1,_ 5,_ 1_ 3_ 5 1' | 1,_ 5,_ 1_ 3_ 5 3 | 6,,_ 3,_ 6,_ 1_ 3 6 | 3,_ 6,_ 1_ 3_ 6 3 |"
                  "5,,_ 2,_ 5,_ 6,_ 2 5 | 6,,_ 3,_ 6,_ 1_ 3 6 | 5,,_ 2,_ 5,_ 6,_ 2 5 | 1,_ 5,_ 1_ 3_ 5 1' |"
                  "6,,_ 3,_ 6,_ 1_ 3 6 | 1,_ 5,_ 1_ 3_ 5 3 | 2,_ 6,_ 2_ 3_ 6 2 | 5,,_ 2,_ 5,_ 6,_ 2 5 |"
                  "5,,_ 2,_ 5,_ 6,_ 2 5 | 1,_ 5,_ 1_ 3_ 5 1'"},
                 {Gong, 0.12f, 0,
                  "1,, - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - |"
                  "6,,, - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - -"},
             }},
        0.35f);
}

// Rain, with a zither that is played now and then.
Recording RainMusic() {
    constexpr double length = 36, shower = 12;
    // A shower starts every 3 seconds and lasts 12, so four sound at any time. The last starts at
    // 33 and runs 9 seconds into the beginning, which keeps the rain even across the loop.
    Tape tape{length, Tape::End::Repeats};
    // Showers of different pitch overlap, so that no pattern is heard.
    for (int i = 0; i < 12; ++i) {
        // As 5 and 12 have no common divisor, i * 5 % 12 takes each value from 0 to 11 once: 0, 5,
        // 10, 3 and so on. Showers that follow each other are thus far apart in pitch, between
        // 2200 and 5610 Hz.
        const float pitch = 2200 + 310 * static_cast<float>(i * 5 % 12);
        tape.Noise(3 * i, {shower, pitch, pitch * 0.8f, 0.5f, 0.5f, 0.5f});
    }
    // Single drops, at times that don't repeat either.
    for (int i = 0; i < 260; ++i)
        tape.Noise(std::fmod(i * 5.217, length),
                   {0.03f, 1500 + 90 * static_cast<float>(i % 17), 900, 0.25f, 3, 0.1f});
    // The tones are semitones above this pitch, played every 6 seconds from 2 to 32. The last one
    // still rings when the tape starts again.
    constexpr double key = 220;
    for (int i = 0; const int tone : {0, 7, 3, 10, 5, 0})
        tape.Note(Zither, 2 + 6 * i++, key * std::exp2(tone / 12.0), 0, 0.3f);
    tape.Echo(0.4f);
    return tape.Cut(2, 0.5f);
}
