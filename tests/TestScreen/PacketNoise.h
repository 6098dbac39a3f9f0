#pragma once
// The bytes of a fuzzer as a server's packets. Of each the first byte picks what it is, the second says how
// long; the bytes of its body follow. A number behind the last packet is something that the player does.
//
//     static constexpr NoisyPacket Packets[] = {{70, {0, 1, 2}}, {87, {1}}};
//     SayNoise(server, Packets, input, [&](auto body, int which) { if (which >= 0) Move(body); });

#include "TestWorld/ServerDouble.h"

#include <initializer_list>

struct NoisyPacket {
    int main;
    std::initializer_list<int> subs;
};

template <typename Then>
void SayNoise(ServerDouble& server, std::span<const NoisyPacket> packets, std::span<const std::byte> input,
              Then then) {
    while (input.size() >= 2) {
        auto which = std::to_integer<int>(input[0]);
        const auto length = std::min(std::to_integer<std::size_t>(input[1]), input.size() - 2);
        const auto body = input.subspan(2, length);
        input = input.subspan(2 + length);
        for (const auto& [main, subs] : packets) {
            const int count = static_cast<int>(subs.size());
            if (which >= 0 && which < count) server.Says(PacketWriter{main, subs.begin()[which]}.bytes(body));
            which -= count;
        }
        then(body, which);
    }
}
