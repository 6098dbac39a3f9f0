#pragma once
// Reads maps and the objects on them.
//
//     CFileEngineApp engine{{folder, depth}};
//     engine.PreReadObject("data\\zone\\Object000.zobj");          // a library of objects; once
//     auto zone = engine.ReadFEFile("data\\zone\\village.zon");    // nothing when it can't be read
//     auto house = engine.LoadObject(zone->placements[0].object);  // stays in memory while it is used
//
// Both kinds of files begin with four letters, "ZONE" or "ZOBJ", and a version, u16. Numbers are
// little-endian, places are signed and in pixels.
//
// A zone: width and height in cells, u16 each
//         tile sets, u16; for each its number of tiles, u16, and their pixels, 30 x 30 of 16 bits
//         cells, row by row: tile set, tile, attribute, u8 each
//         placements, u16; for each its fields in the order of Placement, i32 each
//
// A library: objects, u16; for each its number, i32, the size of what follows, u32, and
//         points of its base line, u8; for each x and y, i16
//         steps, u8; for each the frame that it shows, u8
//         frames, u8; for each its kind, u8, width and height, u16, x and y, i16, size, u32, and picture:
//             kind 0 pixels of 16 bits, kinds 1 and 5 the rows of a sprite

#include "Data/Images.h"

#include <unordered_map>

// An object's position on a map, and how it is shown.
struct Placement {
    std::uint32_t depthKey = 0; // an object with a larger key is drawn further in front
    int object = -1;            // number of the object; -1 shows nothing
    int hidesNoPortal = 0;      // not 0: doesn't hide a character on a marked cell
    Point at = {};              // position of its pictures
    Rect box = {};              // the area that its pictures cover
    int interval = 0;           // milliseconds between two steps; 0 for an object that doesn't move
    int emblem = 0;             // 1 to 3: the flag shows the emblem of a guild
};

struct FENewZone {
    static constexpr Size Tile{30, 30};

    // Half as wide as the cells on which characters walk.
    struct Cell {
        std::uint8_t tileSet = 0;
        std::uint8_t tile = 0;
        std::uint8_t attribute = 0;
    };

    Size size;                         // in cells
    std::vector<PixelBuffer> tileSets; // one picture for each set, with its tiles below each other
    std::vector<Cell> cells;
    std::vector<Placement> placements;

    bool Holds(Point cell) const { return Rect::at({}, size).contains(cell); }
    Cell& At(Point cell) { return cells[static_cast<std::size_t>(cell.y * size.width + cell.x)]; }
    const Cell& At(Point cell) const { return const_cast<FENewZone*>(this)->At(cell); }
};

// Judges by the cell's attribute: obstacles have low ones, all others mark areas.
constexpr bool IsWalkable(std::uint8_t attribute) { return attribute > 3 && attribute != 241; }

struct FENewObject {
    // A character above this line stands behind the object. From left to right, relative to the box's corner.
    std::vector<Point> baseLine;
    std::vector<std::uint8_t> steps;
    std::vector<ImgRecord> frames;

    const ImgRecord* Frame(int step) const; // null when there is no such step
};

class CFileEngineApp {
public:
    explicit CFileEngineApp(const ImageSource& source) : m_source{source} {}

    std::optional<FENewZone> ReadFEFile(std::string_view name) const;

    // False when the library can't be read. When two objects have the same number, the first one counts.
    bool PreReadObject(std::string_view name);
    std::shared_ptr<const FENewObject> LoadObject(int number);

private:
    ImageSource m_source;
    std::vector<Bytes> m_libraries;
    std::unordered_map<int, std::span<const std::byte>> m_objects;
    std::unordered_map<int, std::weak_ptr<const FENewObject>> m_loaded;
};

// Tables still name maps by an old extension: "village.dat" -> "village.zon".
std::string ConvertExtension(std::string_view name, std::string_view from, std::string_view to);
