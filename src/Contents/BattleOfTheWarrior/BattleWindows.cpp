/*
 * Two windows of the battle, the list of companions and the result. Both set up their texts once
 * and fetch the changing values through callbacks from BattleOfTheWarrior, so the battle has to
 * outlive them. The first window only shows and hides, while the second also takes the hero out of
 * the battle when it is left.
 */
#include "BattleOfTheWarrior/BattleWindows.h"

namespace {

constexpr int Words = 453;
constexpr TextId CompanionsTitle{Words, 26}, NameHeading{Words, 29}, HealthHeading{Words, 30},
    EndTitle{Words, 20}, DeedsHeading{Words, 21}, RewardHeading{Words, 24};
const std::vector<ImageFileName> Images{{"BOTW_End", "data\\inter\\BOTW_End.dat"},
                                        {"IGB", "data\\inter\\InfinityGymB.dat"}};

} // namespace

CBOTW_UIParty::CBOTW_UIParty(Ui& ui, BattleOfTheWarrior& battle)
    : window{ui,
             {.id = Id,
              .images = Images,
              .background = {"BOTW_End", 0, 1},
              .at = BottomLeft(10, 432 - Screen.height),
              .titleBar = {.height = 10, .eased = true, .slideFrom = 100}}},
      m_battle{battle} {
    constexpr int rows = 16;
    constexpr auto centre = Align::Centre;
    const auto& all = battle.companions();
    // A row counts only while the list reaches that far: with 3 companions, rows 0 to 2 pass and
    // the other 13 are left out. all is a reference, so the rows follow the battle's list as it is
    // cleared and filled.
    const RowOptions each{.count = rows, .step = {0, 21}, .when = [&all](int row) {
                              return static_cast<std::size_t>(row) < all.size();
                          }};
    const auto companion = [&all](int row) -> const auto& { return At(all, row); };
    Buttons({{"Quit", {49, 180}, ArenaLook::Ok, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts(
        {{CompanionsTitle, {39, 38}, centre},
         {[this] { return AbilityText(); }, {129, 24}, centre},
         {[this, &all] { return Text(Words, 28, all.size()); }, {126, 51}, centre},
         {NameHeading, {43, 87}, centre},
         {HealthHeading, {129, 86}, centre},
         {[companion](int row) { return companion(row).name; }, {44, 110}, centre, "", each},
         {[this, companion](int row) { return Text(Words, 34, companion(row).first, companion(row).second); },
          {127, 110},
          centre,
          "",
          each}});
}

// The current abilities of the hero's party.
std::string CBOTW_UIParty::AbilityText() const {
    constexpr int forms = 306, names = 307, nothing = 0, works = 1, rests = 2;
    // Kept in a local because name and isOn refer into it.
    const auto abilities = m_battle.party().abilities();
    if (abilities.empty()) return Text(Words, 27, Text(forms, nothing));
    // Only the first ability is shown. The text is built from the inside out: the ability's name
    // goes into the form for working or resting, and that goes into the line of the window.
    const auto& [name, isOn] = abilities.front();
    return Text(Words, 27, Text(forms, isOn ? works : rests, Text(names, name)));
}

CBOTW_UIEnd::CBOTW_UIEnd(Ui& ui, BattleOfTheWarrior& battle)
    : window{ui,
             {.id = Id,
              .images = Images,
              .background = {"BOTW_End", 0, 0},
              .at = {{0, -60}, 1, 1},
              .titleBar = {.height = 15, .eased = true, .slideFrom = -20}}} {
    constexpr Milliseconds life = 5000;
    constexpr auto centre = Align::Centre;
    // Shared by the button, Escape and the timer of 5000 milliseconds, so the request to go out is
    // sent whether the player quits or just waits.
    const auto leave = [this, &battle] {
        Hide();
        battle.Leave();
    };
    // Refers to the stored result and not to battle.figures(), which End sets back to zero.
    // RecvEnter assigns a new result to the same member, so the reference stays good for later
    // battles.
    const auto& figures = battle.result().figures;
    Buttons({{"Quit", {31, 183}, ArenaLook::Ok, leave, {.key = Key::Escape}}});
    Texts({{EndTitle, {79, 24}, centre},
           {DeedsHeading, {78, 50}, centre},
           {[this, &figures] { return Text(Words, 22, figures[0], figures[1]); }, {80, 71}, centre},
           {[this, &figures] { return Text(Words, 23, figures[2]); }, {80, 96}, centre},
           {RewardHeading, {79, 124}, centre},
           {[this, &battle] { return Text(Words, 25, battle.result().points); }, {76, 149}, centre}});
    Every(life, leave);
}
