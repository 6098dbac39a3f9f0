/*
 * Shows one card set at a time, with the details of one chosen card in it. Colour, family, series
 * and grade together pick the set, and the place picks the card. The buttons and the combo change
 * these values. set() and chosen() look the set up again whenever a picture or text asks, so
 * nothing has to be refreshed after a click. Both return null when the book has no such set, and
 * their callers check for that. OnOpen() sets the starting values and fills the list of series.
 */
#include "Cards/UxCardIllustUI.h"

#include "Support/At.h"

using CardLook::Words;

namespace {

constexpr Point FirstCard{16, 320}, Step{50, 58};
constexpr int Columns = 4;
constexpr TextId FirstColour{Words, 1}, FirstVolume{Words, 54}, FirstGrade{Words, 10},
    StatsHeading{Words, 34}, SetEffectHeading{Words, 35}, CardsHeading{Words, 36};

} // namespace

UxCardIllustUI::UxCardIllustUI(Ui& ui, const GameTools& game, Cards& cards)
    : CardPageWindow{ui, game, cards, Id, 13} {
    constexpr int ofCard = 15, ofSet = 18;
    const auto isThere = [this] { return chosen() != nullptr; };
    // Each grade has two frames of its own: grade 1 takes frames 16 and 19. They appear only while
    // a card can be found, so a missing set leaves them out.
    for (int grade = 0; grade < 3; ++grade) {
        const auto isChosen = [this, grade, isThere] {
            return isThere() && m_grade == static_cast<CardGrade>(grade);
        };
        Pictures({{CardLook::Frame(ofCard + grade), {0, 144}, {.when = isChosen}},
                  {CardLook::Frame(ofSet + grade), {11, 316}, {.when = isChosen}}});
    }
    AddCards();
    AddChoices();
    AddDetails();
}

void UxCardIllustUI::AddChoices() {
    // Colours count from 1 because the colour goes into the card number as it is. Families count
    // from 0, the value that index() compares with.
    Buttons({
        {920,
         {19, 126},
         CardLook::Choice(26),
         Heard(CardSound::Chosen, [this](int colour) { m_colour = colour; }),
         {.count = 2,
          .step = {31, 0},
          .first = 1,
          .checked = [this](int colour) { return m_colour == colour; }}},
        {922,
         {19, 73},
         CardLook::Choice(26),
         Heard(CardSound::Chosen, [this](int family) { ListSeries(family); }),
         {.count = 2, .step = {31, 0}, .checked = [this](int family) { return m_family == family; }}},
        {924,
         {10, 99},
         CardLook::Choice(4),
         Heard(CardSound::Chosen, [this](int grade) { m_grade = static_cast<CardGrade>(grade); }),
         {.count = 3,
          .step = {70, 0},
          .checked = [this](int grade) { return m_grade == static_cast<CardGrade>(grade); }}},
    });
    Combos({{928, {91, 74}, {123, 17}, {}, [this](int series) { m_series = series; }}});
    Texts({
        {FirstColour, {33, 128}, Align::Centre, "", {.count = 2, .step = {32, 0}}},
        {FirstVolume, {33, 75}, Align::Centre, "", {.count = 2, .step = {32, 0}}},
        {FirstGrade, {46, 103}, Align::Centre, "", {.count = 3, .step = {69, 0}}},
        {StatsHeading, {155, 125}, Align::Centre},
        {SetEffectHeading, {155, 175}, Align::Centre},
        {CardsHeading, {117, 296}, Align::Centre},
    });
}

