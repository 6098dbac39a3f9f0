#include "OthersEquipment/OthersEquipment.h"

#include "OthersEquipment/OthersEquipView.h"
#include "Play/CharacterMenu.h"
#include "Play/ServerOptions.h"

namespace {

constexpr TextId LookingIsOff{55, 0};

} // namespace

OthersEquipment::OthersEquipment(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{212, 10, &OthersEquipment::RecvCharInfoExtShortInfo}});
    m_hooks = {game.ui.windows.Provide<OthersEquipView>(game, *this),
               game.characterMenu.Add(CharacterMenu::Equipment, [this](const char_type& who) { Ask(who); })};
}

namespace {

void SendCharRequestChar(CFenNetMngr& net, std::uint32_t character) {
    net.game().Send(PacketWriter{62, 3}.u32(character));
}

} // namespace

void OthersEquipment::Ask(const char_type& who) {
    constexpr Colour Blue = Argb(0xFF004080);
    World& world = m_game.world;
    m_game.ui.windows.ShowWindow(0, WindowId::ItemTrade); // both windows have the same place
    if (!m_game.options.Has(ServerOption::Equipment)) return world.Tell(LookingIsOff, Blue);
    m_game.ui.windows.ShowWindow(0, OthersEquipView::Id);
    world.items.Clear(ItemContainer::Viewed);
    m_who = who.id();
    SendCharRequestChar(m_game.net, m_who);
}

void OthersEquipment::Forget() {
    m_who = NoCharacter;
    m_person = {};
    m_game.itemDetail.Close();
}

void OthersEquipment::RecvCharInfoExtShortInfo(PacketReader in) {
    if (m_who == NoCharacter) return; // the player no longer wants to see it
    m_person.row = in.u8();
    m_person.column = in.u8();
    m_person.name = in.text(13);
    m_person.title = in.text(13);
    for (auto& value : m_person.values) value = in.text(5);
    m_person.more = in.rest();
    m_game.ui.windows.ShowWindow(1, OthersEquipView::Id);
}
