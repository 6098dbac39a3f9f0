#pragma once
// The mouse pointer, which the game draws itself; the mark where the player has clicked; and the arrow around
// the hero's feet that shows the direction.
//
//     cursors.PlayEffect(CursorKind::Talk, pointer);
//     cursors.draw_cursor(screen, pointer);     // call it last, so that it is over everything

#include "Data/CursorFile.h"
#include "Graphic/RenderTarget.h"

namespace CursorKind {
enum : int { Plain, Lit, Walk = 3, Attack, Take, Talk, Person, Direction, Refused, Use, Follow, Aim = 12 };
}

class Cursors {
public:
    explicit Cursors(const FrameClock& clock) : m_clock{clock} {}

    bool load_cursor(const ImageSource& source); // reports a failure and returns false

    void set_pointer_kind(int kind);
    int effect() const { return m_effect.kind; }
    void PlayEffect(int kind, Point at);                                // plays one animation; Plain ends it
    void move_effect_anchor(Point by) { m_effectAt = m_effectAt + by; } // call it when the map moves

    bool follow = false; // the hero follows the pointer, and so does the effect

    void draw_cursor(const RenderTarget& target, Point pointer);
    void draw_direction_arrow(const RenderTarget& target, Point hero, Point pointer);

private:
    struct Playing {
        int kind = 0;
        std::size_t step = 0; // index into the sequence
        Milliseconds began = 0;
    };
    const CursorData* Find(int kind) const;
    // False when the animation is over.
    bool Play(Playing& playing) const;

    const FrameClock& m_clock;
    std::vector<CursorData> m_cursors;
    Playing m_pointer;
    Playing m_effect;
    Point m_effectAt;
    Milliseconds m_arrowBegan = 0;
    int m_arrowDirection = 0;
    int m_arrowAlpha = 0;
    bool m_arrowFades = false;
};
