/*
 * Opens the Medicine window when an NPC's service asks for it, and handles the server's answers to
 * the requests which that window sends: the player is told the result, and the used items leave
 * the inventory.
 */
#include "Crafting/Healer.h"

#include "Crafting/Medicine.h"
#include "Play/NpcServices.h"

Healer::Healer(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{98, {101, 102, 201, 202, 249}, &Healer::RecvCharMakeItem}});
    m_hooks = {game.ui.windows.Provide<Medicine>(game),
               game.services.Provide(NpcService::Medicine, [this](const NpcCall& call) {
                   auto& windows = m_game.ui.windows;
                   windows.close_all_windows(KeepInformation, Medicine::Id);
                   windows.ShowWindow(std::max(call.argument, 1), Medicine::Id);
               })};
}

void Healer::RecvCharMakeItem(PacketReader in) {
    constexpr std::uint32_t firstHerb = 30'900, lastHerb = 30'908, root = 31'000;
    constexpr int roots = 9;
    constexpr std::pair<int, TextId> says[] = {
        {101, {261, 0}}, {102, {262, 0}}, {201, {263, 0}}, {202, {264, 0}}};
    for (const auto& [answer, text] : says)
        if (answer == in.sub()) m_game.world.Tell(text);
    Items& items = m_game.world.items;
    // Items are taken only after these two answers: 101 costs one of each herb from 30900 to
    // 30908, 102 costs nine roots.
    if (in.sub() == 101)
        for (auto herb = firstHerb; herb <= lastHerb; ++herb) items.consume_inventory_item(1, herb);
    if (in.sub() == 102) items.consume_inventory_item(roots, root);
}
