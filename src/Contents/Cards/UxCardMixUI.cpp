/*
 * Runs a window of four pages: one to choose a kind of mixing and one for each kind. The page is
 * the window's mode. OnOpen() sets the background and hands the kind to the shared CardMixer.
 * Draw() fetches the mixer's verdict once before drawing, and the status, chances, highlights and
 * start button read that copy. The cards come from the book's InMixer(), where a card's position
 * decides its place on the page. On opening and on closing, the mixer is emptied before its kind
 * changes.
 */
#include "Cards/UxCardMixUI.h"

#include "Graphic/TextCodes.h"
#include "Support/At.h"

using CardLook::Centre, CardLook::Words;

namespace {

// The index is the card's number in the mixer, so the first entry is the place of the large card.
constexpr Point OfThree[] = {{46, 88}, {48, 300}, {97, 300}, {145, 300}}; // positions around the large card
constexpr Point OfFive[] = {{27, 116}, {165, 116}, {123, 195}, {68, 195}, {96, 70}};

// The text that tells the player about each state, for each kind of mixing. 0: none.
struct Line {
    MixState state;
    int enhance, advance, exchange;
};
constexpr Line Lines[] = {
    {MixState::Ready, 65, 60, 5},        {MixState::WrongCount, 61, 101, 6},
    {MixState::Complete, 81, 85, 0},     {MixState::Variant, 82, 74, 0},
    {MixState::EighthSeries, 84, 86, 0}, {MixState::SeventhSeries, 84, 86, 0},
    {MixState::TooFew, 0, 101, 6},       {MixState::WrongGrade, 83, 83, 0},
    {MixState::NotAlike, 0, 75, 0},      {MixState::TooPoor, 66, 0, 0},
    {MixState::TooManyThings, 0, 89, 0}, {MixState::WrongThing, 0, 88, 0},
    {MixState::Failed, 94, 0, 0},        {MixState::Done, 8, 99, 8},
    {MixState::NoChance, 102, 0, 0},     {MixState::MissingThing, 0, 88, 0},
    {MixState::Excluded, 84, 0, 0},
};
// The row found is used directly, so each state that reaches this function must have a row in
// Lines. A kind other than Enhance or Advance takes the exchange column, which is why Status()
// returns early for None.
int LineOf(MixState state, Mix kind) {
    const auto* line = std::ranges::find(Lines, state, &Line::state);
    return kind == Mix::Enhance ? line->enhance : kind == Mix::Advance ? line->advance : line->exchange;
}
constexpr TextId ChooseWord{Words, 77}, EnhanceWord{Words, 62}, AdvanceWord{276, 6}, ExchangeWord{Words, 87},
    AgainWord{Words, 25}, MixTitle{Words, 21}, ChoiceHint{Words, 59}, FirstKind{Words, 56},
    MaterialsHeading{Words, 41}, ChanceWord{Words, 95}, BonusWord{Words, 96}, CardsMissing{Words, 63};

} // namespace

UxCardMixUI::UxCardMixUI(Ui& ui, const GameTools& game, Cards& cards)
    : CardWindow{ui, game, cards, Id, 24, {0, 0}}, m_mixer{cards.mixer} {
    TakeCards(Cards::InMixer);
    AddLights();
    AddPlaces();
    AddButtons();
    AddChoice();
    AddChances();
}

void UxCardMixUI::AddButtons() {
    Buttons({
        {849, {208, 0}, CloseButton, Heard(CardSound::Closed, [this] { Hide(); }), {.key = Key::Escape}},
        {858,
         {59, 419},
         CardLook::SmallButton,
         [this] {
             // One button serves two purposes. On the choice page it shows this same window again
             // in the mode of the chosen kind, which leads to OnOpen(). On the other pages it
             // starts the mixing.
             if (mode() == Choice)
                 m_ui.windows.ShowWindow(PageOf(m_chosen), Id);
             else
                 m_mixer.Start();
         },
         {.enabled = [this] { return mode() == Choice || m_mixer.MayStart(m_verdict); }}},
        {859, {124, 419}, CardLook::SmallButton, [this] { Reset(); }},
    });
    Texts({
        {ChooseWord, {86, 424}, Align::Centre, "", {.modes = {Choice}}},
        {EnhanceWord, {86, 424}, Align::Centre, "", {.modes = {Enhance}}},
        {AdvanceWord, {86, 424}, Align::Centre, "", {.modes = {Advance}}},
        {ExchangeWord, {86, 424}, Align::Centre, "", {.modes = {Exchange}}},
        {AgainWord, {150, 424}, Align::Centre},
    });
}

