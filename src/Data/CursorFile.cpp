/*
 * Reads all mouse pointers from one file, each with its tip, delay, alpha, frame order and
 * pictures. Any failed check is reported with its own number, 1 to 4, and gives up the whole set.
 */
#include "Data/CursorFile.h"

#include "Data/FileHeader.h"
#include "Data/PictureReader.h"

namespace {

constexpr auto Name = "data\\ext\\cursor.dat";
constexpr std::uint8_t Signature = 0xFE;

} // namespace

std::optional<std::vector<CursorData>> load_cursor(const ImageSource& source) {
    auto fail = [&](int check) {
        source.folder.FileLoadFail("load_cursor", check, Name);
        return std::nullopt;
    };
    auto bytes = source.folder.Read(Name);
    if (!bytes) return fail(1);
    ByteReader in{*bytes};
    if (in.u8() != Signature) return fail(2);
    // The signature was the first byte of the header, so 32 bytes remain.
    in.skip(FileHeader - 1);
    auto count = in.u32();
    // A cursor takes at least 6 bytes: tip 2, delay, alpha and two counts. This keeps a wrong
    // count from claiming huge memory below.
    if (!in.fits(count, 6)) return fail(3);

    PictureReader pictures{source.depth};
    std::vector<CursorData> cursors(count);
    for (auto& cursor : cursors) {
        cursor.tip = {in.i8(), in.i8()};
        cursor.delay = in.u8();
        cursor.colour.alpha = in.u8();
        // Both counts come first, then the sequence, then the frames.
        cursor.frames.resize(in.u8());
        cursor.sequence.resize(in.u8());
        for (auto& frame : cursor.sequence) frame = in.u8();
        for (auto& frame : cursor.frames) {
            frame.kind = static_cast<ImageKind>(in.u8());
            frame.size = {in.u16(), in.u16()};
            in.skip(4);
            // 64 bits wide, so that the products below can't overflow.
            std::uint64_t pixels = in.u32();
            // The frame stays in the list without pixels, so the numbers in the sequence still
            // fit.
            if (Has16Bits(frame.kind)) in.skip(pixels * 2); // cursors can't show these pictures
            if (frame.kind == ImageKind::Argb) pictures.Read(frame, in.upTo(pixels * 4));
        }
    }
    if (in.failed()) return fail(4);
    return cursors;
}
