/*
 * Shows a gym match in two windows, one during the match and one with its result. Both keep a
 * reference to the gym's match and read it through functions, so the gym must outlive them and
 * changes need no call to these windows. The first also holds some of the bar's buttons while it
 * is open.
 */
#include "InfinityGym/GymMatchWindows.h"

#include "Interface/Dialogs/CTimerBox.h"

namespace {

constexpr int Words = 451;
constexpr TextId GiveUpWord{Words, 74}, ResultTitle{Words, 67}, ScoreHeading{Words, 68},
    RewardHeading{Words, 70};

} // namespace

CInfinityGymUIPlay::CInfinityGymUIPlay(Ui& ui, InfinityGym& gym)
    : window{ui, {.id = Id, .images = {{"IGPlay", "data\\inter\\InfinityGymPlay.dat"}}}} {
    const auto& match = gym.match();
    Pictures({{{"IGPlay", 0, 4}, {350, 10}},
              {{"IGPlay", 0, 4}, {10, 430}},
              {{"IGPlay", 0, 6}, {495, 10}, {.when = [&match] { return match.aroused; }}}});
    Buttons({{"GiveUp", {10, 400}, {"IGPlay", 0, {3, 2, 0, 1}}, [&gym] { gym.AskGiveUp(); }}});
    Texts({{[this, &match] { return Text(Words, 75, match.point, 0); }, {400, 15}, Align::Centre},
           {[this, &match] { return Text(Words, 15, match.room); }, {60, 435}, Align::Centre},
           {GiveUpWord, {60, 405}, Align::Centre, "$9$P"}});
}

void CInfinityGymUIPlay::OnOpen(int) {
    // The hold lasts until OnClose() resets it, so the five buttons are inert only during the
    // match window.
    m_held = m_ui.held.Buttons({BarButtonId::HitSlider, BarButtonId::ManaSlider, "WellPaper::MainF2",
                                "WellPaper::MainF3", "WellPaper::MainF4"},
                               ButtonLock::Inert);
}

void CInfinityGymUIPlay::OnClose() {
    m_held.reset();
    // The countdown is a box of its own and would otherwise stay on the screen after this window.
    CTimerBox::CloseCountdown(m_ui);
}

CInfinityGymUIEnd::CInfinityGymUIEnd(Ui& ui, const InfinityGym& gym)
    : window{ui,
             {.id = Id,
              .images = ArenaLook::Images,
              .background = {"IG", 0, 1},
              .at = {{0, -60}, 1, 1},
              .titleBar = {.height = 20, .eased = true, .slideFrom = 20}}} {
    constexpr Milliseconds life = 10'000;
    constexpr int x = 79, passed = 1, failed = 2;
    constexpr auto style = "$9$P";
    const auto& match = gym.match();
    // The picture is chosen by a function, because the result is not yet settled when the window
    // is built.
    Pictures({{[&match] { return PictureId{"IGA", 0, match.passed() ? passed : failed}; }, {84, 34}}});
    Buttons({{"OK", {31, 163}, ArenaLook::Ok, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts({{ResultTitle, {x, 28}, Align::Centre, style},
           {ScoreHeading, {x, 55}, Align::Centre, style},
           {[this, &match] { return Text(Words, 69, match.point); }, {x, 77}, Align::Centre, style},
           {RewardHeading, {x, 106}, Align::Centre, style},
           {[this, &match] { return Text(Words, 69, match.second); }, {x, 126}, Align::Centre, style}});
    // The result goes away after 10 seconds even if the player does not press the button.
    Every(life, [this] { Hide(); });
}
