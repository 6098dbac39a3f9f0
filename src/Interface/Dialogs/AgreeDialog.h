#pragma once
// The dialogs in which a player agrees to something or refuses it. They differ in so little that each is one row
// of data, which a feature brings:
//
//     m_hooks = {ProvideDialog(game.ui, {WindowId::PartyAgree}), ...};
//
// Who asks hands the lines in, and what the answers do: see Dialog.h.

#include "Interface/Dialog.h"

// A frame on the screen and where its buttons are in it.
struct AgreeFrame {
    PictureId picture;
    Point at;
    Size button; // its picture stands in the middle
    Point yes;
    Point no;
    Point cross;
    ButtonLook crossLook = Cross;
    bool foldsMainBar = false; // which would lie over it
};
inline constexpr ButtonLook HiddenCross{"btn_game", 4, {-1, 26, 27, 28}}; // until the pointer is over it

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
        int middle = 114; // of the lines
        int lower = 0;    // than centred lines usually stand
        int edit = -1;    // the box for an answer in words
        Point editFrame = {};
        std::vector<Point> lines = {}; // where they begin; otherwise they are centred
    } special = {};
};

class AgreeDialog : public Dialog {
public:
    AgreeDialog(Ui& ui, const AgreeData& data);

    void Show(int mode) override;

    const std::string& typed() const { return m_typed; } // the answer in words, for what answers do

protected:
    void DrawOver(const Canvas& canvas) override;

private:
    AgreeData::Special m_special;
    bool m_foldsMainBar = false;
    std::string m_typed;
};

// A feature's own dialog, for as long as it holds the hook.
[[nodiscard]] Hook ProvideDialog(Ui& ui, AgreeData data);

// The message box and the dialogs that belong to no feature alone.
void AddDialogs(Ui& ui);
void CloseDialogs(Ui& ui); // the player leaves the place where they were asked
