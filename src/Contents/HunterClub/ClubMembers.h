#pragma once
// Who belongs to a hunter club, or waits in the room of a dungeon. The server numbers their places; whoever
// leads them is the first.

#include "Network/PacketReader.h"

#include <string>
#include <vector>

struct ClubMember {
    int slot = 0;
    std::string name = {};
    bool leads = false;
    int zone = 0; // where he is
    bool online = true;
    int sex = 0, cls = 0;
    int fame = -1; // a rank among the game's texts; below 0: nobody knows him
};

class ClubMembers {
public:
    // 225/41 names who leads them now, 225/100 to 102 tell who comes, goes and changes.
    bool Hear(PacketReader in); // false when nobody has that place

    const std::vector<ClubMember>& all() const { return m_all; }
    int count() const { return static_cast<int>(m_all.size()); }
    bool IsLedBy(const std::string& name) const;

    void Insert(ClubMember member); // in the place of the one who had his
    void Clear() { m_all.clear(); }

private:
    ClubMember* Find(int slot);
    void Promote(int slot);

    std::vector<ClubMember> m_all;
};
