#pragma once
// The scoreboard of the war: the best guilds at each castle, what is left of its defences, and its owner. It
// shows one castle, all three, or only a button that opens it again.

#include "Interface/Window.h"
#include "Siege/Siege.h"

class WarfarePointUI final : public window {
public:
    static constexpr int Id = WindowId::WarfarePointUI;

    WarfarePointUI(Ui& ui, Siege& siege);

    void Show(int mode) override; // each call switches to the next size

private:
    enum Mode { One = 1, All, Folded };

    void DrawContent(const Canvas& canvas) override;
    void DrawCastle(const Canvas& canvas, int castle) const;
    void DrawRows(const Canvas& canvas, const Castle& castle) const;
    int ShownCastle();
    int rows() const { return m_siege.war().allRows ? 5 : 3; }

    Siege& m_siege;
    int m_castle = 0;
};
