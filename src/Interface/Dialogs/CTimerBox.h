#pragma once
// Minutes and seconds that run out, in a box at the top right. It goes away when they have.
//
//     CTimerBox::ShowCountdown(ui, 90, CTimerBox::Clock);

#include "Interface/Window.h"
#include "Support/Timers.h"

class CTimerBox final : public window {
public:
    static constexpr int Id = WindowId::CTimerBox;
    enum Style { BelowEachOther = 1, WithUnits, Clock };

    static void ShowCountdown(Ui& ui, int seconds, int style); // at most 999 minutes; more changes nothing
    static void CloseCountdown(Ui& ui);                        // unless a contest goes by it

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
