#pragma once
// What developers can type to try the games. Hands can be played without a server: this answers in its place.

#include "MiniGames/Hands.h"
#include "MiniGames/PrizeBoard.h"

class Trials {
public:
    Trials(MiniGames& hall, Hands& hands, PrizeBoard& board);

private:
    struct Word {
        const char* word;
        const char* usage;
        std::function<void(int first, int second)> does;
        std::size_t numbers = 1;
        const bool* needs = nullptr; // this to be on
    };
    void Add(std::initializer_list<Word> words);
    void Tell(std::string_view utf8) const;
    void AddHands();
    void AddBoard();
    bool AnswerHands(const PacketWriter& request);

    MiniGames& m_hall;
    Hands& m_hands;
    PrizeBoard& m_board;
    bool m_handsOn = false, m_boardOn = false;
    int m_outcome = static_cast<int>(Hands::Outcome::Drawn);

    std::vector<Hook> m_hooks;
};
