#pragma once
// Long texts are sent in pieces of 80 bytes, with one packet before them and one after them.

#include "Support/TextCode.h"
#include "TestWorld/Servers/Game.h"

inline void TellLongText(Player& player, int main, int begin, std::string_view text) {
    constexpr std::size_t piece = 80;
    player.Send({main, begin});
    for (std::size_t at = 0; at <= text.size(); at += piece)
        player.Send(PacketWriter{main, begin + 1}
                        .bytes(std::as_bytes(std::span{text.substr(at, piece)}))
                        .upTo(PacketHeaderSize + piece));
    player.Send({main, begin + 2});
}
// Adds the next piece of a player's text.
inline void AddPiece(std::string& text, PacketReader in) {
    for (const std::byte one : in.bytes(80))
        if (one != std::byte{}) text += static_cast<char>(one);
}
