#pragma once
// The frame that most windows about training centres share: its picture, buttons with words on them, and the current
// centre, which may be unknown.

#include "Graphic/TextCodes.h"
#include "Interface/Window.h"
#include "TrainingCentre/CentreBook.h"

inline constexpr std::string_view CentrePictures = "PrivateTrainingCenterInter";

class CentreWindow : public window {
protected:
    static constexpr int Words = 463, Lines = 464; // groups of texts

    CentreWindow(Ui& ui, CentreBook& book, int id, int picture, Position at = {230, 0});
    CentreWindow(Ui& ui, CentreBook& book, const WindowData& data) : window{ui, data}, m_book{book} {}

    struct LargeRow {
        const char* name;
        Point at;
        TextSource words;
        ButtonAction action;
    };
    void LargeButtons(std::initializer_list<LargeRow> rows);

    // Several words with blanks between them, behind a code.
    TextSource Joined(std::initializer_list<int> words, std::string style = "") const;
    // What is only to be seen while there is a centre.
    RowOptions known() const;
    void Amount(std::function<std::uint64_t(const Centre&)> of, Point at, Align align = Align::Right);

    void GoTo(int next, int mode = 1); // closes this one

    const Centre* centre() const { return m_book.current(); }

    CentreBook& m_book;
};
