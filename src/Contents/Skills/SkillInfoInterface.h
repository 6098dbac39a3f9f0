#pragma once
// The skills that the hero has learned, beside the places into which they can be laid.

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
    const LearnedSkill* chosen() const; // nothing any more when he has forgotten it

    void DrawContent(const Canvas& canvas) override;

    Skills& m_skills;
    ScrollModel m_lines;
    int m_chosen = 0;
};
