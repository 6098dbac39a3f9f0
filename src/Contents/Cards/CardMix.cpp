/*
 * Judges a selection of cards and materials without changing it. JudgeMix goes through the cards
 * in order and asks To for an objection to each; To hands the special rules for advancing to
 * ToAdvance. The first objection ends the search, so the order of the checks decides which message
 * the player sees. Only an enhancement without objections goes on to SetChance, which fills in
 * chance and cost and may still refuse.
 */
#include "Cards/CardMix.h"

#include "Support/At.h"

#include <algorithm>
#include <numeric>

namespace {

constexpr int HighestEnhancement = 5, HighestLevel = 10;

// The material that is needed for two cards of this level; 0: none.
std::uint32_t ThingFor(int level) {
    // These limits differ from those of GradeOf: level 4 is a low card but needs `stone`, and
    // level 7 is a middle card but needs `greatStone`.
    constexpr std::uint32_t stone = 46587, greatStone = 46588;
    return level >= 7 ? greatStone : level >= 4 ? stone : 0;
}

using Objection = std::optional<MixState>;

Objection ToAdvance(const MixSelection& mix, const Card& card) {
    const auto things = std::ranges::count_if(mix.things, [](auto thing) { return thing != 0; });
    const auto isLike = [&card](const Card* other) {
        return other->level() == card.level() &&
               (CardCode::SeriesOf(other->code()) == 7 || other->code() == card.code());
    };
    const auto needs = ThingFor(card.level());
    if (card.level() == HighestLevel) return MixState::Complete;
    if (!std::ranges::all_of(mix.cards, isLike)) return MixState::NotAlike;
    if (CardCode::SeriesOf(card.code()) == 7) return MixState::SeventhSeries;
    if (things >= 2) return MixState::TooManyThings;
    // Refuses a missing material as well as a needless one. A level 5 card without any gives
    // WrongThing; with one of the wrong number it gives MissingThing below.
    if ((needs != 0) != (things != 0)) return MixState::WrongThing;
    if (needs != 0 && std::ranges::count(mix.things, needs) == 0) return MixState::MissingThing;
    return {};
}

Objection To(const MixSelection& mix, const Card& card) {
    // Needs at least one card, which holds because JudgeMix only calls this for cards of the
    // selection.
    const Card& first = *mix.cards.front();
    const CardGrade grade = GradeOf(first.level()), its = GradeOf(card.level());
    if (mix.kind == Mix::Exchange) return {};
    if (mix.kind == Mix::Enhance) {
        if (mix.excludes(first.code())) return MixState::Excluded;
        if (first.enhancement == HighestEnhancement) return MixState::Complete;
    }
    if (card.design->isVariant()) return MixState::Variant;
    if (CardCode::SeriesOf(card.code()) == 8) return MixState::EighthSeries;
    if (CardCode::SeriesOf(first.code()) == 7) return MixState::SeventhSeries;
    if (mix.kind == Mix::Advance) return ToAdvance(mix, card);
    // A card may also be one grade lower.
    const bool fits = its == grade || (grade == CardGrade::Middle && its == CardGrade::Low) ||
                      (grade == CardGrade::High && its == CardGrade::Middle);
    // A first card of level 8 accepts level 5 and above, one of level 6 accepts up to 7, and one
    // of level 3 only up to 4.
    return fits ? Objection{} : MixState::WrongGrade;
}

void SetChance(const MixSelection& mix, MixVerdict& verdict) {
    constexpr int perLevel = 10;
    const int level = mix.cards.front()->level(), others = static_cast<int>(mix.cards.size()) - 1;
    const int sum = std::accumulate(mix.cards.begin() + 1, mix.cards.end(), 0,
                                    [](int all, const Card* card) { return all + card->level(); });
    // Each level that the others lack costs 10 per cent. A level 6 card with 6, 5 and 5 lacks two
    // levels, so without a bonus the chance is 80.
    verdict.chance = std::clamp(mix.bonus + 100 - (level * others - sum) * perLevel, 0, 100);
    verdict.bonus = mix.bonus;
    // Without a cost for this level, the cost stays 0 and the money isn't checked.
    if (level >= 1 && level <= std::ssize(mix.costs)) verdict.cost = At(mix.costs, level - 1);
    if (verdict.cost > 0 && mix.money < static_cast<std::uint64_t>(verdict.cost))
        verdict.state = MixState::TooPoor;
    else if (verdict.chance + verdict.bonus <= 0)
        verdict.state = MixState::NoChance;
}

} // namespace

MixVerdict JudgeMix(const MixSelection& mix) {
    MixVerdict verdict;
    // The state is Ready here, so callers have to check the kind themselves.
    if (mix.kind == Mix::None) return verdict;
    const bool tooFew = mix.cards.size() < CardsFor(mix.kind);
    // Stays the result for an empty mixer; with cards, the loop can replace it by a more exact
    // reason.
    if (mix.cards.size() != CardsFor(mix.kind)) verdict.state = MixState::WrongCount;
    for (const Card* card : mix.cards) {
        if (const auto objection = To(mix, *card))
            verdict.state = *objection;
        else if (mix.kind != Mix::Advance && tooFew)
            verdict.state = MixState::TooFew;
        else if (card->enhancement != 0 && mix.kind != Mix::Advance)
            verdict.usesEnhanced |= mix.kind == Mix::Exchange || card != mix.cards.front();
        verdict.hasHighLevels |= card->level() > 4;
        // TooFew doesn't end the loop, so a later card can still object: with three cards for an
        // enhancement, a third of the wrong grade gives WrongGrade.
        if (verdict.state != MixState::Ready && verdict.state != MixState::TooFew) break;
    }
    if (mix.kind == Mix::Enhance && verdict.state == MixState::Ready) SetChance(mix, verdict);
    return verdict;
}
