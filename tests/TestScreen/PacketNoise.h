#pragma once
// Sends random packets to a game while a player keeps playing. Such a "noise" is a struct:
//
//     struct TalkNoise : TestGame {
//         static constexpr NoisyPacket Packets[] = {{85, {101, 102}}, {175, {1}}};
//
//         // Handles the packets, and returns what is wrong afterwards.
//         std::string Hear(std::span<const std::byte> bytes) {
//             SayNoise(*this, bytes, [&](std::span<const std::byte> body, int act) { if (act >= 0) Act(body); });
//             return WhatIsWrong();
//         }
//     };
//
// A test runs it with packets that once caused errors, and with many random ones:
//
//     TalkNoise noise;
//     EXPECT_EQ(HearAnything(noise, "TalkNoise"), ""); // a folder beside the test
//
// A fuzzer searches for more: tests/CMakeLists.txt has a line for each noise.
//
// The first byte of each packet selects its type, the second is its length, and then its body follows. A type
// beyond the last packet is an action of the player.

#include "Platform/FileSystem.h"
#include "Support/At.h"
#include "Support/Clock.h"
#include "TestWorld/ServerDouble.h"

#include <initializer_list>
#include <string>
#include <vector>

struct NoisyPacket {
    int main;
    std::initializer_list<int> subs;
};

template <typename Noise, typename Then>
void SayNoise(Noise& noise, std::span<const std::byte> bytes, Then then) {
    while (bytes.size() >= 2) {
        auto which = std::to_integer<int>(bytes[0]);
        const auto length = std::min(std::to_integer<std::size_t>(bytes[1]), bytes.size() - 2);
        const auto body = bytes.subspan(2, length);
        bytes = bytes.subspan(2 + length);
        for (const auto& [main, subs] : Noise::Packets) {
            const int count = static_cast<int>(subs.size());
            if (which >= 0 && which < count)
                noise.server.Says(PacketWriter{main, subs.begin()[which]}.bytes(body));
            which -= count;
        }
        then(body, which);
    }
    noise.server.Heard();
    noise.server.log.lines.clear();
    noise.files.log.lines.clear();
}

// Ids that exist in the game are more likely than other numbers, so that several packets are about the same
// character or item.
inline std::vector<std::byte> RandomNoise(Random& random, int kinds, std::span<const int> likely) {
    std::vector<std::byte> bytes;
    const auto put = [&](int value) { bytes.push_back(static_cast<std::byte>(value)); };
    for (int packet = 0; packet < 50; ++packet) {
        const int length = random.Below(3) ? 64 : random.Below(64); // sometimes the packet is truncated
        put(random.Below(kinds));
        put(length);
        for (int i = 0; i < length; ++i) {
            const int chance = random.Below(20);
            put(chance == 0  ? random.Below(256)
                : chance < 8 ? At(likely, random.Below(static_cast<int>(likely.size())))
                             : 0);
        }
    }
    return bytes;
}

// Returns what is wrong, and the packets that caused it.
template <typename Noise>
std::string HearAnything(Noise& noise, const std::filesystem::path& recorded,
                         const std::vector<int>& likely = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}) {
    for (const auto& entry : std::filesystem::directory_iterator{recorded})
        if (const std::string wrong = noise.Hear(ReadWholeFile(entry.path()).value()); !wrong.empty())
            return entry.path().string() + ": " + wrong;
    int kinds = 0;
    for (const NoisyPacket& packet : Noise::Packets) kinds += static_cast<int>(packet.subs.size());
    kinds += kinds / 4 + 4; // additional types for the player's actions
    Random random{7};
    for (int round = 0; round < 60; ++round)
        if (const std::string wrong = noise.Hear(RandomNoise(random, kinds, likely)); !wrong.empty())
            return "Round " + std::to_string(round) + ": " + wrong;
    return {};
}
