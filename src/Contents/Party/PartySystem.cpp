/*
 * Lays out the party window with its abilities, the button for leaving and a scrolling list of
 * members. The callbacks ask Party each time, so the window shows the list as it fills and stores
 * no members itself. Leaving goes through Party, which also closes the window.
 */
#include "Party/PartySystem.h"

#include "Interface/OwnText.h"
#include "Support/At.h"

namespace {

constexpr TextId Title{323, 3}, AbilitiesLabel{306, 0};

} // namespace

PartySystem::PartySystem(Ui& ui, Party& party)
    : window{ui,
             {.id = Id,
              .images = {{"PartySystem", "data\\inter\\PartySystem.dat"}},
              .background = {"PartySystem"}}},
      m_party{party} {
    // Three rows are enough for one ability of the party's own and one from each of the two shared
    // groups.
    constexpr int step = 22, mostAbilities = 3;
    const auto member = [this](int row) -> const Party::Member& { return At(m_party.members(), row); };
    const auto ability = [this](int row) -> std::string {
        const auto all = m_party.abilities();
        // The three rows are fixed, so those without an ability stay blank.
        if (row >= static_cast<int>(all.size())) return {};
        const auto& [name, works] = At(all, row);
        // The prefix sets a working ability apart from a resting one.
        return (works ? "$6" : "$4") + Text(Party::AbilityNames, name);
    };
    Buttons({
        {"Exit", TopRight(-2, 3), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Leave",
         {100, 300},
         {"CommonUIBtn", 10, {0, 1, 2, 3}},
         [this] { m_party.Leave(); },
         {.enabled = [this] { return !m_party.members().empty(); }}},
    });
    Texts({
        {Title, {143, 12}, Align::Centre, "$6"},
        {AbilitiesLabel, {20, 232}},
        {ability, {30, 250}, Align::Left, "", {.count = mostAbilities, .step = {0, 16}}},
        {OwnText("离开"), {143, 306}, Align::Centre},
    });
    Scroll(m_scroll, {{"Up", "Down", "Thumb"}, {258, 42}, {258, 206}});
    List({.scroll = m_scroll,
          .at = {16, 42},
          .step = step,
          .columns = {{[member](int row) { return member(row).name; }, {8, 4}},
                      {[member](int row) { return member(row).state; }, {112, 4}},
                      {[member](int row) { return member(row).rank; }, {176, 4}}},
          .row = {236, step}});
}
