#pragma once
// A hero among others whose server says anything at all about fights.
//
//     FightNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");
//
// Of each packet the first byte picks its main command, the second its sub command and the third its length; the
// bytes of its body follow. In between time passes.

#include "TestWorld/EmptyWorld.h"
#include "TestWorld/ServerDouble.h"
#include "World/Inhabitants.h"

struct FightNoise : EmptyWorld {
    static constexpr std::uint32_t HeroId = 1;

    ServerDouble server;
    Places places;
    ClientState state{.app = AppState::InGame};
    Inhabitants inhabitants{world, server.net, state, places};

    // What no longer makes sense afterwards; nothing when all is well.
    std::string Hear(std::span<const std::byte> input) {
        static constexpr int Mains[] = {25,  26,  27,  28,  29,  202, 203, 204, 205, 206, 207, 208,
                                        209, 210, 211, 212, 213, 214, 215, 228, 246, 247, 36,  91};
        Begin();
        while (input.size() >= 3) {
            const auto main = std::to_integer<std::size_t>(input[0]) % std::size(Mains);
            const int sub = std::to_integer<int>(input[1]);
            const auto length = std::min(std::to_integer<std::size_t>(input[2]), input.size() - 3);
            server.Says(PacketWriter{Mains[main], sub}.bytes(input.subspan(3, length)));
            input = input.subspan(3 + length);
            Pass(100);
            places.move.Run(MovePlace::OtherCharacters);
        }
        server.Heard();
        server.log.lines.clear();
        files.log.lines.clear();
        return WhatIsWrong();
    }

private:
    void Begin() {
        world.Clear();
        world.effects.Clear();
        world.own.user_id = HeroId;
        for (std::uint32_t id = HeroId; id < 5; ++id)
            server.Says(
                PacketWriter{4, 0}.u16(20 + id).u16(20).u32(id).u16(0).name("Mei").u16(0).u16(1).upTo(62));
        for (std::uint32_t id = 5; id < 9; ++id)
            server.Says(PacketWriter{5, 0}.u32(id).u16(3).u8(id % 2).u16(20 + id).u16(21).upTo(36));
    }

    std::string WhatIsWrong() const {
        const auto& own = world.own;
        if (own.ranking.size() > 15) return "The ranking has too many rows";
        if (world.notices.lines().size() > Notices::MostLines) return "Too much is said at once";
        if (world.effects.particles.texts().size() > Particles::MostTexts) return "Too many numbers rise";
        for (const char_type& character : world.characters.all()) {
            const auto& who = character.identity;
            if (who.cls < 0 || who.cls > 15) return "Somebody has no class";
            if (who.step < 1 || who.step > 19) return "Somebody has no grade";
            if (character.motion.queue.size() > 255) return "Somebody has too much to do";
        }
        return {};
    }
};
