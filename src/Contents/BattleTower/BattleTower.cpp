/*
 * Registers the board's window and shows it when the keeper's service is called. Leaving or
 * resetting the place closes it. The registrations are held as members and so last as long as this
 * object.
 */
#include "BattleTower/BattleTower.h"

#include "BattleTower/WorldBattleTower.h"
#include "Play/NpcServices.h"

BattleTower::BattleTower(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_hooks = {game.ui.windows.Provide<WorldBattleTower>(),
               game.services.Provide(NpcService::BattleTower, [&game](const NpcCall&) {
                   game.ui.windows.ShowWindow(1, WorldBattleTower::Id);
               })};
    m_places.Attach(
        {{TransientPlace::BattleTower, &BattleTower::Close}, {ResetPlace::BattleTower, &BattleTower::Close}});
}

bool BattleTower::Close() { return m_game.ui.windows.ShowWindow(0, WorldBattleTower::Id); }
