#pragma once
// The message box that the whole game shares: a notice or a short question.
//
//     ui.windows.ShowMessageBox(MessageKind::Question, {.lines = {"Leave?"}, .yes = [this] { Leave(); }});
//     ui.windows.ShowMessageBox(MessageKind::Notice, {.lines = lines, .closeAfter = 3000});

#include "Interface/Dialog.h"

class GameMessageBox final : public Dialog {
public:
    static constexpr int Id = 69;

    explicit GameMessageBox(Ui& ui);

    void Show(int kind) override;
    bool IsOpen() const override; // only for those that others have to wait for
    void Draw(const Canvas& screen) override;

protected:
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;
    void OnTimeOut() override;
};
