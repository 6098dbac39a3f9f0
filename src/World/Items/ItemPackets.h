/*
 * Nothing but the constructor is public. The object works on the world, the connection and the
 * requests that it gets by reference, so all three must outlive it.
 */
#pragma once
// The server's packets about the hero's items: new ones, used ones and changed ones.

#include "Network/CRecvRegistHandler.h"
#include "World/Items/ItemData.h"
#include "World/Items/ItemRequests.h"

class ItemPackets {
public:
    ItemPackets(World& world, CFenNetMngr& net, ItemRequests& requests);

private:
    // Only declared here. Code that reads a row of Kinds needs the full definition first.
    struct Kind;
    static const Kind Kinds[];

    void RecvCharItemData(PacketReader in);
    void Fill(ItemSpot spot, const ItemData& data, const ItemTypeRow& type);
    void Wear(ItemSpot spot, const ItemData& data, const ItemTypeRow& type);
    void Store(ItemContainer place, const ItemData& data, const ItemTypeRow& type);
    bool JoinWorn(const equip_data& item);
    void Drop(const ItemData& data);

    void RecvCharItemSpent(PacketReader in);
    void RecvCharItemUsed(PacketReader in);
    void SpendAnywhere(std::int32_t id, int amount);
    void RecvCharItemEquiped(PacketReader in);
    void RecvCharItemJewel(PacketReader in);
    void RecvCharItemDisappear(PacketReader in);

    World& m_world;
    CFenNetMngr& m_net;
    ItemRequests& m_requests;
    // Members are initialised in the order of their declaration, so the references above are
    // already bound when this one is built.
    CRecvRegistHandler<ItemPackets> m_packets;
};
