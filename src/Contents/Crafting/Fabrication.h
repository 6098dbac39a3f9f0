#pragma once
// The nine squares, what can be chosen, what the master says, and the fire.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Crafting;

class Fabrication final : public window {
public:
    static constexpr int Id = WindowId::Fabrication;
    enum Mode { Smith = 1, Master = 5 }; // the server brings the masters' words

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
    ImgRecord Flame() const; // an empty picture while nothing burns
    void DrawGlow(const RenderTarget& screen) const;

    const GameTools& m_game;
    Crafting& m_crafting;
    bool m_carrying = false; // one of the hero's things
    Hook m_glow;
};
