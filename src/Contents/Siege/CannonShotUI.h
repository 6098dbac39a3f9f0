#pragma once
// The map on which the player aims the castle's weapon. It marks the characters that the server has reported.

#include "Interface/Window.h"
#include "Siege/Siege.h"

class CannonShotUI final : public window {
public:
    static constexpr int Id = WindowId::CannonShotUI;

    CannonShotUI(Ui& ui, Siege& siege);

private:
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    Cell CellAtPointer() const; // the cell under the pointer
    void Aim();
    void Shoot();

    Siege& m_siege;
    std::optional<Cell> m_target;
    Point m_marker; // position of the mark on the map
    Milliseconds m_opened = 0;
    bool m_aims = false; // a cross replaces the pointer
    Hook m_pointer;
};
