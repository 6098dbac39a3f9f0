#pragma once
// The hero's cards. Eight of a kind are a set; who wears them all has its effect.
//
// One list holds every card, and where a card lies is a number: nobody keeps a card, or a place in the list.
//
//     if (const Card* card = book.Find(serial)) ...
//     for (int n = 0; const Card* card = book.InBag(n); ++n) ... // as the player has sorted them

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

struct CardStat {
    static constexpr int ByPlace = 255; // its place among the card's values tells which one it is

    int id = 0;
    int value = 0;
    bool percent = false; // the value is in hundredths of one
};

// The number of a design tells its colour, its series and its place among the eight of its set.
namespace CardCode {
constexpr int Variants = 10'000; // a card of no colour has a design for each set: so many further, and twice

constexpr int ColourOf(int code) {
    const int colour = (code <= Variants ? code : code % Variants) / 1000;
    return colour >= 3 ? 1 : colour; // 0: it fits into both sets
}
constexpr int SeriesOf(int code) { return code % 1000 / 10; }
// Nobody has made the seventh series.
constexpr int IndexOfSeries(int series) { return series < 8 ? series - 1 : series - 2; }
constexpr int SeriesAt(int index) { return index < 6 ? index + 1 : index + 2; }
constexpr int InSet(int code, int set) { return code > Variants ? code % Variants + Variants * set : code; }
} // namespace CardCode

// What belongs together: levels up to 4, up to 7 and above.
enum class CardGrade { Low, Middle, High };
constexpr CardGrade GradeOf(int level) {
    return level <= 4 ? CardGrade::Low : level <= 7 ? CardGrade::Middle : CardGrade::High;
}

struct CardDesign {
    int code = 0;
    int level = 0;
    std::string name;
    int worth = 0;
    int picture = 0;                 // of the beast on it
    std::vector<CardStat> base, top; // without enhancement, and with all of it

    bool isVariant() const { return code >= CardCode::Variants; }
    std::vector<CardStat> StatsAt(int enhancement) const;
};

// Eight designs, and what they do together.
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
constexpr int FirstOf(int set) { return set == 1 ? 1 : 9; } // eight places each
constexpr int SetOf(int place) { return place < 9 ? 1 : 2; }
} // namespace CardPlace

struct Card {
    std::int32_t serial = 0;
    const CardDesign* design = nullptr;
    int enhancement = 0;
    int place = CardPlace::Bag;
    std::uint32_t rank = 0; // by which the player sorts them at first
    bool forSale = false;   // only marked

    int code() const { return design->code; }
    int level() const { return design->level; }
};

class CardBook {
public:
    static constexpr int MostCards = 316, SetSize = 8;

    // All designs are known before a card is: they stay as long as the book does.
    void AddDesign(CardDesign design); // unless there is one
    const CardDesign* FindDesign(int code, int level) const;
    bool HasPicture(int picture) const;
    void AddSet(int baseCode, int level, std::vector<CardStat> effects);
    const CardSet* FindSet(int colour, int index, CardGrade grade) const;

    const std::vector<Card>& cards() const { return m_cards; }
    const Card* Find(std::int32_t serial) const;
    const Card* At(int place) const; // that only one can take
    const Card* InBag(int number) const;
    int CountInBag() const;
    std::vector<const Card*> InMixer() const;
    std::vector<const Card*> ForSale() const;

    int CountWorn(int set) const;
    bool WearsVariant(int set) const;
    std::optional<int> FreePlace(int set) const; // the first that isn't locked
    std::vector<CardStat> Totals(int set) const;

    // One that is there is told of anew. What doesn't find room is lost.
    void Add(const Card& card);
    void Remove(std::int32_t serial);
    // Whoever lies there changes places with it, or comes into the bag.
    void Move(std::int32_t serial, int place);
    bool LayInMixer(std::int32_t serial); // false when it is full
    void EmptyMixer();
    void MarkForSale(std::int32_t serial, bool marked);
    void UnmarkAll();
    void Sort(int order); // 0 to 7; it stays so
    void Clear();

    int openPlaces = 1; // of each set
    int room = 200;     // in the bag

private:
    Card* Edit(std::int32_t serial);
    void Put(Card& card, int place);
    void CloseRanks(); // in the mixer
    void SortAgain();

    std::map<std::pair<int, int>, CardDesign> m_designs; // by code and level
    std::vector<CardSet> m_sets;
    std::vector<Card> m_cards;
    int m_order = 0;
};
