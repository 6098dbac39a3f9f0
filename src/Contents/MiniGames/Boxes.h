#pragma once
// Nine boxes stand open and show what is in them; then they close and are shuffled, and the player picks one. The
// server says what he finds.

#include "MiniGames/MiniGames.h"

class Boxes final : public MiniGame {
public:
    static constexpr int Count = 9, InRow = 3;
    // In the order in which they follow each other. Those with a time of their own end by themselves.
    enum class Phase {
        Idle,
        Lid, // of a chest that holds them all
        Open,
        Closed,
        Gathering,
        Together,
        Shaking,
        Parting,
        Picking,
        Opening, // the one that he has picked
        Revealing,
        Over
    };

    explicit Boxes(MiniGames& hall);

    struct Thing {
        std::uint32_t item;
        std::string name;
    };
    Phase phase() const { return m_phase; }
    float progress() const; // of the phase, 0 to 1
    Milliseconds age() const { return m_hall.now() - m_began; }
    bool fromChest() const { return m_fromChest; }
    std::int32_t price() const { return m_price; }
    const std::vector<Thing>& things() const { return m_things; } // that can be in them, by their numbers
    std::optional<int> picked() const { return m_picked; }
    const Thing* found() const; // in the picked one; null when it was empty
    bool IsOpen(int box) const;

    void Pick(int box);

private:
    void Enter() override;
    void Start() override;
    void Update() override;
    void OnStart() override { Begin(m_fromChest ? Phase::Lid : Phase::Open); }
    void OnControl(PacketReader in) override;
    void OnReward(PacketReader in) override;
    void OnFailure(const Failure& failure) override;
    void RecvThing(PacketReader in);

    void Begin(Phase phase);
    void End();
    void OfferCoins();

    MiniGames& m_hall;
    Phase m_phase{};
    Milliseconds m_began = 0; // the phase
    bool m_fromChest = false;
    std::int32_t m_price = 0;
    std::vector<Thing> m_things;
    std::optional<int> m_picked;
    std::uint32_t m_found = 0;
    bool m_answered = false; // what is in it

    CRecvRegistHandler<Boxes> m_packets;
};
