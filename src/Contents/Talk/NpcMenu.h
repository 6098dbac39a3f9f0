#pragma once
// What somebody has to offer, in a small list over his head. It is made anew for each talk.

#include "Interface/Window.h"

class NpcMenu final : public window {
public:
    static constexpr int Id = 1000; // the server knows no such window

    struct Choices {
        std::vector<std::string> rows;
        std::function<void(int row)> onChoose;
        std::function<void()> onLeave; // with Escape
    };

    NpcMenu(Ui& ui, Point npc, const Choices& choices);

private:
    void DrawContent(const Canvas& canvas) override;

    std::vector<std::string> m_rows;
};
