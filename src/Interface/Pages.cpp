#include "Interface/Pages.h"

#include "Interface/Window.h"

CUIPage::CUIPage(window& owner) : Controls{owner.ui(), owner.name(), owner.pageArea()}, m_owner{owner} {}

void CUIPage::Draw(const Canvas& screen) {
    auto canvas = screen.Moved(area().origin());
    DrawPictures(canvas);
    DrawContent(canvas);
    DrawButtonImages(screen);
    DrawEditControls(screen);
    DrawTexts(canvas);
}
