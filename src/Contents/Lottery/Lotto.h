#pragma once
// The lottery. A ticket has four different numbers, which the player chooses. The server sells the tickets, draws
// the numbers, and tells who has won.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/At.h"
#include "Support/Listing.h"

class Lotto {
public:
    static constexpr int MostNumbers = 24, OnTicket = 4;

    using Numbers = std::array<std::uint8_t, OnTicket>; // 0: none
    struct Row {                                        // a prize of a draw
        int year = 0, draw = 0, rank = 0;
        std::uint64_t amount = 0;
        Numbers numbers{};
        std::string name = {};
    };
    // What is known about the last draw and the one before it.
    struct Summary {
        std::uint64_t amount = 0, earlierAmount = 0;
        int draw = 0;              // 0: there was none yet
        Numbers first{}, others{}; // the numbers that win the first prize and all others
    };

    explicit Lotto(const GameTools& game);

    bool IsChosen(int number) const { return At(m_chosen, number - 1); }
    void Choose(int number); // or takes the choice back
    bool IsComplete() const;
    std::uint64_t price() const { return m_price; }
    void Buy();
    void Clear() { m_chosen = {}; }

    const std::vector<Row>& winners() const { return m_winners.rows; }
    const std::vector<Row>& draws() const { return m_draws.rows; }
    const Summary& summary() const { return m_summary; }
    void ForgetResults();

private:
    using Results = Listing<Row, 5000>;
    static std::vector<Row>& End(Results& results);
    void Offer(std::uint64_t price);
    void ShowWinners(const Summary& summary);
    void ShowTestResults();

    void RecvWinner(PacketReader in);
    void RecvWinnersEnd(PacketReader in);
    void RecvDraw(PacketReader in);
    void RecvError(PacketReader in);

    const GameTools& m_game;
    std::array<bool, MostNumbers> m_chosen{};
    std::uint64_t m_price = 0;
    Results m_winners, m_draws;
    Summary m_summary;

    CRecvRegistHandler<Lotto> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Lotto> m_places;
};
