#pragma once
// A countdown in minutes and seconds at the top right of the screen. It closes when the time is up.
//
//     CTimerBox::ShowCountdown(ui, 90, CTimerBox::Clock);

#include "Interface/Window.h"
#include "Support/Timers.h"

class CTimerBox final : public window {
public:
    static constexpr int Id = WindowId::CTimerBox;
    enum Style { BelowEachOther = 1, WithUnits, Clock };

    static void ShowCountdown(Ui& ui, int seconds, int style); // more than 999 minutes are ignored
    static void CloseCountdown(Ui& ui);                        // does nothing while a contest uses it

    explicit CTimerBox(Ui& ui);

    void Draw(const Canvas& screen) override;

protected:
    void DrawContent(const Canvas& canvas) override;

private:
    void Start(int seconds);
    void Tick();

    int m_style = 0;
    int m_seconds = 0;
    std::optional<CMultiTimer> m_countdown;
};
