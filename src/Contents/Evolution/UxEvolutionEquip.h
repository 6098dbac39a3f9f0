#pragma once
// The window with the anvil, the fire, and what the next level needs.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Evolution;

class UxEvolutionEquip final : public window {
public:
    static constexpr int Id = WindowId::UxEvolutionEquip;

    UxEvolutionEquip(Ui& ui, const GameTools& game, Evolution& evolution);

private:
    void AddSlots(const GameTools& game);
    void AddTexts();
    std::string LineText(int line) const; // the money or a material
    std::string LevelText() const;
    std::string ResultText() const; // stands to the right of the level
    void DrawFire(const Canvas& canvas) const;

    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override { DrawFire(canvas); }

    Evolution& m_evolution;
    ScrollModel m_lines{.visible = 5};
};
