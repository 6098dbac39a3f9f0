/*
 * Keeps the season's board, the lotteries, the fights of beasts and the other games of the fair
 * busy with random packets and button presses. For each packet SayNoise first sends it or lets Act
 * move, then time advances, everything is drawn, and WhatIsWrong checks the totals. The first
 * finding is kept, but the remaining packets still run. Afterwards the game is reset and the
 * windows are closed, so that the next call starts without them.
 */
#pragma once
// A player at the season's board and at the games of the fair, while the server sends random packets.
//
//     SeasonNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "BeastWar/BeastWar.h"
#include "Challenges/Challenge.h"
#include "Challenges/Challenges.h"
#include "EventGames/BoxSale.h"
#include "EventGames/EventGames.h"
#include "ExpertDungeon/DungeonEntries.h"
#include "ExpertDungeon/ExpertDungeon.h"
#include "Lottery/Lottery.h"
#include "Lottery/LotteryInfo.h"
#include "PointReward/CTotalPointReward_UIView.h"
#include "ServerReward/ServerReward.h"
#include "Shop/Shopping.h"
#include "SlotMachine/Gamble.h"
#include "Talk/Talk.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"

struct SeasonNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {178, {1, 2, 4, 6, 9, 11, 12, 13, 14}},
        {183, {1}},
        {226, {8}},
        {115, {1, 4, 5, 6, 7, 8}},
        {117, {2, 3, 4, 5, 6}},
        {127, {1, 2, 4, 6, 7, 9}},
        {72, {1, 3, 5, 7, 8, 9}},
        {209, {1, 2, 3, 4, 5, 6, 7, 8, 21, 23, 50, 51, 52, 53, 54, 56, 57, 58, 71, 76, 78, 79}},
        {193, {2, 3, 4}},
        {140, {2, 3, 49}},
        {85, {152}},
        {200, {1, 2, 4, 5, 6, 7}}};

    Talk talk{tools};
    PointReward board{tools};
    ServerReward reward{tools};
    Lotto lottery{tools};
    Challenges challenges{tools};
    // The dungeon refers to club and the games refer to shopping, so both must stay declared
    // before their users.
    HunterClub club{tools};
    ExpertDungeon dungeon{tools, club};
    Gamble slotMachine{tools};
    BeastWar beasts{tools};
    Shopping shopping{tools};
    EventGames games{tools, shopping};

    SeasonNoise() { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        std::string wrong;
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            if (which >= 0) Act(body);
            Frame(300);
            Render();
            if (wrong.empty()) wrong = WhatIsWrong();
        });
        // The reset and the closing come before the last check: only a hold on the world that
        // outlasts both is reported.
        reset_game_state(places.reset);
        ui.windows.CloseAllWindows();
        screen.log.lines.clear();
        if (wrong.empty() && ui.held.HoldsWorld()) return "The world is still held";
        return wrong;
    }

private:
    // Opens a list, or clicks something that is visible.
    void Act(std::span<const std::byte> body) {
        constexpr int lists[] = {Challenge::Id, DungeonEntries::Id, BoxSale::Id};
        // The choice is seven times the first byte plus the length. It is below 3 only for an
        // empty body or for one or two bytes that start with 0: these open the first, second and
        // third list. A body of 1, 0 gives 9 and presses a button.
        const std::size_t choice = ChoiceOf(body);
        if (choice < std::size(lists))
            ui.windows.ShowWindow(1, lists[choice]);
        else
            PressAnything(ui, choice);
    }

    std::string WhatIsWrong() const {
        const GradeGauge& gauge = board.gauge();
        // What is left and what is lost are shares of one whole. The extra 0.001 allows for
        // rounding: 0.7 and 0.3 pass, 0.7 and 0.31 don't.
        for (const auto side : {Battle::Left, Battle::Right})
            if (const auto health = beasts.battle().HealthOf(side, world.now());
                health.left + health.lost > 1.001f)
                return "A beast has too much health";
        // The gauge has to be sound only while its page is shown; the two checks below hold at any
        // time.
        if (ui.windows.IsShown(CTotalPointReward_UIView::Id) && !gauge.IsSound())
            return "A wrong page is open";
        if (board.claimable() > gauge.grades()) return "A prize without a grade";
        return gauge.filled() < 0 || gauge.filled() > 1 ? "The gauge is too full" : "";
    }
};
