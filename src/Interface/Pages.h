#pragma once
// Pages of a window: one at a time, each made when it is first shown and kept with all it knows.
//
//     class RankPage : public CUIPage { ... tables of controls, as in a window ... };
//     Pages({15, 30}, {[this] { return std::make_unique<IntroPage>(*this); }, ...});
//     SetPage(1);

#include "Interface/Controls.h"

class window;

class CUIPage : public Controls {
public:
    explicit CUIPage(window& owner);

    virtual void Show() {} // its controls already are
    virtual void Hide() {} // perhaps again
    virtual void DrawContent(const Canvas&) {}

    void Draw(const Canvas& screen);

protected:
    window& m_owner;
};
