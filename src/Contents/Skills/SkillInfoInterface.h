#pragma once
// The window with the hero's skills, which can be dragged into the places beside it.

#include "Interface/Window.h"

class Skills;
struct LearnedSkill;

class SkillInfoInterface final : public window {
public:
    static constexpr int Id = WindowId::SkillInfoInterface;

    SkillInfoInterface(Ui& ui, Skills& skills);

private:
    void AddList();
    void AddDetails();
    int SkillOf(int row) const;
    std::string SetsOf(int skill) const;
    std::string Description() const;
    const LearnedSkill* chosen() const; // null when the hero no longer has it

    void DrawContent(const Canvas& canvas) override;

    Skills& m_skills;
    ScrollModel m_lines;
    int m_chosen = 0;
};
