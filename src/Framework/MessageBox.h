#pragma once
// Message boxes in a window of their own, for what must be said when there is no game to say it in. They are
// drawn with the game's fonts. Nobody waits for ever: Escape, the close button and a termination signal give
// the cautious answer, "No" or "Cancel" where there is a choice.

#include "Graphic/Fonts.h"
#include "Platform/Display.h"

enum class BoxKind { Information, Error, YesNo, OkCancel };
enum class BoxAnswer { Ok, Yes, No, Cancel };

// Without a display the text goes to standard error and the box gives the cautious answer itself.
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
    std::vector<BoxAnswer> m_answers; // the last one is the cautious one
    Size m_size;
    int m_chosen = 0;
    int m_pressed = -1;
};
