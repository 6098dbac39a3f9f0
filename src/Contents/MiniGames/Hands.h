#pragma once
// Rock, paper, scissors against seven opponents in a row. The server decides who wins, and the hands are
// chosen to match. After a win the player either pays to go on, or takes the prize of the current stage.

#include "MiniGames/MiniGames.h"
#include "Support/At.h"
#include "Support/Beat.h"

class Hands final : public MiniGame {
public:
    static constexpr int Opponents = 7, Shapes = 3;
    enum class Phase {
        Ready,
        Rolling,
        Result,
        NextRound,
        Shown,
        SevenWins,
        Still
    }; // developers use these values
    enum class Outcome { Lost, Won, Drawn };

    struct Prize {
        std::uint32_t item = 0; // 0: none
        std::string name = {};
    };
    struct Opponent {
        int place = -1; // index in the table of opponents; -1: none
        std::string name = {};
        int portrait = 0;
        int talk = 0, shape = 0, shapeTalk = 0;
        std::array<int, 3> drawn = {}; // random numbers of the last three hands
    };

    explicit Hands(MiniGames& hall);

    Phase phase() const { return m_phase; }
    Outcome outcome() const { return m_outcome; }
    int wins() const { return m_wins; }
    int seat() const { return m_seat; } // position of the current opponent
    const Opponent& opponent(int seat) const { return At(m_opponents, seat); }
    const Prize& prize(int stage) const { return At(m_prizes, stage); }
    int shape() const { return m_shape % Shapes; } // the player's hand
    std::int32_t price() const { return m_price; }
    int countdown() const { return m_countdown; }
    Milliseconds SinceTick() const { return m_second.Since(m_hall.now()); }
    Milliseconds SincePhase() const { return m_hall.now() - m_phaseBegan; }
    bool MayGoOn() const { return m_phase == Phase::Result && m_outcome == Outcome::Won; }
    bool MayGiveUp() const;

    void Stop(); // fixes the player's hand before the time is up
    void GoOn();
    void GiveUp();

    bool showsPrizes = false; // the prizes of all stages cover the board

    // For developers.
    void SetPhase(Phase phase);
    void SetPrizes(std::array<Prize, Opponents> prizes) { m_prizes = std::move(prizes); }
    void SetRollDelay(Milliseconds delay) { m_roll.SetInterval(delay); }
    bool showsNumbers = false;

private:
    void Enter() override;
    bool CloseOwn() override { return std::exchange(showsPrizes, false); }
    void Start() override;
    void Update() override;
    void OnStart() override { SetPhase(Phase::Rolling); }
    void OnControl(PacketReader in) override;
    void OnReward(PacketReader in) override;
    void OnPrize(PacketReader in) override;
    void OnFailure(const Failure& failure) override;
    void RecvGoStop(PacketReader in);

    void LoadOpponents();
    void ShuffleOpponents();
    void Think(Opponent& opponent);
    int TalkOf(int group, int& drawn);
    void AskForPrizes();
    void Reveal();
    void NextRound();
    bool AskGoOrStop(bool stops);
    void EndRun();
    void OfferCoins();

    struct Known { // an entry in the table of opponents
        std::int32_t npc = 0, portrait = 0;
    };

    MiniGames& m_hall;
    std::map<int, Known> m_known;
    std::array<Opponent, Opponents> m_opponents;
    std::array<Prize, Opponents> m_prizes;
    std::size_t m_prizeCount = 0; // how many prizes have arrived since the request
    Phase m_phase{};
    Milliseconds m_phaseBegan = 0;
    Outcome m_outcome{};
    int m_wins = 0, m_seat = 0, m_shape = 0, m_countdown = 0;
    std::int32_t m_price = 0;
    bool m_stops = false; // the player has asked for the prize, not for the next opponent
    Beat m_second{1000}, m_roll{80};

    CRecvRegistHandler<Hands> m_packets;
};
