// Measures a frame of the village with a crowd: silent, with everybody talking, and with all names shown.

#include "TestWorld/FilledWorld.h"
#include "TestWorld/ServerDouble.h"
#include "World/Overheads.h"

#include <benchmark/benchmark.h>

namespace {

// Square is a crowded market to which the guild marks and the texts over heads are added. Its
// constructor sends the marks as packets through the server double; Populate must come next, since
// it gives people the names and guilds that the overheads use, and Talk then gives each living one
// a line to say. Frame times the passing of time, the drawing of the world and then what is
// registered for Objects3D, in that order.
struct Square : FilledWorld {
    static constexpr int Guilds = 40;

    Square() : FilledWorld{0} {
        world.view.camera = {480, 900}; // the market
        for (int guild = 1; guild <= Guilds; ++guild)
            for (int piece = 0; piece < 4; ++piece) {
                PacketWriter mark{75, 88 + piece};
                mark.u16(static_cast<unsigned>(guild));
                // Each of the four pieces of a mark carries 36 values. The largest is 40 * 1599 +
                // 35 = 63995, which still fits into 16 bits.
                for (int i = 0; i < 36; ++i) mark.u16(static_cast<unsigned>(guild * 1599 + i));
                server.Says(mark);
            }
    }

    ServerDouble server;
    InputState input;
    CFontMng fonts;
    CImageBox images{world.files};
    GuildMarks marks{world, server.net, images, places};
    Overheads overheads{world, server.net, input, fonts, marks, places};

    void Populate(int count) {
        for (int i = 0; i < count; ++i) {
            auto& who = Enter(100u + static_cast<std::uint32_t>(i),
                              Cell{8, 30} + Cell{random.Below(13), random.Below(15)},
                              sprites.get_hero_image(i % 8), random.Below(8));
            who.identity.plain_name = who.identity.label = "Visitor" + std::to_string(i);
            // Guilds run from 1 to 40, just those whose marks were sent; visitor 40 is in guild 1
            // again.
            who.identity.guild = static_cast<std::uint16_t>(1 + i % Guilds);
        }
        Look(world.view.camera);
    }
    void Talk() {
        for (const char_type& who : world.characters.all())
            if (who.live())
                overheads.Say(who, {{"$P$9" + who.identity.plain_name + ":$G $MWho buys my fine herbs?"}},
                              Argb(0x80004060));
    }
};

enum Kind { Silent, Talking, Named };

void Frame(benchmark::State& state, Kind kind) {
    constexpr int often = 100; // frames; the people speak again before their last words fade
    Square square;
    square.Populate(static_cast<int>(state.range(0)));
    square.world.view.allNames = kind == Named;
    const RenderTarget view{square.picture, GameView};
    int frame = 0;
    for (auto _ : state) {
        // They speak in frames 0, 100, 200 and so on. This is part of the measured time, for 500
        // people about five lines per frame on average.
        if (kind == Talking && frame++ % often == 0) square.Talk();
        square.Pass(17);
        square.Draw();
        square.places.draw.Run(DrawPlace::Objects3D, view);
        benchmark::ClobberMemory();
    }
}
BENCHMARK_CAPTURE(Frame, Silent, Silent)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, Talking, Talking)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, Named, Named)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace
