#pragma once
// Figures and houses are small solid models, seen from slightly above: a square on the ground looks
// half as high as it is wide. Drawing the same model from eight sides gives a figure's eight
// directions.
//
//     Solid solid;
//     auto wood = solid.look({.colour = Rgb(0x6B4226)});
//     solid.limb({0, 0, 0}, {0, 0, 40}, 5, 3, wood);
//     auto picture = solid.draw({.turn = Pi / 4});
//
// Lengths are pixels of the finished picture; x points right, y away from the viewer, and z up.

#include "TestWorld/ArtMaths.h"
#include "TestWorld/ArtPicture.h"

#include <functional>
#include <span>
#include <vector>

namespace Art {

// The data of a point for a paint: u runs around a part from its front, and v along it.
struct Spot {
    Vec at;
    Vec normal;
    float u;
    float v;
};

struct Look {
    Vec colour;
    float shine = 0;                            // 1: like polished metal
    float glow = 0;                             // 1: needs no light
    float cover = 1;                            // below 1 the part is translucent
    float line = 1;                             // strength of the outline
    std::function<Vec(const Spot&)> paint = {}; // replaces `colour`
};
using LookId = int;

// A cross-section of a tube: an ellipse with these half widths, perpendicular to the up axis of its place.
struct Ring {
    Place place;
    float width;
    float depth;
};

struct View {
    float turn = 0; // clockwise, seen from above
    float scale = 1;
    float tilt = Pi / 6; // how far the viewer looks down
    bool shadow = true;  // draws a shadow on the ground
    float outline = 1;
    int samples = 3; // for each side of a pixel
    Vec light{-0.42f, -0.44f, 0.84f};
};

class Solid {
public:
    LookId look(Look look);

    void ball(const Place& place, Vec radii, LookId look);
    void limb(Vec from, Vec to, float fromRadius, float toRadius, LookId look);
    void tube(std::span<const Ring> rings, LookId look, bool capped = true);
    void box(const Place& place, Vec halves, LookId look);
    // A surface with u and v from 0 to 1.
    void sheet(int columns, int rows, const std::function<Vec(float u, float v)>& surface, LookId look);
    void triangle(Vec a, Vec b, Vec c, LookId look);
    // A triangle with its own normal, so that a leaf is lit like the crown to which it belongs.
    void leaf(Vec a, Vec b, Vec c, Vec normal, LookId look);

    Picture draw(const View& view = {}) const;

private:
    struct Corner {
        Vec at;
        Vec normal;
        float u;
        float v;
    };
    struct Triangle {
        int corners[3];
        LookId look;
        bool ownNormal = false;
        bool closed = false; // its back is never visible
    };
    struct Grid;
    friend class Sculpture;

    void add(Grid&& grid, LookId look);

    std::vector<Look> m_looks;
    std::vector<Corner> m_corners;
    std::vector<Triangle> m_triangles;
};

} // namespace Art
