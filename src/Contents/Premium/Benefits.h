#pragma once
// The benefits of the membership. Each of its three grades has its own benefits and blessings. An upgrade
// raises one benefit to the value of a better grade.

#include "Data/TextDeal.h"

#include <array>
#include <optional>
#include <vector>

constexpr int Blessings = 11; // number of blessings, of which the member can choose some
constexpr int Upgrades = 10;

// The server's numbers of grades; 1 is the best.
constexpr bool IsGrade(int grade) { return grade >= 1 && grade <= 3; }

// The kinds of benefits.
namespace BenefitKind {
enum : std::uint8_t {
    ChosenBlessings,
    SavedPoints,
    Experience,
    Market,
    OwnMarket,
    Death,
    AutoHunt,
    Food,
    Ring,
    Dungeon,
    JewelMaking,
    Count
};
}

// The server's data for one grade. A benefit without a value doesn't exist, unless its kind needs no value.
struct GradeData {
    std::array<std::uint32_t, Blessings> blessings{};
    std::array<std::optional<std::uint32_t>, BenefitKind::Count> benefits{};
};

struct Benefit {
    int kind;
    int grade; // the grade whose value it has
    std::uint32_t value;
    bool upgraded = false;

    std::string Title(const TextDeal& texts) const;
    std::string Description(const TextDeal& texts, int ownGrade) const;
};

struct Membership {
    int grade = 0; // 0: none
    std::array<bool, Upgrades> upgrades{};
    std::array<std::optional<GradeData>, 3> grades{};

    const GradeData* DataOf(int of) const; // null until the server sends it
    std::vector<Benefit> Benefits() const; // sorted by kind
};
