#pragma once
// The membership: an account that pays has a grade for some hours. It brings benefits, blessings of which the member
// chooses some, and a costume that everybody sees. The server knows all of it; nothing changes before it says so.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Premium/Benefits.h"

class Premium {
public:
    explicit Premium(const GameTools& game);

    const Membership& membership() const { return m_membership; }
    bool IsMember() const {
        return m_until.has_value();
    } // also when his time is over, until the server says so
    std::string TimeLeft() const;
    std::uint32_t points() const { return m_points; }
    bool wearsCostume() const { return m_game.world.hero().animation.avatar != 0; }

    const std::vector<Benefit>& benefits() const { return m_benefits; }
    std::size_t inspected = 0; // of them

    // Those of the grade to which his choice of blessings was raised.
    const GradeData* BlessingData() const;
    bool HasChosen(int blessing) const { return m_chosen[static_cast<std::size_t>(blessing)]; }
    void Toggle(int blessing); // as many as he may have
    void SendBlessings() const;

    void SendCostume() const; // puts it on or takes it off
    void ShowPage(int number);

private:
    void AddToMainBar(Controls& bar);
    std::uint32_t MostBlessings() const { return m_benefits.empty() ? 0 : m_benefits.front().value; }
    bool CheckGrade(int grade) const;
    void Update() { m_benefits = m_membership.Benefits(); }
    void End();

    void RecvStaticData(PacketReader in);
    void RecvLicence(PacketReader in);
    void RecvPoint(PacketReader in) { m_points = in.u32(); }
    void RecvEffects(PacketReader in);

    const GameTools& m_game;
    Membership m_membership;
    std::vector<Benefit> m_benefits;
    std::optional<Milliseconds> m_until;
    bool m_told = false; // whether he is a member
    std::uint32_t m_points = 0;
    std::array<bool, Blessings> m_chosen{};

    CRecvRegistHandler<Premium> m_packets;
    std::vector<Hook> m_hooks;
};
