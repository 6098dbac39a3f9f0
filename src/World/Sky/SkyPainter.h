#pragma once
// Draws the sky's weather over the world, and the light of the zone: in dark places everybody walks in a soft
// one of his own.

#include "Graphic/KeptPictures.h"
#include "Places/PlaceHooks.h"
#include "World/Sky/Sky.h"

class SkyPainter {
public:
    SkyPainter(World& world, Sky& sky, const ImgProcess& textures, Places& places);

private:
    void DrawZoneTint(const RenderTarget& view);
    void DrawLights(const RenderTarget& view, bool large);
    void DrawWeather(const RenderTarget& view);
    void DrawFalling(const RenderTarget& view) const; // on any core
    void DrawFog(const RenderTarget& view, int alpha, float pace);
    void DrawPetals(const RenderTarget& view);
    // Over the whole view; it stays with the ground while the hero walks.
    void DrawLayer(const RenderTarget& view, int texture, const QuadStyle& style, Point drift = {});

    World& m_world;
    Sky& m_sky;
    const ImgProcess& m_textures;
    KeptPictures m_pictures;
    PlaceHooks<SkyPainter> m_places;
};
