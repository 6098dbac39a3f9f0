/*
 * Mixes random server packets with a player's input while talking and shopping. Hear resets the
 * windows and the purse and passes the bytes to SayNoise, whose callback lets Act turn the start
 * of a packet's body into one action and a drawn frame. WhatIsWrong then compares the basket with
 * its limits, and the first complaint is the one that Hear returns.
 */
#pragma once
// A player who clicks, while the server sends random packets about people and their shops.
//
//     TalkNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Shop/Shop.h"
#include "Talk/Talk.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

struct TalkNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {85, {101, 102, 122, 250, 251}},
        {140, {1, 2, 3, 6, 22, 23, 30, 31, 35, 36, 39, 40, 43, 44, 47, 48, 57}},
        {175, {1, 2}}};
    static constexpr std::uint32_t Npc = 5001;

    TalkNoise() {
        data.profile.questMenus = {{9, 0, 0, "Buy"}, {10'009, 0, 0, "Forge"}};
        data.profile.teleportTexts = {{0, 0, "Village"}};
        Start();
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        // The amounts are set again in each call, so one object can hear many inputs without an
        // earlier one having emptied the purse.
        ui.windows.CloseAllWindows();
        world.own.gold = world.own.points = 5'000;
        world.own.merit = 50;
        world.own.own_max_weight = 1'000;
        std::string wrong;
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            // Act reads body[0] and body[1], so a shorter body causes no action, but the state is
            // still checked.
            if (which >= 0 && body.size() >= 2) Act(which, body);
            if (wrong.empty()) wrong = WhatIsWrong();
        });
        return wrong;
    }

private:
    void Act(int what, std::span<const std::byte> body) {
        // The doubling lets one byte reach further down the screen: the bytes 100 and 150 become
        // the point (100, 300).
        const int x = std::to_integer<int>(body[0]), y = 2 * std::to_integer<int>(body[1]);
        switch (what % 4) {
        case 0:
            server.Says(PacketWriter{5, 0}
                            .u32(Npc)
                            .u16(static_cast<unsigned>(x))
                            .u8(static_cast<unsigned>(y))
                            .upTo(36));
            // The lookup can return null, and then nobody is reached. Otherwise the hook for a
            // reached person runs at once, without the hero having to walk there.
            if (char_type* npc = world.characters.find_char_index(Npc | NpcBit)) {
                npc->identity.pos = static_cast<std::uint32_t>(x);
                places.reached.Run(ReachedPlace::Npc, *npc);
            }
            break;
        case 1:
            screen.Press(Key::Escape);
            break;
        case 2:
            screen.Wheel({x, y}, x % 2 == 0 ? 1 : -1);
            break;
        default:
            screen.Click({x, y});
        }
        screen.Frame();
    }

    std::string WhatIsWrong() const {
        const auto& goods = shopping.goods();
        if (goods.size() > Shopping::MostGoods) return "Too many goods";
        for (const MarketSlot& slot : goods)
            if (slot.unitsChosen < 0 || slot.unitsChosen > MostUnits) return "An impossible count";
        const ShopKind* kind = shopping.kind();
        // The limits on price and weight are only checked while the player buys with a purse other
        // than OwnItem. The number of goods and their units are checked in any case.
        if (!kind || shopping.sells() || kind->purse == Purse::OwnItem) return {};
        const BasketTotal total = Total(goods);
        if (total.price > shopping.Owned(nullptr)) return "The basket is dearer than the purse";
        return total.weight > world.own.own_max_weight ? "The basket is too heavy" : "";
    }

    Talk talk{tools};
    Shopping shopping{tools};
};
