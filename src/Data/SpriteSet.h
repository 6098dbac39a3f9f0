#pragma once
// Everything that moves on the map is drawn from a sprite set: its actions (stand, walk, attack ...), each
// seen from up to eight directions, with a sequence that says which frame to show at each step.
//
//     const SpriteAction& walk = set->actions[1];
//     const ImgRecord& frame = walk.Frame(direction, walk.sequence[step]);
//
// Sets are shared: whoever draws one holds it, and it lives as long as somebody does.

#include "Data/Images.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

struct SpriteAction {
    // How an idle action goes on after its first step or its last.
    static constexpr std::uint8_t Branches = 240; // from step 0 by chance to step 1 or to the marked one
    static constexpr std::uint8_t Repeats = 241;  // from the last step to the marked one

    int directions = 0;
    int framesPerDirection = 0;
    std::vector<ImgRecord> frames;       // direction by direction
    std::vector<std::int8_t> sequence;   // frame numbers; a negative entry jumps to that step
    std::array<std::uint8_t, 8> views{}; // for each of the 8 view directions, the stored one
    std::uint8_t marker = 0;             // one of the two above, or none
    std::uint8_t markerPosition = 0;

    // A frame as seen from a view direction (0 up, then clockwise); the first frame when there is no such.
    const ImgRecord& Frame(int view, int frame) const;
};

struct SpriteSet {
    int id = 0;
    std::array<std::int16_t, 6> layout{}; // anchor x and y, then four sizes
    std::vector<SpriteAction> actions;
    std::shared_ptr<const SpriteSet> attack; // each of its actions is a way to attack

    bool standIn = false;                     // for pictures that are still being read
    std::shared_ptr<const SpriteSet> arrived; // these are they
};

// What is to be seen of a set now.
inline const std::shared_ptr<const SpriteSet>& Newest(const std::shared_ptr<const SpriteSet>& set) {
    return set && set->arrived ? set->arrived : set;
}

// A shadow where somebody will stand. From the file's first bytes it knows how large he is. Reading those
// takes no time.
std::shared_ptr<SpriteSet> StandInFor(const ImageSource& source, std::string_view name, int id);

// Nothing when the file is missing or damaged, which the log then tells. Nobody has to end for that.
std::shared_ptr<SpriteSet> load_object(const ImageSource& source, std::string_view name, int id);
// A premium costume's file begins with its number plus a fixed offset, so that none stands in for another.
std::shared_ptr<SpriteSet> LoadPremiumFile(const ImageSource& source, std::string_view name, int number,
                                           std::uint32_t identifierOffset);
