#pragma once
// The hero's skills, and how the player has arranged them: three sets with a place for each class of skill,
// and three pairs of skills that are used one after the other.

#include "Support/At.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>

// One skill of each class can be ready for use.
enum class SkillClass { Attack, Defence, Other };
inline constexpr std::array SkillClasses{SkillClass::Attack, SkillClass::Defence, SkillClass::Other};

template <typename T>
struct BySkillClass : std::array<T, SkillClasses.size()> {
    T& operator[](SkillClass of) { return this->at(static_cast<std::size_t>(of)); }
    const T& operator[](SkillClass of) const { return this->at(static_cast<std::size_t>(of)); }
};

struct LearnedSkill {
    std::string name;
    int level = 0;   // 0 to 4
    int grade = 0;   // 0 to 2
    int percent = 0; // progress to the next level
    int range = 0;   // in cells
    int charge = 0;  // in seconds
    int mana = 0;    // for each use
};

struct SkillBook {
    static constexpr int Sets = 3, PairPlaces = 6;

    std::map<int, LearnedSkill> learned;        // by number
    std::array<BySkillClass<int>, Sets> sets{}; // 0: an empty place
    std::array<int, PairPlaces> pairs{};        // two places for each pair
    int set = 0;                                // the set in use
    std::optional<int> pair{};                  // the pair in use

    const BySkillClass<int>& current() const { return At(sets, set); }
    const LearnedSkill* Find(int skill) const {
        const auto found = learned.find(skill);
        return found == learned.end() ? nullptr : &found->second;
    }
    void Forget(int skill) {
        learned.erase(skill);
        for (auto& places : sets) std::ranges::replace(places, skill, 0);
        std::ranges::replace(pairs, skill, 0);
    }
};

// Packets name sets and pairs by 2, 4 and 8. The second place of a pair has one more.
constexpr int CodeOfSet(int set) { return 2 << set; }
constexpr int CodeOfPairPlace(int place) { return CodeOfSet(place / 2) + place % 2; }
constexpr std::optional<int> PairPlaceOf(int code) {
    for (int place = 0; place < SkillBook::PairPlaces; ++place)
        if (CodeOfPairPlace(place) == code) return place;
    return {};
}
