#pragma once
// The channels of the chat. One table has everything in which they differ, for sending, receiving, the
// message list, speech balloons and the log.

#include "Play/ServerOptions.h"

#include "Support/At.h"

#include <algorithm>
#include <array>
#include <optional>

enum class Channel { Near, Room, Guild, Group, Whisper, Count };

struct ChannelRow {
    char prefix = 0;                         // a line that starts with this character goes to the channel
    std::optional<ServerOption> option = {}; // the option that switches the channel off ...
    TextId off = {};                         // ... and what the player is told then
    int kind = 0;                            // kind of its lines
    int logKind = 0;
    char colour = 'M'; // code of the colour of its lines
};

// clang-format off
inline constexpr std::array<ChannelRow, static_cast<std::size_t>(Channel::Count)> Channels{{
    {0,    ServerOption::Near,     {50, 0}, 0,   0},
    {';',  ServerOption::Room,     {52, 0}, 2,   1},
    {']',  ServerOption::Guild,    {51, 0}, 100, 2, 'C'}, // with a mark: the kind 100 + the guild's number
    {'`',  {},                     {},      90,  6},
    {'\'', ServerOption::Whispers, {15, 0}, 1,   3},
}};
// clang-format on

constexpr const ChannelRow& RowOf(Channel channel) { return At(Channels, channel); }

// The guild whose mark is shown before a line; 0: none.
constexpr std::uint16_t GuildOf(int kind) {
    return static_cast<std::uint16_t>(std::max(kind - RowOf(Channel::Guild).kind, 0));
}
