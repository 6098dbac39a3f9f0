#pragma once
// The window for rock, paper, scissors: the list of opponents, the current opponent, both hands, and the
// prizes.

#include "MiniGames/HallWindow.h"
#include "MiniGames/Hands.h"
#include "Play/Items/ItemPortraits.h"

class CRockPaperScissorsGame final : public HallWindow {
public:
    static constexpr int Id = WindowId::CRockPaperScissorsGame;

    CRockPaperScissorsGame(Ui& ui, MiniGames& hall, Hands& game);

private:
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    void DrawHands(const Canvas& canvas) const;
    void DrawPrizeList(const Canvas& canvas) const;
    void AddButtons();
    void AddPictures();
    void AddTexts();
    void AddTalk();
    std::string Status() const;
    std::string Hint() const;
    bool IsPlaying() const; // there is an opponent
    bool HasPrize(int next) const;

    Hands& m_game;
    ItemPortraits m_portraits;
};
