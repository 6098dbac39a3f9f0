#pragma once
// What the hero has learned, and how the player has laid it out: three sets with a place for each class of
// skill, and three pairs of skills that follow one another.

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>

// He has one of each at hand.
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
    int percent = 0; // of the way to the next level
    int range = 0;   // in cells
    int charge = 0;  // in seconds
    int mana = 0;    // for each use
};

struct SkillBook {
    static constexpr int Sets = 3, PairPlaces = 6;

    std::map<int, LearnedSkill> learned;        // by number
    std::array<BySkillClass<int>, Sets> sets{}; // 0: nothing lies there
    std::array<int, PairPlaces> pairs{};        // two places each
    int set = 0;                                // in use
    std::optional<int> pair{};                  // the same

    const BySkillClass<int>& current() const { return sets[static_cast<std::size_t>(set)]; }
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

// How packets call sets and pairs: by 2, 4 and 8. The second place of a pair has one more.
constexpr int CodeOfSet(int set) { return 2 << set; }
constexpr int CodeOfPairPlace(int place) { return CodeOfSet(place / 2) + place % 2; }
constexpr std::optional<int> PairPlaceOf(int code) {
    for (int place = 0; place < SkillBook::PairPlaces; ++place)
        if (CodeOfPairPlace(place) == code) return place;
    return {};
}
