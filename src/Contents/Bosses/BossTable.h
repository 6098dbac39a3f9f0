#pragma once
// The kinds of bosses, with their zones, pictures and sounds.
//
//     for (const int kind : BossKindsOf(979)) ... // 1 and 3

#include "Data/Tables/SmallTables.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <vector>

std::span<const int> BossKindsOf(int zone);
bool IsCastleBoss(int kind); // castles have other rules than the zones of bosses

struct BossFiles {
    std::string normal, attacks;
};
BossFiles FilesOfBoss(int kind);

struct BossVoice {
    static constexpr int ByPhase = -1; // the sound depends on the phase

    int kind;
    int first; // number of the first phase
    int dying;
    std::array<int, 3> blows; // of the first, the second and every further attack; 0: none
};
const BossVoice* FindBossVoice(int kind);

// A phase of the fight, which the server starts.
struct BossPhase {
    int number = 0;
    int blow = 0; // the attack that is shown
    int effect = 0;
    int sound = 0; // added to the number of the boss's first sound
    int delay = 0; // milliseconds until the sound is heard
};
std::vector<BossPhase> ReadBossPhases(const DataFolder& folder, int kind); // empty when the file is damaged
int SoundOf(int kind, const BossPhase& phase);                             // number of the sound; 0: none

// Some bosses have parts that can be attacked, which counts for the whole boss. Returns the boss's number, also for
// the boss itself, and nothing for other NPCs.
std::optional<std::uint32_t> WholeBossOf(std::uint32_t target, int zone, const BossDummyTargets& targets);
