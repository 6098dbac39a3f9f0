#pragma once
// The list of challenges with the hero's progress.

#include "Interface/Window.h"

class Challenges;

class Challenge final : public window {
public:
    static constexpr int Id = WindowId::Challenge;

    Challenge(Ui& ui, const Challenges& challenges);

private:
    void OnOpen(int) override { m_scroll.MoveTo(0); }
    void DrawContent(const Canvas&) override;

    const Challenges& m_challenges;
    ScrollModel m_scroll{.visible = 1}; // by challenges, not by lines
    std::vector<std::string> m_lines;
};
