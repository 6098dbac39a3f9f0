#pragma once
// The common frame of most windows about training centres: background, buttons with texts, and access to the
// current centre, which may be unknown.

#include "Graphic/TextCodes.h"
#include "Interface/Window.h"
#include "TrainingCentre/CentreBook.h"

inline constexpr std::string_view CentrePictures = "PrivateTrainingCenterInter";

class CentreWindow : public window {
protected:
    static constexpr int Words = 463, Lines = 464; // groups of texts
    static constexpr TextId PerHour{Words, 2}, CoinsWord{Words, 3}, SumWord{Words, 5}, CancelWord{Words, 9};

    CentreWindow(Ui& ui, CentreBook& book, int id, int picture, Position at = {230, 0});
    CentreWindow(Ui& ui, CentreBook& book, const WindowData& data) : window{ui, data}, m_book{book} {}

    struct LargeRow {
        const char* name;
        Point at;
        TextSource words;
        ButtonAction action;
    };
    void LargeButtons(std::initializer_list<LargeRow> rows);

    // Indexes in the group `Words`, for texts that are put together.
    struct Word {
        enum {
            Centre,
            Level,
            Sign = 18,
            MoneyBoxTab = 20,
            LevelTab,
            Picture = 24,
            MoneyBox = 28,
            PutIn,
            TakeOut,
            Coins,
            Own,
            Costs,
            HowMuch = 35
        };
    };
    // Several words, separated by blanks; `style` is a code in front of them.
    TextSource Joined(std::initializer_list<int> words, std::string style = "") const;
    // For controls that are only visible when there is a current centre.
    RowOptions known() const;
    void Amount(std::function<std::uint64_t(const Centre&)> of, Point at, Align align = Align::Right);

    void GoTo(int next, int mode = 1); // closes this window and opens another one

    const Centre* centre() const { return m_book.current(); }

    CentreBook& m_book;
};
