#pragma once
// Draws the small lights around characters, and the numbers that show damage.

#include "Graphic/KeptPictures.h"

struct Particle;
struct World;

class ParticlePainter {
public:
    // `textures` has all pictures except those of spirals, which are in `particles`.
    ParticlePainter(World& world, const ImgProcess& textures, const ImgProcess& particles,
                    KeptPictures& pictures)
        : m_world{world}, m_textures{textures}, m_particles{particles}, m_pictures{pictures} {}

    void DrawParticles(const RenderTarget& view) const;
    void DrawDamageTexts(const RenderTarget& view) const;

private:
    void DrawParticle(const RenderTarget& view, const Particle& particle) const;
    void DrawSpiral(const RenderTarget& view, const Particle& particle) const;
    void Shine(const RenderTarget& view, PointF middle, float size, const ImgRecord& picture,
               Colour colour) const;

    World& m_world;
    const ImgProcess& m_textures;
    const ImgProcess& m_particles;
    KeptPictures& m_pictures;
};
