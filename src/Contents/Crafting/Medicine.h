#pragma once
// The healer's two offers, of which the player chooses one.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Medicine final : public window {
public:
    static constexpr int Id = WindowId::Medicine;
    enum Mode { Usual = 1, Other }; // the row in the healer's menu

    Medicine(Ui& ui, const GameTools& game);

private:
    void AddTexts();
    std::string CodeText(int code) const;
    void Confirm();
    void OnOpen(int) override { m_choice = 0; }

    const GameTools& m_game;
    int m_choice = 0; // from 1
};
