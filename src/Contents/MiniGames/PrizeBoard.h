#pragma once
// The board of prizes, which opens after enough games. A light runs around it, slows down, and stops where
// the server says. The amount is then revealed digit by digit.

#include "MiniGames/MiniGames.h"
#include "Support/At.h"
#include "Support/Beat.h"

class PrizeBoard final : public MiniGame {
public:
    static constexpr int Cells = 14, Digits = 9;
    enum class State { Waiting, Running, Stopping, Result, Rewarded, Failed }; // developers use these values

    explicit PrizeBoard(MiniGames& hall);

    struct Cell {
        int kind = -1; // -1: empty
        std::string name = {}, chance = {};
    };
    State state() const { return m_state; }
    const std::vector<Cell>& prizes() const { return m_prizes; } // in the server's order
    const Cell& cell(int place) const { return At(m_board, place); }
    int light() const { return m_light; }
    std::optional<int> target() const { return m_target; }
    std::int64_t amount() const { return m_amount; }
    int shownDigits() const { return m_shownDigits; } // from the right
    float shine() const;                              // brightness of the prize, 0 to 1
    Milliseconds SinceResult() const { return m_hall.now() - m_began; }

    void SetState(State state); // also used by developers

    static constexpr Milliseconds OpenTime = 400,
                                  ShineTime = 3000; // in which the prize opens, shines and closes again

private:
    void Enter() override;
    void Start() override;
    void Update() override;
    void OnStart() override;
    void OnReward(PacketReader in) override;
    void OnFailure(const Failure& failure) override;
    void RecvPrizeTable(PacketReader in);
    void RecvResult(PacketReader in);

    void AskForPrizes();
    void Shuffle();
    void RunOn();
    bool MayStop() const;
    int SlowCell();
    void TellDigits();

    MiniGames& m_hall;
    State m_state{};
    Milliseconds m_began = 0; // when the state began
    std::vector<Cell> m_prizes;
    std::array<Cell, Cells> m_board;
    bool m_ready = false; // all prizes are known and on the board
    int m_light = 0;
    std::optional<int> m_target, m_slowCell;
    std::int64_t m_amount = 0;
    int m_shownDigits = 0;
    int m_passes = 0; // how often the light has passed the cell at which it slows down
    Milliseconds m_stepTime = 0, m_lastStep = 0;
    bool m_rewarded = false;
    std::string m_error;
    Beat m_second{1000}, m_asking{3000};

    CRecvRegistHandler<PrizeBoard> m_packets;
};
