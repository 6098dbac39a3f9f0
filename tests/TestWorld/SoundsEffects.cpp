/*
 * Turns two tables into short mono recordings. One table lists effects as small functions that
 * write notes, noises and voices onto a tape, the other holds a few numbers per creature, from
 * which three cries are made. Effects() walks through both in order, gives each sound a fresh
 * tape, lets it play and cuts one channel from it. Cutting scales the whole tape to a chosen peak,
 * so the levels inside a sound only set the balance between its parts. These tapes end instead of
 * repeating: whatever is written past their length is dropped.
 */
#include "Support/Format.h"
#include "TestWorld/Sounds.h"
#include "TestWorld/SoundsTape.h"

namespace {

using namespace Sounds;

struct Effect {
    const char* file;
    // The length of the tape. Cut() fades out its last quarter, so a sound needs some room at the
    // end: "step" has 0.12 seconds, its burst takes 0.09, and the fade starts at 0.09.
    double seconds;
    // The peak after cutting, as a fraction of full scale: 0.15 gives samples up to about 4915 of
    // 32767. This alone decides how loud an effect is next to the others.
    float loudest;
    // A plain function pointer, so the lambdas in the table can't capture anything. That also lets
    // the table be constexpr.
    void (*play)(Tape&);
};

// Plays some notes one after the other.
void Ring(Tape& tape, std::initializer_list<double> notes, double apart, float level = 0.5f) {
    double at = 0;
    for (double note : notes) {
        // A bell isn't held, so its length of 0 is ignored and it rings until it has faded or the
        // tape ends. The notes therefore overlap: in "notice" the second starts after 0.12
        // seconds, while the first still sounds.
        tape.Note(Bell, at, note, 0, level);
        at += apart;
    }
}

// Thunder echoes from several hills, deeper each time.
void Roll(Tape& tape, std::initializer_list<double> times) {
    // For five echoes the pitch starts at 130, 110.5, 93.9, 79.8 and 67.9 Hz, and the level falls
    // from 1 to 0.41. Each echo also slides down an octave by itself. It lasts 1.9 seconds, so the
    // last time plus 1.9 has to fit on the tape: 2.3 + 1.9 = 4.2 of 4.5 seconds in "thunder-1".
    float level = 1, pitch = 130;
    for (double at : times) {
        tape.Noise(at, {1.9f, pitch, pitch * 0.5f, level, 0.8f, 0.12f});
        level *= 0.8f;
        pitch *= 0.85f;
    }
}

// clang-format off
constexpr Effect Table[] = {
    {"step",       0.12, 0.15f, [](Tape& t) { t.Noise(0, {0.09f, 500, 200, 0.7f, 1.0f, 0.05f}); }},
    {"run",        0.14, 0.20f, [](Tape& t) { t.Noise(0, {0.11f, 700, 220, 1.0f, 1.0f, 0.05f}); }},
    {"paw",        0.12, 0.15f, [](Tape& t) { t.Noise(0, {0.10f, 250, 120, 1.0f, 1.5f, 0.10f}); }},
    {"rustle",     0.35, 0.25f, [](Tape& t) { t.Noise(0, {0.30f, 2500, 1500, 0.5f, 1.0f, 0.40f}); }},
    {"swing-1",    0.30, 0.35f, [](Tape& t) { t.Noise(0, {0.25f, 500, 1800, 1.0f, 3.0f, 0.60f}); }},
    {"swing-2",    0.30, 0.35f, [](Tape& t) { t.Noise(0, {0.28f, 1600, 450, 1.0f, 3.0f, 0.40f}); }},
    {"staff",      0.35, 0.35f, [](Tape& t) { t.Noise(0, {0.32f, 300, 900, 1.0f, 3.0f, 0.60f}); }},
    {"bow",        0.40, 0.40f, [](Tape& t) { t.Note(Zither, 0, 196, 0, 0.6f); t.Noise(0.02, {0.3f, 2500, 900, 0.6f, 3.0f, 0.1f}); }},
    {"hit",        0.25, 0.50f, [](Tape& t) { t.Noise(0, {0.06f, 1800, 700, 1.0f, 1.0f, 0.02f}); t.Note(Block, 0, 140, 0, 0.9f); }},
    {"clang",      0.80, 0.45f, [](Tape& t) { t.Noise(0, {0.04f, 4000, 3000, 0.6f, 1.0f, 0.02f}); Ring(t, {830, 1130}, 0.004); }},
    {"man-hey",    0.35, 0.45f, [](Tape& t) { t.Voice(0, {0.30f, 150, 190, 1.0f, 4.0f, 0.10f}); }},
    {"man-ow",     0.30, 0.50f, [](Tape& t) { t.Voice(0, {0.25f, 230, 150, 1.0f, 3.0f, 0.08f}); }},
    {"man-dies",   0.90, 0.50f, [](Tape& t) { t.Voice(0, {0.85f, 210, 80, 1.0f, 2.5f, 0.10f}); }},
    {"woman-hey",  0.35, 0.45f, [](Tape& t) { t.Voice(0, {0.28f, 270, 340, 1.0f, 5.0f, 0.10f}, 0.85f); }},
    {"woman-ow",   0.30, 0.50f, [](Tape& t) { t.Voice(0, {0.24f, 420, 280, 1.0f, 4.0f, 0.08f}, 0.85f); }},
    {"woman-dies", 0.90, 0.50f, [](Tape& t) { t.Voice(0, {0.80f, 400, 170, 1.0f, 3.0f, 0.10f}, 0.85f); }},
    {"click",      0.08, 0.30f, [](Tape& t) { t.Note(Block, 0, 950, 0, 0.8f); }},
    {"open",       0.30, 0.30f, [](Tape& t) { t.Note(Block, 0, 520, 0, 0.7f); t.Note(Block, 0.07, 780, 0, 0.7f); }},
    {"close",      0.30, 0.30f, [](Tape& t) { t.Note(Block, 0, 780, 0, 0.7f); t.Note(Block, 0.07, 520, 0, 0.7f); }},
    {"refuse",     0.40, 0.40f, [](Tape& t) { t.Note(Block, 0, 300, 0, 0.9f); t.Note(Block, 0.12, 240, 0, 0.9f); }},
    {"notice",     1.20, 0.40f, [](Tape& t) { Ring(t, {880, 1174.7}, 0.12); }},
    {"coin",       0.60, 0.35f, [](Tape& t) { Ring(t, {2489, 3322, 2960}, 0.05); }},
    {"blade",      0.60, 0.40f, [](Tape& t) { t.Note(Bell, 0, 1760, 0, 0.5f); t.Noise(0, {0.2f, 5000, 6000, 0.2f, 4.0f, 0.3f}); }},
    {"cloth",      0.25, 0.30f, [](Tape& t) { t.Noise(0, {0.20f, 1200, 700, 0.8f, 0.8f, 0.20f}); }},
    {"wood",       0.20, 0.40f, [](Tape& t) { t.Note(Block, 0, 330, 0, 0.9f); t.Note(Block, 0.06, 290, 0, 0.5f); }},
    {"bottle",     0.40, 0.35f, [](Tape& t) { Ring(t, {1480, 1975}, 0.03); }},
    {"level-up",   2.00, 0.60f, [](Tape& t) { Ring(t, {523.3, 659.3, 784, 1046.5, 1318.5, 1568}, 0.09); }},
    {"success",    1.80, 0.50f, [](Tape& t) { Ring(t, {587.3, 880, 1174.7, 1480}, 0.11); }},
    {"failure",    1.50, 0.50f, [](Tape& t) { Ring(t, {440, 392, 293.7}, 0.18); }},
    {"magic",      1.20, 0.50f, [](Tape& t) { t.Noise(0, {0.9f, 800, 5000, 0.5f, 8.0f, 0.5f}); Ring(t, {1318.5, 1760, 2217}, 0.07, 0.3f); }},
    {"heal",       1.50, 0.45f, [](Tape& t) { Ring(t, {784, 987.8, 1174.7, 1568}, 0.14, 0.4f); }},
    {"fire",       0.90, 0.50f, [](Tape& t) { t.Noise(0, {0.85f, 300, 1200, 1.0f, 0.8f, 0.15f}); }},
    // A crack, followed by rolling thunder.
    {"thunder-1",  4.50, 0.85f, [](Tape& t) { t.Noise(0, {0.25f, 2200, 300, 0.8f, 0.7f, 0.02f}); Roll(t, {0, 0.35, 0.8, 1.5, 2.3}); }},
    {"thunder-2",  5.00, 0.70f, [](Tape& t) { Roll(t, {0, 0.5, 0.9, 1.7, 2.1, 3.0}); }},
    {"firework",   1.40, 0.50f, [](Tape& t) { t.Noise(0, {0.3f, 700, 120, 1.0f, 0.7f, 0.02f}); t.Noise(0.2, {1.1f, 5000, 3000, 0.3f, 2.0f, 0.3f}); }},
    {"paper",      0.45, 0.30f, [](Tape& t) { t.Noise(0, {0.2f, 1800, 3200, 0.7f, 1.0f, 0.5f}); t.Noise(0.2, {0.2f, 3000, 1500, 0.6f, 1.0f, 0.2f}); }},
    {"portal",     1.60, 0.50f, [](Tape& t) { t.Noise(0, {1.5f, 250, 2600, 0.7f, 9.0f, 0.6f}); t.Note(Gong, 0.1, 220, 0, 0.3f); }},
    {"gauge",      0.50, 0.30f, [](Tape& t) { t.Note(Flute, 0, 220, 0.35, 0.5f); }},
    {"caution",    2.50, 0.60f, [](Tape& t) { t.Note(Gong, 0, 330, 0, 0.6f); t.Note(Gong, 0.5, 330, 0, 0.5f); }},
    {"hammer",     0.70, 0.50f, [](Tape& t) { t.Note(Block, 0, 400, 0, 0.8f); t.Note(Bell, 0, 1245, 0, 0.4f); }},
    {"bird",       0.90, 0.20f, [](Tape& t) { for (double at : {0.0, 0.16, 0.30, 0.62}) t.Noise(at, {0.10f, 3100, 4300, 0.8f, 60.0f, 0.4f}); }},
    {"water",      1.00, 0.30f, [](Tape& t) { t.Noise(0, {0.9f, 900, 500, 0.8f, 2.0f, 0.10f}); t.Noise(0.25, {0.1f, 600, 1300, 0.6f, 20.0f, 0.5f}); }},
    {"chop",       0.40, 0.45f, [](Tape& t) { t.Note(Block, 0, 210, 0, 1.0f); t.Noise(0, {0.08f, 2500, 900, 0.7f, 1.0f, 0.02f}); }},
    {"pick",       0.50, 0.40f, [](Tape& t) { t.Note(Bell, 0, 2093, 0, 0.4f); t.Noise(0, {0.10f, 3500, 1500, 0.8f, 1.0f, 0.02f}); }},
};

// The voice of a creature that can't speak: its pitch, size and clarity.
struct Creature {
    // The size divides the resonances of the throat, so a larger one sounds deeper at the same
    // pitch. The noise in the voice is divided by the clarity, which must not be 0: 4 leaves a
    // quarter of it, while 0.2 makes it five times as strong and drowns the tone.
    float pitch, size, clear;
};
// The position in this table becomes the number in the file names, starting at 0. A new row
// belongs at the end, because one in the middle would renumber the cries after it.
constexpr Creature Creatures[] = {
    {150, 1.1f, 2.5f}, // wolf
    { 95, 1.3f, 1.5f}, // boar
    {900, 0.5f, 0.2f}, // snake, spider
    { 70, 1.6f, 1.5f}, // bear, tiger
    {140, 1.0f, 4.0f}, // bandit
    {260, 1.0f, 2.0f}, // ape
    {110, 1.5f, 1.2f}, // great ape
    { 80, 1.2f, 0.8f}, // ghost
    {180, 0.8f, 1.0f}, // mud creature
};
// clang-format on

} // namespace

