#pragma once
// The window with the hero's name, values and progress.

#include "Hero/Titles.h"
#include "Interface/Window.h"

class CharStatus final : public window {
public:
    static constexpr int Id = WindowId::CharStatus;

    CharStatus(Ui& ui, const GameTools& game);

private:
    void AddNames();
    void AddValues();

    const World& m_world;
};
