/*
 * Lets a player use the union desks while random packets arrive, then checks that the lists of
 * candidates and announcements stay within their limits. Hear closes the windows and gives the
 * bytes to SayNoise, whose callback passes two bytes of a body to Act. Other state stays from call
 * to call, so a later input can build on an earlier one.
 */
#pragma once
// A player who votes, plans and bids, while the server sends random packets about unions and their houses.
//
//     UnionNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Play/NpcServices.h"
#include "Support/At.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"
#include "UnionHouse/UnionHouse.h"
#include "Unions/LeaderVote.h"
#include "Unions/Training.h"
#include "Unions/UnionEvents.h"

struct UnionNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {45, {96, 97, 98, 99, 102, 103, 104, 112, 113, 114, 116, 117, 118}},
        {76, {2,  4,  5,  8,  9,  10, 20, 22, 34, 36, 41, 60, 63, 64, 65,
              71, 74, 76, 78, 79, 81, 83, 85, 87, 89, 90, 92, 93, 94}}};

    // The features below are members and are built before this body runs, as Start needs them to
    // exist when it creates the windows.
    UnionNoise() { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            if (which >= 0 && body.size() >= 2)
                Act(which, std::to_integer<int>(body[0]), std::to_integer<int>(body[1]));
        });
        // Drawn before the checks, so that lists filled by the last packets are also painted once.
        Render();
        if (vote.candidates().size() > LeaderVote::Most) return "Too many candidates";
        if (events.announced().size() > UnionEvents::MostAnnounced) return "Too much is announced";
        return {};
    }

private:
    void Act(int what, int first, int second) {
        constexpr NpcService desks[] = {NpcService::UnionVote, NpcService::UnionCandidates,
                                        NpcService::UnionTraining, NpcService::UnionSide,
                                        NpcService::UnionHouse};
        constexpr std::uint32_t halls[] = {762, 938, 2071};
        switch (what % 4) {
        case 0:
            // Asks for a service directly, without a talk with a person. The bytes 7 and 5 choose
            // desks[2], which is UnionTraining, with the type 2071, the choice 5 and the argument
            // 1.
            tools.services.Serve(At(desks, first % 5),
                                 {.type = halls[second % 3], .choice = second % 6, .argument = second % 2});
            break;
        case 1:
            screen.Type(std::to_string(first));
            break;
        default:
            screen.Click({first % 288, 2 * second});
        }
        // The game's frame runs before the screen's, so the windows are drawn with what the action
        // has changed in the world.
        Frame();
        screen.Frame();
    }

    LeaderVote vote{tools};
    Training training{tools};
    UnionEvents events{tools};
    UnionHouse house{tools};
};
