#pragma once
// A player with cards, while the server sends random packets.

#include "Cards/Cards.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"

struct CardNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{16, {1, 2, 3, 4, 6, 8, 10, 11, 15, 18, 19, 20, 22, 23}},
                                              {189, {11}}};

    Cards cards{tools};

    CardNoise() { Start(); }

    // Opens all windows one after the other, and clicks what is visible.
    void Act(std::span<const std::byte> body) {
        const std::size_t which = ChoiceOf(body);
        if (which % 3 == 0)
            ui.windows.ShowWindow(1 + static_cast<int>(which / 3 % 4), 115 + static_cast<int>(which % 7));
        if (!cards.book().cards().empty())
            cards.Use(cards.book().cards()[which % cards.book().cards().size()].serial);
        PressAnything(ui, which);
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            Frame(300);
            if (which >= 0) Act(body);
        });
        screen.Frame();
        Render();
        const bool tooMany = cards.book().cards().size() > CardBook::MostCards;
        ui.windows.CloseAllWindows();
        const bool left = !cards.book().InMixer().empty();
        reset_game_state(places.reset);
        screen.log.lines.clear();
        return tooMany ? "There are too many cards" : left ? "Cards are left in the mixer" : "";
    }
};
