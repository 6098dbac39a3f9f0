#pragma once
// A scroll bar: two arrows, a thumb and the mouse wheel, which all move one ScrollModel. Windows create it
// with Controls::Scroll.

#include "Interface/Button.h"
#include "Interface/ScrollModel.h"

class UxScrollControl {
public:
    // Called for each attempt to scroll, back (-1) or forward (1), after the list has moved.
    using OnScroll = std::function<void(int direction)>;

    UxScrollControl(ScrollModel& model, Rect wheelArea, OnScroll onScroll)
        : m_model{model}, m_wheelArea{wheelArea}, m_onScroll{std::move(onScroll)} {}

    void ScrollUp() { Step(-1); }
    void ScrollDown() { Step(1); }
    void OnThumbDrag(const button_type& thumb);
    bool OnWheel(int steps, Point at); // scrolls by one row, however far the wheel has turned

    bool Moves(const ScrollModel& list) const { return &list == &m_model; }
    const ButtonRef& thumb() const { return m_thumb; }
    void MoveBy(Point by) { m_wheelArea = m_wheelArea + by; }
    void SetThumb(ButtonRef thumb) { m_thumb = std::move(thumb); }
    void Update(); // moves the thumb to the list's position, unless the player holds it

private:
    void Step(int direction);
    void Tell(int direction) const;

    ScrollModel& m_model;
    Rect m_wheelArea;
    OnScroll m_onScroll;
    ButtonRef m_thumb;
};
