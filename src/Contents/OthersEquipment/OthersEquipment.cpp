#include "OthersEquipment/OthersEquipment.h"

#include "OthersEquipment/OthersEquipView.h"
#include "Play/CharacterMenu.h"
#include "Play/ServerOptions.h"

namespace {

constexpr TextId LookingIsOff{55, 0};

} // namespace

OthersEquipment::OthersEquipment(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{212, 10, &OthersEquipment::RecvCharInfoExtShortInfo}});
    m_places.Attach({{MovePlace::HeroDone, &OthersEquipment::AskAgain}});
    m_hooks = {game.ui.windows.Provide<OthersEquipView>(game, *this),
               game.characterMenu.Add(CharacterMenu::Equipment, [this](const char_type& who) { Ask(who); })};
}

void OthersEquipment::Ask(const char_type& who) {
    constexpr Colour blue = Argb(0xFF004080);
    World& world = m_game.world;
    m_game.ui.windows.ShowWindow(0, WindowId::ItemTrade); // both windows have the same place
    if (!m_game.options.Has(ServerOption::Equipment)) return world.Tell(LookingIsOff, blue);
    m_game.ui.windows.ShowWindow(0, OthersEquipView::Id);
    m_who = who.id();
    SendCharRequestChar();
}

void OthersEquipment::SendCharRequestChar() {
    m_again.reset();
    m_game.world.items.Clear(ItemContainer::Viewed);
    m_asked.Ask(m_game.world.now(), m_who);
    m_game.net.game().Send(PacketWriter{62, 3}.u32(m_who));
}

void OthersEquipment::AskAgain() {
    constexpr Milliseconds itemsFollow = 300;
    const Moment now = m_game.world.now();
    if (!m_again || now < *m_again + itemsFollow) return;
    m_again->LastsUntil(now) ? SendCharRequestChar() : Forget();
}

void OthersEquipment::Forget() {
    m_who = NoCharacter;
    m_again.reset();
    m_person = {};
    m_game.itemDetail.Close();
}

// The items don't say whose they are. When the server was asked about somebody else before, it is asked again as soon as
// all of those items are there. It may also have refused the other one in silence; then this answer is taken for his.
void OthersEquipment::RecvCharInfoExtShortInfo(PacketReader in) {
    const Moment now = m_game.world.now();
    const bool opens = m_asked.MayOpen(now);
    const auto whom = m_asked.Take();
    if (m_who == NoCharacter || !opens) return; // the player no longer wants to see it
    if (whom && *whom != m_who) m_again = now;
    if (m_again) return;
    m_person.row = in.u8();
    m_person.column = in.u8();
    m_person.name = in.text(13);
    m_person.title = in.text(13);
    for (auto& value : m_person.values) value = in.text(5);
    m_person.more = in.rest();
    m_game.ui.windows.ShowWindow(1, OthersEquipView::Id);
}
