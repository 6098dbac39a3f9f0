#pragma once
// The mixer: the player chooses a kind of mixing and puts cards in. When the page closes, the cards return to
// the hero.

#include "Cards/CardWindow.h"

class UxCardMixUI final : public CardWindow {
public:
    static constexpr int Id = WindowId::UxCardMixUI;

    UxCardMixUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    enum Page { Choice = 1, Enhance, Advance, Exchange }; // the values are the window's modes
    static int PageOf(Mix kind) { return Choice + static_cast<int>(kind); }

    void AddButtons();
    void AddChoice();
    void AddPlaces();
    void AddChances();
    void AddLights();
    void Reset();
    std::string Status() const;

    void Draw(const Canvas& screen) override;
    void OnOpen(int page) override;
    void OnClose() override;

    CardMixer& m_mixer;
    MixVerdict m_verdict; // in this frame
    Mix m_chosen = Mix::Enhance;
};
