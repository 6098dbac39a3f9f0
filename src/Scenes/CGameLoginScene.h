#pragma once
// The screen for name and password. Developers also see a list of their keys.

#include "Scenes/CGameScene.h"

class CGameLoginScene : public CGameScene {
public:
    CGameLoginScene(const SceneTools& tools, bool inHouse, const bool& help)
        : CGameScene{tools, {"data\\inter\\Loading005.dat", "data\\inter\\LoginUIData.dat"}},
          m_inHouse{inHouse}, m_help{help} {}

private:
    void DrawTexts(const Canvas& screen) override {
        CGameScene::DrawTexts(screen);
        if (!m_inHouse) return;
        if (!m_help) {
            screen.Text({10, 10}, "F1 : EDIT HELP");
            return;
        }
        screen.Text({10, 30}, "HELP INFO");
        screen.Text({10, 45}, "F8 : EDIT LOADING UI");
    }

    const bool m_inHouse;
    const bool& m_help; // whether the list of keys is shown
};
