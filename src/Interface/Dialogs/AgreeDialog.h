#pragma once
// Dialogs in which the player agrees to something or refuses it. They are so similar that each is one row of
// data, which a feature provides:
//
//     m_hooks = {ProvideDialog(game.ui, {WindowId::PartyAgree}), ...};
//
// Whoever asks passes in the lines and the functions for the answers: see Dialog.h.

#include "Interface/Dialog.h"

// The dialog's frame on the screen, and the positions of its buttons.
struct AgreeFrame {
    PictureId picture;
    Point at;
    Size button; // the button's picture is centred in it
    Point yes;
    Point no;
    Point cross;
    ButtonLook crossLook = Cross;
    bool foldsMainBar = false; // the main bar folds, because the unfolded one would cover the dialog
};
inline constexpr ButtonLook HiddenCross{"btn_game", 4, {-1, 26, 27, 28}}; // only visible under the pointer

inline constexpr AgreeFrame RequestFrame{{"gamein", 6, 0}, {285, 326}, {65, 35}, {42, 82},
                                         {118, 82},        {203, 2},   Cross,    true};
inline constexpr AgreeFrame MessageFrame{{"gamein", 14, 1}, {285, 320}, {46, 35},
                                         {63, 88},          {121, 88},  {202, 1}};
inline constexpr AgreeFrame NpcFrame{{"gamein", 14, 1}, {285, 326}, {46, 35},   {63, 88},
                                     {121, 88},         {203, 2},   HiddenCross};

struct AgreeData {
    int id;
    AgreeFrame frame = RequestFrame;

    struct Special {
        bool noCross = false;
        int middle = 114; // centre of the lines
        int lower = 0;    // how much lower the lines are than usual
        int edit = -1;    // number of the box in which an answer is typed; -1: none
        Point editFrame = {};
        std::vector<Point> lines = {}; // start of each line; by default they are centred
    } special = {};
};

class AgreeDialog : public Dialog {
public:
    AgreeDialog(Ui& ui, const AgreeData& data);

    void Show(int mode) override;

    const std::string& typed() const { return m_typed; } // the typed answer

protected:
    void DrawOver(const Canvas& canvas) override;

private:
    AgreeData::Special m_special;
    bool m_foldsMainBar = false;
    std::string m_typed;
};

// Adds a feature's own dialog, as long as the hook is kept.
[[nodiscard]] Hook ProvideDialog(Ui& ui, AgreeData data);

// Adds the message box and all dialogs that don't belong to a single feature.
void AddDialogs(Ui& ui);
void CloseDialogs(Ui& ui); // when the player leaves the place where they were asked
