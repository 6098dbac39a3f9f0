#include "BeastWar/Preparation.h"

// Only the first part of the packet is known: a time, the points, four values with a gap after the first one,
// and both beasts.
Preparation Preparation::Read(PacketReader in) {
    Preparation read;
    Plan& told = read.m_told;
    told.points = in.at(8).u16();
    for (int& value : told.values) {
        value = in.u16();
        if (&value == &told.values.front()) in.skip(2);
    }
    for (int& beast : read.m_beasts) beast = ReadBeast(in);
    told.marked = in.at(32).u8() != 0;
    told.stake = in.u32();
    read.Reset();
    return read;
}

void Preparation::Raise(int value) {
    if (!MayRaise()) return;
    --m_plan.points;
    ++::At(m_plan.values, value);
}

void Preparation::Lower(int value) {
    if (!IsRaised(value)) return;
    ++m_plan.points;
    --::At(m_plan.values, value);
}
