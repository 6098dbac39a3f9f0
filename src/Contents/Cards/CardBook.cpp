/*
 * Keeps the hero's cards together with the designs and sets they refer to. Designs come first,
 * since sets and cards point to them. A card has one place, in the bag, among the worn cards or in
 * the mixer, and Put is where cards change places and push others out. CloseRanks keeps the mixer
 * without gaps, which InMixer relies on, and SortAgain restores the chosen order after changes.
 * Pointers that the searches return hold only until the next change to the cards.
 */
#include "Cards/CardBook.h"

#include <algorithm>
#include <array>
#include <limits>

namespace {

// Values beyond the range of int stop at its ends instead of wrapping around.
int ToInt(std::int64_t value) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
}

} // namespace

// A card without highest values doesn't change with enhancement.
std::vector<CardStat> CardDesign::StatsAt(int enhancement) const {
    constexpr int highest = 5;
    auto stats = base;
    for (std::size_t i = 0; i < std::min(base.size(), top.size()); ++i) {
        const std::int64_t lowest = base[i].value, growth = top[i].value - lowest;
        // With 10 at the lowest, 30 at the highest and enhancement 3 this gives 10 + 20 * 3 / 5 =
        // 22. Multiplying before dividing keeps the fraction until the end, and 64 bits leave room
        // for the product.
        if (top[i].value != 0) stats[i].value = ToInt(lowest + growth * enhancement / highest);
    }
    return stats;
}

void CardBook::AddDesign(CardDesign design) {
    // The first design with a code and level stays; a second one is ignored.
    m_designs.try_emplace({design.code, design.level}, std::move(design));
}

const CardDesign* CardBook::FindDesign(int code, int level) const {
    const auto found = m_designs.find({code, level});
    return found == m_designs.end() ? nullptr : &found->second;
}

bool CardBook::HasPicture(int picture) const {
    return std::ranges::any_of(m_designs, [=](const auto& known) { return known.second.picture == picture; });
}

void CardBook::AddSet(int baseCode, int level, std::vector<CardStat> effects) {
    CardSet set{{}, std::move(effects)};
    // Looks at the nine codes after the base, so 100 means 101 to 109, and takes the first that
    // exist until the set is full. The designs must therefore have been added before.
    for (int code = baseCode + 1; code < baseCode + 10 && std::ssize(set.designs) < SetSize; ++code)
        if (const CardDesign* design = FindDesign(code, level)) set.designs.push_back(design);
    // An incomplete set is dropped, and so is one whose colour, index and grade are taken. The
    // size is checked first because the other questions need designs in the set.
    if (std::ssize(set.designs) == SetSize && !FindSet(set.colour(), set.index(), set.grade()))
        m_sets.push_back(std::move(set));
}

const CardSet* CardBook::FindSet(int colour, int index, CardGrade grade) const {
    const auto found = std::ranges::find_if(m_sets, [=](const CardSet& set) {
        return set.colour() == colour && set.index() == index && set.grade() == grade;
    });
    return found == m_sets.end() ? nullptr : &*found;
}

const Card* CardBook::Find(std::int32_t serial) const {
    const auto found = std::ranges::find(m_cards, serial, &Card::serial);
    return found == m_cards.end() ? nullptr : &*found;
}

// The cast is sound because this method isn't const, so the cards it finds may be changed.
Card* CardBook::Edit(std::int32_t serial) { return const_cast<Card*>(Find(serial)); }

const Card* CardBook::At(int place) const {
    const auto found = std::ranges::find(m_cards, place, &Card::place);
    return found == m_cards.end() ? nullptr : &*found;
}

const Card* CardBook::InBag(int number) const {
    // The number goes down only at cards in the bag, so it counts them in the current order, from
    // 0. Too large a number finds nothing.
    for (const Card& card : m_cards)
        if (card.place == CardPlace::Bag && number-- == 0) return &card;
    return nullptr;
}

int CardBook::CountInBag() const {
    return static_cast<int>(std::ranges::count(m_cards, int{CardPlace::Bag}, &Card::place));
}

std::vector<const Card*> CardBook::InMixer() const {
    std::vector<const Card*> cards;
    // Stops at the first empty place. Cards behind a gap would be missed, which is why CloseRanks
    // follows changes.
    for (int place = CardPlace::FirstInMixer; const Card* card = At(place); ++place) cards.push_back(card);
    return cards;
}

std::vector<const Card*> CardBook::ForSale() const {
    std::vector<const Card*> cards;
    for (const Card& card : m_cards)
        if (card.forSale) cards.push_back(&card);
    return cards;
}

int CardBook::CountWorn(int set) const {
    return static_cast<int>(std::ranges::count_if(m_cards, [set](const Card& card) {
        return CardPlace::IsWorn(card.place) && CardPlace::SetOf(card.place) == set;
    }));
}

bool CardBook::WearsVariant(int set) const {
    return std::ranges::any_of(m_cards, [set](const Card& card) {
        return CardPlace::IsWorn(card.place) && CardPlace::SetOf(card.place) == set &&
               card.design->isVariant();
    });
}

std::optional<int> CardBook::FreePlace(int set) const {
    const int first = CardPlace::FirstOf(set);
    // Places that aren't open yet are never offered, even when they are empty.
    for (int place = first; place < first + openPlaces; ++place)
        if (!At(place)) return place;
    return {};
}

