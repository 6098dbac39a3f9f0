#pragma once
// The window of the slot machine. See Gamble.h.

#include "Interface/Window.h"
#include "SlotMachine/Gamble.h"

class SlotMachine final : public window {
public:
    static constexpr int Id = WindowId::SlotMachine;

    SlotMachine(Ui& ui, Gamble& gamble);

private:
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    void DrawTexts(const Canvas& canvas) const;

    Gamble& m_gamble;
    Hook m_held; // nothing else works at the machine, not even the chat line
};
