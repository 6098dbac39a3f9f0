#pragma once
// Draws the effects of the world: below and over each character, and over all characters.

#include "Graphic/KeptPictures.h"
#include "Places/PlaceHooks.h"
#include "World/DrawObjects.h"

class EffectPainter {
public:
    // `textures` has the pictures for quads, by number.
    EffectPainter(World& world, const ImgProcess& textures, const ImgProcess& particles, Places& places);

private:
    void DrawUnder(const RenderTarget& view, const DrawObject& who);
    void DrawOver(const RenderTarget& view, const DrawObject& who);
    void DrawParticles(const RenderTarget& view);
    void DrawParticle(const RenderTarget& view, const Particle& particle);
    void DrawSpiral(const RenderTarget& view, const Particle& particle);
    void Shine(const RenderTarget& view, PointF middle, float size, const ImgRecord& picture, Colour colour);
    void DrawDamageTexts(const RenderTarget& view);
    void DrawInTheSky(const RenderTarget& screen);

    void DrawOverlay(const RenderTarget& view, const Overlay& overlay, PointF foot, float opacity);
    void DrawSmall(const RenderTarget& view, const DrawObject& who, int small);
    void DrawAttached(const RenderTarget& view, const ActiveEffect& effect, PointF foot);
    void DrawFlying(const RenderTarget& view, const ActiveEffect& effect, PointF target);
    void DrawStanding(const RenderTarget& view, const ActiveEffect& effect, PointF foot, float opacity);
    void DrawLight(const RenderTarget& view, const Box& box, Colour colour);
    void DrawFrame(const RenderTarget& view, const ActiveEffect& effect, PointF middle, Colour colour);
    const ImgRecord* FrameOf(const ActiveEffect& effect) const;
    PointF OnScreen(PointF place) const;

    World& m_world;
    const ImgProcess& m_textures;
    const ImgProcess& m_particles;
    KeptPictures m_pictures;
    PlaceHooks<EffectPainter> m_places;
};
