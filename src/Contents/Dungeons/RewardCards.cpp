/*
 * A state machine for one round of cards, moved on by Update. Deal resets everything, then the
 * cards gather, swing and return to their places before Pick is accepted. Pick, TurnBonus and the
 * end of the time ask the server through Send, and Answer puts the reward on the card and sets the
 * time left. The shuffle moves positions only: Answer settles which reward a drawn card shows.
 */
#include "Dungeons/RewardCards.h"

#include "Support/At.h"

#include <algorithm>

namespace {

constexpr int PickTime = 10, LookTime = 4; // in seconds
constexpr Milliseconds Second = 1000;

} // namespace

void RewardCards::Deal(const std::array<Reward, Bonus>& rewards, bool bonus, int draws, int width) {
    m_width = width;
    for (std::size_t card = 0; card < Count; ++card)
        m_cards[card] = {
            .reward = card < Bonus ? rewards[card] : Reward{}, .faceUp = card < Bonus, .x = -width};
    m_step = Step::Dealing;
    m_dealt = false;
    m_looks = m_answers = m_seconds = 0;
    m_draws = draws;
    m_picks = {};
    m_hasBonus = m_bonusLeft = bonus;
    m_asked.Forget();
    m_second = m_clock.GetElapsedMs();
}

void RewardCards::Update() {
    // A slow frame counts as one second at most, because the next second starts now and not at
    // m_second + Second: after 2500 ms the countdown drops by 1.
    const bool second = m_clock.GetElapsedMs() >= m_second + Second;
    if (second) m_second = m_clock.GetElapsedMs();
    if (second && m_seconds > 0) --m_seconds;
    switch (m_step) {
    case Step::Over:
        return;
    case Step::Dealing:
        return DealOn(second);
    case Step::Gathering:
        return Gather();
    case Step::Shuffling:
        return Shuffle();
    case Step::Picking:
        if (m_seconds == 0) m_step = Step::Ending;
        return;
    case Step::Ending:
        if (m_seconds == 0) End();
        return;
    }
}

// Never passes x: from 10 to 12 with step 5 the card lands on 12 and the result is true. Only the
// next call returns false, which tells the caller that the card rests.
bool RewardCards::MoveTo(std::size_t card, int x, int step) {
    int& at = m_cards[card].x;
    if (at == x) return false;
    at = at < x ? std::min(at + step, x) : std::max(at - step, x);
    return true;
}

// A card moves faster the further it has to go. Afterwards the player can look at the cards for a while.
void RewardCards::DealOn(bool second) {
    constexpr int lookTime = 5;
    bool moved = false;
    for (std::size_t card = 0; card < Count; ++card)
        moved |= MoveTo(card, Places[card], 2 + 2 * static_cast<int>(card));
    m_dealt = !moved;
    // Seconds count only while all cards rest. The sixth one turns the cards over, so they stay
    // open for a little more than five seconds.
    if (moved || !second || ++m_looks <= lookTime) return;
    for (std::size_t card = 0; card < Bonus; ++card) m_cards[card].faceUp = false;
    m_step = Step::Gathering;
}

void RewardCards::Gather() {
    const int middle = Places[1];
    const bool left = MoveTo(0, middle - m_width - 1, 1), right = MoveTo(2, middle + m_width + 1, 1);
    if (left || right) return;
    m_step = Step::Shuffling;
    m_swings = 0;
    m_apart = false;
    m_lowest = static_cast<std::size_t>(m_random.Below(Bonus));
}

void RewardCards::Shuffle() {
    constexpr int swings = 5, fast = 5;
    const int middle = Places[1];
    const auto move = [this](int first, int third, int step) {
        const bool left = MoveTo(0, first, step), right = MoveTo(2, third, step);
        return left || right;
    };
    if (m_swings == swings) {
        if (move(Places[0], Places[2], 1)) return;
        m_step = Step::Picking;
        m_seconds = PickTime;
    } else if (m_apart) {
        if (move(middle - m_width, middle + m_width, fast)) return;
        ++m_swings;
        m_apart = false;
        m_lowest = static_cast<std::size_t>(m_random.Below(Bonus));
    } else {
        // A swing begins with the outer cards closing in on the middle one; m_apart turns true
        // once both rest there. Moving out again completes the swing.
        m_apart = !move(middle, middle, fast);
    }
}

// A player who hasn't drawn in time gets a random card.
void RewardCards::End() {
    const Milliseconds now = m_clock.GetElapsedMs();
    // An order on its way holds the round here, and a missing one ends it. Otherwise the first
    // draw is made for the player, then a bonus card still left is asked for, and only then the
    // round is over.
    if (m_asked.IsOnItsWay(now)) return;
    if (m_asked.IsMissing(now)) {
        m_step = Step::Over;
    } else if (m_answers == 0) {
        m_picks[0] = static_cast<std::size_t>(m_random.Below(Bonus));
        Send(1);
    } else if (m_bonusLeft) {
        m_bonusLeft = false;
        m_seconds = PickTime;
        Send(0);
    } else {
        m_step = Step::Over;
    }
}

void RewardCards::Send(int order) {
    m_asked.Ask({m_clock.GetElapsedMs()}, order);
    m_ask(order);
}

void RewardCards::Pick(std::size_t card) {
    if (m_step != Step::Picking || m_answers >= m_draws || card >= Bonus || m_cards[card].faceUp) return;
    auto& pick = At(m_picks, m_answers);
    if (pick) return; // the server's answer is on its way
    pick = card;
    Send(m_answers + 1);
}

void RewardCards::TurnBonus() {
    // The exchange clears m_bonusLeft, so the bonus is asked for once. Before the first answer the
    // left test returns early and the bonus is kept.
    if (m_answers == 0 || !std::exchange(m_bonusLeft, false)) return;
    Send(0);
}

void RewardCards::Answer(int order, Reward reward) {
    std::optional<std::size_t> card;
    if (order == 0 && m_hasBonus) card = Bonus;
    if (order == 1 || order == 2) card = At(m_picks, order - 1);
    if (m_step == Step::Over || !card) return;
    m_asked.Take([order](int asked) { return asked == order; });
    m_cards[*card].reward = std::move(reward);
    m_cards[*card].faceUp = true;
    if (order == 0) return;
    m_answers = order;
    // With a draw left, the full time starts again. After the last, a single draw answered with 7
    // seconds left keeps the 7, while a second draw gets 4.
    if (m_answers < m_draws)
        m_seconds = PickTime;
    else
        m_seconds = std::max(order == 1 ? m_seconds : 0, LookTime);
}
