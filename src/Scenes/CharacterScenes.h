#pragma once
// The screens with the player's three characters, and for creating a new one.

#include "Scenes/CGameScene.h"

class CSelectHeroScene : public CGameScene {
public:
    CSelectHeroScene(const SceneTools& tools, LoginData& data);

    void Reset() override;
    void Update() override;

    static Rect SlotArea(int slot);
    static std::optional<int> PickSlotAt(const LoginData& data, Point at); // only a slot with a character

private:
    void DrawPictures(const Canvas& screen) override;
    void DrawTexts(const Canvas& screen) override;
    void DrawLabels(const Canvas& screen);
    void SetButtons();
    const ImgRecord& GreyPicture(int number);

    LoginData& m_data;
    std::array<int, 3> m_brightness; // of the slots
    std::map<int, ImgRecord> m_grey; // grey pictures of characters that are marked for deletion
};

class CMakeHeroScene : public CGameScene {
public:
    CMakeHeroScene(const SceneTools& tools, LoginData& data);

private:
    void DrawPictures(const Canvas& screen) override;
    void DrawTexts(const Canvas& screen) override;

    LoginData& m_data;
};
