#pragma once
// A box of pages in front of a scene: a message, the second password. One page is shown at a time.
//
//     CInterface box{tools, {"data\\inter\\message.dat", "data\\inter\\message_data.dat"}};
//     box.SetPage(1);
//     box.Draw(canvas);

#include "Scenes/CGameScene.h"

// How many of a file's first buttons and texts belong to every page.
struct OnEveryPage {
    int buttons = 0;
    int texts = 0;
};

class CInterface {
public:
    CInterface(const SceneTools& tools, CGameScene::Files files, OnEveryPage shared = {});
    CInterface(const CInterface&) = delete;
    virtual ~CInterface() = default;

    virtual void SetPage(int page); // there is no way back to page 0, on which nothing is
    int page() const { return m_page; }

    void Draw(const Canvas& screen);
    ButtonSet& buttons() { return m_buttons; }

protected:
    void PlacePage(Point corner); // buttons, pictures and texts count from there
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
