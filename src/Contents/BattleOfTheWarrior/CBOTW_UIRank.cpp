/*
 * Builds the board of the arena from two pages, an introduction with the player's score and a
 * ranking. The pages are made by factories and read the score and headlines through lambdas, so
 * they show what the battle holds at that time. The battle must outlive the window, as these
 * lambdas keep a reference to it.
 */
#include "BattleOfTheWarrior/CBOTW_UIRank.h"

namespace {

constexpr int Words = 453, GymWords = 451;

} // namespace

CBOTW_UIRank::CBOTW_UIRank(Ui& ui, BattleOfTheWarrior& battle)
    : ArenaBoard{ui, Id, {{Words, 14}, {GymWords, 3}}} {
    Buttons({{"Quit", {165, 423}, ArenaLook::Close, [this] { Hide(); }},
             {"Quit2", TopRight(0, 0), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Reflesh", {55, 423}, ArenaLook::Refresh, [this, &battle] {
                  // Refreshes just what the open page shows: the first page has the score, the
                  // other one the ranking.
                  page() == 0 ? battle.AskForScore() : battle.AskForRanking();
              }}});
    AddPages(
        {[this, &battle] {
             return std::make_unique<IntroPage>(*this, TextId{Words, 14}, 55,
                                                [this, &battle] { return Text(Words, 15, battle.score()); });
         },
         [this, &battle] {
             return std::make_unique<RankingPage>(
                 *this, RankingPage::Data{.ranking = battle.ranking(),
                                          .title = 50,
                                          .withCallings = true,
                                          .headlines = [&battle](int line) { return battle.headline(line); },
                                          .ask = [&battle] { battle.AskForRanking(); }});
         }});
}
