/*
 * Opens the large gauge, full and titled, when a boss is met, unless one is already open, and
 * closes it when the zone changes.
 */
#include "Bosses/BossGauge.h"

#include "Interface/Dialogs/CHPBar.h"

BossGauge::BossGauge(const GameTools& game)
    : m_hooks{game.world.OnBoss.Add([&ui = game.ui](const char_type& boss) {
                  if (ui.windows.Find<CHPBar>(CHPBar::Id)) return; // another feature is using the gauge
                  CHPBar::ShowRatio(ui, 1);
                  CHPBar::SetTitle(ui, boss.identity.label);
              }),
              game.places.zone.Add(ZonePlace::Artifacts, [&ui = game.ui] { CHPBar::Close(ui); })} {}
