#pragma once
// The map on which the player aims the castle's weapon. Whoever the server has seen there is marked.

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
    Cell CellAtPointer() const; // below it, on the map
    void Aim();
    void Shoot();

    Siege& m_siege;
    std::optional<Cell> m_target;
    Point m_marker; // on the map
    Milliseconds m_opened = 0;
    bool m_aims = false; // a cross takes the pointer's place
    Hook m_pointer;
};