std::vector<std::pair<std::string, Recording>> Effects() {
    std::vector<std::pair<std::string, Recording>> files;
    for (auto& effect : Table) {
        Tape tape{effect.seconds};
        effect.play(tape);
        files.emplace_back(effect.file, tape.Cut(1, effect.loudest));
    }
    int number = 0;
    for (auto [pitch, size, clear] : Creatures) {
        // Makes one cry that slides between two multiples of the creature's pitch. The file name
        // is a format that takes the current number, which is captured by reference and thus must
        // not change before the creature's last cry.
        auto cry = [&, pitch, size, clear](const char* file, float seconds, float from, float to) {
            // A little longer than the voice, so that the voice ends before the tape does.
            Tape tape{seconds + 0.05};
            tape.Voice(0, {seconds, pitch * from, pitch * to, 1, clear, 0.15f}, size);
            files.emplace_back(Sprintf(file, number), tape.Cut(1, 0.5f));
        };
        // For the wolf with its 150 Hz, this one rises from 120 to 195 Hz, the next falls slowly
        // from 195 to 75 Hz, and the last is a short drop from 240 to 150 Hz.
        cry("npca-%03d", 0.45f, 0.8f, 1.3f);
        cry("npcd-%03d", 0.95f, 1.3f, 0.5f);
        cry("npcu-%03d", 0.22f, 1.6f, 1.0f);
        ++number;
    }
    return files;
}
