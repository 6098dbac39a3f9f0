#pragma once
// The dialogs in which a player agrees to something or refuses it. They differ in so little that each is a
// row of a table:
//
//     {WindowId::MatchAgree, RequestFrame, {.foldsMainBar = true}},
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
};
inline constexpr AgreeFrame RequestFrame{{"gamein", 6, 0}, {285, 326}, {65, 35},
                                         {42, 82},         {118, 82},  {203, 2}};

struct AgreeData {
    int id;
    AgreeFrame frame;

    struct Special {
        bool foldsMainBar = false; // which would lie over it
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
    std::string m_typed;
};

// The message box and the dialogs that belong to no feature alone.
void AddDialogs(Ui& ui);
void CloseDialogs(Ui& ui); // the player leaves the place where they were asked
