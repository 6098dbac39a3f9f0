#pragma once
// The list of game servers. Ten are visible, each with a light for its state.

#include "Scenes/CGameScene.h"

class CSelectServerScene : public CGameScene {
public:
    static constexpr int FirstRow = 4; // index of the first row's button

    CSelectServerScene(const SceneTools& tools, LoginData& data);

    void Reset() override;
    void Update() override;

private:
    void DrawPictures(const Canvas& screen) override;
    void DrawTexts(const Canvas& screen) override;
    void DrawLamp(const Canvas& screen, Rect row, GameServer::Look look) const;

    // Calls the function with each visible server and the index of its row.
    template <typename Do>
    void EachShown(Do act);

    LoginData& m_data;
};
