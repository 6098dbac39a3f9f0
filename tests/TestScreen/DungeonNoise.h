/*
 * Lets random packets and clicks act on the search for rooms and on the dungeons, whose table is
 * written while the object is being built. Hear checks the number of remembered calls, resets the
 * game, and then makes sure that no group, group chat or lock on the main bar is left over.
 */
#pragma once
// A player who looks for rooms and enters dungeons, while the server sends random packets.
//
//     DungeonNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "DragonBoard/DragonBoard.h"
#include "Dungeons/Dungeons.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/Tables.h"

struct DungeonNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {225, {11,  23,  26,  31,  41,  53,  70,  80,  90,  100, 101, 102, 103,
               106, 107, 109, 112, 115, 117, 118, 121, 123, 125, 126, 130}},
        {226, {21, 26, 27, 28}},
        {227, {3, 5}},
        {212, {36}}};
    static constexpr int HeldButton = 602;

    // Dungeons 1 to 6, of which the last two are for events.
    const bool written = [this] {
        // A record has six numbers of four bytes, seven days of one byte and 69 - 24 - 7 = 38
        // zeros. The table is written while this member is initialized, so it has to stay above
        // the members that may read the file when they are created.
        constexpr int count = 6, recordSize = 69, numbers = 24;
        auto table = TableHeader(count);
        for (int dungeon = 1; dungeon <= count; ++dungeon) {
            // The last number is 0 for dungeons 1 to 4, and 1 and 2 for dungeons 5 and 6.
            for (const int value : {dungeon, 1, 2, dungeon, 4, dungeon > 4 ? dungeon - 4 : 0})
                table.i32(value);
            for (int day = 0; day < 7; ++day) table.u8('1');
            table.zeros(recordSize - numbers - 7);
        }
        files.Write("data\\ext\\sdata\\id_define.dat", table);
        return true;
    }();
    MainBar mainBar{tools};
    // Declared before the dungeons, which are created with it.
    HunterClub club{tools};
    Dungeons dungeons{tools, club};
    DragonBoard board{tools};

    DungeonNoise() {
        Start();
        ui.table.set_button(HeldButton, {.size = {17, 17}});
        enter_world(places.enter);
        world.characters.Enter(world.hero(), 1).identity.plain_name = "Mei";
    }

    void Act(std::span<const std::byte> body) {
        PressAnything(ui, ChoiceOf(body));
        // Filled in after the click, so that the next click finds a name there, whatever the last
        // one did to the boxes.
        for (const int box : {59, 60}) ui.edits[box].SetText("Li");
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            Frame(500);
            if (which < 0) return;
            Act(body);
            screen.Frame();
        });
        Render();
        // Has to come before the reset, which may clear the list.
        if (dungeons.list.calls().size() > RoomList::MostCalls) return "Too many calls are remembered";
        reset_game_state(places.reset);
        ui.windows.CloseAllWindows();
        // Updated after the reset and the closing of the windows, since the lock is read below.
        ui.held.Update();
        screen.log.lines.clear();
        if (club.own() || dungeons.members().count() > 0) return "The hero still belongs to a group";
        if (chat.channel() != Channel::Near) return "The hero still talks to the group";
        return ui.table.at(HeldButton)->IsLocked() ? "The main bar is still held" : "";
    }
};
