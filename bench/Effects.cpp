// Effects as fights show them: 128 pictures of 200 x 200, each with its light, kept at their size beside drawn
// anew as quads. Then a whole frame of the busiest market there can be, in a storm.

#include "TestWorld/LitWorld.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int Count = Effects::Most;

struct Show {
    TestFolder files;
    DataFolder drawn{DrawnWorld(), 0, files.log, files.errors};
    ImageSource lights{drawn, PixelDepth::Rgb888};
    ImgProcess textures = load_data(lights, "data\\ext\\texture.dat").value();
    EffectFiles effects;
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb888};
    RenderTarget view{picture, GameView};

    Show() { effects.create_effect(lights); }

    // A fight of many: ten kinds, each at another picture.
    template <typename Draw>
    void Frame(int time, Draw draw) {
        for (int i = 0; i < Count; ++i) {
            const auto& frames = effects.Find(200 + i % 10)->frames;
            const auto at = static_cast<float>(i);
            const Box box{at * 37 - 600 * std::floor(at * 37 / 600),
                          at * 53 - 280 * std::floor(at * 53 / 280), 200, 200};
            const auto& frame = frames[static_cast<std::size_t>(time + i) % frames.size()];
            draw(box, frame, QuadStyle{.colour = Argb(0xC0FFFFFF), .filter = Filter::Linear});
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

void BusyMarket(benchmark::State& state, int zone, Cell corner, int people, bool fights) {
    LitWorld market{zone};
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
    for (auto _ : state) {
        market.Pass(17);
        const auto began = std::chrono::steady_clock::now();
        for (int i = 0; fights && i < people; i += 4) {
            char_type& one = *crowd[static_cast<std::size_t>(i)];
            one.effects.equip = i % 9 + 1;
            if (world.effects.playing() < Count)
                world.effects.spawn_effect({.effect = i % 8 ? 210 : 160, .on = one, .level = 5});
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
BENCHMARK_CAPTURE(BusyMarket, Quiet, 0, Cell{8, 30}, 500, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BusyMarket, Fights, 0, Cell{8, 30}, 500, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BusyMarket, DarkFights, 1, Cell{38, 24}, 500, true)->Unit(benchmark::kMillisecond);

} // namespace
