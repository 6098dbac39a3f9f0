#pragma once
// The message box that the whole game shares: a notice or a short question.
//
//     ui.windows.ShowMessageBox(GameMessageBox::Confirm, {.lines = {"Leave?"}, .yes = [this] { Leave(); }});
//     ui.windows.ShowMessageBox(GameMessageBox::Notice, {.lines = lines, .closeAfter = 3000});

#include "Interface/Dialog.h"

class GameMessageBox final : public Dialog {
public:
    static constexpr int Id = WindowId::GameMessageBox;
    enum Kind {
        Quest = 1, // one text with several lines
        Notice,    // has only one answer, and can be dragged out of the way
        Gamble,
        Unseen, // only holds the other windows back
        Confirm
    };

    explicit GameMessageBox(Ui& ui);

    void Show(int kind) override;
    bool IsOpen() const override; // only for those that others have to wait for
    void Draw(const Canvas& screen) override;

protected:
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;
    void OnTimeOut() override;

private:
    std::optional<Point> m_firstPlace; // until it is shown, whatever place is asked for
    Hook m_allClicks;
};
