/*
 * Checks that no mix of packets and input multiplies the hero's items. Hear ends old trades, fills
 * the bag with a known set and counts it, then lets SayNoise's callback act and count again. Act
 * turns bytes into keys, clicks, drags or typed numbers and runs a frame of the game and of the
 * screen. The first complaint is kept and returned.
 */
#pragma once
// A player who trades, while partners and merchants send random packets.
//
//     TradeNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Inventory/Possessions.h"
#include "Market/Market.h"
#include "Shop/Shop.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"
#include "Trade/Trade.h"

struct TradeNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{23, {1, 3, 5, 7, 8, 9, 10, 31, 33, 34, 36, 38}},
                                              {50, {0, 1, 2, 3, 4, 5, 6, 7, 8, 10}}};

    TradeNoise() { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        // Trades are reset before the items are cleared, so that a trade from the previous call
        // doesn't reach into the new bag.
        places.reset.Run(ResetPlace::Trades);
        world.items.Clear();
        world.own.gold = 5'000;
        world.own.own_max_weight = 1'000;
        // Odd numbers are piles of 10 and even ones single things. With 12 things that makes 6 x
        // 10 + 6 x 1 = 66 units, in slots 0 to 11.
        for (int i = 1; i <= Things; ++i)
            Give(i - 1, {.type = i % 2 == 0 ? 4u : 9u,
                         .serial = static_cast<std::uint32_t>(i),
                         .id = i,
                         .amount = i % 2 == 0 ? 1 : 10});
        const int before = Count();
        std::string wrong;
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            // A drag takes two points, so Act may read up to body[3].
            if (which >= 0 && body.size() >= 4) Act(which, body);
            // Only a larger sum is wrong, because things may be sold, dropped or handed over.
            if (wrong.empty() && Count() > before) wrong = "Things have been doubled";
            if (wrong.empty() && shopping.goods().size() > Shopping::MostGoods) wrong = "Too many goods";
        });
        return wrong;
    }

private:
    static constexpr int Things = 12;

    void Act(int what, std::span<const std::byte> body) {
        const auto at = [&](std::size_t i) {
            // The factors spread single bytes over the screen: 200 and 100 become (600, 200), and
            // the furthest point is (765, 510).
            return Point{3 * std::to_integer<int>(body[i]), 2 * std::to_integer<int>(body[i + 1])};
        };
        switch (what % 5) {
        case 0:
            screen.Press(std::to_integer<int>(body[0]) % 2 == 0 ? Key::Escape : Key::Enter);
            break;
        case 1:
            screen.RightClick(at(0));
            break;
        case 2:
            screen.Drag(at(0), at(2));
            break;
        case 3:
            screen.Type(std::to_string(std::to_integer<int>(body[0])));
            break;
        default:
            screen.Click(at(0));
        }
        Frame();
        screen.Frame();
    }

    // Counts all items of the hero, in any container.
    int Count() const {
        int count = 0;
        // The stall's container is included, so goods laid out for sale still count. The
        // containers from Viewed up to, but without, Count are skipped, and what they hold doesn't
        // change the sum.
        for (int place = 0; place <= static_cast<int>(market.stall()); ++place) {
            const auto in = static_cast<ItemContainer>(place);
            if (in >= ItemContainer::Viewed && in < ItemContainer::Count) continue;
            for (const equip_data& item : world.items[in]) count += item.amount;
        }
        return count;
    }

    // Market takes shopping, so shopping has to be declared before it.
    Possessions possessions{tools};
    Shopping shopping{tools};
    Market market{tools, shopping};
    Trade trade{tools};
};
