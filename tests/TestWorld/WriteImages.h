#pragma once
// The game's picture files, made from drawings. Each function gives the whole content of a file:
//
//     auto buttons = DrawButton({60, 24});
//     WriteWholeFile(path, GroupedImages({{{buttons[0]}, {buttons[1]}, {buttons[2]}, {buttons[3]}}}).data());

#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

#include <span>
#include <vector>

// How a file holds a picture.
enum class Stored : std::uint8_t {
    Block = 0,         // 16 bits a pixel; holes have a colour of their own
    Shadow = 1,        // runs; what is dark and thin becomes shadow
    Argb = 2,          // 32 bits a pixel
    Blended = 5,       // runs; edges keep eight steps of opacity
    BlendedPlaced = 6, // the same, with its place inside
    Packed = 7         // 32 bits, compressed; grouped files only
};

struct Image {
    Art::Picture picture; // its place is where it is drawn
    Stored stored = Stored::Argb;
    int number = 0; // of a type icon: its type code
};
using ImageGroup = std::vector<Image>;

// Those of the castles' steward, which the interface's own file holds.
ImageGroup CastleBoards();

ByteWriter ImageList(std::span<const Image> images);
ByteWriter GroupedImages(std::span<const ImageGroup> groups);
// The classic interface's file; only for pictures of 16 bits.
ByteWriter InterfaceImages(std::span<const ImageGroup> groups);
// Pictures for a screen of its own: a background, then what stands on it. Always 32 bits.
ByteWriter SceneImages(std::span<const ImageGroup> groups);
ByteWriter QuestPicture(const Art::Picture& picture);
ByteWriter TypeIcons(std::span<const Image> images);

struct Cursor {
    Point tip; // inside of each frame
    int delay = 100;
    int alpha = 255;
    std::vector<std::uint8_t> sequence;
    std::vector<Art::Picture> frames;
};
ByteWriter CursorFile(std::span<const Cursor> cursors);

// The rows of a run-length sprite, without its size and place.
ByteWriter SpriteRows(const Art::Picture& picture, Stored stored);
// 5 bits of red, 6 of green, 5 of blue.
std::uint16_t Rgb565(std::uint32_t argb);