// A card that the hero has never had is shown covered.
void UxCardIllustUI::AddCards() {
    constexpr int firstPicture = 40, ofSecondColour = 74, knownPicture = 29, chosenPicture = 30;
    const auto isKnown = [this](int place) {
        // Colour, series and place make up the number. With colour 1, a series code of 3 and place
        // 0 it is (100 + 3) * 10 + 1 = 1031.
        const int number = (m_colour * 100 + CardCode::SeriesAt(index())) * 10 + place + 1;
        return m_cards.book().HasPicture(number);
    };
    const RowOptions cards{.count = CardBook::SetSize, .step = Step, .columns = Columns};
    // The copies share one grid, so the picture, sign and button of a place stay on top of each
    // other while each has its own conditions.
    auto pictures = cards, known = cards, chosen = cards;
    const auto isThere = [this] { return set() != nullptr; };
    pictures.when = isThere;
    pictures.alpha = [isKnown](int place) { return isKnown(place) ? 255 : 70; };
    known.when = [isThere, isKnown](int place) { return isThere() && isKnown(place); };
    chosen.when = isThere;
    chosen.checked = [this](int place) { return m_place == place; };
    chosen.hoverText = [this](int place) {
        const CardSet* all = set();
        return all ? At(all->designs, place)->name : std::string{};
    };
    Pictures({{[this](int place) {
                   // Index 9 takes the pictures of block 10. With colour 2 and place 2 that is 40
                   // + 80 + 2 + 74 = 196.
                   const int shown = index() == 9 ? 10 : index();
                   return CardLook::Sign(firstPicture + 8 * shown + place +
                                         (m_colour == 2 ? ofSecondColour : 0));
               },
               FirstCard, pictures},
              {CardLook::Sign(knownPicture), FirstCard, known}});
    Buttons(
        {{938, FirstCard, CardLook::Choice(chosenPicture), [this](int place) { m_place = place; }, chosen}});
}

void UxCardIllustUI::AddDetails() {
    Texts({
        {[this] { return chosen() ? chosen()->name : std::string{}; }, {50, 149}, Align::Centre},
        {[this] {
             if (!chosen()) return std::string{};
             // Only the part before the last plus sign is wanted, since RangeText() gives the
             // values. Without a plus sign rfind() returns npos and substr() keeps the whole text.
             const std::string text = CardLook::StatText(m_ui.texts, *chosen(), 0);
             return text.substr(0, text.rfind('+'));
         },
         {155, 142},
         Align::Centre},
        {[this] { return RangeText(); }, {155, 160}, Align::Centre},
        {[this](int line) {
             // There is room for four effects. Lines beyond the set's own number stay empty.
             const CardSet* all = set();
             const auto number = static_cast<std::size_t>(line);
             return all && number < all->effects.size() ? CardLook::ToText(m_ui.texts, all->effects[number])
                                                        : std::string{};
         },
         {100, 194},
         Align::Left,
         "",
         {.count = 4, .step = {0, 17}}},
    });
}

const CardSet* UxCardIllustUI::set() const { return m_cards.book().FindSet(m_colour, index(), m_grade); }

const CardDesign* UxCardIllustUI::chosen() const {
    const CardSet* all = set();
    return all ? At(all->designs, m_place) : nullptr;
}

// The range from the lowest level of the card's grade to its own level.
std::string UxCardIllustUI::RangeText() const {
    const CardDesign* card = chosen();
    if (!card || card->base.empty()) return {};
    const CardStat& highest = card->base.front();
    int lowest = highest.value;
    // Walks down from the card's level while the grade stays the same, and each value found
    // replaces the one before. If the grade covers levels 4 to 6 and the card has 6, the value of
    // level 4 remains. Levels without a design or a base stat are passed over.
    for (int level = card->level; level >= 1 && GradeOf(level) == m_grade; --level)
        if (const CardDesign* lower = m_cards.book().FindDesign(card->code, level);
            lower && !lower->base.empty())
            lowest = lower->base.front().value;
    // Percentages are kept in hundredths, so 150 is written as 1.5%.
    return highest.percent ? Sprintf("$1%.1f%% ~ $1%.1f%%", lowest / 100.0, highest.value / 100.0)
                           : Sprintf("$1%d ~ $1%d", lowest, highest.value);
}

void UxCardIllustUI::ListSeries(int family) {
    constexpr int secondFamily = 8;
    m_family = family;
    // The former position may not exist in the other family's list.
    m_series = 0;
    auto& list = *Button(928).list;
    list = {};
    // Text 7 is in neither family. The first entry of the second family has position 0, index 6
    // and text 8.
    const int first = family == 0 ? 1 : secondFamily;
    const int last = family == 0 ? 6 : m_ui.texts.GetGameTextCount(CardLook::Series);
    for (int series = first; series <= last; ++series) list.items.push_back(Text(CardLook::Series, series));
}

void UxCardIllustUI::OnOpen(int) {
    m_colour = 1;
    m_grade = CardGrade::Low;
    m_place = 0;
    ListSeries(0);
}

void UxCardIllustUI::DrawOver(const Canvas& canvas) {
    if (const CardDesign* card = chosen())
        CardLook::DrawBeast(m_game, canvas.target(), canvas.OnScreen({52, 240}), card->picture, 75);
}
