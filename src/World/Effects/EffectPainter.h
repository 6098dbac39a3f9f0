/*
 * Hangs itself on the places of a frame when it is built and is called through them from then on,
 * reading the effects from World and keeping none of its own.
 */
#pragma once
// Draws the effects of the world: below and over each character, and over all characters.

#include "Places/PlaceHooks.h"
#include "World/DrawObjects.h"
#include "World/Effects/ParticlePainter.h"

class EffectPainter {
public:
    // `textures` has the pictures for quads, by number.
    EffectPainter(World& world, const ImgProcess& textures, const ImgProcess& particles, Places& places);

private:
    // These three are called through the hooks; the methods below them do the drawing.
    void DrawUnder(const RenderTarget& view, const DrawObject& who);
    void DrawOver(const RenderTarget& view, const DrawObject& who);
    void DrawInTheSky(const RenderTarget& screen);

    void DrawOverlay(const RenderTarget& view, const Overlay& overlay, PointF foot, float opacity);
    void DrawSmall(const RenderTarget& view, const DrawObject& who, int small);
    void DrawAttached(const RenderTarget& view, const ActiveEffect& effect, PointF foot);
    void DrawFlying(const RenderTarget& view, const ActiveEffect& effect, PointF target);
    void DrawStanding(const RenderTarget& view, const ActiveEffect& effect, PointF foot, float opacity);
    void DrawLight(const RenderTarget& view, const Box& box, Colour colour);
    void DrawFrame(const RenderTarget& view, const ActiveEffect& effect, PointF middle, Colour colour);
    // Null when the effect shows nothing at the moment.
    const ImgRecord* FrameOf(const ActiveEffect& effect) const;

    World& m_world;
    const ImgProcess& m_textures;
    // Must stay before m_particles, which is given a reference to it when it is built.
    KeptPictures m_pictures;
    ParticlePainter m_particles;
    // Last, so that it is built when the other members are ready and destroyed before them.
    PlaceHooks<EffectPainter> m_places;
};
