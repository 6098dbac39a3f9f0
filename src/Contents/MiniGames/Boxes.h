#pragma once
// Nine open boxes show their contents, close and are shuffled, and the player picks one. The server decides
// what is in it.

#include "MiniGames/MiniGames.h"

class Boxes final : public MiniGame {
public:
    static constexpr int Count = 9, InRow = 3;
    // In the order in which they follow. A phase with a duration ends by itself.
    enum class Phase {
        Idle,
        Lid, // the lid of a chest with all boxes
        Open,
        Closed,
        Gathering,
        Together,
        Shaking,
        Parting,
        Picking,
        Opening, // the box that the player has picked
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
    const std::vector<Thing>& things() const { return m_things; } // possible contents, by number
    std::optional<int> picked() const { return m_picked; }
    const Thing* found() const; // content of the picked box; null: it was empty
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

    MiniGames& m_hall;
    Phase m_phase{};
    Milliseconds m_began = 0; // when the phase began
    bool m_fromChest = false;
    std::int32_t m_price = 0;
    std::vector<Thing> m_things;
    std::optional<int> m_picked;
    std::uint32_t m_found = 0;
    bool m_answered = false; // the server has sent the content

    CRecvRegistHandler<Boxes> m_packets;
};
