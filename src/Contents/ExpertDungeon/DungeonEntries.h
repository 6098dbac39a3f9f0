#pragma once
// The list of the expert dungeon's entries, in which the player registers.

#include "Interface/Window.h"

class ExpertDungeon;

class DungeonEntries final : public window {
public:
    static constexpr int Id = WindowId::Dungeon;

    DungeonEntries(Ui& ui, ExpertDungeon& dungeon);

private:
    void OnOpen(int) override;

    ExpertDungeon& m_dungeon;
    ScrollModel m_rows;
};