void UxCardMixUI::AddChoice() {
    // Texts are found by adding to these numbers. Advance is mode 3, so its title is 56 + 3 - 2 =
    // 57, and the kind with value 1 has explanation 78.
    constexpr int firstName = 56, twoAreNeeded = 70, explanations = 77; // of the kinds of mixing
    Buttons({{860,
              {54, 183},
              CardLook::Button(32, 33, 34),
              [this](int kind) { m_chosen = static_cast<Mix>(kind); },
              {.count = 3, .step = {0, 50}, .first = 1, .modes = {Choice}, .checked = [this](int kind) {
                   return m_chosen == static_cast<Mix>(kind);
               }}}});
    Texts({
        {MixTitle, {Centre, 11}, Align::Centre, "$P$9", {.modes = {Choice}}},
        {ChoiceHint, {Centre, 88}, Align::Centre, "", {.modes = {Choice}}},
        {FirstKind, {Centre, 195}, Align::Centre, "", {.count = 3, .step = {0, 50}, .modes = {Choice}}},
        {[this] { return m_chosen == Mix::Advance ? Word(twoAreNeeded) : std::string{}; },
         {Centre, 338},
         Align::Centre,
         "",
         {.modes = {Choice}}},
        {[this] { return Word(explanations + static_cast<int>(m_chosen)); },
         {Centre, 358},
         Align::Centre,
         "",
         {.modes = {Choice}}},
        {[this] { return Word(firstName + mode() - Enhance); },
         {Centre, 11},
         Align::Centre,
         "$P$9",
         {.modes = {Enhance, Advance, Exchange}}},
        {MaterialsHeading, {Centre, 283}, Align::Centre, "", {.modes = {Advance, Exchange}}},
    });
}

void UxCardMixUI::AddPlaces() {
    constexpr int forFirst = 194, forNext = 193;
    // The lambdas handed to the window outlive this method, so they hold copies of this one and of
    // the card's number.
    const auto laid = [this] { return m_cards.book().InMixer(); };
    const auto add = [&](Point at, int number, std::vector<int> modes) {
        const auto find = [laid](int wanted) {
            const auto cards = laid();
            // An empty place gives null instead of reading past the end of the list.
            return static_cast<std::size_t>(wanted) < cards.size() ? At(cards, wanted) : nullptr;
        };
        const bool isLarge = number == 0 && modes.front() == Enhance;
        Pictures({{CardLook::Sign(isLarge ? forFirst : forNext),
                   at - Point{2, 2},
                   {.modes = modes, .when = [this, laid, number] {
                        // Lights only the next free place: with one card laid, that is number 1.
                        // Nothing is lit once the kind has its full number of cards or the verdict
                        // is Ready.
                        const auto count = laid().size();
                        return count == static_cast<std::size_t>(number) && count < CardsFor(m_mixer.kind) &&
                               m_verdict.state != MixState::Ready;
                    }}}});
        CardSlots({.at = at, .options = {.first = number, .modes = modes}, .large = isLarge}, find,
                  Cards::InMixer);
    };
    for (int number = 0; const Point at : OfThree) add(at, number++, {Enhance});
    for (int number = 0; const Point at : OfFive) {
        // Advance has the first two places and Exchange all five, so places 2 to 4 belong to
        // Exchange alone.
        add(at, number, number < 2 ? std::vector<int>{Advance, Exchange} : std::vector<int>{Exchange});
        ++number;
    }
    Slots(m_game.moves.SlotsOf(
        m_mixer.things(),
        {.at = {31, 327}, .options = {.count = 3, .step = {67, 0}, .modes = {Advance, Exchange}}}));
}

void UxCardMixUI::AddChances() {
    constexpr int bar = 27;
    const auto status = [this] { return Status(); };
    const auto chance = [this] { return m_verdict.chance; };
    const auto bonus = [this] { return m_verdict.bonus; };
    // These wrap the getter and not its value, so that each drawing reads the present verdict. A
    // chance of 45 becomes 45% as text and 0.45 as the filled part of the bar.
    const auto percent = [](auto value) { return [value] { return std::to_string(value()) + "%"; }; };
    const auto part = [](auto value) { return [value] { return static_cast<float>(value()) / 100; }; };
    Pictures({{CardLook::Frame(bar), {89, 367}, {.modes = {Enhance}, .filled = part(chance)}},
              {CardLook::Frame(bar), {89, 394}, {.modes = {Enhance}, .filled = part(bonus)}}});
    // For TooFew the enhance column holds 0, so Status() is empty there and the two lines of
    // CardsMissing take its place.
    Texts({
        {status, {Centre, 55}, Align::Centre, "", {.modes = {Enhance}}},
        {CardsMissing,
         {Centre, 44},
         Align::Centre,
         "",
         {.count = 2,
          .step = {0, 18},
          .modes = {Enhance},
          .when = [this](int) { return m_verdict.state == MixState::TooFew; }}},
        {status, {Centre, 396}, Align::Centre, "", {.modes = {Advance}}},
        {status, {Centre, 395}, Align::Centre, "", {.modes = {Exchange}}},
        {ChanceWord, {61, 371}, Align::Centre, "", {.modes = {Enhance}}},
        {BonusWord, {61, 399}, Align::Centre, "", {.modes = {Enhance}}},
        {percent(chance), {141, 371}, Align::Centre, "", {.modes = {Enhance}}},
        {percent(bonus), {141, 399}, Align::Centre, "", {.modes = {Enhance}}},
    });
}

