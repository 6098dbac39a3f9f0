#pragma once
// What is known of each kind of boss: where he lives, his pictures and his voice.
//
//     for (const int kind : BossKindsOf(979)) ... // 1 and 3

#include "Data/DataFolder.h"

#include <span>
#include <string>
#include <vector>

std::span<const int> BossKindsOf(int zone);
bool IsCastleBoss(int kind); // his castle has other rules than the zones of bosses

struct BossFiles {
    std::string normal, attacks;
};
BossFiles FilesOfBoss(int kind);

struct BossVoice {
    int kind;
    int first; // of his phases; -1: he has none
    int dying;
};
const BossVoice* FindBossVoice(int kind);

// A part of the fight. The server says when it begins.
struct BossPhase {
    int number = 0;
    int blow = 0; // that he is seen to strike
    int effect = 0;
    int sound = 0; // of his voice
    int delay = 0; // until it is heard, in milliseconds
};
std::vector<BossPhase> ReadBossPhases(const DataFolder& folder, int kind); // none when the file is damaged

// Blows that hit a part of a boss are meant for him: the number that stands for both, or the same one.
int WholeBossOf(int part, int zone);
bool IsWholeBoss(int number);
