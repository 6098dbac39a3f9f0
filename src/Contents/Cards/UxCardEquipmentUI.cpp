#include "Cards/UxCardEquipmentUI.h"

namespace {

constexpr TextId SetTitle{CardLook::Words, 20};
constexpr int CardWord = 18;

} // namespace

UxCardEquipmentUI::UxCardEquipmentUI(Ui& ui, const GameTools& game, Cards& cards)
    : CardWindow{ui, game, cards, Id, 10, {0, 0}} {
    constexpr int effect = UxCardSetEffectUI::Id;
    TakeCards(Cards::InSet);
    AddPlaces();
    const auto isActive = [this](int set) { return m_cards.activeSet() == set; };
    Buttons({
        {867, {208, 0}, CloseButton, Heard(CardSound::Closed, [this] { Hide(); }), {.key = Key::Escape}},
        {868,
         {20, 35},
         CardLook::Button(7, 7, 8),
         [this](int set) { m_cards.SwitchSet(set); },
         {.count = 2, .step = {126, 0}, .first = 1, .checked = isActive}},
        {870,
         {75, 137},
         CardLook::Button(5, 5, 6),
         Heard(CardSound::Chosen, [this] { m_ui.windows.Toggle(effect); }),
         {.enabled = [this] { return m_cards.effect().has_value(); },
          .checked = [this] { return m_ui.windows.IsShown(effect); }}},
    });
    Texts({
        {SetTitle, {CardLook::Centre, 11}, Align::Centre, "$P$9"},
        {[this](int set) { return Word(CardWord) + "(" + Word(set) + ")"; },
         {55, 44},
         Align::Centre,
         "",
         {.count = 2, .step = {125, 0}, .first = 1}},
    });
    // The bonuses, in two columns when there are many.
    constexpr int lines = 8;
    for (int column = 0; column < 2; ++column)
        Texts({{[this](int line) {
                    const auto totals = m_cards.book().Totals(m_cards.activeSet());
                    const auto number = static_cast<std::size_t>(line);
                    return number < totals.size() ? CardLook::ToText(m_ui.texts, totals[number])
                                                  : std::string{};
                },
                {9 + 110 * column, 306},
                Align::Left,
                "",
                {.count = lines, .step = {0, 18}, .first = column * lines}}});
}

void UxCardEquipmentUI::AddPlaces() {
    constexpr Point places[] = {{75, 75},   {119, 75}, {163, 116}, {163, 180},
                                {119, 222}, {75, 222}, {31, 180},  {31, 116}};
    constexpr int signs[] = {9, 9, 10, 11, 12, 13, 14, 15};
    for (int number = 0; number < CardBook::SetSize; ++number) {
        const auto isOpen = [this, number] { return number < m_cards.book().openPlaces; };
        Pictures({{CardLook::Sign(signs[number]), places[number], {.alpha = [isOpen] {
                       return isOpen() ? 255 : 80;
                   }}}});
        CardSlots(
            {.at = places[number], .options = {.first = number}},
            [this](int place) { return m_cards.book().At(CardPlace::FirstOf(m_cards.activeSet()) + place); },
            Cards::InSet);
    }
}

UxCardSetEffectUI::UxCardSetEffectUI(Ui& ui, const GameTools& game, Cards& cards)
    : CardWindow{ui, game, cards, Id, 11, {230, 0}} {
    Buttons({{879, {208, 0}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts({{[this](int line) {
                const auto& effects = m_cards.effect();
                const auto number = static_cast<std::size_t>(line);
                return effects && number < effects->size() ? CardLook::ToText(m_ui.texts, (*effects)[number])
                                                           : std::string{};
            },
            {9, 77},
            Align::Left,
            "",
            {.count = 6, .step = {0, 18}}}});
}
