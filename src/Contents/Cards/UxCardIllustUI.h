#pragma once
// The book of all cards: one set at a time, whether he has its cards or not.

#include "Cards/CardWindow.h"

class UxCardIllustUI final : public CardPageWindow {
public:
    static constexpr int Id = WindowId::UxCardIllustUI;

    UxCardIllustUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    void AddChoices();
    void AddCards();
    void AddDetails();

    void ListSeries(int family);
    int index() const { return m_family == 0 ? m_series : m_series + 6; } // of the series
    const CardSet* set() const;
    const CardDesign* chosen() const;
    std::string RangeText() const;
    void OnOpen(int mode) override;
    void DrawOver(const Canvas& canvas) override;

    int m_colour = 1;
    int m_family = 0; // the first six series, or the others
    int m_series = 0; // in its list
    CardGrade m_grade = CardGrade::Low;
    int m_place = 0; // of the card in the set
};
