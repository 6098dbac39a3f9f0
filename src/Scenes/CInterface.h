#pragma once
// A box in front of a scene: a message or the second password. It has several pages, of which one is visible.
//
//     CInterface box{tools, {"data\\inter\\message.dat", "data\\inter\\message_data.dat"}};
//     box.SetPage(1);
//     box.Draw(canvas);

#include "Scenes/CGameScene.h"

// How many of the file's first buttons and texts are on every page.
struct OnEveryPage {
    int buttons = 0;
    int texts = 0;
};

class CInterface {
public:
    CInterface(const SceneTools& tools, CGameScene::Files files, OnEveryPage shared = {});
    CInterface(const CInterface&) = delete;
    virtual ~CInterface() = default;

    virtual void SetPage(int page); // page 0 is empty and can't be chosen
    int page() const { return m_page; }

    void Draw(const Canvas& screen);
    ButtonSet& buttons() { return m_buttons; }

protected:
    void PlacePage(Point corner); // positions on the page are relative to this corner
    void SwapPlaces(int button, int other);

    Ui& m_ui;
    int m_page = 0;

private:
    void ShowPageButtons();
    void DrawPicture(const Canvas& screen, const Layout::Picture& element) const;

    ImgProcess m_images;
    Layout m_layout;
    ButtonSet m_buttons;
    const OnEveryPage m_shared;
    Point m_corner;
};
