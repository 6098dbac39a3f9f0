#pragma once
// Lights at the exits of a zone. The zone's map marks the cells that lead out of it.

#include "Data/SpriteSets.h"
#include "Graphic/RenderTarget.h"
#include "World/Zone.h"

class DrawObjectBuffer;

class PortalManager {
public:
    PortalManager(const ZoneProfile& zones, const FrameClock& clock) : m_zones{zones}, m_clock{clock} {}

    // Call it after the table of zones is loaded. When the pictures are missing, no portals are shown.
    void LoadPortalSprite(SpriteSets& sprites);

    void RebuildPortals(const Zone& zone);
    void UpdatePortals(); // call it once a frame
    void QueuePortalDrawEntries(DrawObjectBuffer& list, const Zone& zone, Point camera, bool marked);
    void DrawPortals(const RenderTarget& target, Point camera) const;

private:
    struct PortalInstance {
        Point at; // in the zone, in pixels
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

// A zone's portals, in the map's own cells: one for each group of touching exit cells with the same mark.
std::vector<PointF> FindPortals(const Zone& zone, const ZoneProfile& zones);
