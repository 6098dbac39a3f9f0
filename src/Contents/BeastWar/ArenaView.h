#pragma once
// Draws a battle: the beasts, their health, and the seconds in which the player chooses a move.

#include "BeastWar/Battle.h"
#include "Data/SpriteSet.h"
#include "Interface/Ui.h"

class ArenaView {
public:
    ArenaView(const Ui& ui, const ImageSource& files) : m_ui{ui}, m_files{files} {}

    void Draw(const Canvas& canvas, const Battle& battle, Milliseconds now);
    void DrawTurn(const Canvas& canvas, const Battle& battle, Milliseconds now) const;
    void Free() { m_sets = {}; }

private:
    using Set = std::shared_ptr<const SpriteSet>;
    struct Known {
        Set set;
        bool isRead = false;
    };

    const Set& SetOf(Breed breed);
    void DrawBeast(const Canvas& canvas, const Battle& battle, Battle::Side side, Milliseconds now,
                   int alpha);

    const Ui& m_ui;
    ImageSource m_files;
    std::array<Known, Breeds> m_sets; // read when they are first drawn
};
