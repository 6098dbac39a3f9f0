#pragma once
// A screen before the game: background, pictures, buttons and texts from two files, and code for what only
// this screen needs. LoginScreens chooses the visible one.
//
//     CGameScene login{tools, {"data\\inter\\Loading005.dat", "data\\inter\\LoginUIData.dat"}};
//     login.Reset();
//     login.Render(canvas);

#include "Graphic/StringDraw.h"
#include "Interface/Ui.h"
#include "Scenes/Layout.h"
#include "Scenes/LoginData.h"

// What every scene needs.
struct SceneTools {
    Ui& ui;
    ImageSource images;
    const SceneActions& actions;
};

class CGameScene {
public:
    struct Files {
        std::string_view images;
        std::string_view layout;
    };

    CGameScene(const SceneTools& tools, Files files);
    CGameScene(const CGameScene&) = delete;
    virtual ~CGameScene() = default;

    // A scene whose pictures couldn't be read is skipped. The log says why.
    bool loaded() const { return m_images.count() > 0; }
    ButtonSet& buttons() { return m_buttons; }

    virtual void Reset();    // called before the scene is shown
    virtual void Update() {} // once a frame
    void Render(const Canvas& screen);

protected:
    virtual void DrawPictures(const Canvas&) {} // drawn over the buttons
    virtual void DrawTexts(const Canvas& screen);

    // The picture with this number, among those on the background.
    ImgRecord Picture(int number) const;
    int pictureCount() const;
    void DrawPicture(const Canvas& screen, Point at, int number) const; // with the opacity from the layout

    std::string Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }

    // Can be called in every frame: it doesn't interrupt a press.
    void SetButton(int number, bool shown, bool enabled);
    // The buttons of a list (up, down, thumb) are the same on all screens.
    void SetScrollButtons(const ScrolledList& list, bool shown);

    Ui& m_ui;

private:
    const Layout::Picture* Element(int number) const; // the element that shows this picture
    const ImgProcess& Group(int number) const;        // a group of pictures; empty when there is none

    CImageData m_images;
    Layout m_layout;
    ButtonSet m_buttons;
    std::vector<CStringDrawData> m_texts;
};
