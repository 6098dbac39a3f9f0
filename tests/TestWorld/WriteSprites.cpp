/*
 * Writes a figure as the bytes of a sprite set: a header, the layout, and then the motions with
 * their sequences and pictures. The older format has its own loop, while SecondSpriteSet and
 * CostumeSpriteSet share AppendActions and differ in their first bytes. Nothing in the output
 * names a field, so the order and width of the writes are the format.
 */
#include "TestWorld/WriteSprites.h"

namespace {

// The layout of a sprite set: a character stands in the middle of a cell of 60 x 30 pixels. After that
// follows the area that a click hits.
void AppendLayout(ByteWriter& out, Rect body) {
    for (int value : {-30, -15, body.left, body.right, body.top, body.bottom}) out.i16(value);
}

// Files store the distance from the picture's corner to the point on the ground.
void AppendPlace(ByteWriter& out, const Art::Picture& picture) {
    // A picture whose place is (-20, -50) is stored with the distances 20 and 50.
    out.u16(picture.size.width).u16(picture.size.height).i16(-picture.place.x).i16(-picture.place.y);
}

void AppendActions(ByteWriter& out, const Art::Figure& figure, Stored stored) {
    for (std::size_t slot = 0; slot < figure.motions.size(); ++slot) {
        const auto& motion = figure.motions[slot];
        if (motion.pictures.empty()) {
            // An action without pictures still takes its four bytes: its slot, then zeros for the
            // directions, the frames and the length of the sequence.
            out.u8(slot).zeros(3);
            continue;
        }
        out.u8(slot).u8(motion.directions).u8(motion.frames).u8(motion.sequence.size());
        out.bytes(std::as_bytes(std::span{motion.sequence}));
        for (const auto& picture : motion.pictures) {
            auto rows = SpriteRows(picture, stored);
            out.u8(static_cast<std::uint64_t>(stored));
            AppendPlace(out, picture);
            // The length counts units of two bytes here, unlike in FirstSpriteSet, which writes it
            // in bytes.
            out.u32(rows.size() / 2).bytes(rows.data());
        }
    }
}

} // namespace

ByteWriter FirstSpriteSet(const Art::Figure& figure, Stored stored) {
    ByteWriter out;
    out.zeros(18).u16(figure.motions.size());
    AppendLayout(out, figure.body);
    for (const auto& motion : figure.motions) {
        // No slot number is written here, so a motion is known only by its position.
        out.u8(0).u8(motion.directions).u8(motion.frames).zeros(8).u8(motion.sequence.size());
        out.bytes(std::as_bytes(std::span{motion.sequence}));
        for (const auto& picture : motion.pictures) {
            auto rows = SpriteRows(picture, stored);
            out.zeros(2);
            AppendPlace(out, picture);
            out.u8(static_cast<std::uint64_t>(stored)).u32(rows.size()).bytes(rows.data());
        }
    }
    return out;
}

ByteWriter SecondSpriteSet(const Art::Figure& figure, Stored stored) {
    ByteWriter out;
    out.u8(0xFF).zeros(32).u32(figure.motions.size());
    AppendLayout(out, figure.body);
    AppendActions(out, figure, stored);
    return out;
}

ByteWriter CostumeSpriteSet(const Art::Figure& figure, std::uint32_t identifier) {
    ByteWriter out;
    // The identifier fills four bytes where SecondSpriteSet has the single byte 0xFF. From the 32
    // zeros on, both have the same structure.
    out.u32(identifier).zeros(32).u32(figure.motions.size());
    AppendLayout(out, figure.body);
    AppendActions(out, figure, Stored::Blended);
    return out;
}
