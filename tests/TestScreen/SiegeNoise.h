/*
 * Lets a hero with a guild open castle windows, press keys and click while random packets about
 * sieges arrive. The village of HeroWorld is complete before the siege and its helpers are built,
 * and Start follows once they exist. SayNoise hands the player's packets to Act. After the last
 * packet Hear checks that the lists of applicants and guilds have stayed within 50 entries.
 */
#pragma once
// A player who opens all windows about castles, while the server sends random packets about castles and
// wars.
//
//     SiegeNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Siege/Siege.h"
#include "TestScreen/HeroWorld.h"
#include "TestScreen/PacketNoise.h"

struct SiegeNoise : HeroWorld {
    static constexpr NoisyPacket Packets[] = {
        {13, {1, 2, 3, 4}},
        {75, {100, 110, 111, 112, 113, 116, 119, 131, 133, 140, 160, 163, 171, 172, 174, 175, 183, 187, 191,
              193, 195, 196, 199, 210, 220, 222, 223, 224, 225, 226, 227, 228, 229, 230, 231, 233, 234, 235}},
        {86, {1, 2, 3, 4}}};

    SiegeNoise() : HeroWorld{777, {110, 158}} {
        Start();
        hero().identity.guild = 1;
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int act) {
            if (act >= 0 && body.size() >= 2) Act(act, body);
        });
        for (const auto& castle : siege.war().castles)
            if (castle.applicants.size() > 50) return "Too many applicants";
        return siege.guilds().size() > 50 ? "Too many guilds" : "";
    }

private:
    void Act(int what, std::span<const std::byte> body) {
        constexpr int windows[] = {16, 36, 37, 38, 39, 89, 134, 135};
        const int x = std::to_integer<int>(body[0]), y = 2 * std::to_integer<int>(body[1]);
        switch (what % 5) {
        case 0:
            ui.windows.ShowWindow(1, At(windows, x % std::size(windows)));
            break;
        case 1:
            screen.Press(x % 2 == 0 ? Key::Enter : Key::Escape);
            break;
        case 2:
            minimap.ToggleVisible();
            break;
        // Remainders 3 and 4 both click, anywhere up to 765 across and 510 down.
        default:
            screen.Click({3 * x, y});
        }
        // Time passes only when x is a multiple of 8, so several actions and packets can fall into
        // one frame. Of the eight windows, only the first is followed by a frame at once.
        if (x % 8 != 0) return;
        Frame();
        screen.Frame();
    }

    // Siege refers to the three members before it, so it must stay last.
    Minimap minimap{tools};
    Talk talk{tools};
    FightItems fightItems{tools};
    Siege siege{tools, minimap, talk, fightItems};
};
