/*
 * Draws each kind of object, cuts broad ones into upright pieces, and builds the object library
 * from them. A table in the order of Thing holds the drawing function and the footprint. The
 * pieces are made on first use and then kept, and both the library and the zones' maps take them
 * from there, so the object numbers and offsets in the two always agree.
 */
#include "TestWorld/ZoneThings.h"

#include "TestWorld/ZoneFiles.h"

#include <mutex>

namespace {

using namespace Art;

// The two templates share a name and differ in the type of their argument. Each use in the table
// becomes a plain function pointer, and nothing is drawn until it is called.
template <Plant plant>
Picture Draw() {
    return DrawPlant(plant);
}
template <Building building>
Picture Draw() {
    return DrawBuilding(building);
}

struct Kind {
    Picture (*draw)();
    Footprint ground;
    bool flat = false;
};
// In the order of Thing.
constexpr Kind Kinds[] = {
    // clang-format off
    {Draw<Plant::Pine>,          { 20,  8,  8}},
    {Draw<Plant::Oak>,           { 20,  8,  8}},
    {Draw<Plant::Maple>,         { 20,  8,  8}},
    {Draw<Plant::Blossom>,       { 20,  8,  8}},
    {Draw<Plant::Willow>,        { 20,  8,  8}},
    {Draw<Plant::Bamboo>,        { 45, 14, 12}},
    {Draw<Plant::Bush>,          { 30,  8, 10}},
    {Draw<Plant::Flowers>,       {  0, -9, -9}, true},
    {Draw<Plant::Reeds>,         { 20,  5,  5}},
    {Draw<Building::House>,      {140, 46, 54}},
    {Draw<Building::Cottage>,    {104, 40, 47}},
    {Draw<Building::Hall>,       {192, 54, 61}},
    {Draw<Building::Gate>,       {165, 12, 12, 60}},
    {Draw<Building::Wall>,       { 75, 10, 10}},
    {Draw<Building::Well>,       { 28, 14, 14}},
    {Draw<Building::Lantern>,    { 14,  7,  7}},
    {Draw<Building::Footbridge>, {165, 46, -32}, true}, // only the railing
    {Draw<Building::Railing>,    {165, -32, 46}},
    {Draw<Building::Stall>,      { 50, 20, 20}},
    {Draw<Building::Fence>,      { 64,  5,  5}},
    {Draw<Building::Crates>,     { 32, 14, 14}},
    {Draw<Building::Rocks>,      { 36, 14, 14}},
    {Draw<Building::Signpost>,   {  6,  5,  5}},
    {Draw<Building::Dummy>,      { 20,  8,  8}},
    {Draw<Building::Banner>,     {  6,  5,  5}},
    // clang-format on
};
// This catches a missing row, but not rows in the wrong order. A new Thing needs its row at the
// same position as in the enum.
static_assert(std::size(Kinds) == static_cast<std::size_t>(Thing::Count));

const Kind& KindOf(Thing thing) { return Kinds[static_cast<std::size_t>(thing)]; }

// Copies the columns from "from" up to but not including "to". The place moves along, so the part
// stays where it was in the whole picture.
Picture Cut(const Picture& whole, int from, int to) {
    Picture part{{to - from, whole.size.height}, whole.place + Point{from, 0}, {}};
    for (int y = 0; y < whole.size.height; ++y)
        for (int x = from; x < to; ++x) part.pixels.push_back(whole.at(x, y));
    return part;
}

std::vector<Piece> Cut(Thing thing) {
    // An object's number is 2000 + 20 for each Thing before it + the piece, so the third piece of
    // House, at index 9, is 2182. More than 20 pieces would run into the numbers of the next
    // Thing.
    constexpr int broad = 300, width = 95, lowHeight = 90, firstNumber = 2000, mostPieces = 20;
    const auto whole = KindOf(thing).draw();
    const auto [half, up, down, gap] = FootprintOf(thing);
    const bool low = -whole.place.y < lowHeight || IsFlat(thing);
    // A tall picture 400 pixels wide gives 400 / 95 = 4 pieces of 100 pixels each.
    const int count = low || whole.size.width < broad ? 1 : whole.size.width / width;

    std::vector<Piece> pieces;
    for (int i = 0; i < count; ++i) {
        // Each piece ends where the next one begins, even if the width can't be divided evenly. A
        // width of 310 is cut at 103 and 206, and no column is lost.
        auto picture = Cut(whole, whole.size.width * i / count, whole.size.width * (i + 1) / count);
        // The client shows the hero through objects, depending on the position of their pictures. Tall
        // objects have it at the height of the hero's body, and low ones where the hero never is.
        const int middle = count == 1 ? 0 : picture.place.x + picture.size.width / 2;
        const Point at{middle - 30, low ? 60 : whole.place.y / 2};
        pieces.push_back({firstNumber + static_cast<int>(thing) * mostPieces + i, at,
                          Rect::at(picture.place, picture.size), std::move(picture), (down - up) / 2,
                          30 - whole.place.x});
    }
    return pieces;
}

} // namespace

Footprint FootprintOf(Thing thing) { return KindOf(thing).ground; }
bool IsFlat(Thing thing) { return KindOf(thing).flat; }

const std::vector<Piece>& PiecesOf(Thing thing) {
    struct Drawn {
        std::once_flag once;
        std::vector<Piece> pieces;
    };
    static std::array<Drawn, std::size(Kinds)> all;
    auto& drawn = all[static_cast<std::size_t>(thing)];
    // Threads that ask for the same object at once wait until one has drawn it. The list doesn't
    // change afterwards, so references to it and to its pieces stay valid.
    std::call_once(drawn.once, [&] { drawn.pieces = Cut(thing); });
    return drawn.pieces;
}

ByteWriter ObjectLibrary() {
    const auto [width, height] = PortalFloorSize;
    // The portal's floor has no pictures, only a base line along its lower edge.
    std::vector<StoredObject> objects{{PortalFloor, {{0, height}, {width, height}}, {}, {}}};
    for (std::size_t i = 0; i < std::size(Kinds); ++i)
        for (const auto& piece : PiecesOf(static_cast<Thing>(i))) {
            auto& object = objects.emplace_back(StoredObject{piece.object, {}, {0}, {piece.picture}});
            // Pictures are placed relative to the object's position, but the map adds piece.at to
            // that position. Subtracting it here cancels this out: a picture at (-50, -40) with an
            // offset of (-30, 60) is stored at (-20, -100).
            object.frames[0].place = piece.picture.place - piece.at;
            if (Kinds[i].flat) continue;
            // The object's position as seen from the upper left corner of this piece. All pieces
            // of an object thus get the same line in the world, although each is stored on its
            // own.
            const Point foot{-piece.box.left,
                             piece.baseLine - 15 - piece.box.top}; // cells are identified by their upper edge
            object.baseLine = {foot - Point{piece.reach, 0}, foot + Point{piece.reach, 0}};
        }
    return LibraryFile(objects);
}
