#pragma once
// The health of all players in the hero's dungeon. The player can move the window.

#include "Dungeons/Dungeons.h"
#include "Interface/Window.h"

class CPartyUI final : public window {
public:
    static constexpr int Id = WindowId::CPartyUI;

    CPartyUI(Ui& ui, Dungeons& dungeons);

    void Show(int mode) override; // opens only during a run

private:
    void DrawContent(const Canvas& canvas) override;

    Dungeons& m_dungeons;
};
