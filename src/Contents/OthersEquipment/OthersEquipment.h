#pragma once
// Shows another player's equipment. The entry in the menu on the player asks the server, and the answer opens
// the window.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemDetail.h"
#include "Support/Awaited.h"

class OthersEquipment {
public:
    // The texts come from the server.
    struct Person {
        int row = 0, column = 0; // of the portrait
        std::string name, title, more;
        std::array<std::string, 4> values;
    };

    explicit OthersEquipment(const GameTools& game);

    const Person& person() const { return m_person; }
    void Read(const equip_data& item) { m_game.itemDetail.Toggle(item, ItemDetail::Others, m_who); }
    void Forget();

private:
    void Ask(const char_type& who);
    void SendCharRequestChar();
    void AskAgain();
    void RecvCharInfoExtShortInfo(PacketReader in);

    const GameTools& m_game;
    std::uint32_t m_who = NoCharacter; // the player whom the hero wants to see
    Awaited<std::uint32_t> m_asked;    // all players about whom the server was asked
    std::optional<Moment> m_again;     // since when the server has to be asked once more
    Person m_person;
    CRecvRegistHandler<OthersEquipment> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<OthersEquipment> m_places;
};
