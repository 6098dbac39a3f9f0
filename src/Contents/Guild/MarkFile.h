#pragma once
// A picture file on its way to becoming a guild's mark: of any size and number of colours, as programs write it when
// they are asked for a ".bmp".
//
//     if (const auto mark = ReadMark(bytes)) for (const auto& packet : MarkPackets(*mark)) net.game().Send(packet);

#include "Network/PacketWriter.h"
#include "World/GuildMarks.h"

#include <optional>

using MarkPixels = std::array<std::uint16_t, GuildMarks::Picture.width * GuildMarks::Picture.height>;

std::optional<MarkPixels> ReadMark(std::span<const std::byte> file);
std::array<PacketWriter, GuildMarks::PieceCount> MarkPackets(MarkPixels pixels);
