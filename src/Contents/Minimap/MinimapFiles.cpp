/*
 * Reads the table of maps and towns in one go, and the tiles of a single map on request. A table
 * that fails a check is reported and gives nothing, while missing pictures give an empty
 * ImgProcess.
 */
#include "Minimap/MinimapFiles.h"

#include "Data/FileHeader.h"
#include "Support/ByteReader.h"
#include "Support/Format.h"

std::optional<MinimapInfo> LoadMinimapInfo(const ImageSource& source) {
    constexpr std::string_view name = "data\\ext\\minimap_info.dat", routine = "MiniMap::LoadMinimapInfo";
    constexpr int mostTiles = 64; // in each direction
    const auto fail = [&](int check) {
        source.folder.FileLoadFail(routine, check, name);
        return std::nullopt;
    };
    const auto bytes = source.folder.Read(name);
    if (!bytes) return fail(1);
    ByteReader in{*bytes};
    in.skip(FileHeader);
    const auto sections = in.u32(), towns = in.u32(), extras = in.u32();
    // The counts are checked against the bytes left before any loop trusts them. A section has
    // seven fields of four bytes, 28 in all, and a town six, 24.
    if (!in.fits(sections, 28) || !in.fits(towns, 24) || !in.fits(extras, 16)) return fail(2);

    MinimapInfo info;
    for (auto left = sections; left > 0; --left) {
        const int key = in.i32();
        in.skip(4);
        const int columns = in.i32(), rows = in.i32(), width = in.i32(), height = in.i32();
        in.skip(4);
        const auto isIn = [](int value, int most) { return value > 0 && value <= most; };
        // The record has been read to its end by now, so skipping it leaves the reader at the next
        // one. Zero columns must not pass, because TileAt divides by them.
        if (!isIn(columns, mostTiles) || !isIn(rows, mostTiles) || !isIn(width, 1024) || !isIn(height, 1024))
            continue; // skip this one and read the others
        info.sections[key] = {.size = {columns * width, rows * height},
                              .columns = columns,
                              .tile = {width, height},
                              .images = {}};
    }
    for (auto left = towns; left > 0; --left) {
        const int zone = in.i32(), section = in.i32();
        const int x = in.i32(), y = in.i32(), right = in.i32(), bottom = in.i32();
        info.towns.push_back({zone, section, {x, y, right, bottom}});
    }
    in.skip(16 * std::size_t{extras}); // skip unused data
    // Bytes left over count as a failure too, since they mean that the layout differs from the one
    // read here.
    if (in.failed() || !in.atEnd()) return fail(3);
    return info;
}

ImgProcess LoadMinimapImages(const ImageSource& source, int section) {
    // The number is padded to three digits: section 7 is zone_007.map.
    const auto images = load_imgdata(source, Sprintf("data\\zone\\zone_%03d.map", section));
    return images && images->count() > 0 ? images->Getimgdata(0) : ImgProcess{};
}
