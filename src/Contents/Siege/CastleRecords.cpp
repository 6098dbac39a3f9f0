/*
 * Decodes the server's castle records, reading the fields in the order in which they arrive.
 */
#include "Siege/CastleRecords.h"

CastleGrowth CastleGrowth::Read(PacketReader& in) {
    CastleGrowth growth;
    // All five degrees come first, then all points, then all required points, so these loops can't
    // be merged.
    for (auto& work : growth.works) work.degree = in.u8();
    for (auto& work : growth.works) work.points = in.u32();
    for (auto& work : growth.works) work.required = in.u32();
    return growth;
}

CastleOwner CastleOwner::Read(PacketReader in) {
    CastleOwner owner;
    owner.guild = in.name();
    owner.leader = in.name();
    owner.gift = in.u8();
    owner.growth = CastleGrowth::Read(in);
    return owner;
}

SiegeEntry SiegeEntry::Read(PacketReader in) {
    SiegeEntry entry;
    entry.entered = in.u8();
    // One flag for each castle: with three castles, flags 0, 1, 1 give open = {1, 2}.
    for (int castle = 0; castle < Castles::Count; ++castle)
        if (in.u8() != 0) entry.open.push_back(castle);
    for (auto& group : entry.groups) {
        group.name = in.name();
        group.present = in.u16();
        group.members = in.u16();
        group.level = in.u32();
        group.mark = in.u8();
        for (int& value : group.values) value = in.u8();
    }
    return entry;
}
