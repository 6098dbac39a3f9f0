// Draws a solid model. Each pixel is sampled several times. The first pass finds the visible triangle for
// each sample, the second one the triangles that the light reaches, and the third one computes the colours.

#include "TestWorld/ArtSolid.h"

#include <limits>

namespace Art {
namespace {

// Marks a sample or light cell that no triangle has reached. The first triangle is nearer, so it
// passes the depth test.
constexpr float Far = std::numeric_limits<float>::max();
constexpr Vec Sunlight{0.74f, 0.67f, 0.52f};
constexpr Vec Skylight{0.50f, 0.50f, 0.56f};
constexpr Vec Groundlight{0.44f, 0.38f, 0.36f};
constexpr Vec LineColour = Rgb(0x2A1712);
constexpr float ShadowStrength = 0.36f;

// Meant for the screen, where y points down: (0, 0), (1, 0), (0, 1) gives 1 > 0, so true. Where y
// points up, true means anticlockwise.
bool Clockwise(Vec a, Vec b, Vec c) { return (b.x - a.x) * (c.y - a.y) > (b.y - a.y) * (c.x - a.x); }

// Calls put(x, y, depth) for each sample inside of the triangle.
template <typename Put>
void Fill(Vec a, Vec b, Vec c, int width, int height, Put put) {
    // The range of samples whose centres can be inside.
    auto left = std::max(0, static_cast<int>(std::min({a.x, b.x, c.x}) + 0.5f));
    // A sample's centre is half a sample from its index. Corners from 2.3 to 5.6 give left =
    // int(2.8) = 2 and right = int(6.1) - 1 = 5, whose centres 2.5 and 5.5 are just inside.
    auto right = std::min(width - 1, static_cast<int>(std::max({a.x, b.x, c.x}) + 0.5f) - 1);
    auto top = std::max(0, static_cast<int>(std::min({a.y, b.y, c.y}) + 0.5f));
    auto bottom = std::min(height - 1, static_cast<int>(std::max({a.y, b.y, c.y}) + 0.5f) - 1);
    if (left > right || top > bottom) return;
    // Twice the area, negative for one of the windings. Dividing by it makes the weights inside
    // positive for both. Triangles seen edge-on end here, so the same division in colour() never
    // meets an area of zero.
    auto area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    if (std::abs(area) < 1e-6f) return;
    auto scale = 1 / area;
    auto stepB = (c.y - a.y) * scale;
    auto stepC = (a.y - b.y) * scale;
    auto stepDepth = stepB * (b.z - a.z) + stepC * (c.z - a.z);
    // wb and wc are the shares of b and c; a has the rest. They change evenly along a row, but
    // each row starts afresh, so that rounding errors don't add up. A sample exactly on an edge
    // counts as inside, which leaves no gap between neighbours.
    for (int y = top; y <= bottom; ++y) {
        auto dx = static_cast<float>(left) + 0.5f - a.x;
        auto dy = static_cast<float>(y) + 0.5f - a.y;
        auto wb = (dx * (c.y - a.y) - dy * (c.x - a.x)) * scale;
        auto wc = (dy * (b.x - a.x) - dx * (b.y - a.y)) * scale;
        auto depth = a.z + wb * (b.z - a.z) + wc * (c.z - a.z);
        for (int x = left; x <= right; ++x, wb += stepB, wc += stepC, depth += stepDepth)
            if (std::min({wb, wc, 1 - wb - wc}) >= 0) put(x, y, depth);
    }
}

} // namespace

// Holds the state of one drawing. measure() sets the sizes that see() and castShadows() need for
// their buffers, and body() and shade() then read these buffers for each pixel.
class Sculpture {
public:
    Sculpture(const Solid& solid, const View& view);
    Picture draw();

private:
    struct Sample {
        float depth = Far;
        int triangle = -1;
    };

