#pragma once
// Draws the weather over the world, and the light of the zone: in dark zones each character has a soft light
// around it.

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
    void DrawFalling(const RenderTarget& view) const; // can run on any core
    void DrawFog(const RenderTarget& view, int alpha, float pace);
    void DrawPetals(const RenderTarget& view);
    // Covers the whole view with a texture that moves with the ground.
    void DrawLayer(const RenderTarget& view, int texture, const QuadStyle& style, Point drift = {});

    World& m_world;
    Sky& m_sky;
    const ImgProcess& m_textures;
    KeptPictures m_pictures;
    PlaceHooks<SkyPainter> m_places;
};
