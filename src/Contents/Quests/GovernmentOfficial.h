#pragma once
// The window of an official who accepts one kind of request.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class GovernmentOfficial final : public window {
public:
    static constexpr int Id = WindowId::GovernmentOfficial;

    GovernmentOfficial(Ui& ui, const GameTools& game);

private:
    void OnOpen(int) override;

    std::vector<std::string> m_lines;
};

void SendCharBangpaSub182(const GameTools& game);