    // A parallel projection; the third value grows away from the viewer. At the default tilt the
    // sine is 0.5, so a point 10 farther away on the ground is 5 higher on the screen, and one 10
    // further up is about 8.7 higher and 5 nearer.
    Vec onScreen(Vec at) const { return {at.x, -(at.y * m_sin + at.z * m_cos), at.y * m_cos - at.z * m_sin}; }
    // The view from the light, with y pointing up. The third value grows along the light's path,
    // so the smallest one in a cell is what the light hits first.
    Vec toLight(Vec at) const { return {Dot(at, m_lightRight), Dot(at, m_lightUp), -Dot(at, m_view.light)}; }
    void measure();
    void see();
    void castShadows();
    float lit(Vec at, float slack) const; // 0 in shadow, 1 in light
    Vec colour(int x, int y) const;
    struct Cover {
        Vec colour;
        float part = 0;
    };
    Cover body(int x, int y) const;
    float shade(int x, int y) const;
    LookId lookOf(int triangle) const { return m_solid.m_triangles[static_cast<std::size_t>(triangle)].look; }
    const Sample& sample(int x, int y) const { return m_samples[static_cast<std::size_t>(y) * m_width + x]; }

    const Solid& m_solid;
    View m_view;
    float m_sin;
    float m_cos;
    std::vector<Solid::Corner> m_corners; // after turning and scaling
    Rect m_bounds;                        // in pixels, relative to the origin
    Rect m_body;                          // without the shadow
    int m_width = 0;                      // width of the body in samples
    int m_height = 0;
    std::vector<Vec> m_screen; // positions of the corners, in samples
    std::vector<Sample> m_samples;

