/*
 * Mixes random packets with what a player does with letters, parcels and buddies, and watches that
 * nothing the hero owns is doubled. Hear starts with closed windows and six known things, and
 * checks the places where they can be after every step, not just at the end. That way a thing that
 * is doubled for a moment and then vanishes is found, too.
 */
#pragma once
// A player who writes and clicks, while the server sends random packets about parties, letters, parcels and
// buddies.
//
//     FriendNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Letters/BuddyVisits.h"
#include "Letters/Letter.h"
#include "Letters/Mail.h"
#include "Party/PartySystem.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

struct FriendNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {43, {33, 41, 42, 43, 44, 45, 46}},
        {90, {1, 2, 3, 5, 6, 7, 8, 9, 10, 13, 14, 15, 16, 17, 18}},
        {114, {2, 3, 4, 6, 7, 9, 10, 12, 13, 14, 15, 17, 18, 20, 21, 22, 23}},
        {191, {6, 7, 8, 9, 10, 11, 14, 15}},
        {192, {2, 3, 4, 6}}};

    FriendNoise() { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        world.items.Clear();
        // The ids 1 to 6 are how WhatIsWrong recognizes the things later, so they must differ and
        // stay in step with Things.
        for (int i = 0; i < Things; ++i) Give(i, {.type = i % 2 == 0 ? 14u : 4u, .id = 1 + i, .flags = 8});
        std::string wrong;
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            if (which >= 0 && body.size() >= 2) Act(which, body);
            // The first fault is kept; later steps can neither replace it nor hide it.
            if (wrong.empty()) wrong = WhatIsWrong();
        });
        return wrong;
    }

private:
    static constexpr int Things = 6;

    void Act(int what, std::span<const std::byte> body) {
        const int x = std::to_integer<int>(body[0]), y = 2 * std::to_integer<int>(body[1]);
        constexpr int windows[] = {WindowId::Letter, WindowId::Mail, WindowId::PartySystem,
                                   WindowId::BudyWarp};
        switch (what % 7) {
        case 0:
            // y is always even, so the first argument is 0 or 2.
            ui.windows.ShowWindow(y % 4, windows[x % 4]);
            break;
        case 1:
            screen.Press(x % 2 == 0 ? Key::Enter : Key::Escape);
            break;
        case 2:
            // The remainder keeps to the slots that were filled at the start.
            moves.Use({ItemContainer::Inventory, x % Things});
            break;
        case 3:
            // The lowest bit picks the place and the other bits the slot: 6 means slot 3 of the
            // letter and 7 slot 3 of the parcel, as long as there are more than three slots.
            moves.Use({x % 2 == 0 ? ItemContainer::Letter : post.parcel.place(), x / 2 % Parcel::Slots});
            break;
        case 4:
            post.parcel.Send({"Li", "Hello", "You"});
            break;
        case 5:
            Frame(x * 100);
            break;
        default:
            screen.Click({x, y});
        }
        // A frame follows each action, so its effects are there before the check.
        screen.Frame();
    }

    // The server only takes items that the player has sent.
    std::string WhatIsWrong() const {
        for (int id = 1; id <= Things; ++id) {
            int found = 0;
            for (const ItemContainer place :
                 {ItemContainer::Inventory, ItemContainer::Waiting, post.parcel.place()})
                for (const equip_data& item : world.items[place]) found += item.id == id && !item.empty();
            // A thing may be in one of the three places or in none, because it can have been sent
            // away. Two finds mean that it was copied instead of moved. Empty slots don't count,
            // even if they still carry the id.
            if (found > 1) return "A thing is there twice";
        }
        if (letters.letters().size() > Letters::Most) return "Too many letters";
        if (letters.buddies().size() > Letters::MostKnown) return "Too many buddies";
        return visits.buddies().size() > BuddyVisits::Most ? "Too many to choose from" : "";
    }

    // These members stand at the end but are created before the body of the constructor runs, so
    // they exist when Start is called.
    Party party{tools};
    Letters letters{tools};
    PostBox post{tools};
    BuddyVisits visits{tools};
};
