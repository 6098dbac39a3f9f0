#pragma once
// The strip along a window's top by which it is dragged. A window may follow it at once or glide.

#include "Interface/Button.h"
#include "Support/Easing.h"

struct Ui;
class window;

struct TitleBarData {
    static constexpr int Whole = 1000; // however high the window is
    int height = 0;                    // without one the window stays where it is
    int rightMargin = 0;
    bool eased = false;
    int slideFrom = 0; // an eased window opens so far below its place, or above it
};

class CAttachTitleBar {
public:
    CAttachTitleBar(Ui& ui, window& owner, const TitleBarData& data);
    CAttachTitleBar(const CAttachTitleBar&) = delete;

    void ShowBar(bool shown);
    void SetDraggable(bool draggable);
    void Fit(); // the window has another size or place

    void MoveTo(Point place); // as if it were dragged there
    void Open(bool slides);
    void Close();  // rests where it was going
    void Update(); // once a frame

    const ButtonRef& button() const { return m_button; }

private:
    void OnDrag();
    void Arrive();

    Ui& m_ui;
    window& m_owner;
    TitleBarData m_data;
    ButtonRef m_button;
    CMovingLerpData<PointF> m_motion;
};
