/*
 * Keeps the last places of a character, newest in slot 0. InitAfterImage comes first, as it fills
 * all slots and sets the gaps; then PushAfterImage takes new places and FollowAfterImage lets the
 * older ones catch up.
 */
#include "World/AfterImage.h"

#include <cstdlib>

void AfterImage::InitAfterImage(const Copy& place, int step) {
    m_places.fill(place);
    m_gap = {2 * step, step};
}

void AfterImage::PushAfterImage(const Copy& place, bool hero) {
    if (!place.SameSpot(m_places[0])) {
        std::shift_right(m_places.begin(), m_places.end(), 1);
        m_places[0] = place;
    }
    if (!hero) return;
    // Moves an older copy closer when it is too far from the newer one.
    auto keepNear = [](int newer, int& older, int gap) {
        if (int distance = newer - older; std::abs(distance) > gap) older = newer - gap * (distance / gap);
    };
    for (int k = 1; k < Count; ++k) {
        const Copy& newer = m_places[k - 1];
        Copy& older = m_places[k];
        keepNear(newer.screen.x, older.screen.x, m_gap.x);
        keepNear(newer.screen.y, older.screen.y, m_gap.y);
        keepNear(newer.view.x, older.view.x, m_gap.x);
        keepNear(newer.view.y, older.view.y, m_gap.y);
    }
}

void AfterImage::FollowAfterImage(const Copy& place, bool hero) {
    // From old to new, so that a place moves on by one slot per call. The other way round, slot 0
    // would fill them all at once.
    for (int k = Count - 1; k > 0; --k)
        if (!m_places[k].SameSpot(m_places[k - 1])) m_places[k] = m_places[k - 1];
    if (!hero && !place.SameSpot(m_places[0])) m_places[0] = place;
}

Point AfterImage::GetAfterImage(int slot) const {
    const Copy& newest = m_places[0];
    const Copy& old = m_places[slot];
    // Half the way, less half the camera's: from 100 to 140 while the view moves by 20 gives 100 +
    // 20 - 10 = 110.
    auto between = [](int was, int is, int view, int oldView) {
        return was + (is - was) / 2 - (view - oldView) / 2;
    };
    return {between(old.screen.x, newest.screen.x, newest.view.x, old.view.x),
            between(old.screen.y, newest.screen.y, newest.view.y, old.view.y)};
}
