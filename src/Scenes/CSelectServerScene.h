#pragma once
// The game servers, ten at a time, each with a lamp that tells how it is.

#include "Scenes/CGameScene.h"

class CSelectServerScene : public CGameScene {
public:
    static constexpr int FirstRow = 4; // among the buttons

    CSelectServerScene(const SceneTools& tools, LoginData& data);

    void Reset() override;
    void Update() override;

private:
    void DrawPictures(const Canvas& screen) override;
    void DrawTexts(const Canvas& screen) override;
    void DrawLamp(const Canvas& screen, Rect row, GameServer::Look look) const;

    // Calls with each server that is shown and the place of its row.
    template <typename Do>
    void EachShown(Do act);

    LoginData& m_data;
};
