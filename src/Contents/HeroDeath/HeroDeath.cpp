/*
 * Turns a death into a single question or request: Fall() arms a flag, and the step for a dying
 * hero spends it once the lying time is over.
 */
#include "HeroDeath/HeroDeath.h"

#include "Play/ExitMenu.h"
#include "Play/PlayController.h"

HeroDeath::HeroDeath(const GameTools& game) : m_game{game} {
    m_hooks = {
        game.world.OnDeath.Add([this] { Fall(); }),
        game.controller.steps.Add(HeroStep::Death, [this](HeroFrame& frame) { play_check_death(frame); })};
}

void HeroDeath::Fall() {
    m_unanswered = true;
    if (m_game.state.exitMenu != ExitMenu::Closed) ShowMenu(ExitMenu::Closed);
}

void HeroDeath::play_check_death(HeroFrame& frame) {
    constexpr int fading = 10;
    auto& hero = frame.hero;
    if (hero.animation.action != Action::Dying) {
        // Another player has revived the hero.
        if (m_game.state.exitMenu == ExitMenu::Resurrection && hero.animation.phase != Phase::Dead)
            ShowMenu(ExitMenu::Closed);
        return;
    }
    const int lies = m_game.world.animator.find_ani_index_X8(hero);
    // With a lying time of 100 ticks the fade can start at tick 90, and the answer is due from
    // tick 101.
    if (hero.animation.frame_tick + fading >= lies && hero.fade.counter == 0) hero.fade.Out();
    // The tick is tested first, so the flag is not spent too early.
    if (hero.animation.frame_tick <= lies || !std::exchange(m_unanswered, false)) return;
    if (m_game.world.own.dead_popup != 0)
        ShowMenu(ExitMenu::Resurrection);
    else
        SendCharResurrection(m_game.ui, m_game.net, true);
}
