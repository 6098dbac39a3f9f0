#pragma once
// The challenges in the challenge window. Each group of message table 7 is one of them.

#include "Data/TextDeal.h"

struct ChallengeInfo {
    static constexpr int Kind = 254; // the kind that all challenges have

    int id;
    std::string name;
    std::vector<std::string> texts;
};

inline std::vector<ChallengeInfo> ReadChallenges(const TextDeal& table) {
    std::vector<ChallengeInfo> challenges;
    for (const auto& group : table.groups()) {
        auto& challenge = challenges.emplace_back(ChallengeInfo{group.number, table.GetText(group, 0), {}});
        for (int i = 1; i <= group.count; ++i) challenge.texts.push_back(table.GetText(group, i));
    }
    return challenges;
}
