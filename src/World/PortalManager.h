#pragma once
// The lights that mark where a zone's exits are. Its map says which cells lead out of it.

#include "Data/SpriteSets.h"
#include "Graphic/RenderTarget.h"
#include "World/Zone.h"

class DrawObjectBuffer;

class PortalManager {
public:
    PortalManager(const ZoneProfile& zones, const FrameClock& clock) : m_zones{zones}, m_clock{clock} {}

    // After the zones' table. Without exits or their picture nothing is ever shown.
    void LoadPortalSprite(SpriteSets& sprites);

    void RebuildPortals(const Zone& zone);
    void UpdatePortals(); // with each frame
    void QueuePortalDrawEntries(DrawObjectBuffer& list, const Zone& zone, Point camera, bool marked);
    void DrawPortals(const RenderTarget& target, Point camera) const;

private:
    struct PortalInstance {
        Point at; // in the zone's pixels
        int row;
        bool visible = false;
        double frame = 0;
    };
    const ImgRecord& FrameOf(const PortalInstance& portal) const;

    const ZoneProfile& m_zones;
    const FrameClock& m_clock;
    std::shared_ptr<const SpriteSet> m_sprite;
    std::vector<PortalInstance> m_portals;
};

// Where they belong, in the map's own cells: one for each group of touching exits and each of their marks.
std::vector<PointF> FindPortals(const Zone& zone, const ZoneProfile& zones);
