#pragma once
// The divine beasts: eight, two of each breed. Packets name them by their number, from 1. Number 0 is no
// beast.

#include "Network/KtMsgDispatch.h"
#include "Network/PacketReader.h"

enum class Breed { Dragon, Tiger, Tortoise, Phoenix }; // as in the texts and in the files of pictures
inline constexpr int Beasts = 8, Breeds = 4;

constexpr Breed BreedOf(int beast) {
    constexpr Breed each[] = {Breed::Dragon, Breed::Tiger, Breed::Phoenix, Breed::Tortoise};
    return beast < 1 ? Breed::Dragon : each[(beast - 1) / 2];
}

// Refuses a packet with a beast that doesn't exist.
inline int ReadBeast(PacketReader& in) {
    const int beast = in.u16();
    if (beast > Beasts) throw KtMsgDispatch::E_Error::BadField;
    return beast;
}
