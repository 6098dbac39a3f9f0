#pragma once
// The hero's cards. Eight related cards form a set, which has an effect when the hero wears all of them.
//
// All cards are in one list. Their position is a number, so store a card's serial number, not a pointer or an
// index.
//
//     if (const Card* card = book.Find(serial)) ...
//     for (int n = 0; const Card* card = book.InBag(n); ++n) ... // in the player's order

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

struct CardStat {
    static constexpr int ByPlace = 255; // the value's position on the card decides which statistic it is

    int id = 0;
    int value = 0;
    bool percent = false; // the value is in hundredths of a per cent
};

// A design's number contains its colour, its series, and its position in the set of eight.
namespace CardCode {
// A colourless card has a design for each set: this much further, and twice this much.
constexpr int Variants = 10'000;

constexpr int ColourOf(int code) {
    const int colour = (code <= Variants ? code : code % Variants) / 1000;
    return colour >= 3 ? 1 : colour; // 0: fits into both sets
}
constexpr int SeriesOf(int code) { return code % 1000 / 10; }
// There are no cards of the seventh series.
constexpr int IndexOfSeries(int series) { return series < 8 ? series - 1 : series - 2; }
constexpr int SeriesAt(int index) { return index < 6 ? index + 1 : index + 2; }
constexpr int InSet(int code, int set) { return code > Variants ? code % Variants + Variants * set : code; }
} // namespace CardCode

// The grade depends on the level: up to 4, up to 7, and above.
enum class CardGrade { Low, Middle, High };
constexpr CardGrade GradeOf(int level) {
    return level <= 4 ? CardGrade::Low : level <= 7 ? CardGrade::Middle : CardGrade::High;
}

struct CardDesign {
    int code = 0;
    int level = 0;
    std::string name;
    int worth = 0;
    int picture = 0;                 // the beast on the card
    std::vector<CardStat> base, top; // values without enhancement, and with the highest one

    bool isVariant() const { return code >= CardCode::Variants; }
    std::vector<CardStat> StatsAt(int enhancement) const;
};

// The eight designs of a set, and their common effect.
struct CardSet {
    std::vector<const CardDesign*> designs;
    std::vector<CardStat> effects;

    int colour() const { return CardCode::ColourOf(designs.front()->code); }
    int index() const { return CardCode::IndexOfSeries(CardCode::SeriesOf(designs.front()->code)); }
    CardGrade grade() const { return GradeOf(designs.front()->level); }
};

namespace CardPlace {
enum : int { Bag = 0, FirstWorn = 1, LastWorn = 16, FirstInMixer = 17, LastInMixer = 21 };
constexpr bool IsWorn(int place) { return place >= FirstWorn && place <= LastWorn; }
constexpr int FirstOf(int set) { return set == 1 ? 1 : 9; } // each set has eight places
constexpr int SetOf(int place) { return place < 9 ? 1 : 2; }
} // namespace CardPlace

struct Card {
    std::int32_t serial = 0;
    const CardDesign* design = nullptr;
    int enhancement = 0;
    int place = CardPlace::Bag;
    std::uint32_t rank = 0; // the player's first order of the cards
    bool forSale = false;   // marked for sale, but still in the bag

    int code() const { return design->code; }
    int level() const { return design->level; }
};

class CardBook {
public:
    static constexpr int MostCards = 316, SetSize = 8;

    // Add all designs before the first card. They stay as long as the book exists.
    void AddDesign(CardDesign design); // ignored when the design already exists
    const CardDesign* FindDesign(int code, int level) const;
    bool HasPicture(int picture) const;
    void AddSet(int baseCode, int level, std::vector<CardStat> effects);
    const CardSet* FindSet(int colour, int index, CardGrade grade) const;

    const std::vector<Card>& cards() const { return m_cards; }
    const Card* Find(std::int32_t serial) const;
    const Card* At(int place) const; // for a place that holds one card
    const Card* InBag(int number) const;
    int CountInBag() const;
    std::vector<const Card*> InMixer() const;
    std::vector<const Card*> ForSale() const;

    int CountWorn(int set) const;
    bool WearsVariant(int set) const;
    std::optional<int> FreePlace(int set) const; // the first free place that isn't locked
    std::vector<CardStat> Totals(int set) const;

    // Updates a card that the hero already has. A card without room is dropped.
    void Add(const Card& card);
    void Remove(std::int32_t serial);
    // A card that is already there changes places with this one, or moves to the bag.
    void Move(std::int32_t serial, int place);
    bool LayInMixer(std::int32_t serial); // false when the mixer is full
    void EmptyMixer();
    void MarkForSale(std::int32_t serial, bool marked);
    void UnmarkAll();
    void Sort(int order); // 0 to 7; also applies to new cards
    void Clear();

    int openPlaces = 1; // unlocked places in each set
    int room = 200;     // for cards in the bag

private:
    Card* Edit(std::int32_t serial);
    void Put(Card& card, int place);
    void CloseRanks(); // closes gaps in the mixer
    void SortAgain();

    std::map<std::pair<int, int>, CardDesign> m_designs; // by code and level
    std::vector<CardSet> m_sets;
    std::vector<Card> m_cards;
    int m_order = 0;
};
