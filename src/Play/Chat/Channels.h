#pragma once
// Who hears what the player says. Whatever differs between the channels stands in one table, for sending,
// hearing, the list of messages, balloons and the log.

#include "Play/ServerOptions.h"

#include <algorithm>
#include <array>
#include <optional>

enum class Channel { Near, Room, Guild, Group, Whisper, Count };

struct ChannelRow {
    char prefix = 0;                         // as a line's first byte it chooses the channel
    std::optional<ServerOption> option = {}; // switches the channel off, ...
    TextId off = {};                         // ... and then the player is told this
    int kind = 0;                            // of its lines
    int logKind = 0;
};

// clang-format off
inline constexpr std::array<ChannelRow, static_cast<std::size_t>(Channel::Count)> Channels{{
    {0,    ServerOption::Near,     {50, 0}, 0,   0},
    {';',  ServerOption::Room,     {52, 0}, 2,   1},
    {']',  ServerOption::Guild,    {51, 0}, 100, 2}, // a guild with a mark has the kind 100 + its number
    {'`',  {},                     {},      90,  6},
    {'\'', ServerOption::Whispers, {15, 0}, 1,   3},
}};
// clang-format on

constexpr const ChannelRow& RowOf(Channel channel) { return Channels[static_cast<std::size_t>(channel)]; }

// The guild whose mark stands before a line; 0: none does.
constexpr std::uint16_t GuildOf(int kind) {
    return static_cast<std::uint16_t>(std::max(kind - RowOf(Channel::Guild).kind, 0));
}
