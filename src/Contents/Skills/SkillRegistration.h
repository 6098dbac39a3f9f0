#pragma once
// The window for arranging skills: the set in use with a place for each class, and three pairs.

#include "Interface/Window.h"

class Skills;

class SkillRegistration final : public window {
public:
    static constexpr int Id = WindowId::SkillRegistration;

    SkillRegistration(Ui& ui, Skills& skills);

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    Skills& m_skills;
};
