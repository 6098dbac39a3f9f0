/*
 * Loads and places the pictures of the hall's windows, and lets the help page cover the top window
 * and take the mouse press that closes it.
 */
#include "MiniGames/HallWindow.h"

std::vector<ImageFileName> HallLook::Files(std::span<const GamePictures> pictures) {
    std::vector<ImageFileName> files;
    for (const auto& [key, file, least, kind] : pictures)
        files.push_back({std::string{key}, std::string{file}, kind});
    return files;
}

Point HallLook::Board(const Ui& ui) {
    const auto hall = ui.windows.GetWindow(WindowId::MiniGameCenter);
    return (hall ? hall->area().origin() : Point{40, 20}) + Point{14, 61};
}

bool HallWindow::OnMouse(const MousePress& press) {
    if (!ShowsHelp()) return window::OnMouse(press);
    m_hall.ShowHelp(false);
    return true;
}

void HallWindow::AddBonusGauge(const PictureId& picture, Point at) {
    Pictures({{picture, at, {.filled = [this] {
                   return static_cast<float>(m_hall.bonus()) / MiniGames::WholeBonus;
               }}}});
}

void HallWindow::DrawOver(const Canvas& canvas) {
    if (!ShowsHelp()) return;
    const auto hall = ui().windows.GetWindow(WindowId::MiniGameCenter);
    // The canvas starts at this window's corner, the page at the hall's. With the hall at 40,20
    // and a game at 54,81 the page moves by -14,-61.
    const Canvas page = canvas.Moved((hall ? hall->area().origin() : Point{}) - area().origin());
    page.Picture({}, ui().Picture(m_hall.HelpPage()));
    DrawOnPage(page);
}
