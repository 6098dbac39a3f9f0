#pragma once
// The player's hero in the test world, without a window or a network. Time passes frame by frame.
//
//     HeroWorld village{0, {16, 21}};
//     village.Click({17, 25});                          // a cell
//     village.Play(60);
//     EXPECT_EQ(village.hero().motion.at, (Cell{17, 25}));
//     village.server.Heard()                            // his steps

#include "Play/PlayController.h"
#include "TestWorld/FilledWorld.h"
#include "TestWorld/ServerDouble.h"
#include "World/Inhabitants.h"
#include "World/Landscape.h"

struct HeroWorld : FilledWorld {
    static constexpr std::uint32_t HeroId = 100;
    static constexpr Milliseconds FrameTime = 17;

    struct Said {
        int frame;
        PacketWriter packet;
    };

    ServerDouble server;
    ClientState state{.app = AppState::InGame, .ScreenState = -1, .WorldReady = true};
    Places places;
    InputState input;
    TextDeal texts;
    CFontMng fonts;
    CImageBox images{pictures};
    Ui ui{{.texts = texts, .images = images, .fonts = fonts, .clock = clock, .log = server.log}};
    Landscape landscape{world, fonts, places};
    class Inhabitants inhabitants {
        world, server.net, state, places
    };
    Cursors cursors{clock};
    PlayController controller{{.world = world,
                               .travel = inhabitants.travel,
                               .net = server.net,
                               .input = input,
                               .ui = ui,
                               .cursors = cursors,
                               .places = places}};

    HeroWorld(int zone, Cell at, std::uint32_t id = HeroId) : FilledWorld{zone} {
        data.npcs.Load_Profile_NPC(files.folder);
        inhabitants.travel.ChangeZone = [this](int to) { return landscape.ChangeZone(to); };
        inhabitants.travel.OnArrived = [this] { controller.play_reset_targets(); };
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

    // Where a cell is on the screen now.
    Point Find(Cell cell) const {
        return CellOrigin(cell) + Point{CellSize.width / 2, 5} - world.view.camera;
    }
    void Click(Cell cell) {
        input.mouse = Find(cell);
        Frame();
        input.world_target = input.mouse;
    }

    void Frame() {
        Pass(FrameTime);
        places.move.Run(MovePlace::AutoHunt, MovePlace::Storage);
    }
    void Play(int frames, const std::vector<Said>& packets = {}) {
        for (int frame = 0; frame < frames; ++frame) {
            for (const auto& said : packets)
                if (said.frame == frame) server.Says(said.packet);
            Frame();
        }
    }
    void Render() {
        places.draw.Run(DrawPlace::TownOnMinimap, DrawPlace::Objects3D, RenderTarget{picture, GameView});
        places.draw.Run(DrawPlace::ClassicHud, DrawPlace::PartyNames, RenderTarget{picture});
    }
};
