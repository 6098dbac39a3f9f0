#pragma once
// Everything that moves on the map is drawn from a sprite set. It has an animation for each action (stand,
// walk, attack ...), seen from up to eight directions, with a sequence that says which frame each step shows.
//
//     const SpriteAction& walk = set->actions[1];
//     const ImgRecord& frame = walk.Frame(direction, walk.sequence[step]);
//
// Sets are shared: a set stays in memory as long as anything that is drawn from it keeps a pointer.

#include "Data/Images.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

struct SpriteAction {
    // What an idle action does after its first or its last step.
    static constexpr std::uint8_t Branches = 240; // after step 0 chance picks step 1 or the marked one
    static constexpr std::uint8_t Repeats = 241;  // after the last step the marked one follows

    int directions = 0;
    int framesPerDirection = 0;
    std::vector<ImgRecord> frames;       // all frames of the first direction, then of the next
    std::vector<std::int8_t> sequence;   // frame numbers; a negative entry jumps to that step
    std::array<std::uint8_t, 8> views{}; // which stored direction to show for each of the 8 view directions
    std::uint8_t marker = 0;             // Branches, Repeats or 0
    std::uint8_t markerPosition = 0;

    // The frame for a view direction (0 up, then clockwise). An invalid one gives the first frame.
    const ImgRecord& Frame(int view, int frame) const;
};

struct SpriteSet {
    int id = 0;
    std::array<std::int16_t, 6> layout{}; // the anchor's x and y, then four sizes
    std::vector<SpriteAction> actions;
    std::shared_ptr<const SpriteSet> attack; // has one action for each way to attack

    bool standIn = false;                     // a shadow is shown while the real pictures are being read
    std::shared_ptr<const SpriteSet> arrived; // the real pictures, once they are there
};

// The set to draw now: the real pictures as soon as they are there, and the shadow until then.
inline const std::shared_ptr<const SpriteSet>& Newest(const std::shared_ptr<const SpriteSet>& set) {
    return set && set->arrived ? set->arrived : set;
}

// Whether the set has any visible pixels: that of a damaged file may have none.
bool ShowsSomething(const SpriteSet& set);

// A shadow to show while the pictures are being read. Its size comes from the first bytes of the file, which
// are read quickly.
std::shared_ptr<SpriteSet> StandInFor(const ImageSource& source, std::string_view name, int id);

// Null when the file is missing or damaged. That is only logged, as the game can go on without it.
std::shared_ptr<SpriteSet> load_object(const ImageSource& source, std::string_view name, int id);
// A costume's file begins with its number plus a fixed offset. A file with any other number is refused.
std::shared_ptr<SpriteSet> LoadPremiumFile(const ImageSource& source, std::string_view name, int number,
                                           std::uint32_t identifierOffset);
