#pragma once
// The club's window: its members with their zones, and boxes for typing names.

#include "HunterClub/HunterClub.h"
#include "Interface/Window.h"

class RaidParty final : public window {
public:
    static constexpr int Id = WindowId::RaidParty;

    RaidParty(Ui& ui, HunterClub& club);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas&) override { m_scroll.SetCount(members() ? members()->count() : 0); }
    const ClubMembers* members() const { return m_club.own() ? &m_club.own()->members : nullptr; }
    std::string PlaceOf(const ClubMember& who) const;
    void Found();
    void Invite();

    HunterClub& m_club;
    ScrollModel m_scroll{.visible = 12};
};
