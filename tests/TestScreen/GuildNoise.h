/*
 * Feeds a string of random bytes to the guild and shop code and then looks for broken lists. The
 * constructor gives the hero a name, a guild and a weight limit. Hear closes the windows, and
 * SayNoise either sends each packet as a server message or leaves it to Act as a move of the
 * player. The check comes once, after the last packet. Hear does not rebuild guild or shopping, so
 * what one call leaves in them is there for the next.
 */
#pragma once
// A player who opens all windows about guilds, while the server sends random packets about them. Sometimes
// the same bytes are used as a picture file.
//
//     GuildNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Guild/Guild.h"
#include "Play/MarkFile.h"
#include "Shop/Shopping.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

struct GuildNoise : TestGame {
    // The table has 53 kinds: first bytes 0 to 52 send a packet, and 53 becomes action 0. First
    // byte 11 passes the 11 kinds of 74 and sends 75 with 2.
    static constexpr NoisyPacket Packets[] = {
        {74, {2, 3, 4, 5, 6, 7, 8, 9, 17, 19, 20}},
        {75, {2,  6,   9,   20,  30,  40,  41,  50,  60,  82,  88,  89,  90,  91,  92,
              93, 162, 180, 200, 240, 241, 242, 243, 245, 249, 251, 252, 253, 254, 255}},
        {76, {96, 97, 99, 101, 102, 103, 105, 106, 110, 111}},
        {175, {1}},
        {207, {0}}};

    GuildNoise() {
        Start();
        world.hero().identity.plain_name = "Li";
        world.hero().identity.guild = 1;
        world.own.own_max_weight = 1'000;
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        ui.windows.CloseAllWindows();
        // Act reads two bytes, so an action with a shorter body is skipped.
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int act) {
            if (act >= 0 && body.size() >= 2) Act(act, body);
        });
        return WhatIsWrong();
    }

private:
    void Act(int what, std::span<const std::byte> body) {
        constexpr int pages[] = {16,  17,  20,  21,  22,  136, 137, 138, 139, 140,
                                 141, 142, 143, 144, 145, 161, 163, 165, 167};
        // y is even, from 0 to 510, so y % 4 / 2 below is 0 or 1.
        const int x = std::to_integer<int>(body[0]), y = 2 * std::to_integer<int>(body[1]);
        switch (what % 7) {
        case 0:
            ui.windows.ShowWindow(1 + y % 4 / 2, At(pages, x % std::size(pages)));
            break;
        case 1:
            screen.RightClick({x, y});
            break;
        case 2:
            screen.Wheel({x, y}, x % 2 == 0 ? 1 : -1);
            break;
        case 3:
            screen.Press(x % 2 == 0 ? Key::Enter : Key::Escape);
            break;
        // Builds a bitmap: the signature, x as the offset of the pixels, and a header size of 12
        // or 40; the body then fills the rest of the header and the pixels. x = 9 gives 12, x = 10
        // gives 40.
        case 4: {
            ByteWriter file;
            file.u16(0x4D42)
                .zeros(8)
                .u32(static_cast<std::uint32_t>(x))
                .u32(x % 3 == 0 ? 12 : 40)
                .bytes(body);
            ReadMark(file.data(), GuildMarks::Picture);
            break;
        }
        // Remainders 5 and 6 both end here, so clicks have two chances in seven.
        default:
            screen.Click({x, y});
        }
        Frame();
        screen.Frame();
    }

    std::string WhatIsWrong() const {
        const auto& members = guild.members();
        if (members.size() > Guild::Most || guild.guilds().size() > Guild::Most) return "Too long a list";
        if (!std::ranges::is_sorted(members, std::less<GuildMember>{})) return "The members are in disorder";
        for (const MarketSlot& slot : shopping.goods())
            if (slot.unitsChosen < 0 || slot.unitsChosen > MostUnits) return "An impossible count";
        return {};
    }

    Guild guild{tools};
    Shopping shopping{tools};
};
