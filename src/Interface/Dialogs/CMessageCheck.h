#pragma once
// The newer message box: in the middle of the screen or of a window, in frames of several sizes.
//
//     CMessageCheck::ShowMessage(ui, {.lines = {"Buy it?"}, .yes = [this] { Buy(); }},
//                                {.buttons = MessageLook::OkAndCancel, .owner = id()});

#include "Interface/Dialog.h"

struct MessageLook {
    enum Buttons { Ok = 1, OkAndCancel, OnlyExit };

    Buttons buttons = Ok;
    int picture = 1;               // its frame
    std::optional<int> owner = {}; // the window whose middle it takes, and from which places count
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
