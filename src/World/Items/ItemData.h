#pragma once
// An item as the server describes it in a packet.

#include "Data/ItemImages.h"
#include "Network/PacketReader.h"
#include "World/Items/equip_data.h"

#include <algorithm>
#include <optional>

struct ItemData {
    // Values of `place`. Bags have 11 to 13, and any other value means the inventory.
    enum Container { Worn = 1, Viewed = 2, FirstBag = 11, LastBag = 13, LastPlace = 100 };
    static constexpr int MostWeight = 20000;

    int kind = 0; // sub command of the packet
    std::uint32_t serial = 0;
    std::int32_t id = -1;
    int place = 0;
    std::uint16_t weight = 0;
    std::uint16_t param1 = 0;
    std::uint32_t amount = 0;
    std::uint16_t param2 = 0, param3 = 0;
    int subtype = 0; // subtype within the kind
    std::string name;
    std::uint8_t flags = 0;
    int element = 0;
    std::uint8_t endurance = 4;
    std::int16_t param4 = 0, param5 = -1, param6 = 0, param7 = 0;

    ItemData() = default;
    explicit ItemData(PacketReader in);
    static ItemData Stored(PacketReader in); // an item in a storage, which comes without place and flags

    int count() const { return static_cast<int>(std::min(amount, 0x7FFFFFFFu)); }
    bool valid() const { return weight <= MostWeight && place <= LastPlace; }
};

// Converts the server's kind and subtype to an item type; nothing when there is no such type.
std::optional<std::uint32_t> TypeOfItem(int kind, int subtype);

// Fills the record. Values that a list has attached to it stay.
void SetEquipDataFromItemRecord(equip_data& record, const ItemData& data, std::uint32_t type,
                                const ItemImageTable& images);
// Marks goods that have a window of their own.
void MarkSpecialItemType(int kind, int subtype, equip_data& record);
