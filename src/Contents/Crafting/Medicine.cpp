/*
 * Lets the player choose between a treatment with herbs and one with a root, and sends the choice
 * to the server. The mode decides whether the texts are about wounds or breath, and it also
 * changes the number that is sent. No items are taken here; Healer does that when the answer
 * arrives.
 */
#include "Crafting/Medicine.h"

namespace {

constexpr int Offers = 275, Descriptions = 279, Codings = 280; // each description has a code
constexpr TextId HerbForWounds{Offers, 0}, RootForWounds{Offers, 1}, HerbForBreath{Offers, 3},
    RootForBreath{Offers, 4}, HerbAdvice{Descriptions, 11}, WineAdvice{Descriptions, 13},
    RootAdvice{Descriptions, 12};
constexpr TextId NothingChosen{266, 0};
// The codes of the texts on the board.
enum Code { Heading = 27, HerbText, RootText, Footer, WineText = 33 };

} // namespace

Medicine::Medicine(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = {"gamein", 8, 0}, .size = {285, 460}}}, m_game{game} {
    const ImgRecord healer = ui.Picture({"gamein", 9, 6});
    Pictures({{healer, healer.offset}});
    Buttons({
        {330,
         {79, 130},
         {"btn_game", 7, {0, 1, 1, 0}, {118, 28}},
         [this](int choice) { m_choice = choice; },
         {.count = 2,
          .step = {0, 110},
          .first = 1,
          .checked = [this](int choice) { return choice == m_choice; }}},
        {332,
         {170, 406},
         {"btn_game", 5, {3, 3, 4, 3}, {46, 35}},
         [this] { Confirm(); },
         {.key = Key::Enter}},
        {333, {220, 406}, {"btn_game", 5, {6, 6, 7, 6}, {46, 35}}, [this] { Hide(); }},
        {334, {258, 3}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
    });
    AddTexts();
}

void Medicine::AddTexts() {
    const RowOptions usual{.when = [this] { return mode() != Other; }}, other{.modes = {Other}};
    // Gives Texts a function instead of a finished string, so CodeText does the search when the
    // text is asked for.
    const auto coded = [this](int code) { return [this, code] { return CodeText(code); }; };
    Texts({
        {HerbForWounds, {138, 137}, Align::Centre, "", usual},
        {RootForWounds, {138, 247}, Align::Centre, "", usual},
        {coded(HerbText), {30, 160}, Align::Left, "", usual},
        {coded(WineText), {36, 324}, Align::Left, "", usual},
        {coded(RootText), {40, 270}, Align::Left, "", usual},

        {HerbForBreath, {138, 137}, Align::Centre, "", other},
        {RootForBreath, {138, 247}, Align::Centre, "", other},
        {HerbAdvice, {30, 160}, Align::Left, "", other},
        {WineAdvice, {36, 324}, Align::Left, "", other},
        {RootAdvice, {40, 270}, Align::Left, "", other},

        {coded(Heading), {110, 35}},
        {coded(Footer), {70, 350}},
    });
}

// Codings and Descriptions are parallel lists: if entry 4 of Codings reads 28, HerbText gives
// entry 4 of Descriptions. A code that isn't among the twelve entries gives an empty text.
std::string Medicine::CodeText(int code) const {
    constexpr int count = 12;
    for (int i = 0; i < count; ++i)
        if (Text(Codings, i) == std::to_string(code)) return Text(Descriptions, i);
    return {};
}

void Medicine::Confirm() {
    // Without a choice nothing is sent, and the window stays open.
    if (m_choice == 0) return m_game.world.Tell(NothingChosen);
    // Choices 1 and 2 are sent as they are for wounds, and as 3 and 4 in the mode Other.
    m_game.net.game().Send({98, m_choice + (mode() == Other ? 2 : 0)});
    Hide();
}
