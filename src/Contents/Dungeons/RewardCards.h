#pragma once
// The reward cards after a dungeon: three are dealt, turned and shuffled, the player draws one or two, and a
// fourth may turn by itself. Update moves the cards, and the window only draws them.
//
//     cards.Deal(rewards, withBonus, draws, width);
//     cards.Update();                        // once a frame
//     cards.Pick(2);                         // asks the server
//     cards.Answer(1, {40012, "Heart"});     // the server's answer is shown on that card
//
// If the server doesn't answer, the game goes on after a short time.

#include "Support/Awaited.h"
#include "Support/Clock.h"

#include <array>
#include <functional>
#include <optional>
#include <string>

struct Reward {
    std::uint32_t item = 0;
    std::string name = {};
};

class RewardCards {
public:
    static constexpr std::size_t Count = 4, Bonus = 3; // index of the last card
    // Final positions of the cards, from the window's left edge.
    static constexpr std::array<int, Count> Places{16, 139, 262, 399};

    struct Card {
        Reward reward = {};
        bool faceUp = false;
        int x = 0;
    };
    enum class Step { Over, Dealing, Gathering, Shuffling, Picking, Ending };

    // Orders to the server: 1 and 2 for the player's cards, 0 for the last card.
    using Ask = std::function<void(int order)>;
    RewardCards(const FrameClock& clock, Random& random, Ask ask)
        : m_clock{clock}, m_random{random}, m_ask{std::move(ask)} {}

    void Deal(const std::array<Reward, Bonus>& rewards, bool bonus, int draws, int width);
    void Update();
    void Pick(std::size_t card);
    void TurnBonus();
    void Answer(int order, Reward reward);
    void Stop() { m_step = Step::Over; }

    Step step() const { return m_step; }
    const std::array<Card, Count>& cards() const { return m_cards; }
    std::size_t lowest() const { return m_lowest; } // while the cards are shuffled: the one to draw first
    bool dealt() const { return m_dealt; }
    int secondsLeft() const { return m_seconds; }
    bool drawsAgain() const { return m_draws == 2 && m_answers > 0; }
    bool mayClose() const { return m_answers > 0 && !m_bonusLeft; }

private:
    void DealOn(bool second);
    void Gather();
    void Shuffle();
    void End();
    void Send(int order);
    bool MoveTo(std::size_t card, int x, int step); // false when the card is already there

    const FrameClock& m_clock;
    Random& m_random;
    Ask m_ask;

    Step m_step = Step::Over;
    std::array<Card, Count> m_cards;
    std::size_t m_lowest = 0;
    int m_width = 0; // width of a card
    bool m_dealt = false;
    int m_looks = 0; // seconds for which the cards are shown
    int m_swings = 0;
    bool m_apart = false;
    Milliseconds m_second = 0; // when the current second began

    int m_draws = 1, m_answers = 0;
    int m_seconds = 0;
    std::array<std::optional<std::size_t>, 2> m_picks;
    bool m_hasBonus = false, m_bonusLeft = false;
    Awaited<int> m_asked{10'000}; // the orders that the server still has to answer
};
