// Compares two ways of drawing the effects of fights, 128 pictures of 200 x 200 with their lights: as kept pictures
// of the right size, and as quads. Then measures a whole frame of a crowded market in a storm, on one core and on four:
// once with two skills for everybody, once with 35 skills at all levels, whose pictures have many sizes.

#include "TestWorld/LitWorld.h"

#include <benchmark/benchmark.h>

namespace {

// Show draws one fixed scene, and Kept and Quads send it through different draw calls, so their
// times can be compared directly. BusyMarket measures whole frames instead: it fills a LitWorld
// once, then in each iteration lets time pass, starts effects, particles and damage texts, and
// draws. NextEffect picks what a character shows. Count is both the number of pictures in a scene
// and the limit at which BusyMarket starts no further effect.
constexpr int Count = Effects::Most;

struct Show {
    // The order of these members matters: drawn takes the log of files, lights reads from drawn,
    // textures is loaded through lights, and view is made over picture.
    TestFolder files;
    DataFolder drawn{DrawnWorld(), 0, files.log, files.errors};
    ImageSource lights{drawn, PixelDepth::Rgb888};
    ImgProcess textures = load_data(lights, "data\\ext\\texture.dat").value();
    EffectFiles effects;
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb888};
    RenderTarget view{picture, GameView};

    Show() { effects.create_effect(lights); }

    // Draws a fight with ten kinds of effects, each at another picture.
    template <typename Draw>
    void Frame(int time, Draw draw) {
        for (int i = 0; i < Count; ++i) {
            const auto& frames = effects.Find(200 + i % 10)->frames;
            const auto at = static_cast<float>(i);
            // Taking off whole multiples wraps the corner to below 600 and 280, so the box stays
            // within 800 x 480. For i = 20 the products 740 and 1060 give the corner 140, 220.
            const Box box{at * 37 - 600 * std::floor(at * 37 / 600),
                          at * 53 - 280 * std::floor(at * 53 / 280), 200, 200};
            const auto& frame = frames[static_cast<std::size_t>(time + i) % frames.size()];
            draw(box, frame, QuadStyle{.colour = Argb(0xC0FFFFFF), .filter = Filter::Linear});
            // The light is 56 wider than the picture, so moving it 28 to the left centres it.
            draw(Box{box.x - 28, box.y + 50, 256, 153.6f}, textures.Getdata(8),
                 QuadStyle{.colour = Argb(0xFF804040), .blend = Blend::Glow, .filter = Filter::Linear});
            draw(box, frame, QuadStyle{.colour = Argb(0xC0FFFFFF), .filter = Filter::Linear});
        }
    }
};

void Kept(benchmark::State& state) {
    Show show;
    KeptPictures pictures;
    int time = 0;
    for (auto _ : state) {
        // Each effect keeps its picture for six iterations before time / 6 moves on, so a kept
        // picture can serve several frames.
        show.Frame(time++ / 6, [&](const Box& box, const ImgRecord& picture, const QuadStyle& style) {
            pictures.Draw(show.view, box, picture, style);
        });
        pictures.Tidy();
    }
}
BENCHMARK(Kept)->Unit(benchmark::kMillisecond);

void Quads(benchmark::State& state) {
    Show show;
    int time = 0;
    for (auto _ : state)
        show.Frame(time++ / 6, [&](const Box& box, const ImgRecord& picture, const QuadStyle& style) {
            draw_texture_quad(show.view, box, picture, style);
        });
}
BENCHMARK(Quads)->Unit(benchmark::kMillisecond);

enum class Fights { None, Alike, Mixed };

// The effect that each character shows next.
EffectCall NextEffect(Fights fights, int number, char_type& on) {
    constexpr int kinds[] = {1,  2,  3,  4,  5,  6,  7,  8,  9,  11, 12, 13, 14, 15, 16, 17, 18, 19,
                             50, 54, 56, 57, 59, 61, 63, 65, 67, 73, 75, 79, 81, 87, 88, 89, 97};
    if (fights == Fights::Alike) return {.effect = number % 8 ? 210 : 160, .on = on, .level = 5};
    // The 35 kinds and 20 levels give 140 different pairs before one repeats. Number 37 gives
    // index 2, which is kind 3, at level 17.
    return {.effect = kinds[number % std::ssize(kinds)], .on = on, .level = number % 20};
}

void BusyMarket(benchmark::State& state, int zone, Cell corner, int people, Fights fights, int cores = 1) {
    LitWorld market{zone, cores};
    auto& world = market.world;
    world.view.camera = CellOrigin(corner);
    std::vector<char_type*> crowd;
    for (int i = 0; i < people; ++i)
        crowd.push_back(
            &market.Enter(100u + static_cast<std::uint32_t>(i),
                          corner + Cell{market.random.Below(13), market.random.Below(15)},
                          i % 2 ? market.sprites.get_hero_image(i % 8) : market.sprites.get_npc_image(i % 24),
                          market.random.Below(8)));
    market.sky.Obey(Sky::Rain);
    double longest = 0;
    int started = 0;
    for (auto _ : state) {
        market.Pass(17);
        // The clock starts after Pass, so "longest" covers starting the effects and drawing, while
        // the benchmark's own time includes Pass as well.
        const auto began = std::chrono::steady_clock::now();
        // Every fourth character acts, 125 of 500 in a frame. With Fights::None the condition
        // fails at once.
        for (int i = 0; fights != Fights::None && i < people; i += 4) {
            char_type& one = *crowd[static_cast<std::size_t>(i)];
            one.effects.equip = i % 9 + 1;
            // At the limit NextEffect is not called, so started does not advance and the mix goes
            // on later without a gap.
            if (world.effects.playing() < Count)
                world.effects.spawn_effect(NextEffect(fights, fights == Fights::Alike ? i : started++, one));
            world.effects.particles.spawn_particles(world, one, i / 4 % 3, 1);
            world.effects.particles.spawn_sparks(world, one, 1);
            world.effects.particles.spawn_char_particles(world, one, 0, 1);
            world.effects.particles.add_damage_text(world, DamageText::Red, 1234, one);
        }
        market.sky.Obey(Sky::Thunder);
        market.Frame();
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - began;
        longest = std::max(longest, took.count());
    }
    state.counters["longest"] = longest;
    state.counters["effects"] = world.effects.playing();
    state.counters["particles"] = static_cast<double>(world.effects.particles.all().size());
}
// The comma in Cell{8, 30} splits it into two macro arguments, which __VA_ARGS__ joins again. Real
// time is used because the CPU time of the main thread would leave out the work of other cores.
#define MARKET(name, ...)                                                                                    \
    BENCHMARK_CAPTURE(BusyMarket, name, __VA_ARGS__)->Unit(benchmark::kMillisecond)->UseRealTime()

MARKET(Quiet, 0, Cell{8, 30}, 500, Fights::None);
MARKET(Fights, 0, Cell{8, 30}, 500, Fights::Alike);
MARKET(FightsOnFourCores, 0, Cell{8, 30}, 500, Fights::Alike, 4);
MARKET(MixedFights, 0, Cell{8, 30}, 500, Fights::Mixed);
MARKET(MixedFightsOnFourCores, 0, Cell{8, 30}, 500, Fights::Mixed, 4);
MARKET(DarkFights, 1, Cell{38, 24}, 500, Fights::Alike);

} // namespace
