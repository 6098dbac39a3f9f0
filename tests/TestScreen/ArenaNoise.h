/*
 * Plays random packets against the contests and the player's clicks, then checks that the game
 * lets go of the hero. Hear handles the bytes packet by packet, looks at the size of the rankings,
 * runs the resets and finally asks whether a contest or a lock on the main bar is left. The object
 * can hear several inputs in turn, so what the resets leave behind reaches the next one.
 */
#pragma once
// A player in the arenas, while the server sends random packets about them.
//
//     ArenaNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"
#include "InfinityGym/InfinityGym.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"
#include "Warlords/Warlords.h"

struct ArenaNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{10, {21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32}},
                                              {43, {55, 56, 57}},
                                              {86, {1, 2, 3, 4, 5}},
                                              {113, {1, 2, 3, 4}},
                                              {141, {0}},
                                              {174, {2, 4, 6, 7, 8, 10, 12, 13, 14, 15, 16}}};
    static constexpr int HeldButton = 19;

    // The contests are built from these objects, so they have to be declared before them.
    FightItems items{tools};
    Party party{tools};
    Shopping shopping{tools};
    InfinityGym gym{tools, items};
    BattleOfTheWarrior battle{tools, items, party, shopping};
    Warlords war{tools};

    ArenaNoise() {
        Start();
        ui.table.set_button(HeldButton, {.size = {17, 17}});
        world.characters.Enter(world.hero(), 1).identity.plain_name = "Mei";
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            // Time also passes after packets that bring no action.
            Frame(400);
            if (which < 0) return;
            PressAnything(ui, ChoiceOf(body));
            screen.Frame();
        });
        Render();
        const auto most = Ranking::Shown;
        // Checked before the resets, so that it judges what the packets have left behind.
        if (gym.ranking(InfinityGym::Overall).others.size() > most || battle.ranking().others.size() > most)
            return "Too many rows are remembered";
        places.reset.Run(ResetStretch::PlayersWork);
        reset_game_state(places.reset);
        places.reset.Run(ResetStretch::PlayersKnowledge);
        // This has to come after the resets and before the lock is read below, so that the bar
        // reflects the state after them.
        ui.held.Update();
        screen.log.lines.clear();
        if (world.ask.contest() != Contest::None) return "The hero still fights";
        return ui.table.at(HeldButton)->IsLocked() ? "The main bar is still held" : "";
    }
};
