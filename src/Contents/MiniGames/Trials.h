#pragma once
// Chat commands with which developers try the games. Rock, paper, scissors even works without a server.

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
        const bool* needs = nullptr; // the command only works while this is true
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
