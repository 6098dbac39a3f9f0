#pragma once
// The window with an item's description, for items in any window. The server's answer opens it. Calling
// Toggle for the same item again closes it.
//
//     game.itemDetail.Toggle(item);                                       // an item of the hero
//     game.itemDetail.Toggle(item, ItemDetail::Others, character.id());
//     game.itemDetail.Toggle(letter.items[n], ItemDetail::Letter);

#include "Interface/Ui.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/Items/ItemDetailText.h"
#include "World/Items/ItemRequests.h"

class ItemDetail {
public:
    // Where the item is, in the server's numbers.
    enum Where {
        Own = 0,
        Storage = 3,
        Others = 4,
        Shop = 5,
        CashStorage = 6,
        Letter = 7,
        SharedStorage = 31
    };

    ItemDetail(World& world, CFenNetMngr& net, ItemRequests& requests, Ui& ui);

    void Toggle(const equip_data& item, int where = Own, std::uint32_t owner = NoCharacter);
    void Tell(std::string_view text); // adds a text to the item that was asked about
    void Close();
    void Forget(); // ignores answers that are still to come

    const ItemDetailText& text() const { return m_text; }
    const ImgRecord& picture() const { return m_picture; }

private:
    void RecvItemDataViewData(PacketReader in);
    void RecvItemDataViewDataSub(PacketReader in);
    void RecvItemDataViewString(PacketReader in);
    void RecvItemDataViewEnduranstat(PacketReader in);
    void RecvItemDataViewExRing(PacketReader in);
    void RecvItemDataViewExBracelet(PacketReader in);
    void RecvItemDataViewExBraceletNew(PacketReader in);
    void RecvItemDataViewExAccessory(PacketReader in);
    void RecvItemDataViewExSocketInfo(PacketReader in);

    bool IsAsked(std::int32_t id) const { return m_asked == id; }
    void Append(std::string_view text); // adds text to the item that is shown
    void BuildJewelDetailText(const Jewel& jewel);
    void Refresh();

    World& m_world;
    ItemRequests& m_requests;
    Ui& m_ui;
    std::optional<std::int32_t> m_asked; // the item whose answer is awaited; other answers are ignored
    ItemView m_view;                     // the first half of the answer, until the second comes
    ItemDetailText m_text;
    ImgRecord m_picture;
    CRecvRegistHandler<ItemDetail> m_packets;
    Hook m_window;
};
