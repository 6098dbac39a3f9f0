#pragma once
// The members of a hunter club, or the players in the waiting room of a dungeon. The server numbers their
// places, and the leader is the first.

#include "Network/PacketReader.h"

#include <string>
#include <vector>

struct ClubMember {
    int slot = 0;
    std::string name = {};
    bool leads = false;
    int zone = 0; // where the member is
    bool online = true;
    int sex = 0, cls = 0;
    int fame = -1; // rank of the fame; below 0: unknown
};

// Sub commands of the packets about members.
namespace ClubNews {
enum { NewLeader = 41, Came = 100, Went, Changed };
}

class ClubMembers {
public:
    bool Hear(PacketReader in); // false when nobody has that place

    const std::vector<ClubMember>& all() const { return m_all; }
    int count() const { return static_cast<int>(m_all.size()); }
    bool IsLedBy(const std::string& name) const;

    void Insert(ClubMember member); // replaces the member in the same place
    void Clear() { m_all.clear(); }

private:
    ClubMember* Find(int slot);
    void Promote(int slot);

    std::vector<ClubMember> m_all;
};
