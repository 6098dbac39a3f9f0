#pragma once
// The rules for mixing cards and materials:
//
//     const MixVerdict verdict = JudgeMix({.kind = Mix::Enhance, .cards = book.InMixer(), .money = gold});
//     if (verdict.state == MixState::Ready) ...

#include "Cards/CardBook.h"

#include <array>
#include <functional>

enum class Mix {
    None,
    Enhance,  // the first card absorbs three others
    Advance,  // two cards with the highest enhancement become one of the next level
    Exchange, // five cards become another one
};
constexpr std::size_t CardsFor(Mix kind) { return kind == Mix::Advance ? 2 : kind == Mix::Exchange ? 5 : 4; }

enum class MixState {
    Ready,
    WrongCount,
    Complete, // the card is already at its best
    Variant,
    EighthSeries,
    SeventhSeries,
    TooFew,
    WrongGrade,
    NotAlike,
    TooPoor,
    TooManyThings,
    WrongThing,
    Failed, // results of the last mix
    Done,
    NoChance,
    MissingThing,
    Excluded,
};

struct MixSelection {
    Mix kind = Mix::None;
    std::vector<const Card*> cards = {};
    std::array<std::uint32_t, 3> things = {}; // serial numbers; 0: none
    std::uint64_t money = 0;
    int bonus = 0;                   // added to the chance, as the server says
    std::span<const int> costs = {}; // by the first card's level
    std::function<bool(int code)> excludes = [](int) { return false; };
};

struct MixVerdict {
    MixState state = MixState::Ready;
    int chance = 0, bonus = 0; // in per cent
    int cost = 0;
    bool hasHighLevels = false;
    bool usesEnhanced = false; // an enhanced card would be used up, so the player is warned
};

MixVerdict JudgeMix(const MixSelection& selection);
