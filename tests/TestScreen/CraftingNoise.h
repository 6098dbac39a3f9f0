/*
 * Lets a player drag, use and craft things while random packets arrive, and checks that the
 * crafting place is empty once the dialogue has been reset. Hear cleans up before it starts
 * instead of afterwards, so each input meets the same bag. Act turns a packet's number and its
 * first two bytes into one action.
 */
#pragma once
// A player in workshops and at healers, while the server sends random packets.
//
//     CraftingNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Crafting/Crafting.h"
#include "Inventory/Possessions.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

struct CraftingNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{85, {151, 151, 152, 154, 162, 254}},
                                              {98, {101, 102, 201, 202, 249}},
                                              {135, {100, 101, 102}},
                                              {130, {14, 41}}};

    CraftingNoise() { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        world.Clear();
        // Even slots hold a single thing, odd ones a pile of five, so both kinds are moved about.
        // The ids run from 1 to 20 and are all different.
        for (int slot = 0; slot < 20; ++slot)
            Give(slot, {.type = slot % 2 == 0 ? 4u : 12u, .id = 1 + slot, .amount = slot % 2 == 0 ? 1 : 5});
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            // Act reads two bytes, so shorter packets bring no action.
            if (which >= 0 && body.size() >= 2) Act(which, body);
        });
        places.reset.Run(ResetPlace::Dialogue);
        return std::ranges::all_of(world.items[ItemContainer::Materials], &equip_data::empty)
                   ? ""
                   : "Something stayed there";
    }

private:
    void Act(int what, std::span<const std::byte> body) {
        const int x = std::to_integer<int>(body[0]), y = 2 * std::to_integer<int>(body[1]);
        // Half of y is the second byte again. Bytes 10 and 20 give x 10 and y 40, and a drag from
        // (560, 40) to (10, 105).
        const int bag = 550 + x, square = 85 + y / 2;
        switch (what % 6) {
        case 0:
            ui.windows.ShowWindow(x % 7, x % 2 == 0 ? WindowId::Fabrication : WindowId::Medicine);
            break;
        case 1:
            // The remainder keeps to the 20 slots that were filled at the start.
            moves.Use({ItemContainer::Inventory, x % 20});
            break;
        case 2:
            screen.Drag({bag, y}, {x, square});
            break;
        case 3:
            crafting.Begin();
            break;
        case 4:
            Frame(100 * x);
            break;
        default:
            screen.Click({x, y});
        }
        // Every action is followed by a frame and a drawing, so a window that has just changed is
        // handled and drawn before the next packet.
        screen.Frame();
        Render();
    }

    Possessions possessions{tools};
    Crafting crafting{tools};
};
