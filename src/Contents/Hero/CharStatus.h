#pragma once
// Who the hero is, what he can do, and how far he is on the way to more.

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
