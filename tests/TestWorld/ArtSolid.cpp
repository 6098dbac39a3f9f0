/*
 * Builds bodies from triangles by appending to shared lists of looks, corners and triangles, where
 * triangles refer to corners and looks by number. A look has to be registered first, because the
 * shapes take the number that this returns. Tubes, balls, boxes and sheets lay out rows of points
 * and hand them to one common step, which finds the normals and joins neighbouring points; limbs
 * are made as tubes. Single triangles and leaves skip that step and add their three corners
 * directly.
 */
#include "TestWorld/ArtSolid.h"

#include <limits>

namespace Art {

// Points in rows. Each row is open or closed to a ring.
struct Solid::Grid {
    int columns;
    int rows;
    bool ring;   // the rows are closed
    bool closed; // the inside is never visible
    // Holds the points row by row, and must contain rows * columns of them before the grid is
    // given to `add`.
    std::vector<Vec> at;

    Vec& operator()(int column, int row) { return at[static_cast<std::size_t>(row) * columns + column]; }
};

LookId Solid::look(Look look) {
    m_looks.push_back(std::move(look));
    return static_cast<LookId>(m_looks.size()) - 1;
}

// Takes over the grid. It needs at least two rows, and two columns if the rows are open, because
// the coordinates are divided by the number of steps between them.
void Solid::add(Grid&& grid, LookId look) {
    auto first = static_cast<int>(m_corners.size());
    // The names are bound in the order in which Grid declares its fields, so a change there must
    // be made here too.
    auto [columns, rows, ring, closed, at] = std::move(grid);
    auto place = [columns, &points = at](int column, int row) {
        return points[static_cast<std::size_t>(row) * columns + column];
    };
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            // A ring wraps around to its other end, while an open row uses the point itself at its
            // border. The normal there comes from one side only.
            auto before = ring ? (column + columns - 1) % columns : std::max(column - 1, 0);
            auto after = ring ? (column + 1) % columns : std::min(column + 1, columns - 1);
            auto below = std::max(row - 1, 0);
            auto above = std::min(row + 1, rows - 1);
            auto across = place(after, row) - place(before, row);
            auto along = place(column, above) - place(column, below);
            if (Dot(across, across) < 1e-6f) { // at a pole use the direction of the neighbours
                auto next = row == 0 ? 1 : row - 1;
                across = place(after, next) - place(before, next);
            }
            m_corners.push_back(
                {place(column, row), Normal(Cross(across, along)),
                 static_cast<float>(column) / static_cast<float>(ring ? columns : columns - 1),
                 static_cast<float>(row) / static_cast<float>(rows - 1)});
        }
    }
    // The triangles of closed parts must be clockwise when seen from outside, so that their backs can be
    // skipped.
    float volume = 0;
    // Adds up signed volumes seen from the first point, with one triangle for each field of the
    // grid. Only the sign counts: if it is positive, the normals and the order of the corners are
    // reversed below. Open grids keep 0 and stay as they are.
    if (closed)
        for (int row = 0; row + 1 < rows; ++row)
            for (int column = 0; column < columns; ++column)
                volume += Dot(place(column, row) - at[0], Cross(place((column + 1) % columns, row) - at[0],
                                                                place(column, row + 1) - at[0]));
    if (volume > 0)
        for (auto i = static_cast<std::size_t>(first); i < m_corners.size(); ++i)
            m_corners[i].normal = -m_corners[i].normal;
    for (int row = 0; row + 1 < rows; ++row) {
        for (int column = 0; column < (ring ? columns : columns - 1); ++column) {
            int a = first + row * columns + column;
            int b = first + row * columns + (column + 1) % columns;
            int c = a + columns;
            int d = b + columns;
            // Exchanging the two columns reverses the turn of both triangles, and together they
            // still cover the same field.
            if (volume > 0) {
                std::swap(a, b);
                std::swap(c, d);
            }
            m_triangles.push_back({{a, b, c}, look, false, closed});
            m_triangles.push_back({{b, d, c}, look, false, closed});
        }
    }
}

void Solid::tube(std::span<const Ring> rings, LookId look, bool capped) {
    float widest = 0;
    for (const auto& ring : rings) widest = std::max({widest, ring.width, ring.depth});
    // Thicker tubes get more columns: 8 up to a small width, 20 for a width of 20, and never more
    // than 32. The rows start at 0 and are counted by `put`.
    Grid grid{std::clamp(8 + static_cast<int>(widest * 0.6f), 8, 32), 0, true, capped, {}};
    auto put = [&](const Ring& ring, float size) {
        for (int i = 0; i < grid.columns; ++i) {
            auto a = 2 * Pi * static_cast<float>(i) / static_cast<float>(grid.columns);
            grid.at.push_back(
                ring.place({std::sin(a) * ring.width * size, std::cos(a) * ring.depth * size, 0}));
        }
        ++grid.rows;
    };
    // A ring of size 0 puts all its points in one place and so closes the end. `add` handles such
    // a row as a pole. There must be at least one ring here.
    if (capped) put(rings.front(), 0);
    for (const auto& ring : rings) put(ring, 1);
    if (capped) put(rings.back(), 0);
    add(std::move(grid), look);
}

