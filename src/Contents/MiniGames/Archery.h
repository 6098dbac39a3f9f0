#pragma once
// Archery: the player chooses a bow, aims at a swinging target in spite of wind and a trembling hand, and
// shoots. The client computes how good the hit is; the server answers with the points and the prize.
// Positions are relative to the window.

#include "MiniGames/MiniGames.h"

#include "Support/At.h"

class Archery final : public MiniGame {
public:
    static constexpr int Bows = 3, Winds = 8, Prizes = 10, HistoryLines = 6;
    enum class Phase { Choosing, Drawing, Aiming, Flying, Result, Prize };

    explicit Archery(MiniGames& hall);

    struct Bow {
        std::int64_t price;
        int shown, difficulty; // in per cent
    };
    struct Hit {
        int inner, outer; // points
        friend bool operator==(Hit, Hit) = default;
    };
    static Hit HitOf(int bow, Point fromMiddle);
    // The hit on the large target of the result: its distance from the centre follows from the score.
    static Point MarkOf(Point fromMiddle, int score);

    Phase phase() const { return m_phase; }
    Milliseconds age() const { return m_hall.now() - m_began; } // time since the current phase began
    int bow() const { return m_bow; }
    bool MayChoose() const; // another bow
    const Bow& bow(int number) const { return At(m_bows, number); }
    int wind() const { return m_wind; }
    Point target() const;
    Point crosshair() const;
    bool IsAimed() const;                              // the crosshair is near the target
    Point aim() const { return m_aim; }                // where the arrow flies
    float flight() const { return m_flight; }          // 0 to 1
    std::optional<Milliseconds> SinceCritical() const; // while a critical arrow flies
    int score() const { return m_score; }
    Point mark() const { return MarkOf(m_hit, m_score); }
    const std::vector<std::string>& history() const { return m_history; }
    const std::vector<std::string>& prizes() const { return m_prizes; }

    struct Question {
        // True: there are too few coins; false: a prize was won, and the player can play again.
        bool needsCoins = false;
        std::string prize = {};
    };
    const std::optional<Question>& question() const { return m_question; }
    void Answer(bool yes);

    void ChooseBow(int step);
    void PointAt(Point at); // the mouse has moved
    bool Press();           // the mouse button is pressed; false when the game ignores it
    bool Release(Point at);

private:
    void Enter() override;
    void Leave() override;
    bool CloseOwn() override;
    void Start() override;
    void Update() override;
    void OnStart() override;
    void OnReward(PacketReader in) override;
    void OnPrize(PacketReader in) override;
    void OnFailure(const Failure&) override { Begin(Phase::Choosing); }
    void RecvBows(PacketReader in);
    void RecvCritical(PacketReader in);
    void RecvScore(PacketReader in);

    void Begin(Phase phase);
    void Swing(float seconds);
    void Tremble(float seconds);
    void Fly(float seconds);
    float Chance(float most); // a random number from -most to most
    Point Sway() const;       // the distance of the crosshair from the pointer

    MiniGames& m_hall;
    bool m_asked = false; // prices and prizes were requested since the hero entered the world
    std::array<Bow, Bows> m_bows{};
    std::vector<std::string> m_prizes;
    std::vector<std::string> m_history;

    Phase m_phase{};
    Milliseconds m_began = 0;
    int m_bow = 0, m_wind = 0;
    std::optional<int> m_paid; // the bow for the next game, however late the server begins it
    float m_difficulty = 0;    // 0 to 1
    float m_swing = 0.5f;      // position of the target
    bool m_swingsBack = false;
    Point m_push; // by the wind
    PointF m_shake, m_smoothShake;
    float m_strain = 0; // 0 to 1: how strong wind and trembling are
    Point m_pointer, m_aim, m_hit;
    float m_flight = 0;
    bool m_arrived = false, m_told = false; // the arrow has arrived; the server was told how good the hit is
    std::optional<Milliseconds> m_critical; // when the server has said that the next hit is critical
    int m_score = 0;
    std::optional<Question> m_question;

    CRecvRegistHandler<Archery> m_packets;
    Hook m_reset;
};
