#pragma once
// Pictures with opacity that can be scaled, turned and tinted: window art, effects, fades. The colour
// multiplies the picture, or fills the quad when there is none.
//
//     draw_texture_quad(target, {x, y, 32, 32}, icon);
//     draw_texture_quad(target, {x, y, 64, 64}, glow, {.colour = Argb(0xFF802020), .blend = Blend::Glow});
//     draw_solid_quad(target, {x, y, 200, 20}, Argb(0x80004000));

#include "Data/Images.h"
#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

#include <array>

// The pixels of a picture, 0xAARRGGBB. The caller must keep them until they are drawn. With no picture, or
// one of another kind, the quad is filled with its colour.
struct Texture {
    const PixelBuffer* pixels = nullptr;

    Texture() = default;
    Texture(const PixelBuffer& argb) : pixels{&argb} {}
    Texture(const ImgRecord& record)
        : pixels{record.kind == ImageKind::Block ? nullptr : record.pixels.get()} {}
};

inline constexpr int MaxQuadSide = 1024; // for pictures that are created anew for each quad

enum class Blend {
    Alpha, // covers what lies below by the picture's opacity
    Glow,  // brightens bright pixels below: picture x below + below x opacity
    Flash, // brightens dark pixels below: picture x (1 - below) + below x opacity
    Light, // brightens all pixels below: picture x opacity + below
};
enum class Filter { Point, Linear };

struct QuadStyle {
    Colour colour = White;
    Blend blend = Blend::Alpha;
    Filter filter = Filter::Point;
};

// Corners of quads can lie between pixels.
struct Box {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    static constexpr Box at(Point p, Size s, float across = 1, float down = 1) {
        return {static_cast<float>(p.x), static_cast<float>(p.y), static_cast<float>(s.width) * across,
                static_cast<float>(s.height) * down};
    }
    static constexpr Box around(PointF middle, float width, float height) {
        return {middle.x - width / 2, middle.y - height / 2, width, height};
    }
    static constexpr Box around(PointF middle, Size s, float scale) {
        return around(middle, static_cast<float>(s.width) * scale, static_cast<float>(s.height) * scale);
    }
};

void draw_texture_quad(const RenderTarget& target, const Box& box, Texture picture,
                       const QuadStyle& style = {});
// Draws the picture at its own size. One larger than MaxQuadSide isn't drawn.
void draw_image32_quad(const RenderTarget& target, Point at, Texture image, const QuadStyle& style = {});
void draw_solid_quad(const RenderTarget& target, const Box& box, Colour colour, Blend blend = Blend::Alpha);
// Turns the picture clockwise around its centre.
void draw_texture_quad_rotated(const RenderTarget& target, const Box& box, Texture picture, float degrees,
                               const QuadStyle& style = {});

struct QuadVertex {
    PointF at;
    Colour colour = White;
    PointF texture; // position in the picture, from 0 to 1
};
// The corners' order is bottom left, top left, bottom right, top right.
using QuadVertices = std::array<QuadVertex, 4>;
void draw_texture_vertices(const RenderTarget& target, const QuadVertices& vertices, Texture picture,
                           Blend blend = Blend::Alpha, Filter filter = Filter::Point);

// Darkens the whole screen: black covers it by the level of 255, or that much of its light stays (Glow). Does
// nothing while the player has switched quads off.
void draw_screen_fade(const RenderTarget& target, int level, Blend blend = Blend::Alpha);
// Darkens what lies above the main bar by half. Nothing in the game uses it.
void draw_view_dim(const RenderTarget& target);
