#pragma once
// Converts drawings to the game's picture files. Each function returns the whole content of a file:
//
//     auto buttons = DrawButton({60, 24});
//     WriteWholeFile(path, GroupedImages({{{buttons[0]}, {buttons[1]}, {buttons[2]}, {buttons[3]}}}).data());

#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

#include <span>
#include <vector>

// How a picture is stored in a file.
enum class Stored : std::uint8_t {
    Block = 0,         // 16 bits a pixel; transparent pixels have the key colour
    Shadow = 1,        // runs; dark translucent pixels become shadows
    Argb = 2,          // 32 bits a pixel
    Blended = 5,       // runs; edges have eight levels of opacity
    BlendedPlaced = 6, // the same, with its own position
    Packed = 7         // 32 bits, compressed; only in grouped files
};

struct Image {
    Art::Picture picture; // its `place` is where it is drawn
    Stored stored = Stored::Argb;
    int number = 0; // for the icon of a type of items: its type code
};
using ImageGroup = std::vector<Image>;

// A window's background with its cross at the upper right: the client only draws the cross that is lit.
Art::Picture BoardWithCross(Size size, const std::vector<Rect>& hollows);

// The backgrounds for the castles' steward, which are in the interface's own file.
ImageGroup CastleBoards();

ByteWriter ImageList(std::span<const Image> images);
ByteWriter GroupedImages(std::span<const ImageGroup> groups);
// The file of the classic interface, which only has pictures of 16 bits.
ByteWriter InterfaceImages(std::span<const ImageGroup> groups);
// A screen before the game: a background and the pictures on it, always with 32 bits.
ByteWriter SceneImages(std::span<const ImageGroup> groups);
ByteWriter QuestPicture(const Art::Picture& picture);
ByteWriter TypeIcons(std::span<const Image> images);

struct Cursor {
    Point tip; // relative to each frame
    int delay = 100;
    int alpha = 255;
    std::vector<std::uint8_t> sequence;
    std::vector<Art::Picture> frames;
};
ByteWriter CursorFile(std::span<const Cursor> cursors);

// The rows of a run-length coded sprite, without size and position.
ByteWriter SpriteRows(const Art::Picture& picture, Stored stored);
// 5 bits of red, 6 of green, 5 of blue.
std::uint16_t Rgb565(std::uint32_t argb);
