#pragma once
// Archery: the player chooses a bow, holds it against the wind and his own trembling hand, and lets go over a target
// that swings. The client tells how good the hit is, the server how many points that makes and what he wins. Places
// count from the window's corner.

#include "MiniGames/MiniGames.h"

class Archery final : public MiniGame {
public:
    static constexpr int Bows = 3, Winds = 8, Prizes = 10, HistoryLines = 6;
    enum class Phase { Choosing, Drawing, Aiming, Flying, Result, Prize };

    explicit Archery(MiniGames& hall);

    struct Bow {
        std::int64_t price;
        int shown, difficulty; // per cent
    };
    struct Hit {
        int inner, outer; // points
        friend bool operator==(Hit, Hit) = default;
    };
    static Hit HitOf(int bow, Point fromMiddle);
    // On the large target of the result: as far out as the score says, in the hit's direction.
    static Point MarkOf(Point fromMiddle, int score);

    Phase phase() const { return m_phase; }
    Milliseconds age() const { return m_hall.now() - m_began; } // of the phase
    int bow() const { return m_bow; }
    const Bow& bow(int number) const { return m_bows.at(static_cast<std::size_t>(number)); }
    int wind() const { return m_wind; }
    Point target() const;
    Point crosshair() const;
    bool IsAimed() const;                     // the crosshair is near the target
    Point aim() const { return m_aim; }       // where the arrow flies
    float flight() const { return m_flight; } // 0 to 1
    std::optional<Milliseconds> SinceCritical() const;
    int score() const { return m_score; }
    Point mark() const { return MarkOf(m_hit, m_score); }
    const std::vector<std::string>& history() const { return m_history; }
    const std::vector<std::string>& prizes() const { return m_prizes; }

    struct Question {
        bool needsCoins = false; // else he has won a prize, and may play again
        std::string prize = {};
    };
    const std::optional<Question>& question() const { return m_question; }
    void Answer(bool yes);

    void ChooseBow(int step);
    void PointAt(Point at); // the pointer
    bool Press();           // the mouse button comes down, or is let go; false when it is nothing to him
    bool Release(Point at);

private:
    void Enter() override;
    void Leave() override;
    bool CloseOwn() override { return std::exchange(m_question, {}).has_value(); }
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
    float Chance(float most); // from -most to most
    Point Sway() const;       // of the crosshair, from the pointer

    MiniGames& m_hall;
    bool m_asked = false; // for prices and prizes, since he has entered the world
    std::array<Bow, Bows> m_bows;
    std::vector<std::string> m_prizes;
    std::vector<std::string> m_history;

    Phase m_phase{};
    Milliseconds m_began = 0;
    int m_bow = 0, m_wind = 0;
    float m_difficulty = 0; // 0 to 1
    float m_swing = 0.5f;   // of the target
    bool m_swingsBack = false;
    Point m_push; // of the wind
    PointF m_shake, m_smoothShake;
    float m_strain = 0; // 0 to 1: how much both can do
    Point m_pointer, m_aim, m_hit;
    float m_flight = 0;
    bool m_arrived = false, m_told = false; // the arrow; and the server, how good it is
    std::optional<Milliseconds> m_critical;
    int m_score = 0;
    std::optional<Question> m_question;

    CRecvRegistHandler<Archery> m_packets;
    Hook m_reset;
};