// A light runs around both cards. After mixing the whole page lights up.
void UxCardMixUI::AddLights() {
    static constexpr Point round[] = {{90, 52},  {135, 85}, {137, 125}, {94, 172},
                                      {50, 175}, {18, 130}, {17, 76},   {51, 55}};
    constexpr int firstOfRing = 16, edge = 28, frames = 16;
    constexpr Milliseconds step = 250;
    for (int number = 0; const Point at : round) {
        Pictures({{PictureId{CardLook::Lights, 1, firstOfRing + number},
                   at,
                   {.modes = {Advance}, .when = [this, number] {
                        // Each light burns for 250 ms and a full round takes 2 seconds. At 1600 ms
                        // the quotient is 6, so light 6 is on.
                        return m_ui.clock.GetElapsedMs() / step % std::size(round) ==
                               static_cast<std::size_t>(number);
                    }}}});
        ++number;
    }
    for (const Point at : {OfFive[0], OfFive[1]})
        Pictures({{CardLook::Frame(edge), at - Point{2, 2}, {.modes = {Advance}}}});
    // The size of the first frame centres the animation on (114, 149): a frame 200 wide would
    // start at x = 14. The later frames use the same corner.
    const Size size = m_ui.Picture({CardLook::Lights, 1, 0}).size;
    // The flag is cleared at the end, so the animation plays once each time it is switched on.
    Pictures({{Animation{.first = {CardLook::Lights, 1, 0},
                         .count = frames,
                         .each = 50,
                         .onEnd = [this] { m_mixer.shines = false; }},
               Point{114, 149} - Point{size.width / 2, size.height / 2},
               {.when = [this] { return m_mixer.shines; }}}});
}

void UxCardMixUI::Draw(const Canvas& screen) {
    // Must come before the base class draws, because the texts and bars read this verdict.
    m_verdict = m_mixer.verdict();
    CardWindow::Draw(screen);
}

void UxCardMixUI::Reset() {
    if (mode() == Choice) return;
    // Asked before Empty(), which changes the answer. The first press takes the cards out, and a
    // press on an empty mixer asks for the window to be opened anew.
    const bool wasEmpty = m_cards.book().InMixer().empty();
    m_mixer.Empty();
    if (wasEmpty) m_cards.Open(Id);
}

std::string UxCardMixUI::Status() const {
    constexpr int withHighLevels = 7;
    if (m_mixer.kind == Mix::None) return {};
    const int line = LineOf(m_verdict.state, m_mixer.kind);
    if (line == 0) return {};
    if (m_verdict.state != MixState::Ready) return Word(line);
    // For Exchange with high levels, text 7 replaces the usual text 5. Enhance puts its cost into
    // text 65.
    if (m_mixer.kind == Mix::Exchange && m_verdict.hasHighLevels) return Word(withHighLevels);
    return m_mixer.kind == Mix::Enhance ? Text(Words, line, Money(static_cast<std::uint64_t>(m_verdict.cost)))
                                        : Word(line);
}

// The server may name a page that doesn't exist.
void UxCardMixUI::OnOpen(int page) {
    constexpr int backgrounds[] = {24, 25, 26, 9};
    if (page > Exchange) return Show(Choice);
    SetBackground(CardLook::Frame(backgrounds[page - Choice]));
    // Cards laid for the former kind go out before the new kind is set. The choice page gives the
    // kind the value 0.
    m_mixer.Empty();
    m_mixer.kind = static_cast<Mix>(page - Choice);
}

void UxCardMixUI::OnClose() {
    m_mixer.Empty();
    m_mixer.kind = Mix::None;
    // Otherwise an animation cut short by closing would still be switched on at the next opening.
    m_mixer.shines = false;
}
