/*
 * Lets a small crowd of players and other characters live through random fights while the mouse
 * jumps around. Begin builds the same crowd for each input, Hear moves the mouse with the first
 * two bytes of a packet and lets a frame pass, and WhatIsWrong finally compares the lists and
 * characters with their limits.
 */
#pragma once
// A hero among other characters, with a player who clicks around, while the server sends random packets about
// fights.
//
//     FightNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "HeroDeath/HeroDeath.h"
#include "Play/PlayController.h"
#include "TestScreen/HeroWorld.h"
#include "TestScreen/PacketNoise.h"

struct FightNoise : HeroWorld {
    static constexpr NoisyPacket Packets[] = {
        {25, {1, 2, 3, 4, 6, 7, 8, 10, 11, 12, 13, 14, 16, 20, 31, 32, 61, 62}},
        {26, {0}},
        {27, {0}},
        {29, {5, 7, 8, 9, 10}},
        {36, {0}},
        {91, {0}},
        {92, {1}},
        {202, {0}},
        {203, {0}},
        {204, {0}},
        {207, {0}},
        {210, {0}},
        {212, {1, 3, 5, 7, 11, 15, 16, 17, 18, 20, 21, 22, 23, 25, 37}},
        {213, {1, 3}},
        {215, {1, 2, 7}},
        {228, {0}},
        {246, {0}},
        {247, {0}},
    };
    HeroDeath death{tools};

    FightNoise() : HeroWorld{0, {16, 44}, 1} { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        Begin();
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            // The bytes are stretched to 0 to 765 across and 0 to 510 down. The mouse and the
            // target in the world get the same point; shorter packets leave both where they were.
            if (which >= 0 && body.size() >= 2)
                input.world_target =
                    input.mouse = {3 * std::to_integer<int>(body[0]), 2 * std::to_integer<int>(body[1])};
            Frame(50);
        });
        return WhatIsWrong();
    }

private:
    void Begin() {
        world.Clear();
        world.effects.Clear();
        // The old characters are gone, so no target may still refer to them.
        controller.play_reset_targets();
        // Set before the server announces the player with the same id.
        world.own.user_id = 1;
        for (std::uint32_t id = 1; id < 4; ++id) server.Says(Player(id, {13 + static_cast<int>(id), 44}));
        // Ids 4 to 7 stand at 14 to 17, two rows away from players 1 to 3 at 14 to 16. The flag
        // alternates, so both kinds of character take part.
        for (std::uint32_t id = 4; id < 8; ++id)
            server.Says(Npc(id, static_cast<int>(id), id % 2 == 0, {10 + static_cast<int>(id), 46}));
    }

    std::string WhatIsWrong() {
        const auto& own = world.own;
        if (own.ranking.size() > 15) return "The ranking has too many rows";
        if (world.notices.lines().size() > Notices::MostLines) return "Too much is said at once";
        if (world.effects.particles.texts().size() > Particles::MostTexts) return "Too many numbers rise";
        // One bad character is enough, and the first fault that is found is the one that gets
        // reported.
        for (const char_type& character : world.characters.all()) {
            const auto& who = character.identity;
            if (who.step < 1 || who.step > 19) return "Somebody has no grade";
            // Orders that pile up faster than they are carried out show up here.
            if (character.motion.queue.size() > 255) return "Somebody has too much to do";
        }
        return {};
    }
};
