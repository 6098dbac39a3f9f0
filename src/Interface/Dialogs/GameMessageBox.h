#pragma once
// The message box that all features share, for a notice or a short question.
//
//     ui.windows.ShowMessageBox(GameMessageBox::Confirm, {.lines = {"Leave?"}, .yes = [this] { Leave(); }});
//     ui.windows.ShowMessageBox(GameMessageBox::Notice, {.lines = lines, .closeAfter = 3000});

#include "Interface/Dialog.h"

class GameMessageBox final : public Dialog {
public:
    static constexpr int Id = WindowId::GameMessageBox;
    enum Kind {
        Quest = 1, // one text with several lines
        Notice,    // has only one button, and can be dragged
        Gamble,
        Unseen, // invisible: it only blocks the other windows
        Confirm
    };

    explicit GameMessageBox(Ui& ui);

    void Show(int kind) override;
    bool IsOpen() const override; // a notice doesn't count, as other windows needn't wait for it
    void Draw(const Canvas& screen) override;

protected:
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;
    void OnTimeOut() override;

private:
    std::optional<Point> m_firstPlace; // its own position, before it was moved for a question
    Hook m_allClicks;
};
