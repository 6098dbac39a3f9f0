#include "HunterClub/ClubMembers.h"

#include <algorithm>

namespace {

enum News { LeaderChanged = 41, Came = 100, Went = 101, Changed = 102 };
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

void ClubMembers::Hear(PacketReader in) {
    if (in.sub() == Came) return Insert(ReadCame(in));
    const int slot = in.u8();
    if (in.sub() == LeaderChanged) return Promote(slot);
    if (in.sub() == Went) {
        std::erase_if(m_all, [slot](const ClubMember& member) { return member.slot == slot; });
    } else if (ClubMember* member = Find(slot); member && in.sub() == Changed) {
        const bool leads = in.u8() == 0;
        member->zone = in.u16();
        member->online = in.u8() != LoggedOut;
        if (leads) Promote(slot);
    }
}

bool ClubMembers::IsLedBy(const std::string& name) const {
    return std::ranges::any_of(m_all,
                               [&](const ClubMember& member) { return member.leads && member.name == name; });
}

void ClubMembers::Insert(ClubMember member) {
    const int slot = member.slot;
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
    if (!Find(slot)) return;
    for (auto& member : m_all) member.leads = member.slot == slot;
    std::ranges::stable_partition(m_all, &ClubMember::leads);
}
