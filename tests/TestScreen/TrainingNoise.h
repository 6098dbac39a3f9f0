/*
 * Opens windows of training centres and gardens, types and clicks in them while random packets
 * arrive, and then checks the limits of the stored data. SayNoise's callback passes two bytes of a
 * body to Act, which does one action and runs a frame. The checks come once, after the last packet
 * and a full drawing, so a result tells that a limit was broken but not by which packet.
 */
#pragma once
// A player who bids, buys and looks at rooms, while the server sends random packets about training centres
// and secret gardens.
//
//     TrainingNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "SecretGarden/CSecretGarden.h"
#include "Shop/Shopping.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"
#include "TrainingCentre/TrainingCentre.h"

struct TrainingNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{176, {2, 3, 5, 7, 10, 13}},
                                              {177, {1,  2,  4,  6,  8,  10, 12, 13, 15, 16, 17, 18, 19, 20,
                                                     22, 24, 27, 28, 30, 31, 33, 35, 38, 40, 42, 44, 45, 46}},
                                              {140, {49}},
                                              {226, {31}}};

    TrainingNoise() {
        Start();
        // Set once and not in Hear, so what one call spends is missing in the next call on the
        // same object.
        world.own.gold = 1'000'000;
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            if (which >= 0 && body.size() >= 2)
                Act(which, std::to_integer<int>(body[0]), std::to_integer<int>(body[1]));
        });
        // Draws the world and the interface even when no packet led to an action, so that the
        // drawing code also meets the final state.
        Render();
        // The number 0 must never become a key in the book.
        if (centres.book.Find(0)) return "A centre without a number";
        if (garden.rooms().size() > CSecretGarden::MostRooms) return "Too many rooms";
        for (const auto& [number, centre] : centres.book.all())
            if (centre.members.size() > Centre::MostMembers) return "Too many members";
        return {};
    }

private:
    void Act(int what, int first, int second) {
        constexpr int opened[] = {WindowId::UxPTCSelCharmEffectUI, WindowId::UxPTCMembership,
                                  WindowId::UxPTCLevelSetupUI,     WindowId::UxPTCMemoBoard,
                                  WindowId::CSecretGardenUI,       WindowId::UxPTCChargeSetupUI};
        switch (what % 4) {
        case 0:
            // The remainders keep any byte in range: 8 and 7 open the window opened[2] with the
            // argument 1 + 7 % 5 = 3.
            ui.windows.ShowWindow(1 + second % 5, opened[first % 6]);
            break;
        case 1:
            screen.Type(std::to_string(first));
            break;
        // Two of the four remainders end here, so clicks have twice the share of typing or of
        // opening a window.
        default:
            screen.Click({3 * first, 2 * second});
        }
        Frame();
        screen.Frame();
    }

    TrainingCentre centres{tools};
    CSecretGarden garden{tools};
    Shopping shopping{tools};
};
