#pragma once
// The newer message box. It appears in the middle of the screen or of a window, in one of several frames.
//
//     CMessageCheck::ShowMessage(ui, {.lines = {"Buy it?"}, .yes = [this] { Buy(); }},
//                                {.buttons = MessageLook::OkAndCancel, .owner = id()});

#include "Interface/Dialog.h"

struct MessageLook {
    enum Buttons { Ok = 1, OkAndCancel, OnlyExit };

    Buttons buttons = Ok;
    int picture = 1;               // number of its frame
    std::optional<int> owner = {}; // the window in whose middle it appears; positions count from it
};

class CMessageCheck final : public Dialog {
public:
    static constexpr int Id = WindowId::CMessageCheck;

    static void ShowMessage(Ui& ui, Question question, const MessageLook& look = {});

    explicit CMessageCheck(Ui& ui);

protected:
    void DrawOver(const Canvas& canvas) override;

private:
    void LayOut(const MessageLook& look);
    Point PlaceIn(std::optional<int> owner, const Question& question) const;
};
