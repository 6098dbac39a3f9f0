#pragma once
// A scroll bar: two arrows, a thumb and the wheel, all moving one ScrollModel. Windows make theirs with
// Controls::Scroll.

#include "Interface/Button.h"
#include "Interface/ScrollModel.h"

class UxScrollControl {
public:
    // Told of each attempt to scroll, back (-1) or forth (1), when the list already stands at its new place.
    using OnScroll = std::function<void(int direction)>;

    UxScrollControl(ScrollModel& model, Rect wheelArea, OnScroll onScroll)
        : m_model{model}, m_wheelArea{wheelArea}, m_onScroll{std::move(onScroll)} {}

    void ScrollUp() { Step(-1); }
    void ScrollDown() { Step(1); }
    void OnThumbDrag(const button_type& thumb);
    bool OnWheel(int steps, Point at); // one row, however far the wheel turned

    void MoveBy(Point by) { m_wheelArea = m_wheelArea + by; }
    void SetThumb(ButtonRef thumb) { m_thumb = std::move(thumb); }
    void Update(); // unless somebody holds the thumb, it stands where the list is

private:
    void Step(int direction);
    void Tell(int direction) const;

    ScrollModel& m_model;
    Rect m_wheelArea;
    OnScroll m_onScroll;
    ButtonRef m_thumb;
};
