#pragma once
// Message boxes in their own window, for messages when the game isn't running. They use the game's fonts.
// Escape, the close button and a termination signal give the safe answer: "No" or "Cancel" if there is a
// choice.

#include "Graphic/Fonts.h"
#include "Platform/Display.h"

enum class BoxKind { Information, Error, YesNo, OkCancel };
enum class BoxAnswer { Ok, Yes, No, Cancel };

// Without a display the text is written to standard error, and the safe answer is returned.
BoxAnswer ShowMessageBox(BoxKind kind, const std::string& captionUtf8, const std::string& textUtf8);

class MessageBox {
public:
    MessageBox(CFontMng& fonts, BoxKind kind, const std::string& textUtf8);

    PixelBuffer Draw() const;
    std::optional<BoxAnswer> Handle(const InputEvent& event);
    Rect ButtonArea(int button) const;

private:
    int ButtonAt(Point at) const; // -1: none
    int count() const { return static_cast<int>(m_answers.size()); }

    CFontMng& m_fonts;
    BoxKind m_kind;
    std::vector<std::string> m_lines;
    std::vector<BoxAnswer> m_answers; // the last one is the safe answer
    Size m_size;
    int m_chosen = 0;
    int m_pressed = -1;
};
