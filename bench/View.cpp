// Measures a frame of the world with a crowd in view or elsewhere, and the loading of the maps of village and forest.
// Also compares our test for hidden characters with one that checks every object for every character.

#include "TestWorld/FilledWorld.h"
#include "World/OtherCharacters.h"

#include <benchmark/benchmark.h>

namespace {

// Village is a world whose camera rests on the market, and each benchmark builds its own. Its
// Frame lets time pass, updates the other characters, builds the draw list from their new state
// and draws it; another order would show old positions. Crowd and ChangeZone time this Frame,
// while Cover uses only the zone and times the two tests for hidden characters.
struct Village : FilledWorld {
    Village() : FilledWorld{0} { world.view.camera = {480, 900}; } // the market

    OtherCharacters others{world};

    void Populate(int count, Cell corner) {
        for (int i = 0; i < count; ++i)
            Enter(100u + static_cast<std::uint32_t>(i), corner + Cell{random.Below(13), random.Below(15)},
                  i % 2 ? sprites.get_hero_image(i % 8) : sprites.get_npc_image(i % 24), random.Below(8));
    }
    void Frame() {
        Pass(17);
        others.update_other_chars();
        build_draw_list(list, world);
        Draw();
    }
};

void Crowd(benchmark::State& state, Cell corner) {
    Village village;
    village.Populate(static_cast<int>(state.range(0)), corner);
    for (auto _ : state) {
        village.Frame();
        benchmark::ClobberMemory();
    }
    // The length of the list after the last frame, not a sum over the run.
    state.counters["drawn"] = village.list.count();
}
constexpr Cell Market{8, 30}, Elsewhere{27, 64};
BENCHMARK_CAPTURE(Crowd, InView, Market)
    ->Arg(0)
    ->Arg(100)
    ->Arg(500)
    ->Arg(2000)
    ->Unit(benchmark::kMicrosecond);
// The camera stays on the market, so this shows what people cost who are not seen. The run with 0
// people gives the base to subtract.
BENCHMARK_CAPTURE(Crowd, OutOfView, Elsewhere)
    ->Arg(0)
    ->Arg(100)
    ->Arg(500)
    ->Arg(2000)
    ->Unit(benchmark::kMicrosecond);

void ChangeZone(benchmark::State& state) {
    Village village;
    for (auto _ : state) {
        village.sprites.ReleaseUnused();
        // Switches between zones 0 and 1, and works for these two only.
        village.world.zones.Load_Map(1 - village.world.zones.number());
        village.Frame();
    }
}
BENCHMARK(ChangeZone)->Unit(benchmark::kMillisecond);

template <typename Find>
void Cover(benchmark::State& state, Find find) {
    Village village;
    village.world.zones.Load_Map(1);
    const Zone& zone = *village.world.zones.current();
    // One iteration asks about 500 cells, all different, because 60 and 119 share no factor; i =
    // 130 gives the cell 10, 11.
    for (auto _ : state)
        for (int i = 0; i < 500; ++i) benchmark::DoNotOptimize(find(zone, Cell{i % 60, i % 119}));
}
BENCHMARK_CAPTURE(Cover, KnownByCell, [](const Zone& zone, Cell cell) { return zone.CoverOf(cell); });
BENCHMARK_CAPTURE(Cover, EveryObject, [](const Zone& zone, Cell cell) {
    return zone.CoverOf(CellOrigin(cell) + Point{CellSize.width / 2, 0}, false);
});

} // namespace
