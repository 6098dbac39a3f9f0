#pragma once
// The strip at the top of a window by which the player drags it. The window follows at once or glides.

#include "Interface/Button.h"
#include "Support/Easing.h"

struct Ui;
class window;

struct TitleBarData {
    static constexpr int Whole = 1000; // the whole window, whatever its height
    int height = 0;                    // 0: the window can't be dragged
    int rightMargin = 0;
    bool eased = false;
    int slideFrom = 0; // the window glides into place from this far below, or above when negative
};

class CAttachTitleBar {
public:
    CAttachTitleBar(Ui& ui, window& owner, const TitleBarData& data);
    CAttachTitleBar(const CAttachTitleBar&) = delete;

    void ShowBar(bool shown);
    void SetDraggable(bool draggable);
    void Fit(); // when the window's size or position has changed

    void MoveTo(Point place); // as if the player had dragged it there
    void Open(bool slides);
    void Close();  // ends the gliding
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
