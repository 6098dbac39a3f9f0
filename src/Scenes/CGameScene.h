#pragma once
// A screen before the game: a background, pictures, buttons and texts from two files, and whatever is special
// about it. LoginScreens knows which one is shown.
//
//     CGameScene login{tools, {"data\\inter\\Loading005.dat", "data\\inter\\LoginUIData.dat"}};
//     login.Reset();
//     login.Render(canvas);

#include "Graphic/StringDraw.h"
#include "Interface/Ui.h"
#include "Scenes/Layout.h"
#include "Scenes/LoginData.h"

// What every scene is handed.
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

    // A scene without its pictures is passed over. The log says why.
    bool loaded() const { return m_images.count() > 0; }
    ButtonSet& buttons() { return m_buttons; }

    virtual void Reset();    // it is about to be shown
    virtual void Update() {} // once a frame
    void Render(const Canvas& screen);

protected:
    virtual void DrawPictures(const Canvas&) {} // over the buttons
    virtual void DrawTexts(const Canvas& screen);

    // The pictures that stand on the background, by their place in the file.
    ImgRecord Picture(int number) const;
    int pictureCount() const;
    void DrawPicture(const Canvas& screen, Point at, int number) const; // as opaque as the layout says

    std::string Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }

    // Each frame, if need be: a press goes on.
    void SetButton(int number, bool shown, bool enabled);
    // The buttons up, down and thumb of a list are the same on every screen.
    void SetScrollButtons(const ScrolledList& list, bool shown);

    Ui& m_ui;

private:
    const Layout::Picture* Element(int number) const; // that shows the picture
    const ImgProcess& Group(int number) const;        // of the pictures; an empty one where there is none

    CImageData m_images;
    Layout m_layout;
    ButtonSet m_buttons;
    std::vector<CStringDrawData> m_texts;
};