void Solid::ball(const Place& place, Vec radii, LookId look) {
    auto widest = std::max({radii.x, radii.y, radii.z});
    // For a largest radius of 10 this gives 8 steps, hence 9 rows of points, and 13 columns. The
    // first and the last row shrink to the poles at -z and +z.
    auto rows = std::clamp(5 + static_cast<int>(widest * 0.35f), 5, 20);
    Grid grid{std::clamp(7 + static_cast<int>(widest * 0.6f), 8, 32), rows + 1, true, true, {}};
    for (int row = 0; row <= rows; ++row) {
        auto b = Pi * static_cast<float>(row) / static_cast<float>(rows);
        for (int i = 0; i < grid.columns; ++i) {
            auto a = 2 * Pi * static_cast<float>(i) / static_cast<float>(grid.columns);
            grid.at.push_back(place({std::sin(a) * std::sin(b) * radii.x, std::cos(a) * std::sin(b) * radii.y,
                                     -std::cos(b) * radii.z}));
        }
    }
    add(std::move(grid), look);
}

void Solid::limb(Vec from, Vec to, float fromRadius, float toRadius, LookId look) {
    auto up = Normal(to - from);
    // The cross product with a nearly parallel vector would be close to zero and give no usable
    // direction, so upright limbs are compared with the y axis instead. `from` and `to` must
    // differ, as their difference sets the axis.
    auto side = Normal(Cross(std::abs(up.z) > 0.9f ? Vec{0, 1, 0} : Vec{0, 0, 1}, up));
    Place axis{side, Cross(up, side), up, {}};
    auto ring = [&](Vec at, float radius) {
        axis.origin = at;
        return Ring{axis, radius, radius};
    };
    // The outer rings round off the ends. They lie beyond the given points: a radius of 4 adds a
    // ring of radius 2.4 at a distance of 3, so the limb is longer than the way between its
    // points.
    const Ring rings[] = {
        ring(from - up * (fromRadius * 0.75f), fromRadius * 0.6f), ring(from, fromRadius),
        ring((from + to) * 0.5f, (fromRadius + toRadius) * 0.5f),  ring(to, toRadius),
        ring(to + up * (toRadius * 0.75f), toRadius * 0.6f),
    };
    tube(rings, look);
}

void Solid::box(const Place& place, Vec halves, LookId look) {
    const Place sides[] = {{}, TurnX(Pi / 2), TurnX(Pi), TurnX(-Pi / 2), TurnY(Pi / 2), TurnY(-Pi / 2)};
    // Each side is the same square at z = 1, turned into its place and only then stretched by
    // `halves`. A grid of its own gives each side its own corners and normals, which keeps the
    // edges sharp.
    for (const auto& side : sides) {
        Grid grid{2, 2, false, false, {}};
        for (Vec corner : {Vec{-1, -1, 1}, Vec{1, -1, 1}, Vec{-1, 1, 1}, Vec{1, 1, 1}})
            grid.at.push_back(place(side(corner) * halves));
        add(std::move(grid), look);
    }
}

void Solid::sheet(int columns, int rows, const std::function<Vec(float, float)>& surface, LookId look) {
    // Four columns need five points, at 0, 0.25, 0.5, 0.75 and 1. Both numbers must be at least 1,
    // since they are divisors.
    Grid grid{columns + 1, rows + 1, false, false, {}};
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            grid.at.push_back(surface(static_cast<float>(column) / static_cast<float>(columns),
                                      static_cast<float>(row) / static_cast<float>(rows)));
    add(std::move(grid), look);
}

void Solid::triangle(Vec a, Vec b, Vec c, LookId look) {
    leaf(a, b, c, Normal(Cross(b - a, c - a)), look);
    // `leaf` marks its triangle as having a normal chosen by the caller. Here it was computed from
    // the corners, so the mark is removed at once, while the triangle is still the last in the
    // list.
    m_triangles.back().ownNormal = false;
}

// All three corners get the given normal, even if the triangle itself faces another way. The
// coordinates put `a` and `b` at the base and `c` at the tip.
void Solid::leaf(Vec a, Vec b, Vec c, Vec normal, LookId look) {
    auto first = static_cast<int>(m_corners.size());
    m_corners.push_back({a, normal, 0, 0});
    m_corners.push_back({b, normal, 1, 0});
    m_corners.push_back({c, normal, 0.5f, 1});
    m_triangles.push_back({{first, first + 1, first + 2}, look, true});
}

} // namespace Art
