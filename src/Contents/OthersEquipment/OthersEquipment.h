#pragma once
// What another player wears: an entry of the menu on him asks the server, whose answer opens the window.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemDetail.h"

class OthersEquipment {
public:
    // As the server words it.
    struct Person {
        int row = 0, column = 0; // of his portrait
        std::string name, title, more;
        std::array<std::string, 4> values;
    };

    explicit OthersEquipment(const GameTools& game);

    const Person& person() const { return m_person; }
    void Read(const equip_data& item) { m_game.itemDetail.Toggle(item, ItemDetail::Others, m_who); }
    void Forget();

    // The player's option for it; the chat knows what the server says of it.
    std::function<bool()> isAllowed = [] { return true; };

private:
    void Ask(const char_type& who);
    void RecvCharInfoExtShortInfo(PacketReader in);

    const GameTools& m_game;
    std::uint32_t m_who = NoCharacter; // has been asked about
    Person m_person;
    CRecvRegistHandler<OthersEquipment> m_packets;
    Hook m_entry, m_window;
};
