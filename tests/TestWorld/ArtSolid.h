#pragma once
// Figures and houses are small solid models, seen from the game's one viewpoint: a little above, so that
// ground as deep as it is wide looks half as high. Drawing the same model turned gives a figure its eight
// directions.
//
//     Solid solid;
//     auto wood = solid.look({.colour = Rgb(0x6B4226)});
//     solid.limb({0, 0, 0}, {0, 0, 40}, 5, 3, wood);
//     auto picture = solid.draw({.turn = Pi / 4});
//
// Lengths are pixels of the finished picture; x points right, y away from the viewer, z up.

#include "TestWorld/ArtMaths.h"
#include "TestWorld/ArtPicture.h"

#include <functional>
#include <span>
#include <vector>

namespace Art {

// What a paint may ask about the spot that it colours: u runs round a part from its front, v along it.
struct Spot {
    Vec at;
    Vec normal;
    float u;
    float v;
};

struct Look {
    Vec colour;
    float shine = 0;                            // 1 glitters like polished metal
    float glow = 0;                             // 1 needs no light
    float cover = 1;                            // below 1 lets what is behind shine through
    float line = 1;                             // strength of its outline
    std::function<Vec(const Spot&)> paint = {}; // colours in place of the one colour
};
using LookId = int;

// One cross-section of a tube: an ellipse of the given half widths, lying across the place's up axis.
struct Ring {
    Place place;
    float width;
    float depth;
};

struct View {
    float turn = 0; // clockwise, seen from above
    float scale = 1;
    float tilt = Pi / 6; // how far the eye looks down
    bool shadow = true;  // on the ground
    float outline = 1;
    int samples = 3; // to a side of a pixel
    Vec light{-0.42f, -0.44f, 0.84f};
};

class Solid {
public:
    LookId look(Look look);

    void ball(const Place& place, Vec radii, LookId look);
    void limb(Vec from, Vec to, float fromRadius, float toRadius, LookId look);
    void tube(std::span<const Ring> rings, LookId look, bool capped = true);
    void box(const Place& place, Vec halves, LookId look);
    // A surface over u and v from 0 to 1.
    void sheet(int columns, int rows, const std::function<Vec(float u, float v)>& surface, LookId look);
    void triangle(Vec a, Vec b, Vec c, LookId look);
    // The same with a normal of its own: leaves are lit like the crown that they belong to.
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
        bool closed = false; // its back is never seen
    };
    struct Grid;
    friend class Sculpture;

    void add(Grid&& grid, LookId look);

    std::vector<Look> m_looks;
    std::vector<Corner> m_corners;
    std::vector<Triangle> m_triangles;
};

} // namespace Art