// The first set's colourless cards raise the first eight statistics, and those of the second set the next eight.
std::vector<CardStat> CardBook::Totals(int set) const {
    std::vector<CardStat> totals;
    const int first = CardPlace::FirstOf(set);
    for (int place = first; place < first + SetSize; ++place) {
        const Card* card = At(place);
        if (!card) continue;
        // Start of the numbers for statistics that go by place. The third statistic of a card thus
        // gets 3 or 11.
        int number = card->code() / CardCode::Variants == 1 ? 1 : 9;
        for (CardStat stat : card->design->StatsAt(card->enhancement)) {
            if (stat.id == CardStat::ByPlace) stat.id = number;
            // Counts statistics with a fixed number as well, so that the position on the card
            // decides.
            ++number;
            const auto same = std::ranges::find(totals, stat.id, &CardStat::id);
            if (same == totals.end())
                totals.push_back(stat);
            else
                same->value = ToInt(std::int64_t{same->value} + stat.value);
        }
    }
    return totals;
}

void CardBook::Add(const Card& card) {
    // A full book still accepts a card it already has, since that one is replaced.
    if (!Find(card.serial) && std::ssize(m_cards) >= MostCards) return;
    std::erase_if(m_cards, [&](const Card& old) { return old.serial == card.serial; });
    m_cards.push_back(card);
    // The card starts in the bag so that Put sees a real move. With its final place already set,
    // Put would take it for unmoved and leave another card in the same place.
    m_cards.back().place = CardPlace::Bag;
    Put(m_cards.back(), card.place);
    SortAgain();
}

void CardBook::Remove(std::int32_t serial) {
    std::erase_if(m_cards, [=](const Card& card) { return card.serial == serial; });
    // The card may have come from the mixer and left a gap.
    CloseRanks();
}

void CardBook::Move(std::int32_t serial, int place) {
    Card* card = Edit(serial);
    // Places in the mixer are refused here; they are filled by LayInMixer.
    if (!card || place < CardPlace::Bag || place > CardPlace::LastWorn) return;
    Put(*card, place);
    // Sorting moves the cards around, so the pointer above must not be used after this.
    SortAgain();
}

void CardBook::Put(Card& card, int place) {
    const auto lay = [this](Card& moved, int to) {
        moved.place = to;
        moved.forSale = false;
        if (!CardPlace::IsWorn(to)) return;
        // A colourless card takes the design that belongs to the set.
        const int code = CardCode::InSet(moved.code(), CardPlace::SetOf(to));
        // If the set has no such design, the card keeps the one it has.
        if (const CardDesign* design = FindDesign(code, moved.level())) moved.design = design;
    };
    const int before = card.place;
    // A worn card changes places with the one it pushes out, and each gets the design for its new
    // set. When the card comes from the bag or the mixer, the other goes to the bag.
    if (place != CardPlace::Bag && place != before)
        if (const Card* other = At(place))
            lay(*Edit(other->serial), CardPlace::IsWorn(before) ? before : int{CardPlace::Bag});
    lay(card, place);
    CloseRanks();
}

bool CardBook::LayInMixer(std::int32_t serial) {
    Card* card = Edit(serial);
    // With two cards in the mixer the next place is the first plus 2, which is right because there
    // are no gaps.
    const int place = CardPlace::FirstInMixer + static_cast<int>(InMixer().size());
    if (!card || card->place != CardPlace::Bag || place > CardPlace::LastInMixer) return false;
    card->place = place;
    card->forSale = false;
    return true;
}

void CardBook::EmptyMixer() {
    for (Card& card : m_cards)
        if (card.place >= CardPlace::FirstInMixer) card.place = CardPlace::Bag;
    SortAgain();
}

void CardBook::CloseRanks() {
    // Sorts pointers and not the cards, so the order in the bag stays. Places first, first + 2 and
    // first + 3 become first, first + 1 and first + 2.
    std::vector<Card*> mixed;
    for (Card& card : m_cards)
        if (card.place >= CardPlace::FirstInMixer) mixed.push_back(&card);
    std::ranges::sort(mixed, {}, &Card::place);
    for (int place = CardPlace::FirstInMixer; Card * card : mixed) card->place = place++;
}

void CardBook::MarkForSale(std::int32_t serial, bool marked) {
    if (Card* card = Edit(serial)) card->forSale = marked;
}

void CardBook::UnmarkAll() {
    for (Card& card : m_cards) card.forSale = false;
}

void CardBook::Sort(int order) {
    // The order is kept so that cards added or moved later are sorted the same way.
    m_order = order;
    SortAgain();
}

// Each order is a list of keys. The first key that differs decides, and smaller values come first.
void CardBook::SortAgain() {
    using Keys = std::array<std::int64_t, 6>;
    const auto keysOf = [order = m_order](const Card& card) -> Keys {
        // The keys are 64 bits wide, so that even the lowest int can be negated. A minus sign puts
        // large values first.
        const std::int64_t level = card.level(), plus = card.enhancement, code = card.code(),
                           series = CardCode::SeriesOf(card.code()), colour = CardCode::ColourOf(card.code()),
                           stat = card.design->base.empty() ? 0 : card.design->base.front().id;
        switch (order) {
        case 1:
            // Unused keys at the end are 0 for every card and decide nothing.
            return {-level, -plus, -code};
        case 2:
            return {level, plus, code};
        case 3:
            return {-series, -plus, -code};
        case 4:
            return {series, plus, code};
        case 5:
            return {stat, -level, -series, -plus, -code};
        case 6:
            return {-colour, stat, -level, -series, -plus, -code};
        case 7:
            return {-plus, -colour, stat, -level, -series, -code};
        default:
            return {-std::int64_t{card.rank}, -plus, -code};
        }
    };
    // Cards with equal keys keep their earlier order, so they don't jump about when the book is
    // sorted again.
    std::ranges::stable_sort(m_cards, {}, keysOf);
}

// Designs, sets and the chosen order go as well, so designs must be added again before sets and
// cards.
void CardBook::Clear() { *this = {}; }
