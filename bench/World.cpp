// Measures the table of characters, which finds them for nearly every packet and moves them in every frame.

#include "TestWorld/EmptyWorld.h"
#include "World/OtherCharacters.h"

#include <benchmark/benchmark.h>

namespace {

// Puts count characters into an empty world. They all share one SpriteSet of seven actions with
// eight frames each, so a bigger crowd adds records but no further sets.
struct Crowd : EmptyWorld {
    explicit Crowd(int count) {
        auto set = std::make_shared<SpriteSet>();
        set->actions.resize(7);
        for (auto& action : set->actions) {
            action.directions = 1;
            action.framesPerDirection = 8;
            action.frames.resize(8);
            action.sequence = {0, 1, 2, 3, 4, 5, 6, 7};
        }
        for (int i = 0; i < count; ++i) {
            // The number follows the slot: slot 0 gets 1000 and slot 499 gets 1499, which Wanted
            // relies on.
            char_type& character = world.characters.Enter(world.characters[i], 1000 + i);
            // Forty stand in a row, so character 85 starts at {5, 2}.
            character.motion.StandOn({i % 40, i / 40});
            character.animation.sprite = set;
            character.animation.intervals.fill(100);
        }
    }

    // Sends everybody who has arrived one step to the side, so that nobody stands still.
    void Order() {
        // The direction depends on turn and not on the character: with turn 0 those who are idle
        // go one cell back in x, and in the next call forward. Whoever still has a step queued
        // gets no second one.
        for (char_type& character : world.characters.others())
            if (character.motion.queue.empty())
                character.motion.Queue(
                    {.kind = MoveStep::Kind::Move, .to = character.motion.at + Cell{turn % 2 ? 1 : -1, 0}});
        ++turn;
    }

    OtherCharacters others{world};
    int turn = 0;
};

void MoveCharacters(benchmark::State& state) {
    // The crowd is built before the loop, so filling the world isn't timed.
    Crowd crowd{static_cast<int>(state.range(0))};
    for (auto _ : state) {
        crowd.Pass(17);
        // Orders come before the update, so whoever has run out of steps gets a new one in the
        // same frame.
        crowd.Order();
        crowd.others.update_other_chars();
        for (char_type& character : crowd.world.characters.all()) crowd.world.animator.Advance(character);
    }
}
BENCHMARK(MoveCharacters)->Arg(0)->Arg(100)->Arg(500)->Arg(2000)->Unit(benchmark::kMicrosecond);

// The number of the last of 500 characters.
constexpr std::uint32_t Wanted = 1499;

void FindCharacter(benchmark::State& state) {
    Crowd crowd{500};
    for (auto _ : state) benchmark::DoNotOptimize(crowd.world.characters.find_char_index(Wanted));
}
BENCHMARK(FindCharacter);

// The figure to compare with FindCharacter: it walks the records one by one until the number
// matches.
void FindCharacterInRecords(benchmark::State& state) {
    Crowd crowd{500};
    for (auto _ : state) {
        char_type* found = nullptr;
        for (char_type& character : crowd.world.characters.all())
            if (character.id() == Wanted) {
                found = &character;
                break;
            }
        benchmark::DoNotOptimize(found);
    }
}
BENCHMARK(FindCharacterInRecords);

} // namespace
