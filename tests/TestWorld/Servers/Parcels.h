#pragma once
// Letters with money and items between players. While a letter is on its way, its content belongs to nobody
// else.
//
//     Parcels::Hear(who, in, now, find); // handles all packets about letters

#include "TestWorld/Servers/Belongings.h"

struct PostParcel {
    static constexpr std::size_t Slots = 5;

    std::string from = {}, title = {}, text = {};
    std::uint64_t gold = 0;
    std::array<std::optional<Holding>, Slots> things = {};
    bool official = false;
};

struct Addressee {
    std::string name;
    Belongings& books;
    std::uint64_t& gold;
    ItemNumbers& numbers;
    Belongings::Tell tell;

    std::array<std::optional<PostParcel>, 20> box = {}; // a letter never changes its position
    // A letter that isn't sent yet: ids of items, and the amounts.
    struct Draft {
        std::string text, to, title;
        std::uint64_t gold = 0;
        std::array<std::pair<std::uint32_t, int>, PostParcel::Slots> things{};
        bool examined = false;
    } draft = {};
};

namespace Parcels {
using Find = std::function<Addressee*(const std::string& name)>;

void Hear(Addressee& who, PacketReader in, Milliseconds now, const Find& find);
void TellList(const Addressee& who);
bool Deliver(Addressee& to, PostParcel parcel); // false when the box is full
const Holding* FindThing(const Addressee& who, std::uint32_t id);
} // namespace Parcels
