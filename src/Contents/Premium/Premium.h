#pragma once
// The premium membership. An account that pays gets a grade for some hours, with benefits, a choice of
// blessings, and a costume that all players can see. Nothing changes before the server has confirmed it.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Premium/Benefits.h"
#include "Support/At.h"

class Shopping;

class Premium {
public:
    Premium(const GameTools& game, Shopping& shopping);

    const Membership& membership() const { return m_membership; }
    // Also true after the time is up, until the server ends it.
    bool IsMember() const { return m_until.has_value(); }
    std::string TimeLeft() const;
    std::uint32_t points() const { return m_points; }
    bool wearsCostume() const { return m_game.world.hero().animation.avatar != 0; }

    const std::vector<Benefit>& benefits() const { return m_benefits; }
    std::size_t inspected = 0; // index of the benefit whose details are shown

    // The data of the grade from which the member can choose blessings; an upgrade can raise it.
    const GradeData* BlessingData() const;
    bool HasChosen(int blessing) const { return At(m_chosen, blessing); }
    void Toggle(int blessing); // limited to the number that the member can have
    void SendBlessings() const;

    void SendCostume() const; // puts the costume on or takes it off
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
    bool m_told = false; // the server has said whether the player is a member
    std::uint32_t m_points = 0;
    std::array<bool, Blessings> m_chosen{};

    CRecvRegistHandler<Premium> m_packets;
    std::vector<Hook> m_hooks;
};
