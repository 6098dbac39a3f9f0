#pragma once
// The window with the nine boxes and the list of possible contents.

#include "MiniGames/Boxes.h"
#include "MiniGames/HallWindow.h"
#include "Play/Items/ItemPortraits.h"

class UxMiniGameTreasure final : public HallWindow {
public:
    static constexpr int Id = WindowId::UxMiniGameTreasure;

    UxMiniGameTreasure(Ui& ui, MiniGames& hall, Boxes& game);

private:
    void DrawContent(const Canvas& canvas) override;
    void DrawBox(const Canvas& canvas, int box);
    void AddThings();
    Point PlaceOf(int box) const;
    std::string Status() const;

    Boxes& m_game;
    ItemPortraits m_portraits;
    Size m_box;
};
