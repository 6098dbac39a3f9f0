/*
 * Puts a boss with random phases into a small cave and lets random packets, strikes and clicks act
 * on the fight. Hear builds the fight anew from its bytes, handles the same bytes as packets, and
 * then compares the world before and after the reset: the boss has to survive the packets but not
 * the reset.
 */
#pragma once
// A player with a blessing and charms who fights a boss, while the server sends random packets.
//
//     BossNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Blessing/Blessing.h"
#include "Bosses/Bosses.h"
#include "Charms/CharmPages.h"
#include "Play/PlayController.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/ZoneFiles.h"

struct BossNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{18, {2, 4}},  {26, {0}},           {27, {0}},
                                              {128, {2, 4}}, {180, {2, 4, 6, 7}}, {226, {9, 10, 11}},
                                              {227, {1, 3}}};
    static constexpr int Cave = 979;
    static constexpr std::uint32_t Whole = 45778, Part = 45761;

    Blessing blessing{tools};
    CharmWindows charms{tools};
    Bosses bosses{tools};

    BossNoise() {
        Start();
        // The map has 20 times 20 cells, so the list needs exactly 400.
        files.Write("map.zon",
                    MapFile({.size = {20, 20}, .cells = std::vector<FENewZone::Cell>(400, {0, 0, 30})}));
        ZoneInfo cave;
        cave.mapFile = "map.dat";
        // Zones are found by their number, so the list must reach up to and include Cave; all of
        // its entries share the same data.
        data.zones.zones.assign(Cave + 1, cave);
    }

    // The phases are random, too.
    void MeetBoss(std::span<const std::byte> bytes) {
        constexpr int kind = 1, phases = 90;
        ByteWriter table;
        table.zeros(33).i32(0).i32(kind).i32(phases);
        for (int phase = 1; phase <= phases; ++phase) {
            table.i32(phase);
            for (std::size_t i = 0; i < 4; ++i) {
                // Each phase takes four bytes, beginning with byte 4 for phase 1; phase 90 ends
                // with byte 363. A byte of 0 becomes -3 and one of 255 becomes 252, so negative
                // numbers occur, too. Phases behind the end of the input get zeros.
                const std::size_t at = static_cast<std::size_t>(phase) * 4 + i;
                table.i32(at < bytes.size() ? std::to_integer<int>(bytes[at]) - 3 : 0);
            }
        }
        files.Write("data\\ext\\misc_06.dat", table);
        // A cave that can't be loaded throws, so that a broken setup isn't mistaken for a fault of
        // the packets.
        if (!world.zones.Load_Map(Cave)) throw std::runtime_error{"The cave can't be read"};
        places.zone.Run(ZoneStretch::Entering);
        for (const std::uint32_t id : {Part, Whole}) {
            char_type* body = world.characters.Enter(id | MonsterBit);
            body->motion.StandOn({9, 9});
            // Both bodies stand on the same cell, but just Whole is marked and announced as the
            // boss, while Act strikes Part.
            body->role.boss_kind = id == Whole;
            if (id == Whole) world.OnBoss(*body);
        }
    }

    // Strikes the boss, opens a window, or clicks something that is visible.
    void Act(std::span<const std::byte> body) {
        constexpr int windows[] = {CharmsEffectStateInfoUI::Id, CharmsEffectManagementUI::Id,
                                   cAvatarManagementUI::Id, cAvatarDetailUI::Id};
        const std::size_t which = ChoiceOf(body);
        // The choices are independent. With 15 the player strikes, opens window 15 / 3 % 4 = 1 of
        // the list, and clicks as well.
        if (which % 5 == 0) controller.attack.SendCharAttackNpc(Part, AttackUse::Monster);
        if (which % 3 == 0) ui.windows.ShowWindow(1, windows[which / 3 % std::size(windows)]);
        PressAnything(ui, which);
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        MeetBoss(bytes);
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            Frame(300);
            if (which >= 0) Act(body);
        });
        screen.Frame();
        Render();
        // Asked before the reset, because the same question must have the opposite answer after
        // it.
        const bool forgotten = !world.ask.boss();
        ui.windows.CloseAllWindows();
        reset_game_state(places.reset);
        screen.log.lines.clear();
        if (forgotten) return "The boss is forgotten";
        return world.ask.boss() ? "The boss is still there" : "";
    }
};
