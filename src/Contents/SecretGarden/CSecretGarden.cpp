/*
 * Opens the garden window for the NPC service, asks the server for the rooms when the window wants
 * them, and keeps the answer until Leave clears it. m_asked blocks a second request while one is
 * under way and tells whether an answer is still wanted.
 */
#include "SecretGarden/CSecretGarden.h"

#include "Play/NpcServices.h"
#include "SecretGarden/CSecretGardenUI.h"

CSecretGarden::CSecretGarden(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{226, 31, &CSecretGarden::RecvTrainingInfoAns}});
    m_hooks = {game.ui.windows.Provide<CSecretGardenUI>(*this),
               game.services.Provide(NpcService::SecretGarden,
                                     [this](const NpcCall& call) { Open(call.argument); })};
}

void CSecretGarden::Open(int garden) {
    auto& windows = m_game.ui.windows;
    if (windows.IsShown(CSecretGardenUI::Id)) return;
    m_garden = garden;
    windows.ShowWindow(1, CSecretGardenUI::Id);
}

void CSecretGarden::Leave() {
    m_showsRooms = false;
    m_rooms.clear();
    m_asked.GiveUp(m_game.world.now());
}

void CSecretGarden::SendRoomRequest() {
    // Garden 0 asks with 4, garden 1 with 3.
    constexpr int asks[] = {4, 3};
    const auto now = m_game.world.now();
    if (m_asked.IsOnItsWay(now)) return;
    m_asked.Ask(now);
    m_game.net.game().Send(PacketWriter{226, 30}.u8(static_cast<unsigned>(asks[m_garden])));
}

void CSecretGarden::RecvTrainingInfoAns(PacketReader in) {
    constexpr int none = -1, highest = 30;
    std::array<Room, MostRooms> all;
    // The fifteen values come first, then the fifteen levels. A value of -1 marks a room to leave
    // out.
    for (Room& room : all) room.value = in.i16();
    for (Room& room : all) room.level = in.i8();
    for (const auto& [value, level] : all)
        if (value < none || level < none || level > highest) throw KtMsgDispatch::E_Error::BadField;
    // An answer is dropped when none is awaited or the window is gone, though a bad field throws
    // before that.
    if (!m_asked.Arrives(m_game.world.now()) || !m_game.ui.windows.IsShown(CSecretGardenUI::Id)) return;
    m_rooms.clear();
    std::ranges::copy_if(all, std::back_inserter(m_rooms),
                         [](const Room& room) { return room.value != none; });
    m_showsRooms = true;
}
