#pragma once
// A notice from the login server, which the player has to confirm.

#include "Scenes/CGameScene.h"

class CGameNoticeScene : public CGameScene {
public:
    CGameNoticeScene(const SceneTools& tools, LoginData& data)
        : CGameScene{tools, {"data\\inter\\Loading006.dat", "data\\inter\\NoticeUIData.dat"}}, m_data{data} {}

    void Reset() override;
    void Update() override { SetScrollButtons(m_data.noticeLines, true); }

private:
    void DrawTexts(const Canvas& screen) override;

    LoginData& m_data;
};
