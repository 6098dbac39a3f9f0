#pragma once
// The pages of a window, one of which is visible. Each is created when first shown, and keeps its state.
//
//     class RankPage : public CUIPage { ... tables of controls, as in a window ... };
//     Pages({15, 30}, {[this] { return std::make_unique<IntroPage>(*this); }, ...});
//     SetPage(1);

#include "Interface/Controls.h"

class window;

class CUIPage : public Controls {
public:
    explicit CUIPage(window& owner);

    virtual void Show() {} // its controls are visible by then
    virtual void Hide() {} // can be called when it is already hidden
    virtual void DrawContent(const Canvas&) {}

    void Draw(const Canvas& screen);

protected:
    window& m_owner;
};
