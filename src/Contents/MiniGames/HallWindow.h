#pragma once
// The common parts of the hall's windows: their pictures, and the page that explains the game on top. The
// page covers all of them, and a click anywhere closes it.

#include "Interface/Window.h"
#include "MiniGames/MiniGames.h"

namespace HallLook {

inline constexpr std::string_view Layout = "MiniGameInter", LayoutFile = "data\\inter\\MiniGameInter.dat";
inline constexpr std::string_view Buttons = "MiniGameBtn", ButtonsFile = "data\\inter\\MiniGameBtn.dat";
inline constexpr GamePictures Pictures[] = {{Layout, LayoutFile, 2, ImageFile::Interface},
                                            {Buttons, ButtonsFile, 45}};

constexpr ButtonLook Button(int normal, int hover, int pressed, int disabled) {
    return {Buttons, 0, {normal, hover, pressed, disabled}};
}
inline constexpr ButtonLook Wide = Button(10, 11, 12, 13);
inline constexpr ButtonLook Widest = Button(14, 15, 16, 16);

std::vector<ImageFileName> Files(std::span<const GamePictures> pictures);
Point Board(const Ui& ui); // the position of the games

} // namespace HallLook

class HallWindow : public window {
public:
    HallWindow(Ui& ui, MiniGames& hall, const WindowData& data) : window{ui, data}, m_hall{hall} {}

    bool OnMouse(const MousePress& press) override;

protected:
    void AddBonusGauge(const PictureId& picture, Point at);
    void DrawOver(const Canvas& canvas) override;
    virtual void DrawOnPage(const Canvas&) {} // adds to the picture of the help page
    bool ShowsHelp() const { return m_hall.IsHelpShown() && m_hall.IsOnTop(id()); }

    MiniGames& m_hall;
};
