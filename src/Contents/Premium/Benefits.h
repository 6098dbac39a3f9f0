#pragma once
// What a membership brings. Each of its three grades has benefits and blessings of its own; an upgrade raises one
// benefit to what a better grade has.

#include "Data/TextDeal.h"

#include <array>
#include <optional>
#include <vector>

constexpr int Blessings = 11; // of which the member chooses some
constexpr int Upgrades = 10;

// The grades as the server numbers them; a smaller one is better.
constexpr bool IsGrade(int grade) { return grade >= 1 && grade <= 3; }

// As the server tells of one grade. A benefit without a value isn't there, but for those that need none.
struct GradeData {
    std::array<std::uint32_t, Blessings> blessings{};
    std::array<std::optional<std::uint32_t>, 11> benefits{};
};

struct Benefit {
    int kind;  // from 0
    int grade; // whose value it has
    std::uint32_t value;
    bool upgraded = false;

    std::string Title(const TextDeal& texts) const;
    std::string Description(const TextDeal& texts, int ownGrade) const;
};

struct Membership {
    int grade = 0; // 0: none
    std::array<bool, Upgrades> upgrades{};
    std::array<std::optional<GradeData>, 3> grades{};

    const GradeData* DataOf(int of) const; // null while the server hasn't told
    std::vector<Benefit> Benefits() const; // by their kinds
};
