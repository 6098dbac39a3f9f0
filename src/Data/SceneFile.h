#pragma once
// Writes pictures that consist of layers in groups: the screens before the game, and the pictures of quests.
//
//     auto out = SceneHeader(1);
//     out.u32(0).u32(2);                               // the first group has two layers
//     AppendSceneLayer(out, "Sky", size, {0, 0}, pixels);

#include "Platform/Geometry.h"
#include "Support/ByteWriter.h"

#include <string_view>

ByteWriter SceneHeader(std::size_t groups);

// `pixels` has four bytes a pixel. Throws std::runtime_error when they can't be compressed.
void AppendSceneLayer(ByteWriter& out, std::string_view name, Size size, Point at,
                      std::span<const std::byte> pixels);
