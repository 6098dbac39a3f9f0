#pragma once
// The window in which one can read about an item, whoever shows that item. The server knows what there is to
// read: its answer opens the window. Asked again, the window closes.
//
//     game.itemDetail.Toggle(item);                                       // the hero's own
//     game.itemDetail.Toggle(item, ItemDetail::Others, character.id());
//     game.itemDetail.Toggle(letter.items[n], ItemDetail::Letter);

#include "Interface/Ui.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/Items/ItemDetailText.h"
#include "World/Items/ItemRequests.h"

class ItemDetail {
public:
    // Where it lies, as the server wants to know.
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
    void Tell(std::string_view text); // of what is asked about, and nothing else
    void Close();
    void Forget(); // what comes is too late now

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
    void Append(std::string_view text); // more of the item that is being read about
    void BuildJewelDetailText(const Jewel& jewel);
    void Refresh();

    World& m_world;
    ItemRequests& m_requests;
    Ui& m_ui;
    std::optional<std::int32_t> m_asked; // what comes for another one is too late
    ItemView m_view;                     // until its second half comes
    ItemDetailText m_text;
    ImgRecord m_picture;
    CRecvRegistHandler<ItemDetail> m_packets;
    Hook m_window;
};
