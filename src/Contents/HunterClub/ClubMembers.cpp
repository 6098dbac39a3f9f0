/*
 * Keeps the member list in step with the server's packets, which name each member by slot. Hear()
 * finds the slot and then removes, updates or promotes its member, while a newcomer goes through
 * Insert(). The leader's flag is set only in Promote(), which also moves the leader to the front.
 */
#include "HunterClub/ClubMembers.h"

#include <algorithm>

namespace {

constexpr int LoggedOut = 2;

ClubMember ReadCame(PacketReader& in) {
    ClubMember member{.slot = in.u8()};
    member.leads = in.skip(1).u8() == 0;
    member.name = in.name();
    member.zone = in.u16();
    member.online = in.u8() != LoggedOut;
    member.sex = in.skip(1).u8();
    member.cls = in.u8();
    member.fame = in.i8();
    return member;
}

} // namespace

bool ClubMembers::Hear(PacketReader in) {
    if (in.sub() == ClubNews::Came) return Insert(ReadCame(in)), true;
    const int slot = in.u8();
    ClubMember* member = Find(slot);
    if (!member) return false;
    if (in.sub() == ClubNews::NewLeader) {
        Promote(slot);
    } else if (in.sub() == ClubNews::Went) {
        m_all.erase(m_all.begin() + (member - m_all.data()));
    } else if (in.sub() == ClubNews::Changed) {
        const bool leads = in.u8() == 0;
        member->zone = in.u16();
        member->online = in.u8() != LoggedOut;
        // This comes last, because Promote() reorders the vector and the pointer may then show
        // somebody else. A false flag demotes nobody.
        if (leads) Promote(slot);
    }
    return true;
}

bool ClubMembers::IsLedBy(const std::string& name) const {
    return std::ranges::any_of(m_all,
                               [&](const ClubMember& member) { return member.leads && member.name == name; });
}

void ClubMembers::Insert(ClubMember member) {
    const int slot = member.slot;
    // The flag is taken out of the record, so that a new leader also replaces the old one through
    // Promote() and there are never two.
    const bool leads = std::exchange(member.leads, false);
    if (ClubMember* old = Find(slot))
        *old = std::move(member);
    else
        m_all.push_back(std::move(member));
    if (leads) Promote(slot);
}

ClubMember* ClubMembers::Find(int slot) {
    const auto found = std::ranges::find(m_all, slot, &ClubMember::slot);
    return found == m_all.end() ? nullptr : &*found;
}

void ClubMembers::Promote(int slot) {
    for (auto& member : m_all) member.leads = member.slot == slot;
    std::ranges::stable_partition(m_all, &ClubMember::leads);
}
