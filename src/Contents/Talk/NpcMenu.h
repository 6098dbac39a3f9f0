#pragma once
// The menu over a person's head with what he or she offers. It is created anew for each conversation.

#include "Interface/Window.h"

class NpcMenu final : public window {
public:
    static constexpr int Id = 1000; // not a number that the server uses

    struct Choices {
        std::vector<std::string> rows;
        std::function<void(int row)> onChoose;
        std::function<void()> onLeave; // when the player presses Escape
    };

    NpcMenu(Ui& ui, Point npc, const Choices& choices);

private:
    void DrawContent(const Canvas& canvas) override;

    std::vector<std::string> m_rows;
};
