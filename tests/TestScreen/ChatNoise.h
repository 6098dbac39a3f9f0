/*
 * Feeds the same random bytes to the chat twice, as packets from the server and as the text of
 * macros. Hear lets time pass after each step, draws, resets the game, clears what the chat and
 * the log hold, and then checks that the notices and the remembered messages stay within their
 * limits.
 */
#pragma once
// A player who chats and loads random macros, while the server sends random packets.
//
//     ChatNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "ChatMacros/ChatMacros.h"
#include "ChatRooms/ChatRooms.h"
#include "ServerNotes/ServerNotes.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

struct ChatNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{60, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 100}},
                                              {99, {0}},
                                              {100, {1, 2, 3, 4, 5, 6, 7, 99, 100}},
                                              {14, {1, 2, 3}},
                                              {124, {1}},
                                              {165, {0}},
                                              {201, {50, 101, 102}},
                                              {226, {2, 7, 12}},
                                              {23, {8, 10}},
                                              {144, {3}},
                                              {212, {19}}};

    ServerNotes notes{tools};
    ChatRooms rooms{tools};
    ChatMacros macros{tools};

    ChatNoise() {
        Start();
        world.characters.Enter(world.hero(), 1).identity.plain_name = "Mei";
        for (std::uint32_t id : {2u, 3u})
            world.characters.Enter(*world.characters.find_free_char_slot(), id).identity.plain_name = "Li";
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            // The text is passed with its length, because random bytes needn't end with a zero and
            // may contain some in the middle.
            if (which >= 0) macros.Add({reinterpret_cast<const char*>(body.data()), body.size()});
            Frame(500);
        });
        Render();
        screen.Frame();
        reset_game_state(places.reset);
        ui.windows.CloseAllWindows();
        // Cleared here so that it doesn't affect the next input.
        chat.blocked.clear();
        screen.log.lines.clear();
        if (world.notices.lines().size() > Notices::MostLines) return "Too much is said at once";
        // The number of messages is the distance between the two ends: with a first of 40 and an
        // end of 140 there are 100.
        return chat.lines.end() - chat.lines.first() > MessageList::Most ? "Too much is remembered" : "";
    }
};
