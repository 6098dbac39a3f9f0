#pragma once
// A gauge at the top of the screen: a boss's health or the progress of something, and the remaining time. It
// glides to each new value.
//
//     CHPBar::SetTitle(ui, "$5Mountain King");
//     CHPBar::ShowRatio(ui, 0.4f);
//     CHPBar::ShowTimer(ui, 600);      // a countdown below the gauge
//     CHPBar::Close(ui);

#include "Interface/CProgress.h"
#include "Interface/Window.h"

class CHPBar final : public window {
public:
    static constexpr int Id = WindowId::CHPBar;

    static void ShowRatio(Ui& ui, float ratio);
    static void ShowTimer(Ui& ui, int seconds); // the gauge must already be open
    static void SetTitle(Ui& ui, const std::string& title);
    static void Close(Ui& ui);

    explicit CHPBar(Ui& ui, float ratio = 1);

    void ResetPosition(); // moves it below the other gauges
    void SetTarget(float ratio);
    float shown() const { return m_gauge.shown(); }

    void Draw(const Canvas& screen) override;

protected:
    void DrawContent(const Canvas& canvas) override;

private:
    void Tick();

    CProgress m_gauge;
    std::string m_title;
    std::string m_timeLeft;
    int m_secondsLeft = 0;
    CMultiTimer m_countdown;
};
