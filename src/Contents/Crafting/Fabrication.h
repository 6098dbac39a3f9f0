#pragma once
// The workshop's window: nine squares, choices, the master's text, and the fire.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Crafting;

class Fabrication final : public window {
public:
    static constexpr int Id = WindowId::Fabrication;
    enum Mode { Smith = 1, Master = 5 }; // the server sends the masters' texts

    Fabrication(Ui& ui, const GameTools& game, Crafting& crafting);

private:
    int kind() const;
    void AddBoards();
    void AddButtons();
    void AddChoices();
    void AddSquares(Point at, const RowOptions& options);
    void AddTexts();

    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    void DrawSquares(const Canvas& canvas);
    void DrawWords(const Canvas& canvas) const;
    ImgRecord Flame() const; // empty while there is no fire
    void DrawGlow(const RenderTarget& screen) const;

    const GameTools& m_game;
    Crafting& m_crafting;
    bool m_carrying = false; // the player is dragging one of the hero's items
    Hook m_glow;
};
