#include "Data/CursorFile.h"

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
    in.skip(32);
    auto count = in.u32();
    if (!in.fits(count, 6)) return fail(3);

    PictureReader pictures{source.depth};
    std::vector<CursorData> cursors(count);
    for (auto& cursor : cursors) {
        cursor.tip = {in.i8(), in.i8()};
        cursor.delay = in.u8();
        cursor.colour.alpha = in.u8();
        cursor.frames.resize(in.u8());
        cursor.sequence.resize(in.u8());
        for (auto& frame : cursor.sequence) frame = in.u8();
        for (auto& frame : cursor.frames) {
            int kind = in.u8();
            frame.kind = static_cast<ImageKind>(kind);
            frame.size = {in.u16(), in.u16()};
            in.skip(4);
            std::uint64_t pixels = in.u32();
            // Skip pictures of kinds that cursors can't show
            if (kind == 0 || kind == 1 || kind == 5) in.skip(pixels * 2);
            if (kind == 2) pictures.Read(frame, in.upTo(pixels * 4));
        }
    }
    if (in.failed()) return fail(4);
    return cursors;
}
