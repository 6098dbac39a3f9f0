#pragma once
// The hero in the test world, without a window or a network. Time passes frame by frame.
//
//     HeroWorld village{0, {16, 21}};
//     village.Click({17, 25});                          // clicks a cell
//     village.Play(60);
//     EXPECT_EQ(village.hero().motion.at, (Cell{17, 25}));
//     village.server.Heard()                            // the hero's steps

#include "TestScreen/TestGame.h"
#include "TestWorld/FilledWorld.h"
#include "World/Inhabitants.h"
#include "World/Landscape.h"

struct HeroWorld : TestGame {
    static constexpr std::uint32_t HeroId = 100;

    struct Said {
        int frame;
        PacketWriter packet;
    };

    HeroWorld(int zone, Cell at, std::uint32_t id = HeroId) {
        FillWorld(*this, zone);
        data.npcs.Load_Profile_NPC(files.folder);
        inhabitants.travel.ChangeZone = [this](int to) { return landscape.ChangeZone(to); };
        world.own.user_id = id;
        Pass(1000);
        server.Says(Player(id, at));
        Play(60);
        server.Heard();
    }

    char_type& hero() { return world.hero(); }

    static PacketWriter Player(std::uint32_t id, Cell at) {
        constexpr int towardsPlayer = 4;
        return PacketWriter{4, 0}
            .u16(at.x)
            .u16(at.y)
            .u32(id)
            .u16(0)
            .name("Mei")
            .u16(0)
            .u16(1)
            .u8(towardsPlayer)
            .upTo(62);
    }
    static PacketWriter Npc(std::uint32_t id, int kind, bool monster, Cell at) {
        return PacketWriter{5, 0}.u32(id).u16(kind).u8(monster).u16(at.x).u16(at.y).u8(4).u8(0).upTo(36);
    }

    // The current position of a cell on the screen.
    Point Find(Cell cell) const {
        return CellOrigin(cell) + Point{CellSize.width / 2, 5} - world.view.camera;
    }
    void Click(Cell cell) {
        input.mouse = Find(cell);
        Frame();
        input.world_target = input.mouse;
    }

    void Play(int frames, const std::vector<Said>& packets = {}) {
        for (int frame = 0; frame < frames; ++frame) {
            for (const auto& said : packets)
                if (said.frame == frame) server.Says(said.packet);
            Frame();
        }
    }
};