    Vec m_lightRight;
    Vec m_lightUp;
    Vec m_lightOrigin;
    int m_lightWidth = 0;
    int m_lightHeight = 0;
    std::vector<float> m_light; // how far the light reaches
};

Sculpture::Sculpture(const Solid& solid, const View& view)
    : m_solid{solid}, m_view{view}, m_sin{std::sin(view.tilt)}, m_cos{std::cos(view.tilt)},
      m_corners{solid.m_corners} {
    // The model turns but the light doesn't, so a figure is lit from the same side in each
    // direction.
    auto turn = TurnZ(-view.turn);
    for (auto& corner : m_corners) {
        corner.at = turn(corner.at) * view.scale;
        corner.normal = turn.direction(corner.normal);
    }
    m_view.light = Normal(view.light);
    m_lightRight = Normal(Cross({0, 0, 1}, m_view.light));
    m_lightUp = Cross(m_view.light, m_lightRight);
}

void Sculpture::measure() {
    struct Range {
        Vec low{Far, Far, Far};
        Vec high{-Far, -Far, -Far};

        void include(Vec v) {
            low = {std::min(low.x, v.x), std::min(low.y, v.y), std::min(low.z, v.z)};
            high = {std::max(high.x, v.x), std::max(high.y, v.y), std::max(high.z, v.z)};
        }
        Rect pixels() const {
            return {static_cast<int>(std::floor(low.x)) - 1, static_cast<int>(std::floor(low.y)) - 1,
                    static_cast<int>(std::ceil(high.x)) + 1, static_cast<int>(std::ceil(high.y)) + 1};
        }
    };
    Range body;
    Range all;
    Range lit;
    for (const auto& corner : m_corners) {
        body.include(onScreen(corner.at));
        lit.include(toLight(corner.at));
        // Slides the corner along the light down to z = 0. With the default light, the shadow of a
        // corner 84 high is 42 to the right and 44 farther away.
        if (m_view.shadow && corner.at.z > 0)
            all.include(onScreen(corner.at - m_view.light * (corner.at.z / m_view.light.z)));
    }
    all.include(body.low);
    all.include(body.high);
    m_body = body.pixels();
    m_bounds = all.pixels();
    m_width = m_body.width() * m_view.samples;
    m_height = m_body.height() * m_view.samples;
    // Leaves at least two free cells on each side, so that the four cells compared by lit() are
    // still on the map at the model's edge.
    m_lightOrigin = {lit.low.x - 2, lit.low.y - 2, 0};
    m_lightWidth = static_cast<int>(lit.high.x - lit.low.x) + 5;
    m_lightHeight = static_cast<int>(lit.high.y - lit.low.y) + 5;
}

void Sculpture::see() {
    m_samples.assign(static_cast<std::size_t>(m_width) * m_height, {});
    auto size = static_cast<float>(m_view.samples);
    m_screen.reserve(m_corners.size());
    for (const auto& corner : m_corners) {
        auto at = onScreen(corner.at);
        m_screen.push_back({(at.x - static_cast<float>(m_body.left)) * size,
                            (at.y - static_cast<float>(m_body.top)) * size, at.z});
    }
    // The order in which the samples of a pixel are used for a translucent part.
    constexpr int order[3][3] = {{0, 5, 2}, {7, 4, 8}, {3, 6, 1}};
    for (std::size_t i = 0; i < m_solid.m_triangles.size(); ++i) {
        const auto& triangle = m_solid.m_triangles[i];
        // How many of nine samples the part gets. A cover of 0.5 gives 4: the places 0 to 3 in the
        // table, which are its corners. What lies behind shows in the other five, so nothing has
        // to be sorted by depth.
        auto cover = static_cast<int>(m_solid.m_looks[static_cast<std::size_t>(triangle.look)].cover * 9);
        auto corner = [&](int n) { return m_screen[static_cast<std::size_t>(triangle.corners[n])]; };
        if (triangle.closed && !Clockwise(corner(0), corner(1), corner(2))) continue;
        Fill(corner(0), corner(1), corner(2), m_width, m_height, [&](int x, int y, float depth) {
            auto& at = m_samples[static_cast<std::size_t>(y) * m_width + x];
            if (depth < at.depth && (cover == 9 || order[y % 3][x % 3] < cover))
                at = {depth, static_cast<int>(i)};
        });
    }
}

void Sculpture::castShadows() {
    m_light.assign(static_cast<std::size_t>(m_lightWidth) * m_lightHeight, Far);
    std::vector<Vec> seen;
    seen.reserve(m_corners.size());
    for (const auto& corner : m_corners) seen.push_back(toLight(corner.at) - m_lightOrigin);
    for (const auto& triangle : m_solid.m_triangles) {
        const auto& look = m_solid.m_looks[static_cast<std::size_t>(triangle.look)];
        if (look.cover < 1 || look.glow > 0.5f) continue;
        auto corner = [&](int n) { return seen[static_cast<std::size_t>(triangle.corners[n])]; };
        // The light's y points up and the screen's y down, so this test is the opposite of the one
        // in see(). Both drop the closed triangles that are turned away, here from the light.
        if (triangle.closed && Clockwise(corner(0), corner(1), corner(2))) continue;
        Fill(corner(0), corner(1), corner(2), m_lightWidth, m_lightHeight, [&](int x, int y, float depth) {
            auto& at = m_light[static_cast<std::size_t>(y) * m_lightWidth + x];
            at = std::min(at, depth);
        });
    }
}

float Sculpture::lit(Vec at, float slack) const {
    // The half moves from the corners of cells to their centres. The slack brings the point nearer
    // to the light, so that a surface isn't darkened by its own rounded depth.
    auto seen = toLight(at) - m_lightOrigin - Vec{0.5f, 0.5f, slack};
    auto x = static_cast<int>(seen.x);
    auto y = static_cast<int>(seen.y);
    // Nothing casts a shadow outside of the map. The floats are compared with 0 because the cast
    // turns -0.5 into cell 0.
    if (seen.x < 0 || seen.y < 0 || x + 1 >= m_lightWidth || y + 1 >= m_lightHeight) return 1;
    const auto* row = m_light.data() + static_cast<std::size_t>(y) * m_lightWidth + x;
    auto open = [&](float depth) { return seen.z <= depth ? 1.f : 0.f; };
    auto fx = seen.x - static_cast<float>(x);
    auto fy = seen.y - static_cast<float>(y);
    // Mixes the answers of four cells and not their depths, which softens the edge. With fx =
    // 0.25, fy = 0 and only the left cells open, the result is 0.75.
    return Mix(Mix(open(row[0]), open(row[1]), fx),
               Mix(open(row[m_lightWidth]), open(row[m_lightWidth + 1]), fx), fy);
}

Vec Sculpture::colour(int x, int y) const {
    const auto& seen = sample(x, y);
    const auto& triangle = m_solid.m_triangles[static_cast<std::size_t>(seen.triangle)];
    const auto& look = m_solid.m_looks[static_cast<std::size_t>(triangle.look)];
    auto corner = [&](int n) -> const Solid::Corner& {
        return m_corners[static_cast<std::size_t>(triangle.corners[n])];
    };
    // The sample's position within the triangle.
    auto a = m_screen[static_cast<std::size_t>(triangle.corners[0])];
    auto b = m_screen[static_cast<std::size_t>(triangle.corners[1])] - a;
    auto c = m_screen[static_cast<std::size_t>(triangle.corners[2])] - a;
    auto dx = static_cast<float>(x) + 0.5f - a.x;
    auto dy = static_cast<float>(y) + 0.5f - a.y;
    auto scale = 1 / (b.x * c.y - b.y * c.x);
    auto shareB = (dx * c.y - dy * c.x) * scale;
    auto shareC = (dy * b.x - dx * b.y) * scale;
    auto blend = [&](auto part) {
        auto first = part(corner(0));
        return first + (part(corner(1)) - first) * shareB + (part(corner(2)) - first) * shareC;
    };
    auto at = blend([](const auto& v) { return v.at; });
    auto normal = Normal(blend([](const auto& v) { return v.normal; }));
    Vec eye{0, -m_cos, m_sin};
    if (!triangle.ownNormal) { // cloth and open tubes are visible from both sides
        // The order of the corners decides here, so a stored normal has to point to the same side
        // as this product. Closed triangles kept by see() are clockwise on the screen: their
        // product points away from the eye, and their normal is turned round too.
        auto face = Cross(corner(1).at - corner(0).at, corner(2).at - corner(0).at);
        if (Dot(face, eye) < 0) normal = -normal;
    }
    auto base = look.colour;
    if (look.paint)
        base = look.paint(
            {at, normal, blend([](const auto& v) { return v.u; }), blend([](const auto& v) { return v.v; })});

    // Close objects in front make a point darker, and edges get an outline.
    auto reach = m_view.samples * 2;
    auto pen = std::max(1, m_view.samples / 2);
    auto size = m_view.scale;
    float hidden = 0;
    float line = 0;
    for (auto step : {Point{1, 0}, Point{-1, 0}, Point{0, 1}, Point{0, -1}}) {
        auto depth = [&](int distance) {
            auto sx = x + step.x * distance;
            auto sy = y + step.y * distance;
            return sx < 0 || sy < 0 || sx >= m_width || sy >= m_height ? Far : sample(sx, sy).depth;
        };
        // The background is Far, so it gives a negative value and darkens nothing. At scale 1 a
        // neighbour 4 nearer adds the full 0.25, and one 24 nearer adds nothing, as it is no
        // longer close.
        auto nearer = seen.depth - depth(reach);
        if (nearer > 0.5f * size)
            hidden += 0.25f * Unit(nearer / (4 * size)) * (1 - Smooth(10 * size, 24 * size, nearer));
        // The line is on the nearer side of an edge. Translucent parts get none, because the gaps
        // between their samples would count as edges.
        if (look.cover == 1 && depth(pen) - seen.depth > 4.5f * size) line = 1;
    }

    auto facing = Dot(normal, m_view.light);
    // A surface turned away from the light needs no look at the map. For others the point is
    // lifted off by 1.2, so that it isn't in the shadow of its own surface.
    auto sun = Smooth(-0.1f, 0.85f, facing) * (facing > 0 ? lit(at + normal * 1.2f, 1.2f) : 1);
    auto front = 0.16f * std::max(0.f, Dot(normal, eye));
    auto sky = Mix(Groundlight, Skylight, normal.z * 0.5f + 0.5f) * ((1 + front) * (1 - 0.45f * hidden));
    auto result = base * Mix(sky + Sunlight * sun, {1, 1, 1}, look.glow);
    if (look.shine > 0) {
        auto half = Normal(m_view.light + eye);
        auto glint = std::max(0.f, Dot(normal, half));
        // Squaring four times gives the 16th power, which keeps the glint small: 0.9 becomes about
        // 0.19.
        for (int i = 0; i < 4; ++i) glint *= glint;
        result += Vec{1, 0.96f, 0.86f} * (look.shine * glint * (0.3f + 0.7f * sun));
    }
    // Even at full strength 0.15 + 0.85 * 0.22, about a third of the colour, remains, so a line
    // takes on the tone of its part.
    return Mix(result, Mix(LineColour, result, 0.22f), line * look.line * m_view.outline * 0.85f);
}

// The pixel's colour, multiplied by the covered part, and that part.
Sculpture::Cover Sculpture::body(int x, int y) const {
    auto count = m_view.samples;
    auto left = x * count;
    auto top = y * count;
    auto first = sample(left, top).triangle;
    int covered = 0;
    bool plain = true; // when the whole pixel has the same look, a third of the samples is enough
    for (int sy = top; sy < top + count; ++sy)
        for (int sx = left; sx < left + count; ++sx) {
            auto seen = sample(sx, sy).triangle;
            covered += seen >= 0;
            // If the first sample is empty, plain is false from the first round on, so lookOf is
            // never called with -1.
            plain = plain && seen >= 0 && lookOf(seen) == lookOf(first);
        }
    if (covered == 0) return {};
    Vec sum;
    int coloured = 0;
    // With 3 samples a side, a plain pixel uses the diagonal (0, 0), (1, 1), (2, 2). In both cases
    // at least one sample is coloured, so the division below is never by zero.
    for (int sy = top; sy < top + count; ++sy)
        for (int sx = left; sx < left + count; ++sx)
            if (sample(sx, sy).triangle >= 0 && (!plain || (sx - left + 2 * (sy - top)) % count == 0)) {
                sum += colour(sx, sy);
                ++coloured;
            }
    auto part = static_cast<float>(covered) / static_cast<float>(count * count);
    return {sum * (part / static_cast<float>(coloured)), part};
}

// The strength of the shadow at a pixel, with a soft edge.
float Sculpture::shade(int x, int y) const {
    // Reverses onScreen for z = 0: at the default tilt, 5 pixels above the origin is ground 10
    // away.
    Vec ground{static_cast<float>(x) + 0.5f, -(static_cast<float>(y) + 0.5f) / m_sin, 0};
    auto open = 0.5f * (lit(ground + Vec{-1, -1, 0}, 0.5f) + lit(ground + Vec{1, 1, 0}, 0.5f));
    return ShadowStrength * (1 - open);
}

Picture Sculpture::draw() {
    // Without corners, measure() would turn plus and minus Far into whole numbers.
    if (m_solid.m_triangles.empty()) return {};
    measure();
    see();
    castShadows();
    Picture picture{m_bounds.size(), m_bounds.origin(), {}};
    picture.pixels.reserve(static_cast<std::size_t>(picture.size.width) * picture.size.height);
    for (int y = m_bounds.top; y < m_bounds.bottom; ++y) {
        for (int x = m_bounds.left; x < m_bounds.right; ++x) {
            auto seen = m_body.contains({x, y}) ? body(x - m_body.left, y - m_body.top) : Cover{};
            auto alpha = seen.part;
            // The shadow fills only what the body leaves free: half a pixel of body and a shadow
            // of 0.36 give 0.5 + 0.18 = 0.68. It is black, so it adds nothing to the colour.
            if (m_view.shadow && alpha < 1) alpha += shade(x, y) * (1 - alpha);
            // body() has multiplied the colour by its part. Dividing by the whole alpha undoes
            // this and darkens the colour by the shadow's share.
            auto channel = [&](float v) {
                return alpha > 0 ? static_cast<std::uint32_t>(Unit(v / alpha) * 255 + 0.5f) : 0u;
            };
            picture.pixels.push_back(static_cast<std::uint32_t>(alpha * 255 + 0.5f) << 24 |
                                     channel(seen.colour.x) << 16 | channel(seen.colour.y) << 8 |
                                     channel(seen.colour.z));
        }
    }
    return picture;
}

Picture Solid::draw(const View& view) const { return Sculpture{*this, view}.draw(); }

} // namespace Art
