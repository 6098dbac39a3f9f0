#pragma once
// A player in the hall of games or at the old chest, while the server sends random packets.
//
//     GamesNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "MiniGames/Archery.h"
#include "MiniGames/UxMiniGameCenter.h"
#include "Talk/Talk.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"
#include "TreasureChest/UxTreasureChestUI.h"

struct GamesNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {181, {2, 4, 6, 8, 9, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30, 33, 35, 36, 37}},
        {173, {2, 4}},
        {85, {164}}};

    Talk talk{tools};
    MiniGames hall{tools};
    TreasureChest chest{tools};

    GamesNoise() { Start(); }

    // Chooses a game, shoots, or clicks something that is visible.
    void Act(std::span<const std::byte> body) {
        const std::size_t which = ChoiceOf(body);
        if (auto* bow = dynamic_cast<Archery*>(hall.game())) bow->Press() || bow->Release({450, 150});
        if (!hall.game() && ui.windows.IsShown(UxMiniGameCenter::Id))
            return hall.Choose(static_cast<MiniGames::Kind>(which % 4));
        PressAnything(ui, which);
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            Frame(300);
            hall.Update();
            chest.Update(100);
            if (which >= 0) Act(body);
        });
        Render();
        constexpr Milliseconds patience = 10'100;
        Frame(patience);
        hall.Update();
        chest.Update(100);
        reset_game_state(places.reset);
        ui.windows.CloseAllWindows();
        ui.held.Update();
        screen.log.lines.clear();
        if (hall.game() || hall.runs()) return "The player still plays";
        return ui.held.HoldsWorld() ? "The world is still held" : "";
    }
};
