#pragma once
// How those fare who are in the dungeon together. The player may move it.

#include "Dungeons/Dungeons.h"
#include "Interface/Window.h"

class CPartyUI final : public window {
public:
    static constexpr int Id = WindowId::CPartyUI;

    CPartyUI(Ui& ui, Dungeons& dungeons);

private:
    void DrawContent(const Canvas& canvas) override;

    Dungeons& m_dungeons;
};
