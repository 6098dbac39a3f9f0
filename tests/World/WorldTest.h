/*
 * Base for tests that feed server packets to a world and watch the characters. A packet goes in
 * through the server double, whose net the handlers share; a frame then moves the clock, the other
 * characters and the animations. The static builders write packets with fixed filler, so that a
 * test names only the fields it cares about.
 */
#pragma once
// A world without screen or network. Packets come from a list, and time passes frame by frame.
//
//     Play({{0, Player(7, {5, 5})}, {10, PacketWriter{11, 0}.u16(6).u16(5).u32(7).u8(2)}}, 60);
//     EXPECT_EQ(world.characters.find_char_index(7)->motion.at, (Cell{6, 5}));

#include "SpritesOf.h"
#include "TestWorld/EmptyWorld.h"
#include "TestWorld/ServerDouble.h"
#include "World/Arrivals.h"
#include "World/CharacterOrders.h"
#include "World/HeroTravel.h"
#include "World/OtherCharacters.h"

#include <gmock/gmock.h>

struct WorldTest : testing::Test, EmptyWorld {
    static constexpr std::uint32_t HeroId = 100;
    static constexpr Milliseconds FrameTime = 17;

    struct Said {
        int frame;
        PacketWriter packet;
    };

    // Members are built in the order of declaration: the handlers take the server's net and the
    // state, so both must stand above them. The world comes from a base and exists before any
    // member.
    ClientState state{.app = AppState::InGame};
    ServerDouble server;
    Arrivals arrivals{world, server.net, state};
    CharacterOrders orders{world, server.net};
    HeroTravel travel{world, server.net};
    OtherCharacters others{world};

    WorldTest() {
        Pass(1000);
        // The id is set before the packet goes out, so that the player it announces can be matched
        // with the hero.
        world.own.user_id = HeroId;
        server.Says(Player(HeroId, {20, 20}));
        Pass(1000);
    }

    // The clock moves first, then positions, then pictures, so the animator sees where this frame
    // has put the characters.
    void Frame() {
        Pass(FrameTime);
        others.update_other_chars();
        for (char_type& character : world.characters.all()) world.animator.Advance(character);
    }
    // Frames count from 0 in each call. Packets go out before their frame's update, in list order
    // when they share a frame; one numbered at or above frames is not sent. The look callback runs
    // after each frame. Sixty frames last 1020 ms.
    void Play(
        const std::vector<Said>& packets, int frames, const std::function<void()>& look = [] {}) {
        for (int frame = 0; frame < frames; ++frame) {
            for (const auto& said : packets)
                if (said.frame == frame) server.Says(said.packet);
            Frame();
            look();
        }
    }

    char_type* Find(std::uint32_t id) { return world.characters.find_char_index(id); }
    // Counts only live characters, as the range also yields entries that aren't.
    int Others() {
        int count = 0;
        for (char_type& character : world.characters.others()) count += character.live();
        return count;
    }

    struct PlayerData {
        int form = 0, body = 0, grade = 1, skill = 0;
        const char* guild = "";
        int code = 0, rank = 0;
        int figure = 0, special = 0, costume = 0, last = 0;
    };
    static PacketWriter Player(std::uint32_t id, Cell at, const PlayerData& data) {
        return PacketWriter{4, 0}
            .u16(at.x)
            .u16(at.y)
            .u32(id)
            .u8(0)
            .u8(0x21)
            .name("Mei")
            .u8(data.form)
            .u8(data.body)
            .u16(data.grade)
            .u8(4)
            .u16(data.skill)
            .u16(0x8000)
            .name(data.guild)
            .u32(id + 5000)
            .u16(data.code)
            .u8(data.rank)
            .u8(0)
            .u8(0)
            .u8(data.figure)
            .u8(data.special)
            .u8(data.costume)
            .u8(data.last);
    }
    // An overload stands in for a default argument: GCC and Clang reject {} there while the
    // enclosing class is incomplete, because PlayerData has member initialisers.
    static PacketWriter Player(std::uint32_t id, Cell at) { return Player(id, at, {}); }

    struct NpcData {
        int type = 1, status = 0, boss = 0, zoneWide = 0;
    };
    static PacketWriter Npc(std::uint32_t id, Cell at, const NpcData& data) {
        return PacketWriter{5, 0}
            .u32(id)
            .u16(3)
            .u8(data.type)
            .u16(at.x)
            .u16(at.y)
            .u8(2)
            .u8(data.status)
            .name("Wolf")
            .u8(0)
            .u8(0)
            .u8(data.boss)
            .u8(0)
            .u8(data.zoneWide);
    }
    static PacketWriter Npc(std::uint32_t id, Cell at) { return Npc(id, at, {}); }
    // The cell precedes the id. Move(7, {6, 5}, 2) builds the very packet of the example above.
    static PacketWriter Move(std::uint32_t id, Cell to, int direction) {
        return PacketWriter{11, 0}.u16(to.x).u16(to.y).u32(id).u8(direction);
    }
};
