#include "Interface/Pages.h"

#include "Interface/Window.h"

// The page's number is part of its buttons' names, so that each page can have its own "Exit".
CUIPage::CUIPage(window& owner)
    : Controls{owner.ui(), owner.name() + "::" + std::to_string(owner.page()), owner.pageArea()},
      m_owner{owner} {}

void CUIPage::Draw(const Canvas& screen) {
    auto canvas = screen.Moved(area().origin());
    DrawPictures(canvas);
    DrawContent(canvas);
    DrawButtonImages(screen);
    DrawEditControls(screen);
    DrawTexts(canvas);
}
