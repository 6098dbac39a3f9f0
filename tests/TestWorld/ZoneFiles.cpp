/*
 * Turns a map and a set of objects into byte streams. Both functions write a four-letter tag, then
 * counts and sizes ahead of the lists they describe, so that a reader can go through the stream
 * from front to back. Nothing is checked here: the fields are written in a fixed order and width,
 * and a change to either changes the format.
 */
#include "TestWorld/ZoneFiles.h"

#include "TestWorld/WriteImages.h"

ByteWriter MapFile(const MapContent& map) {
    ByteWriter out;
    out.bytes("ZONE").u16(1).u16(map.size.width).u16(map.size.height).u16(map.tileSets.size());
    for (const auto& set : map.tileSets) {
        out.u16(set.size());
        for (const auto& tile : set)
            for (auto pixel : tile.pixels) out.u16(Rgb565(pixel));
    }
    // No count is written for the cells. It follows from the width and height above, so the list
    // must hold exactly width times height entries.
    for (const auto& cell : map.cells) out.u8(cell.tileSet).u8(cell.tile).u8(cell.attribute);
    out.u16(map.placements.size());
    // The names bind to the members by position, so reordering those of Placement would change the
    // file.
    for (const auto& [depthKey, object, hidesNoPortal, at, box, interval, emblem] : map.placements) {
        out.u32(depthKey);
        for (int value :
             {object, hidesNoPortal, at.x, at.y, box.left, box.top, box.right, box.bottom, interval, emblem})
            out.i32(value);
    }
    return out;
}

ByteWriter LibraryFile(std::span<const StoredObject> objects) {
    ByteWriter out;
    out.bytes("ZOBJ").u16(1).u16(objects.size());
    for (const auto& object : objects) {
        ByteWriter data;
        data.u8(object.baseLine.size());
        for (Point point : object.baseLine) data.i16(point.x).i16(point.y);
        data.u8(object.steps.size());
        for (auto step : object.steps) data.u8(step);
        data.u8(object.frames.size());
        for (const auto& frame : object.frames) {
            const auto rows = SpriteRows(frame, Stored::Blended);
            data.u8(static_cast<int>(Stored::Blended)).u16(frame.size.width).u16(frame.size.height);
            data.i16(frame.place.x).i16(frame.place.y).u32(rows.size()).bytes(rows.data());
        }
        // The object's data is collected in a writer of its own because its length has to come
        // before it.
        out.i32(object.number).u32(data.size()).bytes(data.data());
    }
    return out;
}
