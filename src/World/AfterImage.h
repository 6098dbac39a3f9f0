#pragma once
// The translucent copies that a character who dashes leaves behind: his last six places and how he looked
// there. With each place goes the view's, so that the copies stay where they are on the map while it scrolls.

#include "Data/Sprite.h"

#include <array>
#include <memory>

class AfterImage {
public:
    struct Copy {
        Point screen;
        Point view;
        std::shared_ptr<const Sprite> sprite;

        bool SameSpot(const Copy& other) const { return screen == other.screen && view == other.view; }
    };
    static constexpr int Count = 6;

    // All copies at one place. No two copies of the hero lie further apart than two steps across, one down.
    void InitAfterImage(const Copy& place, int step);
    void PushAfterImage(const Copy& place, bool hero);
    void FollowAfterImage(const Copy& place, bool hero); // the copies catch up

    // From 0, the newest. Its copy lies halfway between there and the newest.
    const Copy& place(int slot) const { return m_places[slot]; }
    Point GetAfterImage(int slot) const;

private:
    std::array<Copy, Count> m_places;
    Point m_gap;
};
