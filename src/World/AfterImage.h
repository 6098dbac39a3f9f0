#pragma once
// The translucent copies that a dashing character leaves behind: the last six positions and pictures. Each
// has the camera's position, so that the copies stay in place when the map scrolls.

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

    // Puts all copies at one place. Copies of the hero may be at most two steps apart across, and one down.
    void InitAfterImage(const Copy& place, int step);
    void PushAfterImage(const Copy& place, bool hero);
    void FollowAfterImage(const Copy& place, bool hero); // lets the copies catch up

    // Slot 0 is the newest position. The copy is drawn halfway between its own and the newest position.
    const Copy& place(int slot) const { return m_places[slot]; }
    Point GetAfterImage(int slot) const;

private:
    std::array<Copy, Count> m_places;
    Point m_gap;
};
